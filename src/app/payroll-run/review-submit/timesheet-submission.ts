import { inject, Service } from '@angular/core';
import { shareReplay, tap } from 'rxjs';
import type { Envelope, ReplyMessages } from '../../core/back-office/back-office';
import { listIn, proven } from '../../core/back-office/fate';
import { filled, type Sparse } from '../../core/back-office/filled';
import { bodyOf, isRefused, messageOf, type BodyOf } from '../../core/back-office/reply';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import { ofCompany } from '../../core/session/memory';
import { joined } from '../../core/ui/text/texts';
import type { OpenBatchRow } from '../run-state/batches';
import { PayrollRequests, type TimesheetSelection } from '../run-state/payroll-requests';
import {
  ClientReviewSubmitSummaryService,
  type QuickSummaryReply,
} from './client-review-submit-summary-service';

/** As the submission names them: "SUBMITALL" stands for every code. */
const noTimesheets = { batchNumber: '', breakTypeValueCode: '', payGroupCode: '' };
type Timesheets = typeof noTimesheets;

type Totals = BodyOf<Envelope<QuickSummaryReply>>;

interface Review {
  selection: TimesheetSelection;
  /** Once they are there */
  totals?: Totals;
  /** Why these totals count until the user has seen newer ones. */
  objection?: 'changed' | 'unread';
}

/**
 * Hands timesheets over to be processed, unless they have changed since the user looked through them.
 * When the answer is lost, the lists of payrolls are asked.
 */
@Service()
export class TimesheetSubmission {
  private readonly service = inject(ClientReviewSubmitSummaryService);
  private readonly requests = inject(PayrollRequests);
  private readonly sequences = inject(Sequences);
  private readonly latestReview = ofCompany<Review | undefined>(undefined);

  /** The totals of all codes, for a user who looks through the timesheets. */
  review(selection: TimesheetSelection) {
    const former = this.latestReview();
    const isUnseen = former?.objection && isSameSelection(former.selection, selection);
    const review: Review = isUnseen ? { ...former } : { selection };
    this.latestReview.set(review);
    const take = (totals?: Totals) => {
      const isSeen = totals && !isRefused(totals);
      // Else the next press would submit hours that nobody has seen.
      if (!isSeen && review.objection === 'changed') return;
      Object.assign(review, { totals, objection: undefined });
    };
    return this.readTotals(selection).pipe(
      tap({ next: (reply) => take(bodyOf(reply)), error: () => take() }),
      // Who goes on to another report reviews the same timesheets.
      shareReplay(1),
    );
  }

  submit(timesheets: Timesheets) {
    const { batchNumber, breakTypeValueCode, payGroupCode } = timesheets;
    return this.sequences.of((answered) => {
      const change = async (): Promise<ReplyMessages> => {
        const objection = await this.objectionTo(batchNumber, answered);
        if (objection) return { errorMessage: [objection] };
        return answered(
          this.service.getTimeSheetSubmitBatchData(batchNumber, breakTypeValueCode, payGroupCode),
        );
      };
      return proven(change, {
        entries: () => this.submitted(timesheets, answered),
        key: (batchNumber) => batchNumber,
        isIt: () => true,
        texts: {
          done: '',
          'not done': `The submission of batch ${batchNumber} failed. Please try again.`,
          unknown: `There was no answer, so we do not know whether the timesheets of batch ${batchNumber} were submitted. Please look at the list of payrolls in a few minutes, before you submit them again.`,
        },
      });
    });
  }

  private readTotals(selection: TimesheetSelection) {
    return this.service.getTimeSheetQuickSummaryData(selection, { sortType: '', sortValue: '' });
  }

  /** Others may have saved hours that the user hasn't seen. */
  private async objectionTo(batchNumber: string, answered: Answered): Promise<string | undefined> {
    const review = this.latestReview();
    const { selection, totals } = review ?? {};
    if (selection?.batchNumber !== batchNumber || !totals || isRefused(totals)) return undefined;
    const current = await answered(this.readTotals(selection)).catch(() => undefined);
    const changed = current && !isRefused(current) ? changedCodes(totals, current) : undefined;
    if (changed?.size === 0) return undefined;
    // No payroll may hang on a report: what can't be read objects only once.
    review!.objection = changed ? 'changed' : 'unread';
    if (!changed) {
      const lack =
        messageOf(current)?.text ??
        'their totals could not be loaded again, so we do not know whether anything has changed since you looked through them. Please try again.';
      return `The timesheets were not submitted: ${lack}`;
    }
    const codes = joined(', ', ...changed);
    return `The timesheets have changed since you looked through them${codes && `: ${codes}`}. They were not submitted. Please look at the new totals first.`;
  }

  /** The batch, once all of these timesheets are in; nothing when the lists don't tell. */
  private async submitted(timesheets: Timesheets, answered: Answered) {
    const { batchNumber } = timesheets;
    const isMeant = (row: Sparse<OpenBatchRow>) => {
      const { breakTypeValueCode, payGroupCode } = filled(row, noTimesheets);
      return (
        row.batchNumber === batchNumber &&
        [breakTypeValueCode, 'SUBMITALL'].includes(timesheets.breakTypeValueCode) &&
        [payGroupCode, 'SUBMITALL'].includes(timesheets.payGroupCode)
      );
    };
    const open = await listIn(
      answered(this.requests.getPayrollBatchListData()),
      'openTimesheetBatches',
    );
    const rows = open?.filter(isMeant);
    if (rows?.length) {
      return rows.every((row) => row.payrollStatusCode === 'TS.READY') ? [batchNumber] : [];
    }
    const running = await listIn(
      answered(this.requests.getInprogressBatchListData()),
      'inprogressTimesheetBatches',
    );
    return running?.some(isMeant) ? [batchNumber] : undefined;
  }
}

function isSameSelection(one: TimesheetSelection, other: TimesheetSelection): boolean {
  return (
    one.batchNumber === other.batchNumber &&
    one.breakTypeValueCode === other.breakTypeValueCode &&
    one.payGroupCode === other.payGroupCode
  );
}

/** What the user has seen of the totals */
const seen = [
  'payCodeDescription',
  'deductionCode',
  'deductionCodeDescription',
  'hours',
  'hoursWorked',
  'fixedRateUnit',
  'fixedRateAmount',
  'amount',
];

/** By their names */
function changedCodes(before: Totals, now: Totals) {
  const [old, current] = [before, now].map(
    ({ earningsSummary, deductionsSummary }) =>
      new Map([
        ...(earningsSummary || []).map(
          (line) => [JSON.stringify(line, seen), line.payCodeDescription] as const,
        ),
        ...(deductionsSummary || []).map(
          (line) => [JSON.stringify(line, seen), line.deductionCodeDescription] as const,
        ),
      ]),
  );
  const changed = [...old, ...current].filter(([line]) => !old.has(line) || !current.has(line));
  return new Set(changed.map(([, name]) => name));
}
