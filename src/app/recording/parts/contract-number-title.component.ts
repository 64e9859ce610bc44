/*
 * Shows a contract's text and title as one heading, with an info popup above it and, if there is
 * an info text, a button beside it. Popup and button both report through toggleInfo, and neither
 * changes what is open: the parent has to answer by setting showHideInfo, which flows back into
 * both.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { InfoButtonComponent } from '../../ui/info/info-button.component';
import { InfoPopupComponent } from '../../ui/info/info-popup.component';

/** The line above the persons of a contract. Its page opens and closes the info. */
@Component({
  selector: 'app-contract-number-title',
  imports: [InfoButtonComponent, InfoPopupComponent],
  template: `
    <app-info-popup [infoText]="infoText()" [showHideInfo]="showHideInfo()" (onToggleEvent)="toggleInfo.emit()" />
    <div class="line">
      <h2 class="globalFontMedium_17" [innerHTML]="text() + ' ' + title()"></h2>
      @if (infoText()) {
        <app-info-button transparent [showHideInfo]="showHideInfo()" (onToggleEvent)="toggleInfo.emit()" />
      }
    </div>
  `,
  styles: `
    :host {
      display: block;
    }
    .line {
      position: relative;
      display: flex;
      align-items: center;
      justify-content: space-between;
      min-height: 44px;
      padding-inline-start: var(--app-space-16);
      background: var(--app-surface-alt);
    }
    h2 {
      min-width: 0;
      margin: 0;
      padding-block: 10px;
      color: var(--app-text-title);
      overflow-wrap: anywhere;
    }
    app-info-button {
      flex: none;
      margin: 8px 4px 0 0; /* the button stands 8 px higher */
    }
    /* The whole line answers */
    app-info-button ::ng-deep button {
      position: static;
    }
    app-info-button ::ng-deep button::after {
      position: absolute;
      inset: 0;
      content: '';
    }
  `,
  host: { '[attr.title]': 'null' }, // would pop up beside the pointer
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContractNumberTitleComponent {
  static readonly COMPONENT_NAME = 'ContractNumberTitleComponent';

  // All three are mark-up.
  readonly title = input('');
  /**
   * Stands before the title, separated by a space: "Zahnschutz" and "412307856" give "Zahnschutz
   * 412307856".
   */
  readonly text = input('');
  /**
   * When empty, the button is left out, and with it the click area that spans the whole line.
   */
  readonly infoText = input('');
  /** The info is open. */
  readonly showHideInfo = input(false, { transform: booleanAttribute });
  /**
   * Carries no value, so the parent must invert its own state. Without that the info stays as it
   * is, however often the button is pressed.
   */
  readonly toggleInfo = output<void>();
}
