// @ts-check
/**
 * The people of the demo world. Every password is "Sommer2026". What an account is good for stands in its `shows`;
 * the page "/insurer" and the README list the same words.
 */
import { many } from './papers.mjs';
import { fullName } from './person.mjs';

/** @typedef {import('./papers.mjs').Paper} Paper */
/** @typedef {import('./tariffs.mjs').TariffName} TariffName */
/** @typedef {import('./person.mjs').Person} Person */
/** @typedef {import('./person.mjs').Address} Address */
/**
 * @typedef {object} Party
 * @property {Person} person
 * @property {string} since "DD.MM.YYYY"
 * @property {number} [premium] euros a month
 * @property {TariffName[]} [tariffs] missing when the contract has ended
 * @property {string[]} [permissions] certificates that can be requested for this person
 */
/**
 * @typedef {object} Contract
 * @property {string} number
 * @property {Party[]} parties the policy holder first; their places are their person numbers
 * @property {boolean} [companyScheme]
 * @property {boolean} [ended]
 * @property {string[]} [permissions] certificates that can be requested for the contract, and "23"
 * @property {'D' | 'B' | 'E'} [channel] when it differs from the account's
 */
/**
 * @typedef {object} DemoAccount
 * @property {string} email
 * @property {string} shows
 * @property {Person} person
 * @property {'0' | '1' | '2'} level
 * @property {('PKV' | 'BKV')[]} roles
 * @property {'D' | 'B' | 'E'} channel
 * @property {Contract[]} contracts
 * @property {boolean} [locked]
 * @property {boolean} [termsChanged]
 * @property {number} [deletedInDays]
 * @property {boolean} [postbox] receives letters in the app; yes unless it says no
 * @property {{ allowed: boolean, exists: boolean }} [healthRecord]
 * @property {Paper[]} [papers]
 */

export const DEMO_PASSWORD = 'Sommer2026';

/** Advisors enter this key in the app's settings to send papers for their customers. */
export const ADVISER_KEY = 'VB+2026/0815';

/** @param {string} strasse @param {string} plz @param {string} ort @param {string} [adresszusatz] @returns {Address} */
const home = (strasse, plz, ort, adresszusatz = '') => ({ strasse, adresszusatz, plz, ort, laenderkennzeichen: 'D' });

const CONTRACT_CERTIFICATES = ['14', '16', '18', '19', '20', '21', '22', '999'];
const PERSON_CERTIFICATES = ['16', '20', '999'];

const lindenweg = home('Lindenweg 12', '12167', 'Berlin');
const mara = person('Mara', 'Albrecht', '14.05.1984', 'W', lindenweg);
const jonas = person('Jonas', 'Albrecht', '02.11.2015', 'M', lindenweg);

const paul = person('Paul', 'Neumann', '23.08.1991', 'M', home('Marktstraße 3', '50667', 'Köln'));
const lena = person('Lena', 'Hartwig', '30.01.1978', 'W', home('Am Deich 21', '28195', 'Bremen'));
const tarik = person('Tarik', 'Yilmaz', '11.06.1989', 'M', home('Rosenstraße 40', '80331', 'München'));
const helga = person('Helga', 'Winter', '19.12.1947', 'W', home('Kirchplatz 1', '01067', 'Dresden', 'Haus Abendrot'));
const oskar = person('Oskar', 'Lindner', '05.04.1969', 'M', home('Hafenstraße 77', '20095', 'Hamburg'));
const nina = person('Nina', 'Berger', '27.09.1995', 'W', home('Uferweg 8', '60311', 'Frankfurt am Main'));
const emil = person('Emil', 'Krause', '16.03.1958', 'M', home('Gartenstraße 5', '70173', 'Stuttgart'));

const schlossallee = home('Schlossallee 2', '50667', 'Köln');
const sofia = { ...person('Sofia', 'Berg', '08.07.1981', 'W', schlossallee), academicTitle: 'Dr.', nobleTitle: 'von' };
const anton = person('Anton', 'Berg', '21.02.1979', 'M', schlossallee);

const waldstrasse = home('Waldstraße 15', '20095', 'Hamburg');
const katharina = person('Katharina', 'Sommer', '12.10.1980', 'W', waldstrasse);
const summers = [
  person('Florian', 'Sommer', '03.03.1979', 'M', waldstrasse),
  person('Ella', 'Sommer', '25.05.2010', 'W', waldstrasse),
  person('Theo', 'Sommer', '14.01.2013', 'M', waldstrasse),
  person('Ida', 'Sommer', '30.08.2018', 'W', waldstrasse),
];

