/*
 * Draws a small text from an HTML string, either bare or inside the form row that can indent and
 * space it. Both branches render the same content template, so pureText decides only about the
 * wrapper, while emphasize picks the font class in either case.
 */
import { NgTemplateOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

@Component({
  selector: 'app-new-small-text',
  imports: [FormInputRowContainerComponent, NgTemplateOutlet],
  template: `
    @if (pureText()) {
      <ng-container [ngTemplateOutlet]="content" />
    } @else {
      <app-form-input-row-container [indented]="indented()" [spaceAbove]="spaceAbove()" [spaceBelow]="spaceBelow()">
        <ng-container [ngTemplateOutlet]="content" />
      </app-form-input-row-container>
    }
    <ng-template #content>
      <div [class]="emphasize() ? 'globalFontMedium_14' : 'globalFontRegular_14'" [innerHTML]="text()"></div>
    </ng-template>
  `,
  styles: `
    :host {
      display: block;
    }
    div {
      width: 100%;
      padding-bottom: var(--app-space-8);
      color: var(--app-text);
      text-align: start;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewSmallTextComponent {
  readonly text = input('');
  /** The text stands alone, without a row around it that could be indented or spaced. */
  readonly pureText = input(true, { transform: booleanAttribute });
  /**
   * Reaches the row only, as do the two spacing inputs, so it has no effect while pureText keeps
   * its default of true. The bare attribute arrives as an empty string, which booleanAttribute
   * turns into true.
   */
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(false, { transform: booleanAttribute });
  readonly spaceAbove = input(false, { transform: booleanAttribute });
  readonly emphasize = input(false, { transform: booleanAttribute });
}
