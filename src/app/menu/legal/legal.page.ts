/*
 * Lists the wordings of the consents that the store reports as given, as rows that fold open, and
 * ends with a row that opens a web page in the internal browser. Two flags from the store decide
 * which pair of cards is shown, and the reader supplies each card as a function that may still
 * yield nothing. The computed list joins the two, so a row appears as soon as both its flag and
 * its text are there. Which row is open is kept as a title in one signal, which the rows compare
 * with their own.
 */
import { ChangeDetectionStrategy, Component, computed, inject, signal } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { ConsentTextReaderService } from '../../backend/content/consent-text-reader.service';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { FaqTopicComponent } from '../../ui/expandable/faq-topic.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { MenuTopicHeaderComponent } from '../topics/menu-topic-header.component';

const paths = TEXTS.consentNPS;

/** The consents that the user has given, each in its earlier and its present wording, and the way to the terms of use. */
@Component({
  selector: 'app-legal',
  imports: [FaqTopicComponent, IonContent, MenuTopicHeaderComponent, NewHeadlineComponent],
  template: `
    <app-menu-topic-header [pageTitle]="title" />
    <ion-content>
      <main>
        <app-new-headline indented [text]="headline" />
        @for (card of cards(); track card) {
          <app-faq-topic
            [isFirst]="$first"
            [title]="card.title"
            [text]="card.text"
            [expanded]="expandedFaqTopic() === card.title"
            (toggleCategoryCallbackEvent)="toggleFaqTopic($event)"
          />
        }
        <app-faq-topic
          [isFirst]="cards().length === 0"
          [title]="title"
          [showToggleIcon]="false"
          (toggleCategoryCallbackEvent)="actionLegal()"
        />
      </main>
    </ion-content>
  `,
  styles: `
    main {
      padding-block: var(--app-space-24) calc(var(--app-space-32) + var(--ion-safe-area-bottom, 0px));
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class LegalPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'LegalPage';

  private readonly store = inject(Store);
  private readonly webtrekk = inject(WebtrekkService);
  private readonly reader = inject(ConsentTextReaderService);
  private readonly urlOpener = inject(UrlOpenerService);

  protected readonly title = TEXTS.menu.jur;
  protected readonly headline = TEXTS.legal.title;

  private readonly npsConsented = this.store.selectSignal(UserState.npsConsented);
  private readonly evkConsented = this.store.selectSignal(UserState.evkConsented);
  /**
   * Field initialisers run from top to bottom, so this has to stand above both card lists, whose
   * keys are built from it.
   */
  private readonly channel = this.reader.getChannel();
  /**
   * The earlier wording comes first. With a channel `x` the keys are `npsLinkOld_x` and
   * `npsLink_x`. `read` is called here for both, whether or not the consent was given; `cards`
   * decides later what is shown.
   */
  private readonly npsCards = [paths[`npsLinkOld_${this.channel}`], paths[`npsLink_${this.channel}`]].map(path => this.reader.read(path));
  private readonly evkCards = [paths[`evkLinkOld_${this.channel}`], paths[`evkLink_${this.channel}`]].map(path => this.reader.read(path));

  /** Consents and texts arrive in any order, and some never. */
  protected readonly cards = computed(() =>
    [...(this.npsConsented() ? this.npsCards : []), ...(this.evkConsented() ? this.evkCards : [])].flatMap(card => card() ?? []),
  );
  /** The title of the one row that is open. */
  protected readonly expandedFaqTopic = signal('');

  ionViewWillEnter(): void {
    // Ionic may keep a page alive while another lies on top, so a row opened before would still be
    // open on return.
    this.expandedFaqTopic.set('');
    this.webtrekk.trackPage(LegalPage.COMPONENT_NAME);
  }

  protected toggleFaqTopic(title: string): void {
    // The open title again yields '', which closes the row; another title takes its place. Cards
    // with equal titles would open together.
    this.expandedFaqTopic.update(expanded => (expanded === title ? '' : title));
  }

  protected actionLegal(): void {
    this.expandedFaqTopic.set('');
    this.webtrekk.trackAction(`${LegalPage.COMPONENT_NAME}.LegalInformation`);
    // Not awaited, so the tap is finished before the browser has opened.
    void this.urlOpener.openInInternalBrowser(TEXTS.menu.dsgvoLink);
  }
}
