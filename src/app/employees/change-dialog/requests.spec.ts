/*
 * Runs the change dialogs against a simulated back office and checks what they send and how their
 * forms take changes by other people. The table `sendings` pairs entries with the request expected
 * of them, and one test walks through it. The fixtures above the table serve both as stored lines
 * and as parts of expected requests, so editing one can change both sides of a comparison. Two
 * later tests put such a line into `latest` but not into `record`, which makes it somebody else's
 * addition.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { signal, type Type } from '@angular/core';
import type { FieldTree } from '@angular/forms/signals';
import { TestBed } from '@angular/core/testing';
import { By } from '@angular/platform-browser';
import { provideRouter } from '@angular/router';
import type { Observable } from 'rxjs';
import type { Draft } from '../../core/back-office/draft';
import { ownFields } from '../../core/session/session-fields';
import { SessionRecord } from '../../core/session/session-record';
import { Dialog, DialogHandle } from '../../core/ui/dialog/dialog';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { WORDS } from '../../core/ui/words';
import { EmployeeAllocations } from '../allocations/employee-allocations';
import { CostAllocations } from '../cost-allocations/cost-allocations';
import { EventAssignment } from '../hr-changes/event-assignment';
import { EventForm } from '../hr-changes/event-form';
import { JobRateForm } from '../job-rates/job-rate-form';
import { JobRates } from '../job-rates/job-rates';
import { LoanForm } from '../loans/loan-form';
import { Loans } from '../loans/loans';
import { PayCodeForm } from '../pay-code-overrides/pay-code-form';
import { PayCodeOverrides } from '../pay-code-overrides/pay-code-overrides';
import { PayRateChange } from '../pay-rate-change/pay-rate-change';
import { PropertyAssignment } from '../hr-changes/property-assignment';
import { PropertyForm } from '../hr-changes/property-form';
import { SkillAssignment } from '../hr-changes/skill-assignment';
import { SkillForm } from '../hr-changes/skill-form';
import { StatusChange } from '../hr-changes/status-change';
import { TimeOffEnrollment } from '../hr-changes/time-off-enrollment';
import { SupervisorChange } from '../hr-changes/supervisor-change';
import { Termination } from '../hr-changes/termination';
import { DeferralForm } from '../retirement-changes/deferral-form';
import { Deferrals } from '../retirement-changes/deferrals';
import { MatchForm } from '../retirement-changes/match-form';
import { PlanLoanForm } from '../retirement-changes/plan-loan-form';
import { PlanLoans } from '../retirement-changes/plan-loans';
import { DeductionForm } from '../recurring-deductions/deduction-form';
import { RecurringDeductions } from '../recurring-deductions/recurring-deductions';
import { PaymentForm } from '../scheduled-payments/payment-form';
import { ScheduledPayments } from '../scheduled-payments/scheduled-payments';
import { TimeOffAdjustment } from '../time-off-adjustment/time-off-adjustment';
import type { LineForm } from './line-form';
import type { LineRecord } from './list';

/**
 * Dialogs that read by themselves take this as `clientEmployee`, forms of a line as `employee`.
 * The two ids come back in each request of the table.
 */
const employee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };
/**
 * A date as the form fields hold it, with months counted from 1, so it is sent as '03/05/2024'.
 * Some requests carry the object as well, such as `datePicker` of an event.
 */
const march5 = { year: 2024, month: 3, day: 5 };

/**
 * One row of `sendings`. With `inputs`, a form is given a list that is already there; without it,
 * the dialog reads by itself and is answered with `reply`. `deletes` decides whether the change is
 * sent off by a click on Delete or by `save()`.
 */
interface Sending {
  dialog: Type<unknown>;
  /** For the form of a list dialog: the list as it was read, and the line to change. */
  inputs?: { record: object; opened?: object };
  /** For a dialog that reads by itself: what it gets, and its entry in the Actions menu where it has several. */
  reply?: object;
  /**
   * Set only when given, because `setInput` reports an error for an input that the component
   * doesn't declare.
   */
  selectedAction?: string;
  /** What the user enters; else the first line is deleted. */
  enters?: object;
  deletes?: true;
  /** Beside the session's token, in this order. */
  sends: object;
}

/**
 * An event on offer, not a line of the employee. The form sends it twice: whole as `eventType`,
 * and spread into the line as code and description.
 */
const award = { eventCode: 'AWD', eventDescription: 'Award' };
/**
 * On editing, the effective date is read back as `march5` and the empty action date as null.
 * Turned into an award, the line keeps index '2', its dates and 'Safety'. To delete it, the index
 * is all that is sent of it.
 */
const training = {
  eventCodeIndex: '2',
  eventCode: 'TRN',
  eventDescription: 'Training',
  eventEffectiveDate: '03/05/2024',
  eventActionDate: '',
  eventComments: 'Safety',
};

/**
 * A stored line says `propertyDesc` where the offer says `propertyDescription`. So when this line
 * becomes a phone, the new description doesn't overwrite the old one, and 'Laptop' and 'Phone' are
 * sent side by side. The comment is doubled too: 'Cracked' goes into `propComments`, and the
 * former 'With charger' into `propertyComments`.
 */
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
 * A first phone with nothing but an issue date is sent with null for serial number and value, but
 * with '' for the return date.
 */
const phone = { propertyCode: 'PHN', propertyDescription: 'Phone' };
const firstAid = { employeeSkillCode: 'AID', employeeSkillDescription: 'First Aid' };
/**
 * Never among the `skills` on offer, so an edit has to take code and index from the line, and the
 * request has no `skillCodeType`. The level is read as the string '70' and sent as the number 80
 * once changed.
 */
