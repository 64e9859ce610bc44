/*
 * Shows a text with a button that opens a web page outside the app and, if wanted, a second button
 * for writing a mail. Both taps are first reported under a name built from the tracking id. The
 * mail then goes one of two ways: the parent is told by an event, or a hidden mailto anchor in the
 * template is clicked.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, inject, input, output } from '@angular/core';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TertiaryButtonComponent } from '../../ui/buttons/tertiary-button.component';
import { IconComponent } from '../../ui/icon/icon.component';

/** Leads to a web page that knows more, and to whom one can write. */
@Component({
  selector: 'app-external-link',
  imports: [IconComponent, TertiaryButtonComponent],
  template: `
    <div class="texts">
      <div class="globalFontRegular_17" [innerHTML]="text()"></div>
      <app-tertiary-button id="externalLinkButtonId" hasIcon [label]="buttonText()" (onClickEvent)="openLink()">
        <app-icon name="arrow-circle-right" />
      </app-tertiary-button>
    </div>
    @if (showMailContact()) {
      <button type="button" class="globalFontMedium_14" (click)="mail(mailLink)">
        <app-icon name="envelope-simple" />
        <span [innerHTML]="mailLabel()"></span>
      </button>
    }
    <a #mailLink hidden [href]="'mailto:' + mailAddress() + '?subject=' + mailSubject()"></a>
  `,
  styles: `
    :host {
      display: flex;
      padding: 16px 0 8px 16px;
    }
    .texts {
      flex: 1;
      min-width: 0;
      padding-inline-end: 16px;
      color: var(--app-text-title);
      overflow-wrap: anywhere;
    }
    button {
      display: flex;
      flex: none;
      flex-direction: column;
      gap: 7px;
      align-items: center;
      align-self: end;
      width: 72px;
      padding-block: 4px;
      border-radius: var(--app-radius-small);
      background: none;
      color: var(--app-emphasis);
    }
    @media (width >= 768px) {
      :host {
        width: 100%;
        max-width: var(--app-width-component);
        margin-inline: auto;
        padding-inline: 0;
      }
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ExternalLinkComponent {
  static readonly COMPONENT_NAME = 'ExternalLinkComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);

  readonly text = input('');
  readonly buttonText = input('');
  readonly link = input.required<string>();
  /**
   * Becomes the middle part of the tracked names, so a changed value splits the counts of one link
   * over two names.
   */
  readonly trekkingId = input.required<string>();
  /**
   * With booleanAttribute the bare attribute in a parent's template is enough to switch this on,
   * while the string "false" counts as false.
   */
  readonly showMailContact = input(false, { transform: booleanAttribute });
  /** The page answers `onMailClickEvent` itself. */
  readonly externalMailHandling = input(false, { transform: booleanAttribute });
  readonly mailLabel = input('');
  readonly mailAddress = input('');
  readonly mailSubject = input('');
  readonly onMailClickEvent = output<void>();

  protected openLink(): void {
    this.track();
    // The result is not awaited: the tap has been reported by then, whatever comes of opening the
    // page.
    void this.urlOpener.openInExternalBrowser(this.link());
  }

  /**
   * Gets the hidden anchor through its template variable. The anchor stands outside the condition
   * around the mail button, so it is rendered in either case.
   */
  protected mail(link: HTMLAnchorElement): void {
    this.track('.mailClicked');
    if (this.externalMailHandling()) {
      this.onMailClickEvent.emit();
    } else {
      // A click from code works on a hidden anchor too, and leaves it to the browser to hand the
      // mailto address to a mail program.
      link.click();
    }
  }

  /**
   * The suffix brings its own dot, so that the default adds none at the end: with the id Partner
   * the names are ExternalLinkComponent.Partner and ExternalLinkComponent.Partner.mailClicked.
   */
  private track(action = ''): void {
    this.webtrekk.trackAction(`${ExternalLinkComponent.COMPONENT_NAME}.${this.trekkingId()}${action}`);
  }
}
