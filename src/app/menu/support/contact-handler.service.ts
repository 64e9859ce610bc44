import { Injectable, Signal, inject } from '@angular/core';
import { toSignal } from '@angular/core/rxjs-interop';
import { Store } from '@ngxs/store';
import { map, timer } from 'rxjs';
import { CmsReaderAdapterService } from '../../backend/content/cms-reader-adapter.service';
import { ContentCardReaderService } from '../../backend/content/content-card-reader.service';
import { formatDate } from '../../core/common/dates';
import { HELTRAVA_CONFIG } from '../../core/config/level-config';
import { describeError } from '../../core/errors/describe-error';
import { AddLogStatement } from '../../core/logs/logs.actions';
import { DeviceInfoWrapperService } from '../../core/platform/device-info-wrapper.service';
import { SessionState } from '../../core/session-state/session.state';
import { ContactTexts } from '../../core/texts/text-records.model';
import { TEXTS } from '../../core/texts/text-table';
import { Hotline, OfficeHoursEntry, isStaffedAsUsual, isStaffedOnSpecialDay, parseOfficeHours } from './office-hours';

const MINUTE = 60_000;

const OFFICE_HOURS_ARTICLES = { VALDORIA: 'officehours-heltrava', OSTRELA: 'officehours-ostrelaapp' };

/** Knows when the insurer can be reached by telephone, under which number, and how to greet. */
@Injectable({ providedIn: 'root' })
export class ContactHandlerService {
  static readonly COMPONENT_NAME = 'ContactHandlerService';

  private readonly store = inject(Store);
  private readonly tenant = inject(HELTRAVA_CONFIG).tenant;
  private readonly contentReader = inject(CmsReaderAdapterService);
  private readonly content = inject(ContentCardReaderService);
  private readonly deviceInfo = inject(DeviceInfoWrapperService);

  /** The line below the number, or below the words that nobody can be reached. */
  private officeHoursLabel: string = TEXTS.contact.notReachable;
  /** Missing until the content service has answered for the first time. */
  private extraConfiguration?: OfficeHoursEntry[];

  async initialize(): Promise<void> {
    await this.contentReader.checkInitialization();
    void this.readOfficeHoursFromCms();
  }

  /** To be awaited by every page with a hotline when it opens: editors may have changed the hours. Never fails. */
  async readOfficeHoursFromCms(): Promise<void> {
    this.officeHoursLabel = TEXTS.contact.officeHours;
    let text = '';
    try {
      const card = await this.content.readCard(OFFICE_HOURS_ARTICLES[this.tenant], 'plaintext');
      text = card?.text ?? '';
      this.extraConfiguration = card ? parseOfficeHours(text) : [];
    } catch (error) {
      this.extraConfiguration = [];
      this.store.dispatch([
        new AddLogStatement('EXCEPTION', `wrong syntax in officehours: ${describeError(error)}`),
        new AddLogStatement('EXCEPTION', `config: ${text}`),
      ]);
    }
  }

  /** The content service can only take hours away. What it says of today is shown during the usual ones. */
  isOfficeHours(hotline: Hotline): boolean {
    const now = new Date();
    const isUsualTime = this.isDefaultOfficHours(hotline);
    const today = formatDate(now, 'DD.MM.YYYY');
    const entries = isUsualTime ? (this.extraConfiguration?.filter(({ date }) => date === today) ?? []) : [];
    if (this.extraConfiguration) {
      this.officeHoursLabel = entries.find(({ text }) => text)?.text ?? TEXTS.contact.officeHours;
    }
    return isUsualTime && (entries.length === 0 || entries.some(entry => isStaffedOnSpecialDay(entry, now)));
  }

  isDefaultOfficHours(hotline: Hotline): boolean {
    return isStaffedAsUsual(hotline, new Date());
  }

  /** Questions about the app have a number for each platform. */
  async getPhoneNumber(): Promise<string> {
    const { phoneNumberAndroid, phoneNumberBrowser, phoneNumberInsurance, phoneNumberIos } = TEXTS.contact;
    if (!this.store.selectSnapshot(SessionState.isTechnicalSupportTopicSelected)) {
      return phoneNumberInsurance;
    }
    if (this.store.selectSnapshot(SessionState.isBrowser)) {
      return phoneNumberBrowser;
    }
    if (await this.deviceInfo.isAndroid()) {
      return phoneNumberAndroid;
    }
    return (await this.deviceInfo.isIos()) ? phoneNumberIos : 'unbekannt';
  }

  async fillContactComponentTexts(card: ContactTexts): Promise<ContactTexts> {
    return { ...card, phoneNumber: await this.getPhoneNumber() };
  }

  /** The card with what holds at this minute. */
  updateOfficeHoursDependentTexts(card: ContactTexts, hotline: Hotline): ContactTexts {
    const firstLine = this.isOfficeHours(hotline) ? card.phoneNumber : TEXTS.contact.notReachable;
    return { ...card, text: `${firstLine}<br/>${this.officeHoursLabel}` };
  }

  /** For the present hour. It ends in a blank: a name follows. */
  getWelcomeMessage(): string {
    const { welcome1Evening, welcome1Morning, welcome1Day } = TEXTS.contact;
    const hour = new Date().getHours();
    if (hour < 1 || hour >= 18) {
      return welcome1Evening;
    }
    return hour >= 5 && hour < 11 ? welcome1Morning : welcome1Day;
  }

  /** The same for a page that stays open: it follows the clock until the page is gone. */
  followWelcomeMessage(): Signal<string> {
    return toSignal(timer(MINUTE, MINUTE).pipe(map(() => this.getWelcomeMessage())), { initialValue: this.getWelcomeMessage() });
  }
}
