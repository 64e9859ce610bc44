// @ts-check
/** The page "/insurer" for developers: codes that were sent, accounts to try, papers that arrived last. */
import { DEMO_PASSWORD } from '../data/accounts.mjs';
import { clockTime, dayAndSecond } from '../dates.mjs';
import { Answer } from './answers.mjs';

/** @typedef {import('../world.mjs').World} World */

const SHOWN = 12;

/** @param {World} world */
export function overviewPage(world) {
  // New messages are pushed at the end, so the last 12 are taken and turned round. `slice` makes a
  // copy, which keeps `reverse` from reordering the world's own list.
  const codes = world.messages
    .slice(-SHOWN)
    .reverse()
    .map(({ at, to, by, subject, code }) => [strong(code), to, `${subject} (${by})`, clockTime(at)]);
  // A password is shown only while it is still the demo one; after a change the cell just says so.
  const accounts = [...world.accounts.values()].map(({ email, shows, level, roles, channel, password }) => [
    strong(email),
    password === DEMO_PASSWORD ? password : 'changed',
    level,
    roles.join(', '),
    channel,
    shows,
  ]);
  // Each submission is paired with its account's e-mail address before the lists are merged,
  // because the submission alone is not asked whose it is. Sorting comes before the cut: the 12
  // newest across all accounts remain, not 12 of the first account. Statuses appear as stored,
  // since nothing here calls `catchUp`.
  const papers = [...world.accounts.values()]
    .flatMap(({ email, submissions }) => submissions.map(submission => ({ email, submission })))
    .sort((a, b) => b.submission.receivedAt - a.submission.receivedAt)
    .slice(0, SHOWN)
    .map(({ email, submission }) => [
      dayAndSecond(submission.receivedAt),
      email,
      submission.submissionId,
      submission.status,
      submission.labels.join(', '),
    ]);
  // Needs at least one contract per person: the first one's number is read without a check.
  const newcomers = world.withoutAccount.map(({ person, contracts }) => [
    person.firstName,
    person.lastName,
    person.dateOfBirth,
    contracts[0].number,
  ]);

  // The values from the world reach the page through `table`, which escapes them; titles and
  // column heads go in as they are and must stay fixed text.
  const body = `<!doctype html><html lang="en"><head><meta charset="utf-8"><meta name="viewport" content="width=device-width">
<title>The local insurer</title><meta http-equiv="refresh" content="5"><style>
body { font: 15px/1.45 system-ui, sans-serif; color: #2b3247; margin: 32px auto; max-width: 1100px; padding: 0 16px }
h1 { font-size: 26px } h2 { font-size: 18px; margin: 32px 0 8px } .scroll { overflow-x: auto }
table { border-collapse: collapse; width: 100% } th { font-weight: 500; color: #5d6478 }
th, td { text-align: left; vertical-align: top; padding: 6px 16px 6px 0; border-bottom: 1px solid #dfe2ea } td:nth-last-child(-n + 2) { min-width: 56px } strong { font-weight: 600 }
</style></head><body><h1>The local insurer</h1><p>Stands in for the real one while you develop. The page renews itself.</p>
${table('Codes that were sent', ['Code', 'To', 'What', 'At'], codes)}
${table('Accounts', ['E-mail address', 'Password', 'Level', 'Roles', 'Channel', 'What it shows'], accounts)}
${table('People who can open an account', ['First name', 'Last name', 'Born', 'Contract'], newcomers)}
${table('Papers that arrived last', ['Received', 'From', 'Id', 'Status', 'Labels'], papers)}
</body></html>`;
  // The policy forbids scripts and all other loading. Inline styles need their own permission, or
  // the style block above would be ignored, and `frame-ancestors` is named because `default-src`
  // does not cover it.
  return new Answer(200, {
    body,
    type: 'text/html; charset=utf-8',
    headers: { 'Content-Security-Policy': "default-src 'none'; style-src 'unsafe-inline'; frame-ancestors 'none'" },
  });
}

/**
 * Marks a string as finished HTML, so that `table` does not escape it again. Whoever creates one
 * must have escaped the text inside, as `strong` does.
 */
class Markup {
  /** @param {string} html */
  constructor(html) {
    this.html = html;
  }
}

/** @param {string} text */
const escape = text => text.replace(/[&<>"]/g, character => `&#${character.charCodeAt(0)};`);

/** @param {string} text */
const strong = text => new Markup(`<strong>${escape(text)}</strong>`);

/** @param {string} title @param {string[]} heads @param {(string | Markup)[][]} rows */
function table(title, heads, rows) {
  // Plain cells must be strings, since `escape` calls `replace` on them.
  const cells = rows.map(row => `<tr>${row.map(cell => `<td>${cell instanceof Markup ? cell.html : escape(cell)}</td>`).join('')}</tr>`);
  // Without rows the column heads are dropped too, and a single cell says that there is nothing.
  const content =
    cells.length > 0 ? `<tr>${heads.map(head => `<th>${head}</th>`).join('')}</tr>${cells.join('')}` : '<tr><td>None yet</td></tr>';
  return `<h2>${title}</h2><div class="scroll"><table>${content}</table></div>`;
}
