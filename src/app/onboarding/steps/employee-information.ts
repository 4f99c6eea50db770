/*
 * Declares the onboarding step about a client's workforce as plain data: two pages whose rows tie
 * a control to a label, a rule and a condition. The controls come from the employee information
 * section, so the rows hold no answers themselves. Conditions built with is and not read one
 * control to decide whether another row is asked or must be filled. A row and the conditions that
 * depend on it therefore have to name the same control.
 */
import { email, pattern } from '@angular/forms/signals';
import { choices, is, listRow, not, type Step } from '../definition';
import { employeeInformation } from '../sections/employee-information';
import { phoneNumber, wholeNumber } from './checks';

/**
 * The names are the keys of the section, so a spelling such as independantContractorsGroup has to
 * stay as it is there or the destructuring no longer compiles. Several of these controls are used
 * twice, once as a row and once inside a condition: federalContractsGroup is a question of its own
 * and also opens the UEI field.
 */
const {
  courtOrderGroup,
  eVerifyAwareGroup,
  eVerifyContactEmail,
  eVerifyContactName,
  eVerifyContactPhoneNum,
  eVerifyContactTitle,
  eVerifyContinueGroup,
  eVerifySetupGroup,
  eVerifyUsingGroup,
  federalContractsGroup,
  firstPayrollGroup,
  independantContractorsGroup,
  leaveTypes,
  numFTEmployees,
  numPTEmployees,
  numSeasonalEmployees,
  stateContractGroup,
  UEINumber,
  unionEmployeesGroup,
  workFromHomeGroup,
  workOutsidePhyLocGroup,
  workStateNotResidentDetail,
  workStateNotResidentGroup,
} = employeeInformation;

/**
 * Shared by the four E-Verify contact rows through the contact object below, which ties their
 * visibility to this answer and their being required to another one. With setup 'Y' and current
 * use 'N' the four rows are asked and required. With setup 'Y' and current use 'Y' they are asked
 * but may stay blank. With setup 'N' they are not asked, whatever the current use is.
 */
const setsUpEVerify = is(eVerifySetupGroup, 'Y');
/** Whoever uses E-Verify today is known there. */
const contact = { when: setsUpEVerify, required: not(is(eVerifyUsingGroup, 'Y')) };

/**
 * The two pages differ in strictness: the choice questions on Employee Status may be left open,
 * while those on Employee Taxes are required. Of the three head counts only the seasonal one is
 * optional, though wholeNumber applies to it as well. Answering 'Y' to current E-Verify use also
 * writes 'Y' into eVerifyContinueGroup, the question which that answer opens; 'N' replaces the
 * value, so an earlier 'Y' does not linger behind a hidden row. The leave list names its columns
 * by strings because they are properties of a list entry, not controls.
 */
