import { map, type OperatorFunction } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import { bodyOf, withoutInformation } from '../../core/back-office/reply';
import type { Answer } from './report';

/**
 * For the request of a report whose data show also when an information comes with them:
 *
 *     request: () => this.loansService.getLoans<Reply>().pipe(dataFirst('loans')),
 */
export function dataFirst<Reply>(
  member: keyof Answer<Reply>,
): OperatorFunction<Envelope<Reply>, Envelope<Reply>> {
  return map((reply) => (bodyOf(reply)[member] ? withoutInformation(reply) : reply));
}
