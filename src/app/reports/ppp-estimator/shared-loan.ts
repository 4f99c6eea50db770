import { isSame } from '../../core/back-office/is-same';
import { DateFormatter } from '../../core/dates/date-formatter';
import { formatMoney } from '../../core/money/money';
import { joined } from '../../core/ui/text/texts';
import { costLines } from './cost-lines';
import type { Cells, Loan, Mode } from './loan';

/** Costs count for a covered period: with another one, they are others. */
const basis = [
  'submittedToLender',
  'is2021Application',
  'start',
  'sbaDate',
  'end',
  'savedEnd',
] as const;

/** A loan that another tab or computer may have changed since. */
interface Versions {
  entered: Loan;
  /** As the screen knows that it is stored. */
  known: Loan;
  /** The same, with what has been stored since. */
  stored: Loan;
}

/** The loan that the screen knows, with what has changed from `before` to `now` in what is stored. */
export function renewed(known: Loan, before: Loan, now: Loan): Loan {
  const loan = isMoved(before, now) ? now : withChanges(known, before, now);
  return { ...loan, mode: known.mode };
}

/** What the user has entered stays; all else is as it is stored by now. */
export function merged({ entered, known, stored }: Versions): Loan {
  if (isSame(entered, known)) return stored;
  return [entered, stored].some((loan) => isMoved(known, loan))
    ? entered
    : withChanges(stored, known, entered);
}

/**
 * A line for each thing that a save would replace, though the user hasn't heard of it; for all that has
 * changed where another covered period has come onto the screen.
 */
export function newsIn(versions: Versions): string[] {
  const { entered, known, stored } = versions;
  const isOther = isMoved(known, stored) && isSame(entered, known);
  const [here, before, now] = [merged(versions), known, stored].map(factsOf);
  return now
    .filter(([, text], at) => text !== before[at][1] && (isOther || text !== here[at][1]))
    .map(([caption, text]) => `• ${caption}: ${text || '–'}`);
}

function isMoved(loan: Loan, other: Loan): boolean {
  return basis.some((name) => !isSame(loan[name], other[name]));
}

/** Puts all into the loan that is otherwise in `now` than it was `before`, down to single lines. */
function withChanges(loan: Loan, before: Loan, now: Loan): Loan {
  const entries = Object.entries(now).filter(
    ([name, entry]) => !isSame(entry, before[name as keyof Loan]),
  );
  const amountsOf = (mode: Mode) => {
    const [own, old, current] = [loan, before, now].map(({ amounts }) => amounts[mode]);
    const lines = costLines.map(({ name }) => [
      name,
      isSame(current[name], old[name]) ? own[name] : current[name],
    ]);
    return Object.fromEntries(lines.filter(([, cells]) => cells)) as typeof own;
  };
  return {
    ...loan,
    ...Object.fromEntries(entries),
    amounts: { ESTIMATOR: amountsOf('ESTIMATOR'), APPLICATION: amountsOf('APPLICATION') },
  };
}

const dates = new DateFormatter();

/** What is stored of a loan, as the screen shows it. */
function factsOf(loan: Loan): [caption: string, text: string][] {
  const { ESTIMATOR, APPLICATION } = loan.amounts;
  const answer = { '': '', YES: 'Yes', NO: 'No' };
  return [
    ['Application submitted to the lender', answer[loan.submittedToLender]],
    ['Application form of 2021', answer[loan.is2021Application]],
    ['Loan start date', dates.format(loan.start)],
    ['SBA Loan Date', dates.format(loan.sbaDate)],
    ['Last day for eligible costs', dates.format(loan.end ?? loan.savedEnd ?? null)],
    ['PPP loan amount', formatMoney(loan.amount)],
    ['SBA PPP loan number', loan.sbaLoanNumber],
    ['Lender PPP loan number', loan.lenderLoanNumber],
    ['Lender', loan.lender],
    ['More than $2 million', { '': '', YES: 'No', NO: 'Yes' }[loan.affiliates2million]],
    ...costLines.map(({ name, label }): [string, string] => [
      label,
      joined(', ', textOf(ESTIMATOR[name]), textOf(APPLICATION[name])),
    ]),
    ['EIDL application number', loan.eidlApplicationNumber],
  ];
}

function textOf(cells: Cells = {}): string {
  const captions = { incurred: 'Incurred', projected: 'Projected', adjustment: 'Adjustment' };
  const names = (Object.keys(captions) as (keyof Cells)[]).filter((name) => name in cells);
  return joined(', ', ...names.map((name) => `${captions[name]} ${formatMoney(cells[name])}`));
}
