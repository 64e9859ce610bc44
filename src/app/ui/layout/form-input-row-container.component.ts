/*
 * Wraps projected content and maps each input to one class on the host, where the styles turn it
 * into padding, margin or background. From 768 px on the content is centred too, and inside an
 * info box its width is limited.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

/** The row that every form item, text block and box sits in: it alone turns the layout flags into spacing. */
@Component({
  selector: 'app-form-input-row-container',
  template: `<div class="content"><ng-content /></div>`,
  styles: `
    :host {
      display: block;
    }
    :host(.indented) {
      padding-inline: var(--app-space-16);
    }
    :host(.space-above) {
      margin-top: var(--app-space-16);
    }
    :host(.space-below) {
      margin-bottom: var(--app-space-16);
    }
    :host(.margin15) {
      margin-block: var(--app-space-24);
    }
    :host(.alternate-background) {
      background: var(--app-surface-alt);
    }
    .content {
      width: 100%;
    }
    @media (min-width: 768px) {
      .content {
        display: flex;
        flex-direction: column;
        align-items: center;
      }
      :host(.in-info-box) .content {
        max-width: var(--app-width-component);
        margin-inline: auto;
      }
    }
  `,
  host: {
    '[class.indented]': 'indented()',
    '[class.space-above]': 'spaceAbove()',
    '[class.space-below]': 'spaceBelow()',
    '[class.margin15]': 'margin15()',
    '[class.alternate-background]': 'onAlternateBackgound()',
    '[class.in-info-box]': 'inInfoBox()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FormInputRowContainerComponent {
  /**
   * Padding at both sides; without it the content reaches the edges of the row.
   */
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(false, { transform: booleanAttribute });
  /**
   * Wins over spaceAbove and spaceBelow when set together with them: its rule has the same weight
   * and comes later, so both margins become the larger space.
   */
  readonly margin15 = input(false, { transform: booleanAttribute });
  readonly onAlternateBackgound = input(false, { transform: booleanAttribute });
  /**
   * Has an effect only from 768 px on. The info box sets it as a bare attribute, which
   * booleanAttribute reads as true.
   */
  readonly inInfoBox = input(false, { transform: booleanAttribute });
}
