/*
 * Keeps the build's switches unchanged beside a runtime copy, which the first version check result
 * of a run may alter, and a set of features opened to the person signed in. Until initialize has
 * run, neither results nor logouts are heard and the copy equals the build. Each question reads
 * the tables afresh, so an answer may change during a run and callers are not told.
 */
import { Injectable, inject } from '@angular/core';
import { Actions, Store, ofActionDispatched } from '@ngxs/store';
import { debounceTime, filter } from 'rxjs';
import { once } from '../common/once';
import { Logger } from '../logging/logger';
import { UserLoggedOut } from '../session-state/session.actions';
import { SessionState } from '../session-state/session.state';
import { AppVersionCheckResult } from '../../backend/app-support/app-support.model';
import { FeatureName } from './feature-toggles';
import { HELTRAVA_CONFIG } from './level-config';

/** Answers whether a feature is on: only when both the build and the running backend allow it. */
@Injectable({ providedIn: 'root' })
export class FeatureToggleService {
  static readonly COMPONENT_NAME = 'FeatureToggleService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly actions = inject(Actions);
  private readonly buildFeatureToggles: Readonly<Record<string, boolean>> = inject(HELTRAVA_CONFIG).featureToggles;
  /**
   * A copy, so that writing here leaves the build's values alone. Its keys are also the only names
   * setRuntimeFeature accepts.
   */
  private readonly runtimeFeatureToggles: Record<string, boolean> = { ...this.buildFeatureToggles };
  /** On for the person who is signed in, also where the backend has switched them off for everybody else. */
  private readonly featuresOfPerson = new Set<string>();
  /**
   * Stays true once a result was applied, even one without toggles, and a logout does not reset
   * it.
   */
  private didOverrideFeatureToggles = false;

  readonly initialize = once(async () => {
    // Empty values are dropped before the debounce, so emptying the store does not cancel a result
    // that is still waiting. A newer result within 500 ms replaces it.
    this.store
      .select(SessionState.getAppVersionCheckResult)
      .pipe(
        filter(result => result !== undefined && result !== null),
        debounceTime(500),
      )
      .subscribe(result => this.applyOnce(result));
    this.actions.pipe(ofActionDispatched(UserLoggedOut)).subscribe(() => this.featuresOfPerson.clear());
  });

  featureEnabled(name: FeatureName): boolean {
    // A name missing from the table gives undefined and counts as off. With build true, runtime
    // false and the person's entry set, the outcome is on; with build false nothing helps.
    const build = this.buildFeatureToggles[name] === true;
    const runtime = this.runtimeFeatureToggles[name] === true || this.featuresOfPerson.has(name);
    this.logger.log(FeatureToggleService.COMPONENT_NAME, 'featureEnabled', name, build, runtime);
    return build && runtime;
  }

  featureDisabled(name: FeatureName): boolean {
    return !this.featureEnabled(name);
  }

  overrideFeatureToggles(toggles: AppVersionCheckResult['featureToggles'] | undefined): void {
    this.logger.log(FeatureToggleService.COMPONENT_NAME, 'overrideFeatureToggles', toggles);
    // The returned false for an unknown name is ignored, so such entries are skipped and the rest
    // still apply.
    toggles?.forEach(({ name, toggle }) => (toggle ? this.enableRuntimeFeature(name) : this.disableRuntimeFeature(name)));
  }

  /** Until the logout, whatever the backend says to everybody. */
  enableForPerson(name: FeatureName): void {
    this.featuresOfPerson.add(name);
  }

  /**
   * True means that the name is known, not that the feature is now on: the build may still hold it
   * off.
   */
  enableRuntimeFeature(name: string): boolean {
    return this.setRuntimeFeature(name, true);
  }

  disableRuntimeFeature(name: string): boolean {
    return this.setRuntimeFeature(name, false);
  }

  private applyOnce(result: AppVersionCheckResult): void {
    if (!this.didOverrideFeatureToggles) {
      this.overrideFeatureToggles(result.featureToggles);
      this.didOverrideFeatureToggles = true;
    }
  }

  private setRuntimeFeature(name: string, enabled: boolean): boolean {
    this.logger.log(FeatureToggleService.COMPONENT_NAME, 'setRuntimeFeature', name, enabled);
    // Own keys only, so that a name such as "toString", which each object inherits, is refused as
    // well.
    if (!Object.hasOwn(this.runtimeFeatureToggles, name)) {
      return false;
    }
    this.runtimeFeatureToggles[name] = enabled;
    return true;
  }
}
