import { Component, computed, inject } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { DialogFrame } from '../../core/ui/dialog/dialog';
import type { TimeOffTransaction } from '../../employees/time-off/client-employee-pto-service';
import { EmployeeCompensationPTOService } from './employee-compensation-pto-service';

/** Every entry behind the employee's balances. */
@Component({
  selector: 'app-compensation-paid-time-off-modal',
  imports: [DataGrid, DialogFrame, Loaded],
  template: `
    <app-dialog-frame [title]="texts().title">
      <h2 class="h5">{{ texts().title }} {{ texts().txt_det }}</h2>
      <app-data-grid
        *appLoaded="details; let data"
        cards="narrow"
        [label]="texts().txt_det"
        [emptyText]="texts().Popup.txt_none"
        [rows]="data.employeePtoDetails ?? []"
        [columns]="columns()"
      />
    </app-dialog-frame>
  `,
})
export class TimeOffDetails {
  private readonly service = inject(EmployeeCompensationPTOService);
  protected readonly texts = inject(I18).comp_timeoff_det;

  protected readonly details = replyTo(
    () => true,
    () => this.service.getCompensationPTOViewDetail(),
  );
  protected readonly columns = computed((): GridColumn<TimeOffTransaction>[] => {
    const texts = this.texts().Popup;
    return [
      { field: 'referenceNumber', caption: texts.txt_ref },
      { field: 'effectiveDate', caption: texts.txt_date, format: 'date' },
      { field: 'absenceCode', caption: texts.txt_code },
      { field: 'absenceDescription', caption: texts.txt_desc },
      { field: 'hoursAbsent', caption: texts.txt_hrs_tkn, align: 'right' },
      { field: 'hoursAccrued', caption: texts.txt_hrs_acc, align: 'right' },
      { field: 'hoursCarriedOver', caption: texts.txt_carry, align: 'right' },
      { field: 'comment', caption: texts.txt_comment, wrap: true },
    ];
  });
}
