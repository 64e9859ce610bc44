/*
 * Draws a single button from one record of texts: an icon found by its key, a title, a text and a
 * phone number. The number is only displayed here. A tap emits an event without a value, and
 * dialling or anything else is left to the parent.
 */
import { ChangeDetectionStrategy, Component, input, output } from '@angular/core';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../../ui/icon/icon.component';
import { NAVIGATION_ICONS } from './navigation-icons';

interface Texts {
  /**
   * A key of NAVIGATION_ICONS: Phone, for example, gives phone-call-duotone. With a key that the
   * table lacks, the template passes an empty name instead of undefined.
   */
  icon: string;
  title: string;
  text: string;
  /** As it is shown. */
  phone: string;
}

/** One way, to a service that is reached by phone. */
@Component({
  selector: 'app-single-navigation-card',
  imports: [IconComponent, UnbrokenPipe],
  template: `
    <button type="button" (click)="onClickEvent.emit()">
      <app-icon [name]="icons[texts().icon] ?? ''" [size]="40" />
      <span class="words">
        <span class="title globalFontMedium_17" [innerHTML]="texts().title"></span>
        <span class="globalFontRegular_14" [innerHTML]="texts().text"></span>
        <span class="title globalFontRegular_17" [innerHTML]="texts().phone | unbroken"></span>
      </span>
      <app-icon class="arrow" name="caret-right" [size]="20" />
    </button>
  `,
  styles: `
    :host {
      display: grid;
    }
    button {
      display: flex;
      gap: 16px;
      align-items: center;
      padding: 16px 12px 16px 16px;
      border-radius: var(--app-radius);
      background: none;
      color: var(--app-text);
      text-align: start;
    }
    button:focus-visible {
      outline-offset: -3px;
    }
    .words {
      display: grid;
      flex: 1;
      gap: 2px;
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .title,
    app-icon {
      color: var(--app-text-title);
    }
    .arrow {
      color: var(--app-text-lighter);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SingleNavigationCardComponent {
  /**
   * Required because the template reads its fields without a check, so there is no state in which
   * the card could be drawn without them.
   */
  readonly texts = input.required<Texts>();
  readonly onClickEvent = output<void>();

  /**
   * A template reaches only members of its class, so the imported table needs this field.
   */
  protected readonly icons = NAVIGATION_ICONS;
}
