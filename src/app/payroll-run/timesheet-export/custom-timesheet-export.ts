import { Component, computed, DestroyRef, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { form, FormField, required } from '@angular/forms/signals';
import { finalize } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf, messageOf, replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AlertBox } from '../../core/messages/alert-box';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { FileService } from '../../core/files/file-service';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import {
  PayrollTimesheetCustomExportService,
  type ExportColumn,
  type ExportRow,
} from '../report-services';
import type { Roster } from '../run-state/batches';
import { timesheetCsv } from './timesheet-csv';

const sorts = [
  { value: 'LC', text: 'Location' },
  { value: 'DV', text: 'Division' },
  { value: 'DP', text: 'Department' },
  { value: 'SH', text: 'Shift' },
  { value: 'LCDVDPSH', text: 'Location, Division, Department, Shift' },
  { value: 'LCDVDP', text: 'Location, Division, Department' },
  { value: 'LCDP', text: 'Location, Department' },
  { value: 'DVDP', text: 'Division, Deparment' },
];

/** A layout has room for so many. */
const payCodeLimit = 4;

/** Saves the timesheets of a batch in a layout of the client, with the pay codes that the user chooses. */
@Component({
  selector: 'app-payroll-action-custom-download',
  imports: [AlertBox, DialogFrame, FormField, ReadOnlyField, SelectBox, TelvaroLoader],
  templateUrl: './custom-timesheet-export.html',
})
export class CustomTimesheetExport {
  private readonly authService = inject(AuthService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly payrollTimesheetCustomExportService = inject(
    PayrollTimesheetCustomExportService,
  );
  private readonly files = inject(FileService);
  private readonly destroyRef = inject(DestroyRef);
  protected readonly dialog = inject(DialogHandle);

  readonly roster = input.required<Roster>();

  protected readonly form = form(
    signal({
      layout: null as string | null,
      sortBy: null as string | null,
      payCodes: null as string[] | null,
      includeDefaultTimeHours: false,
    }),
    ({ layout, payCodes }) => {
      required(layout);
      // The user has to say which ones, though it may be none.
      required(payCodes);
    },
  );

  protected readonly choices = replyTo(
    () => this.authService.getToken() ?? undefined,
    () => this.clientAvailableCodesService.getPayrollCustomTimesheetExportDropdownData(),
  );
  protected readonly layouts = computed(() =>
    codeOptions(
      this.choices.data()?.availableTimeSheetLayouts,
      'timeSheetLayoutCode',
      'timeSheetLayoutDescription',
    ),
  );
  protected readonly payCodes = computed(() => {
    const chosen = this.form.payCodes().value() ?? [];
    const payCodes = this.choices.data()?.availablePayCodes;
    return codeOptions(payCodes, 'payCode', 'payCodeDescription').map((payCode) => ({
      ...payCode,
      disabled: chosen.length >= payCodeLimit && !chosen.includes(payCode.value),
    }));
  });
  protected readonly sorts = sorts;

  protected readonly isSending = signal(false);
  private readonly refusal = signal<ReplyMessage | undefined>(undefined);
  protected readonly message = computed(() => this.choices.message() ?? this.refusal());

  protected download(): void {
    const { layout, sortBy, payCodes, includeDefaultTimeHours } = this.form().value();
    this.isSending.set(true);
    this.refusal.set(undefined);
    this.payrollTimesheetCustomExportService
      .getTimeseetCustomExport({
        clientId: this.authService.getClientID(),
        payGroup: this.roster().payGroup.code,
        timeSheetLayout: layout!,
        sortBy: sortBy ?? '',
        payCodes: payCodes ?? [],
        includeDefaultHours: includeDefaultTimeHours,
        batchNumber: this.roster().batchNumber,
      })
      .pipe(
        takeUntilDestroyed(this.destroyRef),
        finalize(() => this.isSending.set(false)),
      )
      .subscribe({
        next: (reply) => {
          const body = bodyOf(reply);
          this.refusal.set(messageOf(body));
          if (!this.refusal()) this.save(body.customTimeSheetExport, body.columnNameList);
        },
        error: () => this.refusal.set({ type: 'warning', text: defaultText }),
      });
  }

  private save(rows?: ExportRow[], columns?: Sparse<ExportColumn>[]): void {
    // The layout names a column that it leaves free "column6" and the like.
    const headings = columns?.map((column) =>
      column.columnName?.includes('column') ? { ...column, columnName: '' } : column,
    );
    const { payGroup, batchNumber } = this.roster();
    const name = payGroup.code
      ? `${payGroup.code}-${payGroup.name}- custom - export`
      : `${batchNumber} - custom - export`;
    const text = timesheetCsv(rows, headings);
    this.files.save(`${name.toUpperCase()}.csv`, () => new Blob([text], { type: 'text/csv' }));
  }
}
