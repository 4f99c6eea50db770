import { computed, inject, type Signal } from '@angular/core';
import type { Sparse } from '../../../core/back-office/filled';
import { dateOf, dayOf } from '../../../core/dates/calendar-day';
import { I18 } from '../../../core/i18n/i18';
import type { GridColumn } from '../../../core/ui/data-grid/column';

export type StatusChange = Sparse<
  Record<
    'statusDate' | 'statusCode' | 'statusDescription' | 'typeCode' | 'typeCodeDescription',
    string
  >
>;

export function statusColumns(): Signal<(GridColumn<StatusChange> & { caption: string })[]> {
  const i18 = inject(I18);
  return computed(() => {
    const texts = i18.comp_emp_his().StatusHistory;
    return [
      {
        field: 'statusDate',
        caption: texts.txt_sta_date,
        value: ({ statusDate }) => dayText(statusDate),
      },
      { field: 'statusCode', caption: texts.txt_sta_code },
      { field: 'statusDescription', caption: texts.txt_sta_desc, wrap: true },
      { field: 'typeCode', caption: texts.txt_type },
      { field: 'typeCodeDescription', caption: texts.txt_type_desc, wrap: true },
    ];
  });
}

/** "Mar 07, 2025", in the language of the page; a text that is no date shows as it came. */
export function dayText(date: string | null | undefined): string {
  const day = dayOf(date);
  if (!day) return date ?? '';
  return dateOf(day).toLocaleDateString(document.documentElement.lang || 'en', {
    year: 'numeric',
    month: 'short',
    day: '2-digit',
  });
}
