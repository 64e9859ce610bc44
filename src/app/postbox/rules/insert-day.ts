import { DateFormatPipe } from '../../core/forms/date-format.pipe';
import { escapeMarkup } from '../../core/texts/markup';

/** Without a day, the text goes without its "am" or "vom", too. What it gives is mark-up. */
export function insertDay(text: string, time: string | undefined): string {
  const day = new DateFormatPipe().transform(time, 'DD.MM.YYYY-HH:mm:ss', 'DD.MM.YYYY');
  return day ? text.replace('{{date}}', () => escapeMarkup(day)) : text.replace(/ (am|vom) \{\{date\}\}/, '');
}
