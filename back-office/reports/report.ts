import { envelope, Refusal, type Call, type Operation } from '../operation.ts';

/** A report for client users: the rows under the name of their list, or the word that there are none. */
export function report<Input>(list: string, rows: (call: Call<Input>) => object[]): Operation {
  return envelope<Input>((call) => {
    if (call.session.account.userType !== 'C') {
      throw new Refusal('Only client users can run this report.');
    }
    const found = rows(call);
    return found.length ? { [list]: found } : { responseInfo: 'No records found.' };
  });
}
