import { inject, Service } from '@angular/core';
import { BackOffice } from '../core/back-office/back-office';
import type { EndpointKey } from '../core/back-office/endpoints';

/** An employee's W-2 and 1095-C forms, and whether they come on paper. */
@Service()
export class EmployeeDetailsW2Service {
  private readonly backOffice = inject(BackOffice);

  getW2Files<Form>(employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; emp1095Response?: { data: Form[] } }>(
      'employeeSOAPGetW2Data',
      { clientId, employeeId },
    );
  }

  /** One form; `FORM_FILE` is the content of its PDF. */
  getEswW2File(tRef: string, fRef: string, employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; Table?: { FORM_FILE: string }[] }>(
      'employeeSOAPGetW2FileData',
      { tRef, fRef, employeeId, clientId },
    );
  }

  /** The 1095-C forms of an employee, for client users. */
  get1095W2Docs<Form>(employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; emp1095Response?: { data: Form[] } }>(
      'get1095W2Docs',
      { employeeId, clientId },
    );
  }

  get10951094W2File(tRef: string, fRef: string, employeeId: string, clientId: string) {
    return this.backOffice.form<{ Error?: string; Table?: { FORM_FILE: string }[] }>(
      'clientEmployeeDownloadW21095Doc',
      { tRef, fRef, employeeId, clientId },
    );
  }

  /** Reads the election with `empCompGetW2Paperless` and changes it with `empCompUpdW2Paperless`. */
  call_PaperlessW2Election(
    { JSONIN }: { JSONIN: object },
    key: Extract<EndpointKey, 'empCompGetW2Paperless' | 'empCompUpdW2Paperless'>,
  ) {
    return this.backOffice.envelope<{
      paperlessW2Election?: { paperlessW2: boolean; recordChecksum: string }[];
    }>(key, JSONIN);
  }
}
