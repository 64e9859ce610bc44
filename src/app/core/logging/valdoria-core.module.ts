/*
 * Provides the logging configuration for the app, both as given and merged with the defaults, and
 * creates the holder that lets plain functions reach services.
 */
import { ModuleWithProviders, NgModule, inject } from '@angular/core';
import { CoreUserConfiguration, VALDORIA_CORE_CONFIG, VALDORIA_CORE_USER_CONFIG, mergeCoreConfiguration } from './core-configuration';
import { InjectorHolder } from './injector-holder';

@NgModule()
export class ValdoriaCoreModule {
  constructor() {
    // Injecting is all that is needed: the holder's constructor stores the injector, and before
    // that its static get returns undefined.
    inject(InjectorHolder);
  }

  static forRoot(config: CoreUserConfiguration = {}): ModuleWithProviders<ValdoriaCoreModule> {
    return {
      ngModule: ValdoriaCoreModule,
      providers: [
        { provide: VALDORIA_CORE_USER_CONFIG, useValue: config },
        { provide: VALDORIA_CORE_CONFIG, useValue: mergeCoreConfiguration(config) },
      ],
    };
  }
}
