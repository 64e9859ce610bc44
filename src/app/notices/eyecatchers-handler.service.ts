/*
 * Watches the store and the router, and turns their changes into notices. Three reactions are set
 * up once by initialize: showing the next waiting notice, adding the yearly reminder, and opening
 * the adviser's page when the reminder's button was used. Notices of the insurer come in through
 * checkCMSEyecatchers, those of pages through the two add methods. All of them go into the store
 * by way of replace, and EyecatcherPopoverService takes them from there. Work that takes time is
 * tied to a visit, so that its result is dropped once the person has left.
 */
import { Injectable, inject } from '@angular/core';
import { NavigationEnd, Router } from '@angular/router';
import { Store } from '@ngxs/store';
import { Observable, combineLatest, debounceTime, filter, firstValueFrom, map, startWith } from 'rxjs';
import { CmsReaderAdapterService } from '../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../backend/content/content-card-reader.service';
import { CmsArticleResponse } from '../backend/content/content.model';
import { HealthContract } from '../backend/contracts/contracts.model';
import { TariffHelper } from '../contracts/tariffs/tariff.helper';
import { AppState } from '../core/app-state/app.state';
import { formatDate, parseDate } from '../core/common/dates';
import { once } from '../core/common/once';
import { FeatureToggleService } from '../core/config/feature-toggle.service';
import { HELTRAVA_CONFIG } from '../core/config/level-config';
import { DataOwnerService } from '../core/data-owner/data-owner.service';
import { Logger } from '../core/logging/logger';
import { DeviceInfoWrapperService, NOT_AVAILABLE } from '../core/platform/device-info-wrapper.service';
import { SessionState } from '../core/session-state/session.state';
import { TEXTS } from '../core/texts/text-table';
import { UserState } from '../core/user-state/user.state';
import { MenuPageTopicHandlerService } from '../menu/topics/menu-page-topic-handler.service';
import { EyecatcherPopoverService } from './eyecatcher-popover.service';
import { AddEyecatcher, ClearEyecatcherClosed, DeleteEyecatcher } from './eyecatchers.actions';
import { EyecatchersState } from './eyecatchers.state';

/** A login changes many values at once; they are answered together. */
const QUIET_MILLISECONDS = 500;

/** The yearly reminder to check the daily sickness allowance. */
const ktHintId = () => `ktHint_${new Date().getFullYear()}`;

/** Decides which notices there are and when one is shown. */
@Injectable({ providedIn: 'root' })
export class EyecatchersHandlerService {
  static readonly COMPONENT_NAME = 'EyecatchersHandlerService';

  private readonly logger = inject(Logger);
  private readonly store = inject(Store);
  private readonly router = inject(Router);
  private readonly dataOwner = inject(DataOwnerService);
  private readonly device = inject(DeviceInfoWrapperService);
  private readonly cmsReader = inject(CmsReaderAdapterService);
  private readonly content = inject(ContentCardReaderService);
  private readonly featureToggles = inject(FeatureToggleService);
  private readonly tariffs = inject(TariffHelper);
  private readonly menuTopics = inject(MenuPageTopicHandlerService);
  private readonly popover = inject(EyecatcherPopoverService);
  private readonly ktCheckInterval = inject(HELTRAVA_CONFIG).ktCheckInterval;

