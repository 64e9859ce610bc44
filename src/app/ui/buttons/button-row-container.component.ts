import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

/** Spaces the buttons of a page: one "single", or "first", "middle" and "last" below each other. */
@Component({
  selector: 'app-button-row-container',
  template: `<div [attr.data-type]="type()" [attr.data-space]="space()" [class.indented]="indented()"><ng-content /></div>`,
  styleUrl: './button-row-container.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ButtonRowContainerComponent {
  readonly type = input<'single' | 'first' | 'middle' | 'last' | 'lonely'>('single');
  /** Wins over the space that comes with `type`. */
  readonly space = input<'none' | 'smallAbove' | 'above' | 'below' | 'aboveBelow' | 'largeBelow'>('none');
  readonly indented = input(false, { transform: booleanAttribute });
}
