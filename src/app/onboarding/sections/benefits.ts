/*
 * Ties the benefits answers and three lists, for scheduled deductions, COBRA and retirement
 * deductions, to their stored fields. The rules from `./rules` do the reading and writing; only
 * the amounts of scheduled deductions need steps of their own, wrapped around the plain list rule.
 * Those amounts are tidied before the list drops blank rows on reading, and made numbers after it
 * has dropped them on saving. In that order an amount of 0 alone doesn't make a row count as
 * filled.
 */
import { plainMoney, readMoney } from '../../core/money/money';
import { answer, day, list, openText, record, text, yesNo } from './rules';
import { section } from './section';

/**
 * The questions below give "IDK" as `unanswered`, and `answer` then stores it for a closed
 * question too.
 */
const yesNoDontKnow = ['Y', 'N', 'IDK'];

/**
 * A new row holds period "1" from the start, so a row with nothing else in it is still blank and
 * is neither shown nor saved. No column is needed: one other filled cell is enough for a row to be
 * stored.
 */
const deductions = list(
  'scheduledDeductionForm',
  {
    schedDedEffectiveDate: 'effectiveDate',
    schedDedDedAmt: 'deductionAmount',
    schedDedSsn: 'socialSecurity',
    schedDedBenPlanName: 'benefitPlanName',
    schedDedEeName: 'employeeName',
    schedDedPlanType: 'planType',
    schedDedPeriods: 'deductionPeriod',
    schedDedClientId: 'clientID',
    schedDedTrackArrears: 'tracksArrears',
  },
  {
    key: ['employeeName', 'benefitPlanName'],
    number: 'socialSecurity',
    start: { deductionPeriod: '1' },
  },
);

interface StoredDeduction {
  schedDedDedAmt: string;
}

/** Amounts are stored as plain numbers; one that nobody has entered as 0. */
const scheduledDeductions: typeof deductions = {
  ...deductions,
  // A missing amount or one of 0 becomes an empty cell, so the list can drop a row that has
  // nothing else. Where `plainMoney` gives nothing, the stored text stays as it came.
  read: (stored) =>
    deductions.read(
      ((stored || []) as StoredDeduction[]).map((row) => {
        const amount = readMoney(row.schedDedDedAmt || 0);
        return {
          ...row,
          schedDedDedAmt: amount === 0 ? '' : plainMoney(amount) || row.schedDedDedAmt,
        };
      }),
    ),
  // "80.20" is sent as "80.2" and an empty cell as "0". `asStored` puts stored rows through `read`
  // and `write` as well, so an untouched "80.20" also gives "80.2", counts as unchanged and goes
  // back as "80.20". The stored rows needn't be passed on here, as the list uses them only to
  // check needed columns.
  write: (open) =>
    (deductions.write(open) as StoredDeduction[]).map((row) => ({
      ...row,
      schedDedDedAmt: String(readMoney(row.schedDedDedAmt) ?? (row.schedDedDedAmt.trim() || 0)),
    })),
};

/**
 * The frequency questions and `deductionsToAddGroup` are stored as empty while closed, the other
 * yes/no questions as "N". A COBRA row without an employee name isn't saved, unless it equals one
 * that is already stored.
 */
export const benefits = section({
  get: 'gswStep5NsClImpGetBenefitsInfo',
  set: 'gswStep5NsClImpSetBenefitsInfo',
  together: [['beneficiaryAddress', 'city', 'state', 'zip']],
  stored: {
    clientBenefitsInfo: record({
      ownPlansOther: yesNo('other'),
      ownPlans: yesNo('ownPlanGroup'),
      biLingualNeeds: yesNo('biLingualGroup'),
      telvaroPlansSTD: yesNo('telvaroSponsoredShortTermDisability'),
      telvaroPlansDental: yesNo('telvaroSponsoredDental'),
      ownPlansLife: yesNo('life'),
      cobraParticipants: yesNo('cobraParticipantsGroup'),
      telvaroPlansVision: yesNo('telvaroSponsoredVision'),
      areYouALE: answer('applicableLargeEmployerGroup', yesNoDontKnow, 'IDK'),
      telvaroAdminMedicalPlans: yesNo('adminMedicalBenefitGroup'),
      telvaroBenefitsACA: yesNo('electedACAReportGroup'),
      areYouCSA: answer('CSAGroup', yesNoDontKnow, 'IDK'),
      ownPlansDental: yesNo('dental'),
      scheduledDeductions: yesNo('deductionsToAddGroup', ''),
      ownDedFreqMonthly12: yesNo('deductionFreqAndPeriodsMonthly', ''),
      ownDedFreqSemiMonthly24: yesNo('deductionFreqAndPeriodsSemiMonthly', ''),
      ownDedFreqBiWeekly26: yesNo('deductionFreqAndPeriodsBiWeekly', ''),
      ownDedFreqWeekly48: yesNo('deductionFreqAndPeriodsWeekly', ''),
      ownDedFreqWeekly52: yesNo('deductionFreqAndPeriodsTwiceWeekly', ''),
      ownPlansHealth: yesNo('health'),
      telvaroPlansADD: yesNo('telvaroSponsoredAdAndD'),
      benefitsClass1: text('benefitClass1'),
      benefitsClass2: text('benefitClass2'),
      benefitsClass3: text('benefitClass3'),
      telvaroI9: yesNo('i9ElectionGroup'),
      ownPlansDetails: openText('otherDetailsTA'),
      biLingualLanguage: text('biLingualLanguage'),
      telvaroPlansHealth: yesNo('telvaroSponsoredHealth'),
      telvaroRetirementPlan: answer('retirementPlanGroup', ['Y', 'N', 'NA'], 'NA'),
      telvaroPlansLife: yesNo('telvaroSponsoredLife'),
      ownPlansVoluntary: yesNo('voluntary'),
      varHourTrackingReports: yesNo('variableTrackingReportGroup'),
      tentativeEffectiveDate: day('tentativeBenefitsEffectiveDate'),
      telvaroPlansLTD: yesNo('telvaroSponsoredLongTermDisability'),
      ownPlansVision: yesNo('vision'),
    }),
    schedDed: scheduledDeductions,
    cobra: list(
      'CobraForm',
      {
        cobraName: 'employeeName',
        cobraCity: 'city',
        cobraEventCode: 'eventCode',
        cobraEffectiveDate: 'cobraEffectiveDate',
        cobraBenAddress: 'beneficiaryAddress',
        cobraZip: 'zip',
        cobraEventDate: 'qualifyingEventDate',
        cobraState: 'state',
      },
      { key: ['employeeName'], needed: ['employeeName'] },
    ),
    retireDed: list(
      'DeductionForm401K',
      {
        retireDedName: 'employeeName',
        retireDedSsn: 'socialSecurity',
        retireDedEffectiveDate: 'effectiveDate',
        retireDedTradElectedPct: 'traditionalDeducitonElectedPercentage',
        retireDedTradPerPayPer: 'traditionalDeductionPeriod',
        retireDedRothElectedPct: 'rothDeductionPeriodPercentage',
        retireDedRothPerPayPer: 'rothDeductionPeriod',
        retireDedLoanBalance: 'loanBalance',
        retireDedPerPayPerLoanAmt: 'perPayPeriod',
      },
      { key: ['employeeName'], number: 'socialSecurity' },
    ),
  },
});
