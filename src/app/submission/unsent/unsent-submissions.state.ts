import { Injectable, Injector, inject } from '@angular/core';
import { Action, Selector, State, StateContext } from '@ngxs/store';
import { firstValueFrom } from 'rxjs';
import { ReceiptTypeEnum } from '../../backend/submission/submission.model';
import { RenameDataOwner, SetDataOwner } from '../../core/app-state/app.actions';
import { isDefined, stripTags } from '../../core/common/helpers';
import { IdGeneratorService } from '../../core/common/id-generator.service';
import { ShowMessageAsToast } from '../../core/messages/message.actions';
import { ToasterService } from '../../core/messages/toaster.service';
import { PersistenceService } from '../../core/storage/persistence.service';
import { TEXTS } from '../../core/texts/text-table';
import { SetCurrentProcessStep } from '../../recording/record-submission.actions';
import { sortRecordings } from '../stored-papers';
import { findCodeFault, getEAInvoiceNumber, getEPInvoiceNumber, isEACode } from './invoice-codes';
import { PageReferencesService } from './page-references.service';
import * as Limits from './submission-limits';
import { SubmissionSizeService } from './submission-size.service';
import {
  Recording,
  UnsentReceipt,
  UnsentSubmission,
  UnsentSubmissionsStateModel,
  countPages,
  isComplete,
  withReceipts,
} from './unsent-submission.model';
import * as Unsent from './unsent-submissions.actions';

type Context = StateContext<UnsentSubmissionsStateModel>;

export const UNSENT_SUBMISSIONS_KEY = 'unsentSubmissions';

/** The submission that the user is recording. It is stored after every change, so that nothing is lost with the app. */
@State<UnsentSubmissionsStateModel>({ name: UNSENT_SUBMISSIONS_KEY, defaults: {} })
@Injectable()
export class UnsentSubmissionsState {
  static readonly COMPONENT_NAME = 'UnsentSubmissionsState';

  private readonly injector = inject(Injector);
  private readonly idGenerator = inject(IdGeneratorService);
  private readonly persistence = inject(PersistenceService);
  private loaded = false;

  @Selector() static currentSubmission(state: UnsentSubmissionsStateModel) {
    return state.unsentSubmission;
  }
  @Selector() static submissionsOfAllPersons({ unsentSubmission, recordingsOfOthers = {} }: UnsentSubmissionsStateModel) {
    return [unsentSubmission, ...Object.values(recordingsOfOthers).map(recording => recording.unsentSubmission)].filter(isDefined);
  }
  /** Other people whose recordings wait for them. */
  @Selector() static waitingOwners({ recordingsOfOthers = {} }: UnsentSubmissionsStateModel) {
    return Object.keys(recordingsOfOthers);
  }
  @Selector() static referenceSubmissionId(state: UnsentSubmissionsStateModel) {
    return state.referenceSubmissionId;
  }
  @Selector([UnsentSubmissionsState.currentSubmission])
  static currentReceiptOfCurrentSubmission(submission: UnsentSubmission | undefined) {
    return submission && UnsentSubmissionsState.receiptOfSubmission(submission, submission.currentReceiptId);
  }
  @Selector([UnsentSubmissionsState.currentReceiptOfCurrentSubmission])
  static numberOfPagesOfCurrentReceipt(receipt: UnsentReceipt | undefined) {
    return receipt?.pages.length ?? 0;
  }
  @Selector([UnsentSubmissionsState.currentSubmission])
  static canSendSubmissions(submission: UnsentSubmission | undefined) {
    return !!submission?.unsentReceipts.length && submission.unsentReceipts.every(isComplete);
  }