const retiredSkill = {
  employeeSkillCodeIndex: '3',
  employeeSkillCode: 'OLD',
  employeeSkillComment: '',
  employeeSkillCompetencyLevel: '70',
  employeeSkillDateCertified: '03/05/2024',
  employeeSkillDateRenew: '',
};

/**
 * Periods are digits in one string: the entries '1' and '3' of a new payment are sent as '13', and
 * the '24' of this line comes back unchanged when the status is edited. Code and description
 * survive that edit although no codes are offered.
 */
const payment = {
  paymentsIndex: '3',
  payCode: 'BON',
  payDescription: 'Bonus',
  payStartDate: '',
  payStopDate: '03/05/2024',
  payAmount: 50,
  payDeductionPeriod: '24',
  paymentActiveStatusCode: 'A',
};
/**
 * Has details, so that a row can switch them off. Taken once, without details and limit, it is
 * sent with '' for the periods '135' and the basis 'GRS', while the arrears flag and account
 * '4711' stay as read. Its deletion needs three members: position, code and `checksumLine`.
 */
const parking = {
  checksumLine: 'l1',
  deductionCodePosition: '2',
  deductionCode: 'PARK',
  deductionDescription: 'Parking',
  deductionAmount: 12.5,
  deductionPeriods: '135',
  oneTimeDeductionType: false,
  deductionDetailFlag: true,
  limit: 100,
  maximum: null,
  basisCode: 'GRS',
  trackArrears: true,
  startDate: '',
  stopDate: '03/05/2024',
  glOverrideAccount: '4711',
};
/**
 * PARK is not among the codes, so the stored line has one that is no longer offered. The row for a
 * first deduction replaces 'c6' by 0, which the form sends as ''.
 */
const deductions = {
  lines: [parking],
  recordChecksum: 'c6',
  codes: [{ value: 'TOOL', text: 'Tools' }],
  bases: [],
  periods: [],
};

/**
 * The list of loans has no checksum, so each loan brings its own: 'l7' goes with a change, '0'
 * with a new loan. Its frequency '3' is none of those in `frequencies` and has to survive the edit
 * of another field.
 */
const loan = {
  loanId: '7',
  loanDate: '03/05/2024',
  loanStartDate: '03/12/2024',
  loanStopDate: '',
  loanAmount: 500,
  loanPaymentAmount: 50,
  loanPaybackAmount: 525,
  loanRepaidAmount: 100,
  loanReason: 'Car',
  loanPaymentFrequencyCode: '3',
  loanPaymentFrequencyDescription: 'QUARTERLY',
  recordChecksum: 'l7',
};
/**
 * A new loan for which no frequency was entered is sent with the first, 1. These values are
 * numbers, while a stored loan has a string; each is sent in the type it came in.
 */
const frequencies = [
  { value: 1, text: 'PERIOD' },
  { value: 2, text: 'MONTHLY' },
];

/**
 * The form must carry `note` along, though no field of the row changes it. Allocations are sent as
 * a whole and numbered by position from '1', so this line, entered second, goes from index '4' to
 * '2'.
 */
const packing = {
  lineItemsIndex: '4',
  locationCode: 'W01',
  locationDescription: 'Dover Site',
  departmentCode: 'PACK',
  departmentDescription: 'Packing',
  allocationPercentage: 33.34,
  note: 'kept by the back office',
};
/**
 * A changed rate sends `payRate`, `payCode` and `payCodeIndex` alone. If the description, the
 * multiplier or the actual rate went along, the comparison would fail.
 */
const holiday = {
  payCodeIndex: '1',
  payCode: 'HOL',
  payCodeDescription: 'Holiday',
  payRate: 21,
  multiplier: 1,
  actualPayRate: 21,
};
/**
 * A job and one of its pay codes in a single line. The checksum goes with the job: another pay
 * code for BAKER is sent with 'j1', a job without a line with '0'. The pay rate '21.50' is sent as
 * the number 21.5, but the bill rate as the string '30'.
 */
const bakerOnHolidays = {
  jobCode: 'BAKER',
  jobCodeDescription: 'Baker',
  standardRate: '20.00',
  recordChecksum: 'j1',
  payCodeIndex: '2',
  payCode: 'HOL',
  payCodeDescription: 'Holiday',
  payRate: '21.50',
  billRate: '30',
};
/**
 * BAKER has a line and DRIVER has none, which gives the rows both cases. HOL is not among the pay
 * codes, so the stored line has one that is no longer offered.
 */
const jobs = {
  lines: [bakerOnHolidays],
  jobs: [
    { value: 'BAKER', text: 'Baker' },
    { value: 'DRIVER', text: 'Driver' },
  ],
  payCodes: [{ value: 'OT', text: 'Overtime' }],
};

/**
 * Lacks most of the shares that a request names. An edit sends those as '' and returns '5.00' as
 * the string it was. A new line sends null for what was not entered, which keeps an entered 0
 * distinct.
 */
const deferral = {
  detailEffectiveDate: '03/05/2024',
  electivePercent: '5.00',
  rothAmount: '',
  allowEditFlag: true,
  deferralRecordChecksum: 'd1',
};
/**
 * Used in two ways: beside the deferrals, whose requests take `clientPlan` from it, and as the
 * opened line of the match form, which sends both match flags back as read with the new start
 * date.
 */
