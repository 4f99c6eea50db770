/*
 * Drives the dialog through its labels and buttons, as a user would, on a roster of three
 * employees. The first test follows the whole way from an empty form to the answer that close
 * receives; the others check how the chosen pay code changes the value field and the offer to take
 * hours off another code.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { blankRoster } from '../run-state/batches';
import { employee, samplePeriod, sampleProfile } from '../run-state/test-sheet';
import { timesheetFrom } from '../run-state/timesheet';
import { TimesheetColumns } from '../run-state/timesheet-columns';
import { AutopayModal } from './autopay-modal';

/**
 * Full time, part time, full time: a filter by employment type has to leave out the one in the
 * middle, not just the last.
 */
const timesheet = timesheetFrom(
  samplePeriod,
  sampleProfile,
  [],
  ['F', 'P', 'F'].map((employmentTypeCode, index) =>
    employee({ employeeId: String(index + 1), employmentTypeCode }),
  ),
);

let fixture: ComponentFixture<AutopayModal>;
/**
 * One function for all tests, so its calls are cleared before each; otherwise the check for
 * exactly one call could count those of an earlier test.
 */
const close = vi.fn();

beforeEach(async () => {
  close.mockClear();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      { provide: DialogHandle, useValue: Object.assign(new DialogHandle(), { close }) },
    ],
  });
  // The modal reads the pay codes once, while it is being created, so they have to be set before
  // createComponent.
  TestBed.inject(TimesheetColumns).payCodes.set(timesheet.payCodes);
  fixture = TestBed.createComponent(AutopayModal);
  fixture.componentRef.setInput('roster', {
    ...blankRoster(),
    ...samplePeriod,
    employees: timesheet.employees,
  });
  await fixture.whenStable();
});

/**
 * Searches the whole document for the first element whose text starts with the given one, and
 * fails the test with that text if there is none.
 */
function find(selector: string, text: string): HTMLElement {
  const found = [...document.querySelectorAll<HTMLElement>(selector)];
  return found.find(({ textContent }) => textContent.trim().startsWith(text)) ?? expect.fail(text);
}

/**
 * Goes from the label to its control by the for attribute, so it also relies on the two being tied
 * together.
 */
const field = (label: string) =>
  document.getElementById(find('label', label).getAttribute('for')!) as HTMLInputElement;

async function press(text: string, selector = 'button') {
  find(selector, text).click();
  await fixture.whenStable();
}

async function choose(label: string, option: string) {
  field(label).click();
  await fixture.whenStable();
  await press(option, '[role=option]');
}

/**
 * Setting the value alone tells Angular nothing; the input event makes the form take it over.
 */
async function type(label: string, text: string) {
  field(label).value = text;
  field(label).dispatchEvent(new Event('input'));
  await fixture.whenStable();
}

it('hands over the employees of the chosen type, with the values of the last preview', async () => {
  await press('Submit');
  // The three are pay code, pay date and employment type. The value is required too, but it is
  // disabled until a pay code is chosen and so reports nothing yet.
  expect(document.querySelectorAll('.invalid-feedback')).toHaveLength(3);

  await choose('Pay Code', 'Pay code OT');
  await type('Hours', '8');
  await choose('Pay Date', '01/05/2027');
  await choose('Employment Type', 'Full time only');
  await press('Take these hours off', 'label');
  await press('Submit');
  // Two full-time employees with 8 hours each make 16.00.
  expect(find('p', '2 of 2 employees').textContent).toContain('16.00 in all');

  // Going back keeps the other answers, so only the hours are typed again: 2 times 4 makes 8.00,
  // and the answer must hold the 4.
  await press('Back');
  await type('Hours', '4');
  await press('Submit');
  expect(find('p', '2 of 2 employees').textContent).toContain('8.00 in all');
  await press('Confirm');
  // The regular pay code was never picked: it is the first hourly one, which the form starts with
  // as the code to subtract from.
  const [regular, overtime] = timesheet.payCodes;
  expect(close).toHaveBeenCalledExactlyOnceWith({
    fill: { payCode: overtime, payPeriod: '01/05/2027', value: 4, subtractPaycode: regular },
    employees: [timesheet.employees[0], timesheet.employees[2]],
  });
});

it('takes units as plain numbers, and amounts in dollars', async () => {
  // The text of an input group doesn't include what is typed into the input, so only the sign
  // beside it is left. Without a group the result is undefined.
  const unitOf = (label: string) => field(label).closest('.input-group')?.textContent.trim();
  await choose('Pay Code', 'Pay code MIL');
  expect(unitOf('Units')).toBeUndefined();
  await choose('Pay Code', 'Pay code BON');
  expect(unitOf('Amount')).toBe('$');
});

it('takes amounts from no other pay code', async () => {
  const isOffered = () => !find('label', 'Take these hours off').querySelector('input')!.disabled;
  await choose('Pay Code', 'Pay code OT');
  await press('Take these hours off', 'label');
  expect(field('Subtract Pay Code From').value).toBe('Pay code REG');
  await choose('Pay Code', 'Pay code BON');
  expect(isOffered()).toBe(false);
  await choose('Pay Code', 'Pay code OT');
  expect(isOffered()).toBe(true);
  // Choosing BON has cleared the tick. Going back to OT enables the box again but doesn't tick it,
  // so the field that depends on it stays away.
  expect(document.body.textContent).not.toContain('Subtract Pay Code From');
});
