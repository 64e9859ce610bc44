import { ChangeDetectionStrategy, Component, input } from '@angular/core';

/** The heading above rows to tick: a person, a contract or what the rows have in common. Both texts are mark-up. */
@Component({
  selector: 'app-request-subtitle',
  template: `
    <h2 class="globalFontMedium_16" [innerHTML]="text()"></h2>
    @if (subtext()) {
      <p class="globalFontRegular_14" [innerHTML]="subtext()"></p>
    }
  `,
  styles: `
    :host {
      display: block;
      padding: 12px 16px;
      border-top: 1px solid var(--app-border);
      background: var(--app-surface-alt);
      color: var(--app-text-title);
      overflow-wrap: anywhere;
    }
    h2,
    p {
      margin: 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class RequestSubtitleComponent {
  readonly text = input('');
  readonly subtext = input('');
}
