import { validate, type LogicFn, type SchemaPath } from '@angular/forms/signals';
import { readMoney } from '../../money/money';

/**
 * The rule for money that is paid: no part of a cent. Rates of pay have more decimals. What is stored may look
 * otherwise, and holds up no other change.
 */
export function cents(
  path: SchemaPath<number | null>,
  { when }: { when?: LogicFn<number | null, boolean> } = {},
): void {
  validate(path, (field) => {
    const amount = readMoney(field.value());
    const isPaid = amount !== null && field.state.dirty() && (!when || when(field));
    return isPaid && Number(amount.toFixed(2)) !== amount ? { kind: 'cents' } : undefined;
  });
}
