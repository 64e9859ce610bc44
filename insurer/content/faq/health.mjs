// @ts-check
import { infoBox } from '../nodes.mjs';

/**
 * These four follow the own questions of each list, which differ in number. The question on costs
 * is therefore number 3 on the app page and number 2 on the web page, and its article name ends
 * accordingly.
 */
const shared = [
  {
    question: 'Was kosten die Gesundheitsangebote?',
    answer: `
      <p>Die medizinische Beratung am Gesundheitstelefon ist für Sie kostenlos. Bei Angeboten unserer Partner steht auf der jeweiligen Seite, ob Kosten entstehen und ob Ihr Tarif sie übernimmt.</p>`,
  },
  {
    question: 'Wann hilft mir das Gesundheitstelefon?',
    answer: `
      <p>Immer, wenn Sie eine Frage zu Ihrer Gesundheit haben: zu einer Diagnose, zu Medikamenten oder zur Suche nach einer Klinik. Sie erreichen medizinisches Fachpersonal Tag und Nacht.</p>
      ${infoBox('Im Notfall', 'Bei lebensbedrohlichen Beschwerden rufen Sie bitte sofort die 112.')}`,
  },
  {
    question: 'Erfährt meine Versicherung, welche Angebote ich nutze?',
    answer: `
      <p>Was Sie mit dem Gesundheitstelefon oder einem Partner besprechen, bleibt dort. Es hat keinen Einfluss auf Ihren Vertrag oder Ihren Beitrag.</p>`,
  },
  {
    question: 'Wer kann an einem Gesundheitsprogramm teilnehmen?',
    answer: `
      <p>Die Programme richten sich an Versicherte mit einer passenden Diagnose oder einem bestimmten Ziel. Rufen Sie uns einfach an. Wir prüfen mit Ihnen, welches Programm infrage kommt.</p>`,
  },
];

/**
 * Holds what works on the phone only, opening the health record and starting a partner's app. With
 * the shared answers the page has six entries.
 */
export const app = [
  {
    question: 'Was ist die Gesundheitsakte?',
    answer: `
      <p>In der elektronischen Gesundheitsakte sammeln Sie Befunde, Impfungen, Medikamente und Arzttermine an einem Ort. Nur Sie entscheiden, was gespeichert wird und wer es sehen darf.</p>
      <p>Das Angebot gilt für Versicherte mit einer Vollversicherung. Sie finden es im Bereich „Gesundheit“.</p>`,
  },
  {
    question: 'Wie öffne ich die App eines Partners?',
    answer: `
      <p>Tippen Sie im Bereich „Gesundheit“ auf das Angebot und dann auf die Karte zum Starten. Ist die App des Partners noch nicht installiert, führen wir Sie in den Store.</p>`,
  },
  ...shared,
];

/**
 * The only own answer sends customers to the app, since the health record does not open in the web
 * postbox. It stands first, which makes five entries in all.
 */
export const web = [
  {
    question: 'Kann ich die Gesundheitsakte im Webpostfach öffnen?',
    answer: `
      <p>Nein. Bitte öffnen Sie Ihre Gesundheitsakte in der Heltrava auf Ihrem Smartphone.</p>`,
  },
  ...shared,
];
