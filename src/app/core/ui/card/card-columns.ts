/** The cards of a dashboard while they are put in order: the reading order goes left, right, left … */
type CardColumns<T> = readonly [left: readonly T[], right: readonly T[]];

export interface Place {
  column: number;
  index: number;
}

export function inColumns<T>(cards: readonly T[]): CardColumns<T> {
  return [cards.filter((_, index) => index % 2 === 0), cards.filter((_, index) => index % 2 === 1)];
}

export function inOrder<T>([left, right]: CardColumns<T>): T[] {
  return left.flatMap((card, index) => [card, ...right.slice(index, index + 1)]);
}

/** Moves a card. The left column then holds as many cards as the right one, or one more. */
export function moved<T>(columns: CardColumns<T>, from: Place, to: Place): CardColumns<T> {
  const changed: [T[], T[]] = [[...columns[0]], [...columns[1]]];
  const [card] = changed[from.column].splice(from.index, 1);
  changed[to.column].splice(to.index, 0, card);
  const [left, right] = changed;
  if (left.length < right.length) left.push(right.pop()!);
  if (left.length > right.length + 1) right.push(left.pop()!);
  return changed;
}
