/*
 * Lays out a title and a text beside a button that wraps whatever the parent places inside. A
 * click on that content bubbles to the button, which emits the event; the parent decides what to
 * open. The texts lie outside the button, so clicks on them do nothing.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';

/** An invitation beside a picture, which is what opens something. */
@Component({
  selector: 'app-weblink',
  template: `
    <div class="texts">
      <div class="title globalFontRegular_17" [innerHTML]="title()"></div>
      <div class="globalFontRegular_14" [innerHTML]="text()"></div>
    </div>
    <button type="button" (click)="onLinkClickEvent.emit()"><ng-content /></button>
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--app-space-16);
      align-items: center;
      margin-inline: var(--app-space-16);
      padding: var(--app-space-16);
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
    }
    .texts {
      flex: 1;
      min-width: 0;
      color: var(--app-text-lighter);
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title {
      margin-bottom: var(--app-space-8);
      color: var(--app-text-title);
    }
    button {
      display: flex;
      flex: none;
      border-radius: var(--app-radius);
      background: none;
    }
    @media (width >= 768px) {
      :host {
        max-width: var(--app-width-component);
        margin-inline: auto;
      }
    }
  `,
  host: { '[attr.title]': 'null' }, // which a browser would show as a hint
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class WeblinkComponent {
  /**
   * Bound as `innerHTML`, as is `text`: markup in it takes effect, after Angular's sanitizer has
   * removed scripts.
   */
  readonly title = input.required<string>();
  readonly text = input.required<string>();
  /**
   * Carries no value, so a parent with several links needs a handler for each.
   */
  readonly onLinkClickEvent = output<void>();
}
