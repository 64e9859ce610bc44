/*
 * Shows a short hint and, where there is more to say, a button that opens the longer text in a
 * toast. Both texts are mark-up and come from the parent. The button is drawn 24px wide and high,
 * but an invisible margin of 10px on every side makes the area to tap 44px.
 */
import { ChangeDetectionStrategy, Component, inject, input } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { ToasterService } from '../../core/messages/toaster.service';
import { TEXTS } from '../../core/texts/text-table';
import { IconComponent } from '../../ui/icon/icon.component';

/** A hint on a settlement, and on a tap where to read more. */
@Component({
  selector: 'app-claim-hint',
  imports: [IconComponent],
  template: `
    <p class="globalFontRegular_14" [innerHTML]="text()"></p>
    @if (infoText()) {
      <button type="button" [attr.aria-label]="learnMore" (click)="openInfoModal()">
        <app-icon name="info" />
      </button>
    }
  `,
  styles: `
    :host {
      display: flex;
      gap: var(--app-space-16);
      align-items: center;
      margin: 0 var(--app-space-16) var(--app-space-24);
      padding: 12px 16px;
      border: 1px solid var(--app-border);
      border-radius: var(--app-radius);
    }
    p {
      flex: 1;
      min-width: 0;
      margin: 0;
      overflow-wrap: anywhere;
    }
    button {
      position: relative;
      width: 24px;
      height: 24px;
      padding: 0;
      border: 0;
      background: none;
      color: var(--app-text-lighter);
      cursor: pointer;
    }
    button::after {
      position: absolute;
      inset: -10px;
      content: '';
    }
    button:focus-visible {
      border-radius: 50%;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ClaimHintComponent {
  static readonly COMPONENT_NAME = 'ClaimHintComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly toaster = inject(ToasterService);

  /** Mark-up, as the other. */
  readonly text = input('');
  /**
   * Empty means that there is nothing more to read: the button is left out, and so the toast can't
   * be opened from the template.
   */
  readonly infoText = input('');

  /**
   * The button holds nothing but an icon, so this text is its name for screen readers.
   */
  protected readonly learnMore = TEXTS.iconNames.learnMore;

  protected openInfoModal(): void {
    this.webtrekk.trackAction(`${ClaimHintComponent.COMPONENT_NAME}.openClaimHintInfo`);
    // The empty string leaves the toast without a title text. Accepting it needs no further step
    // here, hence the empty callback.
    this.toaster.presentToastWithAcceptButton('', this.infoText(), ClaimHintComponent.COMPONENT_NAME, () => {});
  }
}
