/*
 * Lets the user choose a layout, a sort and pay codes, requests the matching rows and saves them
 * as a CSV file. The lists are filled from one reply, whose message may be shown as well. Pressing
 * download turns the form's value into a request, and the callback given to the file request
 * decides between showing the reply's message and writing the file. Messages from these sources
 * share one place, where the latest file goes before the lists.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import type { Sparse } from '../../core/back-office/filled';
import { bodyOf, messageOf, replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { AlertBox } from '../../core/messages/alert-box';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { FileService } from '../../core/files/file-service';
import { AuthService } from '../../core/session/auth-service';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { ReadOnlyField } from '../../core/ui/field/read-only-field';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { fileRequest } from '../../reporting/export/file-request';
import type { Roster } from '../run-state/batches';
import {
  PayrollTimesheetCustomExportService,
  type ExportColumn,
  type ExportRow,
} from './export-services';
import { timesheetCsv } from './timesheet-csv';

/**
 * A combined value strings the two-letter codes together in the order of its text: LC, DV and DP
 * make LCDVDP.
 */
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

/**
 * Takes the place of an empty list; being disabled, it can be read but not chosen.
 */
const noLayout = { value: '', text: 'No Timesheet Layouts found', disabled: true };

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
  protected readonly dialog = inject(DialogHandle);

  readonly roster = input.required<Roster>();

  /**
   * Null means that nothing was chosen yet. An empty list of pay codes is an answer and passes the
   * rule, null does not. The sort has no rule and may stay null.
   */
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
  protected readonly layouts = computed(() => {
    const layouts = codeOptions(
      this.choices.data()?.availableTimeSheetLayouts,
      'timeSheetLayoutCode',
      'timeSheetLayoutDescription',
    );
    return layouts.length ? layouts : [noLayout];
  });
  /**
   * Once four are chosen, the others are disabled, but those four stay enabled so that one can be
   * taken back. With three chosen, each can still be picked. The limit has to agree with the
   * number of pay codes that the export service sends.
   */
  protected readonly payCodes = computed(() => {
    const chosen = this.form.payCodes().value() ?? [];
    const payCodes = this.choices.data()?.availablePayCodes;
    return codeOptions(payCodes, 'payCode', 'payCodeDescription').map((payCode) => ({
      ...payCode,
      disabled: chosen.length >= payCodeLimit && !chosen.includes(payCode.value),
    }));
  });
  protected readonly sorts = sorts;

  protected readonly file = fileRequest();
  /** Came beside the rows of the latest file. */
  private readonly information = signal<ReplyMessage | undefined>(undefined);
  /**
   * The first one present wins: what the file request reports, then the word beside saved rows,
   * then that of the lists. The last one therefore shows again when the other two are empty.
   */
  protected readonly message = computed(
    () => this.file.message() ?? this.information() ?? this.choices.message(),
  );

  protected download(): void {
    // The assertion on the layout below checks nothing at run time; it relies on the form's rule
    // having been met. A sort left at null goes on as an empty string, which the service leaves
    // out of the request.
    const { layout, sortBy, payCodes, includeDefaultTimeHours } = this.form().value();
    const request = this.payrollTimesheetCustomExportService.getTimeseetCustomExport({
      clientId: this.authService.getClientID(),
      payGroup: this.roster().payGroup.code,
      timeSheetLayout: layout!,
      sortBy: sortBy ?? '',
      payCodes: payCodes ?? [],
      includeDefaultHours: includeDefaultTimeHours,
      batchNumber: this.roster().batchNumber,
    });
    // Cleared before the new request starts, or the word of the previous file would still stand
    // there while this one is fetched.
    this.information.set(undefined);
    this.file.start('Custom Timesheet Export', request, async (reply) => {
      const body = bodyOf(reply);
      const [message, rows] = [messageOf(body), body.customTimeSheetExport];
      // A warning stops the file even if rows came, and so does any other message without rows. A
      // message of another type beside rows is kept and the file is written. Without a message it
      // goes on to save, also when there are no rows.
      if (message && (message.type === 'warning' || !rows?.length)) return message;
      this.information.set(message);
      return this.save(rows, body.columnNameList);
    });
  }

  /**
   * A heading such as "column6" becomes an empty string, not undefined: timesheetCsv would put the
   * column's id in place of undefined. The column itself stays, so the values below keep their
   * places.
   */
  private save(rows?: ExportRow[], columns?: Sparse<ExportColumn>[]): Promise<void> {
    // The layout names a column that it leaves free "column6" and the like.
    const headings = columns?.map((column) =>
      column.columnName?.includes('column') ? { ...column, columnName: '' } : column,
    );
    const { payGroup, batchNumber } = this.roster();
    // Pay group W named Weekly gives "W-WEEKLY- CUSTOM - EXPORT.csv"; without a code, batch 7
    // gives "7 - CUSTOM - EXPORT.csv". The ending is added after the change to capitals and stays
    // small.
    const name = payGroup.code
      ? `${payGroup.code}-${payGroup.name}- custom - export`
      : `${batchNumber} - custom - export`;
    const text = timesheetCsv(rows, headings);
    return this.files.save(
      `${name.toUpperCase()}.csv`,
      () => new Blob([text], { type: 'text/csv' }),
    );
  }
}
