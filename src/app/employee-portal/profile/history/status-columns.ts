/*
 * Defines a change of status and the columns that show it, shared by the job history and the page
 * of all status changes.
 */
import { computed, inject, type Signal } from '@angular/core';
import type { Sparse } from '../../../core/back-office/filled';
import { dayInWords } from '../../../core/dates/calendar-day';
import { I18 } from '../../../core/i18n/i18';
import type { GridColumn } from '../../../core/ui/data-grid/column';

export type StatusChange = Sparse<
  Record<
    'statusDate' | 'statusCode' | 'statusDescription' | 'typeCode' | 'typeCodeDescription',
    string
  >
>;

/**
 * Call it where `inject` works, such as in a field initializer. The return type promises a caption
 * for each column, which `StatusHistory` uses as a title in print.
 */
export function statusColumns(): Signal<(GridColumn<StatusChange> & { caption: string })[]> {
  const i18 = inject(I18);
  // Being computed, the captions follow the texts when these change.
  return computed(() => {
    const texts = i18.comp_emp_his().StatusHistory;
    return [
      {
        field: 'statusDate',
        caption: texts.txt_sta_date,
        value: ({ statusDate }) => dayInWords(statusDate),
      },
      { field: 'statusCode', caption: texts.txt_sta_code },
      { field: 'statusDescription', caption: texts.txt_sta_desc, wrap: true },
      { field: 'typeCode', caption: texts.txt_type },
      { field: 'typeCodeDescription', caption: texts.txt_type_desc, wrap: true },
    ];
  });
}
