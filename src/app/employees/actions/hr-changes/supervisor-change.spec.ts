import { expectSent, march5 } from '../../change-dialog/test-changes';
import { SupervisorChange } from './supervisor-change';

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
