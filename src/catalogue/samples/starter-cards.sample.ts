/*
 * Shows the starter card in its different types, filled from the shared text table. Texts are
 * picked once, at module level or as fields, and the template only chooses type and floating for
 * each card. The routing service is replaced for this component and its children, so a tap on a
 * card that calls it stays on the page.
 */
import { ChangeDetectionStrategy, Component } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { TEXTS } from '../../app/core/texts/text-table';
import { AppStarterCardComponent } from '../../app/shell/starter-card/app-starter-card.component';
import { RoutingHandlerService } from '../../app/shell/navigation/routing-handler.service';

const { brimsola, drevon, healthPhone, melvara, qarn, terravine } = TEXTS;
/**
 * The texts are spread first so that the two sample numbers replace any the table holds. One is
 * plain digits, the other is the same number with a space for display.
 */
const phone = { ...healthPhone.appStarterCardTexts, phoneNumber: '080012345678', phoneNumberFormatted: '0800 12345678' };
/**
 * Both methods fulfil their promises and do nothing else; navigate reports true, as after a
 * successful navigation. Partial checks the signatures without asking for the rest of the service,
 * so a card that needs a further method needs it added here.
 */
const withHelpPage: Partial<RoutingHandlerService> = {
  setHelpPageCalledFromRoute: async () => {},
  navigate: async () => true,
};

@Component({
  selector: 'app-starter-cards-sample',
  imports: [AppStarterCardComponent, IonContent],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Starter cards</h1>
      <div class="photo"></div>
      <app-app-starter-card [texts]="partner" />
      @for (texts of partners; track texts.text) {
        <app-app-starter-card [floating]="false" [texts]="texts" />
      }
      <app-app-starter-card type="Telephone" [floating]="false" [texts]="phone" />
      <h2 class="globalFontMedium_20">As wide as the page</h2>
      <app-app-starter-card type="MenuTopic" [floating]="false" [texts]="hotline" />
      <h2 class="globalFontMedium_20">Help</h2>
      <app-app-starter-card type="Help" [floating]="false" [texts]="help" />
      <app-app-starter-card type="HelpSmall" [floating]="false" [texts]="help" />
    </ion-content>
  `,
  styles: `
    h1,
    h2 {
      margin: 32px 16px 16px;
    }
    .photo {
      height: 120px;
      background: var(--app-info);
    }
    app-app-starter-card {
      margin-bottom: 16px;
    }
  `,
  providers: [{ provide: RoutingHandlerService, useValue: withHelpPage }],
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class StarterCardsSample {
  protected readonly partner = melvara.appStarterCardTexts;
  /**
   * The loop tracks by texts.text, so two partners must not share the same text. The first of them
   * is also shown above the list, there without a floating input.
   */
  protected readonly partners = [melvara, terravine, qarn, drevon, brimsola].map(partner => partner.appStarterCardTexts);
  protected readonly phone = phone;
  protected readonly hotline = TEXTS.helpTexts.contactCustomerServiceMenu;
  protected readonly help = TEXTS.helpTexts.helpStarterCardSubmissionTexts;
}
