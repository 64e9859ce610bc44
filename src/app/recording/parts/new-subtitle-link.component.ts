/*
 * Sets a line of text from an optional prefix, a button that looks like a link, and an optional
 * postfix. A click is only reported through onClickEvent; where it leads is up to the parent. The
 * layout inputs go to the surrounding row container.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { FormInputRowContainerComponent } from '../../ui/layout/form-input-row-container.component';

/** A subtitle with a link in its middle. Only the link can be clicked. */
@Component({
  selector: 'app-new-subtitle-link',
  imports: [FormInputRowContainerComponent],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceAbove]="spaceAbove()" [spaceBelow]="spaceBelow()">
      <p class="globalFontRegular_17" [class.centered]="centered()">
        @if (prefix()) {
          <span [innerHTML]="prefix() + '&nbsp;'"></span>
        }
        <button type="button" class="globalFontRegular_17" [innerHTML]="label()" (click)="onClickEvent.emit()"></button>
        @if (postfix()) {
          <span [innerHTML]="'&nbsp;' + postfix()"></span>
        }
      </p>
    </app-form-input-row-container>
  `,
  styleUrl: '../../ui/text-blocks/new-subtitle.component.css',
  styles: `
    button {
      position: relative;
      padding: 0;
      background: none;
      color: var(--app-link);
      text-decoration: underline;
      text-underline-offset: 3px;
    }
    /* Fingers need more room than one line of text */
    button::after {
      position: absolute;
      inset: -10px;
      content: '';
    }
    button:focus-visible {
      border-radius: 4px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSubtitleLinkComponent {
  /**
   * Inserted as mark-up and followed by a non-breaking space, so that no line break separates it
   * from the link. When empty, the space is dropped too.
   */
  readonly prefix = input('');
  readonly label = input<string>();
  /**
   * The counterpart of the prefix, with the non-breaking space in front.
   */
  readonly postfix = input('');
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  /**
   * On by default, so it has to be bound to false to be switched off. The bare attribute means
   * true, as booleanAttribute turns an empty string into true.
   */
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  /** The regular face has the normal weight already, so this changes nothing that can be seen. */
  readonly emphasize = input(true, { transform: booleanAttribute });
  readonly centered = input(true, { transform: booleanAttribute });
  readonly onClickEvent = output<void>();
}