const plan = {
  clientPlan: 'P1',
  allowNewDeferrals: true,
  eligibleForMatch: true,
  matchStartsOn: '',
  catchUpStartsAtLimit: false,
};
/**
 * Its plan 'P0' differs from the 'P1' of the list, so the rows can tell whose is sent: the loan's
 * own for a change, the list's for a new loan. Null amounts go out as ''. A deletion sends the
 * whole loan, with 'delete' as `loanUpdateAction`.
 */
const planLoan = {
  loanDate: '',
  loanStartDate: '03/05/2024',
  overrideFromPayDate: '04/01/2024',
  overrideToPayDate: '',
  loanNumber: '2',
  originalLoanAmount: '1234.50',
  loanBalanceDueAmount: '1100.00',
  loanPaybackAmount: '1300.00',
  loanRepaidAmount: '200.00',
  loanPaymentAmount: '50.00',
  overridePaymentAmount: null,
  retirementPlanId: 'P0',
  tpaLoanIdentifier: 'T7',
  loanRecordChecksum: 'l2',
};

/**
 * Shared by both terminations; each row adds its `type`. The last work day is a day earlier and is
 * sent as '03/04/2024'. `regret` is entered as true in both, yet the involuntary termination must
 * send false.
 */
const termination = {
  status: 'TM',
  reason: 'RES',
  date: march5,
  rehireOk: true,
  lastWorkDay: { ...march5, day: 4 },
  regret: true,
  turnOffDeposit: false,
};
/**
 * What both termination requests have in common. It is spread first in `sends`, which also puts
 * these keys in front, and their order is compared.
 */
const terminated = {
  employeeId: 'E1',
  clientId: '9',
  recordChecksum: 't1',
  statusCode: 'TM',
  terminationDate: '03/05/2024',
  reasonCode: 'RES',
};
/**
 * What is passed in is spread last and so wins over the defaults. With null for `cobraEligible`
 * and the entry 'Left', the qualifying event is sent with the date of the termination; with false
 * and no such entry, both are ''.
 */
