import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';

/** Hands timesheets over to be processed. */
@Service()
export class ClientReviewSubmitSummaryService {
  private readonly backOffice = inject(BackOffice);

  /** "SUBMITALL" in place of a code stands for all breaks, or all pay groups, of the batch. */
  getTimeSheetSubmitBatchData(
    batchNumber: string,
    breakTypeValueCode: string,
    payGroupCode: string,
  ) {
    return this.backOffice.envelope('clientPayrollGetTimeSheetSubmitBatch', {
      batchNumber,
      breakTypeValueCode,
      payGroupCode,
    });
  }
}
