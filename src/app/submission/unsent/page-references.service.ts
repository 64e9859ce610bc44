import { Injectable, inject } from '@angular/core';
import { Logger } from '../../core/logging/logger';
import { ScannerPage } from '../../device/scanner/scanner-kit';
import { ScanbotAdapterService } from '../scanner/scanbot-adapter.service';
import { UnsentReceipt } from './unsent-submission.model';

type ChangeReceipts = (receipts: UnsentReceipt[]) => UnsentReceipt[];

/** The scanner's references to the pictures of its pages can change between two runs of the app. */
@Injectable({ providedIn: 'root' })
export class PageReferencesService {
  static readonly COMPONENT_NAME = 'PageReferencesService';

  private readonly logger = inject(Logger);
  private readonly scanner = inject(ScanbotAdapterService);

  /** Gives the change to apply: receipts may have come and gone until it is known. Without an answer the old records stay. */
  async renew(receipts: UnsentReceipt[]): Promise<ChangeReceipts> {
    const renewed = new Map<string, ScannerPage>();
    try {
      for (const { pages } of receipts) {
        (await this.scanner.refreshPages(pages))?.forEach(page => renewed.set(page.pageId, page));
      }
    } catch (error) {
      this.logger.error(PageReferencesService.COMPONENT_NAME, 'Error while renewing the references to pages', error);
    }
    return present => present.map(receipt => ({ ...receipt, pages: receipt.pages.map(page => renewed.get(page.pageId) ?? page) }));
  }
}