const leaving = (employee: object) => ({
  availableReasonCodes: [],
  qualifyEvents: [],
  employeeTermination: [{ recordChecksum: 't1', employeeIsASupervisor: false, ...employee }],
  terminationInformationWarnings: null,
});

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
  'other reviews, with the supervisor who is no longer on offer': {
    dialog: SupervisorChange,
    reply: {
      availableEmployeesList: [],
      employeeSupervisory: [{ currentSupervisorEmployeeId: 'E2', recordChecksum: 's1' }],
      employeePerformanceReview: [
        {
          lastPerformanceReviewDate: '03/05/2024',
          nextPerformanceReviewDate: '03/05/2025',
          nextPayReviewDate: '',
          recordChecksum: 'r1',
        },
      ],
    },
    enters: { lastPerformanceReview: null, nextPayReview: march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeePerformanceReview: {
        recordChecksum: 'r1',
        nextPayReviewDate: '03/05/2024',
        lastPerformanceReviewDate: '',
        nextPerformanceReviewDate: '03/05/2025',
      },
      employeeSupervisory: { recordChecksum: 's1', currentSupervisorEmployeeId: 'E2' },
    },
  },
  'a termination that the employee wanted, with COBRA, of which nobody knew': {
    dialog: Termination,
    reply: leaving({ cobraEligible: null }),
    enters: { ...termination, type: 'voluntary', qualifyingEvent: 'Left' },
    sends: {
      ...terminated,
      regret: true,
      rehireOk: true,
      turnOffACH: false,
      supervisorId: '',
      qualifyingEvent: 'Left',
      qualifyingEventDate: '03/05/2024',
      lastDayWorked: '03/04/2024',
    },
  },
  'a termination that became involuntary after a regret': {
    dialog: Termination,
    reply: leaving({ cobraEligible: false }),
    enters: { ...termination, type: 'involuntary' },
    sends: {
      ...terminated,
      regret: false,
      rehireOk: true,
      turnOffACH: false,
      supervisorId: '',
      qualifyingEvent: '',
      qualifyingEventDate: '',
      lastDayWorked: '03/04/2024',
    },
  },
  'a change of the pay method, with all else as it was read': {
    dialog: PayRateChange,
    selectedAction: 'payMethodChange',
    reply: {
      compensationDetailsSection: [
        {
          currentPayRatePer: '25.00',
          currentPerCode: 'H',
          currentStandardHours: '80',
          currentDefaultTimeSheetHours: '',
          currentPayMethodCode: 'H',
          currentSupervisorId: 'E2',
          currentNextPayReview: '03/05/2024',
          currentLastPerformanceReview: '',
          currentNextPerformanceReview: '',
          currentJobCode: 'BAKER',
          currentJobStartDate: '01/02/2023',
          employeeComRecordChecksum: 'c4',
          employeePayRecordChecksum: 'c5',
        },
      ],
      availableReasonCodes: [{ reasonCode: 'MERIT' }, { reasonCode: 'COLA' }],
    },
    enters: { method: 'S' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeComRecordChecksum: 'c4',
      employeePayRecordChecksum: 'c5',
      newNextPerformanceReview: '',
      newNextPayReview: '03/05/2024',
      newLastPerformanceReview: '',
      newSupervisorId: 'E2',
      newStandardHours: '80',
      newPayPerCode: 'H',
      newDefaultTimeSheetHours: '',
      payRateEffectiveDate: '',
      payRateChangeReasonCode: 'MERIT',
      newPayRate: '25.00',
      newPayMethodCode: 'S',
      newJobCode: 'BAKER',
      jobChangeReasonCode: 'MERIT',
      jobChangeStartDate: '01/02/2023',
    },
  },
  "an employee's first event": {
    dialog: EventForm,
    inputs: { record: { lines: [], events: [award], recordChecksum: 0 } },
    enters: { 'event.code': 'AWD', 'event.date': march5 },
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
      opened: training,
    },
    enters: { 'event.code': 'AWD' },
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
    deletes: true,
    sends: {
      recordChecksum: 'c3',
      employeeId: 'E1',
      clientId: '9',
      employeeEvents: [{ eventCodeIndex: '2' }],
    },
  },
  "an employee's first property": {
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
  },
  'property that became another, with the old description beside the new one': {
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
  },
  'the deletion of property': {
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
  },
  'a new skill': {
    dialog: SkillForm,
    inputs: { record: { lines: [], skills: [firstAid], recordChecksum: 'c4' } },
    enters: { code: 'AID', 'certificate.renewal': march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      employeeSkillCodes: [
        {
          skillCodeType: firstAid,
          dateCertifiedPicker: null,
          dateRenewPicker: march5,
          employeeSkillDateCertified: '',
          employeeSkillDateRenew: '03/05/2024',
          employeeSkillCodeIndex: '',
          employeeSkillCode: 'AID',
        },
      ],
    },
  },
  'another level of a skill that is no longer offered': {
    dialog: SkillForm,
    inputs: {
      record: { lines: [retiredSkill], skills: [firstAid], recordChecksum: 'c4' },
      opened: retiredSkill,
    },
    enters: { level: 80 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      employeeSkillCodes: [
        {
          ...retiredSkill,
          employeeSkillCompetencyLevel: 80,
          dateCertifiedPicker: march5,
          dateRenewPicker: null,
        },
      ],
    },
  },
  'the deletion of a skill': {
    dialog: SkillAssignment,
    reply: {
      employeeSkillCodesList: [{ employeeSkillCodes: [retiredSkill], recordChecksum: 'c5' }],
      availableSkillCodes: [],
    },
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c5',
      employeeSkillCodes: [{ employeeSkillCodeIndex: '3' }],
    },
  },
  'an enrollment in time off, as a new record with every member': {
    dialog: TimeOffEnrollment,
    reply: { registerTypes: [] },
    enters: {
      registerType: 'VAC',
      benefitPlan: 'STD',
      benefitStartDate: march5,
      yearEndDate: march5,
      carryOverHours: 10,
      hoursAccrued: 5.5,
      hoursTaken: 0,
      accruedThruDate: march5,
    },
    sends: {
      clientId: '9',
      employeeId: 'E1',
      registerType: 'VAC',
      benefitPlan: 'STD',
      benefitStartDate: '03/05/2024',
      yearEndDate: '03/05/2024',
      carryOverHours: '10',
      ytdHoursAccrued: '5.5',
      ytdHoursTaken: '0',
      accruedThroughDate: '03/05/2024',
      carryOverExpiresOn: '',
      recordChecksum: 0,
    },
  },
  'a new scheduled payment': {
    dialog: PaymentForm,
    inputs: {
      record: { lines: [], recordChecksum: 'c4', codes: [{ value: 'BON', text: 'Bonus' }] },
    },
    enters: {
      code: 'BON',
      startDate: march5,
      'pay.periods': ['1', '3'],
      status: 'A',
      'pay.amount': 75,
    },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      paymentLineItems: [
        {
          payStartDate: '03/05/2024',
          payStopDate: '',
          payAmount: 75,
          payDescription: 'Bonus',
          payCode: 'BON',
          paymentsIndex: '',
          payDeductionPeriod: '13',
          paymentActiveStatusCode: 'A',
        },
      ],
    },
  },
  'a scheduled payment whose pay code is no longer offered': {
    dialog: PaymentForm,
    inputs: { record: { lines: [payment], recordChecksum: 'c4', codes: [] }, opened: payment },
    enters: { status: 'I' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c4',
      paymentLineItems: [{ ...payment, paymentActiveStatusCode: 'I' }],
    },
  },
  'the deletion of a scheduled payment': {
    dialog: ScheduledPayments,
    reply: {
      scheduledPaymentItems: [{ paymentLineItems: [payment], recordChecksum: 'c5' }],
      availableClientPayCodes: [],
      availablePaymentStatusCodes: [],
      availablePaymentDeductionPeriods: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c5',
      employeeId: 'E1',
      clientId: '9',
      paymentLineItems: [{ paymentsIndex: '3' }],
    },
  },
  'the first recurring deduction, without what was left alone': {
    dialog: DeductionForm,
    inputs: { record: { ...deductions, recordChecksum: 0 } },
    enters: { code: 'TOOL', 'share.amount': 20, 'share.periods': ['2', '4'] },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: '',
      startDate: '',
      stopDate: '',
      limit: undefined,
      deductionDetailFlag: undefined,
      deductionPeriods: '24',
      deductionAmount: '20',
      basisCode: '',
      deductionCodePosition: '',
      oneTimeDeductionType: undefined,
      deductionCode: 'TOOL',
      maximum: undefined,
      trackArrears: undefined,
      glOverrideAccount: undefined,
      checksumLine: undefined,
    },
  },
  'a recurring deduction that is taken once from now on, with the details that were switched off': {
    dialog: DeductionForm,
    inputs: { record: deductions, opened: parking },
    enters: { 'share.isOnce': true, hasDetails: false, limit: null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c6',
      startDate: '',
      stopDate: '03/05/2024',
      limit: null,
      deductionDetailFlag: false,
      deductionPeriods: '',
      deductionAmount: 12.5,
      basisCode: '',
      deductionCodePosition: '2',
      oneTimeDeductionType: true,
      deductionCode: 'PARK',
      maximum: null,
      trackArrears: true,
      glOverrideAccount: '4711',
      checksumLine: 'l1',
    },
  },
  'the deletion of a recurring deduction': {
    dialog: RecurringDeductions,
    reply: {
      employeeDeductions: [{ deductionLineItems: [parking], recordChecksum: 'c7' }],
      availableDeductionCodes: [],
      availableBasisCodes: [],
      availableDeductionPeriods: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'c7',
      employeeId: 'E1',
      clientId: '9',
      deductionCodePosition: '2',
      deductionCode: 'PARK',
      checksumLine: 'l1',
    },
  },
  'allocations, of which one is none of those on offer': {
    dialog: EmployeeAllocations,
    reply: {
      employeeCompanyHomeAllocations: [
        {
          locationCode: 'OLD',
          divisionCode: 'N',
          departmentCode: 'D1',
          projectCode: '',
          recordChecksum: 'h1',
        },
      ],
      employeeWorkShiftAllocation: [{ workShiftCode: '1', recordChecksum: 's1' }],
      companyAllocationRequirements: [{ locationRequired: true }],
    },
    enters: { divisionCode: '', workShiftCode: '2' },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeCompanyHomeAllocations: {
        departmentCode: 'D1',
        divisionCode: '',
        locationCode: 'OLD',
        projectCode: '',
        recordChecksum: 'h1',
      },
      employeeWorkShiftAllocation: { workShiftCode: '2', recordChecksum: 's1' },
    },
  },
  'a new loan': {
    dialog: LoanForm,
    inputs: { record: { lines: [], frequencies } },
    enters: {
      date: march5,
      reason: 'Car',
      'terms.amount': 500,
      'terms.payment': 50,
      'terms.payback': 525,
    },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: '0',
      loanStopDate: '',
      loanDate: '03/05/2024',
      loanStartDate: '',
      loanAmount: 500,
      loanRepaidAmount: 0,
      loanPaymentAmount: 50,
      loanPaybackAmount: 525,
      loanReason: 'Car',
      loanPaymentFrequencyCode: 1,
      loanId: '',
    },
  },
  'a loan without its start date, at a frequency that is no longer offered': {
    dialog: LoanForm,
    inputs: { record: { lines: [loan], frequencies }, opened: loan },
    enters: { startDate: null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'l7',
      loanStopDate: '',
      loanDate: '03/05/2024',
      loanStartDate: '',
      loanAmount: 500,
      loanRepaidAmount: 100,
      loanPaymentAmount: 50,
      loanPaybackAmount: 525,
      loanReason: 'Car',
      loanPaymentFrequencyCode: '3',
      loanId: '7',
    },
  },
  'an adjustment of time off': {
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
  },
  'cost allocations as a whole, numbered anew': {
    dialog: CostAllocations,
    reply: {
      employeeCostAllocations: [{ allocationLineItems: [packing], recordChecksum: 'c8' }],
    },
    enters: { lines: [{ jobCode: 'BAKER', allocationPercentage: 66.66 }, packing] },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c8',
      allocationLineItems: [
        { jobCode: 'BAKER', allocationPercentage: 66.66, lineItemsIndex: '1' },
        { ...packing, lineItemsIndex: '2' },
      ],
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
    inputs: { record: { lines: [holiday], recordChecksum: 'c9', codes: [] }, opened: holiday },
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
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c9',
      overrideLineItems: [{ payCodeIndex: '1' }],
    },
  },
  'a rate of a job that the employee has already': {
    dialog: JobRateForm,
    inputs: { record: jobs },
    enters: { job: 'BAKER', standardRate: 20.5, 'pay.code': 'OT', 'pay.rate': 31 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'j1',
      clientId: '9',
      standardRate: 20.5,
      jobCode: 'BAKER',
      jobCodeDescription: 'Baker',
      jobRateLineItems: [{ payRate: 31, payCodeIndex: '', payCode: 'OT', billRate: '' }],
    },
  },
  'a job that the employee lacks, with its standard rate alone': {
    dialog: JobRateForm,
    inputs: { record: jobs },
    enters: { job: 'DRIVER', standardRate: 19 },
    sends: {
      employeeId: 'E1',
      recordChecksum: '0',
      clientId: '9',
      standardRate: 19,
      jobCode: 'DRIVER',
      jobCodeDescription: 'Driver',
      jobRateLineItems: [{ payCodeIndex: '', payCode: '', billRate: '' }],
    },
  },
  'another standard rate of a job, with a pay code that is no longer offered': {
    dialog: JobRateForm,
    inputs: { record: jobs, opened: bakerOnHolidays },
    enters: { standardRate: 21 },
    sends: {
      employeeId: 'E1',
      recordChecksum: 'j1',
      clientId: '9',
      standardRate: 21,
      jobCode: 'BAKER',
      jobCodeDescription: 'Baker',
      jobRateLineItems: [{ payRate: 21.5, payCodeIndex: '2', payCode: 'HOL', billRate: '30' }],
    },
  },
  'the deletion of a job without rates of its own': {
    dialog: JobRates,
    reply: {
      employeeJobRates: [{ jobCode: 'DRIVER', recordChecksum: 'j2' }],
      availableJobCodes: [],
      availableClientPayCodes: [],
    },
    deletes: true,
    sends: {
      recordChecksum: 'j2',
      jobCode: 'DRIVER',
      employeeId: 'E1',
      clientId: '9',
      jobRateLineItems: [{ payCodeIndex: '1' }],
    },
  },
  'new 401(k) deferrals': {
    dialog: DeferralForm,
    inputs: { record: { lines: [], plan } },
    enters: { date: march5, 'shares.electiveAmount': 0 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      detailEffectiveDate: '03/05/2024',
      clientPlan: 'P1',
      electivePercent: null,
      catchUpPercent: null,
      electiveAmount: 0,
      catchUpAmount: null,
      rothCatchUpPercent: null,
      rothAmount: null,
      rothPercent: null,
      rothCatchUpAmount: null,
      postTaxAmount: null,
      postTaxPercent: null,
      deferralRecordChecksum: 'null',
    },
  },
  'other 401(k) deferrals, with all else as it was read': {
    dialog: DeferralForm,
    inputs: { record: { lines: [deferral], plan }, opened: deferral },
    enters: { 'shares.rothPercent': 2 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      detailEffectiveDate: '03/05/2024',
      clientPlan: 'P1',
      electivePercent: '5.00',
      catchUpPercent: '',
      electiveAmount: '',
      catchUpAmount: '',
      rothCatchUpPercent: '',
      rothAmount: '',
      rothPercent: 2,
      rothCatchUpAmount: '',
      postTaxAmount: '',
      postTaxPercent: '',
      deferralRecordChecksum: 'd1',
    },
  },
  'when the 401(k) match starts': {
    dialog: MatchForm,
    inputs: { record: { lines: [], plan }, opened: plan },
    enters: { matchStartsOn: march5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      matchStartsOn: '03/05/2024',
      eligibleForMatch: true,
      catchUpStartsAtLimit: false,
      updateMatchStatus: true,
      clientPlan: 'P1',
    },
  },
  'a new 401(k) loan': {
    dialog: PlanLoanForm,
    inputs: { record: { lines: [], clientPlan: 'P1' } },
    enters: { date: march5, amount: 1000, payment: 50, startDate: march5, payback: 1080.5 },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          loanDate: '03/05/2024',
          loanStartDate: '03/05/2024',
          overrideFromPayDate: '',
          overrideToPayDate: '',
          originalLoanAmount: '1000.00',
          loanBalanceDueAmount: '',
          loanPaybackAmount: '1080.50',
          loanRepaidAmount: 0,
          loanPaymentAmount: '50.00',
          overridePaymentAmount: '',
          retirementPlanId: 'P1',
          tpaLoanIdentifier: '',
          loanRecordChecksum: '0',
          loanUpdateAction: '',
        },
      ],
    },
  },
  'a 401(k) loan whose override was cleared': {
    dialog: PlanLoanForm,
    inputs: { record: { lines: [planLoan], clientPlan: 'P1' }, opened: planLoan },
    enters: { 'override.from': null },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          ...planLoan,
          overrideFromPayDate: '',
          overridePaymentAmount: '',
          loanUpdateAction: '',
        },
      ],
    },
  },
  'the deletion of a 401(k) loan of which little is known': {
    dialog: PlanLoans,
    reply: { employeeRetirementLoans: [{ ...planLoan, originalLoanAmount: null }] },
    deletes: true,
    sends: {
      employeeId: 'E1',
      clientId: '9',
      employeeRetirementLoans: [
        {
          ...planLoan,
          originalLoanAmount: '',
          overridePaymentAmount: '',
          loanUpdateAction: 'delete',
        },
      ],
    },
  },
};

