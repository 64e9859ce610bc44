// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * Unlike in the general topic, these answers come first in both lists, so they are numbers 1 to 5
 * on either page. A sixth one would push the own question of each list from 6 to 7 and so rename
 * its article. The 80 percent for dentures is only an example within the text.
 */
const shared = [
  {
    question: 'Was finde ich unter „Eingang“ und „Ausgang“?',
    answer: `
      <p>Unter „Eingang“ liegt die Post, die Sie von uns erhalten haben. Unter „Ausgang“ sehen Sie alles, was Sie uns gesendet oder bei uns angefordert haben.</p>
      <p>Gehört unsere Antwort zu Ihren Dokumenten, finden Sie beides im selben Eintrag.</p>`,
  },
  {
    question: 'Wie erhalte ich meine Post digital?',
    answer: `
      <p>Tippen Sie auf der Startseite bei „Posteingang nicht genutzt“ auf „Freischalten“ und geben Sie Ihre Einwilligung. Danach kommen neue Schreiben in Ihr Postfach und nicht mehr per Briefpost.</p>
      ${infoBox('Jederzeit zurück', 'Ihre Einwilligung können Sie im Menü unter „Einwilligungen verwalten“ widerrufen. Dann schreiben wir Ihnen wieder per Post.')}`,
  },
  {
    question: 'Wie lange dauert die Bearbeitung?',
    answer: `
      <p>Ganz oben im Postfach steht die aktuelle Bearbeitungszeit. Tippen Sie darauf, um mehr zu erfahren.</p>
      <p>Sobald sich bei Ihrem Vorgang etwas ändert, sehen Sie es auf der Startseite.</p>`,
  },
  {
    question: 'Warum ist mein Erstattungsbetrag niedriger als die Rechnung?',
    answer: `
      <p>Das kann mehrere Gründe haben:</p>
      <ul>
        <li>Ihr Tarif sieht eine Selbstbeteiligung vor.</li>
        <li>Ihr Tarif übernimmt einen Teil der Kosten, zum Beispiel 80 Prozent beim Zahnersatz.</li>
        <li>Die Rechnung enthält Leistungen, die nicht versichert sind.</li>
      </ul>
      <p>Die genaue Erklärung steht im PDF Ihrer Leistungsabrechnung unter „Anmerkungen“.</p>`,
  },
  {
    question: 'Wie lange bleiben meine Dokumente gespeichert?',
    answer: `
      <p>Ihre Dokumente bleiben im Postfach, solange Sie ein Benutzerkonto haben. Wichtige Unterlagen, etwa für die Steuer, speichern Sie am besten zusätzlich bei sich.</p>`,
  },
];

/**
 * The filter is explained for the app alone. Its answer comes last, as number 6.
 */
export const app = [
  ...shared,
  {
    question: 'Wie finde ich ein bestimmtes Dokument?',
    answer: `
      <p>Tippen Sie im Postfach auf das Filtersymbol. Sie können zum Beispiel nach Person, Vertrag oder Zeitraum auswählen.</p>`,
  },
];

/**
 * Saving a file to a computer concerns the web only, and so does the advice to delete it again on
 * a computer that belongs to others. This answer has number 6 as well, but under
 * `faqsupportwebpostfach`, so the names do not clash.
 */
export const web = [
  ...shared,
  {
    question: 'Wie speichere ich ein Dokument auf meinem Computer?',
    answer: `
      <p>Öffnen Sie den Eintrag und klicken Sie neben dem Dokument auf das Symbol zum Speichern. Die PDF-Datei liegt danach im Ordner für Downloads.</p>
      ${infoBox('An fremden Computern', 'Löschen Sie gespeicherte Dateien wieder und melden Sie sich am Ende ab.')}`,
  },
];
