// @ts-check
import { Paper } from './paper.mjs';

/** @type {[heading: string, ...paragraphs: string[]][]} */
const SECTIONS = [
  [
    'Was ist versichert?',
    'Wir erstatten die Kosten für medizinisch notwendige Behandlungen wegen Krankheit oder Unfall, soweit sie zu diesem Tarif gehören. Welche Leistungen Sie vereinbart haben und bis zu welcher Höhe wir sie erstatten, steht in Ihrem Versicherungsschein.',
    'Dazu können ambulante Behandlungen, Behandlungen beim Zahnarzt, Aufenthalte im Krankenhaus, Arznei- und Hilfsmittel sowie Vorsorgeuntersuchungen gehören.',
  ],
  [
    'Wen können Sie aufsuchen?',
    'Sie haben die freie Wahl unter allen niedergelassenen Ärztinnen und Ärzten, Zahnärztinnen und Zahnärzten. Auch das Krankenhaus können Sie frei wählen. Vor der Behandlung in einer Klinik, die auch Kuren anbietet, holen Sie bitte unsere schriftliche Zusage ein.',
  ],
  [
    'Selbstbeteiligung',
    'Haben Sie eine Selbstbeteiligung vereinbart, ziehen wir sie in jedem Kalenderjahr einmal von der Erstattung ab. Maßgeblich ist das Jahr, in dem die Behandlung stattgefunden hat.',
  ],
  [
    'Schutz auf Reisen',
    'Ihr Schutz gilt in ganz Europa. Außerhalb Europas gilt er für vorübergehende Aufenthalte. Planen Sie eine längere Reise, sprechen Sie bitte vorher mit uns.',
  ],
  [
    'So erhalten Sie Ihr Geld',
    'Senden Sie uns Ihre Rechnungen mit der Heltrava, als PDF oder per Post. Auf der Rechnung müssen der Name der behandelten Person, die Diagnose, die einzelnen Leistungen und das Datum der Behandlung stehen.',
    'Bei Zahnersatz, Hilfsmitteln ab 1.000 Euro und einer geplanten Psychotherapie senden Sie uns bitte vorher einen Kostenplan. So wissen Sie, womit Sie rechnen können.',
  ],
  [
    'Was ist nicht versichert?',
    'Nicht erstattet werden Behandlungen, die medizinisch nicht notwendig sind, zum Beispiel rein kosmetische Eingriffe. Auch für Krankheiten und Unfälle, die vorsätzlich herbeigeführt wurden, zahlen wir nicht.',
  ],
  [
    'Ihre Pflichten',
    'Beantworten Sie unsere Fragen zu einer Behandlung bitte vollständig. Schließen Sie bei einem anderen Unternehmen eine weitere Krankenversicherung ab, teilen Sie uns das bitte gleich mit.',
  ],
  [
    'Beitrag',
    'Der Beitrag richtet sich nach Ihrem Tarif, Ihrem Alter bei Beginn und Ihrer Gesundheit bei Abschluss des Vertrags. Wir prüfen jedes Jahr, ob er noch zu den Kosten passt. Ändert er sich, informieren wir Sie rechtzeitig.',
  ],
  [
    'Gut zu wissen',
    'Diese Beschreibung fasst den Tarif zusammen. Rechtlich verbindlich sind Ihr Versicherungsschein und die Allgemeinen Versicherungsbedingungen.',
  ],
];

/**
 * A published document about a tariff. Whatever file is asked for, its name is only printed.
 * @param {string} name @returns {Promise<Buffer>}
 */
export async function tariffPdf(name) {
  // The ending goes first, in upper or lower case, then each run of underscores and hyphens
  // becomes one space: "Zahn_Plus--2.PDF" turns into "Zahn Plus 2". A name that has nothing left
  // after trimming, such as ".pdf" or "___.pdf", gives an empty string, and the fallback title
  // steps in.
  const title =
    name
      .replace(/\.pdf$/i, '')
      .replace(/[_-]+/g, ' ')
      .trim() || 'Tarifbeschreibung';
  const paper = await Paper.create(title);
  // This small grey line is the same for every document and names its kind above the title. With
  // the fallback title the same word therefore stands twice, once small and once large.
  paper.write('Tarifbeschreibung', { size: 10, grey: true, after: 2 });
  paper.write(title, { bold: true, size: 20, after: 18 });
  // The first string of a section is its heading and the rest are its paragraphs, however many
  // there are. Sections are printed in the order of the list, so a new one goes where it should be
  // read.
  for (const [heading, ...paragraphs] of SECTIONS) {
    // This has to come before the heading is written, because the heading must already land on the
    // page where its text can follow.
    paper.keepTogether(70); // a heading never stands alone at the end of a page
    paper.write(heading, { bold: true, size: 12.5, after: 3 });
    for (const paragraph of paragraphs) paper.write(paragraph, { after: 7 });
    // An empty text in a small size adds to the space after the last paragraph, so that sections
    // stand further apart than the paragraphs within them.
    paper.write('', { size: 5 });
  }
  return paper.save();
}
