import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { Observable } from 'rxjs';
import { ownFields } from '../../core/session/session-fields';
import { SessionRecord } from '../../core/session/session-record';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { EventAssignment } from '../hr-changes/event-assignment';
import { EventForm } from '../hr-changes/event-form';
import { StatusChange } from '../hr-changes/status-change';
import { PayCodeForm } from '../pay-code-overrides/pay-code-form';
import { PayCodeOverrides } from '../pay-code-overrides/pay-code-overrides';

const employee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };
const march5 = { year: 2024, month: 3, day: 5 };

interface Sending {
  dialog: Type<unknown>;
  /** For the form of a list dialog: the list as it was read, and the line to change. */
  inputs?: { record: object; line?: object };
  /** For a dialog that reads by itself. */
  reply?: object;
  /** What the user enters, or the line that the user deletes. */
  enters?: object;
  deletes?: object;
  /** Beside the session's token, in this order. */
  sends: object;
}

const award = { eventCode: 'AWD', eventDescription: 'Award' };
const training = {
  eventCodeIndex: '2',
  eventCode: 'TRN',
  eventDescription: 'Training',
  eventEffectiveDate: '03/05/2024',
  eventActionDate: '',
  eventComments: 'Safety',
};

const holiday = {
  payCodeIndex: '1',
  payCode: 'HOL',
  payCodeDescription: 'Holiday',
  payRate: 21,
  multiplier: 1,
  actualPayRate: 21,
};

/** What every change dialog sends, field by field: a line for each of its requests. */
const sendings: Record<string, Sending> = {
  'a status change': {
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
  },
  "an employee's first event": {
    dialog: EventForm,
    inputs: { record: { lines: [], events: [award], recordChecksum: 0 } },
    enters: { event: 'AWD', date: march5 },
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
  },
  'an event that became another': {
    dialog: EventForm,
    inputs: {
      record: { lines: [training], events: [award], recordChecksum: 'c2' },
      line: training,
    },
    enters: { event: 'AWD' },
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
  },
  'the deletion of an event': {
    dialog: EventAssignment,
    reply: {
      employeeEventsAssignment: [{ employeeEvents: [training], recordChecksum: 'c3' }],
      availableCompanyEvents: [],
    },
    deletes: training,
    sends: {
      recordChecksum: 'c3',
      employeeId: 'E1',
      clientId: '9',
      employeeEvents: [{ eventCodeIndex: '2' }],
    },
  },
  'a new pay code override': {
    dialog: PayCodeForm,
    inputs: {
      record: { lines: [], recordChecksum: 'c9', codes: [{ value: 'HOL', text: 'Holiday' }] },
    },
    enters: { code: 'HOL', rate: 22.5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payRate: 22.5, payCode: 'HOL', payCodeIndex: '' }],
    },
  },
  'another rate of a pay code': {
    dialog: PayCodeForm,
    inputs: { record: { lines: [holiday], recordChecksum: 'c9', codes: [] }, line: holiday },
    enters: { rate: 23 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payRate: 23, payCode: 'HOL', payCodeIndex: '1' }],
    },
  },
  'the deletion of a pay code override': {
    dialog: PayCodeOverrides,
    reply: {
      employeePayCodeOverrides: [{ overrideLineItems: [holiday], recordChecksum: 'c9' }],
      availableEarningCodes: [],
    },
    deletes: holiday,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payCodeIndex: '1' }],
    },
  },
};

it.each(Object.entries(sendings))('sends %s', async (_, sending) => {
  const { dialog, inputs, reply, enters, deletes, sends } = sending;
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  TestBed.inject(SessionRecord).write(ownFields.token, 't');
  const http = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(dialog);
  const list = { data: () => inputs?.record, message: () => undefined, isLoading: () => false };
  const given = inputs ? { employee, reply: list, ...inputs } : { clientEmployee: employee };
  Object.entries(given).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  TestBed.tick();
  if (reply) http.expectOne(() => true).flush({ JSONOUT: { responseBody: reply } });
  await fixture.whenStable();

  const screen = fixture.componentInstance as {
    form: FieldTree<object>;
    save: () => Observable<unknown>;
    remove: (line: object) => Observable<unknown>;
  };
  if (enters) screen.form().value.update((entries) => ({ ...entries, ...enters }));
  (deletes ? screen.remove(deletes) : screen.save()).subscribe();
  const { JSONIN } = http.expectOne(() => true).request.body as { JSONIN: object };
  expect(JSON.parse(JSON.stringify(JSONIN))).toEqual({ sessionToken: 't', ...sends });
  expect(Object.keys(JSONIN)).toEqual(['sessionToken', ...Object.keys(sends)]);
});