beforeEach(() => {
  // The testing provider has to follow `provideHttpClient`, whose backend it replaces.
  // `DialogHandle` is provided by hand, because the tests create the components directly and don't
  // open them through `Dialog`.
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
});

/**
 * Gives a form a reply that has already arrived: it isn't loading, has no message, and `data` and
 * `known` return the same record. It has no `reload`, so tests that read the list again add one.
 */
const listThatCame = (record: object) => ({
  data: () => record,
  known: () => record,
  message: () => undefined,
  isLoading: () => false,
});

/**
 * What the tests use of a dialog. The casts to it are not checked, so a component that names its
 * form or save otherwise still compiles and fails only when the test runs.
 */
interface Screen {
  form: FieldTree<Record<string, unknown>>;
  save: () => Observable<unknown>;
}

/**
 * Follows a dotted path through the tree of fields, then calls the field at its end to get its
 * state. 'share.periods' goes from `form` to `form.share` to `form.share.periods`.
 */
function fieldIn({ form }: Screen, path: string) {
  return path.split('.').reduce((inside, name) => inside[name] as typeof form, form)();
}

/**
 * Sets the fields one after the other, in the order of the object. Without entries, as in the rows
 * that delete, it sets nothing.
 */
function enter(screen: Screen, entries: object = {}): void {
  for (const [path, entry] of Object.entries(entries)) {
    // Writes to `controlValue`, as a control bound to the field would. The cast lets any entry
    // through, so one of a wrong type isn't noticed by the compiler.
    fieldIn(screen, path).controlValue.set(entry as never);
  }
}

