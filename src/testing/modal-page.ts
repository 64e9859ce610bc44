/*
 * Opens a modal page in the test app and records how it is left and what it reports to tracking.
 * Providers are set first, then `before` runs on the store, and only then is the page created with
 * its inputs. Tests work with buttons by the name a user would perceive.
 */
import { EnvironmentProviders, Provider, Type } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../app/core/analytics/webtrekk.service';
import { ModalController } from '../app/core/overlay/overlay-controllers';
import { createComponent } from './create-component';
import { startTestApp } from './test-app';

interface Circumstances {
  inputs?: Record<string, unknown>;
  /**
   * Added last, so they also win over the modal controller and the tracking given here.
   */
  providers?: (Provider | EnvironmentProviders)[];
  /** What has happened before the page opens. */
  before?: (store: Store) => unknown;
}

/** A modal page in the test app, with the ways in which it was left and what was reported of its use. */
export async function openModalPage(page: Type<unknown>, { inputs = {}, providers = [], before }: Circumstances = {}) {
  const dismissals: [data: unknown, role: string][] = [];
  // Page views and actions share this list in the order they came, by name only; further arguments
  // are dropped.
  const tracked: string[] = [];
  const track = (name: string) => void tracked.push(name);
  const { store } = startTestApp([
    { provide: ModalController, useValue: { dismiss: async (data: unknown, role: string) => dismissals.push([data, role]) } },
    { provide: WebtrekkService, useValue: { trackPage: track, trackAction: track } },
    ...providers,
  ]);
  // Awaited, so that a page created afterwards starts from the finished state.
  await before?.(store);
  const fixture = createComponent(page, inputs);
  await fixture.whenStable();
  const element: HTMLElement = fixture.nativeElement;
  const buttons = () => [...element.querySelectorAll<HTMLElement>('ion-button, button[type=button]')];
  // An icon button has no text, so its `ariaLabel` comes first; the trimmed text serves the
  // others.
  const nameOf = (button: HTMLElement) => button.ariaLabel ?? button.textContent.trim();
  return {
    store,
    fixture,
    element,
    dismissals,
    tracked,
    buttons: () => buttons().map(nameOf),
    // Clicks the first button of that name and waits for the redraw. An unknown name throws, which
    // fails the test at this spot.
    press: async (name: string) => {
      buttons()
        .find(button => nameOf(button) === name)!
        .click();
      await fixture.whenStable();
    },
  };
}
