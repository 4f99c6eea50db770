import { inject, Service } from '@angular/core';
import { fateIn, replyFor, type Fate } from '../../core/back-office/fate';
import { Sequences, type Answered } from '../../core/back-office/sequences';
import type { OpenBatchRow } from '../run-state/batches';
import { PayrollRequests } from '../run-state/payroll-requests';
import { ClientReviewSubmitSummaryService } from './client-review-submit-summary-service';

/** As the submission names them: "SUBMITALL" stands for every code. */
type Timesheets = Pick<OpenBatchRow, 'batchNumber' | 'breakTypeValueCode' | 'payGroupCode'>;

/** Hands timesheets over to be processed; when the answer is lost, the lists of payrolls are asked. */
@Service()
export class TimesheetSubmission {
  private readonly service = inject(ClientReviewSubmitSummaryService);
  private readonly requests = inject(PayrollRequests);
  private readonly sequences = inject(Sequences);

  submit(timesheets: Timesheets) {
    const { batchNumber, breakTypeValueCode, payGroupCode } = timesheets;
    return this.sequences.of((answered) =>
      answered(
        this.service.getTimeSheetSubmitBatchData(batchNumber, breakTypeValueCode, payGroupCode),
      ).catch(async () =>
        replyFor(await this.fateOf(timesheets, answered), {
          done: '',
          'not done': `The timesheets of batch ${batchNumber} are still open: they were not submitted. Please try again.`,
          unknown: `There was no answer, so nobody knows yet whether the timesheets of batch ${batchNumber} were submitted. Please look at the list of payrolls in a few minutes, before you submit them once more.`,
        }),
      ),
    );
  }

  private async fateOf(timesheets: Timesheets, answered: Answered): Promise<Fate> {
    const isSent = (row: OpenBatchRow) =>
      row.batchNumber === timesheets.batchNumber &&
      [row.breakTypeValueCode, 'SUBMITALL'].includes(timesheets.breakTypeValueCode) &&
      [row.payGroupCode, 'SUBMITALL'].includes(timesheets.payGroupCode);
    const { fate } = await fateIn(
      answered(this.requests.getPayrollBatchListData()),
      'openTimesheetBatches',
      (open) => open.filter(isSent).every((row) => row.payrollStatusCode === 'TS.READY'),
    );
    if (fate !== 'unknown') return fate;
    // In place of an empty list, the back office says that no payroll is open.
    const { found } = await fateIn(
      answered(this.requests.getInprogressBatchListData()),
      'inprogressTimesheetBatches',
      (running) => running.some(isSent),
    );
    return found ? 'done' : 'unknown';
  }
}
