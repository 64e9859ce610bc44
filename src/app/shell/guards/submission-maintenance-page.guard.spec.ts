/*
 * Checks that only a maintenance of type 'submission' closes the page, by dispatching three check
 * results in turn to one store.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { MaintenanceType } from '../../backend/app-support/app-support.model';
import { SetAppMaintenanceCheckResult } from '../../core/session-state/session.actions';
import { SubmissionMaintenancePageGuard } from './submission-maintenance-page.guard';

it('closes the recording page while sending is under maintenance, and only then', () => {
  const { store } = startTestApp();
  const opensDuring = (type?: MaintenanceType) => {
    // Without a type the result itself is undefined, which stands for no maintenance at all.
    store.dispatch(new SetAppMaintenanceCheckResult(type && { type, title: '', message: '' }));
    return TestBed.inject(SubmissionMaintenancePageGuard).canActivate();
  };
  expect([opensDuring(), opensDuring('ega'), opensDuring('submission')]).toEqual([true, true, false]);
});
