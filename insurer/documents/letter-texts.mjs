// @ts-check

/** @typedef {'settlement' | 'policy' | 'premium-adjustment' | 'certificate' | 'letter'} LetterKind */

/**
 * What a letter says when nobody has written it.
 * @typedef {object} LetterText
 * @property {(letter: import('./letter.mjs').Letter) => string[]} before
 * @property {[item: string, amount: string]} columns
 * @property {string} total
 * @property {(letter: import('./letter.mjs').Letter) => string[]} after
 */

/** @type {Record<LetterKind, LetterText>} */
export const LETTER_TEXTS = {
  settlement: {
    // Begins in lower case, as every opening here does, because it continues the salutation, which
    // ends with a comma.
    before: () => ['vielen Dank für Ihre Unterlagen. Wir haben sie geprüft und rechnen sie wie folgt ab:'],
    columns: ['Rechnung', 'Erstattung'],
    total: 'Erstattungsbetrag',
    // A letter without a total counts as 0 and gets the sentence about the deductible, while 31.5
    // announces a transfer. letterPdf leaves these paragraphs out when the letter brings its own
    // lines.
    after: ({ total = 0 }) => [
      total > 0
        ? 'Den Betrag überweisen wir in den nächsten Tagen auf das Konto, das Sie uns genannt haben.'
        : 'Aus dieser Abrechnung ergibt sich keine Auszahlung. Ihre Rechnungen haben wir auf Ihre Selbstbeteiligung angerechnet.',
      'Anmerkungen: Weicht die Erstattung von einer Rechnung ab, liegt das an Ihrer Selbstbeteiligung, am Erstattungssatz Ihres Tarifs oder an Leistungen, die nicht versichert sind.',
      'Haben Sie Fragen zu dieser Abrechnung? Dann rufen Sie uns gerne an.',
    ],
  },
  policy: {
    // The colon leads into the table, which letterPdf prints right after the last paragraph
    // returned here.
    before: ({ contractNumber }) => [
      `mit diesem Schreiben erhalten Sie Ihren Versicherungsschein zum Vertrag ${contractNumber}. Er ersetzt alle früheren Fassungen. Ihr Schutz umfasst:`,
    ],
    columns: ['Tarif', 'Monatsbeitrag'],
    total: 'Monatsbeitrag gesamt',
    // Each string becomes a paragraph of its own, with a gap below. Paper wraps it to the width of
    // the page and turns line breaks inside it into spaces.
    after: () => [
      'Welche Leistungen zu einem Tarif gehören, lesen Sie in der Tarifbeschreibung. Sie finden sie auch in der Heltrava im Bereich „Vertrag“.',
      'Bitte prüfen Sie, ob alle Angaben stimmen. Weicht etwas von Ihrem Antrag ab, sagen Sie uns bitte innerhalb eines Monats Bescheid.',
      'Bewahren Sie dieses Dokument gut auf. Sie benötigen es zum Beispiel für Ihren Arbeitgeber.',
    ],
  },
  'premium-adjustment': {
    // The sentence with the colon is a separate, last entry so that it stands directly above the
    // new premiums.
    before: () => [
      'medizinische Behandlungen werden besser, aber auch teurer. Damit wir unsere Leistungen dauerhaft erbringen können, müssen wir Ihren Beitrag anpassen. Ein unabhängiger Treuhänder hat die Änderung geprüft und ihr zugestimmt.',
      'Diese Monatsbeiträge gelten künftig für Sie:',
    ],
    columns: ['Tarif', 'Neuer Monatsbeitrag'],
    total: 'Neuer Monatsbeitrag gesamt',
    // No amount is named here, since the rows and the total above already show them. The two
    // months are plain wording and are not worked out from the date of the letter.
    after: () => [
      'Sie müssen nichts tun. Buchen wir den Beitrag von Ihrem Konto ab, passen wir den Betrag automatisch an. Einen Dauerauftrag ändern Sie bitte selbst.',
      'Möchten Sie Ihren Beitrag senken? Sie können zum Beispiel die Selbstbeteiligung ändern oder in einen anderen Tarif wechseln. Außerdem können Sie Ihren Vertrag innerhalb von zwei Monaten nach Erhalt dieses Schreibens kündigen. Wir beraten Sie gerne, was für Sie am besten ist.',
    ],
  },
  certificate: {
    // Takes the same name as the address field and the salutation, so the three agree. Without
    // items and a total, the closing text follows this sentence directly and the column titles
    // stay unused.
    before: ({ recipient, contractNumber }) => [
      `hiermit bestätigen wir, dass ${recipient.name} bei der Valdoria Deutschland Krankenversicherung unter der Vertragsnummer ${contractNumber} versichert ist.`,
    ],
    columns: ['Versicherung', 'Beitrag'],
    total: 'Beitrag gesamt',
    after: () => ['Diese Bescheinigung wurde maschinell erstellt und ist ohne Unterschrift gültig.'],
  },
  letter: {
    // letterPdf also falls back to this entry for a kind it does not find, so the wording has to
    // suit any subject.
    before: () => ['vielen Dank für Ihre Nachricht. Wir haben Ihr Anliegen bearbeitet.'],
    columns: ['Posten', 'Betrag'],
    total: 'Summe',
    // Own lines replace this paragraph as well as the opening, but the greeting and the insurer's
    // name still follow.
    after: () => ['Sie haben noch Fragen? Wir sind von Montag bis Freitag zwischen 8:00 und 19:00 Uhr gerne für Sie da.'],
  },
};
