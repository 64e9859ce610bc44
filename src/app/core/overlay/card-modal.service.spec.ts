/*
 * Opens a card through the service and ends it in different ways: by its own dismissal, by the
 * back button and by leaving the page below. Each test compares the role that the promise from
 * `open` finally yields, and two of them also look at the queue or the modal handler.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { CardModalService } from './card-modal.service';
import { DialogQueueService } from './dialog-queue.service';
import { ModalHandlerService } from './modal-handler.service';
import { ModalController } from './overlay-controllers';
import { provideIonic } from './provide-ionic';

@Component({ template: 'Sind Sie sicher?', changeDetection: ChangeDetectionStrategy.OnPush })
class Question {}

describe('CardModalService', () => {
  // The role comes wrapped in an object. Returned by itself, the promise would be awaited along
  // with this function, and no test could go on before the card had closed.
  async function open(signal?: AbortSignal) {
    startTestApp([provideIonic({ animated: false, useSetInputAPI: true })]);
    const controller = TestBed.inject(ModalController);
    const role = TestBed.inject(CardModalService).open({ component: Question, name: 'Frage' }, signal);
    // A function that polls, as the card appears some time after the call and in one case not at
    // all.
    return { role, controller, card: () => vi.waitUntil(() => controller.getTop()) };
  }

  it('gives the role with which the card is closed, and keeps other dialogs waiting until then', async () => {
    const { role, card } = await open();
    const modal = await card();
    expect(modal.shadowRoot?.querySelector('[role=dialog]')?.ariaLabel).toBe('Frage');
    expect(TestBed.inject(DialogQueueService).isAnyOpen()).toBe(true);
    // The role is the second argument; the first is data, of which there is none.
    await modal.dismiss(undefined, 'acceptChanges');
    expect(await role).toBe('acceptChanges');
    expect(TestBed.inject(DialogQueueService).isAnyOpen()).toBe(false);
  });

  it('confirms nothing when the back button closes the card', async () => {
    const { role, card } = await open();
    await card();
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(true);
    expect(await role).toBe('backButtonClicked');
    // The same call now finds nothing to close, so the card did not stay behind.
    expect(TestBed.inject(ModalHandlerService).closeTopmostModal()).toBe(false);
  });

  it('goes with the page below it, and does not open at all when that has been left', async () => {
    const page = new AbortController();
    const { role, card, controller } = await open(page.signal);
    await card();
    page.abort();
    expect(await role).toBeUndefined();
    TestBed.resetTestingModule();
    // An aborted signal stays aborted. The fresh app is thus handed a page that has already been
    // left, and the role is undefined without a card to wait for.
    expect(await (await open(page.signal)).role).toBeUndefined();
    expect(await controller.getTop()).toBeUndefined();
  });
});
