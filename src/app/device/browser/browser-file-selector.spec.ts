/*
 * Plays the user's part on the file field that the selector puts into the page, and checks the
 * answer for a fitting file, one that is too large and no choice.
 */
import { BrowserFileSelector } from './browser-file-selector';

describe('BrowserFileSelector', () => {
  const { createObjectURL } = URL;
  const findField = () => document.querySelector<HTMLInputElement>('input[type=file]');

  beforeEach(() => (URL.createObjectURL = () => 'blob:file'));
  afterEach(() => (URL.createObjectURL = createObjectURL));

  it.each([
    { choice: 'a file', size: 10, answer: { name: 'Rechnung.pdf', url: 'blob:file' } },
    { choice: 'a file that is too large', size: 11, answer: 'file_too_large' },
    { choice: 'nothing', answer: 'cancelled' },
  ])('asks in the page, takes $choice and tidies up', async ({ size, answer }) => {
    // The field is in the page as soon as `choose` returns its promise, so it can be looked up
    // without waiting.
    const chosen = new BrowserFileSelector().choose(10).catch((error: Error) => error.message);
    const field = findField()!;
    if (size) {
      // Scripts cannot fill in a file field freely, so its `files` are overridden.
      Object.defineProperty(field, 'files', { value: [new File(['x'.repeat(size)], 'Rechnung.pdf')] });
    }
    field.dispatchEvent(new Event(size ? 'change' : 'cancel'));
    expect(await chosen).toEqual(answer);
    expect(findField()).toBeNull();
  });
});
