/*
 * Brings table texts into templates: joins prefix and key, lets `TextProviderService` find and
 * fill the text, then keeps numbers and their units on one line.
 */
import { Pipe, PipeTransform, inject } from '@angular/core';
import { ComputedTextKey, TextKey, TextKeyIn, TextSection } from './text-key';
import { TextParameters, TextProviderService } from './text-provider.service';
import { keepTogether } from './unbroken.pipe';

/** Shows a text of the table: `<h1 [innerHTML]="'faq.title' | translate"></h1>`. Most texts hold mark-up. */
@Pipe({ name: 'translate' })
export class TranslatePipe implements PipeTransform {
  private readonly texts = inject(TextProviderService);

  transform(key: TextKey | ComputedTextKey, prefix?: '' | null, params?: TextParameters): string;
  transform<Section extends TextSection>(key: TextKeyIn<Section>, prefix: Section, params?: TextParameters): string;
  /**
   * With the prefix "faq", "title" becomes "faq.title"; without one the key stands alone. As a
   * pure pipe it doesn't notice a `params` object changed in place; pass a new one.
   */
  transform(key: string, prefix?: string | null, params?: TextParameters): string {
    return keepTogether(this.texts.getText((prefix ? `${prefix}.${key}` : key) as TextKey, params) ?? '');
  }
}