  @Selector([UnsentSubmissionsState.currentSubmission])
  static getPicturesCountOfCurrentSubmission(submission: UnsentSubmission | undefined) {
    return submission?.picturesCount ?? 0;
  }
  @Selector([UnsentSubmissionsState.getPicturesCountOfCurrentSubmission])
  static pictureCountForHintPerSubmissionReached(count: number) {
    return count === Limits.MAX_PICTURE_COUNT_WARNING;
  }
  @Selector([UnsentSubmissionsState.getPicturesCountOfCurrentSubmission])
  static maxPictureCountPerSubmissionReached(count: number) {
    return count >= Limits.MAX_PICTURE_COUNT_REACHED;
  }
  @Selector([UnsentSubmissionsState.getPicturesCountOfCurrentSubmission])
  static maxPictureCountPerSubmissionExceeded(count: number) {
    return count > Limits.MAX_PICTURE_COUNT_REACHED;
  }
  @Selector([UnsentSubmissionsState.currentSubmission])
  static getSizeOfCurrentSubmission(submission: UnsentSubmission | undefined) {
    return submission?.size ?? 0;
  }
  @Selector([UnsentSubmissionsState.getSizeOfCurrentSubmission])
  static maxSizeForHintPerSubmissionReached(size: number) {
    return size >= Limits.MAX_SIZE_WARNING && size < Limits.MAX_SIZE_REACHED;
  }
  @Selector([UnsentSubmissionsState.getSizeOfCurrentSubmission])
  static maxSizePerSubmissionReached(size: number) {
    return size >= Limits.MAX_SIZE_REACHED;
  }
  @Selector([UnsentSubmissionsState.getSizeOfCurrentSubmission])
  static maxSizePerSubmissionExceeded(size: number) {
    return size >= Limits.MAX_SIZE_EXCEEDED;
  }

  static receiptOfSubmission(submission: UnsentSubmission | undefined, receiptId: string): UnsentReceipt | undefined {
    return submission?.unsentReceipts.find(({ id }) => id === receiptId);
  }

  // The submission

  @Action(Unsent.AddSubmission)
  addSubmission(context: Context, { typeOfFirstReceipt, contractNumber, tags }: Unsent.AddSubmission) {
    if (context.getState().unsentSubmission) {
      throw new Error('submission already in use');
    }
    const receipt = this.createReceipt(typeOfFirstReceipt);
    const unsentSubmission: UnsentSubmission = {
      unsentReceipts: [receipt],
      currentReceiptId: receipt.id,
      id: this.createSubmissionId(),
      picturesCount: 0,
      size: 0,
      contractNumber,
      tags: contractNumber ? [...tags, { key: 'contractNumber', value: contractNumber }] : tags,
    };
    context.patchState({ unsentSubmission });
    return this.save(context);
  }

  @Action(Unsent.DeleteSubmission) deleteSubmission(context: Context) {
    this.injector.get(ToasterService).withdrawToast(Limits.ABOUT_LIMITS);
    context.patchState({ unsentSubmission: undefined, referenceSubmissionId: undefined });
    return this.save(context);
  }
  @Action(Unsent.SetReferenceSubmissionId)
  setReferenceSubmissionId(context: Context, { referenceSubmissionId }: Unsent.SetReferenceSubmissionId) {
    context.patchState({ referenceSubmissionId });
    return this.save(context);
  }
  @Action(Unsent.ResetReferenceSubmissionId) resetReferenceSubmissionId(context: Context) {
    context.patchState({ referenceSubmissionId: undefined });
    return this.save(context);
  }

  // Its receipts

  @Action(Unsent.AddReceiptToSubmission) addReceipt(context: Context) {
    return this.appendReceipt(context, 'IMAGE');
  }
  @Action(Unsent.AddBarcodeReceiptToSubmission) addBarcodeReceipt(context: Context) {
    return this.appendReceipt(context, 'BARCODE');
  }
  @Action(Unsent.AddPdfReceiptToSubmission) addPdfReceipt(context: Context) {
    return this.appendReceipt(context, 'PDF');
  }
  @Action(Unsent.SetCurrentReceiptForSubmission)
  setCurrentReceipt(context: Context, { receiptId }: Unsent.SetCurrentReceiptForSubmission) {
    return this.changeSubmission(context, () => ({ currentReceiptId: receiptId }));
  }
  @Action(Unsent.DeleteEmptyReceiptsFromSubmission) deleteEmptyReceipts(context: Context) {
    return this.changeSubmission(context, submission => withReceipts(submission, submission.unsentReceipts.filter(isComplete)));
  }
  @Action(Unsent.DeleteReceiptFromSubmission)
  deleteReceipt(context: Context, { receiptId }: Unsent.DeleteReceiptFromSubmission) {
    const receipt = UnsentSubmissionsState.receiptOfSubmission(context.getState().unsentSubmission, receiptId);
    return this.changeSubmission(
      context,
      submission =>
        withReceipts(
          submission,
          submission.unsentReceipts.filter(({ id }) => id !== receiptId),
        ),
      receipt && -countPages(receipt),
    );
  }

  // What is in them

