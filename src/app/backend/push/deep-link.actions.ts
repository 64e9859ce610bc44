/**
 * Sets or clears the stored deep-link flag, by its argument.
 */
export class SetDeepLinkRequested {
  static readonly type = '[DEEP_LINK]: SetDeepLinkRequested';
  constructor(readonly deepLinkRequested: boolean) {}
}
