import { ChangeDetectionStrategy, Component } from '@angular/core';
import { TranslatePipe } from '../../../core/texts/translate.pipe';

/** Names the partner who advises the person. */
@Component({
  selector: 'app-zelv-logo',
  imports: [TranslatePipe],
  template: `
    <span class="globalFontRegular_14" [innerHTML]="'zelvTexts.consultationBy' | translate"></span>
    <img src="assets/pictures/partners/zelv-logo-white.svg" alt="Logo" height="32" />
  `,
  styles: `
    :host {
      display: flex;
      align-items: center;
      justify-content: space-between;
      gap: var(--app-space-16);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZelvLogoComponent {}
