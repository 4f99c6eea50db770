/*
 * Checks that the three entries of a status change go out with the employee's keys and the
 * checksum from the reply, the date written as month, day and year.
 */
import { expectSent, march5 } from '../../change-dialog/test-changes';
import { StatusChange } from './status-change';

it('sends a status change', () =>
  expectSent({
    dialog: StatusChange,
    reply: {
      availableEmployeeTypes: [],
      availableReasonCodes: [],
      employeeEmploymentStatus: [{ recordChecksum: 'c1' }],
    },
    enters: { type: 'PT', reason: 'HOURS', date: march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employmentTypeCode: 'PT',
      reasonCode: 'HOURS',
      effectiveDate: '03/05/2024',
      recordChecksum: 'c1',
    },
  }));
