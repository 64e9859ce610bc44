// @ts-check
import { article } from './nodes.mjs';

/**
 * The wording depends on who looks after the contract: a broker, the insurer alone, or an adviser who works only for it.
 * @typedef {{ adviser: string, partner: string }} Channel
 * @type {Record<string, Channel>}
 */
const CHANNELS = {
  broker: { adviser: 'Versicherungsmakler', partner: '' },
  direct: { adviser: '', partner: '' },
  exclusive: { adviser: 'Vermögensberater', partner: '<li>Zelv, unser Partner für die Beratung</li>' },
};

/** @param {Channel} channel */
const fromWhom = ({ adviser }) => `der Valdoria${adviser && ` und meines ${adviser}s`}`;

/**
 * Four of the texts below end with this paragraph, each in all three channels, so a change here
 * reaches twelve articles. The two articles on "Widerrufsmöglichkeiten" in FIXED word the matter
 * for themselves and have to be changed separately. It must be defined above the place where the
 * variants are written, because the texts read it as soon as the module loads.
 */
const REVOCATION = `
  <p>Sie können Ihre Einwilligung jederzeit widerrufen, ohne Gründe zu nennen. Der Widerruf gilt ab dem Zeitpunkt, zu dem er bei uns ankommt. Ihr Versicherungsschutz ändert sich dadurch nicht.</p>`;

/** @type {Record<string, (channel: Channel) => { title: string, text: string }>} by the beginning of the path */
const BY_CHANNEL = {
  // Survey and advertising
  'consent-nps/consent-nps-teil1-': channel => ({
    title: 'Möchten Sie auf dem Laufenden bleiben?',
    text: `Ja, ich möchte Informationen, Angebote und Einladungen zu Kundenbefragungen ${fromWhom(channel)} per E-Mail erhalten.`,
  }),
  'consent-nps/consent-nps-teil2-': () => ({
    title: 'Wer gehört zur Valdoria?',
    text: 'Ihre Einwilligung ist freiwillig. Sie können sich auch ohne sie registrieren und alle Funktionen nutzen.',
  }),
  'consent-nps/valdoria-group-': companies,
  'consent-nps/consent-nps-': channel => ({
    title: 'Kundenbefragungen (frühere Fassung)',
    text: `
      <p>Ich bin damit einverstanden, dass ich Einladungen zu Befragungen über meine Zufriedenheit mit den Leistungen ${fromWhom(channel)} per E-Mail erhalte.</p>
      <p>Meine Antworten werden nur ausgewertet, um Produkte und Service zu verbessern.</p>
      ${REVOCATION}`,
  }),
  'consent-nps/consent-kee-nps-': channel => ({
    title: 'Informationen, Angebote und Kundenbefragungen',
    text: `
      <p>Ich möchte Informationen, Angebote und Einladungen zu Kundenbefragungen ${fromWhom(channel)} per E-Mail erhalten.</p>
      <p>Dafür verwenden wir Ihren Namen, Ihre E-Mail-Adresse und Angaben zu Ihren Verträgen. Gesundheitsdaten verwenden wir dafür nicht.${
        channel.adviser && ` Ihr ${channel.adviser} erhält Ihre Angaben ebenfalls, damit die Angebote zu Ihnen passen.`
      }</p>
      ${REVOCATION}`,
  }),

  // Contract documents by e-mail
  'consent-evk/consent-evk-teil1-': ({ adviser }) => ({
    title: 'Möchten Sie Vertragsdokumente per E-Mail erhalten?',
    text: `Ja, die Valdoria Deutschland Krankenversicherung${
      adviser && ` oder mein ${adviser}`
    } darf mir Dokumente zu meinen Verträgen per E-Mail senden.`,
  }),
  'consent-evk/consent-evk-teil2-': () => ({
    title: 'So schützen wir Ihre E-Mails',
    text: 'Ihre Einwilligung ist freiwillig.',
  }),
  'consent-evk/valdoria-group-': () => ({
    title: 'Sichere Kommunikation per E-Mail',
    text: `
      <p>Persönliche und medizinische Daten sind besonders geschützt. Deshalb senden wir Ihnen solche Dokumente nur verschlüsselt.</p>
      <p>Sie erhalten dann eine kurze Nachricht mit einem Link. Das Dokument öffnen Sie mit Ihrem persönlichen Kennwort.</p>
      <p>Allgemeine Informationen ohne persönliche Angaben senden wir unverschlüsselt.</p>`,
  }),
  'consent-evk/consent-evk-': () => ({
    title: 'Vertragsdokumente per E-Mail (frühere Fassung)',
    text: `
      <p>Ich bin damit einverstanden, dass mir die Valdoria Deutschland Krankenversicherung Dokumente zu meinen Verträgen per E-Mail statt per Briefpost sendet.</p>
      ${REVOCATION}`,
  }),
  'consent-evk/consent-kee-evk-': ({ adviser }) => ({
    title: 'Vertragsdokumente per E-Mail',
    text: `
      <p>Die Valdoria Deutschland Krankenversicherung darf mir Dokumente zu meinen Verträgen per E-Mail senden. Dazu gehören Versicherungsscheine, Nachträge, Bescheinigungen und Mitteilungen zum Beitrag.</p>
      <p>Dokumente mit persönlichen Daten senden wir verschlüsselt.${adviser && ` Ihr ${adviser} kann eine Kopie erhalten, um Sie zu beraten.`}</p>
      <p>Bitte teilen Sie uns eine neue E-Mail-Adresse immer gleich mit.</p>
      ${REVOCATION}`,
  }),
};

