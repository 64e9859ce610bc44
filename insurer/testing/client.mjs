// @ts-check
/** Speaks to the insurer as the app does: keeps the cookie, echoes the token, names its device. */

/** @typedef {Awaited<ReturnType<import('../server.mjs').startInsurer>>} Insurer */
/** @typedef {{ status: number, body: any, code?: string, headers: Headers }} Reply */

const DOMAIN = '/valdoria/heltrava/';

export class Client {
  /** @type {string | undefined} */
  cookie;
  /** @type {string | undefined} */
  token;

  /** @param {Insurer} insurer @param {{ device?: string, site?: number }} [options] */
  constructor(insurer, { device, site = 0 } = {}) {
    this.insurer = insurer;
    this.device = device;
    this.origin = insurer.origins[site];
  }

  /** @param {string} route "POST v4/auth" or "GET protected/submissions" @param {unknown} [body] @param {Record<string, string>} [headers] @returns {Promise<Reply>} */
  async call(route, body, headers = {}) {
    const [method, path] = route.split(' ');
    const response = await fetch(this.origin + DOMAIN + path.replace(/^(public|protected|private)\//, '$1/03/'), {
      method,
      headers: {
        ...(this.device && { deviceToken: this.device }),
        ...(this.cookie && { cookie: this.cookie }),
        ...(this.token && { 'X-CSRF-TOKEN': this.token }),
        ...(body !== undefined && { 'Content-Type': 'application/json' }),
        ...headers,
      },
      body: body === undefined ? undefined : typeof body === 'string' ? body : JSON.stringify(body),
    });
    this.cookie = response.headers.get('set-cookie')?.split(';')[0] ?? this.cookie;
    this.token = response.headers.get('x-csrf-token') ?? this.token;
    const isJson = response.headers.get('content-type')?.includes('json');
    const content = isJson ? await response.json() : Buffer.from(await response.arrayBuffer());
    return { status: response.status, body: content, code: content?.ErrorCode, headers: response.headers };
  }

  /** Signs in as the web mailbox does, with the e-mailed code. @param {string} email @param {string} [password] */
  async signIn(email, password = 'Sommer2026') {
    const credentials = { benutzername: email, passwort: password, nutzungsbedingungenakzeptiert: 'true' };
    const asked = await this.call('POST v4/auth', credentials);
    if (asked.code !== '108') return asked;
    return this.call('POST v4/auth', { ...credentials, tan: this.insurer.world.codeFor(email) });
  }

  /** Registers this client's device and signs in as a phone does. @param {string} email @param {string} [password] */
  async signInOnPhone(email, password = 'Sommer2026') {
    const credentials = { benutzername: email, passwort: password, vendorId: this.device };
    await this.call('POST v4/regnewdev', credentials);
    await this.call('POST v4/regnewdev', { ...credentials, tan: this.insurer.world.codeFor(email) });
    return this.call('POST v4/auth', credentials);
  }
}
