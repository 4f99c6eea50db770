import {
  expectEmptyWithoutLists,
  expectSent,
  march5,
  onceAdded,
} from '../../change-dialog/test-changes';
import { PropertyAssignment } from './property-assignment';
import { PropertyForm } from './property-form';

const laptop = {
  propertyCodeIndex: '2',
  propertyCode: 'LAP',
  propertyDesc: 'Laptop',
  issueDate: '03/05/2024',
  returnDate: '03/06/2024',
  serialNumber: 'L-1',
  propertyValue: '$1,500.25',
  propComments: 'With charger',
};
const phone = { propertyCode: 'PHN', propertyDescription: 'Phone' };

it("sends an employee's first property", () =>
  expectSent({
    dialog: PropertyForm,
    inputs: { record: { lines: [], properties: [phone], recordChecksum: 0 } },
    enters: { 'item.code': 'PHN', issueDate: march5 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 0,
      clientId: '9',
      employeeProperty: [
        {
          propertyType: phone,
          serialNumber: null,
          propertyValue: null,
          propertyEffectiveDate: '03/05/2024',
          issueDate: '03/05/2024',
          propertyActionDate: '',
          returnDate: '',
          propertyCodeIndex: '',
          ...phone,
        },
      ],
    },
  }));

it('sends property that became another, with the old description beside the new one', () =>
  expectSent({
    dialog: PropertyForm,
    inputs: {
      record: { lines: [laptop], properties: [phone], recordChecksum: 'c2' },
      opened: laptop,
    },
    enters: { 'item.code': 'PHN', returnDate: null, comment: 'Cracked' },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'c2',
      clientId: '9',
      employeeProperty: [
        {
          ...laptop,
          ...phone,
          propertyType: phone,
          propComments: 'Cracked',
          propertyComments: 'With charger',
          propertyEffectiveDate: '03/05/2024',
          propertyActionDate: '',
          returnDate: '',
        },
      ],
    },
  }));

it('sends the deletion of property', () =>
  expectSent({
    dialog: PropertyAssignment,
    reply: {
      employeeProperty: [{ propertyDetails: [laptop], recordChecksum: 'c3' }],
      availablePropertyAssignments: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c3',
      employeeId: 'E1',
      clientId: '9',
      employeeProperty: [{ propertyCodeIndex: '2' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(PropertyAssignment));

it('asks before it adds what somebody else has added, too', async () => {
  expect(await onceAdded(PropertyForm, { 'item.code': 'LAP' }, laptop)).toBe('asks');
});
