// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * The example in the box on the deductible is a sum that must stay right: 500 euros of bills less
 * 300 euros of deductible leaves 200 euros. It takes one calendar year with bills that are fully
 * covered, so all three figures have to be changed together.
 */
const questions = [
  {
    question: 'Wo sehe ich, was versichert ist?',
    answer: `
      <p>Öffnen Sie den Bereich „Vertrag“ und wählen Sie die Person aus. Unter „Zu den Tarifleistungen“ finden Sie die wichtigsten Leistungen kurz erklärt.</p>
      <p>Alle Einzelheiten stehen in der ausführlichen Tarifbeschreibung. Sie können sie dort als PDF öffnen.</p>`,
  },
  {
    question: 'Warum sehe ich meinen Vertrag nicht?',
    answer: `
      <p>Ihr Vertrag ist geschützt. Sie sehen ihn, sobald Sie Ihre Registrierung mit dem Freischaltcode abgeschlossen haben. Den Code senden wir Ihnen per Post.</p>
      <p>Haben Sie ihn gerade erst eingegeben? Dann kann es bis zu 2 Minuten dauern, bis Ihr Vertrag geladen ist.</p>`,
  },
  {
    question: 'Ich bin umgezogen. Wie teile ich meine neue Adresse mit?',
    answer: `
      <p>Gehen Sie in den Bereich „Vertrag“ und dort auf „Persönliche Daten ändern“. Wählen Sie „Adresse“, geben Sie die neue Anschrift ein und bestätigen Sie.</p>
      <p>Wohnen weitere Versicherte bei Ihnen, zeigen wir Ihnen vorher, für wen die neue Adresse ebenfalls gilt.</p>`,
  },
  {
    question: 'Was bedeutet Selbstbeteiligung?',
    answer: `
      <p>Die Selbstbeteiligung ist der Betrag, den Sie in einem Kalenderjahr selbst tragen. Erst danach erstatten wir. Dafür ist Ihr Monatsbeitrag niedriger.</p>
      ${infoBox('Beispiel', 'Bei 300 Euro Selbstbeteiligung und Rechnungen über 500 Euro erhalten Sie 200 Euro von uns.')}`,
  },
  {
    question: 'Kann ich meinen Schutz ändern?',
    answer: `
      <p>Ja, in vielen Fällen. Welche Tarife zu Ihnen passen, besprechen Sie am besten mit unserem Kundenservice oder Ihrer Beraterin oder Ihrem Berater. Für manche Änderungen ist eine neue Gesundheitsprüfung nötig.</p>`,
  },
];

/**
 * The five answers become articles named `faqsupport/004-schutz-faq-1` to `-5`, with the question
 * as their title.
 */
export const app = questions;
/**
 * Same array, but faq/index.mjs builds separate articles from it under `faqsupportwebpostfach`, so
 * the two pages share texts and not article names.
 */
export const web = questions;
