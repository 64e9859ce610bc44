/*
 * Runs the three maintenance checks against a store with one announced type and a faked backend
 * answer, and looks at what they return and whether the maintenance page is opened. The service is
 * the real one; routing and the version check are replaced. One group covers announcements that
 * the backend confirms or no longer confirms, the other a sign-out while the answer is pending.
 */
import { TestBed } from '@angular/core/testing';
import { startTestApp } from '../../../testing/test-app';
import { MaintenanceType } from '../../backend/app-support/app-support.model';
import { AppVersionCheckAdapterService } from '../../backend/app-support/app-version-check-adapter.service';
import { SetAppMaintenanceCheckResult, UserLoggedOut } from '../../core/session-state/session.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { MaintenanceHandlerService } from './maintenance-handler.service';

describe('MaintenanceHandlerService', () => {
  function start(announced: MaintenanceType, answer?: MaintenanceType) {
    const navigate = vi.fn(async () => true);
    // Without an `answer`, `maintenance` is undefined, as from a backend that reports none.
    const getVersionSupported = vi.fn(async () => ({ supported: true, maintenance: answer && { type: answer } }));
    const { store } = startTestApp([
      { provide: RoutingHandlerService, useValue: { navigate } },
      { provide: AppVersionCheckAdapterService, useValue: { getVersionSupported } },
    ]);
    store.dispatch(new SetAppMaintenanceCheckResult({ type: announced, title: '', message: '' }));
    return { store, navigate, getVersionSupported, service: TestBed.inject(MaintenanceHandlerService) };
  }

  // An answer of "app" also confirms an announced "submission", but "submission" does not confirm
  // an announced "app": the narrower maintenance leaves the app open.
  it.each<{ announced: MaintenanceType; answer?: MaintenanceType; closed: string[] }>([
    { announced: 'submission', answer: 'submission', closed: ['submission'] },
    { announced: 'submission', answer: 'app', closed: ['submission'] },
    { announced: 'submission', answer: 'ega', closed: [] },
    { announced: 'submission', closed: [] },
    { announced: 'ega', answer: 'ega', closed: ['ega'] },
    { announced: 'app', answer: 'app', closed: ['app'] },
    { announced: 'app', answer: 'submission', closed: [] },
  ])('closes $closed when $announced was announced and the backend now says $answer', async ({ announced, answer, closed }) => {
    const { service, navigate, getVersionSupported } = start(announced, answer);
    const checks = {
      app: await service.checkAppMaintenanceError(),
      submission: await service.checkSubmissionMaintenanceError(),
      ega: await service.checkEgaMaintenanceError(),
    };
    expect(Object.entries(checks).flatMap(([name, isClosed]) => (isClosed ? name : []))).toEqual(closed);
    // The two checks whose type was not announced return false before asking the backend, so three
    // checks cost one request.
    expect(getVersionSupported).toHaveBeenCalledTimes(1);
    expect(navigate.mock.calls).toEqual(closed.map(() => [['/maintenance'], { replaceUrl: true }]));
  });

  it.each<MaintenanceType | undefined>(['submission', undefined])(
    'leads nobody on who has signed out before the answer %s came',
    async answer => {
      const { store, service, navigate } = start('submission', answer);
      // Not awaited yet: the check has begun its visit and waits for the answer when the sign-out
      // comes. The visit is tested before the type, so the result is true even for an undefined
      // answer.
      const check = service.checkSubmissionMaintenanceError();
      store.dispatch(new UserLoggedOut());
      expect(await check).toBe(true);
      expect(navigate).not.toHaveBeenCalled();
    },
  );
});
