/*
 * Registers what Ionic needs when the app starts. The same config object is provided under
 * `ConfigToken` and handed to `initialize`. `AngularDelegate` is listed because the modal and
 * popover controllers inject it to put Angular components into their overlays.
 */
import { DOCUMENT, EnvironmentProviders, inject, makeEnvironmentProviders, provideAppInitializer } from '@angular/core';
import type { provideIonicAngular } from '@ionic/angular';
import { AngularDelegate, ConfigToken, provideComponentInputBinding } from '@ionic/angular/common';
import { initialize } from '@ionic/core/components';

/** As the toolkit's own function, without its controllers of overlays: see `overlay-controllers.ts`. */
export function provideIonic(config: Parameters<typeof provideIonicAngular>[0] = {}): EnvironmentProviders {
  return makeEnvironmentProviders([
    { provide: ConfigToken, useValue: config },
    provideAppInitializer(() => {
      // Ionic's base styles hide the body until the root element is marked as hydrated; this class
      // lifts that.
      inject(DOCUMENT).documentElement.classList.add('ion-ce');
      initialize(config);
    }),
    provideComponentInputBinding(),
    AngularDelegate,
  ]);
}
