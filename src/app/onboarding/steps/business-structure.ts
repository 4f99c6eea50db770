/*
 * Describes the wizard's page on business structure as data, from the type of business and its
 * owners to worksites and payment. Its rows draw controls from three sections, each with endpoints
 * of its own, so one page shows what is stored in several places. The business type decides
 * whether owners are asked for and which kinds are on offer; other answers open the rows on
 * related companies, New York coverage and bank accounts. Checks stand beside the columns they
 * judge, while the bank accounts are also checked as a whole list.
 */
import {
  clientStates,
  is,
  listRow,
  type Choices,
  type Condition,
  yesNoDontKnow,
  type Page,
} from '../definition';
import { businessStructure, businessTypes } from '../sections/business-structure';
import { sicNaics } from '../sections/sic-naics';
import { worksiteLocations } from '../sections/worksite-locations';
import { codeFault, hasCompleteRow, hasNoPartialRow, mustMatch, stateFault } from './checks';

/**
 * Only the controls of the main section are unpacked; those of the other two keep their prefix in
 * the rows, which shows where a value is stored. `fein` and `feinLegal` are separate lists,
 * although their columns have the same names.
 */
const {
  achInfo,
  businessType,
  currentCarrier,
  employeeSDIandPFLGroup,
  entityId,
  fein,
  feinLegal,
  joinEntityPrimaryCompanyGroup,
  jointEmployerGroup,
  k1EmployeesGroup,
  k1GuaranteedDistGroup,
  locations,
  overtimeCalculationGroup,
  ownerShip,
  paymentMethod,
  premiumRateCoverage,
  primaryCompany,
  relatedToTelvaroGroup,
  taxClassification,
} = businessStructure;

/**
 * Asked only of an LLC, which can be taxed in more than one way. `value` is what the control
 * holds, so a `text` can be reworded freely while a changed `value` would no longer match answers
 * already stored.
 */
const taxClassifications = [
  { text: 'S-Corp*', value: 'SCORP' },
  { text: 'C-Corp', value: 'CCORP' },
  { text: 'Partnership*', value: 'PARTNERSHIP' },
  {
    text: 'Individual Property or Single Member',
    value: 'INDIVIDUAL PROPERTY OR SINGLE MEMBER',
  },
];

/**
 * The three kinds of owners are shared by the lists below, so that a kind has the same value under
 * every business type. The shape of this one types the whole table.
 */
const owner = { text: 'Owner', value: 'OWNER' };
const partner = { text: 'Partner', value: 'PARTNER' };
const shareholder = { text: 'Shareholder', value: 'SHAREHOLDER' };

/** The business types whose owners we must know. */
const ownerTypes: Record<string, (typeof owner)[]> = {
  SCORP: [owner, shareholder],
  LLC: [owner, partner],
  PARTERNSHIP: [owner, partner],
  'SOLE PROPRIETOR': [owner],
};
/**
 * Worked out from the current business type: 'LLC' offers Owner and Partner, 'SOLE PROPRIETOR'
 * Owner alone, and a type outside the table, or none yet, an empty list. The ownership row opens
 * for the keys of the same table, so a type added there gets both the row and its choices.
 */
const ownerTypesOnOffer: Choices = (valueOf) => ownerTypes[valueOf(businessType)] ?? [];

/**
 * Opens four rows: the client IDs, the primary company, joining its account, and shared overtime.
 */
const isRelated = is(relatedToTelvaroGroup, 'Y');
/**
 * One row with 'NY' is enough, so NJ and NY together open the New York rows; an empty list
 * doesn't. It looks at the list of states, not at the physical addresses, whose state is a
 * separate column.
 */
const worksInNewYork: Condition = (valueOf) =>
  valueOf(locations).some(({ workSiteLocationSt }) => workSiteLocationSt === 'NY');
/**
 * Looks at the answer alone; the question itself is what depends on the worksites.
 */
const isCovered = is(employeeSDIandPFLGroup, 'Y');

