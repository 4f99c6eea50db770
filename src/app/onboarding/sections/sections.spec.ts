/*
 * Runs replies through the `read` and `write` of the wizard's sections and checks what has to
 * survive the round trip. The first two tests go over the whole table of sections with the sample
 * replies; the later ones build small bodies for a single section and pin its edge cases. Each
 * test reaches a section through one of its controls, since all controls of a section share the
 * same `section` object. Passing the stored body to `write` matters: with it, gaps and unreadable
 * values can go back as they came, without it the section is saved as new.
 */
import sample from '../../../../back-office/onboarding/sample-sections.json';
import { authorizedContacts } from './authorized-contacts';
import { benefits } from './benefits';
import { businessStructure } from './business-structure';
import { clientDetails } from './client-details';
import { employeeInformation } from './employee-information';
import { payrollCycle } from './payroll-cycle';
import { payrollStructure } from './payroll-structure';
import type { Section } from './section';
import { sicNaics } from './sic-naics';
import { worksiteLocations } from './worksite-locations';

/**
 * The names here become the titles of the tests below, and a section gets its round trip checked
 * only if it is listed.
 */
const sections = {
  clientDetails,
  authorizedContacts,
  sicNaics,
  businessStructure,
  worksiteLocations,
  employeeInformation,
  payrollCycle,
  payrollStructure,
  benefits,
};

/** Every field with its value, however deep it stands: records are saved otherwise than they are read. */
function fieldsOf(body: object): string[] {
  // Drops the names of parents and the order, so `{ a: [{ b: '1' }] }` and `{ a: { b: '1' } }`
  // both give `['b: 1']`. `typeof null` is 'object' and `Object.entries` throws on it, so the
  // bodies compared must hold no null.
  return Object.entries(body)
    .flatMap(([name, value]) =>
      typeof value === 'object'
        ? fieldsOf(value as object)
        : // The kinds of contacts are read in capitals.
          `${name}: ${name === 'contactType' ? String(value).toUpperCase() : value}`,
    )
    .sort();
}

it.each(Object.entries(sections))('%s goes back as it was read', (_, controls) => {
  const [{ section }] = Object.values(controls) as { section: Section }[];
  const body = sample[section.get as keyof typeof sample];
  // `read` leaves out members that the reply lacks, so the blanks go first and the reply's values
  // over them; `write` then gets every control as open.
  const saved = section.write({ ...section.blank, ...section.read(body) });
  expect(fieldsOf(saved)).toEqual(fieldsOf(body));
  // Equal fields don't prove that the saved shape can be read, so the save itself is read again.
  expect({ ...section.blank, ...section.read(saved) }).toEqual({
    ...section.blank,
    ...section.read(body),
  });
});

it.each(Object.entries(sections))('%s takes a row that is null for an empty one', (_, controls) => {
  const [{ section }] = Object.values(controls) as { section: Section }[];
  const body = sample[section.get as keyof typeof sample];
  // Going through JSON copies the body, which keeps the shared sample unchanged. The null goes
  // last in every array, however deep, because a section takes its record from the first row.
  const withNulls = JSON.parse(JSON.stringify(body), (_, value: unknown) =>
    Array.isArray(value) ? [...(value as unknown[]), null] : value,
  ) as object;
  const entered = { ...section.blank, ...section.read(withNulls) };
  expect(entered).toEqual({ ...section.blank, ...section.read(body) });
  // A subset match, as `entered` also holds blanks for controls that this reading may leave out.
  expect(entered).toMatchObject(section.read(section.write(entered, withNulls)));
});

// A missing check day and one that is null must both become the blank '', not undefined or null.
it.each([{}, { prInfo1CheckDay1: null }])('reads a pay cycle without a check day: %j', (day) => {
  const { section } = payrollCycle.checkDayDD;
  const cycle = { prInfo1PayFrequency: 'WEEKLY', ...day };
  expect(section.read({ clientPayrollTaxesS4PayCycle: [cycle] })).toMatchObject({ checkDayDD: '' });
});

// Taking three controls out of the blanks closes them. With no stored body, a closed E-Verify
// field is still sent as '', an open question without an answer as 'N', and the closed UEI number
// not at all.
it('leaves closed fields as they are stored, and answers what nobody has answered', () => {
  const { section } = employeeInformation.UEINumber;
  const { UEINumber, eVerifyContactName, eVerifyContinueGroup, ...open } = section.blank;
  expect([UEINumber, eVerifyContactName, eVerifyContinueGroup]).toEqual(['', '', '']);
  expect(JSON.parse(JSON.stringify(section.write(open)))).toMatchObject({
    clientEmployeeInfo: {
      empInfoFederalContracts: 'N',
      empInfoEverifyContactName: '',
      empInfoContinueCurrEVerify: '',
    },
  });
  // `toMatchObject` overlooks additional fields, so the absence is looked for in the text, from
  // which JSON has dropped whatever is undefined.
  expect(JSON.stringify(section.write(open))).not.toContain('empInfoUEINbr');
});

// Signs, separators and trailing zeros go, and a blank amount becomes '0'. The employee's name
// keeps the row from counting as an untouched one.
it.each([
  ['$1,200.50', '1200.5'],
  ['12.00', '12'],
  [' ', '0'],
])('sends the amount "%s" as %s', (deductionAmount, schedDedDedAmt) => {
  const { section } = benefits.scheduledDeductionForm;
  const scheduledDeductionForm = [{ employeeName: 'Lena Fox', deductionAmount }];
  expect(section.write({ scheduledDeductionForm })).toMatchObject({
    schedDed: [{ schedDedDedAmt }],
  });
});

