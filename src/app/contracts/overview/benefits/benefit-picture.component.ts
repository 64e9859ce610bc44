import { ChangeDetectionStrategy, Component, computed, input } from '@angular/core';
import { IconComponent } from '../../../ui/icon/icon.component';

/** By the insurer's names for them. */
const ICONS: Partial<Record<string, string>> = {
  'alternative-medicine': 'leaf',
  calender: 'calendar-check',
  'dental-dentures': 'tooth',
  'dental-prophylaxis': 'smiley',
  'eye-optician': 'eyeglasses',
  'hospital-accomodation': 'bed',
  nursing: 'hand-heart',
  payment: 'hand-coins',
  pension: 'coins',
  'people-chief-doctor': 'stethoscope',
  abroad: 'suitcase-rolling',
  assistance: 'suitcase-rolling',
};

/** The picture of a benefit. Its place stays empty when the insurer names one that the app does not know. */
@Component({
  selector: 'app-benefit-picture',
  imports: [IconComponent],
  template: `
    @if (icon(); as icon) {
      <app-icon role="img" [name]="icon + '-duotone'" [size]="48" [attr.aria-label]="alt()" />
    }
  `,
  styles: `
    :host {
      display: block;
      flex: none;
      width: 48px;
      height: 48px;
      color: var(--app-text-title);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitPictureComponent {
  readonly imageId = input('');
  readonly alt = input.required<string>();
  protected readonly icon = computed(() => ICONS[this.imageId()]);
}
