/*
 * Checks which fields a W-4 gets by its year or state, and how withStates2020 joins its two
 * replies. The field tests compare names joined by spaces, so they check the order as well as the
 * choice.
 */
import { firstValueFrom, of } from 'rxjs';
import { dataOf, messageOf } from '../../core/back-office/reply';
import { federalFields, stateFields, withStates2020 } from './withholding';

type Federal = Parameters<typeof federalFields>[0];

// An empty year counts as the old form. 'never' becomes NaN, and NaN <= 2019 is false, so it
// counts as the new one.
it.each([
  ['2019', 'withholding eicFileStatus w4FiledYear'],
  ['', 'withholding eicFileStatus w4FiledYear'],
  ['2020', 'w4FiledYear federalW4Dependants'],
  ['never', 'w4FiledYear federalW4Dependants'],
])('a federal W-4 of "%s" has the fields %s', (w4FiledYear, expected) => {
  // The cast suffices because federalFields reads nothing but the year from the record.
  const fields = federalFields({ w4FiledYear } as Federal, {
    withholding: 'Withholding',
    eicFileStatus: 'EIC File Status',
    w4FiledYear: 'W-4 Filed/Year',
    federalW4Dependants: 'W4 Dependents',
  });
  expect(fields.map(({ field }) => field).join(' ')).toBe(expected);
});

// 'Arizona' in small letters matches neither list, so it loses `altCalc` and gets the old
// allowances. ARKANSAS has `altCalc` without being among the states of 2020.
it.each([
  ['COLORADO', 'state stateW4Dependants'],
  ['ARIZONA', 'state altCalc stateW4Dependants'],
  ['ARKANSAS', 'state altCalc allowance secAllowance'],
  ['Arizona', 'state allowance secAllowance'],
  ['TEXAS', 'state allowance secAllowance'],
])('the withholding of %s has the fields %s', (state, expected) => {
  const fields = stateFields({ state }, ['ARIZONA', 'COLORADO'], {
    state: 'State',
    altCalc: 'Alternate Calculation',
    allowance: 'Allowance',
    secAllowance: 'Secondary Allowance',
    stateW4Dependants: 'W4 Dependents',
  });
  expect(fields.map(({ field }) => field).join(' ')).toBe(expected);
});

// A refused list doesn't cost the employee's data: its message travels along as responseInfo, and
// states2020 is empty.
it('shows the withholding also without the list of states, and why that is missing', async () => {
  const federalTax = [{ w4FiledYear: '2019' }];
  const withholding = of({ JSONOUT: { responseBody: { federalTax } as never } });
  const states = of<object>({ errorMessage: ['The list is being renewed.'] });
  const reply = await firstValueFrom(withStates2020(withholding, states));
  expect(dataOf(reply)).toMatchObject({ federalTax, states2020: [] });
  expect(messageOf(reply)).toEqual({ type: 'info', text: 'The list is being renewed.' });
});

// The list does bring ARIZONA here, but withStates2020 leaves it out, so that the body doesn't
// pass for data.
it('gives no withholding where an information stands in its place', async () => {
  const withholding = of({ JSONOUT: { responseBody: { responseInfo: 'None yet.' } as never } });
  const reply = withStates2020(withholding, of({ Table: [{ stateDesc: 'ARIZONA' }] }));
  expect(dataOf(await firstValueFrom(reply))).toBeUndefined();
});
