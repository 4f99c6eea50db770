const texts = [
  'Personal Use of Company Car',
  'Third-Party Sick Pay',
  'Moving Expenses Taxable (submit provider stmt)',
  'Moving Expenses Non-Taxable',
  'Non-Cash Fringe Benefits',
  'Statutory Employee',
  'S-Corporation Principal*',
  '2% Shareholder*',
];

/** What a W-2 consideration can be about. The codes count from 1. */
export const w2Items = texts.map((text, index) => ({
  value: index + 1,
  text: `${index + 1} - ${text}`,
}));

export function itemText(itemCode: number | null): string | undefined {
  return texts[Number(itemCode) - 1];
}
