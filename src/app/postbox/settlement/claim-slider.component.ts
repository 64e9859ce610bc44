/*
 * Chooses by the number of invoices: several go into a slider and are told their position, one
 * stands alone with a margin at its sides, and an empty list renders nothing. A slide takes the
 * available width less 6px, divided by 1.3, within 274px and 316px: 390px gives about 295px, and
 * 320px would give 242px and is raised to 274px.
 */
import { ChangeDetectionStrategy, Component, input } from '@angular/core';
import { SettlementInvoice } from '../../backend/documents/document.model';
import { CardSliderComponent } from '../../ui/card-slider/card-slider.component';
import { ClaimSlideComponent } from './claim-slide.component';

/** The invoices of a settlement: one card, or several to be swiped. */
@Component({
  selector: 'app-claim-slider',
  imports: [CardSliderComponent, ClaimSlideComponent],
  template: `
    @let count = claims().length;
    @if (count > 1) {
      <app-card-slider fixedWidth label="Rechnungen" [cardCount]="count">
        @for (claim of claims(); track $index) {
          <app-claim-slide [claim]="claim" [claimCount]="count" [claimIndex]="$index" />
        }
      </app-card-slider>
    } @else if (claims()[0]; as claim) {
      <app-claim-slide singleClaim [claim]="claim" [claimCount]="1" [claimIndex]="0" />
    }
  `,
  styles: `
    :host {
      display: block;
    }
    /* A part of the second card shows that there is one. */
    app-card-slider {
      --card-width: clamp(274px, (100% - 6px) / 1.3, 316px);
      --slider-height: 157px;

      min-height: 200px;
    }
    app-claim-slide:not(.swiper-slide) {
      margin-inline: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClaimSliderComponent {
  static readonly COMPONENT_NAME = 'ClaimSliderComponent';

  /**
   * The cards are tracked by position, so a new list reuses the cards already there and gives them
   * other invoices.
   */
  readonly claims = input.required<SettlementInvoice[]>();
}
