import { TEXTS } from '../../core/texts/text-table';

/** Shows a PDF that is still to come: a browser opens a window only in the click itself. */
export class PdfWindow {
  /** Nothing where the browser opens none at all. */
  private readonly window = window.open('', '_blank');
  private readonly waiting = new AbortController();
  /** Aborts when the user closes the window, or leaves the page that has opened it, before the PDF is there. */
  readonly isAwaited = this.waiting.signal;
  private readonly watch = setInterval(() => this.window?.closed && this.waiting.abort(), 500);
  /** When the user closes the app, the PDF will not come any more. */
  private readonly giveUp = () => {
    this.close();
    this.waiting.abort(this.pageLeft?.reason);
  };

  constructor(
    title: string,
    private readonly pageLeft?: AbortSignal,
  ) {
    pageLeft?.addEventListener('abort', this.giveUp);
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
    this.stopWaiting();
    this.pageLeft?.removeEventListener('abort', this.giveUp);
    this.window?.location.replace(url);
  }

  close(): void {
    this.stopWaiting();
    this.window?.close();
  }

  private stopWaiting(): void {
    clearInterval(this.watch);
    window.removeEventListener('pagehide', this.giveUp);
  }
}
