/*
 * Draws a button with icon and text for each entry of a list, in a grid of three equal columns.
 * The buttons share one output, which tells the parent the position of the tapped entry, so the
 * parent has to know the order in which it passed them.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { IconComponent } from '../../ui/icon/icon.component';
import { NAVIGATION_ICONS } from './navigation-icons';

/** Ways side by side, each with its icon. */
@Component({
  selector: 'app-triple-navigation-card',
  imports: [IconComponent],
  template: `
    @for (entry of texts(); track $index) {
      <button type="button" (click)="onClickEvent.emit($index)">
        <app-icon [name]="icons[entry.icon] ?? ''" [size]="40" />
        <span class="globalFontRegular_14" [innerHTML]="entry.text"></span>
      </button>
    }
  `,
  styles: `
    :host {
      display: grid;
      grid-template-columns: repeat(3, minmax(0, 1fr));
    }
    button {
      position: relative;
      display: flex;
      flex-direction: column;
      gap: 8px;
      align-items: center;
      justify-content: center;
      padding: 16px 2px;
      border-radius: var(--app-radius);
      background: none;
      color: var(--app-text);
      text-align: center;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    button:focus-visible {
      outline-offset: -3px;
    }
    app-icon {
      color: var(--app-text-title);
    }
    /* Lines on both sides of the middle */
    button:nth-child(2)::before {
      position: absolute;
      inset: 16px 0;
      border: solid var(--app-border);
      border-width: 0 1px;
      content: '';
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TripleNavigationCardComponent {
  /**
   * The layout is made for three entries: the dividing lines belong to the second button alone,
   * and a fourth entry would wrap into a new row without lines. A tap on the middle one emits 1.
   */
  readonly texts = input.required<readonly { text: string; icon: string }[]>();
  /** The position of the tapped one, from 0. */
  readonly onClickEvent = output<number>();

  /**
   * Makes the table reachable for the template, which looks up the icon by its key.
   */
  protected readonly icons = NAVIGATION_ICONS;
}