  readonly initialize = once(async () => {
    const { store } = this;
    const loggedIn$ = store.select(SessionState.userLoggedIn);
    // Only the first two values are used directly; the others are there to trigger a new look, for
    // which mayShowNext reads the current state itself. combineLatest waits until every source has
    // emitted, so without startWith nothing would happen before the next navigation.
    this.react(
      combineLatest([
        loggedIn$,
        store.select(EyecatchersState.showEyecatchers),
        store.select(AppState.isShowHowTo),
        store.select(SessionState.isMenuOpen),
        this.router.events.pipe(
          filter(event => event instanceof NavigationEnd),
          startWith(undefined),
        ),
      ]),
      ([loggedIn, isWaiting]) => loggedIn && isWaiting && this.popover.mayShowNext(),
      () => void this.popover.showNext(),
    );
    this.react(
      combineLatest([loggedIn$, store.select(UserState.allHealthContractsData), store.select(UserState.isDistributionChannelExclusive)]),
      ([loggedIn, contracts, isExclusive]) => loggedIn && !!contracts?.length && isExclusive,
      ([, contracts = []]) => this.checkSickPay(contracts),
    );
    this.react(
      combineLatest([loggedIn$, store.select(EyecatchersState.getEyecatcherClosed)]),
      ([loggedIn, closed]) => loggedIn && closed?.id === ktHintId() && closed.buttonClicked,
      () => {
        // Cleared before the page opens. If the closing stayed in the store, it would be due again
        // at the next login.
        store.dispatch(new ClearEyecatcherClosed(ktHintId()));
        this.menuTopics.openDistributionPartnerPage();
      },
    );
  });

  /** To be started after every login. Never fails; no notice is worth a message to the user. */
  async checkCMSEyecatchers(): Promise<void> {
    // Visit and waiting ids must be taken before the first await, as both are compared with the
    // situation after the reading.
    const visit = this.dataOwner.startVisit();
    const waitingBefore = this.waitingIds();
    try {
      // The closable notice is read only if there is no announcement, so one check adds at most
      // one notice.
      const notice = (await this.readAnnouncement()) ?? (await this.readClosableNotice());
      // It may have waited since the last visit, and have been shown and closed while the insurer was asked.
      const isClosed = notice && waitingBefore.includes(notice.id) && !this.waitingIds().includes(notice.id);
      if (notice && !isClosed && visit.isCurrent()) {
        this.replaceFromCms(notice.id, notice.article, notice.hideable);
      }
    } catch (error) {
      this.logger.log(EyecatchersHandlerService.COMPONENT_NAME, 'The notices could not be read', error);
    }
  }

  /**
   * A failed read gives null like a missing answer, so that readAnnouncement can go on to its next
   * edition.
   */
  async getEyecatcherContentNode(path: string): Promise<CmsArticleResponse | null> {
    try {
      return await firstValueFrom(this.cmsReader.getContent(path));
    } catch (error) {
      this.logger.log(EyecatchersHandlerService.COMPONENT_NAME, 'The notice could not be read', path, error);
      return null;
    }
  }

  /** For pages that have something to say now, as `addEyecatcherFromCms`. It takes what `AddEyecatcher` takes. */
  addEyecatcherFromText(...notice: ConstructorParameters<typeof AddEyecatcher>): void {
    // The notice must be in the store first, since showOfPage looks it up there by its id.
    this.replace(...notice);
    void this.popover.showOfPage(notice[0]);
  }

  addEyecatcherFromCms(id: string, answer: CmsArticleResponse | null, hideable: boolean): void {
    this.replaceFromCms(id, answer, hideable);
    void this.popover.showOfPage(id);
  }

  private replaceFromCms(id: string, answer: CmsArticleResponse | null, hideable: boolean): void {
    try {
      // Without a card nothing is replaced, and an earlier notice with this id stays as it was.
      const card = this.content.cardOf(answer);
      if (card) {
        const { title, text, modificationDate = '', backgroundImage } = card;
        this.replace(id, title, text, modificationDate, backgroundImage, TEXTS.closeTitle, hideable, false);
      }
    } catch (error) {
      this.logger.log(EyecatchersHandlerService.COMPONENT_NAME, 'The notice is not readable', id, error);
    }
  }

  private waitingIds(): string[] {
    return this.store.selectSnapshot(EyecatchersState.getEyecatchers).map(({ id }) => id);
  }

