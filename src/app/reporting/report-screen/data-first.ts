import { map, type OperatorFunction } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';

/**
 * For the request of a report whose data show also when an information comes with them:
 *
 *     request: () => this.loansService.getLoans<Reply>().pipe(dataFirst('loans')),
 */
export function dataFirst<Reply extends object>(
  member: keyof Reply,
): OperatorFunction<Envelope<Reply>, Envelope<Reply>> {
  return map((reply) => {
    const { responseBody, ...rest } = reply.JSONOUT;
    if (!responseBody[member]) return reply;
    return { JSONOUT: { ...rest, responseBody: { ...responseBody, responseInfo: undefined } } };
  });
}