  @Action(Unsent.AddPageToReceipt) addPage(context: Context, { page, additionalInfo, receipt }: Unsent.AddPageToReceipt) {
    return this.addToReceipt(
      context,
      receipt,
      ({ pages, additionalPageInfo }) => ({ pages: [...pages, page], additionalPageInfo: [...additionalPageInfo, additionalInfo] }),
      1,
    );
  }
  @Action(Unsent.UpdatePageOfReceipt) updatePage(context: Context, { page, receipt, additionalInfo }: Unsent.UpdatePageOfReceipt) {
    return this.changeReceipt(context, receipt, ({ pages, additionalPageInfo }) => ({
      additionalPageInfo: additionalPageInfo.map((info, index) => (pages[index]?.pageId === page.pageId ? additionalInfo : info)),
    }));
  }
  @Action(Unsent.DeletePageFromReceipt) deletePage(context: Context, { page, receipt }: Unsent.DeletePageFromReceipt) {
    const present = this.presentReceipt(context, receipt);
    const position = present?.pages.findIndex(({ pageId }) => pageId === page.pageId) ?? -1;
    if (position < 0) {
      return undefined;
    }
    const without = <T>(list: T[]) => list.filter((_, index) => index !== position);
    return this.changeReceipt(
      context,
      receipt,
      ({ pages, additionalPageInfo }) => ({ pages: without(pages), additionalPageInfo: without(additionalPageInfo) }),
      -1,
    );
  }

  @Action(Unsent.AddCodeToBarcodeReceipt) addCode(context: Context, { code, receipt }: Unsent.AddCodeToBarcodeReceipt) {
    const fault = findCodeFault(code, this.presentReceipt(context, receipt));
    if (fault) {
      this.showError(context, fault);
      return this.save(context);
    }
    const values = valuesOfCode(code);
    return this.addToReceipt(context, receipt, former => ({ ...values, size: codeLength({ ...former, ...values }) }));
  }

  @Action(Unsent.AddPdfToPdfReceipt) addPdf(context: Context, { pdf, receipt, additionalPageInfo }: Unsent.AddPdfToPdfReceipt) {
    if (!pdf.fileName.toUpperCase().endsWith('.PDF')) {
      this.showError(context, TEXTS.recordSubmission.wrongFileType);
      return this.save(context);
    }
    return this.addToReceipt(
      context,
      receipt,
      former => ({
        additionalPageInfo: additionalPageInfo === undefined ? former.additionalPageInfo : [additionalPageInfo],
        pdf,
        size: pdf.content.length,
        secureFilename: stripTags(pdf.fileName),
      }),
      pdf.numberOfPages,
    );
  }

  // Pages and size

  @Action(Unsent.IncrementPicturesCountOfCurrentSubmission)
  incrementPicturesCount(context: Context, { count }: Unsent.IncrementPicturesCountOfCurrentSubmission) {
    patchSubmission(context, submission => changeCount(submission, count));
  }
  @Action(Unsent.DecrementPicturesCountOfCurrentSubmission)
  decrementPicturesCount(context: Context, { count }: Unsent.DecrementPicturesCountOfCurrentSubmission) {
    patchSubmission(context, submission => changeCount(submission, -Math.max(count, 0)));
  }
  @Action(Unsent.SetSizeOfCurrentSubmission) setSize(context: Context, { size }: Unsent.SetSizeOfCurrentSubmission) {
    return this.changeSubmission(context, () => ({ size }));
  }
  @Action(Unsent.SetSizeOfReceipt) setSizeOfReceipt(context: Context, { size, receipt }: Unsent.SetSizeOfReceipt) {
    return this.changeReceipt(context, receipt, () => ({ size }));
  }

  @Action(Unsent.RecalcSizeOfCurrentSubmission)
  async recalcSize(context: Context, { submission }: Unsent.RecalcSizeOfCurrentSubmission) {
    const current = UnsentSubmissionsState.receiptOfSubmission(submission, submission.currentReceiptId);
    if (await this.measure(context, current)) {
      const size = addUpSize(context);
      this.showLimitNotice(context, size);
      await firstValueFrom(context.dispatch(new Unsent.SetSizeOfCurrentSubmission(size)));
    }
  }
  @Action(Unsent.RecalcSizeAfterDeletion)
  async recalcSizeAfterDeletion(context: Context, { receiptId }: Unsent.RecalcSizeAfterDeletion) {
    this.injector.get(ToasterService).withdrawToast(Limits.ABOUT_LIMITS);
    const { unsentSubmission } = context.getState();
    if (await this.measure(context, UnsentSubmissionsState.receiptOfSubmission(unsentSubmission, receiptId))) {
      await firstValueFrom(context.dispatch(new Unsent.SetSizeOfCurrentSubmission(addUpSize(context))));
    }
  }

