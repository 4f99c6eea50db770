import type { ClientReport } from '../../reporting/client-reports';

/** The reports that a client user's rights open, the lowest `id` first. */
export function grantedReports(
  reports: readonly ClientReport[],
  isAllowed: (moduleCode: string, subCode: string) => boolean,
): ClientReport[] {
  const hasDynamicW2 = isAllowed('YECONSIDERATIONS', 'DYNAMICW2SUB');
  return reports
    .filter(({ type, menuSubName }) => {
      // The two reports of W-2s exclude each other, and follow the rights of the year end.
      if (menuSubName === 'W2EMPLOYERSLINKSUB') {
        return !hasDynamicW2 && isAllowed('YECONSIDERATIONSLOCKDOWN', menuSubName);
      }
      if (menuSubName === 'DYNAMICW2SUB' && hasDynamicW2) return true;
      return ['BENEFITS', 'HR', 'PAYROLL'].includes(type) && isAllowed('REPORTSHDR', menuSubName);
    })
    .sort((a, b) => a.id - b.id);
}
