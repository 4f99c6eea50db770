import { inject } from '@angular/core';
import { BackOffice } from '../../core/back-office/back-office';
import type { EndpointKey } from '../../core/back-office/endpoints';

/** A call that reads something of one employee: a line in the table of a service. */
export function getter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return <Reply>(employeeId: string, clientId: string) =>
    backOffice.envelope<Reply>(key, { employeeId, clientId });
}

/** A call that changes something, sent as the dialog gives it. */
export function setter(key: EndpointKey) {
  const backOffice = inject(BackOffice);
  return (change: object) => backOffice.envelope(key, change);
}