  private replace(...notice: ConstructorParameters<typeof AddEyecatcher>): void {
    // Removes what waits under the same id, so that its old text does not stay beside the new one.
    this.store.dispatch(new DeleteEyecatcher(notice[0]));
    this.store.dispatch(new AddEyecatcher(...notice));
  }

  /** Acts when the values have come to rest, with the last ones that were due, unless their person has left meanwhile. */
  private react<Values>(values$: Observable<Values>, isDue: (values: Values) => boolean, act: (values: Values) => void): void {
    // Values that are not due are dropped before the debounce and so do not cancel an action
    // already pending. If the menu opens 200 milliseconds after a due set, showNext still runs at
    // 500, which is why it asks mayShowNext again.
    values$
      .pipe(
        filter(isDue),
        map(values => ({ values, visit: this.dataOwner.startVisit() })),
        debounceTime(QUIET_MILLISECONDS),
        filter(({ visit }) => visit.isCurrent()),
      )
      .subscribe(({ values }) => act(values));
  }

  // Where notices come from

  /** For this version of the app, else for all. It comes back at every login as long as the insurer announces it. */
  private async readAnnouncement() {
    const prefix = `stoerer/stoerer-${await this.getPlatform()}-`;
    const version = await this.device.getAppVersion();
    // Version 1.2.0 on Android tries 'stoerer/stoerer-android-1.2.0', then
    // 'stoerer/stoerer-android-all'; the first available article wins and gives 'id_1.2.0' or
    // 'id_all'.
    for (const edition of version === NOT_AVAILABLE ? ['all'] : [version, 'all']) {
      const article = await this.getEyecatcherContentNode(prefix + edition);
      if (CmsReaderAdapterService.isContentNodeAvailable(article)) {
        return { id: `id_${edition}`, article, hideable: false };
      }
    }
    return undefined;
  }

  private async readClosableNotice() {
    const path = `stoerer/${await this.getPlatform()}-schliessbare-stoerer`;
    // A failure is not caught here but ends the whole check in checkCMSEyecatchers.
    const collection = await firstValueFrom(this.cmsReader.getCollectionContent(path));
    const name = collection.data?.content?.inetCollectionByPath?.teasableItems?.[0]?.name;
    const article = name ? await this.getEyecatcherContentNode(`stoerer/${name}`) : null;
    const id = article?.data?.content?.inetArticleByPath?.id;
    // The id is undefined for an empty collection, an unnamed first item and a failed read alike.
    return id === undefined ? undefined : { id: String(id), article, hideable: true };
  }

  private async getPlatform(): Promise<string> {
    return (await this.device.isAndroid()) ? 'android' : (await this.device.isIos()) ? 'ios' : 'browser';
  }

  /** In January, for customers of an adviser whose income may have outgrown their daily sickness allowance. */
  private checkSickPay(contracts: HealthContract[]): void {
    const now = new Date();
    // Both ends of the interval belong to it. The end is a point in time, not a whole day: with 1
    // February, midnight is still due and 00:01 is not.
    const isDue =
      this.featureToggles.featureEnabled('ktHint') &&
      this.dayOfThisYear(this.ktCheckInterval.start) <= now &&
      this.dayOfThisYear(this.ktCheckInterval.end) >= now &&
      contracts.some(({ insuredParties }) => insuredParties?.some(party => this.tariffs.hasFullInsuranceTariffAndKT(party)));
    if (isDue) {
      // The id holds the year, so further logins in the same year replace the reminder and do not
      // add a second one.
      const { title, text, closeButton } = TEXTS.kTHint;
      this.replace(ktHintId(), title, text, formatDate(now, 'DD.MM.YYYY'), '', closeButton, true, false);
    }
  }

  private dayOfThisYear(dayAndMonth: string): Date {
    // The day must end with a dot: '01.02.' becomes '01.02.2026'. Both ends get the current year,
    // so an interval cannot reach across New Year.
    return parseDate(dayAndMonth + new Date().getFullYear(), 'DD.MM.YYYY')!;
  }
}
