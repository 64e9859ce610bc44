/** One invoice of a settlement; amounts are in euros. */
export interface SettlementInvoice {
  rechnungsnummer: string;
  /** As it is shown; may be empty. */
  rechnungsdatum: string;
  /** Who treated the patient. */
  behandler?: string;
  rechnungsbetrag?: number;
  erstattungsbetrag?: number;
  umfasstNichtErstattungsfaehigePositionen: boolean;
}

export interface SettlementData {
  summeAbrechnung?: number;
  summeErstattungsbetraege?: number;
  rechnungen: SettlementInvoice[];
}

/** A letter that the insurer has put into the person's postbox. */
export interface DocumentMetaData {
  documentid: string;
  /** Its subject. The category follows from it. */
  betreff: string;
  /** "DD.MM.YYYY-HH:mm" */
  versanddatum: string;
  /** "HH:mm" */
  versandzeit: string;
  /** The claim of a submission, or the service request, that it answers; with or without leading zeros. */
  ordnungsbegriff: string;
  gelesen: boolean;
  /** The contract. */
  vnr: string;
  /** Only settlements have them. */
  abrechnungsdaten?: SettlementData;
}
