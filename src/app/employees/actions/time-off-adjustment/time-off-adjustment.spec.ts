/*
 * Checks which effective days the time off form takes for a register, and what it sends when
 * saved. The first test fills the form's value directly, against a stubbed service; the second
 * leaves the whole round to `expectSent`.
 */
import { TestBed } from '@angular/core/testing';
import type { FieldTree } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { DialogHandle } from '../../../core/ui/dialog/dialog';
import { WORDS } from '../../../core/ui/words';
import { expectSent, march5 } from '../../change-dialog/test-changes';
import { ClientEmpPtoRegAdjService } from './client-emp-pto-reg-adj-service';
import { TimeOffAdjustment } from './time-off-adjustment';

const year = new Date().getFullYear();

// VAC ends its year on June 30, so June 30 passes and July 1 fails. Ten years back is before the
// first day allowed, but NONE has no year end and takes even that.
it.each([
  ['VAC', { year, month: 6, day: 30 }, true],
  ['VAC', { year, month: 7, day: 1 }, false],
  ['VAC', { year: year - 10, month: 6, day: 30 }, false],
  ['NONE', { year: year - 10, month: 7, day: 1 }, true],
])('takes for the register %s the day %j: %s', async (registerType, effectiveDate, isTaken) => {
  const availablePtoRegisterTypes = [
    { ptoRegisterType: 'VAC', currentRegisterYearEndDate: `06/30/${year}` },
    { ptoRegisterType: 'NONE' },
  ];
  const reply = { JSONOUT: { responseBody: { availablePtoRegisterTypes } } };
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
      {
        provide: ClientEmpPtoRegAdjService,
        useValue: { getEmployeePtoRegisterAdjustments: () => of(reply) },
      },
    ],
  });
  const fixture = TestBed.createComponent(TimeOffAdjustment);
  fixture.componentRef.setInput('clientEmployee', { firstName: 'Ann', lastName: 'Lee' });
  await fixture.whenStable();
  const { form } = fixture.componentInstance as unknown as { form: FieldTree<object> };
  // Merges into the current value, so the second call keeps the day and the hours of the first.
  const enter = (entries: object) => form().value.update((value) => ({ ...value, ...entries }));
  enter({ effectiveDate, accruedHours: 8 });
  // The required register type is still missing, so the form is invalid whatever the day.
  expect(form().valid()).toBe(false);
  // The day was right or wrong only once the register is known.
  enter({ registerType });
  expect(form().valid()).toBe(isTaken);
});

// Minus hours go out with their sign, and carry over hours that nobody touched go out as empty
// text, not null.
it('sends an adjustment of time off', () =>
  expectSent({
    dialog: TimeOffAdjustment,
    reply: { availablePtoRegisterTypes: [] },
    enters: { registerType: 'VAC', effectiveDate: march5, accruedHours: -8 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      effectiveDate: '03/05/2024',
      ptoRegisterType: 'VAC',
      accruedHours: -8,
      carryOverHours: '',
      accruedThruDate: '',
      comment: '',
    },
  }));
