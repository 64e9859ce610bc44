// @ts-check
import { infoBox, jumpButton } from '../nodes.mjs';

/**
 * Four of the five articles end with this button; '002vvchronisch' builds another one, since it
 * leads to the programmes. The string must exist before the object below is evaluated, because its
 * templates insert it while the module loads. The benefits topic repeats the same label and target
 * for its article on prevention, so a new wording has to be made there as well.
 */
const health = jumpButton('Zum Bereich Gesundheit', 'GESUNDHEIT');

/**
 * Both articles about chronic illness have the same title and icon and differ by their mark:
 * '002vv' points to the insurer's own coaching, '003zv' to the programmes of the statutory funds.
 * Without the marks a reader would be offered both. '004zweitmeinung' looks close to a marked
 * segment, but its fourth and fifth letters are 'zw', not 'zv', so it is for everyone, like
 * '001beratung'. Check those two letters whenever a segment is added or renamed.
 */
export const stayingHealthy = {
  segment: '006gesundheit',
  title: 'Gesund bleiben und gesund werden',
  articles: [
    {
      segment: '001beratung',
      title: 'Medizinischer Rat, Tag und Nacht',
      icon: 'phone-call',
      text: `
        <p>Was bedeutet meine Diagnose? Vertragen sich diese Medikamente? Welche Klinik passt zu mir? Am Gesundheitstelefon beantworten Ärztinnen, Ärzte und weiteres Fachpersonal Ihre Fragen.</p>
        <p>Das Gespräch ist für Sie kostenlos und bleibt vertraulich.</p>
        ${infoBox('Im Notfall', 'Bei lebensbedrohlichen Beschwerden rufen Sie bitte sofort die 112.')}
        ${health}`,
    },
    {
      segment: '002vvchronisch',
      title: 'Leben mit einer chronischen Krankheit',
      icon: 'heart',
      text: `
        <p>Diabetes, Herzschwäche oder Depression verändern den Alltag. Sie müssen damit nicht allein zurechtkommen. In unseren Gesundheitsprogrammen begleitet Sie ein persönlicher Coach über mehrere Monate.</p>
        <p>Er hilft Ihnen, Werte zu verstehen, Medikamente richtig einzunehmen und Ziele zu erreichen, die zu Ihnen passen. Ihre Ärztin oder Ihr Arzt behandelt Sie weiter wie bisher.</p>
        ${jumpButton('Zu den Gesundheitsprogrammen', 'GESUNDHEITSPROGRAMME')}`,
    },
    {
      segment: '003zvchronisch',
      title: 'Leben mit einer chronischen Krankheit',
      icon: 'heart',
      text: `
        <p>Diabetes, Herzschwäche oder Depression verändern den Alltag. Sie müssen damit nicht allein zurechtkommen: Viele gesetzliche Krankenkassen bieten Programme an, in denen Ihre Arztpraxis Sie auf Dauer begleitet.</p>
        <p>Haben Sie Fragen zu Ihrer Krankheit oder zu Ihren Medikamenten? Das Gesundheitstelefon ist auch mit einer Zusatzversicherung für Sie da.</p>
        ${health}`,
    },
    {
      segment: '004zweitmeinung',
      title: 'Zweite Meinung vor einer Operation',
      icon: 'clipboard-text',
      text: `
        <p>Ihnen wurde zu einer Operation geraten, und Sie sind unsicher? Eine zweite Meinung hilft bei der Entscheidung. Wir unterstützen Sie dabei, schnell eine erfahrene Spezialistin oder einen Spezialisten zu finden.</p>
        <p>Bringen Sie Befunde, Bilder und die Liste Ihrer Medikamente zum Termin mit.</p>
        ${health}`,
    },
    {
      segment: '005vvgesundheitsakte',
      title: 'Ihre Gesundheits&shy;akte',
      icon: 'folder-user',
      text: `
        <p>In der elektronischen Gesundheitsakte haben Sie Befunde, Impfungen und Medikamente immer dabei. Das spart doppelte Untersuchungen und hilft im Notfall.</p>
        <p>Die Akte gehört Ihnen. Sie bestimmen, was gespeichert wird, und können jeden Eintrag wieder löschen.</p>
        ${health}`,
    },
  ],
};
