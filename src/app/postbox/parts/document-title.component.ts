import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, signal } from '@angular/core';
import { Store } from '@ngxs/store';
import { SessionState } from '../../core/session-state/session.state';

const TAPS_TO_SHOW_IDS = 5;

/**
 * The head of an entry in the postbox: what it is, and from when. In the app the support can have a user tap five times
 * on the title, which then tells the ids behind the entry.
 */
@Component({
  selector: 'app-document-title',
  template: `
    <!-- eslint-disable-next-line @angular-eslint/template/click-events-have-key-events, @angular-eslint/template/interactive-supports-focus -- for the support, no use to anybody else -->
    <div class="title" (click)="displayIds()">
      @if (title()) {
        <h2 class="globalFontRegular_17" [innerHTML]="title()"></h2>
      }
      @if (showIds()) {
        <div class="ids globalFontBold_12">
          <div>{{ ' id: ' + id1() }}</div>
          @if (id2()) {
            <div>claimId: {{ id2() }}</div>
          }
          @if (idList()?.length) {
            <div>claimIds: {{ idList() }}</div>
          }
        </div>
      }
    </div>
    <div class="date globalFontMedium_14">{{ date() }}</div>
  `,
  styles: `
    :host {
      display: block;
      padding: var(--app-space-16);
    }
    .title {
      display: flex;
      flex-wrap: wrap;
      column-gap: var(--app-space-16);
    }
    h2 {
      margin: 0;
      color: var(--app-text-title);
    }
    h2,
    .ids {
      min-width: 0;
      overflow-wrap: anywhere;
    }
    .ids {
      white-space: pre-wrap;
    }
    .date {
      color: var(--app-text-lighter);
    }
    @media (width >= 768px) {
      :host(:not(.indented)) {
        padding-inline: 0;
      }
    }
  `,
  // Without the attribute "title", which would be a hint beside the pointer
  host: { '[class.indented]': 'indented()', '[attr.title]': 'null' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class DocumentTitleComponent {
  private readonly isBrowser = inject(Store).selectSnapshot(SessionState.isBrowser);

  readonly indented = input(true, { transform: booleanAttribute });
  /** Mark-up. */
  readonly title = input('');
  readonly date = input<string | undefined>('');
  readonly id1 = input<string | undefined>('');
  readonly id2 = input<string | undefined>('');
  readonly idList = input<string[] | undefined>([]);

  private readonly clickCounter = signal(0);
  protected readonly showIds = computed(() => !this.isBrowser && this.clickCounter() >= TAPS_TO_SHOW_IDS);

  protected displayIds(): void {
    this.clickCounter.update(taps => taps + 1);
  }
}
