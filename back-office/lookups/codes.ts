/*
 * Holds the fixed code lists that lookups and payroll share, each entry written as a code, a space
 * and its description.
 */
import { codes } from '../codes.ts';

/** Codes that are the same for every client. */
export const employeeStatuses = codes(
  'A Active',
  "WC Workers' Comp",
  "WF Workers' Comp FMLA",
  'F FMLA',
  'LP Leave Paid',
  'LU Leave Unpaid',
  'TM Terminated',
);

export const employeeTypes = codes('FT Full Time', 'PT Part Time', 'SE Seasonal');

/**
 * Each of these becomes a time-off enrollment, so a new code also needs an accrual rate in
 * time-off.ts; without one the earned hours are not a number.
 */
export const absenceTypes = codes('VAC Vacation', 'SICK Sick', 'PERS Personal');

export const periods = codes(
  'Q1 First Quarter',
  'Q2 Second Quarter',
  'Q3 Third Quarter',
  'Q4 Fourth Quarter',
  'YR Whole Year',
);

export const payMethods = codes('H Hourly', 'S Salaried');

/** Nobody can choose the last one: its number comes with the card. */
export const bankAccountTypes = codes('C Checking', 'S Saving', 'D Payroll Debit Card');

export const filingStatuses = codes('S Single', 'M Married Filing Jointly', 'H Head of Household');

export const approvalStatuses = codes(
  'ALL All',
  'P Pending',
  'A Approved',
  'D Denied',
  'C Cancelled',
  'F Failed',
);

/**
 * Has no entry for all, unlike the statuses above; the lookup adds it.
 */
export const approvalTypes = codes(
  'PR Pay Rate Change',
  'PC Position Change',
  'ST Status Change',
  'TE Termination',
  'LR Time-Off Request',
);
