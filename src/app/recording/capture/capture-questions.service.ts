/*
 * Leads through the questions that precede the first document and then starts the photo, barcode
 * or PDF recording. Control moves on inside the answer callbacks, after the method that opened a
 * page has already returned. startProcess enters at the bank account, checkBkvDseAndStartProcess
 * one question later. The chosen contract and person are kept in the run's `selection`; the flat
 * rate and travel questions read it, so the contract has to be settled before them.
 */
import { Injectable, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { HealthContract } from '../../backend/contracts/contracts.model';
import { HealthContractHandlerService } from '../../backend/contracts/health-contract-handler.service';
import { TariffHelper } from '../../contracts/tariffs/tariff.helper';
import { SetIgnoreFlatrateBenefitHint } from '../../core/app-state/app.actions';
import { AppState } from '../../core/app-state/app.state';
import { FeatureToggleService } from '../../core/config/feature-toggle.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { SessionState } from '../../core/session-state/session.state';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { TRAVEL_SUPPLEMENT } from '../../submission/request/submission-handler.service';
import { PdfFile } from '../../submission/unsent/unsent-submission.model';
import { AddSubmission } from '../../submission/unsent/unsent-submissions.actions';
import { TimelineViewModelState } from '../../postbox/entries/timeline-view-model.state';
import { ResetSelectContractNumberDataForm } from '../contract-choice/select-contract-number.actions';
import { ContractSelectionResult } from '../contract-choice/select-contract-number.model';
import { SelectContractNumberState } from '../contract-choice/select-contract-number.state';
import { PreAllocateDataInTravelReceiptDataForm, SetKindOfReceipt } from '../travel/travel-receipt.actions';
import { INVOICE_TYPE_NONE, INVOICE_TYPE_TRAVEL } from '../travel/travel-receipt.model';
import { TravelReceiptState } from '../travel/travel-receipt.state';
import { CaptureChainService } from './capture-chain.service';
import { CaptureModalsService } from './capture-modals.service';
import { CaptureRunService } from './capture-run.service';
import { CodeCaptureService } from './codes/code-capture.service';
import { PhotoCaptureService } from './photos/photo-capture.service';

/**
 * What the flat rate page hands over when it closes with an answer, on 'Submit' as well as on
 * 'Close'.
 */
interface FlatrateAnswer {
  selection: boolean;
  userSelectedHide: boolean;
}

/**
 * What the insurer has to know before the first document: bank account, data protection, contract and person, flat
 * rate, journey. Each question is asked only where it applies; the last answer starts the recording.
 * An operation answers false when the run cannot begin. It does not wait for the user's answer.
 */
@Injectable({ providedIn: 'root' })
export class CaptureQuestionsService {
  static readonly COMPONENT_NAME = 'CaptureQuestionsService';

  private readonly store = inject(Store);
  private readonly run = inject(CaptureRunService);
  private readonly modals = inject(CaptureModalsService);
  private readonly chain = inject(CaptureChainService);
  private readonly photos = inject(PhotoCaptureService);
  private readonly codes = inject(CodeCaptureService);
  private readonly contractHandler = inject(HealthContractHandlerService);
  private readonly tariffHelper = inject(TariffHelper);
  private readonly featureToggles = inject(FeatureToggleService);

  async startProcess(): Promise<boolean> {
    this.run.begin();
    // The kind of document is read while it still stands in the session state; startInitialProcess
    // clears it later.
    this.run.forgetFormerSubmission(this.store.selectSnapshot(SessionState.receiptTypeToRecord) === 'foto');
    // All conditions must hold. The strict comparison accepts only a definite false, so an unknown
    // timeline does not bring up the question.
    const mayLackBankAccount =
      this.contractHandler.canChangeBankAccount() &&
      // Before the submissions have been read, an empty timeline does not say that there are none.
      this.store.selectSnapshot(TimelineViewModelState.submissionsLoadedAtStartup) &&
      this.store.selectSnapshot(TimelineViewModelState.hasEntries) === false;
    if (mayLackBankAccount) {
      // True is returned once the page is open. What the user answers later can no longer change
      // this result, so the callbacks have to deal with failures themselves.
      await this.showBankAccountModal();
      return true;
    }
    return this.checkBkvDseAndStartProcess();
  }

  private showBankAccountModal(): Promise<void> {
    return this.modals.open({
      page: 'BankAccountModalPage',
      cssClass: 'center-modal-with-tabbar',
      answers: {
        gotoSubmission: { choice: 'Yes', then: () => this.goOnWithoutSubmission(() => this.checkBkvDseAndStartProcess()) },
        closeProcess: { choice: 'Close', then: () => this.run.closeButtonClicked(true) },
      },
      otherwise: () => this.run.closeButtonClicked(),
    });
  }

  /** With documents from earlier the page shows these, and the user goes on from there. */
  private async goOnWithoutSubmission(next: () => Promise<boolean>): Promise<void> {
    // `next` runs only without a current submission. If it answers false, the original caller has
    // long had its true, so the step 'done' is set here to bring the run to rest.
    if (!this.run.currentSubmission() && !(await next())) {
      this.run.setStep('done');
    }
  }

  async checkBkvDseAndStartProcess(): Promise<boolean> {
    this.run.setStep('initial');
    const multi = this.contractHandler.hasMoreThanOneContractOrInsuredPerson();
    // Three outcomes are possible: undefined for unknown contracts, false for a single contract
    // and person, true for more. Testing with !multi alone would treat unknown contracts as a
    // single one.
    if (multi === undefined) {
      this.tellThatContractsAreMissing();
      return false;
    }
    if (await this.contractHandler.mustAcceptBkvDse(multi)) {
      return this.showBkvDseModal();
    }
    // A submission that already exists skips the choice of the contract and the questions after
    // it.
    return this.run.currentSubmission() ? true : this.selectContractNumber();
  }

  private tellThatContractsAreMissing(): void {
    const { allContractsExpiredLonger, notLoadedYet } = TEXTS.contract;
    // Both causes reach the callers as undefined, and only this flag tells them apart.
    const text = this.store.selectSnapshot(UserState.allContractsExpired) ? allContractsExpiredLonger : notLoadedYet;
    this.store.dispatch(new ShowMessageAsToast(text, 'Alert'));
  }

  /** From the choice of the contract it opens above that page, which stays whatever the answer. */
  async showBkvDseModal(fromContractSelection = false): Promise<true> {
    // When the page was opened from the choice of the contract, each reaction is replaced by one
    // that does nothing, so the run neither goes on nor closes. The answers stay listed all the
    // same, so the choice is still tracked, for example as RecordSubmission.BkvDseModalPage.Yes.
    const unlessChoosing = (reaction: () => unknown) => (fromContractSelection ? () => undefined : reaction);
    await this.modals.open({
      page: 'BkvDseModalPage',
      answers: {
        acceptDSE: { choice: 'Yes', then: unlessChoosing(() => this.goOnWithoutSubmission(() => this.selectContractNumber())) },
        closeProcess: { choice: 'Close', then: unlessChoosing(() => this.run.closeButtonClicked(true)) },
      },
      otherwise: unlessChoosing(() => this.run.closeButtonClicked()),
    });
    // Says that the question was put, not that it was accepted.
    return true;
  }

  private async selectContractNumber(): Promise<boolean> {
    // Without authLevel2 no contract is determined here. If `selection` is unset, the flat rate
    // question is passed over, and selectTravelOrNot prepares the travel form with empty values.
    if (!this.store.selectSnapshot(UserState.authLevel2)) {
      return this.showFlatrateBenefitInfo();
    }
    // Awaited, so that the page opens only after the entries of an earlier choice have been reset.
    await firstValueFrom(this.store.dispatch(new ResetSelectContractNumberDataForm()));
    // Determined afresh, because this method may run long after the first check, once the data
    // protection page has been answered.
    const multi = this.contractHandler.hasMoreThanOneContractOrInsuredPerson();
    if (multi === undefined) {
      this.tellThatContractsAreMissing();
      return false;
    }
    // The single contract is taken over before the adviser check. An adviser gets the page even
    // then, and submitting it replaces this selection.
    if (!multi) {
      this.setSingleContractAndInsuredPerson();
    }
    const isAdviser = this.featureToggles.featureEnabled('vBSubmission') && this.store.selectSnapshot(AppState.userIsVB);
    if (multi || isAdviser) {
      await this.showSelectContractNumberModal();
      return true;
    }
    return this.showFlatrateBenefitInfo();
  }

  private setSingleContractAndInsuredPerson(): void {
    const active = this.store.selectSnapshot(UserState.healthContractsData) ?? [];
    const expired = this.store.selectSnapshot(UserState.expiredHealthContractsData) ?? [];
    // Takes the first list that holds exactly one contract, the active ones before the expired.
    // With 0 active and 1 expired it is the expired one; with 1 active and 3 expired, the active
    // one. If neither list fits, or the contract has no insured party, `selection` stays as it
    // was.
    const contract = [active, expired].find(contracts => contracts.length === 1)?.[0];
    const selection = contract && this.extractData(contract);
    if (selection) {
      this.takeOver(selection);
    }
  }

  /**
   * The person and the tariff facts come from the first party, the contract name from all of them.
   * Without a party the result is undefined, and the caller takes nothing over.
   */
  private extractData({ contractNumber, insuredParties }: HealthContract): ContractSelectionResult | undefined {
    const party = insuredParties?.[0];
    return (
      party && {
        selectedContractType: SelectContractNumberState.getContractName(insuredParties),
        selectedContractNumber: contractNumber,
        selectedPerson: party.insuredPerson.name,
        ...this.tariffHelper.getFactsForSubmission(party),
      }
    );
  }

  /**
   * Keeps the run and the travel form on the same contract and person. The automatic choice and
   * the submitted pages both pass through here.
   */
  private takeOver(selection: ContractSelectionResult): void {
    this.run.selection = selection;
    const { selectedContractNumber, selectedPerson } = selection;
    this.store.dispatch(new PreAllocateDataInTravelReceiptDataForm(selectedContractNumber, selectedPerson, true));
  }

  private showSelectContractNumberModal(): Promise<void> {
    const leave = () => this.closeAndForgetReceiptType();
    return this.modals.open<ContractSelectionResult>({
      page: 'SelectContractNumberModalPage',
      trackedAs: 'SelectContractNumberPage',
      answers: {
        onCustomerSubmissionClicked: { choice: 'CustomerSubmission', then: () => this.requestEnterCustomerSubmissionInput() },
        onStartProcessClicked: { choice: 'Submit', then: selection => this.goOnWith(selection) },
        closeProcess: { choice: 'Close', then: leave },
      },
      otherwise: leave,
    });
  }

  /**
   * Opened by an answer of the contract page, which has closed by then. Submitting leads on
   * exactly as it does from there.
   */
  private requestEnterCustomerSubmissionInput(): Promise<void> {
    const leave = () => this.closeAndForgetReceiptType();
    return this.modals.open<ContractSelectionResult>({
      page: 'RequestCustomerSubmissionInputModalPage',
      answers: {
        onStartProcessClicked: { choice: 'Submit', then: selection => this.goOnWith(selection) },
        closeProcess: { choice: 'Close', then: leave },
      },
      otherwise: leave,
    });
  }

  private goOnWith(selection: ContractSelectionResult): Promise<boolean> {
    // Must come first, since the flat rate check reads the selection stored here.
    this.takeOver(selection);
    return this.showFlatrateBenefitInfo();
  }

  /**
   * Also drops the kind of document the user came for. The bank account, data protection and flat
   * rate pages close the run without this step.
   */
  private async closeAndForgetReceiptType(): Promise<void> {
    this.run.clearReceiptType();
    await this.run.closeButtonClicked();
  }

  private async showFlatrateBenefitInfo(): Promise<boolean> {
    // Without a selection this is undefined, and the questions go on with the journey.
    const isAffected = this.featureToggles.featureEnabled('flatrateBenefit') && this.run.selection?.submissionHasTariffWithFlatrateBenefit;
    if (isAffected && !this.userWantsToIgnoreFlatrateBenefitHint()) {
      await this.showFlatrateBenefitOrNotModal();
      return true;
    }
    return this.selectTravelOrNot();
  }

  private userWantsToIgnoreFlatrateBenefitHint(): boolean {
    const { selectedContractNumber, selectedPerson } = this.run.selection ?? {};
    // An entry has the form year;contract;person, for example 2030;123;A. Since the current year
    // is part of it, an entry made in 2030 no longer matches in 2031, and the question is asked
    // again. A missing list counts as no entry.
    const entry = `${new Date().getFullYear()};${selectedContractNumber};${selectedPerson}`;
    return this.store.selectSnapshot(AppState.getIgnoreFlatrateBenefitHints)?.includes(entry) ?? false;
  }

  private showFlatrateBenefitOrNotModal(): Promise<void> {
    // The wish to hide the hint counts for 'Submit' and 'Close' alike. A page closed from outside
    // delivers no answer, so nothing is remembered then.
    const rememberHiding = ({ userSelectedHide }: FlatrateAnswer) => {
      if (userSelectedHide && this.run.selection) {
        const { selectedContractNumber, selectedPerson } = this.run.selection;
        this.store.dispatch(new SetIgnoreFlatrateBenefitHint(selectedContractNumber, selectedPerson));
      }
    };
    return this.modals.open<FlatrateAnswer>({
      page: 'SelectFlatrateBenefitOrNotModalPage',
      inputs: { tariff: this.run.selection?.tariffWithFlatrateBenefit },
      answers: {
        onStartProcessClicked: {
          choice: 'Submit',
          then: answer => {
            rememberHiding(answer);
            return this.selectTravelOrNot();
          },
        },
        closeProcess: {
          choice: 'Close',
          then: answer => {
            rememberHiding(answer);
            return this.run.closeButtonClicked();
          },
        },
      },
      // No data arrives on this path, so rememberHiding cannot be called here.
      otherwise: () => this.run.closeButtonClicked(),
    });
  }

  private async selectTravelOrNot(): Promise<true> {
    const { selection } = this.run;
    if (this.featureToggles.featureEnabled('travelSubmission')) {
      // A contract for travel only leaves nothing to choose, so the kind is set directly and the
      // first travel page is skipped.
      if (this.tariffHelper.isSelectedContractTravelOnly(selection?.tariffTypes)) {
        this.store.dispatch(new SetKindOfReceipt(INVOICE_TYPE_TRAVEL));
        return this.requestTravelInformation();
      }
      // With authLevel2 the tariff decides whether to ask. Without it the question is put whatever
      // the tariff, because the contract has not been determined.
      if (selection?.submissionHasTariffWithTravel || !this.store.selectSnapshot(UserState.authLevel2)) {
        // takeOver has not run in this case, so the form is given an empty contract and person
        // instead of keeping those of an earlier run.
        if (!selection) {
          this.store.dispatch(new PreAllocateDataInTravelReceiptDataForm('', '', false));
        }
        // Set back before the page opens, so that the kind from an earlier run does not carry
        // over.
        this.store.dispatch(new SetKindOfReceipt(INVOICE_TYPE_NONE));
        await this.showSelectTravelOrNotModal();
        return true;
      }
    }
    return this.startOrExit();
  }

  private showSelectTravelOrNotModal(): Promise<void> {
    const leave = () => this.closeAndForgetReceiptType();
    return this.modals.open({
      page: 'SelectTravelOrNotModalPage',
      answers: {
        onStartProcessClicked: { choice: 'Submit', then: () => this.requestTravelInformation() },
        closeProcess: { choice: 'Close', then: leave },
      },
      otherwise: leave,
    });
  }

  private async requestTravelInformation(): Promise<true> {
    // Reached both from a travel-only contract and from a submitted travel page. Where the tariffs
    // need no further details, the recording begins at once.
    const isNecessary = this.tariffHelper.isInvoiceInformationNecessary(this.run.selection?.tariffTypes);
    if (this.featureToggles.featureEnabled('travelSubmission') && isNecessary) {
      await this.showRequestTravelInformationModal();
      return true;
    }
    return this.startOrExit();
  }

  private showRequestTravelInformationModal(): Promise<void> {
    const leave = () => this.closeAndForgetReceiptType();
    return this.modals.open({
      page: 'RequestTravelInformationModalPage',
      answers: {
        onStartProcessClicked: { choice: 'Submit', then: () => this.beginWithTravelSupplement() },
        closeProcess: { choice: 'Close', then: leave },
      },
      otherwise: leave,
    });
  }

  private async beginWithTravelSupplement(): Promise<void> {
    // Taken before the supplement is created, which may last a while. If closeAll runs meanwhile,
    // its counter goes from 3 to 4, say, and 3 === 4 makes the step outdated: the finished
    // supplement is then dropped and nothing is started.
    const step = this.modals.startStep();
    const supplement = await this.tariffHelper.createTravelSupplement();
    if (step.isCurrent()) {
      // The check has to stand before this call, because addTravelSupplement itself calls closeAll
      // and thereby ends the step.
      await this.addTravelSupplement(supplement);
      await this.startOrExit();
    }
  }

  /** The facts of the journey are the first document, and say for whom the others are. */
  private async addTravelSupplement(supplement: PdfFile): Promise<void> {
    const { contractNumber, treatedPerson } = this.store.selectSnapshot(TravelReceiptState.travelReceiptDataFormModel);
    const tags = this.run.getSubmissionTags(undefined, treatedPerson, 'travelReceipt');
    // Without authLevel2 the number from the form is not handed on as the contract of the
    // submission.
    const knownContract = this.store.selectSnapshot(UserState.authLevel2) ? contractNumber : undefined;
    // Awaited, because the supplement is added to the current receipt and the submission has to
    // exist by then.
    await firstValueFrom(this.store.dispatch(new AddSubmission('PDF', knownContract, tags)));
    this.modals.closeAll();
    await this.run.addPdfToCurrentReceipt(supplement, TRAVEL_SUPPLEMENT);
    // Brings the chain to rest after the supplement; startOrExit then sets 'initial' and begins
    // with the user's own documents.
    this.run.setStep('done');
  }

  private async startOrExit(): Promise<true> {
    // A start that fails closes the run here, so the callers get true in either case and need no
    // handling of their own.
    if (!(await this.startInitialProcess())) {
      await this.run.closeButtonClicked();
    }
    return true;
  }

  /** Begins with the kind of document for which the user has come. */
  private async startInitialProcess(): Promise<boolean> {
    this.run.setStep('initial');
    // Read before clearReceiptType below, which would otherwise remove the value the branches
    // depend on.
    const receiptType = this.store.selectSnapshot(SessionState.receiptTypeToRecord);
    // This branch returns before the kind is cleared, so 'selection' stays in the session state
    // while the user chooses.
    if (receiptType === 'selection') {
      await this.chain.goOnWithStep('addReceiptToSubmissionInitial');
      return true;
    }
    this.run.clearReceiptType();
    // The result of the scan is passed on, so a false from it makes startOrExit close the run.
    if (receiptType === 'barcode') {
      return this.codes.scanBarcode(true);
    }
    // With 'pdfUpload' switched off, 'pdf' falls through to the camera, as does each kind not
    // named above.
    if (receiptType === 'pdf' && this.featureToggles.featureEnabled('pdfUpload')) {
      await this.chain.showAddPdfModal(true);
      return true;
    }
    return this.photos.takePicture();
  }
}
