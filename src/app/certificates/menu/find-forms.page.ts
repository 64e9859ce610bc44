/*
 * Offers links to forms, chosen by the types of tariff found in the user's contracts. The groups
 * of entries are built once, when the module loads, and the page joins those that apply. If none
 * applies, the list is empty and an info box takes its place, while the link to the homepage is
 * there in either case. The same three flags that choose the groups also go into the tracking of
 * that link.
 */
import { ChangeDetectionStrategy, Component, inject } from '@angular/core';
import { Store } from '@ngxs/store';
import { TEXTS } from '../../core/texts/text-table';
import { UserState } from '../../core/user-state/user.state';
import { ButtonRowContainerComponent } from '../../ui/buttons/button-row-container.component';
import { LinkComponent } from '../../ui/buttons/link.component';
import { InfoBoxComponent } from '../../ui/info/info-box.component';
import { FormInputRowContainerComponent } from '../../ui/layout/form-input-row-container.component';
import { NewSmallTextComponent } from '../../ui/text-blocks/new-small-text.component';
import { MenuEntry, MenuFrameComponent } from './menu-frame.component';
import { MenuPage } from './menu-page';

/**
 * Has to stand above the groups of entries, as createEntry reads it while the module loads.
 */
const texts = TEXTS.findForms;

/**
 * The keys of texts that have a partner ending in "Link". "primaryApplicationCare" qualifies
 * through "primaryApplicationCareLink"; a text without a link is refused by the compiler.
 */
type FormName = {
  /**
   * Keys without a partner become never, which vanishes from the union when the type is indexed
   * below.
   */
  [Key in keyof typeof texts]: `${Key}Link` extends keyof typeof texts ? Key : never;
}[keyof typeof texts];

const CARE = [
  createEntry('primaryApplicationCare', 'ErstantragPflegeeinstufung', 'Checkliste'),
  createEntry('moreApplicationsCare', 'WeitereFormularePflege', 'Formular'),
];
const DAILY_ALLOWANCE = [
  createEntry('primaryReportIncapacity', 'ErstmeldungArbeitsunfaehigkeit', 'Formular'),
  createEntry('moreApplicationsIncapacity', 'WeitereFormulareKrankentagegeld', 'Checkliste'),
];
const FULL_COVERAGE = [
  createEntry('applicationOutpatientPsychotherapy', 'AntragAmbulantePsychotherapie', 'Formular'),
  createEntry('applicationStationaryPsychotherapy', 'AntragStationaerePsychotherapie', 'Formular'),
  createEntry('formApplicationFollowUpTreatment', 'AntragRehabilitation', 'Formular'),
];

/** The names of the rows follow those of their texts: "itemMoreApplicationsCare" shows "moreApplicationsCare". */
function createEntry(name: FormName, trackedAs: string, iconText: string): MenuEntry {
  // FormName makes sure that both the label and the link exist for the name.
  return {
    itemId: `item${name.charAt(0).toUpperCase()}${name.slice(1)}`,
    label: texts[name],
    icon: 'file-text-duotone',
    iconText,
    trackedAs,
    link: texts[`${name}Link`],
  };
}

/** Leads to the forms on the insurer's website that go with the user's tariffs. */
@Component({
  selector: 'app-find-forms',
  imports: [
    ButtonRowContainerComponent,
    FormInputRowContainerComponent,
    InfoBoxComponent,
    LinkComponent,
    MenuFrameComponent,
    NewSmallTextComponent,
  ],
  template: `
    <app-menu-frame
      titleId="titleFindFormsPageId"
      contentId="findFormsPageId"
      [title]="texts.pageTitle"
      [question]="texts.issue"
      [entries]="entries"
      (chosen)="open($event)"
      (backClicked)="backButtonClicked()"
    >
      @if (entries.length === 0) {
        <app-info-box type="noIcon" onDarkGround hasBorder [title]="texts.pageHintTitle" [text]="texts.pageHintText" />
      }
      <app-button-row-container indented>
        <app-link
          id="abortButtonId"
          emphasized
          [prefix]="texts.linkHomepagePraefix"
          [label]="texts.linkHomepage"
          (onClickEvent)="gotoHomepage()"
        />
      </app-button-row-container>
      <app-form-input-row-container indented>
        <app-new-small-text emphasize [text]="texts.hint" />
        <app-new-small-text [text]="texts.hintText" />
      </app-form-input-row-container>
    </app-menu-frame>
  `,
  styles: `
    app-new-small-text {
      align-self: stretch;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class FindFormsPage extends MenuPage {
  static readonly COMPONENT_NAME = 'FindFormsPage';

  private readonly store = inject(Store);

  protected readonly pageName = FindFormsPage.COMPONENT_NAME;
  protected readonly texts = texts;
  /**
   * Read once from the store. It has to stay below store and above the flags, since each
   * initializer uses what comes before it.
   */
  private readonly tariffTypes = this.getTariffTypes();
  private readonly hasPflege = this.tariffTypes.has('PV');
  private readonly hasKT = this.tariffTypes.has('KT');
  private readonly hasFull = this.tariffTypes.has('VV');
  /**
   * The order of the groups is fixed. A user with PV and VV but without KT gets two entries for
   * care and three for full coverage, five in all.
   */
  protected readonly entries = [
    ...(this.hasPflege ? CARE : []),
    ...(this.hasKT ? DAILY_ALLOWANCE : []),
    ...(this.hasFull ? FULL_COVERAGE : []),
  ];

  /** Also of contracts that have ended: a form may still be due. */
  private getTariffTypes(): Set<string | undefined> {
    // A missing list counts as empty at each level, so without loaded contracts the set is empty
    // and no group is shown.
    const parties = (this.store.selectSnapshot(UserState.allHealthContractsData) ?? []).flatMap(
      ({ insuredParties }) => insuredParties ?? [],
    );
    // Several tariffs of one type collapse into a single value, so no group can appear twice.
    return new Set(parties.flatMap(({ tariffList }) => tariffList ?? []).map(({ type }) => type));
  }

  protected gotoHomepage(): void {
    // The flags are joined without a separator: with PV and VV but no KT this is
    // "FindFormsPage.Website.truefalsetrue". Their order is part of the tracked name.
    this.webtrekk.trackAction(`${this.pageName}.Website.${this.hasPflege}${this.hasKT}${this.hasFull}`);
    // void marks that the result is not waited for; nothing here depends on it.
    void this.urlOpener.openInExternalBrowser(this.texts.linkHomepageLink);
  }
}
