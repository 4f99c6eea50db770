/*
 * Checks which amounts the fields of the change forms refuse. A row of the table names a form, the
 * paths of its fields and the samples that must be refused; the test creates the form with stub
 * data, puts the samples into each field in turn and collects the invalid ones. The comparison is
 * exact, so a field that refuses too much fails as well as one that refuses too little.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import type { Type } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import type { FieldTree } from '@angular/forms/signals';
import { provideRouter } from '@angular/router';
import { DialogHandle } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import { JobRateForm } from '../job-rates/job-rate-form';
import { LoanForm } from '../loans/loan-form';
import { PayCodeForm } from '../pay-code-overrides/pay-code-form';
import { PayRateChange } from '../pay-rate-change/pay-rate-change';
import { DeductionForm } from '../recurring-deductions/deduction-form';
import { DeferralForm } from '../retirement-changes/deferral-form';
import { PlanLoanForm } from '../retirement-changes/plan-loan-form';
import { PaymentForm } from '../scheduled-payments/payment-form';

const employee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };
/**
 * One record serves all the forms: the lists are there but empty, apart from a single frequency.
 */
const record = { lines: [], codes: [], payCodes: [], frequencies: [{ value: 1, text: 'MONTHLY' }] };
/**
 * Stands for a reply that has already arrived, without a message.
 */
const reply = {
  data: () => record,
  known: () => record,
  message: () => undefined,
  isLoading: () => false,
};

/**
 * 12.345 has a third decimal, and 101 is more than a whole in percent but an ordinary amount of
 * money.
 */
const [belowZero, partOfCent, aboveAll] = [-5, 12.345, 101];

// Rates and pay accept 12.345, which the deductions and loans refuse. 101 is refused just as a
// percentage, and a scheduled payment accepts -5.
it.each<[string, Type<unknown>, string[], number[]]>([
  ['rates of jobs', JobRateForm, ['standardRate', 'pay.rate'], [belowZero]],
  ['rates of pay codes', PayCodeForm, ['rate'], [belowZero]],
  ['pay', PayRateChange, ['rate.payRate', 'standardHours', 'timesheetHours'], [belowZero]],
  ['deductions', DeductionForm, ['share.amount', 'limit', 'maximum'], [belowZero, partOfCent]],
  ['loans', LoanForm, ['terms.amount', 'terms.payment', 'terms.payback'], [belowZero, partOfCent]],
  [
    '401(k) loans',
    PlanLoanForm,
    ['amount', 'payment', 'payback', 'override.payment'],
    [belowZero, partOfCent],
  ],
  [
    '401(k) deferrals',
    DeferralForm,
    ['shares.electiveAmount', 'shares.rothAmount'],
    [belowZero, partOfCent],
  ],
  ['shares of pay', DeferralForm, ['shares.electivePercent'], [belowZero, aboveAll]],
  // One may take back another.
  ['scheduled payments', PaymentForm, ['pay.amount'], [partOfCent]],
])('%s refuse the amounts that nobody can be paid', (_, dialog, fields, refused) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  const { componentRef } = TestBed.createComponent(dialog);
  // The pay rate form has inputs of its own; the others take the same four.
  const inputs =
    dialog === PayRateChange
      ? { clientEmployee: employee, selectedAction: 'payRateChange' }
      : { employee, reply, record, latest: () => record };
  Object.entries(inputs).forEach(([name, value]) => componentRef.setInput(name, value));
  const { form, editsRate } = componentRef.instance as {
    form: FieldTree<Record<string, unknown>>;
    editsRate?: { set(isOn: boolean): void };
  };
  // Not every form has these two switches, hence the optional calls. They are turned on before the
  // fields are looked up and tested.
  editsRate?.set(true);
  form['hasDetails']?.().value.set(true);
  for (const path of fields) {
    // Walks down the form by name: "rate.payRate" takes form.rate, then payRate inside it.
    const field = path.split('.').reduce((inside, name) => inside[name] as typeof form, form);
    field().markAsDirty();
    // Keeps the amounts that leave the field invalid, in the order of this list, so the expected
    // lists need that order too. 12.34 is in none of them and must pass everywhere.
    const found = [belowZero, partOfCent, aboveAll, 12.34].filter((amount) => {
      field().value.set(amount as never);
      return !field().valid();
    });
    expect(found).toEqual(refused);
  }
});
