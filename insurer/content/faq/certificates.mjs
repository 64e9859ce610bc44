// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * The answers on tax and employers differ by contract: data on full insurance goes to the tax
 * office by itself, while a certificate for supplementary insurance has to be requested. Keep both
 * cases when rewording. The waiting time of 6 days is plain text, not computed from a setting.
 */
const questions = [
  {
    question: 'Welche Bescheinigungen kann ich anfordern?',
    answer: `
      <p>Je nach Vertrag zum Beispiel für:</p>
      <ul>
        <li>Ihren Arbeitgeber</li>
        <li>das Finanzamt</li>
        <li>eine Hochschule oder Universität</li>
        <li>einen Aufenthalt im Ausland</li>
      </ul>
      <p>Auch einen aktuellen Nachtrag zu Ihrem Versicherungsschein erhalten Sie auf diesem Weg.</p>`,
  },
  {
    question: 'Wann ist meine Bescheinigung da?',
    answer: `
      <p>Nutzen Sie den digitalen Posteingang, liegt sie meist am nächsten Tag in Ihrem Postfach. Per Briefpost dauert es einige Tage.</p>
      ${infoBox('Schon angefordert?', 'Dieselbe Bescheinigung können Sie erst nach 6 Tagen erneut anfordern. Sehen Sie bitte zuerst in Ihrem Postfach nach.')}`,
  },
  {
    question: 'Brauche ich eine Bescheinigung für das Finanzamt?',
    answer: `
      <p>Die Beiträge zu Ihrer Vollversicherung melden wir jedes Jahr direkt an Ihr Finanzamt. Eine Bescheinigung dazu erhalten Sie im Februar automatisch.</p>
      <p>Für eine Zusatzversicherung fordern Sie die Bescheinigung bitte selbst an.</p>`,
  },
  {
    question: 'Ich habe einen neuen Arbeitgeber. Was braucht er?',
    answer: `
      <p>Ihr Arbeitgeber beteiligt sich an den Kosten Ihrer Vollversicherung. Dafür benötigt er die „Beitragsbescheinigung für Arbeitgeberzuschuss“. Geben Sie als Datum Ihren ersten Arbeitstag an.</p>
      <p>Ändert sich später Ihr Beitrag, erhalten Sie automatisch eine neue Bescheinigung.</p>`,
  },
  {
    question: 'Warum wird mir keine Bescheinigung angeboten?',
    answer: `
      <p>Nicht zu jedem Vertrag gibt es Bescheinigungen in der Heltrava. Brauchen Sie trotzdem einen Nachweis, hilft Ihnen unser Kundenservice gerne weiter.</p>`,
  },
];

/**
 * This list becomes the page `006-bescheinigungen`. The activation page begins with 006 as well,
 * so the number alone does not identify a page.
 */
export const app = questions;
/**
 * The wording has to suit both phone and computer as long as the list is shared. An answer for one
 * side only needs a separate array here.
 */
export const web = questions;
