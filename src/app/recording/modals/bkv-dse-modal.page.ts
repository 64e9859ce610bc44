import { ChangeDetectionStrategy, Component, DestroyRef, inject, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { from } from 'rxjs';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { ContentCard } from '../../backend/content/content.model';
import { oneAtATime } from '../../core/common/one-at-a-time';
import { DataOwnerService } from '../../core/data-owner/data-owner.service';
import { ShowMessage } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { LoadingService } from '../../core/overlay/loading.service';
import { LoadContracts } from '../../core/session-state/session.actions';
import { TEXTS } from '../../core/texts/text-table';
import { AgreementHandlerService } from '../../menu/consents/agreement-handler.service';
import { CAPTURE_MODAL_PARTS, CaptureModalPage } from './capture-modal-page';

const STATEMENT = 'consentpages/consent-dse/005dse';
const LONGEST_TIME = 50_000;

/** Without this consent the insurer may not process documents for a company scheme's contract. */
@Component({
  selector: 'app-bkv-dse-modal',
  imports: CAPTURE_MODAL_PARTS,
  template: `
    <app-capture-modal closesAtOnce [name]="name" [headerTitle]="texts.bkvDseHeader">
      <app-new-pagetitle [text]="dseTitle()" />
      <div class="statement globalFontRegular_17" [innerHTML]="dseText()"></div>
      <app-button-row-container>
        <app-primary-button id="acceptDseButtonId" [label]="texts.bkvDseSubmitButton" (onClickEvent)="acceptDSE()" />
      </app-button-row-container>
    </app-capture-modal>
  `,
  styles: `
    .statement {
      max-width: var(--app-width-component);
      margin-inline: auto;
      overflow-wrap: anywhere;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BkvDseModalPage extends CaptureModalPage<'acceptDSE'> {
  static readonly COMPONENT_NAME = 'BkvDseModalPage';

  private readonly agreementHandler = inject(AgreementHandlerService);
  private readonly contentReader = inject(CmsReaderAdapterService);
  private readonly content = inject(ContentCardReaderService);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly destroyRef = inject(DestroyRef);
  private readonly loading = inject(LoadingService);
  private readonly store = inject(Store);
  private readonly toaster = inject(ToasterService);

  protected readonly name = BkvDseModalPage.COMPONENT_NAME;
  protected readonly dseTitle = signal('');
  protected readonly dseText = signal('');
  private readonly oneAtATime = oneAtATime();

  constructor() {
    super();
    // After a logout the answer may wait for the next login, and the overlay would lie above that.
    this.destroyRef.onDestroy(() => this.oneAtATime.isRunning() && void this.loading.dismissLoading());
    from(this.content.readCard(STATEMENT))
      .pipe(takeUntilDestroyed())
      .subscribe({ next: card => this.show(card), error: error => this.tell(error) });
  }

  private show(card: ContentCard | undefined): void {
    this.dseTitle.set(card?.title ?? '');
    this.dseText.set(this.contentReader.formatTableTags(card?.text ?? ''));
  }

  protected async acceptDSE(): Promise<void> {
    await this.oneAtATime(() => this.accept());
  }

  /** Without the consent the page stays open, so that the user can try again. */
  private async accept(): Promise<void> {
    const visit = this.dataOwner.startVisit();
    try {
      await this.loading.presentAndExecuteActionOnDismiss(LONGEST_TIME, 0, () => this.giveConsent());
      // Below the overlay the page that follows could not take the focus.
      await this.loading.dismissLoading(true);
      // Closed meanwhile, it must not take the page below with it.
      if (!this.destroyRef.destroyed) {
        this.confirm();
      }
    } catch (error) {
      if (visit.isCurrent()) {
        this.tell(error);
      }
    }
  }

  private async giveConsent(): Promise<void> {
    await this.agreementHandler.setDseAgreement();
    // From here on the consent is given, and no failure may look as if it were not.
    await this.agreementHandler.checkDseAgreement();
    this.store.dispatch(new LoadContracts());
  }

  /** Before the next question, which a notice would cover on a phone. */
  private confirm(): void {
    const text = TEXTS.manageReceiveDocuments.activateDseToast;
    this.toaster.presentToastWithAcceptButton(this.texts.bkvDseHeader, text, this.name, () => this.answer('acceptDSE'), true);
  }

  private tell(error: unknown): void {
    this.store.dispatch(new ShowMessage(error, true));
  }
}
