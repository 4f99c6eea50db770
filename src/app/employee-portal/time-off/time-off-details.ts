/*
 * Shows the employee's time-off transactions as a grid in a dialog. The reply supplies the rows,
 * while the columns are computed from the texts and the kind of device. On a phone or tablet three
 * of the eight columns are hidden and the grid gets no card mode; elsewhere all eight are visible.
 */
import { Component, computed, inject } from '@angular/core';
import type { Sparse } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { SvSessionService } from '../../core/session/sv-session-service';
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
        [cards]="isMobileOrTablet ? undefined : 'narrow'"
        [label]="texts().txt_det"
        [emptyText]="texts().Popup.txt_none"
        [rows]="data.employeePtoDetails"
        [columns]="columns()"
      />
    </app-dialog-frame>
  `,
  styles: `
    @media (max-width: 575.98px) {
      app-data-grid {
        --grid-cell-padding: 0.5rem 0.1875rem;

        font-size: 0.8125rem;
      }
    }
  `,
})
export class TimeOffDetails {
  private readonly service = inject(EmployeeCompensationPTOService);
  protected readonly texts = inject(I18).comp_timeoff_det;
  /**
   * Read once when the dialog is created, so the layout does not follow a later change.
   */
  protected readonly isMobileOrTablet = inject(SvSessionService).isMobileOrTablet();

  /**
   * The details depend on no input, so the source is simply a constant.
   */
  protected readonly details = replyTo(
    () => true,
    () => this.service.getCompensationPTOViewDetail(),
  );
  protected readonly columns = computed((): GridColumn<Sparse<TimeOffTransaction>>[] => {
    const texts = this.texts().Popup;
    // Hides the reference number, the code and the comment on a phone or tablet.
    const visible = !this.isMobileOrTablet;
    // On a phone their captions break, so that all five columns fit.
    const hours = { align: 'right', ...(!visible && { width: 48 }) } as const;
    // With `visible` true, the spread in `hours` is given false, which adds no property, so the
    // hour columns have no width of their own. On a phone or tablet each of the three gets 48.
    return [
      { field: 'referenceNumber', caption: texts.txt_ref, visible },
      { field: 'effectiveDate', caption: texts.txt_date, format: 'date' },
      { field: 'absenceCode', caption: texts.txt_code, visible },
      { field: 'absenceDescription', caption: texts.txt_desc, class: 'text-wrap' },
      { field: 'hoursAbsent', caption: texts.txt_hrs_tkn, ...hours },
      { field: 'hoursAccrued', caption: texts.txt_hrs_acc, ...hours },
      { field: 'hoursCarriedOver', caption: texts.txt_carry, ...hours },
      { field: 'comment', caption: texts.txt_comment, wrap: true, visible },
    ];
  });
}
