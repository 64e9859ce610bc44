import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TEXTS } from '../../core/texts/text-table';
import { CARD_GAP } from '../../postbox/entries/card-gap';

/** Stands where the cards of the first month will be, in their shape. */
@Component({
  selector: 'app-card-placeholders',
  template: `
    <span class="for-screen-readers" role="status">{{ loading }}</span>
    <span class="month bar"></span>
    @for (card of cards; track card) {
      <div [style.margin-bottom.px]="gap">
        <span class="icon bar"></span>
        <span class="date bar"></span>
        <span class="title bar"></span>
        <span class="state bar"></span>
      </div>
    }
  `,
  styles: `
    :host {
      display: block;
      animation: var(--app-motion-placeholder);
    }
    .bar {
      height: 12px;
      border-radius: var(--app-radius-small);
      background: var(--app-surface-info-strong);
    }
    .month {
      display: block;
      width: 110px;
      margin: 30px 0 18px;
    }
    div {
      display: grid;
      grid-template: repeat(3, 12px) / 40px minmax(0, 1fr);
      gap: 10px 18px;
      align-content: center;
      height: 99px;
      padding: 0 16px;
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
      background: var(--app-surface);
    }
    .icon {
      grid-row: 1 / 4;
      align-self: center;
      height: 40px;
    }
    .date {
      width: 25%;
    }
    .title {
      width: 70%;
    }
    .state {
      width: 45%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class CardPlaceholdersComponent {
  protected readonly loading = TEXTS.timeline.loading;
  protected readonly cards = [1, 2, 3, 4];
  protected readonly gap = CARD_GAP;
}
