/*
 * Describes the benefits step of the wizard as data: two pages, whose rows tie controls of the
 * `benefits` section to labels, choices, conditions and checks. Nothing is read or saved here;
 * each control carries the section that knows its endpoints and how its value is stored. Answers
 * steer the rest of a page in two ways: `when` ties a row to an earlier answer, and `presets` pair
 * an answer with values for other controls. The lists are tables whose columns name the fields of
 * a row, with checks shared with other steps where a format matters.
 */
import { choices, is, listRow, yesNoDontKnow, type Step } from '../definition';
import { benefits } from '../sections/benefits';
import { amountFault, percentageFault, stateFault } from './checks';
import { socialSecurityNumber, trackArrears } from './columns';

/**
 * These are controls, not values: a row takes the control itself, and a condition such as
 * `is(other, 'Y')` compares what that control holds. Three of them, `scheduledDeductionForm`,
 * `DeductionForm401K` and `CobraForm`, are lists and go to `listRow`, where columns name their
 * fields by strings instead. The same column name may stand in several lists, as `employeeName`
 * does in all three, without the values being shared. The names are those of the section's table,
 * so renaming a control there means renaming it here and in the rows below.
 */
const {
  adminMedicalBenefitGroup,
  applicableLargeEmployerGroup,
  benefitClass1,
  benefitClass2,
  benefitClass3,
  biLingualGroup,
  biLingualLanguage,
  CobraForm,
  cobraParticipantsGroup,
  CSAGroup,
  deductionFreqAndPeriodsBiWeekly,
  deductionFreqAndPeriodsMonthly,
  deductionFreqAndPeriodsSemiMonthly,
  deductionFreqAndPeriodsTwiceWeekly,
  deductionFreqAndPeriodsWeekly,
  DeductionForm401K,
  deductionsToAddGroup,
  dental,
  electedACAReportGroup,
  health,
  i9ElectionGroup,
  life,
  other,
  otherDetailsTA,
  ownPlanGroup,
  retirementPlanGroup,
  scheduledDeductionForm,
  telvaroSponsoredAdAndD,
  telvaroSponsoredDental,
  telvaroSponsoredHealth,
  telvaroSponsoredLife,
  telvaroSponsoredLongTermDisability,
  telvaroSponsoredShortTermDisability,
  telvaroSponsoredVision,
  tentativeBenefitsEffectiveDate,
  variableTrackingReportGroup,
  vision,
  voluntary,
} = benefits;

/**
 * Shared by three rows that make sense only for a company with plans of its own: the kinds of
 * plans, how often deductions are taken, and whether there are scheduled deductions to add. Rows
 * further down the chain name their nearest question instead: the description depends on the tick
 * for other plans, which counts as 'Y', and the table of scheduled deductions on the answer about
 * adding them. When you insert a question in between, move the condition of the row after it too.
 */
const hasOwnPlans = is(ownPlanGroup, 'Y');

/**
 * The first page follows the answers closely. Without a clear yes to being a large employer,
 * medical administration and ACA reporting are preset to 'N': the `flatMap` makes four presets,
 * two for 'N' and two for 'IDK'. 'Y' has none, so both questions stay open, though an 'N' to
 * medical administration presets the reporting again. The 401(k) table opens for 'Y' and for 'N',
 * because both name a sponsor and so mean that a plan exists; only 'NA' keeps it closed. On the
 * second page, the language is required only where bilingual needs are answered with 'Y'.
 */
