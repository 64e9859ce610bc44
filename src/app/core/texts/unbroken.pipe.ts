import { Pipe, PipeTransform } from '@angular/core';

const COUNTED = '(?:Byte|[KM]B|Euro|€|%|Uhr|Sekunde|Minute|Stunde|Tag|Arbeitstag|Woche|Monat|Jahr)\\w*';
const PHONE_NUMBER = '(?:\\+|\\b0)\\d[\\d /-]{4,}\\d';
const WORD_BEFORE_DASH = '[^\\s<>]+ [-–](?= )';
const DONE = '<span class="unbroken">.*?</span>';
const PARTS = new RegExp(`(${DONE}|<[^>]*>)|\\d[\\d.,]* ${COUNTED}|${PHONE_NUMBER}|${WORD_BEFORE_DASH}|->`, 'g');

/** Takes and gives mark-up, in which "30 Minuten" and "030-23125-101" stay on one line. */
export function keepTogether(markup: string): string {
  return markup.replace(PARTS, (part, tag) => tag ?? `<span class="unbroken">${part}</span>`);
}

/** For texts that code has put together: `[innerHTML]="text() | unbroken"`. Those of the table come so from `translate`. */
@Pipe({ name: 'unbroken' })
export class UnbrokenPipe implements PipeTransform {
  readonly transform = keepTogether;
}
