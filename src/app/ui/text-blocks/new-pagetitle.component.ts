/*
 * Lays out a title with an optional illustration above it and an optional info button behind it.
 * The inputs decide which parts are rendered and how they are aligned. Nothing is remembered here:
 * a click on the button is passed on as an event, and the parent decides what follows.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../icon/icon.component';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

/** The title of a page, with room for an illustration above it. It takes the focus when the page opens. */
@Component({
  selector: 'app-new-pagetitle',
  imports: [FormInputRowContainerComponent, IconComponent],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceBelow]="spaceBelow()">
      @if (hasIllustration()) {
        <div class="illustration" [class.stretched]="stretchToContainer()"><ng-content /></div>
      }
      <div class="line" [class.small]="smallTitle()" [class.stretched]="stretchToContainer()">
        @if (text()) {
          <h1 [class]="smallTitle() ? 'globalFontBold_18' : 'globalFontRegular_26'" [innerHTML]="text()"></h1>
        }
        @if (hasInfo()) {
          <button type="button" [attr.aria-label]="learnMore" (click)="onInfoClicked.emit()">
            <app-icon name="info" />
          </button>
        }
      </div>
    </app-form-input-row-container>
  `,
  styles: `
    .illustration {
      display: flex;
      justify-content: center;
      padding: var(--app-space-24) 0 var(--app-space-8);
    }
    .line {
      text-align: center;
      text-wrap: balance;
      hyphens: auto;
    }
    .line.small {
      text-align: start;
    }
    h1 {
      display: inline;
      color: var(--app-text-title);
    }
    /* Keeps room for the icon behind the last word, so that it never stands on a line of its own */
    h1:has(+ button) {
      padding-inline-end: 40px;
    }
    button {
      position: relative;
      top: 4px;
      width: 24px;
      height: 24px;
      margin: -8px 0 -8px -24px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--app-text-lighter);
      cursor: pointer;
    }
    .small button {
      top: 6px;
    }
    button:focus-visible {
      border-radius: 50%;
    }
    button::after {
      position: absolute;
      inset: -10px;
      content: '';
    }
    @media (min-width: 768px) {
      .illustration,
      .line {
        width: 100%;
      }
      .illustration:not(.stretched),
      .line:not(.stretched) {
        max-width: var(--app-width-component);
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewPagetitleComponent {
  /**
   * Bound as HTML, so markup in it takes effect after Angular has sanitized it. When it is empty
   * there is no h1, though the info button can still appear.
   */
  readonly text = input('');
  /**
   * The h1 reserves 40px at its end only when the button follows it directly, and the button's
   * margin of -24px pulls it into that room. An element between the two would break this. The
   * button measures 24px, but its ::after adds 10px on each side, so 44px react to a tap.
   */
  readonly hasInfo = input(false, { transform: booleanAttribute });
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  /**
   * Besides the smaller font, this aligns the line to the start instead of the centre.
   */
  readonly smallTitle = input(false, { transform: booleanAttribute });
  /**
   * Matters only in windows from 768px on, where it lifts the limit on the width of illustration
   * and title.
   */
  readonly stretchToContainer = input(false, { transform: booleanAttribute });
  /**
   * Projected content alone is not enough: its slot lies inside the condition, so without this
   * flag it is not shown.
   */
  readonly hasIllustration = input(false, { transform: booleanAttribute });
  readonly onInfoClicked = output<void>();

  /**
   * The button holds only an icon, so this is the name that screen readers announce.
   */
  protected readonly learnMore = TEXTS.iconNames.learnMore;
}
