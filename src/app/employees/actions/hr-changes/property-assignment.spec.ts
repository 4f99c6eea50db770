/*
 * Checks what the property list and its form send to the back office for a new, a changed and a
 * deleted line, and when a warning holds a request back. Most cases hand a record or reply, the
 * entries and the expected request to the shared helpers. Only the warning case drives the form
 * directly, because it has to count dialogs as well as requests.
 */
import { HttpTestingController } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import { Dialog } from '../../../core/ui/dialog/dialog';
import {
  enter,
  expectEmptyWithoutLists,
  expectSent,
  march5,
  onceAdded,
  openLine,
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
/**
 * An offered property names its text propertyDescription, while a stored line such as laptop has
 * propertyDesc. The expected requests below depend on that difference.
 */
const phone = { propertyCode: 'PHN', propertyDescription: 'Phone' };

it.each([
  ['an old comment', {}, false],
  ['a new one', { comment: 'Lost!' }, true],
])('warns of signs that are not allowed in %s: %s', async (_, entry, warns) => {
  // The stored comment already has a sign that is not allowed. Left alone it equals what is stored
  // and must pass; 'Lost!' differs from it and must warn.
  const opened = { ...laptop, propComments: 'With charger!' };
  const record = { lines: [opened], properties: [phone] };
  const { componentInstance: screen } = openLine(PropertyForm, record, { opened });
  enter(screen, { returnDate: march5, ...entry });
  // The closed promise is the one part of the opened dialog that checkAndSave uses, so the stub
  // needs nothing else.
  const warn = vi.spyOn(TestBed.inject(Dialog), 'open').mockReturnValue({
    closed: Promise.resolve(),
  } as never);
  // The member is protected, hence the cast. It is an arrow function held in a field, so it keeps
  // its this when taken out of the screen.
  const { checkAndSave } = screen as unknown as { checkAndSave: () => Observable<unknown> };
  checkAndSave().subscribe();
  expect(warn).toHaveBeenCalledTimes(warns ? 1 : 0);
  expect(TestBed.inject(HttpTestingController).match(() => true)).toHaveLength(warns ? 0 : 1);
});

// The checksum 0 must go back as it came and not be dropped as falsy. Dates left empty go out as
// empty text, an untouched serial number and value as null.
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

// Spreading phone over laptop replaces propertyCode but leaves propertyDesc at 'Laptop' beside
// propertyDescription 'Phone'. The stored value '$1,500.25' goes back unchanged because nobody
// edited it.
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
