// @ts-check
/** What the address check knows. Other postcodes of five digits are believed. */
export const KNOWN_TOWNS = {
  '01067': 'Dresden',
  12167: 'Berlin',
  20095: 'Hamburg',
  28195: 'Bremen',
  50667: 'Köln',
  60311: 'Frankfurt am Main',
  70173: 'Stuttgart',
  80331: 'München',
};

/** Postcodes of companies that get so much post that they have their own. */
export const LARGE_CUSTOMER_POSTCODES = ['20088', '50601'];
