/*
 * Shows one benefit with its value and, where given, an information text and a link. Whether the
 * information is open is decided outside: the info button and the popup both call toggleInfo,
 * which emits the wish together with the index, and the answer returns through the showHideInfo
 * input. Links are completed with a scheme if need be and handed to the internal browser.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { Benefit } from '../../backend/contracts/contracts.model';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { InfoButtonComponent } from '../../ui/info/info-button.component';
import { InfoPopupComponent } from '../../ui/info/info-popup.component';

/** Whether the information on the benefit at this place is to be shown. */
export interface InfoToggle {
  /**
   * Counts from 0, as the list numbers its benefits.
   */
  index: number;
  /**
   * The state wished for, not the present one: true opens the information, false closes it.
   */
  showHide: boolean;
}

/** What a tariff pays for one thing. The card around it says whether its information is open. */
@Component({
  selector: 'app-benefit',
  imports: [IconComponent, InfoButtonComponent, InfoPopupComponent, TertiaryButtonComponent, UnbrokenPipe],
  template: `
    @let shown = benefit();
    @if (shown.information; as information) {
      <app-info-popup type="inline" [infoText]="information" [showHideInfo]="showHideInfo()" (onToggleEvent)="toggleInfo()" />
    }
    <div class="label">
      <span class="globalFontRegular_14" [innerHTML]="shown.description | unbroken"></span>
      @if (shown.information) {
        <app-info-button inlineButton transparent [showHideInfo]="showHideInfo()" (onToggleEvent)="toggleInfo()" />
      }
    </div>
    <div class="value globalFontMedium_17" [innerHTML]="shown.value | unbroken"></div>
    @if (shown.linkTarget) {
      <app-tertiary-button hasIcon [label]="shown.linkTitel || shown.linkTarget" (onClickEvent)="openLink()">
        <app-icon role="img" aria-label=">" name="arrow-right" [size]="20" />
      </app-tertiary-button>
    }
  `,
  styles: `
    :host {
      display: block;
      padding-block: 12px;
      border-bottom: 1px solid var(--app-border);
    }
    :host(.last) {
      border-bottom: none;
    }
    .label {
      display: flex;
      gap: var(--app-space-16);
      justify-content: space-between;
      color: var(--app-text-lighter);
    }
    span,
    .value {
      min-width: 0;
      overflow-wrap: anywhere;
      hyphens: auto;
    }
    .value {
      color: var(--app-text-title);
    }
  `,
  host: { '[class.last]': 'isLast()' },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class BenefitComponent {
  static readonly COMPONENT_NAME = 'BenefitComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);

  readonly benefit = input.required<Benefit>();
  readonly showHideInfo = input(false, { transform: booleanAttribute });
  /** Its place among the benefits of the category, from 0 on. */
  readonly index = input.required<number>();
  /**
   * Sets the class that removes the line below the last benefit, where nothing follows to be
   * separated from.
   */
  readonly isLast = input(false, { transform: booleanAttribute });
  readonly onToggleInfoEvent = output<InfoToggle>();

  protected toggleInfo(): void {
    // Derived from the input, which this method does not change. Until the parent has answered,
    // another call would emit the same wish again.
    const showHide = !this.showHideInfo();
    // Only opening is tracked, with the description of the benefit as the last part of the name.
    if (showHide) {
      this.webtrekk.trackAction(`${BenefitComponent.COMPONENT_NAME}.openInfo.${this.benefit().description}`);
    }
    this.onToggleInfoEvent.emit({ index: this.index(), showHide });
  }

  protected openLink(): void {
    // The default serves the optional type; the template offers the button only if there is a
    // target.
    const { linkTarget = '' } = this.benefit();
    // The test looks at the start and ignores case. A target starting with HTTPS in capitals goes
    // through unchanged, while one that starts with www gets the prefix, without which it would
    // not be an absolute address.
    void this.urlOpener.openInInternalBrowser(/^http/i.test(linkTarget) ? linkTarget : `http://${linkTarget}`);
  }
}
