import type { ClientReport } from './client-reports';

const timeOffApprovals = ['PTOAPPROVALSUB', 'PTOSUPAPPROVALSUB'];
const approvals = [
  ...timeOffApprovals,
  'PAYRATEAPPROVALSUB',
  'POSITIONAPPROVALSUB',
  'STATUSAPPROVALSUB',
  'TERMINATIONAPPROVALSUB',
];

/** The reports that a client user's rights open. */
export function grantedReports(
  reports: readonly ClientReport[],
  isAllowed: (moduleCode: string, subCode: string) => boolean,
): ClientReport[] {
  const approves = (codes: string[]) => codes.some((code) => isAllowed('GENERAL', code));
  const hasDynamicW2 = isAllowed('YECONSIDERATIONS', 'DYNAMICW2SUB');
  /** Reports that come with what the user does elsewhere. */
  const alsoGranted: Partial<Record<string, boolean>> = {
    DYNAMICW2SUB: hasDynamicW2,
    CUSTOMPAYROLLAPPROVALSUB_PTOREQUESTRPT: approves(timeOffApprovals),
    CUSTOMHRAPPROVALSUB_REQUESTSPROCESSEDRPT: approves(approvals),
  };
  return reports.filter(({ menuSubName }) =>
    // The two entries of the tax statements exclude each other.
    menuSubName === 'W2EMPLOYERSLINKSUB'
      ? !hasDynamicW2 && isAllowed('YECONSIDERATIONSLOCKDOWN', menuSubName)
      : isAllowed('REPORTSHDR', menuSubName) || alsoGranted[menuSubName],
  );
}
