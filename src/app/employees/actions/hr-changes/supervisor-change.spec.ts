/*
 * Checks the request that the supervisor dialog builds from a given reply and a few entries. The
 * first case starts from stored records, whose checksums and untouched values must come back; the
 * second starts from empty lists, where the fallbacks are sent instead.
 */
import { expectSent, march5 } from '../../change-dialog/test-changes';
import { SupervisorChange } from './supervisor-change';

// Clearing the last review must send an empty text rather than omit the member. E2 goes out
// although the offered list is empty, since nobody chose another supervisor.
it('sends other reviews, with the supervisor who is no longer on offer', () =>
  expectSent({
    dialog: SupervisorChange,
    reply: {
      availableEmployeesList: [],
      employeeSupervisory: [{ currentSupervisorEmployeeId: 'E2', recordChecksum: 's1' }],
      employeePerformanceReview: [
        {
          lastPerformanceReviewDate: '03/05/2024',
          nextPerformanceReviewDate: '03/05/2025',
          nextPayReviewDate: '',
          recordChecksum: 'r1',
        },
      ],
    },
    enters: { lastPerformanceReview: null, nextPayReview: march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeePerformanceReview: {
        recordChecksum: 'r1',
        nextPayReviewDate: '03/05/2024',
        lastPerformanceReviewDate: '',
        nextPerformanceReviewDate: '03/05/2025',
      },
      employeeSupervisory: { recordChecksum: 's1', currentSupervisorEmployeeId: 'E2' },
    },
  }));

// With no stored record there is no checksum to return, so both parts carry 0.
it('sends a whole record also for who had neither reviews nor a supervisor', () =>
  expectSent({
    dialog: SupervisorChange,
    reply: { employeeSupervisory: [], employeePerformanceReview: [] },
    enters: { supervisor: 'E2' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeePerformanceReview: {
        recordChecksum: 0,
        nextPayReviewDate: '',
        lastPerformanceReviewDate: '',
        nextPerformanceReviewDate: '',
      },
      employeeSupervisory: { recordChecksum: 0, currentSupervisorEmployeeId: 'E2' },
    },
  }));
