import { InjectionToken } from '@angular/core';

export interface TextProviderConfiguration {
  /** A key that leads nowhere yields no text instead of "__" and the key's end. */
  translateKeyAsUndefined: boolean;
  /** The table in which texts are looked up. */
  translationTexts: object;
}

/** Gives the text that takes the place of a link marker "{{cmslink:id}}". */
export interface CmsLinkProvider {
  getCmsLink(id: string): string;
}

export const VALDORIA_DEPREACTED_I18N_USER_CONFIG = new InjectionToken<Partial<TextProviderConfiguration>>(
  'VALDORIA_DEPREACTED_I18N_USER_CONFIG',
);
export const VALDORIA_DEPREACTED_I18N_CONFIG = new InjectionToken<TextProviderConfiguration>('VALDORIA_DEPREACTED_I18N_CONFIG');
export const VALDORIA_CMS_LINK_PROVIDER = new InjectionToken<CmsLinkProvider>('VALDORIA_CMS_LINK_PROVIDER');
