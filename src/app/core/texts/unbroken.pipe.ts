import { Pipe, PipeTransform } from '@angular/core';

const NO_BREAK_SPACE = '\u00a0';
const WORD_JOINER = '\u2060';

const COUNTED = '(?:Byte|[KM]B|Euro|€|%|Uhr|Sekunde|Minute|Stunde|Tag|Arbeitstag|Woche|Monat|Jahr)\\w*';
const PHONE_NUMBER = '(?:\\+|\\b0)\\d[\\d /-]{4,}\\d';
const PARTS = new RegExp(`(<[^>]*>)|\\d[\\d.,]* ${COUNTED}|${PHONE_NUMBER}|->`, 'g');

/** "30 Minuten", "030-23125-101" and the arrow "->" stay on one line. For plain texts and for mark-up. A text that is missing is empty. */
export function keepTogether(text: string | null | undefined): string {
  return (text ?? '').replace(PARTS, (part, tag) => tag ?? part.replace(/ /g, NO_BREAK_SPACE).replace(/[-/]/g, `$&${WORD_JOINER}`));
}

/** For texts that code has put together. Those of the table come so from `translate`. */
@Pipe({ name: 'unbroken' })
export class UnbrokenPipe implements PipeTransform {
  readonly transform = keepTogether;
}
