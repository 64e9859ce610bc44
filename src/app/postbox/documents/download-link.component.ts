import { ChangeDetectionStrategy, Component, ElementRef, inject } from '@angular/core';
import { followSteps } from '../../core/navigation/page-steps';
import { DocumentsHandlerService } from './documents-handler.service';

/** Has the browser save PDFs. The link that does it stays here, in sight of nobody, until the next one. */
@Component({
  selector: 'app-download-link',
  template: '',
  host: { id: 'hiddenDownloadLinkDiv', hidden: '' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DownloadLinkComponent {
  private readonly documentsHandler = inject(DocumentsHandlerService);
  private readonly holder = inject<ElementRef<HTMLElement>>(ElementRef).nativeElement;
  private readonly startStep = followSteps();
  private link?: HTMLAnchorElement;

  /**
   * `load` gives the address of the PDF, or nothing when the user was told why there is none. False when nothing is
   * saved: for that reason, or because the user has left the page meanwhile.
   */
  async save(fileName: string, load: (signal: AbortSignal) => Promise<string | undefined>): Promise<boolean> {
    const signal = this.startStep();
    const url = await load(signal);
    if (!url || signal.aborted) {
      return false;
    }
    this.link = this.documentsHandler.createAnchorAndClick(this.link, fileName, url, this.holder);
    return true;
  }
}
