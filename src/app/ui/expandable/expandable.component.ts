import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';

/** Opens and closes what stands in it. Open content always has its real height, so nobody has to estimate it. */
@Component({
  selector: 'app-expandable',
  template: `<div class="content"><ng-content /></div>`,
  styleUrl: './expandable.component.css',
  host: {
    '[class.expanded]': 'expanded()',
    '[class.slow]': 'withTransition() && !transitionFast()',
    '[class.fast]': 'withTransition() && transitionFast()',
    '[attr.inert]': "expanded() ? null : ''", // closed content takes neither the keyboard nor a screen reader
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExpandableComponent {
  readonly expanded = input(false, { transform: booleanAttribute });
  readonly withTransition = input(false, { transform: booleanAttribute });
  readonly transitionFast = input(false, { transform: booleanAttribute });
}