// Takes each dialog through its course: set it up, answer its reads, enter or delete, and compare
// the one request that is left.
it.each(Object.entries(sendings))('sends %s', async (_, sending) => {
  const { dialog, inputs, reply, selectedAction, enters, deletes, sends } = sending;
  TestBed.inject(SessionRecord).write(ownFields.token, 't');
  const http = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(dialog);
  // A form gets the same inputs that `ListChange.open` passes. `inputs` is spread last and brings
  // `record` and, for a line to change, `opened`; without that, the line is a new one. `latest`
  // returns the same record, so nobody else has changed the list in these rows.
  const given = inputs
    ? { employee, reply: listThatCame(inputs.record), latest: () => inputs.record, ...inputs }
    : { clientEmployee: employee, ...(selectedAction && { selectedAction }) };
  // Has to come before the first `tick`, since a required input throws when it is read without a
  // value.
  Object.entries(given).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  TestBed.tick();
  // `match` also takes the requests off the pending ones; otherwise `expectOne` would later find
  // the reads beside the change. With nothing to read, the loop does nothing.
  for (const read of http.match(() => true)) read.flush({ JSONOUT: { responseBody: reply } });
  // The reply has to reach the form first, so that the entries are set on top of what was read.
  await fixture.whenStable();

  const screen = fixture.componentInstance as Screen;
  enter(screen, enters);
  if (deletes) {
    // Prepares the answer before the click. 'Confirm' is the button that `ListChange.ask` offers
    // for going on.
    vi.spyOn(TestBed.inject(Dialog), 'confirm').mockResolvedValue('Confirm');
    const buttons = (fixture.nativeElement as HTMLElement).querySelectorAll('button');
    // Trimmed, because the template puts the text on a line of its own. The first match belongs to
    // the first line.
    [...buttons].find(({ textContent }) => textContent.trim() === 'Delete')!.click();
    // The answer arrives through promises, whose callbacks run before a timer does, so after it
    // the request is out.
    await new Promise((done) => setTimeout(done));
  } else {
    // Calls `save` of the component, past the button of the dialog. Without a subscription,
    // `HttpClient` would send nothing.
    screen.save().subscribe();
  }
  // Fails unless exactly one request is left, which also catches a change that is sent twice. It
  // stays unanswered, so what follows a stored change is not covered.
  const { JSONIN } = http.expectOne(() => true).request.body as { JSONIN: object };
  // The round trip through JSON leaves what really travels, without members that are undefined.
  // `toEqual` ignores those on the expected side too, so `limit: undefined` in a row matters only
  // for the next check.
  expect(JSON.parse(JSON.stringify(JSONIN))).toEqual({ sessionToken: 't', ...sends });
  // Compares the order of the outermost keys before the object becomes JSON, where undefined
  // members still count: a first deduction must have `limit` right after `stopDate`, even without
  // a value. The order inside nested lines is not checked.
  expect(Object.keys(JSONIN)).toEqual(['sessionToken', ...Object.keys(sends)]);
});

