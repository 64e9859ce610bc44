/*
 * Shows one text in the typeface and colours of its type. The type is looked up in a table, and a
 * miss there keeps the line out of the page.
 */
import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';

/**
 * The keys serve twice: they choose the typeface here and are set as CSS class on the line, so
 * renaming one means renaming its style rule too.
 */
const TYPEFACES: Record<string, string | undefined> = {
  normaltext: 'globalFontRegular_16',
  emphasizetext: 'globalFontMedium_18',
  okbox: 'globalFontRegular_16',
};

/** One line of a list of facts: "normaltext", "emphasizetext" or "okbox"; another word shows nothing. */
@Component({
  selector: 'app-info-table-line',
  template: `
    @if (typeface(); as typeface) {
      <div [class]="typeface + ' ' + type()" [innerHTML]="text()"></div>
    }
  `,
  styles: `
    :host {
      display: block;
    }
    div {
      min-height: 25px;
      color: var(--app-text);
      line-height: 25px;
      text-align: start;
      overflow-wrap: anywhere;
    }
    .emphasizetext {
      color: var(--app-emphasis);
    }
    .okbox {
      padding: 10px 12px;
      border-radius: var(--app-radius-small);
      background: var(--app-success-tint);
      color: var(--app-success);
    }
    @media (min-width: 768px) {
      div {
        max-width: var(--app-width-inner);
        margin-inline: auto;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class InfoTableLineComponent {
  readonly text = input('');
  readonly type = input('normaltext');
  protected readonly typeface = computed(() => TYPEFACES[this.type()]);
}