/**
 * The patterns are anchored at both ends, so a cell must match as a whole. A ZIP code is exactly
 * five digits, and 12345-6789 is refused. A phone number may be 1234567890 or 123-456-7890, but
 * not have spaces or brackets; the worksite section strips the hyphens, so both are saved alike.
 * An EEO unit number has 1 to 16 letters or digits.
 */
export const businessStructurePage: Page = {
  title: 'Business Structure',
  path: 'business-structure',
  rows: [
    { field: businessType, label: 'Business Type', options: businessTypes, required: true },
    {
      field: taxClassification,
      label: 'Tax Classification',
      options: taxClassifications,
      when: is(businessType, 'LLC'),
      required: true,
    },
    { field: sicNaics.sicCode, label: 'SIC Code', mask: 'digits' },
    { field: sicNaics.naicsCode, label: 'NAICS Code', mask: 'digits' },
    listRow({
      list: ownerShip,
      label: 'Ownership',
      when: is(businessType, ...Object.keys(ownerTypes)),
      required: true,
      isComplete: hasCompleteRow,
      whenMissing: 'Please validate Ownership data table, Some of the required fields are missing.',
      columns: [
        { field: 'owType', label: 'Ownership Type', options: ownerTypesOnOffer, required: true },
        { field: 'owName', label: 'Name', required: true, width: 180 },
        { field: 'owPercent', label: 'Percentage', required: true },
      ],
    }),
    { answer: k1EmployeesGroup, label: 'Do you have employees who receive a Schedule K-1?' },
    {
      answer: k1GuaranteedDistGroup,
      label: 'Do they receive guaranteed distributions?',
      when: is(k1EmployeesGroup, 'Y'),
    },

    { heading: 'Entities and Related Companies' },
    listRow({
      list: fein,
      label: 'Entities',
      columns: [
        { field: 'fein', label: 'FEIN' },
        { field: 'entityName', label: 'Entity Name', width: 180 },
      ],
    }),
    listRow({
      list: feinLegal,
      label: 'Legal Entities',
      columns: [
        { field: 'fein', label: 'Legal FEIN' },
        { field: 'entityName', label: 'Legal Entity Name', width: 180 },
      ],
    }),
    {
      answer: jointEmployerGroup,
      label: 'Are you a joint employer?',
      boxes: yesNoDontKnow,
    },
    {
      answer: relatedToTelvaroGroup,
      label: 'Is your company related to another client of Telvaro?',
    },
    { field: entityId, label: 'Client IDs of the Related Companies', when: isRelated },
    { field: primaryCompany, label: 'Primary Company', when: isRelated },
    {
      answer: joinEntityPrimaryCompanyGroup,
      label: 'Should your company join the account of the primary company?',
      when: isRelated,
    },
    {
      answer: overtimeCalculationGroup,
      label: 'Do the companies share employees, whose overtime is calculated together?',
      when: isRelated,
    },

    { heading: 'Worksite Locations' },
    listRow({
      list: locations,
      label: 'Worksite Location States',
      required: true,
      isComplete: hasCompleteRow,
      columns: [
        { field: 'workSiteLocationSt', label: 'State', options: clientStates, required: true },
      ],
    }),
    listRow({
      list: worksiteLocations.addresses,
      label: 'Physical Worksite Locations',
      required: true,
      isComplete: hasNoPartialRow,
      whenMissing:
        'Please validate Physical Worksite Locations data table, Some of the required fields are missing.',
      columns: [
        {
          field: 'wslCode',
          label: 'Worksite Location Code',
          required: true,
          width: 90,
          fault: codeFault('Worksite Location Code'),
        },
        { field: 'wslName', label: 'Worksite Location Name', required: true, width: 135 },
        { field: 'wslAddr1', label: 'Address 1', required: true, width: 150 },
        { field: 'wslAddr2', label: 'Address 2', width: 85 },
        { field: 'wslCity', label: 'City', required: true, width: 100 },
        {
          field: 'wslState',
          label: 'State Code',
          required: true,
          width: 75,
          fault: stateFault,
        },
        {
          field: 'wslZipCode',
          label: 'Zip Code',
          required: true,
          width: 90,
          fault: mustMatch(/^\d{5}$/, 'Please enter a 5 digit Zip Code'),
        },
        { field: 'wslTownship', label: 'Township', width: 85 },
        { field: 'wslContactName', label: 'Contact Name', width: 135 },
        {
          field: 'wslContactPhone',
          label: 'Contact Number',
          width: 115,
          fault: mustMatch(
            /^(\d{10}|\d{3}-\d{3}-\d{4})$/,
            'Please enter Contact Number in format 1234567890 or 123-456-7890',
          ),
        },
        {
          field: 'wslEeoUnitNumber',
          label: 'EEO Unit Number',
          width: 80,
          fault: mustMatch(
            /^[A-Za-z\d]{1,16}$/,
            'Please enter maximum length of 16 alpha numeric characters',
          ),
        },
      ],
    }),
    {
      notice:
        'Telvaro, a Mirandel® Company offers a New York State Disability Insurance Plan, which includes Paid Family Leave.',
      when: worksInNewYork,
    },
    {
      answer: employeeSDIandPFLGroup,
      label:
        'Are you currently offering your employees who work in New York both SDI and PFL coverage?',
      when: worksInNewYork,
      required: true,
    },
    { field: currentCarrier, label: 'Who is your current carrier?', when: isCovered },
    {
      field: premiumRateCoverage,
      label: 'What is your current premium rate coverage?',
      when: isCovered,
    },

    { heading: 'Payment Method Requested' },
    {
      answer: paymentMethod,
      label: 'How will you pay?',
      required: true,
      boxes: [
        { value: 'ACH DEBIT', text: 'ACH debit' },
        { value: 'WIRE TRANSFER', text: 'Wire transfer' },
      ],
    },
    listRow({
      list: achInfo,
      label: 'Bank Accounts',
      when: is(paymentMethod, 'ACH DEBIT'),
      required: true,
      isComplete: hasCompleteRow,
      whenMissing:
        'Please validate Payment Method Requested (ACH Debit) data table, Some of the required fields are missing.',
      // Compares both pairs in every account, and a single difference faults the list. Two empty
      // cells are equal and pass here, which leaves missing numbers to the required columns.
      // Undefined means that there is no fault.
      fault: (changed) =>
        changed.some(
          (account) =>
            account.achRoutingNumber !== account.achConfirmRoutingNumber ||
            account.achAccountNumber !== account.achConfirmAccountNumber,
        )
          ? 'Please confirm the routing and account numbers of all bank accounts.'
          : undefined,
      columns: [
        { field: 'achBankName', label: 'Bank Name', required: true, width: 150 },
        {
          field: 'achRoutingNumber',
          label: 'Routing Number',
          required: true,
          confirmedBy: 'achConfirmRoutingNumber',
          fault: mustMatch(/^\d{9}$/, 'Please enter a 9 digit ACH Routing Number (numeric only)'),
        },
        {
          field: 'achConfirmRoutingNumber',
          label: 'Confirm Routing Number',
          required: true,
          // The second argument is the row, so the cell is compared with its neighbour. The
          // comparison is of text: one space more is a difference.
          fault: (value, { achRoutingNumber }) =>
            value === achRoutingNumber
              ? undefined
              : 'The Routing Number entered does not match, please re-enter.',
        },
        {
          field: 'achAccountNumber',
          label: 'Account Number',
          required: true,
          confirmedBy: 'achConfirmAccountNumber',
        },
        {
          field: 'achConfirmAccountNumber',
          label: 'Confirm Account Number',
          required: true,
          // No form is asked of an account number, only that both entries agree; '0123' and '123'
          // differ, since leading zeros count.
          fault: (value, { achAccountNumber }) =>
            value === achAccountNumber
              ? undefined
              : 'The Account Number entered does not match, please re-enter.',
        },
        { field: 'achAllocationCode', label: 'Allocation Code' },
        { field: 'achAllocationDescription', label: 'Allocation Description' },
      ],
    }),
  ],
};
