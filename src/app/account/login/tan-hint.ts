import { escapeMarkup } from '../../core/texts/markup';
import { TEXTS } from '../../core/texts/text-table';

/** Tells where the code was sent and how long it counts. The result is mark-up. */
export function tanHint(eMail: string, minutesLeft: number): string {
  const texts = TEXTS.tanRedeem;
  const address = escapeMarkup(eMail || texts.defaultNoEmail);
  const timeLeft = texts.hintBestaetigungscodeValidTime3a + minutesLeft + texts.hintBestaetigungscodeValidTime3b;
  return [
    `${texts.hintBestaetigungscodeValidTime1} <strong>${address}</strong>${texts.hintBestaetigungscodeValidTime2}`,
    `<strong>${timeLeft}</strong>${texts.hintBestaetigungscodeValidTime4}`,
  ].join('');
}
