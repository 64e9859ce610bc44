/*
 * Starts the test app on a phone or in a browser and puts an insurer behind its HTTP calls who
 * knows one submission with receipts, errors and events. The app sends requests as usual; they
 * stay open until the test calls `answerAll`, which looks each one up by the end of its address.
 * Tests shape the outcome beforehand through `answers` and `unanswered`.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { EnvironmentProviders, Provider } from '@angular/core';
import { Receipt, SubmissionError, SubmissionEvent } from '../app/backend/submission/submission.model';
import { missingServices } from '../app/device/browser/missing-services';
import { FileSystem } from '../app/device/files/file-system';
import { PreviewFileSystem } from '../app/device/preview/preview-files';
import { PreviewPhone } from '../app/device/preview/preview-phone';
import { PreviewStore } from '../app/device/preview/preview-store';
import { MemoryPreviewStore } from './memory-preview-store';
import { settle } from './test-app';
import { startTestAppWithBackend } from './test-backend';

/**
 * Files go through the preview's file system and its store lies in memory, so nothing outlasts the
 * test.
 */
const phone: Provider[] = [
  PreviewPhone,
  { provide: FileSystem, useClass: PreviewFileSystem },
  { provide: PreviewStore, useClass: MemoryPreviewStore },
];

/** On a phone or in a browser, in front of an insurer who has received papers. Needs faked timers. */
export function startWithSentPapers(place: 'phone' | 'browser', providers: (Provider | EnvironmentProviders)[] = []) {
  // The test's own providers come last and so win over those of the place.
  const { store, backend } = startTestAppWithBackend([...(place === 'phone' ? phone : missingServices), ...providers]);
  return { store, insurer: new Insurer(backend) };
}

/**
 * One receipt of each kind: photos with two pages, a barcode with invoice data instead of pages,
 * and a PDF with one page.
 */
const RECEIPTS: Receipt[] = [
  {
    receiptId: 'R1',
    type: 'IMAGE',
    status: 'RECEIVED',
    pages: [
      { pageId: 'P1', thumbnail: btoa('small 1') },
      { pageId: 'P2', thumbnail: btoa('small 2') },
    ],
  },
  { receiptId: 'R2', type: 'BARCODE', status: 'RECEIVED', invoiceNumber: 'I1', invoiceDate: '01.03.2024-00:00:00', invoiceAmount: 12.5 },
  {
    receiptId: 'R3',
    type: 'PDF',
    status: 'RECEIVED',
    filenamePdf: 'Rechnung.pdf',
    numberOfPages: 1,
    pages: [{ pageId: 'P3', thumbnail: btoa('small 3') }],
  },
];
/**
 * Points to `P2`, the second page of receipt `R1`. That is why the large pictures for `E1` below
 * consist of `large 2` alone.
 */
const ERRORS: SubmissionError[] = [
  { errorId: 'E1', errorType: 'PAGES_NOT_READABLE', incorrectPages: ['P2'], errorTitle: 'Title', errorDetail: 'Detail' },
];
/**
 * Newest first.
 */
const EVENTS: Partial<SubmissionEvent>[] = [
  { event: 'IM_FAILED', eventDate: '01.02.2024-08:00:00' },
  { event: 'INBOUND_SUCCESSFUL', eventDate: '31.01.2024-08:30:00' },
  { event: 'RECEIVED', eventDate: '31.01.2024-08:00:00' },
];

/** Answers the calls about submission "S1". What it has no answer to fails. */
class Insurer {
  /**
   * The keys are addresses as `answerAll` shortens them. Each insurer has its own record but
   * shares the lists above, so a test should replace an entry and not alter the list in it.
   */
  readonly answers: Record<string, unknown> = {
    submissions: [],
    'S1/receipts': RECEIPTS,
    'S1/errors': ERRORS,
    'S1/events': EVENTS,
    'S1/receipts/R1/pages': [btoa('large 1'), btoa('large 2')],
    'S1/errors/E1/pages': [btoa('large 2')],
  };
  /** Calls that are never answered. */
  readonly unanswered = new Set<string>();

  constructor(private readonly backend: HttpTestingController) {}

  /** Answers, and lets short pauses pass, until the app asks no more; tells what it has asked for. */
  async answerAll(): Promise<string[]> {
    const calls: string[] = [];
    // Settles before each look, because an answer may lead the app to ask for more, such as pages
    // after receipts.
    for (await settle(); ; await settle()) {
      // `match` also takes the requests off the open list. One that is left unanswered is
      // therefore not found again, and the loop can end.
      const requests = this.backend.match(() => true);
      if (requests.length === 0) {
        await vi.advanceTimersByTimeAsync(1000);
        return calls;
      }
      for (const request of requests) {
        // An address ending in `/03/submissions/S1/receipts` becomes `S1/receipts`. One ending in
        // `/03/submissions` has no slash after it and stays `submissions`.
        const name = request.request.url.replace(/.*\/03\/(submissions\/)?/, '');
        const answer = this.answers[name];
        calls.push(name);
        if (!this.unanswered.has(name)) {
          // An empty list counts as an answer, so `submissions` succeeds with nothing in it. A
          // name without an entry, or one set to null, fails with status 500.
          request.flush(answer ?? null, answer ? {} : { status: 500, statusText: 'Internal Server Error' });
        }
      }
    }
  }
}
