// @ts-check
import { article } from './nodes.mjs';

/** @typedef {{ date: string, time?: string, text?: string }} OfficeHoursEntry */

/** Days on which the telephone lines are closed or open for a shorter time than usual. @param {number} year @returns {OfficeHoursEntry[]} */
function specialDays(year) {
  const easter = easterSunday(year);
  /** @param {number} days */
  const afterEaster = days => germanDate(new Date(Date.UTC(year, easter.getUTCMonth(), easter.getUTCDate() + days)));
  const closed = [`01.01.${year}`, afterEaster(-2), afterEaster(1), `01.05.${year}`, afterEaster(39), afterEaster(50)];
  const shorter = [`24.12.${year}`, `31.12.${year}`];
  return [
    ...[...closed, `03.10.${year}`, `25.12.${year}`, `26.12.${year}`].map(date => ({
      date,
      text: 'Heute ist Feiertag. Am nächsten Werktag sind wir wieder ab 8:00 Uhr für Sie da.',
    })),
    ...shorter.map(date => ({ date, time: '08:00-12:00', text: 'Heute sind wir von 8:00 - 12:00 Uhr telefonisch für Sie da.' })),
  ];
}

/** Valid from 1900 to 2099. @param {number} year */
function easterSunday(year) {
  const fullMoon = (19 * (year % 19) + 24) % 30;
  const toSunday = (2 * (year % 4) + 4 * (year % 7) + 6 * fullMoon + 5) % 7;
  const weekEarlier = toSunday === 6 && (fullMoon === 29 || (fullMoon === 28 && year % 19 > 10));
  return new Date(Date.UTC(year, 2, 22 + fullMoon + toSunday - (weekEarlier ? 7 : 0)));
}

/** @param {Date} date */
const germanDate = date => date.toISOString().slice(0, 10).split('-').reverse().join('.');

const thisYear = new Date().getFullYear();
const officeHours = article({
  name: 'officehours',
  title: 'Servicezeiten',
  text: `<p>${JSON.stringify([thisYear, thisYear + 1].flatMap(specialDays))}</p>`,
});

export const articles = {
  'officehours-heltrava': officeHours,
  'officehours-ostrelaapp': officeHours,

  // The title is a switch: "OK" shows a green hourglass, anything else an orange one.
  'processingtimeforecast/text': article({
    name: 'processingtimeforecast-text',
    title: 'OK',
    text: '<p>Etwa 5 Arbeitstage</p>',
  }),
  'processingtimeforecast/explanation': article({
    name: 'processingtimeforecast-explanation',
    title: 'So lange dauert die Bearbeitung',
    text: `
      <p>Zurzeit bearbeiten wir Ihre Dokumente in etwa 5 Arbeitstagen. Gezählt wird ab dem Tag, an dem sie bei uns eingegangen sind. Danach dauert die Überweisung noch 1 bis 2 Bankarbeitstage.</p>
      <h3>Wann es länger dauern kann</h3>
      <ul>
        <li>Am Anfang und am Ende des Jahres erhalten wir besonders viele Rechnungen.</li>
        <li>Heil- und Kostenpläne prüfen wir genauer.</li>
        <li>Manchmal müssen wir bei der Praxis oder bei Ihnen nachfragen.</li>
      </ul>
      <h3>So geht es schneller</h3>
      <p>Senden Sie alle Seiten einer Rechnung zusammen und achten Sie auf gut lesbare Fotos. Im Postfach sehen Sie jederzeit, wie weit wir sind. Sie müssen also nicht nachfragen.</p>`,
  }),
};
