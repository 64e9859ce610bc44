import { Pipe, PipeTransform } from '@angular/core';
import { formatDate, parseDate } from '../common/dates';

/** `'05.03.2026-09:05:07' | dateFormat: 'DD.MM.YYYY-HH:mm:ss' : 'DD.MM.YYYY'`. A text that is no such date is shown as it is. */
@Pipe({ name: 'dateFormat' })
export class DateFormatPipe implements PipeTransform {
  transform(value: string | null | undefined, inputFormat: string, outputFormat: string): string {
    const text = value ?? '';
    const date = parseDate(text, inputFormat);
    return date ? formatDate(date, outputFormat) : text;
  }
}
