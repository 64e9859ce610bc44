import { TEXTS } from '../../core/texts/text-table';

/** Shows a PDF that is still to come: a browser opens a window only in the click itself. */
export class PdfWindow {
  /** Nothing where the browser opens none at all. */
  private readonly window = window.open('', '_blank');
  /** Without the app nothing comes any more. */
  private readonly giveUp = () => this.close();

  constructor(title: string) {
    if (this.window) {
      this.window.document.title = title;
      this.window.document.body.textContent = TEXTS.loadingCmsContent;
      window.addEventListener('pagehide', this.giveUp);
    }
  }

  isOpen(): boolean {
    return this.window?.closed === false;
  }

  show(url: string): void {
    window.removeEventListener('pagehide', this.giveUp);
    this.window?.location.replace(url);
  }

  close(): void {
    window.removeEventListener('pagehide', this.giveUp);
    this.window?.close();
  }
}
