/*
 * Checks what the termination dialog sends for a voluntary and an involuntary leaving. Both cases
 * share the same entries and differ in the type and in what the reply says about COBRA, which
 * decides whether the regret and the qualifying event are passed on.
 */
import { expectSent, march5 } from '../../change-dialog/test-changes';
import { Termination } from './termination';

const termination = {
  status: 'TM',
  reason: 'RES',
  date: march5,
  rehireOk: true,
  lastWorkDay: { ...march5, day: 4 },
  regret: true,
  turnOffDeposit: false,
};
const terminated = {
  employeeId: 'E1',
  clientId: '9',
  recordChecksum: 't1',
  statusCode: 'TM',
  terminationDate: '03/05/2024',
  reasonCode: 'RES',
};
/**
 * The members given by a case are spread last, so they override the defaults.
 */
const leaving = (employee: object) => ({
  availableReasonCodes: [],
  qualifyEvents: [],
  employeeTermination: [{ recordChecksum: 't1', employeeIsASupervisor: false, ...employee }],
  terminationInformationWarnings: null,
});

// A null eligibility leaves the event open to the user, and its date follows the termination date.
it('sends a termination that the employee wanted, with COBRA, of which nobody knew', () =>
  expectSent({
    dialog: Termination,
    reply: leaving({ cobraEligible: null }),
    enters: { ...termination, type: 'voluntary', qualifyingEvent: 'Left' },
    sends: {
      ...terminated,
      regret: true,
      rehireOk: true,
      turnOffACH: false,
      supervisorId: '',
      qualifyingEvent: 'Left',
      qualifyingEventDate: '03/05/2024',
      lastDayWorked: '03/04/2024',
    },
  }));

// The entries still hold `regret: true`, yet false must be sent.
it('sends a termination that became involuntary after a regret', () =>
  expectSent({
    dialog: Termination,
    reply: leaving({ cobraEligible: false }),
    enters: { ...termination, type: 'involuntary' },
    sends: {
      ...terminated,
      regret: false,
      rehireOk: true,
      turnOffACH: false,
      supervisorId: '',
      qualifyingEvent: '',
      qualifyingEventDate: '',
      lastDayWorked: '03/04/2024',
    },
  }));
