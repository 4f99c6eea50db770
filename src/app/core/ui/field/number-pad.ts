/** The pad for figures has the decimal sign of its region alone, and the portal reads a point. */
const hasPoint = (0.5).toLocaleString().includes('.');

/** The `inputmode` of a field for a number. For what may be taken away: the pad of an iPhone has no minus. */
export function numberPad(takesMinus = false): 'decimal' | 'text' {
  return hasPoint && !takesMinus ? 'decimal' : 'text';
}
