/** A card that dials no number. */
export const withoutPhone = { phoneNumber: '', phoneNumberFormatted: '' };

/** A card that opens neither a partner's app nor a web page, and dials no number. */
export const opensNothing = { appName: '', webLinkUrl: '', ...withoutPhone };

/** Captions of the two buttons of a contact card. */
export const contactButtons = { phoneLabel: 'Anruf', mailLabel: 'E-Mail' };