/** @type {DemoAccount[]} */
export const DEMO_ACCOUNTS = [
  {
    email: 'mara.albrecht@example.org',
    shows: 'The main person: everything open, one child on the contract, a question about sent papers',
    person: mara,
    level: '2',
    roles: ['PKV'],
    channel: 'D',
    healthRecord: { allowed: true, exists: false },
    contracts: [
      {
        number: '412307856',
        permissions: CONTRACT_CERTIFICATES,
        parties: [
          { person: mara, since: '01.04.2015', premium: 385.5, tariffs: ['Komfort 300', 'Tagegeld 43'], permissions: PERSON_CERTIFICATES },
          {
            person: jonas,
            since: '02.11.2015',
            premium: 226.9,
            tariffs: ['Komfort 0', 'Pflege Pflicht'],
            permissions: PERSON_CERTIFICATES,
          },
        ],
      },
    ],
    papers: [
      { letter: 'Ihre Leistungsabrechnung', daysAgo: 1, contract: '412307856', unread: true, bills: [248.6, 61.2] },
      { sent: 'IM_FAILED', daysAgo: 3, contract: '412307856', person: 'Mara Albrecht', photos: [2, 1], question: 'PAGES_NOT_READABLE' },
      { sent: 'FINISHED_SETTLEMENT_SUCCESSFUL', daysAgo: 6, contract: '412307856', person: 'Jonas Albrecht', photos: [1], barcodes: 1 },
      { request: '20001', daysAgo: 7, contract: '412307856', status: 'FINISHED' },
      { sent: 'FINISHED_IM_SUCCESSFUL', daysAgo: 10, contract: '412307856', person: 'Mara Albrecht', pdfs: [3] },
      { request: '19', daysAgo: 10, time: '08:15', contract: '412307856', status: 'FINISHED' },
      { request: '16', daysAgo: 11, contract: '412307856', person: 'Mara Albrecht', status: 'BACKOFFICE' },
      { letter: 'Bescheinigung Finanzamt', daysAgo: 24, contract: '412307856', unread: true },
      { letter: 'Ihr Versicherungsschein', daysAgo: 37, contract: '412307856' },
    ],
  },
  {
    email: 'paul.neumann@example.org',
    shows: 'New account (level 0): the first sign-in orders the activation code',
    person: paul,
    level: '0',
    roles: ['PKV'],
    channel: 'D',
    postbox: false,
    contracts: [{ number: '400100200', parties: [{ person: paul, since: '01.01.2026', premium: 298, tariffs: ['Komfort 300'] }] }],
  },
  {
    email: 'lena.hartwig@example.org',
    shows: 'Activation code on its way by post (level 1): can send papers, sees no contract yet',
    person: lena,
    level: '1',
    roles: ['PKV'],
    channel: 'D',
    postbox: false,
    healthRecord: { allowed: true, exists: false },
    contracts: [
      {
        number: '400100311',
        permissions: CONTRACT_CERTIFICATES,
        parties: [
          { person: lena, since: '01.07.2009', premium: 441.3, tariffs: ['Komfort 300', 'Tagegeld 43'], permissions: PERSON_CERTIFICATES },
        ],
      },
    ],
    papers: [{ sent: 'RECEIVED', daysAgo: 1, photos: [1] }],
  },
  {
    email: 'tarik.yilmaz@example.org',
    shows: 'Company scheme only: still has to accept its data-protection statement',
    person: tarik,
    level: '2',
    roles: ['BKV'],
    channel: 'D',
    postbox: false,
    contracts: [
      {
        number: '700200415',
        companyScheme: true,
        permissions: ['23', '999'],
        parties: [{ person: tarik, since: '01.03.2024', tariffs: ['Betrieb Gesund 600'], permissions: ['999'] }],
      },
    ],
  },
  {
    email: 'sofia.berg@example.org',
    shows: 'Exclusive channel (E) with an adviser: private and company contract, travel and flat-rate tariffs, a title',
    person: sofia,
    level: '2',
    roles: ['PKV', 'BKV'],
    channel: 'E',
    healthRecord: { allowed: true, exists: true },
    contracts: [
      {
        number: '400100522',
        permissions: CONTRACT_CERTIFICATES,
        parties: [
          {
            person: sofia,
            since: '01.05.2012',
            premium: 402.7,
            tariffs: ['Komfort 300', 'Vorsorge Pauschal'],
            permissions: PERSON_CERTIFICATES,
          },
          { person: anton, since: '01.05.2012', premium: 388.1, tariffs: ['Komfort 300'], permissions: PERSON_CERTIFICATES },
        ],
      },
      {
        number: '400100533',
        permissions: ['16'],
        parties: [{ person: sofia, since: '15.06.2023', tariffs: ['Reise Welt'], permissions: ['16'] }],
      },
      {
        number: '700200644',
        companyScheme: true,
        channel: 'D',
        permissions: ['23'],
        parties: [{ person: sofia, since: '01.01.2025', tariffs: ['Betrieb Gesund 600'] }],
      },
    ],
    papers: [
      { letter: 'Ihre Leistungsabrechnung', daysAgo: 5, contract: '400100522', bills: [1320.4] },
      { letter: 'Ihre Beitragsanpassung', daysAgo: 45, contract: '400100522' },
      { sent: 'IM_SUCCESSFUL', daysAgo: 18, contract: '400100522', person: 'Dr. Sofia von Berg', photos: [2] },
    ],
  },
  {
    email: 'helga.winter@example.org',
    shows: 'Broker (B): one person with supplementary insurance, an ended contract, postbox never opened',
    person: helga,
    level: '2',
    roles: ['PKV'],
    channel: 'B',
    postbox: false,
    contracts: [
      {
        number: '400100655',
        permissions: ['14', '22', '999'],
        parties: [{ person: helga, since: '01.02.2001', premium: 69.1, tariffs: ['Zahn Plus', 'Klinik Privat'], permissions: ['999'] }],
      },
      { number: '400100656', ended: true, parties: [{ person: helga, since: '01.02.1990' }] },
    ],
  },
  {
    email: 'oskar.lindner@example.org',
    shows: 'Locked after wrong passwords: needs an unlock code and a new password',
    person: oskar,
    level: '2',
    roles: ['PKV'],
    channel: 'D',
    locked: true,
    contracts: [{ number: '400100766', parties: [{ person: oskar, since: '01.10.2003', premium: 512.6, tariffs: ['Komfort 300'] }] }],
  },
  {
    email: 'nina.berger@example.org',
    shows: 'Has to accept changed terms of use; an empty postbox behind them',
    person: nina,
    level: '2',
    roles: ['PKV'],
    channel: 'D',
    termsChanged: true,
    contracts: [{ number: '400100877', parties: [{ person: nina, since: '01.09.2021', premium: 264.9, tariffs: ['Komfort 300'] }] }],
  },
  {
    email: 'emil.krause@example.org',
    shows: 'Account is deleted in 12 days; only an ended contract',
    person: emil,
    level: '2',
    roles: ['PKV'],
    channel: 'D',
    postbox: false,
    deletedInDays: 12,
    contracts: [{ number: '400100988', ended: true, parties: [{ person: emil, since: '01.01.1995' }] }],
    papers: [{ letter: 'Ihre Vertragsbeendigung', daysAgo: 40, contract: '400100988' }],
  },
  {
    email: 'katharina.sommer@example.org',
    shows: 'A family of five with 160 papers',
    person: katharina,
    level: '2',
    roles: ['PKV'],
    channel: 'D',
    healthRecord: { allowed: true, exists: true },
    contracts: [
      {
        number: '400101099',
        permissions: CONTRACT_CERTIFICATES,
        parties: [katharina, ...summers].map((who, place) => ({
          person: who,
          since: place < 2 ? '01.01.2009' : who.dateOfBirth,
          premium: place < 2 ? 418.2 : 178.4,
          tariffs: /** @type {TariffName[]} */ (place < 2 ? ['Komfort 300', 'Tagegeld 43'] : ['Komfort 0']),
          permissions: PERSON_CERTIFICATES,
        })),
      },
    ],
    papers: many({ count: 160, days: 3 * 365, contract: '400101099', persons: [katharina, ...summers].map(fullName) }),
  },
];

