/** Free space below each card, in pixels. The list reserves it together with the card. */
export const CARD_GAP = 15;
