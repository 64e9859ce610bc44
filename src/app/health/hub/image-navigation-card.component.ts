/*
 * Draws one wide button around a projected picture, a title, a text and a caret, and emits when it
 * is tapped. It keeps no state and does not navigate: where the tap leads is up to the parent that
 * listens.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';

/** A card that leads on, with the picture that is placed inside it. */
@Component({
  selector: 'app-image-navigation-card',
  imports: [IconComponent],
  template: `
    <button type="button" (click)="handleClick.emit()">
      <!-- The title says the same as the picture. -->
      <span class="picture" aria-hidden="true"><ng-content /></span>
      <span class="words">
        <span class="title globalFontBold_14">{{ title() }}</span>
        <span class="globalFontRegular_14" [innerHTML]="text()"></span>
      </span>
      <app-icon name="caret-right" [size]="20" />
    </button>
  `,
  styles: `
    :host {
      display: block;
    }
    button {
      display: flex;
      gap: 16px;
      align-items: center;
      width: 100%;
      padding: 14px 12px 14px 14px;
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
      background: var(--app-surface);
      color: var(--app-text);
      text-align: start;
    }
    .picture {
      display: flex;
      flex: none;
    }
    .words {
      display: grid;
      flex: 1;
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title {
      color: var(--app-text-title);
    }
    app-icon {
      color: var(--app-text-lighter);
    }
  `,
  host: { '[attr.title]': 'null' }, // which a browser would show as a hint
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ImageNavigationCardComponent {
  /**
   * Interpolated in the template, so markup in it would show up as literal characters, unlike in
   * the text below.
   */
  readonly title = input('');
  /**
   * Bound as innerHTML, so simple tags take effect once Angular's sanitizer has gone over them.
   */
  readonly text = input('');
  /**
   * Carries no value, so a parent with several of these cards needs a separate handler or argument
   * for each.
   */
  readonly handleClick = output<void>();
}