export const benefitsEnrollment: Step = {
  title: 'Benefits Information',
  path: 'benefits-information',
  pages: [
    {
      title: 'Benefits Structure',
      path: 'benefits-structure',
      isBackToLastPage: true,
      rows: [
        { heading: 'Affordable Care Act' },
        {
          answer: applicableLargeEmployerGroup,
          label: 'Are you an applicable large employer (ALE)?',
          hint: 'With 50 or more full-time employees on average last year. Part-time employees count by their hours.',
          required: true,
          boxes: yesNoDontKnow,
          presets: ['N', 'IDK'].flatMap((on) => [
            { on, control: adminMedicalBenefitGroup, value: 'N' },
            { on, control: electedACAReportGroup, value: 'N' },
          ]),
        },
        {
          answer: adminMedicalBenefitGroup,
          label: 'Does Telvaro administer your medical plans?',
          required: true,
          presets: [{ on: 'N', control: electedACAReportGroup, value: 'N' }],
        },
        {
          answer: electedACAReportGroup,
          label: 'Have you elected ACA reporting by Telvaro?',
          required: true,
        },
        {
          answer: CSAGroup,
          label: 'Are you a CSA?',
          hint: "If you aren't sure, choose Don't know.",
          required: true,
          boxes: yesNoDontKnow,
        },
        {
          answer: variableTrackingReportGroup,
          label: 'Do you want tracking reports for employees with variable hours?',
          required: true,
        },

        { heading: 'Telvaro-Sponsored Plans' },
        { day: tentativeBenefitsEffectiveDate, label: 'Tentative Effective Date of Benefits' },
        {
          label: 'Which plans sponsored by Telvaro will you offer?',
          ticks: [
            { control: telvaroSponsoredHealth, label: 'Health' },
            { control: telvaroSponsoredLongTermDisability, label: 'Long-term disability' },
            { control: telvaroSponsoredLife, label: 'Life' },
            { control: telvaroSponsoredVision, label: 'Vision' },
            { control: telvaroSponsoredShortTermDisability, label: 'Short-term disability' },
            { control: telvaroSponsoredDental, label: 'Dental' },
            { control: telvaroSponsoredAdAndD, label: 'Accidental death and dismemberment' },
          ],
        },
        { heading: 'Benefit Classes' },
        { field: benefitClass1, label: 'Class 1' },
        { field: benefitClass2, label: 'Class 2' },
        { field: benefitClass3, label: 'Class 3' },

        { heading: 'Your Own Plans' },
        { answer: ownPlanGroup, label: 'Do you have benefit plans of your own?', required: true },
        {
          label: 'Which plans do you have?',
          when: hasOwnPlans,
          ticks: [
            { control: health, label: 'Health' },
            { control: dental, label: 'Dental' },
            { control: life, label: 'Life' },
            { control: vision, label: 'Vision' },
            { control: voluntary, label: 'Voluntary' },
            { control: other, label: 'Other' },
          ],
        },
        {
          field: otherDetailsTA,
          label: 'Please describe the other plans',
          lines: 3,
          when: is(other, 'Y'),
        },
        {
          label: 'How often are deductions taken for these plans?',
          when: hasOwnPlans,
          ticks: [
            { control: deductionFreqAndPeriodsMonthly, label: 'Monthly (12 periods)' },
            { control: deductionFreqAndPeriodsSemiMonthly, label: 'Semi-monthly (24 periods)' },
            { control: deductionFreqAndPeriodsBiWeekly, label: 'Bi-weekly (26 periods)' },
            { control: deductionFreqAndPeriodsWeekly, label: 'Weekly (48 periods)' },
            { control: deductionFreqAndPeriodsTwiceWeekly, label: 'Weekly (52 periods)' },
          ],
        },
        {
          answer: deductionsToAddGroup,
          label: 'Do you have scheduled deductions to add?',
          when: hasOwnPlans,
        },
        listRow({
          list: scheduledDeductionForm,
          label: 'Scheduled Deductions',
          when: is(deductionsToAddGroup, 'Y'),
          columns: [
            { field: 'employeeName', label: 'Employee Name', width: 160 },
            socialSecurityNumber('socialSecurity'),
            { field: 'benefitPlanName', label: 'Benefit Plan', width: 140 },
            {
              field: 'deductionAmount',
              label: 'Amount',
              width: 95,
              fault: amountFault,
            },
            {
              field: 'deductionPeriod',
              label: 'Periods',
              options: choices('1', '2', '3', '4', '5'),
              isMultiple: true,
              width: 100,
            },
            { field: 'planType', label: 'Plan Type' },
            trackArrears('tracksArrears'),
            { field: 'effectiveDate', label: 'Effective Date', isDay: true },
            { field: 'clientID', label: 'Client ID', width: 80 },
          ],
        }),

        { heading: 'Retirement Plan' },
        {
          answer: retirementPlanGroup,
          label: 'Who sponsors your retirement plan?',
          required: true,
          boxes: [
            { value: 'Y', text: 'Telvaro' },
            { value: 'N', text: 'Our company' },
            { value: 'NA', text: 'We have none' },
          ],
        },
        listRow({
          list: DeductionForm401K,
          label: '401(k) Deductions',
          when: is(retirementPlanGroup, 'Y', 'N'),
          columns: [
            { field: 'employeeName', label: 'Employee Name', width: 160 },
            socialSecurityNumber('socialSecurity'),
            { field: 'effectiveDate', label: 'Effective Date', isDay: true },
            {
              field: 'traditionalDeducitonElectedPercentage',
              label: 'Traditional %',
              width: 95,
              fault: percentageFault,
            },
            { field: 'traditionalDeductionPeriod', label: 'Traditional per Pay Period' },
            {
              field: 'rothDeductionPeriodPercentage',
              label: 'Roth %',
              width: 80,
              fault: percentageFault,
            },
            { field: 'rothDeductionPeriod', label: 'Roth per Pay Period' },
            { field: 'loanBalance', label: 'Loan Balance', fault: amountFault },
            { field: 'perPayPeriod', label: 'Loan per Pay Period', fault: amountFault },
          ],
        }),

        { heading: 'COBRA' },
        {
          answer: cobraParticipantsGroup,
          label: 'Do you have COBRA participants?',
          required: true,
        },
        listRow({
          list: CobraForm,
          label: 'COBRA Participants',
          when: is(cobraParticipantsGroup, 'Y'),
          columns: [
            { field: 'employeeName', label: 'Participant', width: 150 },
            { field: 'beneficiaryAddress', label: 'Address', width: 180 },
            { field: 'city', label: 'City' },
            {
              field: 'state',
              label: 'State',
              width: 70,
              fault: stateFault,
            },
            { field: 'zip', label: 'ZIP Code', mask: 'zip' },
            { field: 'qualifyingEventDate', label: 'Qualifying Event', isDay: true },
            { field: 'cobraEffectiveDate', label: 'COBRA Effective Date', isDay: true },
            { field: 'eventCode', label: 'Event Code' },
          ],
        }),
        {
          upload: '5a',
          text: 'If you have documents about your benefit plans, please upload them here.',
        },
      ],
    },
    {
      title: 'Benefits Orientation',
      path: 'benefits-orientation',
      rows: [
        {
          notice:
            'The implementation Team will be reaching out to schedule and discuss the client employee orientation requirements.',
        },
        {
          answer: i9ElectionGroup,
          label: 'I-9 Election',
          required: true,
          boxes: [
            { value: 'Y', text: 'We will obtain new I-9s with Telvaro' },
            { value: 'N', text: 'We will rely on our current I-9s' },
          ],
        },
        {
          answer: biLingualGroup,
          label: 'Are there any bilingual needs for employee enrollment meetings?',
          required: true,
        },
        {
          field: biLingualLanguage,
          label: 'Please provide language required',
          when: is(biLingualGroup, 'Y'),
          required: true,
        },
      ],
    },
  ],
};
