/*
 * Checks that a late answer about maintenance does not pull the user away from a page opened in
 * the meantime. The answer is held back by hand, so that a navigation can be fitted in between the
 * question and the answer.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { Router, provideRouter } from '@angular/router';
import { startTestApp } from '../../../testing/test-app';
import { MaintenanceHandlerService } from '../status-pages/maintenance-handler.service';
import { RecordingOpenerService } from './recording-opener.service';
import { RoutingHandlerService } from './routing-handler.service';

@Component({ template: '', changeDetection: ChangeDetectionStrategy.OnPush })
class AnyPage {}

it.each([
  { leavesMeanwhile: false, opened: [[['/record-submission'], { replaceUrl: true }]] },
  { leavesMeanwhile: true, opened: [] },
])('opens the recording only from the page on which it was asked for, left: $leavesMeanwhile', async ({ leavesMeanwhile, opened }) => {
  const navigate = vi.fn(async () => true);
  // Replaced by the promise's resolve function as soon as the service asks, which happens
  // synchronously within open(). Before that, calling it does nothing.
  let answer = (_: boolean) => {};
  startTestApp([
    provideRouter([{ path: '**', component: AnyPage }]),
    { provide: RoutingHandlerService, useValue: { navigate } },
    {
      provide: MaintenanceHandlerService,
      useValue: { checkSubmissionMaintenanceError: () => new Promise<boolean>(resolve => (answer = resolve)) },
    },
  ]);
  const router = TestBed.inject(Router);
  await router.navigateByUrl('/tabs/contract/detail-1x1');
  // Not awaited here, as it cannot finish before the answer is given; the address to compare with
  // is noted in this call.
  const done = TestBed.inject(RecordingOpenerService).open();
  if (leavesMeanwhile) {
    await router.navigateByUrl('/tabs/contract/overview-1x1');
  }
  // False means that there is no maintenance, so only the changed address can keep the recording
  // closed.
  answer(false);
  await done;
  expect(navigate.mock.calls).toEqual(opened);
});
