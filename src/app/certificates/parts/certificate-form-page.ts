import { Directive, OnInit, Signal, computed, inject, signal } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { AbstractControl } from '@angular/forms';
import { SetFormPristine } from '@ngxs/form-plugin';
import { map, startWith } from 'rxjs';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { NewServiceRequest } from '../../backend/submission/service-request.model';
import { RequestFormPage } from '../../shell/form-pages/request-form-page';
import { HeltravaFormHelperService } from '../../core/forms/heltrava-form-helper.service';
import { UserState } from '../../core/user-state/user.state';
import { CertificateHelper } from '../certificate.helper';
import { RequestResult, ServiceRequestHandlerService } from '../service-request-handler.service';

const LONGEST_TIME = 30_000;

/** A page on which the user ticks what one kind of certificate is to be made out for. */
@Directive()
export abstract class CertificateFormPage extends RequestFormPage implements OnInit {
  protected readonly helper = inject(CertificateHelper);
  private readonly formHelper = inject(HeltravaFormHelperService);
  private readonly serviceRequests = inject(ServiceRequestHandlerService);

  /** The active ones. The page offers what they allow when it opens. */
  protected readonly healthContracts: HealthContract[] = this.store.selectSnapshot(UserState.healthContractsData) ?? [];
  /** Until the user has ticked or unticked something, the page does not complain that nothing is ticked. */
  protected readonly firstTime = signal(true);

  /** There an info box has a frame. */
  protected readonly isLargeDevice = window.innerWidth > 768;

  protected abstract readonly form: AbstractControl;
  /** Where it lives in the store. */
  protected abstract readonly formPath: string;
  /** By which the handler of the requests knows the form. */
  protected abstract readonly formName: string;
  /** The kind in the name of the tracked action. */
  protected abstract readonly trackedKind: string;
  /** One for each ticked row; the button needs at least one. */
  protected abstract createServiceRequests(): NewServiceRequest[];

  /** Its copy in the store still knows that an earlier visitor has changed something. */
  ngOnInit(): void {
    this.store.dispatch(new SetFormPristine(this.formPath));
  }

  protected onChange(): void {
    this.firstTime.set(false);
  }

  protected async submitData(): Promise<void> {
    const requests = this.createServiceRequests();
    if (!this.formHelper.checkValidityOfForm(this.form) || requests.length === 0) {
      this.showWhatIsMissing();
      return;
    }
    this.webtrekk.trackAction(`${this.pageName}.${this.trackedKind}.Request`);
    await this.runRequest(signal => this.send(requests, signal));
  }

  /** For pages with fields beside the ticks. */
  protected showWhatIsMissing(): void {}

  private async send(requests: NewServiceRequest[], signal: AbortSignal): Promise<void> {
    const endOverlay = this.loadingStep.showOverlay(signal, LONGEST_TIME);
    const result: RequestResult = await this.serviceRequests.createAllServiceRequests(requests);
    await this.serviceRequests.handleReturnValue(result, this.formName, signal, requests);
    await endOverlay();
  }
}

/** What a page works out of its form, always up to date. */
export function followForm<T>(form: AbstractControl, read: () => T): Signal<T> {
  const changes = toSignal(
    form.valueChanges.pipe(
      startWith(undefined),
      map(() => ({})),
    ),
    { requireSync: true },
  );
  return computed(() => (changes(), read()));
}
