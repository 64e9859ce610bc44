/*
 * Runs each guard against a real store that a list of actions has prepared, with the navigation
 * replaced by a mock. A case passes if the guard's answer fits and the mock was called once with
 * the expected page, or not at all.
 */
import { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { CanActivate } from '@angular/router';
import { startTestApp } from '../../../testing/test-app';
import { SetUserRoles } from '../../core/app-state/app.actions';
import * as Session from '../../core/session-state/session.actions';
import { SetAuthLevel } from '../../core/user-state/user.actions';
import { RoutingHandlerService } from '../navigation/routing-handler.service';
import { DocumentConsentPageGuard } from './document-consent-page.guard';
import { RegisterUserPageGuard } from './register-user-page.guard';
import { SubmissionMaintenancePageGuard } from './submission-maintenance-page.guard';
import { UserDecisionPageGuard } from './user-decision-page.guard';

/**
 * Without `actions` the guard meets the store as it starts.
 */
interface Case {
  guard: Type<CanActivate>;
  actions?: object[];
  /** The page in place of the asked one. */
  leadsTo?: string;
  /**
   * Needs to name only part of the navigation state; what else the guard passes is tolerated.
   */
  state?: object;
  /**
   * Follows from `leadsTo` when left out. It is set for guards that refuse without leading
   * anywhere.
   */
  isClosed?: boolean;
}

/**
 * The type decides which guard reacts: each of the two maintenance guards is also tried with the
 * other's type and must stay open.
 */
const maintenance = (type: 'app' | 'submission') => new Session.SetAppMaintenanceCheckResult({ type, title: '', message: '' });
const companyCustomer = new SetUserRoles(['BKV']);

describe('The guards of the pages outside the tabs', () => {
  it.each<Case>([
    { guard: RegisterUserPageGuard, actions: [maintenance('submission')] },
    {
      guard: RegisterUserPageGuard,
      actions: [maintenance('app')],
      leadsTo: '/maintenance',
      state: { maintenanceInfoText: expect.stringMatching(/^Die Registrierung ist momentan nicht möglich.*Verfügung\.$/) },
    },
    {
      guard: RegisterUserPageGuard,
      actions: [new Session.BackendIsNotAvailableError(2)],
      leadsTo: '/maintenance',
      state: { maintenanceInfoText: expect.stringMatching(/Verfügung\. \(2\)$/) },
    },

    { guard: DocumentConsentPageGuard, actions: [new SetAuthLevel('2')] },
    {
      guard: DocumentConsentPageGuard,
      actions: [new SetAuthLevel('1')],
      leadsTo: '/enter-activation-code',
      state: { continueToEvkConsent: true, continueToDocumentConsent: true },
    },
    { guard: DocumentConsentPageGuard, actions: [new SetAuthLevel('2'), companyCustomer], leadsTo: '/tabs/home' },
    {
      guard: DocumentConsentPageGuard,
      actions: [companyCustomer, new Session.SetSelectedTabPageUrl('/tabs/health')],
      leadsTo: '/tabs/health',
    },

    { guard: SubmissionMaintenancePageGuard, actions: [maintenance('app')] },
    { guard: SubmissionMaintenancePageGuard, actions: [maintenance('submission')], isClosed: true },

    { guard: UserDecisionPageGuard, actions: [new Session.SetReceiptTypeToRecord('selection')] },
    { guard: UserDecisionPageGuard, isClosed: true },
  ])('$guard.name leads to "$leadsTo" after $actions', ({ guard, actions = [], leadsTo, state, isClosed = !!leadsTo }) => {
    // Has to be in place before the guard is injected, as the guard takes its
    // `RoutingHandlerService` when it is created.
    const navigate = vi.fn();
    const { store } = startTestApp([{ provide: RoutingHandlerService, useValue: { navigate } }]);
    store.dispatch(actions);
    // The interface asks for route and router state, but `RedirectingGuard` declares neither, so
    // undefined will do.
    expect(TestBed.inject(guard).canActivate(undefined!, undefined!)).toBe(!isClosed);
    if (leadsTo) {
      expect(navigate).toHaveBeenCalledExactlyOnceWith([leadsTo], {
        replaceUrl: true,
        state: state && expect.objectContaining(state),
      });
    } else {
      // Also covers a closed guard without a target: it must refuse without navigating.
      expect(navigate).not.toHaveBeenCalled();
    }
  });
});