// A reply with none of its members must lead to an empty list and not to an error, so a `record`
// function has to guard each step, as in `events?.[0]?.lines ?? []`.
it.each([
  EventAssignment,
  PropertyAssignment,
  SkillAssignment,
  ScheduledPayments,
  RecurringDeductions,
  JobRates,
  PayCodeOverrides,
  Loans,
  Deferrals,
  PlanLoans,
])('%s is empty when the reply lacks its lists', async (dialog) => {
  const fixture = TestBed.createComponent<unknown>(dialog);
  fixture.componentRef.setInput('clientEmployee', employee);
  TestBed.tick();
  const http = TestBed.inject(HttpTestingController);
  // Also asserts that the dialog reads with a single request. The usual envelope is there; only
  // its content is empty.
  http.expectOne(() => true).flush({ JSONOUT: { responseBody: {} } });
  await fixture.whenStable();
  // `ListChange` draws its list only once `record` is set, so this text, which `app-line-list`
  // gives its grid, also shows that the reply was taken.
  expect((fixture.nativeElement as HTMLElement).textContent).toContain('No records found.');
});

// Each row has a form, the user's entries, the line that somebody else has added, and what
// follows. Events may repeat, so 'TRN' against 'TRN' asks, while 'AWD' against 'TRN' just adds.
// Deductions, skills, pay codes and deferrals change the other line when code or date match; a job
// rate needs both job and pay code to match. Both kinds of loan ask even without any entry.
it.each([
  [EventForm, { 'event.code': 'TRN' }, training, 'asks'],
  [EventForm, { 'event.code': 'AWD' }, training, 'adds'],
  [PropertyForm, { 'item.code': 'LAP' }, laptop, 'asks'],
  [PaymentForm, { code: 'BON' }, payment, 'asks'],
  [LoanForm, {}, loan, 'asks'],
  [PlanLoanForm, {}, planLoan, 'asks'],
  [SkillForm, { code: 'OLD' }, retiredSkill, 'changes theirs'],
  [DeductionForm, { code: 'PARK' }, parking, 'changes theirs'],
  [DeductionForm, { code: 'TOOL' }, parking, 'adds'],
  [PayCodeForm, { code: 'HOL' }, holiday, 'changes theirs'],
  [JobRateForm, { job: 'BAKER', 'pay.code': 'HOL' }, bakerOnHolidays, 'changes theirs'],
  [JobRateForm, { job: 'BAKER', 'pay.code': 'OT' }, bakerOnHolidays, 'adds'],
  [DeferralForm, { date: march5 }, deferral, 'changes theirs'],
])('%s with %j, once somebody else has added %j, %s', async (dialog, enters, line, expected) => {
  const { componentRef } = TestBed.createComponent<unknown>(dialog);
  // One record for all forms of the table. Its `lines` are empty, as the list was when the form
  // opened.
  const record = { lines: [], codes: [], payCodes: [], frequencies };
  const reply = { ...listThatCame(record), reload: () => undefined };
  // The other person's line is in `latest` and not in `record`, and there is no `opened`. So it
  // came after this form was opened for a new line.
  const inputs = { employee, reply, record, latest: () => ({ ...record, lines: [line] }) };
  Object.entries(inputs).forEach(([name, value]) => componentRef.setInput(name, value));
  const screen = componentRef.instance as LineForm<object, LineRecord<object>> & Screen;
  enter(screen, enters);
  await screen.reading().reload();
  // Keeps the order of `saveOnce`: a stored line is changed without a question, another like it
  // leads to one, and without either the line is added.
  const found = screen.stored() ? 'changes theirs' : screen.hasAnother() ? 'asks' : 'adds';
  expect(found).toBe(expected);
});

