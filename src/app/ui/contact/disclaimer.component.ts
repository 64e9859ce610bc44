/*
 * Lays out two translated texts as a grid, with the asterisk in a 10 pixel column and the note
 * beside it.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { TranslatePipe } from '../../core/texts/translate.pipe';

/** The note below contract benefits, to which the asterisks on the page refer. */
@Component({
  selector: 'app-disclaimer',
  imports: [TranslatePipe],
  template: `
    <span [innerHTML]="'contract.asterisk' | translate"></span>
    <span [innerHTML]="'contract.disclaimer' | translate"></span>
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: 10px 1fr;
      padding: 30px var(--app-space-16);
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
      background: var(--app-surface);
      color: var(--app-text-lighter);
      overflow-wrap: anywhere;
    }
    :host(.indented) {
      margin-inline: var(--app-space-16);
    }
    @media (min-width: 768px) {
      :host,
      :host(.indented) {
        max-width: var(--app-width-component);
        margin-inline: auto;
      }
    }
  `,
  host: { class: 'globalFontRegular_14', '[class.indented]': 'indented()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DisclaimerComponent {
  /**
   * On by default, so a page without side padding of its own needs to do nothing; others pass
   * false. It matters only below 768 pixels: from there on the card is centred with a maximum
   * width either way. That rule names :host(.indented) again because plain :host is less specific
   * and would leave the side margins in place.
   */
  readonly indented = input(true, { transform: booleanAttribute });
}
