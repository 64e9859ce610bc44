/*
 * Draws one benefit as a card that is a single button. A tap opens nothing here: it turns the
 * benefit into a BenefitInformation and emits it, and the parents pass it up to
 * TopBenefitsComponent, which opens the explanation. The height is decided outside as well, since
 * one card cannot know how long the texts of its neighbours are.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, input, output } from '@angular/core';
import { Benefit } from '../../../backend/contracts/contracts.model';
import { UnbrokenPipe } from '../../../core/texts/unbroken.pipe';
import { BenefitPictureComponent } from './benefit-picture.component';

/** What a tapped card hands over for its explanation. */
export interface BenefitInformation {
  /**
   * Mark-up for the body of the explanation, empty when the benefit brings none.
   */
  information: string;
  /**
   * The benefit's imageDisplayType, by which BenefitPictureComponent looks up its icon.
   */
  imageId: string;
  /** What the benefit is called. Mark-up. */
  title: string;
}

/** The card of one benefit. As a whole it opens the explanation. */
@Component({
  selector: 'app-top-benefit-slide',
  imports: [BenefitPictureComponent, UnbrokenPipe],
  template: `
    <button type="button" [class.tall]="multilineCard()" (click)="onClick()">
      <app-benefit-picture [imageId]="benefit().imageDisplayType ?? ''" [alt]="'logo ' + benefit().imageDisplayType" />
      <span class="globalFontRegular_16" [innerHTML]="benefit().description | unbroken"></span>
      <span class="value globalFontMedium_20" [innerHTML]="benefit().value | unbroken"></span>
    </button>
  `,
  styles: `
    :host {
      display: grid;
      place-items: center;
    }
    button {
      display: flex;
      flex-direction: column;
      align-items: center;
      justify-content: center;
      box-sizing: border-box;
      width: calc(100% - 32px);
      max-width: 412px;
      min-height: 115px; /* The text decides, however large its letters are. */
      padding-inline: 32px; /* room for the arrows */
      background: none;
      color: var(--app-text);
      text-align: center;
      text-wrap: balance;
    }
    .tall {
      min-height: 136px;
    }
    span {
      max-width: 100%;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .value {
      color: var(--app-emphasis);
    }
    button:focus-visible {
      border-radius: var(--app-radius);
      outline-offset: -3px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TopBenefitSlideComponent {
  readonly benefit = input.required<Benefit>();
  /** Some card of the slider has long texts. */
  readonly multilineCard = input(false, { transform: booleanAttribute });
  /**
   * Emits on each tap, also on two quick ones. Holding back the second is left to
   * TopBenefitsComponent.
   */
  readonly onImageClick = output<BenefitInformation>();

  protected onClick(): void {
    // The defaults cover description too, although its type requires it, so that a sparse record
    // still yields three strings. They stand in for undefined only; a null is passed on as it is.
    const { information = '', imageDisplayType = '', description = '' } = this.benefit();
    this.onImageClick.emit({ information, imageId: imageDisplayType, title: description });
  }
}