/** @param {Channel} channel */
function companies({ partner }) {
  // The partner is a complete list item or an empty text and goes into the list as it is.
  // Exclusive customers therefore see four entries, the other two channels three. Only the page
  // under consent-nps uses this list. The one under consent-evk with the same ending,
  // valdoria-group-, has its own text about encrypted mail. As a function declaration this can be
  // named in BY_CHANNEL, which stands above it.
  return {
    title: 'Diese Unternehmen gehören dazu',
    text: `
      <ul>
        <li>Valdoria Deutschland Krankenversicherung</li>
        <li>Valdoria Deutschland Lebensversicherung</li>
        <li>Valdoria Deutschland Versicherung</li>
        ${partner}
      </ul>
      <p>Sie dürfen Ihre Angaben nur so verwenden, wie es in Ihrer Einwilligung steht.</p>`,
  };
}

/** The statement that customers of a company scheme accept before they send their first invoice. */
const companyScheme = {
  title: 'Ihre Einwilligung in die Verarbeitung von Gesundheitsdaten',
  text: `
    <p>Ihr Arbeitgeber hat für Sie eine betriebliche Krankenversicherung abgeschlossen. Damit wir Ihre Rechnungen erstatten können, müssen wir Ihre Gesundheitsdaten verarbeiten. Dafür brauchen wir Ihre Einwilligung.</p>
    <h3>Darin willigen Sie ein</h3>
    <ul>
      <li>Wir verarbeiten die Gesundheitsdaten, die Sie uns senden, um Ihren Anspruch zu prüfen und zu erstatten.</li>
      <li>Haben wir Fragen zu einer Rechnung, dürfen wir uns an die Praxis oder Klinik wenden. Wir informieren Sie vorher. Sie können im Einzelfall widersprechen.</li>
      <li>Für uns tätige Dienstleister dürfen Ihre Daten verarbeiten, soweit es für die Abrechnung nötig ist.</li>
    </ul>
    <h3>Welche Daten wir wofür nutzen</h3>
    <table>
      <tr><th>Daten</th><th>Zweck</th></tr>
      <tr><td>Name, Anschrift, Geburtsdatum</td><td>Zuordnung zu Ihrem Vertrag</td></tr>
      <tr><td>Rechnungen, Diagnosen, Verordnungen</td><td>Prüfung und Erstattung</td></tr>
      <tr><td>Bankverbindung</td><td>Auszahlung</td></tr>
    </table>
    <h3>Das erfährt Ihr Arbeitgeber nicht</h3>
    <p>Ihr Arbeitgeber erhält von uns keine Auskunft darüber, welche Rechnungen Sie einreichen und welche Diagnosen darin stehen.</p>
    <h3>Freiwillig und widerruflich</h3>
    <p>Sie können Ihre Einwilligung jederzeit mit Wirkung für die Zukunft widerrufen. Ohne sie können wir Rechnungen in der Regel nicht bearbeiten.</p>`,
};

/**
 * These keys are whole paths without a channel at the end, and everybody reads the same words. A
 * text that has to differ by who looks after the contract belongs in BY_CHANNEL instead, where the
 * key is only the beginning of a path and ends with a hyphen.
 */
const FIXED = {
  'consent-dse/005dse': companyScheme,
  'consent-nps/nps-widerruf': {
    title: 'Widerrufsmöglichkeiten',
    text: 'Sie können Ihre Einwilligung jederzeit widerrufen: per E-Mail an datenschutz@valdoria.example, telefonisch bei unserem Kundenservice oder über den Link am Ende jeder Nachricht.',
  },
  'consent-evk/evk-widerruf': {
    title: 'Widerrufsmöglichkeiten',
    text: 'Sie können Ihre Einwilligung jederzeit widerrufen: per E-Mail an datenschutz@valdoria.example oder telefonisch bei unserem Kundenservice. Danach erhalten Sie Ihre Vertragsdokumente wieder per Briefpost.',
  },
};

/**
 * Each beginning is joined with each channel: ten texts and three channels make thirty pages.
 * Texts that take no notice of the channel still get three paths with equal words. For a broker,
 * consent-evk-teil1- becomes consent-evk-teil1-broker and says "oder mein Versicherungsmakler";
 * for direct that part falls away. This works because a missing adviser is an empty text, which
 * the && in the templates passes on. With undefined, the word "undefined" would stand in the page.
 */
const variants = Object.entries(BY_CHANNEL).flatMap(([start, write]) =>
  Object.entries(CHANNELS).map(([channel, terms]) => /** @type {const} */ ([start + channel, write(terms)])),
);

/**
 * The thirty variants and the three fixed pages become one table, built once when the module
 * loads. The key carries the beginning "consentpages/", while the name given to the article is the
 * path without it. If a fixed path were equal to a variant, the fixed one would win, because it
 * comes later. A new channel or text needs no change here.
 */
export const articles = Object.fromEntries(
  [...variants, ...Object.entries(FIXED)].map(([path, words]) => [`consentpages/${path}`, article({ ...words, name: path })]),
);
