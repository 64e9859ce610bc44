/*
 * Draws a block of running text from an HTML string inside a form row, after the unbroken pipe has
 * worked on it. The row takes indentation and spacing; size, title colour and alignment are
 * classes on the inner element and can be combined freely.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

@Component({
  selector: 'app-new-text',
  imports: [FormInputRowContainerComponent, UnbrokenPipe],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceAbove]="spaceAbove()" [spaceBelow]="spaceBelow()">
      <div
        [class]="isSmall() ? 'globalFontRegular_14' : 'globalFontRegular_17'"
        [class.title]="isTitle()"
        [class.centered]="centered()"
        [innerHTML]="text() | unbroken"
      ></div>
    </app-form-input-row-container>
  `,
  styles: `
    div {
      width: 100%;
      padding-bottom: var(--app-space-8);
      color: var(--app-text);
      text-align: start;
    }
    .title {
      color: var(--app-text-title);
    }
    .centered {
      text-align: center;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewTextComponent {
  readonly text = input('');
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  /** Draws the text in the colour of titles. */
  readonly isTitle = input(true, { transform: booleanAttribute });
  /**
   * Swaps the whole font class, 14 instead of 17. The title and centered classes are separate
   * bindings, which Angular merges with this one, so they survive the swap.
   */
  readonly isSmall = input(false, { transform: booleanAttribute });
  /** The regular face has the normal weight already, so this changes nothing that can be seen. */
  readonly emphasize = input(true, { transform: booleanAttribute });
  /**
   * The class rule outranks the plain div rule, which otherwise aligns the text to the start.
   */
  readonly centered = input(false, { transform: booleanAttribute });
}
