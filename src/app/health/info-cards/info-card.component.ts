/*
 * Lays out a coloured card from up to five parts: a headline above it, a projected icon, and a
 * title, a text and bullet points beside the icon. Each part is left out of the document when its
 * input is empty or off, so a parent sets only what it needs. The component has no outputs and no
 * logic beyond these conditions.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input } from '@angular/core';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';

/** One piece of information, or one step of several, each with the icon that is placed inside. */
@Component({
  selector: 'app-info-card',
  imports: [NewHeadlineComponent, UnbrokenPipe],
  template: `
    @if (caption()) {
      <app-new-headline [text]="caption()" />
    }
    <div class="card">
      @if (hasIcon()) {
        <div class="icon"><ng-content /></div>
      }
      <div class="texts globalFontRegular_17">
        @if (title()) {
          <div class="title" [innerHTML]="title()"></div>
        }
        @if (text()) {
          <div [innerHTML]="text() | unbroken"></div>
        }
        @if (bulletList().length) {
          <ul class="smallIndentedUl">
            @for (point of bulletList(); track point) {
              <li [innerHTML]="point.text"></li>
            }
          </ul>
        }
      </div>
    </div>
  `,
  styles: `
    :host {
      display: block;
      margin-bottom: 16px;
      padding-inline: 16px;
    }
    .card {
      display: flex;
      gap: 16px;
      align-items: center;
      padding: 16px;
      border-radius: var(--app-radius);
      background: var(--app-surface-info);
    }
    .icon {
      display: flex;
      flex: none;
      max-width: 48px;
      color: var(--app-text-title);
    }
    .texts {
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title {
      color: var(--app-text-title);
    }
    ul {
      margin-block: 0;
    }
    @media (width >= 768px) {
      :host {
        max-width: var(--app-width-component);
        margin-inline: auto;
        padding-inline: 0;
      }
    }
  `,
  host: { '[attr.title]': 'null' }, // which a browser would show as a hint
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoCardComponent {
  /**
   * Stands above the coloured area, not in it, unlike the title.
   */
  readonly caption = input('');
  /**
   * Has to be set along with the projected icon, as content passed without it is not shown. A
   * wrapper that was always there would take up the 16px gap even when empty.
   */
  readonly hasIcon = input(false, { transform: booleanAttribute });
  readonly title = input('');
  /**
   * Goes through the unbroken pipe before it is bound as HTML, which the title and the bullet
   * points do not.
   */
  readonly text = input('');
  /**
   * The points are tracked by object identity, so a new array with the same objects keeps its list
   * items, while fresh objects with equal texts are rendered anew.
   */
  readonly bulletList = input<{ text: string }[]>([]);
}