  /** Only photographed pages have to be measured. False when that failed, or came too late to count. */
  private async measure(context: Context, receipt: UnsentReceipt | undefined): Promise<boolean> {
    if (receipt?.type !== 'IMAGE') {
      return true;
    }
    const size = await this.injector.get(SubmissionSizeService).measure(receipt.pages);
    // Whoever changed the pages meanwhile has them measured anew.
    if (size === undefined || !hasSamePages(this.presentReceipt(context, receipt), receipt)) {
      return false;
    }
    await firstValueFrom(context.dispatch(new Unsent.SetSizeOfReceipt(size, receipt)));
    return true;
  }

  private showLimitNotice(context: Context, size: number): void {
    const pageCount = context.getState().unsentSubmission?.picturesCount ?? 0;
    const notice = this.injector.get(SubmissionSizeService).findNotice(size, pageCount);
    if (notice) {
      context.dispatch(new ShowMessageAsToast(notice.text, 'Info', undefined, Limits.ABOUT_LIMITS));
    }
    if (notice?.endsCapture) {
      context.dispatch(new SetCurrentProcessStep('done'));
    }
  }

  // Between two runs of the app, and between two persons

  @Action(Unsent.SaveUnsentSubmissionState) async saveState(context: Context) {
    if (!(await this.write(context))) {
      throw new Error('The recording could not be stored');
    }
  }

  /** A second start-up finds in memory what is stored, and what could not be stored. */
  @Action(Unsent.LoadUnsentSubmissionState) async loadState(context: Context) {
    if (this.loaded) {
      return;
    }
    const record = await this.persistence.loadState<UnsentSubmissionsStateModel>(
      UNSENT_SUBMISSIONS_KEY,
      UnsentSubmissionsState.COMPONENT_NAME,
      sortRecordings,
    );
    this.loaded = true;
    if (record) {
      context.setState(record);
    }
  }

  @Action(Unsent.RefreshPagesUrisOfCurrentSubmission)
  async refreshPagesUris(context: Context, { currentSubmission }: Unsent.RefreshPagesUrisOfCurrentSubmission) {
    if (currentSubmission) {
      const renew = await this.injector.get(PageReferencesService).renew(currentSubmission.unsentReceipts);
      patchSubmission(context, ({ unsentReceipts }) => ({ unsentReceipts: renew(unsentReceipts) }));
    }
  }

  /** The former person's recording waits until its owner signs in again. */
  @Action(SetDataOwner) changeOwner(context: Context, { dataOwner }: SetDataOwner) {
    const { dataOwner: formerOwner, recordingsOfOthers = {}, ...recording } = context.getState();
    if (formerOwner === dataOwner) {
      return undefined;
    }
    if (!isEmpty(recording) && !formerOwner) {
      context.patchState({ dataOwner });
    } else {
      const { [dataOwner]: ownRecording, ...others } = recordingsOfOthers;
      const waiting = formerOwner && !isEmpty(recording) ? { ...others, [formerOwner]: recording } : others;
      context.setState({ ...ownRecording, dataOwner, ...(Object.keys(waiting).length ? { recordingsOfOthers: waiting } : {}) });
    }
    return this.save(context);
  }
  @Action(RenameDataOwner) renameOwner(context: Context, { formerOwner, dataOwner }: RenameDataOwner) {
    const { dataOwner: presentOwner, recordingsOfOthers = {}, ...recording } = context.getState();
    if (presentOwner === formerOwner) {
      context.patchState({ dataOwner });
      this.save(context);
    } else if (formerOwner && recordingsOfOthers[formerOwner] && isEmpty(recording)) {
      // Who has begun another recording gets this one when that is done.
      const { [formerOwner]: ownRecording, ...others } = recordingsOfOthers;
      context.setState({ ...ownRecording, dataOwner, recordingsOfOthers: others });
      this.save(context);
    }
  }

  // The ways to change the state

  private createSubmissionId(): string {
    return `S:${this.idGenerator.generate()}`;
  }

  private createReceipt(type: ReceiptTypeEnum): UnsentReceipt {
    if (!Object.values(ReceiptTypeEnum).includes(type)) {
      throw new Error('unknown receipt type');
    }
    const codes = type === 'BARCODE' ? { eACode: '', ePCode: '', barcodeInvoiceNumber: '' } : {};
    return { pages: [], additionalPageInfo: [], id: `R:${this.idGenerator.generate()}`, type, ...codes, size: 0 };
  }

