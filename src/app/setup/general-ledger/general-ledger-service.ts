import { inject, Service } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import { replyTo } from '../../core/back-office/reply';
import type { LedgerReply } from './ledger-tabs';
import { requestTypes, type RequestType } from './request-types';

/** A change names the record's checksum, and then what one of the `ledgerTabs` sends of its line. */
@Service()
export class GeneralLedgerService {
  private readonly backOffice = inject(BackOffice);

  getGeneralLedgerData(requestType: RequestType) {
    return this.backOffice.envelope<LedgerReply>('clientSetupGetGLAccSysDetails', { requestType });
  }

  setGeneralLedgerData(change: object) {
    return this.backOffice.envelope('clientSetupSetGLAccSysDetails', change);
  }

  deleteGeneralLedgerData(change: object) {
    return this.backOffice.envelope('clientSetupDeleteGLAccSysDetails', change);
  }
}

/** Every save makes the checksum of the former reading worthless: page and dialog share one. */
export type Ledger = ReturnType<typeof wholeLedger>;

export function wholeLedger() {
  const service = inject(GeneralLedgerService);
  return replyTo(
    () => requestTypes.all,
    (requestType) => service.getGeneralLedgerData(requestType),
  );
}
