/*
 * Turns rows of the back office into the claims that the pages show, and tells how claims are
 * judged open and put in order. Dates are kept as short text for display, so sorting by date reads
 * them back into days first.
 */
import { filled, type Sparse } from '../../core/back-office/filled';
import { getMMDDYYYY, readDay } from '../../core/dates/calendar-day';
import { byText } from '../../core/ui/text/text-order';
import { joined } from '../../core/ui/text/texts';
import { noClaim, type CompClaim } from '../hr-resources-service';

/** What a company's insurance does for somebody who was hurt at work. */
export interface Claim {
  employeeName: string;
  employeeTitle: string;
  employeeCompany: string;
  claim: string;
  status: string;
  /** The day on which it was reported, without leading zeros. */
  injury: string;
  updated: string;
  claimType: string;
  details: { detailsActionTaken: string; detailsDesc: string }[];
}

/**
 * The row is completed from noClaim before its fields are read. The company isn't part of the row,
 * so the caller supplies it. The sub-status and the account of the injury become the single entry
 * of details.
 */
export function readClaim(sent: Sparse<CompClaim>, employeeCompany: string): Claim {
  const row = filled(sent, noClaim);
  return {
    employeeName: joined(' ', row.FirstName, row.LastName),
    employeeTitle: row.z_EmployeeOccupation,
    employeeCompany,
    claim: row.SystemClaimNumber,
    status: row.luClaimStatus,
    injury: shortDay(row.datereported),
    updated: shortDay(row.DateUpdated),
    claimType: row.luClaimType,
    details: [
      { detailsActionTaken: row.z_luClaimSubStatus, detailsDesc: row.injuryaccidentdetails },
    ],
  };
}

export function isStatusOpen({ status }: Claim): boolean {
  return /^(re)?open$/i.test(status);
}

/**
 * The keys are the choices of ClaimOrder, so a new comparison here widens that type.
 */
const orders = {
  Name: byText<Claim>(({ employeeName }) => employeeName),
  /** Backwards: what is open comes before what is closed. */
  Status: (a: Claim, b: Claim) => byText<Claim>(({ status }) => status)(b, a),
  Type: byText<Claim>(({ claimType }) => claimType),
  InjuryDate: (a: Claim, b: Claim) => dayNumber(a.injury) - dayNumber(b.injury),
  UpdatedDate: (a: Claim, b: Claim) => dayNumber(a.updated) - dayNumber(b.updated),
};

export type ClaimOrder = keyof typeof orders;

/** Equal claims keep the order of the list. */
export function sorted(claims: readonly Claim[], order: ClaimOrder | undefined): readonly Claim[] {
  // toSorted returns a new array, which matters because the caller's list is shared with other
  // views.
  return order ? claims.toSorted(orders[order]) : claims;
}

function shortDay(text: string): string {
  // Only a zero that begins a number is dropped: 03/07/2021 becomes 3/7/2021, while 10/20/2021
  // stays whole.
  return getMMDDYYYY(text).replace(/\b0/g, '');
}

/**
 * A day that readDay can't supply counts as 0, so that the subtraction in the orders doesn't yield
 * NaN.
 */
function dayNumber(text: string): number {
  return +(readDay(text) ?? 0);
}