// Covers a user who enters a line that somebody else has just added and then picks another code.
// The last column is the path of the field that tells lines apart, for deferrals the date. One
// more entry differs from what is stored, such as a rate of 30 against '21.50' or a level of 5
// against '70'.
it.each([
  [JobRateForm, { job: 'BAKER', 'pay.code': 'HOL', 'pay.rate': 30 }, bakerOnHolidays, 'pay.code'],
  [DeferralForm, { date: march5, 'shares.rothPercent': 3 }, deferral, 'date'],
  [SkillForm, { code: 'OLD', level: 5 }, retiredSkill, 'code'],
])('%s takes another code for a new line once %j is there', async (dialog, enters, line, code) => {
  const { componentRef } = TestBed.createComponent<unknown>(dialog);
  const record = { lines: [], codes: [], payCodes: [], jobs: [], skills: [], frequencies };
  const reply = { ...listThatCame(record), reload: () => undefined };
  const inputs = { employee, reply, record, latest: () => ({ ...record, lines: [line] }) };
  Object.entries(inputs).forEach(([name, value]) => componentRef.setInput(name, value));
  const screen = componentRef.instance as LineForm<object, LineRecord<object>> & Screen;
  enter(screen, enters);
  await screen.reading().reload();
  // The value of the whole form is a draft: it is called like a signal, and can also be asked for
  // its clashes with what is stored.
  const draft = screen.form().value as Draft<object>;
  // Only the differing entry clashes: the code matches, and fields that were left alone don't
  // count.
  expect(Object.keys(draft.clashes())).toHaveLength(1);
  // The form has found a stored line but was opened for a new one, so its code must stay open to
  // another choice.
  expect(fieldIn(screen, code).disabled()).toBe(false);
  // Neither March 6 nor 'OTHER' matches the line in `latest`. The date field takes an object, the
  // code fields a string.
  const other = code === 'date' ? { ...march5, day: 6 } : 'OTHER';
  enter(screen, { [code]: other });
  await screen.reading().reload();
  // With the other code, the form is back at a new line: tied to nothing stored, not taken for one
  // whose line is gone, and without clashes.
  expect([screen.stored(), draft.isGone(), draft.clashes()]).toEqual([undefined, false, {}]);
  // The rest of the entries must survive the switch, such as the level of 5 beside 'OTHER'.
  // `[code]` replaces the first code in the copy, so the new one is expected.
  for (const [path, entry] of Object.entries({ ...enters, [code]: other })) {
    expect(fieldIn(screen, path).value()).toEqual(entry);
  }
});

// The two rates are those of the stored job just before and just after the user chooses it; the
// form was opened with '20.00'. A rate of '22.00' is a clash on either side of that choice, and
// the typed 25 stays in all three cases.
it.each([
  ['nobody else has changed', ['20.00', '20.00'], {}],
  ['somebody else has changed before', ['22.00', '22.00'], { standardRate: 22 }],
  ['somebody else changes later', ['20.00', '22.00'], { standardRate: 22 }],
])('keeps a rate that was typed before its job, whose own %s', async (_, rates, clashes) => {
  const fixture = TestBed.createComponent<unknown>(JobRateForm);
  // A signal, so that the list can change while the form is open; `reply` and `record` stay at
  // '20.00'.
  const latest = signal(jobs);
  const inputs = { employee, reply: listThatCame(jobs), record: jobs, latest };
  Object.entries(inputs).forEach(([name, value]) => fixture.componentRef.setInput(name, value));
  // Draws the form; before that there is no select box to find.
  await fixture.whenStable();
  const screen = fixture.componentInstance as Screen;
  enter(screen, { standardRate: 25 });
  const read = (standardRate: string) =>
    latest.set({ ...jobs, lines: [{ ...bakerOnHolidays, standardRate }] });
  read(rates[0]);
  // Relies on the job being the first select box of the form.
  const [job] = fixture.debugElement.queryAll(By.directive(SelectBox));
  // Chosen through the control and not with `enter`, so the binding between control and field is
  // tested too.
  (job.componentInstance as SelectBox<string>).value.set('BAKER');
  read(rates[1]);
  const draft = screen.form().value as Draft<object>;
  expect(draft()).toMatchObject({ job: 'BAKER', standardRate: 25 });
  // A clash holds the stored rate as a number, so '22.00' gives 22.
  expect(draft.clashes()).toEqual(clashes);
  await fixture.whenStable();
  const { textContent } = fixture.nativeElement as HTMLElement;
  // The hint names the rate as it is stored now, not as it was on opening. `Number` drops the
  // zeros, so for '22.00' the text begins with 'Replaces 22 per hour'.
  expect(textContent).toContain(`Replaces ${Number(rates[1])} per hour in all lines of this job.`);
});
