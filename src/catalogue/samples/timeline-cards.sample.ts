/*
 * Renders a catalogue page that lays out many variants of the timeline card under group headings,
 * with the loading cards at the end. The groups are built once at module level and handed
 * unchanged to the template, which draws one entry component for each. What a card emits goes into
 * a single signal, and the status line at the top shows it, so a click can be seen to arrive
 * without any real page or sending behind it.
 */
import { ChangeDetectionStrategy, Component, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { CARD_GAP } from '../../app/postbox/entries/card-gap';
import { CardPlaceholdersComponent } from '../../app/timeline/cards/card-placeholders.component';
import { TimelineEntryComponent } from '../../app/timeline/cards/timeline-entry.component';
import { SETTLEMENT, letterEntry, serviceRequestEntry, submissionEntry, waitingEntry } from '../../testing/timeline-entries';

/**
 * Given as `labels` to a single submission below, so that a card with a label can be compared with
 * the cards that have none.
 */
const ADVISER = [{ labelId: '1', labelText: 'VBEinreichung_Mara Albrecht' }];

/**
 * The order here is the order on the screen. Letters mark the unread state with `gelesen: false`,
 * submissions and requests with `read: false`. The letter titles run from two words to a whole
 * sentence, which shows how a card copes with a title that doesn't fit on one line. The status
 * `IN_SOME_UNKNOWN_STATE` is cast to `RECEIVED` only to get past the type check; at run time the
 * card receives the unknown text.
 */
const GROUPS = [
  {
    title: 'Letters',
    entries: [
      letterEntry('Ihre Leistungsabrechnung', { gelesen: false }),
      letterEntry('Bescheinigung Finanzamt'),
      letterEntry('Ihre BEG Bescheinigung'),
      letterEntry('Versicherungsbescheinigung'),
      letterEntry('Versicherungsbescheinigung für Ihren Aufenthalt in Neuseeland', { gelesen: false }),
      letterEntry('Ihr Versicherungsschein'),
      letterEntry('Änderung der Leistungen in der Krankheitskostenvollversicherung zum 01.01.2027 für Sie und Ihre Familie'),
    ],
  },
  {
    title: 'On their way',
    entries: [waitingEntry('TRANSMISSION_FAILED'), waitingEntry('TRANSMISSION_FAILED', 11), waitingEntry('IN_TRANSMISSION')],
  },
  {
    title: 'Sent documents',
    entries: [
      submissionEntry('IM_FAILED', { read: false }),
      submissionEntry('FINISHED_IM_PARTLY_SUCCESSFUL'),
      submissionEntry('RECEIVED', { read: false }),
      submissionEntry('RECEIVED', { userIntervention: 'CANCELLED' }),
      submissionEntry('INBOUND_FAILED', { userIntervention: 'ACCEPTED' }),
      submissionEntry('FINISHED_IM_SUCCESSFUL'),
      submissionEntry('FINISHED_SETTLEMENT_SUCCESSFUL', { claimIds: [SETTLEMENT.ordnungsbegriff] }),
      submissionEntry('IM_SUCCESSFUL', { labels: ADVISER }),
      submissionEntry('IN_SOME_UNKNOWN_STATE' as 'RECEIVED'),
    ],
  },
  {
    title: 'Requests',
    entries: [
      serviceRequestEntry('14', 'RECEIVED'),
      serviceRequestEntry('15', 'BACKOFFICE'),
      serviceRequestEntry('16', 'FINISHED', { read: false }),
      serviceRequestEntry('18', 'FINISHED'),
      serviceRequestEntry('20', 'BACKOFFICE'),
      serviceRequestEntry('999', 'RECEIVED'),
      serviceRequestEntry('20001', 'FINISHED', { read: false }),
      serviceRequestEntry('20002', 'BACKOFFICE'),
      serviceRequestEntry('12345', 'FINISHED'),
    ],
  },
];

/**
 * Both loops track by `$index`, which is enough because the lists never change, and it makes no
 * demand that entry ids differ. Details and sending again write to the same signal, so the status
 * line tells only of the latest click: after details and then the button of one card, it reads
 * "Send again: " with that card's id.
 */
@Component({
  selector: 'app-timeline-cards-sample',
  imports: [CardPlaceholdersComponent, IonContent, TimelineEntryComponent],
  template: `
    <ion-content>
      <div class="samples">
        <h1 class="globalFontMedium_26">Cards of the timeline</h1>
        <p role="status" class="globalFontRegular_14">{{ event() || 'Nothing clicked yet' }}</p>
        @for (group of groups; track $index) {
          <h2 class="globalFontBold_16">{{ group.title }}</h2>
          @for (entry of group.entries; track $index) {
            <app-timeline-entry
              [style.margin-bottom.px]="gap"
              [timelineEntry]="entry"
              (showDetailsEvent)="event.set('Details of ' + $event.entryId)"
              (buttonEvent)="event.set('Send again: ' + $event.entryId)"
            />
          }
        }
        <h2 class="globalFontBold_16">While they are being read</h2>
        <app-card-placeholders />
      </div>
    </ion-content>
  `,
  styles: `
    .samples {
      padding: var(--app-space-16);
    }
    h1 {
      margin: 0;
    }
    h2 {
      margin: var(--app-space-24) 0 12px;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class TimelineCardsSample {
  /**
   * Held by the module, so a second instance of the page would show the very same entry objects.
   */
  protected readonly groups = GROUPS;
  /**
   * Bound as a pixel margin below each entry; the spacing here follows the constant of the postbox
   * instead of a number of its own.
   */
  protected readonly gap = CARD_GAP;
  /**
   * Empty until the first click, which the template turns into "Nothing clicked yet". Being a
   * signal, it redraws the page in spite of `OnPush`.
   */
  protected readonly event = signal('');
}
