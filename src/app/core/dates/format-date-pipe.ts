/*
 * Writes a `Date` or a picker's day in long US English form, whatever the language of the page.
 */
import { Pipe, PipeTransform } from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { dateOf } from './calendar-day';

/** "December 31, 2026" for a date; a text stays as it is. */
@Pipe({ name: 'formatDate' })
export class FormatDatePipe implements PipeTransform {
  transform(date: Date | NgbDateStruct | string | null | undefined): string {
    if (!date || typeof date === 'string') return date || '';
    const day = date instanceof Date ? date : dateOf(date);
    // An invalid `Date` is still truthy and gets this far; `toLocaleDateString` would show
    // "Invalid Date".
    if (Number.isNaN(day.getTime())) return '';
    return day.toLocaleDateString('en-US', { dateStyle: 'long' });
  }
}