/** People with a contract and no account yet: with these words a new account can be opened. */
/** @type {Omit<DemoAccount, 'email' | 'shows'>[]} */
export const WITHOUT_ACCOUNT = [
  newcomer(person('Ida', 'Falk', '17.05.1980', 'W', home('Sonnenhang 4', '80331', 'München')), '123456789', 'B'),
  newcomer(person('Bruno', 'Stein', '29.11.1966', 'M', home('Bahnhofstraße 9', '01067', 'Dresden')), '223456789', 'D'),
];

/** The adviser of the contracts in the exclusive channel. */
export const ADVISER = {
  titelAdel: '',
  titelAkademisch: 'Dr.',
  vorname: 'Carla',
  nachname: 'Mendel',
  kommunikation: { telefonFestnetz: '0221 5550 140', telefonMobil: '0151 5550 1400', email: 'carla.mendel@zelv.example' },
};

/** The accounts for a console: who to sign in as, and what it shows. */
export function accountLines() {
  const width = Math.max(...DEMO_ACCOUNTS.map(({ email }) => email.length));
  return DEMO_ACCOUNTS.map(({ email, shows }) => `${email.padEnd(width)}  ${shows}`);
}

/**
 * @param {string} firstName @param {string} lastName @param {string} dateOfBirth @param {'M' | 'W'} sex @param {Address} address
 * @returns {Person}
 */
function person(firstName, lastName, dateOfBirth, sex, address) {
  return { firstName, lastName, dateOfBirth, sex, address };
}

/** @param {Person} who @param {string} number @param {'D' | 'B'} channel @returns {Omit<DemoAccount, 'email' | 'shows'>} */
function newcomer(who, number, channel) {
  return {
    person: who,
    level: '0',
    roles: ['PKV'],
    channel,
    postbox: false,
    contracts: [
      {
        number,
        permissions: CONTRACT_CERTIFICATES,
        parties: [{ person: who, since: '01.06.2025', premium: 352.1, tariffs: ['Komfort 300'], permissions: PERSON_CERTIFICATES }],
      },
    ],
  };
}
