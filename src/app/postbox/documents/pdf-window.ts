import { TEXTS } from '../../core/texts/text-table';

/** Shows a PDF that is still to come: a browser opens a window only in the click itself. */
export class PdfWindow {
  /** Nothing where the browser opens none at all. */
  private readonly window = window.open('', '_blank');

  constructor(title: string) {
    if (this.window) {
      this.window.document.title = title;
      this.window.document.body.textContent = TEXTS.loadingCmsContent;
    }
  }

  isOpen(): boolean {
    return this.window?.closed === false;
  }

  show(url: string): void {
    this.window?.location.replace(url);
  }

  close(): void {
    this.window?.close();
  }
}
