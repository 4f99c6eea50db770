import type { Sparse } from '../../core/back-office/filled';
import { getMMDDYYYY, plusDays } from '../../core/dates/calendar-day';
import { readMoney } from '../../core/money/money';

/** An account for one year, as the partner tells of it. Amounts may hold "$" and separators. */
export type AccountEntry = Sparse<{
  BenefitIndicator: string;
  CoverageEffectiveDate: string;
  CoverageEndDate: string;
  AvailableBalance: string;
  ElectionAmount: string;
  YtdEEContribution: string;
  YtdERContribution: string;
}>;

/** The kinds of accounts by the right that shows them, and what the partner calls them. */
export const accountKinds = {
  FSASUB: ['HCFSA', 'HCFSA MAX', 'LPFSA', 'LPFSA MAX'],
  HSASUB: ['HSA', 'HRA'],
  DEPCARESUB: ['DCFSA'],
  COMMUTERSUB: [],
} satisfies Record<string, string[]>;

export type AccountKind = keyof typeof accountKinds;

/** The latest account of a kind that has begun. */
export function accountOf(
  kind: AccountKind,
  entries: readonly AccountEntry[],
  today = new Date(),
): AccountEntry | undefined {
  return accountKinds[kind]
    .flatMap((indicator) =>
      entries.filter(({ BenefitIndicator }) => BenefitIndicator?.includes(indicator)),
    )
    .filter((entry) => begins(entry) <= +today)
    .reduce<AccountEntry | undefined>(
      (latest, entry) => (latest && begins(latest) > begins(entry) ? latest : entry),
      undefined,
    );
}

/** Without a date, it has begun long ago. */
function begins({ CoverageEffectiveDate }: AccountEntry): number {
  return Date.parse(getMMDDYYYY(CoverageEffectiveDate)) || 0;
}

/** Who doesn't choose an account again for the next year keeps its balance for a while, but is no longer in it. */
export function hasEnded({ CoverageEndDate }: AccountEntry): boolean {
  return plusDays(new Date(getMMDDYYYY(CoverageEndDate)), 1) <= new Date();
}

/** What the employee and the employer have put into it this year. */
export function getTotalContribution({ YtdEEContribution, YtdERContribution }: AccountEntry) {
  return (readMoney(YtdEEContribution) ?? 0) + (readMoney(YtdERContribution) ?? 0);
}
