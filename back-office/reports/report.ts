import { clientEnvelope } from '../client-users.ts';
import type { Call, Operation } from '../operation.ts';

/** A report for client users: the rows under the name of their list, or the word that there are none. */
export function report<Input>(list: string, rows: (call: Call<Input>) => object[]): Operation {
  return clientEnvelope<Input>((call) => {
    const found = rows(call);
    return found.length ? { [list]: found } : { responseInfo: 'No records found.' };
  });
}
