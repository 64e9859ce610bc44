/*
 * Shows the selected article and turns the button marker in its text into a real button. The text
 * is prepared once, while the fields are set, and each step works on the result of the one before,
 * so the order of the fields matters. The word found in the marker decides whether there is a
 * button and where `leadOn` goes: to the recording, to a page from the table, or back.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import type { ViewWillEnter } from '@ionic/angular';
import { IonContent } from '@ionic/angular/ion-content';
import { CmsReaderAdapterService } from '../backend/content/cms-reader-adapter.service';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import * as RoutePaths from '../core/navigation/route-paths';
import { SetSelectedTabPageUrl } from '../core/session-state/session.actions';
import { SessionState } from '../core/session-state/session.state';
import { RecordingOpenerService } from '../shell/navigation/recording-opener.service';
import { NoLineLinkButtonComponent } from '../ui/buttons/no-line-link-button.component';
import { TextHeaderComponent } from '../ui/headers/text-header.component';
import { IconComponent } from '../ui/icon/icon.component';
import { endMarkers, frameTables } from './article-text';
import { KnowledgePage } from './knowledge-page';

interface Destination {
  trackedAs: string;
  page: string;
  /** The tab that is selected with it, where it is another one. */
  tab?: string;
}

/** By the word that editors write into a button. */
const DESTINATIONS: Partial<Record<string, Destination>> = {
  VERSICHERUNGSSCHUTZ: { trackedAs: 'MainContractPage', page: RoutePaths.CONTRACT_PERSON_SELECTION_ROUTE_URL },
  BESCHEINIGUNGEN: { trackedAs: 'RequestCertificate', page: RoutePaths.REQUEST_CERTIFICATE_ROUTE_URL },
  GESUNDHEIT: { trackedAs: 'HealthPage', page: RoutePaths.HEALTH_ROUTE_URL, tab: RoutePaths.HEALTH_ROUTE_URL },
  GESUNDHEITSPROGRAMME: { trackedAs: 'HealthPrograms', page: RoutePaths.HEALTH_PROGRAMS_ROUTE_URL, tab: RoutePaths.HEALTH_ROUTE_URL },
};
/**
 * Kept out of the table because it opens the recording through a service and not through a route.
 */
const SUBMISSION = 'EINREICHEN';

/** An article of the knowledge base, often with a button that leads to where the user can act on it. */
@Component({
  selector: 'app-detail-1x1',
  imports: [IconComponent, IonContent, NoLineLinkButtonComponent, TextHeaderComponent],
  templateUrl: './detail-1x1.page.html',
  styleUrl: './detail-1x1.page.css',
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class Detail1x1Page extends KnowledgePage implements ViewWillEnter {
  static readonly COMPONENT_NAME = 'Detail1x1Page';

  private readonly reader = inject(CmsReaderAdapterService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly recordingOpener = inject(RecordingOpenerService);

  protected readonly title = this.store.selectSnapshot(SessionState.selectedContentTitleFor1x1);
  protected readonly article = this.store.selectSnapshot(SessionState.selectedContentFor1x1);
  /**
   * Missing ends are added first, so that the following steps find complete markers:
   * '<p><<<Weiter|GESUNDHEIT</p>' becomes '<p><<<Weiter|GESUNDHEIT>>></p>'. Without an article the
   * text is empty.
   */
  private readonly marker = this.reader.replaceButtonMarker(this.reader.formatTableTags(endMarkers(this.article?.text ?? '')));
  /**
   * Starts from the text without the button marker, so it has to stay below `marker`.
   */
  protected readonly text = this.reader.replaceInfoBoxMarker(frameTables(this.marker.textWithoutButtonMarker));
  /**
   * The keys of the table are in capitals: ' gesundheitsprogramme' is looked up as
   * 'GESUNDHEITSPROGRAMME'.
   */
  private readonly destination = this.marker.buttonDestination.trim().toUpperCase();
  /** Nothing where it would lead nowhere. */
  protected readonly buttonText = this.hasButton() ? this.marker.buttonText : '';

  ionViewWillEnter(): void {
    this.webtrekk.trackPage(Detail1x1Page.COMPONENT_NAME);
  }

  /**
   * Called while the fields are set, so `destination` and `featureToggles` have to be declared
   * above `buttonText`.
   */
  private hasButton(): boolean {
    // The toggle matters for the recording alone. Any other word keeps its button, even one that
    // is not in the table.
    const isPossible = this.destination !== SUBMISSION || this.featureToggles.featureEnabled('submissionEnabled');
    return !this.isOverlay && isPossible;
  }

  protected async leadOn(): Promise<void> {
    const destination = DESTINATIONS[this.destination];
    // The recording has no entry in the table, so it is asked for before the table's result is
    // used.
    if (this.destination === SUBMISSION) {
      this.trackAction('StartSubmission');
      await this.recordingOpener.open();
    } else if (destination) {
      this.trackAction(destination.trackedAs);
      // The tab is set before navigating, so the store already names it when the new page opens.
      if (destination.tab) {
        this.store.dispatch(new SetSelectedTabPageUrl(destination.tab));
      }
      // The new page takes the place of the article in the history, so going back doesn't lead to
      // the article again.
      await this.routingHandler.navigate([destination.page], { replaceUrl: true });
    } else {
      // An unknown word just leaves the article, without being tracked.
      this.back();
    }
  }

  private trackAction(name: string): void {
    // Puts the page in front of the name, as in 'Detail1x1Page.HealthPage'.
    this.webtrekk.trackAction(`${Detail1x1Page.COMPONENT_NAME}.${name}`);
  }
}
