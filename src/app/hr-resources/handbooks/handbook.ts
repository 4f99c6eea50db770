import { filled, type Sparse } from '../../core/back-office/filled';
import type { ListedLink } from '../../core/ui/card/link-list';
import { byText } from '../../core/ui/text/text-order';
import { noHandbook, type Handbook } from '../hr-resources-service';

export interface HandbookGroup {
  heading: string;
  rows: readonly Handbook[];
  /** Addendums say neither their state nor their language. */
  isAddenda?: boolean;
}

/** A core handbook holds for all states; an addendum belongs to none of the companies. */
export function readHandbook(row: Sparse<Handbook>): Handbook {
  const handbook = filled(row, noHandbook);
  return isCore(handbook) ? { ...handbook, state: 'ALL' } : handbook;
}

const isAddendum = ({ handbookClientId: id }: Handbook) => id === '';
const isCore = ({ handbookClientId: id }: Handbook) => id === '0' || id === 0;

/** Those of the company, those for everybody, and what was added to them; no group is empty. */
export function handbookGroups(
  rows: readonly Handbook[],
  headings: { own: string; core: string; addenda: string },
): HandbookGroup[] {
  const own = rows.filter((row) => !isAddendum(row) && !isCore(row));
  const groups: HandbookGroup[] = [
    { heading: headings.own, rows: own.sort(byText(({ state }) => state)) },
    { heading: headings.core, rows: rows.filter(isCore) },
    { heading: headings.addenda, rows: rows.filter(isAddendum), isAddenda: true },
  ];
  return groups.filter(({ rows }) => rows.length);
}

export function handbookLink(handbook: Handbook): ListedLink {
  const { formName, state, handbookLink } = handbook;
  const hint = isAddendum(handbook) ? formName : [state, formName].filter(Boolean).join(' - ');
  return { name: formName, address: handbookLink, hint };
}
