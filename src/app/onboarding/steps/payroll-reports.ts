import { choices, is, type Page } from '../definition';
import { payrollStructure } from '../sections/payroll-structure';

const {
  certifiedPayrollGroup,
  checksDelivered,
  deliveringChecks,
  deliveringStubs,
  empPaperlessOption,
  generalLedgerGroup,
  invoiceDetails,
  invoicesSorted,
  payStubsdetails,
  payStubsSorted,
  pkgAddressTo,
  reportDetails,
  reportsSorted,
  stubsDelivered,
} = payrollStructure;

const orders = choices('TOTALS ONLY', 'BY LOCATION', 'BY DEPARTMENT', 'OTHER');
const carriers = choices('FEDEX', 'US MAIL');

export const payrollReportsPage: Page = {
  title: 'Payroll Reports',
  path: 'payroll-reports',
  rows: [
    { heading: 'Invoices and Reports' },
    {
      field: invoicesSorted,
      label: 'How do you want invoices sorted?',
      options: orders,
      required: true,
    },
    {
      field: invoiceDetails,
      label: 'Sort invoices by',
      lines: 4,
      when: is(invoicesSorted, 'OTHER'),
      required: true,
    },
    {
      field: reportsSorted,
      label: 'How do you want payroll reports sorted?',
      options: orders,
      required: true,
    },
    {
      field: reportDetails,
      label: 'Sort payroll reports by',
      lines: 4,
      when: is(reportsSorted, 'OTHER'),
      required: true,
    },

    { heading: 'Pay Stubs and Checks' },
    {
      field: empPaperlessOption,
      label: 'Do your employees get paperless pay stubs?',
      options: choices('YES', 'NO'),
      required: true,
    },
    {
      field: stubsDelivered,
      label: 'Where do we deliver pay stubs?',
      options: choices('WORKSITE LOCATION', 'HOME ADDRESS'),
      when: is(empPaperlessOption, 'YES'),
      required: true,
    },
    {
      field: deliveringStubs,
      label: 'How do we deliver pay stubs?',
      options: carriers,
      when: is(empPaperlessOption, 'YES'),
      required: true,
    },
    {
      field: checksDelivered,
      label: 'Where do we deliver live checks?',
      options: choices('MAIN LOCATION', 'WORKSITE LOCATION', 'EMPLOYEE HOME ADDRESS'),
      required: true,
    },
    {
      field: deliveringChecks,
      label: 'How do we deliver live checks?',
      options: carriers,
      required: true,
    },
    {
      field: pkgAddressTo,
      label: 'To whom do we address the package?',
      lines: 4,
      required: is(checksDelivered, 'WORKSITE LOCATION', ''),
    },
    {
      field: payStubsSorted,
      label: 'How do you want checks and stubs sorted?',
      options: choices('EMPLOYEE LAST NAME', 'BY LOCATION', 'BY DEPARTMENT', 'OTHER'),
      required: true,
    },
    {
      field: payStubsdetails,
      label: 'Sort checks and stubs by',
      lines: 4,
      when: is(payStubsSorted, 'OTHER'),
      required: true,
    },

    { heading: 'Accounting' },
    {
      answer: generalLedgerGroup,
      label: 'Do you want a general ledger file?',
      required: true,
    },
    {
      upload: '4d-GeneralLedger',
      text: 'Please upload your chart of accounts.',
      when: is(generalLedgerGroup, 'Y'),
    },
    { answer: certifiedPayrollGroup, label: 'Do you need certified payroll?', required: true },
    {
      upload: '4d-payroll',
      text: 'Please upload the requirements for your certified payroll.',
      when: is(certifiedPayrollGroup, 'Y'),
    },
  ],
};
