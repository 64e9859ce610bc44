import { Directive, computed, inject, signal } from '@angular/core';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { PartnerHandlerService } from '../../backend/contracts/partner-handler.service';
import { ServiceRequestHandlerService } from '../../certificates/service-request-handler.service';
import { Logger } from '../../core/logging/logger';
import { ShowMessageAsPageValidation, ShowMessageAsToast } from '../../core/messages/message.actions';
import { CardModal, CardModalService } from '../../core/overlay/card-modal.service';
import { LoadServiceRequests } from '../../core/session-state/session.actions';
import { escapeMarkup } from '../../core/texts/markup';
import { UserState } from '../../core/user-state/user.state';
import { RequestFormPage } from '../../shell/form-pages/request-form-page';
import { Change, ChangeSenderService } from './change-sender.service';

const LONGEST_TIME = 5000;

interface ChangeRequests {
  /** One for each person. */
  changes: Change[];
  /** What the user is told when the insurer has accepted all of them. */
  success: string;
  onSuccess: () => void;
}

/** A page on which somebody gets another name or address: the user edits what the insurer has, and confirms it on a card. */
@Directive()
export abstract class ChangeRequestPage<PresentData> extends RequestFormPage {
  protected readonly logger = inject(Logger);
  private readonly cards = inject(CardModalService);
  private readonly serviceRequests = inject(ServiceRequestHandlerService);
  private readonly sender = inject(ChangeSenderService);
  protected readonly contracts = inject(HealthContractHandlerService);
  protected readonly partnerHandler = inject(PartnerHandlerService);

  /** The guard lets nobody in who has selected no person. Not every policy holder is insured. */
  protected readonly person = this.contracts.getSelectedInsuredPerson() ?? this.store.selectSnapshot(UserState.selectedReducedPerson)!;
  /** What the insurer has. Nothing until it is known, and when it cannot be read: then the user can only go back. */
  protected readonly presentData = signal<PresentData | undefined>(undefined);
  protected readonly canEdit = computed(() => !!this.presentData() && !this.actionInProgress());

  protected abstract readonly title: string;
  protected abstract loadPresentData(): Promise<PresentData | undefined>;
  protected abstract fillForm(data: PresentData): void;

  override ionViewWillEnter(): void {
    super.ionViewWillEnter();
    if (!this.presentData()) {
      void this.load(this.startStep());
    }
  }

  private async load(signal: AbortSignal): Promise<void> {
    const endOverlay = this.loadingStep.showOverlay(signal, LONGEST_TIME);
    try {
      const data = await this.loadPresentData();
      if (data && !signal.aborted) {
        this.show(data);
      }
    } catch (error) {
      this.logger.log(this.pageName, 'Error while loading', error);
    }
    await endOverlay();
  }

  protected show(data: PresentData): void {
    this.fillForm(data);
    this.presentData.set(data);
  }

  protected async isConfirmed(card: Omit<CardModal, 'name'>, signal: AbortSignal): Promise<boolean> {
    return (await this.cards.open({ ...card, name: this.title }, signal)) === 'acceptChanges';
  }

  /** Whoever has left the page is told the outcome all the same, after a logout at the next login. */
  protected async send({ changes, success, onSuccess }: ChangeRequests, signal: AbortSignal): Promise<void> {
    const endOverlay = this.loadingStep.showOverlay(signal, LONGEST_TIME);
    // Otherwise the next try for a relative would take it back.
    const about = `${this.title}: ${escapeMarkup(this.person.name)}`;
    let isTold: boolean;
    try {
      isTold = await this.sender.send(changes);
    } catch (error) {
      await endOverlay(true); // below it nobody would hear the message
      this.showFailure(error, signal, about);
      return;
    }
    if (isTold) {
      this.store.dispatch(new ShowMessageAsToast(success, 'Success', undefined, about));
      onSuccess();
      await this.serviceRequests.showRequestsInTimeline(signal);
    }
    await endOverlay();
  }

  private showFailure(error: unknown, signal: AbortSignal, about: string): void {
    if (signal.aborted) {
      this.loadingStep.showError(error, '', signal, about);
      this.store.dispatch(new LoadServiceRequests());
    } else {
      this.store.dispatch(new ShowMessageAsPageValidation(error, true));
    }
  }
}
