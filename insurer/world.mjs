// @ts-check
/** Everything the insurer knows: accounts with their papers, codes on their way, and what the app has sent. */
import { DEMO_ACCOUNTS, DEMO_PASSWORD, WITHOUT_ACCOUNT } from './data/accounts.mjs';
import { fullName } from './data/person.mjs';
import { filePapers, many } from './data/papers.mjs';
import { moveRequestsByTime, moveServiceRequest } from './backend/papers/request-life.mjs';
import { moveSubmission, moveSubmissionsByTime } from './backend/papers/submission-life.mjs';
import { issueCode } from './gateway/codes.mjs';
import { DAY, clockTime, dayAndMinute } from './dates.mjs';

/** @typedef {import('./data/accounts.mjs').DemoAccount} DemoAccount */
/** @typedef {import('./backend/papers/submission-life.mjs').Submission} Submission */
/** @typedef {import('./backend/papers/request-life.mjs').ServiceRequest} ServiceRequest */
/** @typedef {import('./backend/papers/settlements.mjs').Settlement} Settlement */
/** @typedef {import('./gateway/codes.mjs').Code} Code */
/** @typedef {import('./gateway/codes.mjs').CodePurpose} CodePurpose */
/**
 * @typedef {object} Letter as the app's interface names it
 * @property {string} documentid
 * @property {string} betreff
 * @property {string} versanddatum
 * @property {string} versandzeit
 * @property {string} ordnungsbegriff
 * @property {boolean} gelesen
 * @property {string} vnr
 * @property {Settlement} [abrechnungsdaten]
 */
/**
 * @typedef {object} AccountState
 * @property {string} password
 * @property {string[]} formerPasswords
 * @property {number} wrongPasswords since the last right one
 * @property {boolean} locked
 * @property {boolean} termsAccepted
 * @property {number | null} deletionAt
 * @property {string[]} devices ids of the phones registered for this account
 * @property {{ postbox: boolean, contractMail: boolean, advertising: boolean, survey: boolean, companyScheme: boolean }} consents
 * @property {{ allowed: boolean, exists: boolean }} healthRecord
 * @property {Letter[]} letters
 * @property {Submission[]} submissions
 * @property {ServiceRequest[]} serviceRequests
 * @property {Partial<Record<CodePurpose, Code>>} codes
 */
/** @typedef {Pick<DemoAccount, 'email' | 'shows' | 'person' | 'level' | 'roles' | 'channel' | 'contracts'> & AccountState} Account */
/** @typedef {{ to: string, by: 'e-mail' | 'post', subject: string, code: string, at: number }} Message */
/** @typedef {{ id: string, token: string, account: Account, device?: string, usedAt: number }} Session */
/** @typedef {{ type: 'app' | 'submission' | 'ega', headline: string, text: string }} Maintenance */
/**
 * @typedef {object} Settings
 * @property {boolean} supported false: every app version is too old
 * @property {Maintenance | null} maintenance
 * @property {Record<string, boolean>} featureToggles
 * @property {string} systemCode what the system check answers; "UP" when all is well
 * @property {boolean} papersMove new papers move on with time
 * @property {string} detectedImageType
 * @property {'version' | 'all' | 'closable' | 'none'} announced which notice pops up after a login
 * @property {Record<string, object | null>} content nodes that take the place of the editors' ones, by content id
 */
/**
 * @typedef {Partial<Settings> & {
 *   accounts?: Record<string, Partial<DemoAccount & AccountState>>,
 * }} Seed
 */

/** @returns {Settings} */
const usualSettings = () => ({
  supported: true,
  maintenance: null,
  featureToggles: {},
  systemCode: 'UP',
  papersMove: true,
  detectedImageType: 'unknown',
  announced: 'closable',
  content: {},
});

export class World {
  #lastId = 70_000_000;
  #movedBy = 0;
  #clock;
  #announce;

