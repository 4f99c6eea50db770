/*
 * Checks that a completed enrollment is sent as one flat record, with hours as text and dates
 * formatted.
 */
import { expectSent, march5 } from '../../change-dialog/test-changes';
import { TimeOffEnrollment } from './time-off-enrollment';

// Zero hours taken must arrive as '0' and not as an empty text, while the expiry date, which
// nobody entered, does arrive empty.
it('sends an enrollment in time off, as a new record with every member', () =>
  expectSent({
    dialog: TimeOffEnrollment,
    reply: { registerTypes: [] },
    enters: {
      registerType: 'VAC',
      benefitPlan: 'STD',
      benefitStartDate: march5,
      yearEndDate: march5,
      carryOverHours: 10,
      hoursAccrued: 5.5,
      hoursTaken: 0,
      accruedThruDate: march5,
    },
    sends: {
      clientId: '9',
      employeeId: 'E1',
      registerType: 'VAC',
      benefitPlan: 'STD',
      benefitStartDate: '03/05/2024',
      yearEndDate: '03/05/2024',
      carryOverHours: '10',
      ytdHoursAccrued: '5.5',
      ytdHoursTaken: '0',
      accruedThroughDate: '03/05/2024',
      carryOverExpiresOn: '',
      recordChecksum: 0,
    },
  }));
