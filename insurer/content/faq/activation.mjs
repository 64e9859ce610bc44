// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * The order counts: faq/index.mjs numbers the answers from 1 and builds the article names from
 * that, so a question inserted at the top renames all that follow. The length of the code, 8
 * digits, is written out in two answers and has to be changed in both.
 */
const questions = [
  {
    question: 'Was ist der Freischaltcode?',
    answer: `
      <p>Mit dem Freischaltcode schließen Sie Ihre Registrierung ab. Er besteht aus 8 Ziffern. Weil wir ihn per Post an Ihre Adresse senden, wissen wir: Ihre Daten sieht nur, wer sie sehen darf.</p>`,
  },
  {
    question: 'Wann erhalte ich meinen Freischaltcode?',
    answer: `
      <p>In der Regel 2 bis 3 Werktage, nachdem Sie sich registriert haben. Ist nach 5 Tagen noch kein Brief da, wenden Sie sich bitte an unseren App-Support. Wir senden Ihnen dann einen neuen Code.</p>
      ${infoBox('Umgezogen?', 'Der Brief geht an die Adresse, die wir von Ihnen kennen. Hat sie sich geändert, sagen Sie uns bitte zuerst Bescheid.')}`,
  },
  {
    question: 'Wo gebe ich den Code ein?',
    answer: `
      <p>Melden Sie sich an und tippen Sie auf der Startseite auf „Registrierung abschließen“. Geben Sie die 8 Ziffern ein und bestätigen Sie mit „Freischalten“.</p>`,
  },
  {
    question: 'Mein Code wird nicht angenommen. Woran liegt das?',
    answer: `
      <p>Prüfen Sie bitte, ob Sie den neuesten Brief vor sich haben. Sobald Sie einen neuen Code anfordern, gilt der alte nicht mehr.</p>
      <p>Klappt es trotzdem nicht, fordern Sie bitte über „Ich habe keinen Freischaltcode“ einen neuen an.</p>`,
  },
  {
    question: 'Was kann ich schon vorher nutzen?',
    answer: `
      <p>Sie können sofort Rechnungen und andere Dokumente senden, unsere News lesen und viele Gesundheitsangebote nutzen. Ihre Verträge, Ihre Post und Ihre Bescheinigungen folgen nach dem Freischalten.</p>`,
  },
];

/**
 * Both exports are the same array, so a change to an answer shows up on the app page and on the
 * web page.
 */
export const app = questions;
/**
 * faq/index.mjs takes `app` and `web` from every topic module and calls map on each. If this
 * export were dropped, loading the FAQ would throw.
 */
export const web = questions;