  /** @type {Map<string, Account>} */
  accounts = new Map();
  /** @type {Map<string, Session>} */
  sessions = new Map();
  /** @type {Map<string, Account>} whose id token or consent form for the health record it is */
  recordTokens = new Map();
  /** @type {Message[]} e-mails and letters with codes, the latest last */
  messages = [];
  /** @type {{ account: string, body: any }[]} */
  supportRequests = [];
  /** @type {{ account: string, body: any }[]} */
  feedbacks = [];
  /** @type {{ account: string, body: any }[]} phones that want push messages */
  installations = [];
  /** @type {Omit<DemoAccount, 'email' | 'shows'>[]} */
  withoutAccount = [];
  settings = usualSettings();

  /**
   * @param {{ now?: () => number, announce?: (line: string) => void, trustsEveryPhone?: boolean }} options
   * `trustsEveryPhone`: the right password is enough on any phone. So a developer's phone preview can change accounts
   * and outlives a restart of this server.
   */
  constructor({ now = Date.now, announce = () => {}, trustsEveryPhone = false } = {}) {
    this.#clock = now;
    this.#announce = announce;
    this.trustsEveryPhone = trustsEveryPhone;
    this.reset();
  }

  /** Back to the demo data, at the present time. */
  reset() {
    this.#lastId = 70_000_000;
    this.#movedBy = 0;
    this.settings = usualSettings();
    this.withoutAccount = structuredClone(WITHOUT_ACCOUNT);
    for (const list of [this.messages, this.supportRequests, this.feedbacks, this.installations]) list.length = 0;
    for (const map of [this.sessions, this.recordTokens, this.accounts]) map.clear();
    structuredClone(DEMO_ACCOUNTS).forEach(account => this.addAccount(account));
  }

  now() {
    return this.#clock() + this.#movedBy;
  }

  /** Lets time pass for the insurer alone. @param {number} milliseconds */
  forward(milliseconds) {
    this.#movedBy += milliseconds;
  }

  /** @param {string} [before] */
  nextId(before = '') {
    return `${before}${++this.#lastId}`;
  }

  /**
   * Changes the demo data, in the words of `data/accounts.mjs` or by the fields of an account. An account that does not
   * exist yet needs its person.
   * @param {Seed} changes
   */
  seed({ accounts = {}, ...settings }) {
    Object.assign(this.settings, settings);
    for (const [email, change] of Object.entries(accounts)) {
      const account = this.find(email);
      if (account) {
        this.#change(account, change);
      } else {
        this.addAccount(/** @type {DemoAccount} */ ({ ...ORDINARY, email, ...change }));
      }
    }
  }

  /** @param {DemoAccount & Partial<AccountState>} wanted */
  addAccount(wanted) {
    const { email, shows, person, level, roles, channel, contracts } = wanted;
    /** @type {Account} */
    const account = {
      ...{ email, shows, person, level, roles, channel, contracts },
      password: DEMO_PASSWORD,
      formerPasswords: [],
      wrongPasswords: 0,
      locked: false,
      termsAccepted: true,
      deletionAt: null,
      devices: [],
      consents: { postbox: true, contractMail: true, advertising: false, survey: false, companyScheme: false },
      healthRecord: { allowed: false, exists: false },
      letters: [],
      submissions: [],
      serviceRequests: [],
      codes: {},
    };
    this.#change(account, wanted);
    this.accounts.set(key(account.email), account);
    return account;
  }

