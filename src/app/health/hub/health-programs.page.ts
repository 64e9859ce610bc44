/*
 * Builds one navigation item for each programme in the text table and, on a tap, tracks it and
 * opens its link in the external browser. Titles, texts, links and tracked names come from that
 * table, while the icons are assigned here by the name that each entry carries. A new programme
 * therefore needs an entry in the table and, for its picture, one in the icon map.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { WebtrekkService } from '../../core/analytics/webtrekk.service';
import { UrlOpenerService } from '../../core/platform/url-opener.service';
import { TEXTS } from '../../core/texts/text-table';
import { RoutingHandlerService } from '../../shell/navigation/routing-handler.service';
import { TextHeaderComponent } from '../../ui/headers/text-header.component';
import { IconComponent } from '../../ui/icon/icon.component';
import { ImageNavigationItemComponent } from '../../ui/info/image-navigation-item.component';
import { NewHeadlineComponent } from '../../ui/text-blocks/new-headline.component';
import { NewTextComponent } from '../../ui/text-blocks/new-text.component';
import { HowtoCardComponent } from './howto-card.component';

/**
 * Derived from the table itself, so that renaming a field there shows up as a type error in
 * openPage.
 */
type Programme = (typeof TEXTS.healthPrograms.programsList)[number];

/** By the names that the text table uses. */
const ICONS: Partial<Record<string, string>> = {
  strongBackIcon: 'person-arms-spread-duotone',
  goodNightIcon: 'moon-stars-duotone',
  bloodPresureIcon: 'gauge-duotone',
  soulIcon: 'flower-lotus-duotone',
  diabetesIcon: 'drop-duotone',
  heartIcon: 'heart-duotone',
  strokeIcon: 'brain-duotone',
  adhsIcon: 'puzzle-piece-duotone',
};

/** The insurer's health programmes, and how to take part. */
@Component({
  selector: 'app-health-programs-page',
  imports: [
    HowtoCardComponent,
    IconComponent,
    ImageNavigationItemComponent,
    IonContent,
    NewHeadlineComponent,
    NewTextComponent,
    TextHeaderComponent,
  ],
  template: `
    <app-text-header
      backButtonType="MANUAL_BACK"
      pageId="titleHealthProgramsPageId"
      [pageTitle]="texts.title"
      (manualBackButtonClickedEvent)="back()"
    />
    <ion-content>
      <div class="column">
        <app-new-text indented [text]="texts.teaser" />
        <app-howto-card indented [title]="texts.howtoTitle" [textList]="howtoList" />
        <app-new-headline class="list-title" indented [spaceBelow]="false" [text]="texts.programsTitle" />
      </div>
      @for (program of programsList; track program.trekk) {
        <app-image-navigation-item
          type="LinkNavigation"
          [title]="program.title"
          [text]="program.text"
          [linkText]="program.linkText"
          (handleClick)="openPage(program)"
        >
          <app-icon [name]="icons[program.icon] ?? ''" [size]="48" />
        </app-image-navigation-item>
      }
    </ion-content>
  `,
  styles: `
    .column {
      max-width: var(--app-width-column);
      margin-inline: auto;
      padding-top: var(--app-space-24);
    }
    .list-title {
      display: block;
      margin-top: var(--app-space-40);
    }
    app-icon {
      color: var(--app-text-title);
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HealthProgramsPage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'HealthProgramsPage';

  private readonly webtrekk = inject(WebtrekkService);
  private readonly urlOpener = inject(UrlOpenerService);
  private readonly routingHandler = inject(RoutingHandlerService);

  protected readonly texts = TEXTS.healthPrograms;
  protected readonly howtoList = TEXTS.healthPrograms.howtoList;
  /**
   * The template tracks the items by trekk, so that value has to be unique within the list.
   */
  protected readonly programsList = TEXTS.healthPrograms.programsList;
  /**
   * A template sees only members of its class, hence this reference to the constant. The keys must
   * match the icon names of the table letter by letter. A name without a match gives undefined,
   * which the template replaces before it reaches the icon.
   */
  protected readonly icons = ICONS;

  /**
   * Uses the same name that starts the tracked actions in openPage, so visits and taps can be
   * matched.
   */
  ionViewWillEnter(): void {
    this.webtrekk.trackPage(HealthProgramsPage.COMPONENT_NAME);
  }

  /**
   * No dot is put between the parts, because trekk starts with one: HealthProgramsPage and
   * .StrongBack give HealthProgramsPage.StrongBack. An entry without the dot would run both words
   * together.
   */
  protected openPage({ trekk, link }: Programme): void {
    this.webtrekk.trackAction(`${HealthProgramsPage.COMPONENT_NAME}${trekk}`);
    void this.urlOpener.openInExternalBrowser(link);
  }

  /**
   * The header only emits an event for its back button. Where it leads is left to the routing
   * handler.
   */
  protected back(): void {
    void this.routingHandler.navigateBack();
  }
}
