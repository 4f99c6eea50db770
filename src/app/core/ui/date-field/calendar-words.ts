/*
 * Gets the calendar's labels from the browser's own date formatting: each method names a date with
 * the wanted weekday or month, and `write` prints just that part.
 */
import { DOCUMENT, inject, Injectable } from '@angular/core';
import { NgbDatepickerI18n, type NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';

/** The months and days of a calendar, in the language of the page. */
@Injectable()
export class CalendarWords extends NgbDatepickerI18n {
  private readonly language = inject(DOCUMENT).documentElement.lang || 'en';

  getWeekdayLabel(weekday: number, width: Intl.DateTimeFormatOptions['weekday'] = 'narrow') {
    // May 2000 began on a Monday.
    return this.write({ year: 2000, month: 5, day: weekday }, { weekday: width });
  }

  getMonthShortName(month: number) {
    return this.write({ year: 2000, month, day: 1 }, { month: 'short' });
  }

  getMonthFullName(month: number) {
    return this.write({ year: 2000, month, day: 1 }, { month: 'long' });
  }

  getDayAriaLabel(day: NgbDateStruct) {
    return this.write(day, { dateStyle: 'full' });
  }

  private write({ year, month, day }: NgbDateStruct, options: Intl.DateTimeFormatOptions): string {
    // Months count from 1 here but from 0 in `Date.UTC`. Building and printing both use UTC, or
    // west of Greenwich 1 March would read as February.
    const date = new Date(Date.UTC(year, month - 1, day));
    return date.toLocaleDateString(this.language, { ...options, timeZone: 'UTC' });
  }
}