export const employees: Step = {
  title: 'Employee Information',
  path: 'employee-information',
  pages: [
    {
      title: 'Employee Status',
      path: 'employee-status',
      rows: [
        { heading: 'Your Employees' },
        {
          field: numFTEmployees,
          label: 'Full-Time Employees',
          type: 'tel',
          rules: wholeNumber,
          required: true,
        },
        {
          field: numPTEmployees,
          label: 'Part-Time Employees',
          type: 'tel',
          rules: wholeNumber,
          required: true,
        },
        {
          field: numSeasonalEmployees,
          label: 'Seasonal Employees',
          type: 'tel',
          rules: wholeNumber,
        },
        {
          answer: independantContractorsGroup,
          label: 'Do you have independent contractors who are paid on 1099 forms?',
        },
        { answer: unionEmployeesGroup, label: 'Do you have union employees?' },
        {
          upload: '3a',
          text: 'If you have an employee census or union agreements, please upload them here.',
        },

        { heading: 'E-Verify' },
        {
          notice:
            '<strong>States with E-Verify requirements</strong>\nAL, AZ, GA, LA, NC, MS, SC, TN, FL, CO & UT',
        },
        { answer: eVerifyAwareGroup, label: 'Are you aware of the E-Verify requirements?' },
        {
          answer: eVerifyUsingGroup,
          label: 'Do you use E-Verify today?',
          presets: [
            { on: 'Y', control: eVerifyContinueGroup, value: 'Y' },
            { on: 'N', control: eVerifyContinueGroup, value: '' },
          ],
        },
        {
          answer: eVerifyContinueGroup,
          label: 'Will you continue with your current E-Verify account?',
          when: is(eVerifyUsingGroup, 'Y'),
        },
        { answer: eVerifySetupGroup, label: 'Should we set up E-Verify for you?' },
        { field: eVerifyContactName, label: 'E-Verify contact', ...contact },
        { field: eVerifyContactTitle, label: 'Title', ...contact },
        { field: eVerifyContactEmail, label: 'E-mail', ...contact, type: 'email', format: email },
        {
          field: eVerifyContactPhoneNum,
          label: 'Phone',
          mask: 'phone',
          ...contact,
          format: phoneNumber,
        },

        { heading: 'Government Contracts' },
        { answer: federalContractsGroup, label: 'Do you hold federal contracts?' },
        {
          field: UEINumber,
          label: 'Unique Entity ID (UEI)',
          when: is(federalContractsGroup, 'Y'),
          required: true,
          // The anchors make the whole value count, so a longer text that merely contains twelve
          // fitting characters is refused. 'ABC123DEF456' passes; 'ABC-123-DEF4' is also twelve
          // characters long but fails on its hyphens, and 'ABC123' fails on its length. Small
          // letters are accepted too. The row is asked and required only after a 'Y' about federal
          // contracts.
          rules: (path) =>
            pattern(path, /^[A-Za-z0-9]{12}$/, { message: 'Please enter 12 letters and digits.' }),
        },
        {
          answer: stateContractGroup,
          label: 'Do you hold contracts with state or local governments?',
        },
      ],
    },
    {
      title: 'Employee Taxes',
      path: 'employee-taxes',
      rows: [
        {
          answer: workOutsidePhyLocGroup,
          label:
            'Do you have employees that work outside of the provided physical worksite location(s)?',
          required: true,
        },
        {
          answer: workFromHomeGroup,
          label: 'Do the employees work from home?',
          required: true,
        },
        {
          answer: workStateNotResidentGroup,
          label: 'Do you have employees whose work state is different than their resident state?',
          required: true,
        },
        {
          field: workStateNotResidentDetail,
          label: 'Please provide details',
          lines: 3,
          when: is(workStateNotResidentGroup, 'Y'),
          required: true,
        },
        {
          notice:
            '<strong>Taxing Authority</strong> - Taxes are based on where employees live and physically work; some states may have reciprocal agreements or honor nonresident certificates',
        },

        { heading: 'Employees Not Actively at Work' },
        {
          answer: firstPayrollGroup,
          label:
            'Are there any termed or inactive employees that will need to be paid in the first payroll run?',
          required: true,
        },
        listRow({
          list: leaveTypes,
          label: 'Provide Leave Types and Employee Names',
          columns: [
            {
              field: 'type',
              label: 'Type',
              width: 140,
              options: choices('SEVERANCE', 'FMLA', 'WC', 'PERSONAL', 'OTHER'),
            },
            { field: 'firstName', label: 'First Name' },
            { field: 'lastName', label: 'Last Name' },
            { field: 'middleName', label: 'Middle Name' },
          ],
        }),
        {
          notice:
            'Employees must complete an Telvaro employee packet, or on board electronically (if applicable) to be entered into the Telvaro system.',
        },

        { heading: 'Wage Garnishments' },
        {
          answer: courtOrderGroup,
          label:
            'Do you have employees with any court ordered deductions (child support, IRS levies, student loans, etc.)?',
          required: true,
        },
        {
          upload: '3b',
          text: 'Garnishment deductions for any payroll will be processed upon timely receipt of the orders by the Payroll Team (or Telvaro). Please upload copies of the current court orders.',
          when: is(courtOrderGroup, 'Y'),
        },
      ],
    },
  ],
};
