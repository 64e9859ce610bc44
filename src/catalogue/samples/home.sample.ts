/*
 * Shows the home page's postbox card in nine states at once, then the account deletion hint and
 * the news slider with four, two and one items. The card and the hint are created dynamically,
 * each with an injector of its own that answers for Store with fixed values. A list entry is
 * turned into selector/value pairs, those into an injector, and the template passes that injector
 * to the outlet.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Injector, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { AccountDeletionHintComponent } from '../../app/account/deletion/account-deletion-hint.component';
import { CmsTeasableItem } from '../../app/backend/content/content.model';
import { AppState } from '../../app/core/app-state/app.state';
import { formatDate } from '../../app/core/common/dates';
import { UserState } from '../../app/core/user-state/user.state';
import { PostboxInfoComponent } from '../../app/home/postbox-info/postbox-info.component';
import { NewsSliderComponent } from '../../app/home/news/news-slider.component';
import { DocumentsState } from '../../app/postbox/lists/documents.state';
import { ListProgress, postboxProgress } from '../../app/postbox/lists/list-progress';
import { TimelineViewModelState } from '../../app/postbox/entries/timeline-view-model.state';

/**
 * The name is the heading and also the track key, so it has to be unique. Leaving out inputs does
 * more than skip the card's inputs: it also makes authLevel2 false.
 */
interface Postbox {
  name: string;
  inputs?: { postboxActivated?: boolean; postboxActivatable?: boolean };
  /** Questions, other changes, letters */
  unread?: [number, number, number];
  hasDocuments?: boolean;
  progress?: ListProgress;
}

const mayActivate = { postboxActivatable: true, postboxActivated: false };
const activated = { postboxActivatable: true, postboxActivated: true };

const POSTBOXES: Postbox[] = [
  { name: 'The lists are being read', inputs: activated, progress: 'loading' },
  { name: 'The lists could not be read', inputs: activated, progress: 'failed' },
  { name: 'Nothing new', inputs: activated, hasDocuments: true },
  { name: 'Two letters and a question', inputs: activated, hasDocuments: true, unread: [1, 0, 2] },
  { name: 'One thing of each kind', inputs: activated, hasDocuments: true, unread: [1, 1, 1] },
  { name: 'Many', inputs: activated, hasDocuments: true, unread: [12, 104, 38] },
  { name: 'The electronic postbox is not used', inputs: mayActivate },
  { name: 'No longer used: there are letters from earlier', inputs: mayActivate, hasDocuments: true, unread: [0, 1, 3] },
  { name: 'Not activated yet: submissions only', unread: [0, 2, 0] },
];

/**
 * The index becomes the id and the last digit of the date: id 2 gives '2026-03-12'. That works for
 * up to ten items. An item without a photo gets an empty picture list instead of an address with
 * no file name.
 */
const NEWS: CmsTeasableItem[] = [
  ['Vorsorge', 'KidWithRedJacket', 'Raus ins Freie: Was Bewegung im Frühling bewirkt'],
  ['Reise', 'GirlOnMountain', 'Gut versichert in den Bergen unterwegs'],
  ['Zähne', '', 'Professionelle Zahnreinigung: Was übernimmt Ihre Zusatzversicherung?'],
  ['Familie', 'DadAndSon', 'Wenn das Kind krank ist: So hilft Ihr Schutz'],
].map(([tag = '', photo, title], id) => {
  const data = { uri: `/assets/pictures/valdoria/photos/${photo}.svg` };
  const pictures = photo ? [{ name: 'Preview', title: tag, alt: '', data }] : [];
  return { id, type: 'CMArticle', title, modificationDate: `2026-03-1${id}`, pictures };
});

/**
 * Counts in blocks of 24 hours from now: inDays(12) adds 1,036,800,000 milliseconds.
 */
const inDays = (days: number) => formatDate(new Date(Date.now() + days * 24 * 60 * 60 * 1000), 'DD.MM.YYYY');

@Component({
  selector: 'app-home-sample',
  imports: [IonContent, NewsSliderComponent, NgComponentOutlet],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Home page</h1>
      @for (postbox of postboxes; track postbox.name) {
        <h2 class="globalFontRegular_14">{{ postbox.name }}</h2>
        <div class="column">
          <ng-container *ngComponentOutlet="card; inputs: postbox.inputs; injector: postbox.injector" />
        </div>
      }
      <h2 class="globalFontRegular_14">The account will be deleted</h2>
      <div class="column">
        <ng-container *ngComponentOutlet="deletionHint; inputs: { webtrekkCaller: '' }; injector: withDeletion" />
      </div>
      @for (count of [4, 2, 1]; track count) {
        <app-news-slider label="Heltrava News" [newsData]="news.slice(0, count)" />
      }
    </ion-content>
  `,
  styles: `
    h1 {
      margin: 16px;
    }
    h2,
    .column {
      max-width: var(--app-width-component);
      margin: 0 auto;
      padding: 16px 16px 8px;
    }
    .column {
      padding: 0 16px 16px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class HomeSample {
  /**
   * Must stay above postboxes and withDeletion: their initialisers call createInjector, which
   * reads this field, and fields are set from top to bottom.
   */
  private readonly injector = inject(Injector);

  protected readonly card = PostboxInfoComponent;
  protected readonly deletionHint = AccountDeletionHintComponent;
  protected readonly news = NEWS;
  /**
   * Injectors are made once here and not in the template, because the outlet creates its component
   * anew whenever it receives a different injector.
   */
  protected readonly postboxes = POSTBOXES.map(postbox => ({ ...postbox, injector: this.createInjector(valuesFor(postbox)) }));
  /**
   * Date and day count are given separately and nothing derives one from the other, so both must
   * say 12.
   */
  protected readonly withDeletion = this.createInjector([
    [UserState.dateOfAccountDeletion, inDays(12)],
    [UserState.daysUntilAccountDeletion, 12],
    [AppState.hiddenHints, []],
  ]);

  /** Several states of the one store, side by side. */
  private createInjector(values: [selector: unknown, value: unknown][]): Injector {
    // Looks selectors up by identity, so the very same reference the component uses must be
    // listed. One that isn't listed yields undefined.
    const known = new Map(values);
    const select = (selector: unknown) => known.get(selector);
    // Offers just the two reading methods, and the signals never change. A component that needs
    // another Store method, such as dispatch, can't be shown this way until it is added here.
    const store = { selectSignal: (selector: unknown) => signal(select(selector)), selectSnapshot: select };
    // Replaces only Store; other requests go on to the parent. A service that the parent provides
    // is also built there, with the parent's Store.
    return Injector.create({ parent: this.injector, providers: [{ provide: Store, useValue: store }] });
  }
}

/**
 * Fills the gaps of an entry with defaults: nothing unread, no documents, lists already read. The
 * unread counts are passed on with their sum as a fourth number, so [12, 104, 38] becomes [12,
 * 104, 38, 154]. Having documents is expressed by a list with one empty object, enough for a check
 * of its length but not for reading a document's fields.
 */
function valuesFor({ inputs, unread = [0, 0, 0], hasDocuments, progress = 'read' }: Postbox): [unknown, unknown][] {
  return [
    [UserState.authLevel2, inputs !== undefined],
    [UserState.dateOfAccountDeletion, null],
    [DocumentsState.documents, hasDocuments ? [{}] : []],
    [TimelineViewModelState.getNumberOfErrorsAndUnreadDocuments, [...unread, unread.reduce((sum, count) => sum + count)]],
    [postboxProgress, progress],
  ];
}
