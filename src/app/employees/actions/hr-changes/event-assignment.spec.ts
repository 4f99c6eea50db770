/*
 * Checks the requests for adding, changing and deleting an employee's event, and what becomes of
 * an entry when the list has changed meanwhile. The form is tested alone with a record passed in,
 * while the deletion goes through the list with a reply.
 */
import {
  expectEmptyWithoutLists,
  expectSent,
  march5,
  onceAdded,
} from '../../change-dialog/test-changes';
import { EventAssignment } from './event-assignment';
import { EventForm } from './event-form';

const award = { eventCode: 'AWD', eventDescription: 'Award' };
const training = {
  eventCodeIndex: '2',
  eventCode: 'TRN',
  eventDescription: 'Training',
  eventEffectiveDate: '03/05/2024',
  eventActionDate: '',
  eventComments: 'Safety',
};

// Without a stored line the index goes out empty, and the missing next action date is sent both as
// null and as an empty string.
it("sends an employee's first event", () =>
  expectSent({
    dialog: EventForm,
    inputs: { record: { lines: [], events: [award], recordChecksum: 0 } },
    enters: { 'event.code': 'AWD', 'event.date': march5 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 0,
      clientId: '9',
      employeeEvents: [
        {
          eventType: award,
          datePicker: march5,
          nextActionDatePicker: null,
          eventEffectiveDate: '03/05/2024',
          eventActionDate: '',
          eventCodeIndex: '',
          ...award,
        },
      ],
    },
  }));

// The line keeps its index 2, its date and its comment, while code and description change from TRN
// to AWD.
it('sends an event that became another', () =>
  expectSent({
    dialog: EventForm,
    inputs: {
      record: { lines: [training], events: [award], recordChecksum: 'c2' },
      opened: training,
    },
    enters: { 'event.code': 'AWD' },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'c2',
      clientId: '9',
      employeeEvents: [
        {
          ...training,
          ...award,
          eventType: award,
          datePicker: march5,
          nextActionDatePicker: null,
        },
      ],
    },
  }));

it('sends the deletion of an event', () =>
  expectSent({
    dialog: EventAssignment,
    reply: {
      employeeEventsAssignment: [{ employeeEvents: [training], recordChecksum: 'c3' }],
      availableCompanyEvents: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c3',
      employeeId: 'E1',
      clientId: '9',
      employeeEvents: [{ eventCodeIndex: '2' }],
    },
  }));

it('is empty when the reply lacks its lists', () => expectEmptyWithoutLists(EventAssignment));

// The line added meanwhile has the code TRN: entering the same code makes the form ask, while
// another code is simply added.
it.each([
  [{ 'event.code': 'TRN' }, 'asks'],
  [{ 'event.code': 'AWD' }, 'adds'],
])('with %j, once somebody else has added a line, %s', async (enters, expected) => {
  expect(await onceAdded(EventForm, enters, training)).toBe(expected);
});
