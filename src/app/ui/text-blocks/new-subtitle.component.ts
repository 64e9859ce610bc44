/*
 * Draws a subtitle from an HTML string inside a form row. The text passes through the unbroken
 * pipe before it is bound as markup, while indentation and spacing are handed on to the row
 * unchanged.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

@Component({
  selector: 'app-new-subtitle',
  imports: [FormInputRowContainerComponent, UnbrokenPipe],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceAbove]="spaceAbove()" [spaceBelow]="spaceBelow()">
      <p class="globalFontRegular_17" [class.centered]="centered()" [innerHTML]="text() | unbroken"></p>
    </app-form-input-row-container>
  `,
  styleUrl: './new-subtitle.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSubtitleComponent {
  readonly text = input('');
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  /**
   * On by default, so leaving the attribute out keeps the space. A caller that wants none has to
   * bind false.
   */
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  /** The regular face has the normal weight already, so this changes nothing that can be seen. */
  readonly emphasize = input(true, { transform: booleanAttribute });
  /**
   * Adds the class centered to the paragraph, again unless a caller binds false.
   */
  readonly centered = input(true, { transform: booleanAttribute });
}
