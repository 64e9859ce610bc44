/*
 * Supplies the settings for looking up texts and hands on the `translate` pipe. `forRoot` provides
 * them twice, as given and completed with defaults; `TextProviderService` injects the completed
 * ones.
 */
import { ModuleWithProviders, NgModule } from '@angular/core';
import { TextProviderConfiguration, VALDORIA_DEPREACTED_I18N_CONFIG, VALDORIA_DEPREACTED_I18N_USER_CONFIG } from './text-provider.config';
import { TranslatePipe } from './translate.pipe';

@NgModule({ imports: [TranslatePipe], exports: [TranslatePipe] })
export class TextProviderModule {
  /**
   * An entry of `config` replaces its default even when it is explicitly undefined, as the spread
   * comes last.
   */
  static forRoot(config: Partial<TextProviderConfiguration> = {}): ModuleWithProviders<TextProviderModule> {
    return {
      ngModule: TextProviderModule,
      providers: [
        { provide: VALDORIA_DEPREACTED_I18N_USER_CONFIG, useValue: config },
        { provide: VALDORIA_DEPREACTED_I18N_CONFIG, useValue: { translateKeyAsUndefined: false, translationTexts: {}, ...config } },
      ],
    };
  }
}