  /** @param {Account} account @param {Partial<DemoAccount & AccountState>} change */
  #change(account, { papers = [], postbox, termsChanged, deletedInDays, ...state }) {
    Object.assign(account, state);
    if (postbox !== undefined) Object.assign(account.consents, { postbox, contractMail: postbox });
    if (termsChanged !== undefined) account.termsAccepted = !termsChanged;
    if (deletedInDays !== undefined) account.deletionAt = this.now() + deletedInDays * DAY;
    if (account.level === '1' && !account.codes.activation) issueCode(this, account, 'activation');
    filePapers(this, account, papers);
  }

  /** An account with so many entries in its timeline. @param {number} count @param {string} [email] */
  addLargeAccount(count, email = 'viele.papiere@example.org') {
    const family = structuredClone(DEMO_ACCOUNTS.find(account => account.email === 'katharina.sommer@example.org'));
    if (!family) throw new Error('The family of the demo accounts is gone');
    const [{ number, parties }] = family.contracts;
    const papers = many({ count, days: 3650, contract: number, persons: parties.map(({ person }) => fullName(person)) });
    return this.addAccount({ ...family, email, shows: `${count} papers`, papers });
  }

  /** @param {string | undefined} email */
  find(email) {
    const account = this.accounts.get(key(email));
    const isDeleted = !!account?.deletionAt && this.now() >= account.deletionAt;
    return isDeleted ? undefined : account;
  }

  /** @param {Account} account @param {string} device */
  isPhoneOf(account, device) {
    return this.trustsEveryPhone || account.devices.includes(device);
  }

  /** @param {string} email @returns {Account} */
  account(email) {
    const account = this.find(email);
    if (!account) throw new Error(`The insurer knows no account "${email}"`);
    return account;
  }

  /** @param {Account} account @param {string} email */
  renameAccount(account, email) {
    this.accounts.delete(key(account.email));
    account.email = email;
    this.accounts.set(key(email), account);
  }

  /**
   * Puts a letter into the postbox. Who has not opened it gets the letter by post, unless it must be there `anyway`.
   * @param {Account} account
   * @param {{ subject: string, contract: string, at?: number, reference?: string, read?: boolean, settlement?: Settlement, anyway?: boolean }} letter
   */
  addLetter(account, { subject, contract, at = this.now(), reference = this.nextId('00'), read = false, settlement, anyway = false }) {
    if (!account.consents.postbox && !anyway) return undefined;
    /** @type {Letter} */
    const letter = {
      documentid: this.nextId('D'),
      betreff: subject,
      versanddatum: dayAndMinute(at),
      versandzeit: clockTime(at),
      ordnungsbegriff: reference,
      gelesen: read,
      vnr: contract,
      ...(settlement && { abrechnungsdaten: settlement }),
    };
    account.letters.push(letter);
    return letter;
  }

  /** Gives a submission another status. @param {string} submissionId @param {string} status @param {{ question?: string, amounts?: number[] }} [details] */
  moveSubmission(submissionId, status, details) {
    const [account, submission] = this.#owned('submissions', ({ submissionId: id }) => id === submissionId, submissionId);
    moveSubmission(this, account, submission, status, details);
    submission.movesByTime = false;
  }

  /** Gives a service request another status. @param {string} serviceRequestId @param {ServiceRequest['status']} status */
  moveServiceRequest(serviceRequestId, status) {
    const [account, request] = this.#owned('serviceRequests', ({ serviceRequestId: id }) => id === serviceRequestId, serviceRequestId);
    moveServiceRequest(this, account, request, status);
    request.movesByTime = false;
  }

  /** Brings an account's papers up to the present time. @param {Account} account */
  catchUp(account) {
    moveSubmissionsByTime(this, account);
    moveRequestsByTime(this, account);
  }

  /** Sends a code. The developer reads it on the console and on the page "/insurer". @param {Omit<Message, 'at'>} message */
  sendCode(message) {
    this.messages.push({ ...message, at: this.now() });
    this.#announce(`${message.by === 'post' ? 'Letter' : 'E-mail'} to ${message.to}: ${message.subject} ${message.code}`);
  }

  /** The code that was last sent to somebody. @param {string} email */
  codeFor(email) {
    const message = this.messages.findLast(({ to }) => key(to) === key(email));
    if (!message) throw new Error(`No code has been sent to ${email}`);
    return message.code;
  }

  /**
   * @template {'submissions' | 'serviceRequests'} K
   * @param {K} list @param {(item: Account[K][number]) => boolean} matches @param {string} id
   * @returns {[Account, Account[K][number]]}
   */
  #owned(list, matches, id) {
    for (const account of this.accounts.values()) {
      const item = /** @type {Account[K][number][]} */ (account[list]).find(matches);
      if (item) return [account, item];
    }
    throw new Error(`The insurer has nothing with the id "${id}"`);
  }
}

/** What a seeded account is unless the test says otherwise. */
const ORDINARY = /** @type {const} */ ({ shows: '', level: '2', roles: ['PKV'], channel: 'D', contracts: [] });

/** @param {string | undefined} email */
const key = email => (email ?? '').trim().toLowerCase();
