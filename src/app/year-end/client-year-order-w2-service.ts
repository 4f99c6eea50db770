import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';

interface CopyOrder {
  /** "1" for none, "2" for PDF, "3" for paper. */
  copyCode: string | number;
  updateDate: string;
  updateTime: string;
}

/** The employer's copies of the employees' W-2s, ordered once a year. */
@Service()
export class ClientYearOrderW2Service {
  private readonly backOffice = inject(BackOffice);

  getOrderW2CopiesData(year: number) {
    return this.backOffice.envelope<{ w2EmployerCopies: '' | CopyOrder[] }>(
      'getW2OrderEmployerCopies',
      { year },
    );
  }

  submitW2Consideration(year: number, copyCode: number) {
    return this.backOffice.envelope('submitW2OrderEmployerCopies', { year, copyCode });
  }
}
