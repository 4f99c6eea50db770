/*
 * Tests the payroll structure and benefits pages by clicking answers in a drawn WizardPage and
 * then asking the onboarding form which questions are open. The drawn page and the form share
 * their state: show starts the form through begin and creates the page on it, after which tick
 * clicks and waits for the page to settle. The fixture is shared by the helpers, so show must run
 * before boxOf or tick. Rules that need no click are tested directly on columns or through save.
 */
import { TestBed, type ComponentFixture } from '@angular/core/testing';
import sample from '../../../../back-office/onboarding/sample-sections.json';
import type { Page } from '../definition';
import type { OnboardingForm } from '../onboarding-form';
import { payrollStructure } from '../sections/payroll-structure';
import { WizardPage } from '../wizard/wizard-page';
import { benefitsEnrollment } from './benefits-information';
import { payrollStructurePage } from './payroll-structure';
import { asked, begin, enter } from './test-wizard';

const [benefitsStructure, benefitsOrientation] = benefitsEnrollment.pages;

let fixture: ComponentFixture<WizardPage>;

async function show(page: Page, stored?: Parameters<typeof begin>[0]): Promise<OnboardingForm> {
  const onboarding = await begin(stored);
  fixture = TestBed.createComponent(WizardPage);
  fixture.componentRef.setInput('page', page);
  await fixture.whenStable();
  return onboarding;
}

/**
 * Finds the question by a part of its text but the answer by its whole label, so that No doesn't
 * match "We have none". Both must be on the page; a question that is still hidden makes this
 * throw.
 */
function boxOf(question: string, answer: string): HTMLInputElement {
  const questions = [
    ...(fixture.nativeElement as HTMLElement).querySelectorAll('app-answer-field, fieldset'),
  ];
  const boxes = questions
    .find(({ textContent }) => textContent.includes(question))!
    .querySelectorAll('label');
  return [...boxes]
    .find(({ textContent }) => textContent.trim() === answer)!
    .querySelector('input')!;
}

async function tick(question: string, answer: string): Promise<void> {
  boxOf(question, answer).click();
  await fixture.whenStable();
}

// A row holds a part of the question, the answer to click, the labels that must appear and the
// page.
it.each<[string, string, string[], Page]>([
  ['pay codes', 'REG', [], payrollStructurePage],
  [
    'pay codes',
    'Other Codes Required',
    ['Please describe the other codes *'],
    payrollStructurePage,
  ],
  ['reimbursements', 'Yes', ['Please describe the reimbursements *'], payrollStructurePage],
  ['allowances', 'Yes', ['Please describe the allowances *'], payrollStructurePage],
  ['allowances', 'No', [], payrollStructurePage],
  ['miscellaneous', 'Yes', ['Company-Sponsored Deductions'], payrollStructurePage],
  [
    'plans of your own',
    'Yes',
    [
      'Which plans do you have?',
      'How often are deductions taken for these plans?',
      'Do you have scheduled deductions to add?',
    ],
    benefitsStructure,
  ],
  ['retirement plan', 'Our company', ['401(k) Deductions'], benefitsStructure],
  ['retirement plan', 'We have none', [], benefitsStructure],
  ['COBRA', 'Yes', ['COBRA Participants'], benefitsStructure],
  ['bilingual', 'Yes', ['Please provide language required *'], benefitsOrientation],
])('"%s" answered "%s" opens %j', async (question, answer, opened, page) => {
  const onboarding = await show(page);
  const before = asked(onboarding, page);
  await tick(question, answer);
  const after = asked(onboarding, page);
  // An answered question loses its star and would look new, so a label that was there before with
  // a star is left out as well.
  expect(
    after.filter((label) => !before.includes(label) && !before.includes(`${label} *`)),
  ).toEqual(opened);
  // The question itself is no longer missing.
  expect(before.filter((label) => label.endsWith('*') && !after.includes(label))).toHaveLength(1);
});

