/*
 * Opens the eyecatcher as a real popover, ticks its checkbox and closes it by its button. The
 * result must name the eyecatcher, the wish to hide it and the way it was closed. Throughout,
 * DialogQueueService has to count the popover as open, and the page view is tracked just once.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { DialogQueueService } from '../../core/overlay/dialog-queue.service';
import { PopoverController } from '../../core/overlay/overlay-controllers';
import { provideIonic } from '../../core/overlay/provide-ionic';
import { eyecatcherPopover } from './eyecatcher-modal.page';

describe('EyecatcherModalPage', () => {
  it('tells how it was closed and whether it may come again, and lets other dialogs wait until then', async () => {
    const trackPage = vi.fn();
    startTestApp([provideIonic({ useSetInputAPI: true }), { provide: WebtrekkService, useValue: { trackPage } }]);
    const popover = await TestBed.inject(PopoverController).create(
      eyecatcherPopover({
        eyecatcherId: 'idFilters',
        informationTitle: 'Neue Filter',
        informationText: '<p>So finden Sie schneller</p>',
        informationDate: '',
        informationPicture: '',
        closeButtonTitle: 'Schließen',
        canHide: true,
      }),
    );
    await popover.present();
    const dialogs = TestBed.inject(DialogQueueService);
    expect(dialogs.isAnyOpen()).toBe(true);
    // Ticking this box is what makes hideEyecatcher true in the result.
    popover.querySelector('input')!.click();
    popover.querySelector<HTMLElement>('ion-button#closeButtonId')!.click();
    expect(await popover.onDidDismiss()).toEqual({
      role: 'onClosePageClicked',
      data: { eyecatcherId: 'idFilters', hideEyecatcher: true, buttonClicked: true },
    });
    expect(trackPage.mock.calls).toEqual([['EyecatcherModalPage']]);
    // The queue may be freed a little later than onDidDismiss resolves, so this polls instead of
    // checking once.
    await vi.waitFor(() => expect(dialogs.isAnyOpen()).toBe(false));
  });
});
