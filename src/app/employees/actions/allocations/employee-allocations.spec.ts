/*
 * Checks what the allocations dialog sends for a given reply and given entries. One case starts
 * from stored records, the other from an empty reply, and both expect the home codes and the shift
 * as two separate records.
 */
import { expectSent } from '../../change-dialog/test-changes';
import { EmployeeAllocations } from './employee-allocations';

// The reply brings no lists, so 'OLD' is not on offer and must still be sent as it came. Both
// checksums go back unchanged although a code beside them was edited.
it('sends allocations, of which one is none of those on offer', () =>
  expectSent({
    dialog: EmployeeAllocations,
    reply: {
      employeeCompanyHomeAllocations: [
        {
          locationCode: 'OLD',
          divisionCode: 'N',
          departmentCode: 'D1',
          projectCode: '',
          recordChecksum: 'h1',
        },
      ],
      employeeWorkShiftAllocation: [{ workShiftCode: '1', recordChecksum: 's1' }],
      companyAllocationRequirements: [{ locationRequired: true }],
    },
    enters: { divisionCode: '', workShiftCode: '2' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeCompanyHomeAllocations: {
        departmentCode: 'D1',
        divisionCode: '',
        locationCode: 'OLD',
        projectCode: '',
        recordChecksum: 'h1',
      },
      employeeWorkShiftAllocation: { workShiftCode: '2', recordChecksum: 's1' },
    },
  }));

// Without stored records the checksum is '0', and codes that were not entered are sent as blanks
// instead of being left out.
it('sends a whole record also for who had no allocations', () =>
  expectSent({
    dialog: EmployeeAllocations,
    reply: {},
    enters: { locationCode: 'MAIN' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeCompanyHomeAllocations: {
        departmentCode: '',
        divisionCode: '',
        locationCode: 'MAIN',
        projectCode: '',
        recordChecksum: '0',
      },
      employeeWorkShiftAllocation: { workShiftCode: '', recordChecksum: '0' },
    },
  }));
