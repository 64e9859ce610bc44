import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { FormInputRowContainerComponent } from '../layout/form-input-row-container.component';

/**
 * The title of a part of a page; `aria-level="1"` makes it the title of the page.
 * The looks are "title", "shallowTitle", "username", "emphasize" and "filter-title"; another word adds nothing.
 */
@Component({
  selector: 'app-new-headline',
  imports: [FormInputRowContainerComponent],
  template: `
    <app-form-input-row-container [indented]="indented()" [spaceBelow]="spaceBelow()">
      <div class="globalFontRegular_22 headline" [class]="textFormat()" [innerHTML]="text()"></div>
    </app-form-input-row-container>
  `,
  styles: `
    .headline {
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title,
    .shallowTitle {
      color: var(--app-text-title);
    }
    .username {
      padding-bottom: var(--app-space-4);
    }
    .emphasize {
      color: var(--app-emphasis);
    }
    .filter-title {
      padding-inline-end: var(--app-space-16);
      color: var(--app-process);
    }
    @media (min-width: 768px) {
      .headline {
        align-self: start;
        max-width: var(--app-width-component);
      }
    }
  `,
  host: { role: 'heading', 'aria-level': '2' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class NewHeadlineComponent {
  readonly text = input('');
  readonly indented = input(false, { transform: booleanAttribute });
  readonly spaceBelow = input(true, { transform: booleanAttribute });
  readonly textFormat = input('title');
}
