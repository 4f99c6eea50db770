/*
 * Declares the page on how payroll is submitted and how tips and service charges are handled. The
 * chosen processing method drives most of the follow-up questions: time sheets lead to a sort
 * order, files to a question about overtime and a sample upload. The other conditions each hang on
 * a single 'Y' answer. Its controls belong to the payroll cycle section, just like those of the
 * cycle page.
 */
import { is, type Page } from '../definition';
import { payrollCycle, processingMethods } from '../sections/payroll-cycle';
import { weekdays } from './payroll-cycle';

const {
  cashTipsGroup,
  isOverTimeGroup,
  outofcyclePayrollGroup,
  payOutTipsGroup,
  payrollDetailsInput,
  preferredProcessingDay,
  preferredProcessingMethod,
  productName,
  selectChargeTipsGroup,
  serviceChargeGroup,
  timeSheetSortedGroup,
} = payrollCycle;

/**
 * These values must match the option values in processingMethods, because the condition compares
 * the control's value and not the text shown.
 */
const sendsTimeSheets = is(preferredProcessingMethod, 'DIRECTSUBMITWEBTIMESHEET', 'FAXTIMESHEET');
/**
 * 'TIMECLOCKIMPORT' opens three rows: the product name through its own condition, and the overtime
 * question and the sample upload through this one. 'CUSTOMEXCELSPREADSHEET' opens only the latter
 * two.
 */
const sendsFiles = is(preferredProcessingMethod, 'TIMECLOCKIMPORT', 'CUSTOMEXCELSPREADSHEET');

/**
 * A question stands ahead of the rows it opens, so follow-ups appear below the answer that caused
 * them. With 'Y' for payOutTipsGroup both the charge tips and the cash tips must be answered;
 * service charges are asked in either case.
 */
export const payrollProcessingPage: Page = {
  title: 'Payroll Processing',
  path: 'payroll-processing',
  rows: [
    { heading: 'Submitting Payroll' },
    {
      field: preferredProcessingDay,
      label: 'Preferred Processing Day',
      options: weekdays,
      required: true,
    },
    {
      field: preferredProcessingMethod,
      label: 'How will you submit payroll?',
      options: processingMethods,
      required: true,
    },
    {
      field: productName,
      label: 'Time Clock Product',
      placeholder: 'Provide Product Name',
      when: is(preferredProcessingMethod, 'TIMECLOCKIMPORT'),
      required: true,
    },
    {
      answer: timeSheetSortedGroup,
      label: 'How do you want your timesheets sorted?',
      boxes: [
        { value: 'EMPLOYEELASTNAME', text: 'Employee Last Name' },
        { value: 'LOCATION', text: 'Location' },
        { value: 'DEPARTMENT', text: 'Department' },
        { value: 'DIVISION', text: 'Division' },
      ],
      when: sendsTimeSheets,
      required: true,
    },
    {
      answer: isOverTimeGroup,
      label: 'How does your file report overtime hours?',
      boxes: [
        { value: 'INCLUDED', text: 'Included in all hours worked' },
        { value: 'SEPARATE', text: 'Separate from all hours worked' },
      ],
      when: sendsFiles,
      required: true,
    },
    {
      upload: '4b',
      text: 'Please upload a sample of the file that you will send us.',
      when: sendsFiles,
    },
    {
      answer: outofcyclePayrollGroup,
      label: 'Do you run payrolls outside of your pay cycles?',
      required: true,
    },
    {
      field: payrollDetailsInput,
      label: 'When, and what for?',
      lines: 3,
      when: is(outofcyclePayrollGroup, 'Y'),
      required: true,
    },

    { heading: 'Tips and Service Charges' },
    { answer: payOutTipsGroup, label: 'Are tips paid out through payroll?', required: true },
    {
      answer: selectChargeTipsGroup,
      label: 'Do your employees receive charge tips?',
      when: is(payOutTipsGroup, 'Y'),
      required: true,
    },
    {
      answer: cashTipsGroup,
      label: 'Do your employees receive cash tips?',
      when: is(payOutTipsGroup, 'Y'),
      required: true,
    },
    {
      answer: serviceChargeGroup,
      label: 'Do you pay service charges to your employees?',
      required: true,
    },
  ],
};
