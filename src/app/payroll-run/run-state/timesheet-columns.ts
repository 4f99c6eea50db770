import { Service } from '@angular/core';
import { filled, type Sparse } from '../../core/back-office/filled';
import type { Roster } from './batches';
import { kept } from './kept';
import type { RosterReply } from './payroll-requests';
import {
  isShownIn,
  noProfile,
  timesheetFrom,
  type DeductionCodeColumn,
  type PayCodeColumn,
  type PayCodeView,
  type RosterProfile,
  type Timesheet,
  type TimesheetRow,
} from './timesheet';

/** With at least one profile; its employees may be missing. */
export type OpenedRoster = Sparse<RosterReply> & {
  batchTimeSheetProfile: Sparse<RosterProfile>[];
};

/** The columns of the open roster, and which of them its user sees. */
@Service()
export class TimesheetColumns {
  readonly payCodes = kept<PayCodeColumn[]>('paycodes', []);
  readonly deductionCodes = kept<DeductionCodeColumn[]>('deductions', []);
  readonly userViewPayCodes = kept<Sparse<PayCodeView>[]>('userViewPayCodes', []);
  readonly defaultUserViewPayCodes = kept<Sparse<PayCodeView>[]>('defaultUserViewPayCodes', []);

  /** Shows these pay codes. What is taken out of the grid stays in the user's view. */
  show(codes: ReadonlySet<string>): void {
    this.payCodes.update((all) =>
      all.map((payCode) => ({ ...payCode, isDefault: codes.has(payCode.code) })),
    );
    this.userViewPayCodes.update((view) => {
      const known = new Set(view.map(({ userViewPayCode }) => userViewPayCode));
      const added = [...codes].filter((code) => !known.has(code));
      // The order of the view is that of the columns.
      return [
        ...view.map((entry) =>
          codes.has(entry.userViewPayCode ?? '') ? { ...entry, userViewShowPayCode: true } : entry,
        ),
        ...added.map((code) => ({ userViewPayCode: code, userViewShowPayCode: true })),
      ];
    });
  }

  /** The client's own choice, with more room for decimals */
  resetDefaults(): void {
    const view = this.defaultUserViewPayCodes();
    this.payCodes.update((all) =>
      all.map((payCode) => ({
        ...payCode,
        isDefault: isShownIn(view, payCode.code),
        editorOptions: { format: '#0,###.####' },
      })),
    );
    this.userViewPayCodes.set(
      this.payCodes().map(({ code, isDefault }) => ({
        userViewPayCode: code,
        userViewShowPayCode: isDefault,
      })),
    );
  }

  /** The choice is the user's alone: the back office isn't told of it. */
  showDeductions(codes: ReadonlySet<string>): void {
    this.deductionCodes.update((all) =>
      all.map((deduction) => ({ ...deduction, isDefault: codes.has(deduction.code) })),
    );
  }

  /** Takes in the reply that opens a roster. Answers with the roster and its employees. */
  take(roster: Roster, reply: OpenedRoster): Roster {
    const profile = filled(reply.batchTimeSheetProfile[0], noProfile);
    const { payCodes, deductionCodes, employees } = sheetOf(roster, reply);
    this.payCodes.set(payCodes);
    this.deductionCodes.set(deductionCodes);
    this.userViewPayCodes.set(profile.userViewPayCodes);
    this.defaultUserViewPayCodes.set(profile.defaultUserViewPayCodes);
    return { ...roster, employees, payRateShow: profile.showPayRates };
  }

  /** Rows that were read again below these columns, whose codes the client may have retired since. */
  rowsOf(roster: Roster, reply: OpenedRoster): TimesheetRow[] {
    const columns = [...this.payCodes(), ...this.deductionCodes()];
    const { employees } = sheetOf(roster, reply);
    for (const row of employees) {
      for (const { columnMapping } of columns) row[columnMapping] ??= 0;
    }
    return employees;
  }
}

function sheetOf(
  roster: Roster,
  { batchTimeSheetProfile, batchEmployeesTimeSheet }: OpenedRoster,
): Timesheet {
  const payGroups = batchTimeSheetProfile.find(
    ({ batchNumber }) => batchNumber === roster.batchNumber,
  )?.batchPayGroups;
  return timesheetFrom(roster, batchTimeSheetProfile[0], payGroups ?? [], batchEmployeesTimeSheet);
}
