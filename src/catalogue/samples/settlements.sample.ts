/*
 * Shows settlement letters in several sizes, for two brands and in both the phone and the browser
 * layout. The documents are built once when the module loads; the component adds to each sample
 * the injector that decides its brand, and an outlet creates the documents component from both.
 * The browser example appears after the first rendering, once the store holds the desktop state,
 * and so leaves the earlier ones as they are.
 */
import { NgComponentOutlet } from '@angular/common';
import { ChangeDetectionStrategy, Component, Injector, afterNextRender, inject, signal } from '@angular/core';
import { IonContent } from '@ionic/angular/ion-content';
import { Store } from '@ngxs/store';
import { DocumentMetaData, SettlementInvoice } from '../../app/backend/documents/document.model';
import { HELTRAVA_CONFIG, levelConfig } from '../../app/core/config/level-config';
import { SetIsDesktop } from '../../app/core/session-state/session.actions';
import { DocumentsComponent } from '../../app/postbox/settlement/documents.component';
import { DocumentViewBean } from '../../app/postbox/views/view-beans.model';

const INVOICES: Partial<SettlementInvoice>[] = [
  { rechnungsdatum: '17.02.2026', behandler: 'Dr. med. Anke Seifert', rechnungsbetrag: 1120, erstattungsbetrag: 896 },
  { rechnungsdatum: '20.02.2026', behandler: 'Dr. Jan Brandt', rechnungsbetrag: 248.6, erstattungsbetrag: 248.6 },
  { rechnungsdatum: '24.02.2026', behandler: 'Labor Nordlicht', rechnungsbetrag: 61.2, erstattungsbetrag: 61.2 },
];
const LONG_NAME = 'Gemeinschaftspraxis für Orthopädie und Unfallchirurgie Prof. Dr. Dr. Hohenstein und Partner';

/**
 * Has to be declared above SAMPLES, whose initializer already calls letter and would otherwise hit
 * an uninitialized variable.
 */
let count = 0;

/**
 * hasRemarks marks all invoices of the settlement alike. The cast lets incomplete invoices
 * through, which the sample with {} relies on.
 */
function settlement(invoices: Partial<SettlementInvoice>[], hasRemarks = false): DocumentViewBean {
  const rechnungen = invoices.map(invoice => ({ ...invoice, umfasstNichtErstattungsfaehigePositionen: hasRemarks }) as SettlementInvoice);
  // A missing amount counts as 0, so {} yields totals of 0 and not NaN. The three INVOICES give
  // 1120 + 248.6 + 61.2 = 1429.8 billed and 896 + 248.6 + 61.2 = 1205.8 refunded.
  const sum = (field: 'rechnungsbetrag' | 'erstattungsbetrag') => rechnungen.reduce((total, invoice) => total + (invoice[field] ?? 0), 0);
  return letter('Ihre Leistungsabrechnung', {
    summeAbrechnung: sum('rechnungsbetrag'),
    summeErstattungsbetraege: sum('erstattungsbetrag'),
    rechnungen,
  });
}

/**
 * Without the second argument abrechnungsdaten is undefined, which makes it a plain letter and not
 * a settlement.
 */
function letter(betreff: string, abrechnungsdaten?: DocumentMetaData['abrechnungsdaten']): DocumentViewBean {
  // Counting up first makes the ids start at D1. They run through all samples: the two documents
  // of the third sample are D3 and D4.
  const metaData = { documentid: `D${++count}`, betreff, versanddatum: '11.03.2026-10:15', ordnungsbegriff: '4711', gelesen: true };
  return { metaData: { ...metaData, versandzeit: '10:15', vnr: '412307856', abrechnungsdaten }, fileName: `${betreff}.pdf` };
}

/**
 * Array(15).fill repeats one and the same invoice object; settlement copies each entry before it
 * adds the flag, so the shared constant stays unchanged.
 */
const SAMPLES: { name: string; documents: DocumentViewBean[]; isOstrela?: boolean }[] = [
  { name: 'Three invoices, some items are not refunded', documents: [settlement(INVOICES, true)] },
  { name: 'One invoice, with a long name', documents: [settlement([{ ...INVOICES[0], behandler: LONG_NAME }])] },
  { name: 'An invoice of which little is known, and fifteen', documents: [settlement([{}]), settlement(Array(15).fill(INVOICES[1]))] },
  { name: 'Not a settlement', documents: [letter('Wir brauchen noch Angaben zu Ihrer Behandlung')] },
  { name: 'The sister brand', documents: [settlement(INVOICES), settlement(INVOICES.slice(1))], isOstrela: true },
];

@Component({
  selector: 'app-settlements-sample',
  imports: [IonContent, NgComponentOutlet],
  template: `
    <ion-content>
      <h1 class="globalFontMedium_26">Settlements</h1>
      @for (sample of samples; track sample.name) {
        <h2 class="globalFontMedium_20">{{ sample.name }}</h2>
        <ng-container *ngComponentOutlet="component; inputs: { documents: sample.documents }; injector: sample.injector" />
      }
      @if (isDesktop()) {
        <h2 class="globalFontMedium_20">In a browser</h2>
        <ng-container *ngComponentOutlet="component; inputs: { documents: samples[0]?.documents }" />
      }
    </ion-content>
  `,
  styles: `
    h1,
    h2 {
      margin: 32px 16px 0;
    }
  `,
  changeDetection: ChangeDetectionStrategy.OnPush,
})
export class SettlementsSample {
  private readonly injector = inject(Injector);

  protected readonly component = DocumentsComponent;
  /**
   * Reads this.injector, also inside createOstrela, so that field must be initialized above this
   * one.
   */
  protected readonly samples = SAMPLES.map(sample => ({ ...sample, injector: sample.isOstrela ? this.createOstrela() : this.injector }));
  /** Each settlement finds out once, when it is drawn for the first time, where it is. */
  protected readonly isDesktop = signal(false);

  constructor() {
    const store = inject(Store);
    afterNextRender(() => {
      // Comes before the signal, because the signal makes the template create the last example,
      // which has to find the desktop state set.
      store.dispatch(new SetIsDesktop(true));
      this.isDesktop.set(true);
    });
  }

  private createOstrela(): Injector {
    const useValue = { ...levelConfig, tenant: 'OSTRELA' };
    // Overrides the configuration alone; the store and all other services still come from the
    // parent and are shared with the other samples.
    return Injector.create({ parent: this.injector, providers: [{ provide: HELTRAVA_CONFIG, useValue }] });
  }
}
