// @ts-check
import { article } from './nodes.mjs';

/**
 * Markup for the first of the two consents below. It has no placeholders, so it is one fixed
 * string, and it must stand above `articles`, which reads it while the module loads. Section 5 and
 * the withdrawal text further down both send readers to the record itself to delete it, so a
 * change to one needs a look at the other.
 */
const terms = `
  <p>Die elektronische Gesundheitsakte ist ein freiwilliges Angebot für Versicherte der Valdoria Deutschland Krankenversicherung mit einer Vollversicherung. Betrieben wird sie von unserem Partner Corvane.</p>
  <h3>1. Was Sie nutzen können</h3>
  <p>Sie können Befunde, Impfungen, Medikamente und Arzttermine speichern, ordnen und an Praxen Ihrer Wahl weitergeben. Das Angebot ist für Sie kostenlos. Es ersetzt keine ärztliche Beratung.</p>
  <h3>2. Wem die Daten gehören</h3>
  <p>Die Akte gehört Ihnen. Nur Sie entscheiden, was darin steht und wer es sehen darf. Weder die Valdoria noch unser Partner liest Ihre Einträge.</p>
  <h3>3. Wie Ihre Daten geschützt sind</h3>
  <p>Ihre Einträge werden verschlüsselt auf Servern in Deutschland gespeichert. Bitte sichern Sie Ihr Gerät mit einer Gerätesperre und geben Sie Ihre Zugangsdaten nicht weiter.</p>
  <h3>4. Was wir an unseren Partner übermitteln</h3>
  <p>Um Ihre Akte anzulegen, übermitteln wir einmalig eine Kennung, mit der unser Partner Sie wiedererkennt. Angaben zu Ihren Rechnungen oder Tarifen gehören nicht dazu.</p>
  <h3>5. Wann die Nutzung endet</h3>
  <p>Sie können Ihre Akte jederzeit in der Akte selbst löschen. Endet Ihre Vollversicherung, informieren wir Sie rechtzeitig. Sie haben dann noch drei Monate Zeit, Ihre Einträge zu sichern.</p>`;

/**
 * `byId` in index.mjs replaces the slashes in these keys, so 'stoerer/ega-consent1' is looked up
 * as 'stoerer--ega-consent1'. The last part of each key is written a second time as `name`;
 * neither is derived from the other, so a rename has to touch both. `readArticle` gets here only
 * when `readAnnouncement` returns undefined for the id.
 */
export const articles = {
  'stoerer/ega-consent1': article({ name: 'ega-consent1', title: 'Nutzungsbedingungen der Gesundheitsakte', text: terms }),
  'stoerer/ega-consent2': article({
    name: 'ega-consent2',
    title: 'Widerruf',
    text: `
      <p>Sie können Ihre Zustimmung jederzeit widerrufen. Löschen Sie dazu Ihre Akte oder schreiben Sie uns an gesundheitsakte@valdoria.example. Alle Einträge werden dann endgültig gelöscht.</p>`,
  }),
};