it('asks about other plans and deductions only while there are plans of their own', async () => {
  const onboarding = await show(benefitsStructure);
  await tick('plans of your own', 'Yes');
  await tick('Which plans do you have?', 'Other');
  await tick('scheduled deductions', 'Yes');
  const followUps = ['Please describe the other plans', 'Scheduled Deductions'];
  expect(asked(onboarding, benefitsStructure)).toEqual(expect.arrayContaining(followUps));
  // Only the first question is answered anew. The two follow-ups must close with it, although
  // Other and Yes were ticked further down.
  await tick('plans of your own', 'No');
  expect(asked(onboarding, benefitsStructure)).not.toContain(followUps[0]);
  expect(asked(onboarding, benefitsStructure)).not.toContain(followUps[1]);
});

// The second amount has three decimals, so rounding to two changes it and it is refused. The
// others show that a currency sign and a thousands comma are accepted, while a bracketed amount
// and a word are not.
it.each([
  ['$1,200.50', true],
  ['25.505', false],
  ['(5.00)', false],
  ['twelve', false],
])('takes "%s" for a deduction: %s', (amount, isTaken) => {
  const rows = [...benefitsStructure.rows, ...payrollStructurePage.rows];
  const columns = rows.flatMap((row) => ('list' in row ? row.columns : []));
  const amounts = columns.filter(({ field }) => /^deductionAmount$/i.test(field));
  // Comparing with two results also proves that exactly two columns match, one spelling of
  // deductionAmount or another, and that both have a check.
  expect(amounts.map(({ fault }) => !fault!(amount, {}, []))).toEqual([isTaken, isTaken]);
});

it('keeps nobody on the page for a number that came incomplete, but for one that is typed', async () => {
  const { companySponsoredForm } = payrollStructure;
  const onboarding = await begin({
    [companySponsoredForm.section.get]: {
      clientPayrollTaxesS5: { prStructureMiscDeductions: 'Y' },
      schedDedMisc: [{ schedDedMiscEeName: 'Ann', schedDedMiscSsn: '90000' }],
    },
  });
  const [deduction] = onboarding.valueOf(companySponsoredForm);
  // Starts from the stored deduction each time, so the second save brings back the stored number
  // instead of the four digits typed before. Changing only the plan type must then pass, though
  // the number is still incomplete.
  const save = (change: Partial<typeof deduction>) => {
    enter(onboarding, companySponsoredForm, [{ ...deduction, ...change }]);
    return onboarding.save(payrollStructurePage);
  };
  expect(await save({ SocialSecurityNumber: '9000' })).toBe(false);
  expect(await save({ PlanType: 'GYM' })).toBe(true);
});

describe('The answers about medical plans and ACA reporting', () => {
  // Gives the ticked answer to each of the two questions, or undefined where neither Yes nor No is
  // ticked.
  const answers = () =>
    ['administer your medical plans', 'ACA reporting'].map((question) =>
      ['Yes', 'No'].find((answer) => boxOf(question, answer).checked),
    );

  it.each([
    ['applicable large employer', 'No', ['No', 'No']],
    ['applicable large employer', "Don't know", ['No', 'No']],
    ['applicable large employer', 'Yes', ['Yes', 'Yes']],
    ['administer your medical plans', 'No', ['No', 'No']],
  ])('follow "%s" when the user answers "%s"', async (question, answer, expected) => {
    await show(benefitsStructure);
    // Both start at Yes, so an expected No can only come from the answer under test.
    await tick('administer your medical plans', 'Yes');
    await tick('ACA reporting', 'Yes');
    await tick(question, answer);
    expect(answers()).toEqual(expected);
  });

  it('follow no stored answer', async () => {
    const key = 'gswStep5NsClImpGetBenefitsInfo';
    const [record] = sample[key].clientBenefitsInfo;
    // The stored answers disagree on purpose: not a large employer, but with ACA reporting.
    // Loading them must leave both ticked answers at Yes, since only an answer given by the user
    // may change the others. The record is copied, so the imported sample stays unchanged for
    // other tests.
    const stored = { ...record, areYouALE: 'N', telvaroBenefitsACA: 'Y' };
    await show(benefitsStructure, { [key]: { clientBenefitsInfo: [stored] } });
    expect(answers()).toEqual(['Yes', 'Yes']);
  });
});
