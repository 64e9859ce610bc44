/*
 * Shows the adviser's name and a link for each way of contact that is filled in. Name and links
 * are computed from one store signal, so they follow when the partner in the store changes. A
 * click on a link is tracked and then left to the browser, which follows the `tel:` or `mailto:`
 * address.
 */
import { ChangeDetectionStrategy, Component, computed, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { PartnerHandlerService } from '../../backend/contracts/partner-handler.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';
import { UnbrokenPipe } from '../../core/texts/unbroken.pipe';
import { UserState } from '../../core/user-state/user.state';
import { IconComponent } from '../../ui/icon/icon.component';

/**
 * The order here is the order on the card. `kind` is both the field read from the adviser's
 * contact data and the end of the tracked name; `as const` keeps it a literal type, so that it can
 * serve as a key.
 */
const WAYS = [
  { kind: 'telefonFestnetz', scheme: 'tel:', icon: 'phone' },
  { kind: 'telefonMobil', scheme: 'tel:', icon: 'device-mobile' },
  { kind: 'email', scheme: 'mailto:', icon: 'envelope-simple' },
] as const;

/** The contact card of the user's financial adviser at the distribution partner. */
@Component({
  selector: 'app-zelv-partner',
  imports: [IconComponent, UnbrokenPipe],
  template: `
    <img src="assets/pictures/partners/zelv-logo.svg" height="32" alt="Logo" />
    <p class="globalFontRegular_14">{{ title }}</p>
    <h2 class="globalFontMedium_17">{{ distributionPartnerName() }}</h2>
    @for (way of ways(); track way.kind) {
      <a class="globalFontRegular_17" [href]="way.scheme + way.value" (click)="track(way.kind)">
        <app-icon [name]="way.icon" />
        <span [innerHTML]="way.text | unbroken"></span>
      </a>
    }
  `,
  styleUrl: './zelv-partner.component.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class ZelvPartnerComponent {
  static readonly COMPONENT_NAME = 'ZelvPartnerComponent';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly partnerHandler = inject(PartnerHandlerService);
  private readonly partner = inject(Store).selectSignal(UserState.getDistributionPartner);

  protected readonly title = TEXTS.distributionPartnerInfo.pageTitle;
  protected readonly distributionPartnerName = computed(() => {
    // The empty object lets the destructuring succeed while no partner is known; all four parts
    // are then undefined.
    const { titelAkademisch, vorname, titelAdel, nachname } = this.partner() ?? {};
    return this.partnerHandler.createNameString({ doktortitel: titelAkademisch, vorname, adelstitel: titelAdel, nachname });
  });
  /** Those that the adviser has. */
  protected readonly ways = computed(() => {
    const contacts = this.partner()?.kommunikation;
    return WAYS.flatMap(way => {
      // Missing and empty values are both falsy and are left out: a landline, an empty mobile
      // number and an email give two links. `value` goes unchanged into the address, whereas
      // `text` is bound as HTML and so is escaped. The escaping has to come before the break is
      // inserted, or the break's own tag would be escaped too.
      const value = contacts?.[way.kind];
      // A long address breaks behind its "@".
      return value ? { ...way, value, text: escapeMarkup(value).replace('@', '@<wbr>') } : [];
    });
  });

  /**
   * For the email link this gives `ZelvPartnerComponent.email`.
   */
  protected track(kind: string): void {
    this.webtrekk.trackAction(`${ZelvPartnerComponent.COMPONENT_NAME}.${kind}`);
  }
}
