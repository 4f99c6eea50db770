/*
 * Declares the page on sorting and delivering invoices, reports, pay stubs and checks, and on the
 * accounting files a client needs. Most rows offer a fixed list of choices, and some answers open
 * a further text field or an upload. The conditions compare with the literal option values, so
 * renaming an option means changing its condition along with it.
 */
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

/**
 * Used for invoices and for payroll reports, each with its own control. 'OTHER' has to remain in
 * the list, since it is what opens the matching text field: choosing it for invoices asks for
 * invoiceDetails and leaves reportDetails closed.
 */
const orders = choices('TOTALS ONLY', 'BY LOCATION', 'BY DEPARTMENT', 'OTHER');
/**
 * Pay stubs and live checks offer the same carriers but are answered separately, so the two may go
 * different ways.
 */
const carriers = choices('FEDEX', 'US MAIL');

/**
 * Checks and stubs have their own sort list, which starts with the employee's last name where the
 * shared one has totals. The package address is shown whatever is chosen; checksDelivered only
 * settles whether it is required, so 'WORKSITE LOCATION' demands it and 'MAIN LOCATION' does not.
 * The two uploads carry different keys and wait for a 'Y' to the question directly above them.
 */
export const payrollReportsPage: Page = {
  title: 'Payroll Reports',
  path: 'payroll-reports',
  rows: [
    { heading: 'Invoices and Reports' },
    {
      field: invoicesSorted,
      label: 'Sort Invoices',
      options: orders,
      required: true,
    },
    {
      field: reportsSorted,
      label: 'Sort Payroll Reports',
      options: orders,
      required: true,
    },
    {
      field: invoiceDetails,
      label: 'How do you want invoices sorted?',
      lines: 4,
      when: is(invoicesSorted, 'OTHER'),
      required: true,
    },
    {
      field: reportDetails,
      label: 'How do you want payroll reports sorted?',
      lines: 4,
      when: is(reportsSorted, 'OTHER'),
      required: true,
    },

    { heading: 'Pay Stubs and Checks' },
    {
      field: empPaperlessOption,
      label: 'Paperless Pay Stubs',
      options: choices('YES', 'NO'),
      required: true,
    },
    {
      field: stubsDelivered,
      label: 'Deliver Pay Stubs To',
      options: choices('WORKSITE LOCATION', 'HOME ADDRESS'),
      when: is(empPaperlessOption, 'YES'),
      required: true,
    },
    {
      field: deliveringStubs,
      label: 'Deliver Pay Stubs By',
      options: carriers,
      when: is(empPaperlessOption, 'YES'),
      required: true,
    },
    {
      field: checksDelivered,
      label: 'Deliver Live Checks To',
      options: choices('MAIN LOCATION', 'WORKSITE LOCATION', 'EMPLOYEE HOME ADDRESS'),
      required: true,
    },
    {
      field: deliveringChecks,
      label: 'Deliver Live Checks By',
      options: carriers,
      required: true,
    },
    {
      field: payStubsSorted,
      label: 'Sort Checks and Stubs',
      options: choices('EMPLOYEE LAST NAME', 'BY LOCATION', 'BY DEPARTMENT', 'OTHER'),
      required: true,
    },
    {
      field: payStubsdetails,
      label: 'How do you want checks and stubs sorted?',
      lines: 4,
      when: is(payStubsSorted, 'OTHER'),
      required: true,
    },
    {
      field: pkgAddressTo,
      label: 'To whom do we address the package?',
      lines: 4,
      required: is(checksDelivered, 'WORKSITE LOCATION', ''),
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
