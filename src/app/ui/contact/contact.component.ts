/*
 * Shows a card with a title, a text and up to two buttons, for phone and mail. Each button passes
 * a hidden link from the template to its handler, which first tracks the click and then either
 * emits an output or clicks that link, so that the platform opens the tel: or mailto: address.
 * Which of the two happens is set separately for phone and mail by the external handling inputs.
 */
import { ChangeDetectionStrategy, Component, booleanAttribute, computed, inject, input, output } from '@angular/core';
import { Store } from '@ngxs/store';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { SessionState } from '../../core/session-state/session.state';
import { plainText } from '../../core/texts/markup';
import { ContactTexts } from '../../core/texts/text-records.model';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { IconComponent } from '../icon/icon.component';

/** How to reach a service. Its buttons start the call or the mail, or leave that to the page. */
@Component({
  selector: 'app-contact',
  imports: [IconComponent, UnbrokenPipe],
  template: `
    <div class="title globalFontRegular_17" [innerHTML]="texts().title"></div>
    <div class="row">
      <div class="text globalFontRegular_14" [class.number-first]="startsWithNumber()" [innerHTML]="texts().text | unbroken"></div>
      @if (showPhoneContact() && !isBrowser) {
        <button type="button" class="globalFontMedium_14" (click)="phone(phoneLink)">
          <app-icon name="phone" />
          <span [innerHTML]="texts().phoneLabel"></span>
        </button>
      }
      @if (showMailContact()) {
        <button type="button" class="globalFontMedium_14" (click)="mail(mailLink)">
          <app-icon name="envelope-simple" />
          <span [innerHTML]="texts().mailLabel"></span>
        </button>
      }
    </div>
    <a #phoneLink hidden [href]="'tel:' + texts().phoneNumber"></a>
    <a #mailLink hidden [href]="'mailto:' + texts().mailAddress + '?subject=' + texts().mailSubject"></a>
  `,
  styleUrl: './contact.component.css',
  host: {
    role: 'group', // so that the "Anruf" of one card can be told from that of another
    '[attr.aria-label]': 'name()',
    '[class.full-width]': 'fullWidth()',
    '[class.border]': 'hasBorder()',
  },
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ContactComponent {
  static readonly COMPONENT_NAME = 'ContactComponent';

  private readonly webtrekk = inject(WebtrekkService);

  readonly texts = input.required<ContactTexts>();
  readonly fullWidth = input(true, { transform: booleanAttribute });
  readonly hasBorder = input(false, { transform: booleanAttribute });
  /**
   * Not enough by itself: the button also needs isBrowser to be false.
   */
  readonly showPhoneContact = input(true, { transform: booleanAttribute });
  /**
   * When true, the click only emits onPhoneClickEvent after tracking, and the hidden link stays
   * untouched, so the page has to start the call.
   */
  readonly externalPhoneHandling = input(false, { transform: booleanAttribute });
  readonly showMailContact = input(true, { transform: booleanAttribute });
  readonly externalMailHandling = input(false, { transform: booleanAttribute });
  readonly onPhoneClickEvent = output<void>();
  readonly onMailClickEvent = output<void>();

  /**
   * A snapshot taken at creation. A later change of the state does not bring the phone button back
   * or remove it.
   */
  protected readonly isBrowser = inject(Store).selectSnapshot(SessionState.isBrowser);
  /**
   * True for a digit at the very start, with or without a plus before it: "8:00 - 19:00 Uhr"
   * matches, "Mo 8:00" does not. It only sets the class number-first on the text.
   */
  protected readonly startsWithNumber = computed(() => /^\+?\d/.test(this.texts().text));
  /**
   * An aria-label is read out literally, so the mark-up of the title has to go first: "So
   * erreichen Sie<br/>uns" becomes "So erreichen Sie uns".
   */
  protected readonly name = computed(() => plainText(this.texts().title));

  protected phone(link: HTMLAnchorElement): void {
    // Tracked before the branch, so the click counts whichever side handles it.
    this.track('phoneClicked');
    if (this.externalPhoneHandling()) {
      this.onPhoneClickEvent.emit();
    } else {
      // A click by code works on a hidden link as well and follows its href like a tap would.
      link.click();
    }
  }

  protected mail(link: HTMLAnchorElement): void {
    this.track('mailClicked');
    if (this.externalMailHandling()) {
      this.onMailClickEvent.emit();
    } else {
      link.click();
    }
  }

  private track(action: string): void {
    // With the trekkingId "Contact", a tap on the phone button gives
    // "ContactComponent.Contact.phoneClicked". The id is what tells the cards of different pages
    // apart.
    this.webtrekk.trackAction(`${ContactComponent.COMPONENT_NAME}.${this.texts().trekkingId}.${action}`);
  }
}