  private appendReceipt(context: Context, type: ReceiptTypeEnum) {
    const receipt = this.createReceipt(type);
    return this.changeSubmission(context, ({ unsentReceipts }) => ({
      unsentReceipts: [...unsentReceipts, receipt],
      currentReceiptId: receipt.id,
    }));
  }

  private presentReceipt(context: Context, { id }: UnsentReceipt): UnsentReceipt | undefined {
    return UnsentSubmissionsState.receiptOfSubmission(context.getState().unsentSubmission, id);
  }

  /**
   * The insurer takes what comes under a known id for a repeat. A recording that was sent already may be here once more, when
   * the storage did not forget it: with a paper more it is another one.
   */
  private addToReceipt(context: Context, receipt: UnsentReceipt, change: (receipt: UnsentReceipt) => Partial<UnsentReceipt>, pages = 0) {
    if (this.presentReceipt(context, receipt)) {
      patchSubmission(context, () => ({ id: this.createSubmissionId() }));
    }
    return this.changeReceipt(context, receipt, change, pages);
  }

  private changeReceipt(
    context: Context,
    { id }: UnsentReceipt,
    change: (receipt: UnsentReceipt) => Partial<UnsentReceipt>,
    addedPages = 0,
  ) {
    // What belongs to a receipt that is gone is dropped.
    const isThere = !!UnsentSubmissionsState.receiptOfSubmission(context.getState().unsentSubmission, id);
    return this.changeSubmission(
      context,
      ({ unsentReceipts }) => ({
        unsentReceipts: unsentReceipts.map(receipt => (receipt.id === id ? { ...receipt, ...change(receipt) } : receipt)),
      }),
      isThere ? addedPages : 0,
    );
  }

  /** Changes the recording and stores it. Every new document and page comes through here. */
  private changeSubmission(context: Context, change: (submission: UnsentSubmission) => Partial<UnsentSubmission>, addedPages = 0): void {
    patchSubmission(context, submission => ({ ...change(submission), ...changeCount(submission, addedPages) }));
    this.save(context);
  }

  /** Nobody waits for it. Who leaves the recording asks by action whether everything is stored. */
  private save(context: Context): void {
    void this.write(context);
  }

  private write(context: Context): Promise<boolean> {
    const { dataOwner, ...record } = context.getState();
    // Where nothing is recorded there is nothing to own.
    const stored = isEmpty(record) ? record : { ...record, dataOwner };
    return this.persistence.saveState(UNSENT_SUBMISSIONS_KEY, stored, UnsentSubmissionsState.COMPONENT_NAME);
  }

  private showError(context: Context, text: string): void {
    context.dispatch(new ShowMessageAsToast(text, 'Error'));
  }
}

function patchSubmission(context: Context, change: (submission: UnsentSubmission) => Partial<UnsentSubmission>): void {
  const { unsentSubmission } = context.getState();
  if (unsentSubmission) {
    context.patchState({ unsentSubmission: { ...unsentSubmission, ...change(unsentSubmission) } });
  }
}

/** Taking away more pages than there are changes nothing. */
function changeCount({ picturesCount }: UnsentSubmission, addedPages: number): Partial<UnsentSubmission> {
  const count = picturesCount + addedPages;
  return count < 0 ? {} : { picturesCount: count };
}

function addUpSize(context: Context): number {
  return (context.getState().unsentSubmission?.unsentReceipts ?? []).reduce((sum, { size }) => sum + size, 0);
}

function valuesOfCode(code: string): Partial<UnsentReceipt> {
  return isEACode(code)
    ? { eACode: code, barcodeInvoiceNumber: getEAInvoiceNumber(code) }
    : { ePCode: code, barcodeInvoiceNumber: getEPInvoiceNumber(code) };
}

function codeLength({ eACode = '', ePCode = '' }: UnsentReceipt): number {
  return eACode.length + ePCode.length;
}

function hasSamePages(one: UnsentReceipt | undefined, other: UnsentReceipt): boolean {
  return one?.pages.length === other.pages.length && one.pages.every(({ pageId }, index) => pageId === other.pages[index]?.pageId);
}

function isEmpty({ unsentSubmission, referenceSubmissionId }: Recording): boolean {
  return !unsentSubmission && !referenceSubmissionId;
}
