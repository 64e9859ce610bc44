const JSON_MIME = /^(application\/json|[^;/ \t]+\/[^;/ \t]+\+json)[ \t]*(;.*)?$/i;

/** Settings of a REST client, and its choice among the media types of an operation. */
export class ApiConfiguration {
  /** Base address of a client that is given none of its own. */
  readonly basePath?: string;
  readonly withCredentials?: boolean;
  readonly apiKeys?: Record<string, string>;
  readonly username?: string;
  readonly password?: string;
  readonly accessToken?: string;

  constructor(settings: Partial<ApiConfiguration> = {}) {
    Object.assign(this, settings);
  }

  selectHeaderAccept(types: readonly string[]): string | undefined {
    return this.preferJson(types);
  }

  selectHeaderContentType(types: readonly string[]): string | undefined {
    return this.preferJson(types);
  }

  isJsonMime(type: string): boolean {
    return JSON_MIME.test(type);
  }

  private preferJson(types: readonly string[]): string | undefined {
    return types.find(type => this.isJsonMime(type)) ?? types[0];
  }
}