// Neither a text nor a third decimal may be lost or rounded. `write` gets no stored body here, so
// the amount has to come through the control's own value.
it.each(['5% of pay', '45.125'])('keeps the stored amount "%s"', (schedDedDedAmt) => {
  const { section } = benefits.scheduledDeductionForm;
  const stored = { schedDed: [{ schedDedEeName: 'Lena Fox', schedDedDedAmt }] };
  expect(section.write(section.read(stored))).toMatchObject(stored);
});

// Neither value fits its control. Unless the user answers anew, the stored one goes back;
// answering the first with 'N' must still leave 'Spring' alone.
it('leaves an answer and a day as they are stored that it cannot read', () => {
  const { section } = benefits.otherDetailsTA;
  const stored = { areYouALE: 'Unsure', tentativeEffectiveDate: 'Spring' };
  const body = { clientBenefitsInfo: [stored] };
  const entered = { ...section.blank, ...section.read(body) };
  expect(section.write(entered, body)).toMatchObject({ clientBenefitsInfo: stored });
  const answered = { ...entered, applicableLargeEmployerGroup: 'N' };
  expect(section.write(answered, body)).toMatchObject({
    clientBenefitsInfo: { ...stored, areYouALE: 'N' },
  });
});

// The amount '0' and the period '1' are what a new row starts with, so the first row is dropped on
// reading. The second stays for its name: its '0' is shown as '' and sent as '0' again.
it('stores no deduction that holds only what a new one starts with', () => {
  const { section } = benefits.scheduledDeductionForm;
  const row = { schedDedEeName: '', schedDedDedAmt: '0', schedDedPeriods: '1' };
  const stored = { schedDed: [row, { ...row, schedDedEeName: 'Lena Fox' }] };
  const { scheduledDeductionForm } = section.read(stored);
  expect(scheduledDeductionForm).toMatchObject([{ employeeName: 'Lena Fox', deductionAmount: '' }]);
  expect(section.write({ scheduledDeductionForm })).toMatchObject({
    schedDed: [stored.schedDed[1]],
  });
});

it('sends back as it came what was missing and is still empty', () => {
  const { section } = employeeInformation.UEINumber;
  // The employee record is the first member saved; its field names serve to build a reply in which
  // each field is null.
  const [stored] = Object.values(section.write(section.blank)) as Record<string, unknown>[];
  const nulls = Object.fromEntries(Object.keys(stored).map((field) => [field, null]));
  const leave = { empInfoTermInactiveEEsType: 'FMLA', empInfoTermInactiveEEsLastName: null };
  const body = { clientEmployeeInfo: [nulls], empInfoTermInactiveEEs: [leave] };
  const entered = { ...section.blank, ...section.read(body), UEINumber: 'FERNHILL1005' };
  expect(section.write(entered, body)).toMatchObject({
    clientEmployeeInfo: { ...nulls, empInfoUEINbr: 'FERNHILL1005' },
    empInfoTermInactiveEEs: [leave],
  });

  // Nor does a list that didn't come erase the stored one.
  const partly = { clientEmployeeInfo: [nulls] };
  // `toEqual` would fail on an additional empty list, which `toMatchObject` would let pass.
  expect(section.write(section.blank, partly)).toEqual({ clientEmployeeInfo: nulls });
});

// The second row changes its plan name, and its amount goes from '80.20' to '80.2'. It must still
// be matched with its stored row, or its nulls would be lost.
it('sends the gaps of a row back as they came, in whatever way its amount is written', () => {
  const { section } = benefits.scheduledDeductionForm;
  const gaps = { schedDedSsn: null, schedDedPlanType: null };
  const rows = [
    { schedDedEeName: 'Lena Fox', schedDedDedAmt: null, ...gaps },
    { schedDedEeName: 'Jonas Brandt', schedDedDedAmt: '80.20', ...gaps },
  ];
  const body = { clientBenefitsInfo: [{}], schedDed: rows };
  const { scheduledDeductionForm } = section.read(body);
  const [first, second] = scheduledDeductionForm as readonly Record<string, string>[];
  const entered = [first, { ...second, benefitPlanName: 'Tools' }];
  expect(section.write({ scheduledDeductionForm: entered }, body)).toMatchObject({
    schedDed: [rows[0], { schedDedDedAmt: '80.2', schedDedBenPlanName: 'Tools', ...gaps }],
  });
});

// The new shift is entered without a `groupCodesType`; `write` adds 'SHIFTS', while the stored
// shift keeps its null description.
it('sends the gaps of a code back as they came, beside a new one', () => {
  const { section } = businessStructure.jcShifts;
  const early = { groupCodesType: 'SHIFTS', groupCodesDesc: null, groupCodesCode: '1' };
  const body = { busStructureGroupCodes: [early] };
  const entered = { ...section.blank, ...section.read(body) };
  const late = { groupCodesDesc: 'Late', groupCodesCode: '2' };
  const jcShifts = [...(entered['jcShifts'] as readonly (typeof late)[]), late];
  expect(section.write({ ...entered, jcShifts }, body)).toMatchObject({
    busStructureGroupCodes: [early, { groupCodesType: 'SHIFTS', ...late }],
  });
});

// Unlike the amount of a deduction, a 0 entered here is an answer and must replace the null.
it('sends the 0 of an owner whose percentage was missing', () => {
  const { section } = businessStructure.ownerShip;
  const owner = { busStructureOwnerName: 'Lena Fox', busStructureOwnerPercentage: null };
  const body = { busStructureOwnerShip: [owner] };
  const [entry] = section.read(body)['ownerShip'] as readonly Record<string, string>[];
  expect(section.write({ ownerShip: [{ ...entry, owPercent: '0' }] }, body)).toMatchObject({
    busStructureOwnerShip: [{ ...owner, busStructureOwnerPercentage: '0' }],
  });
});
