/*
 * Maps the name of each sample to its title and to a function that loads its page. The list of the
 * catalogue reads names and titles, and the routes take the function as their loadComponent, so a
 * sample is fetched only when its address is opened. The name is also the end of that address:
 * "fields" opens at "/catalogue/fields", and a renamed key moves its page. The list keeps the
 * order of the entries, as long as no key is a whole number, since JavaScript puts those first.
 */
import { Type } from '@angular/core';

/** One page for each family of components, showing every state that users meet. */
export const samples: Record<string, { title: string; page: () => Promise<Type<unknown>> }> = {
  texts: { title: 'Buttons, texts and boxes', page: async () => (await import('./samples/texts.sample')).TextsSample },
  frames: { title: 'Headers and page frames', page: async () => (await import('./samples/frames.sample')).FramesSample },
  hints: { title: 'Hints, contact and messages', page: async () => (await import('./samples/hints.sample')).HintsSample },
  choices: { title: 'Choices and switches', page: async () => (await import('./samples/choices.sample')).ChoicesSample },
  fields: { title: 'Text and date fields', page: async () => (await import('./samples/fields.sample')).FieldsSample },
  'capture-modals': {
    title: 'Questions of a capture run',
    // The path is written out, so the compiler can check that the file exists and exports this
    // class. The module is loaded at the first call; later calls get the same one.
    page: async () => (await import('./samples/capture-modals.sample')).CaptureModalsSample,
  },
  scanner: { title: 'Document scanner', page: async () => (await import('./samples/scanner.sample')).ScannerSample },
  filter: { title: 'Filter of the timeline', page: async () => (await import('./samples/filter.sample')).FilterSample },
  menu: { title: 'Side menu', page: async () => (await import('./samples/menu.sample')).MenuSample },
  home: { title: 'Home page', page: async () => (await import('./samples/home.sample')).HomeSample },
  consents: { title: 'Consent to the digital postbox', page: async () => (await import('./samples/consents.sample')).ConsentsSample },
  recording: { title: 'Recording: parts', page: async () => (await import('./samples/recording.sample')).RecordingSample },
  'recording-page': { title: 'Recording: page', page: async () => (await import('./samples/recording-page.sample')).RecordingPageSample },
  letters: { title: 'Letters', page: async () => (await import('./samples/letters.sample')).LettersSample },
  history: { title: 'Status history', page: async () => (await import('./samples/history.sample')).HistorySample },
  settlements: { title: 'Settlements', page: async () => (await import('./samples/settlements.sample')).SettlementsSample },
  information: {
    title: 'Sliders and cards of a service',
    // The inner parentheses matter: the class must be picked from the loaded module, not from the
    // promise of it.
    page: async () => (await import('./samples/information.sample')).InformationSample,
  },
  'starter-cards': { title: 'Starter cards', page: async () => (await import('./samples/starter-cards.sample')).StarterCardsSample },
  questions: { title: 'Questions of the insurer', page: async () => (await import('./samples/questions.sample')).QuestionsSample },
  'sent-pages': { title: 'Pages of sent documents', page: async () => (await import('./samples/sent-pages.sample')).SentPagesSample },
  'sent-receipts': { title: 'Sent documents', page: async () => (await import('./samples/sent-receipts.sample')).SentReceiptsSample },
  forecast: { title: 'Timeline: processing time', page: async () => (await import('./samples/forecast.sample')).ForecastSample },
  'timeline-cards': { title: 'Timeline: cards', page: async () => (await import('./samples/timeline-cards.sample')).TimelineCardsSample },
  'capture-questions': {
    title: 'Questions before the first document',
    // If the import fails, the promise is rejected and only the way to this page is barred; the
    // list needs no more than the title.
    page: async () => (await import('./samples/capture-questions.sample')).CaptureQuestionsSample,
  },
};
