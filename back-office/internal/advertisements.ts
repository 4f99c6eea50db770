/*
 * Lets staff with the right to edit advertisements add, change or delete them. The one operation
 * works directly on the array that advertisements returns for the world, so changes have to be
 * made in that array and not in a copy.
 */
import { advertisements, type Advertisement } from '../dashboard/advertisements.ts';
import { dayText } from '../dates.ts';
import { dataIn, Refusal, type Operations } from '../operation.ts';
import { checkStaff } from '../sign-in/accounts.ts';

interface Change extends Advertisement {
  actionType: 'CREATE' | 'UPDATE' | 'DELETE';
}

export const advertisementOperations: Operations = {
  updateProductAdvtData: dataIn<Change>(({ input: { actionType, ...sent }, world, session }) => {
    checkStaff(session, 'INTERNALADMIN-EDITADVERTISEMENTS');
    const all = advertisements(world);
    if (actionType === 'CREATE') {
      // One more than the highest ID: 3 and 7 give 8, and an empty list gives 1. It comes after
      // the sent fields below, so an ID in the request doesn't replace it.
      const id = String(1 + Math.max(0, ...all.map((advertisement) => Number(advertisement.id))));
      all.push({ ...sent, id, createdDate: dayText(world.today) });
      return { successMsg: 'The advertisement has been added.' };
    }
    const index = all.findIndex(({ id }) => id === sent.id);
    if (index < 0) throw new Refusal('This advertisement has been deleted meanwhile.');
    if (actionType === 'DELETE') {
      all.splice(index, 1);
      return { successMsg: 'The advertisement has been deleted.' };
    }
    // Fields that the request leaves out keep their old values.
    all[index] = { ...all[index], ...sent };
    return { successMsg: 'The advertisement has been changed.' };
  }),
};
