/*
 * Checks both ways of a sparse record: gaps are filled for the screen, and go back as they came
 * unless something was entered.
 */
import { allFilled, asRead, filled } from './filled';

it('shows what is missing as empty, and sends it back as it came unless it was filled in', () => {
  const noAddress = { city: '', zip: '', phones: [] as { number: string }[], isMail: false };
  const sent = { city: null, phones: null, isMail: true };
  const shown = { city: '', zip: '', phones: [], isMail: true };
  expect(filled(sent, noAddress)).toEqual(shown);
  expect(allFilled([sent, {}], noAddress)).toEqual([shown, noAddress]);
  expect([filled(null, noAddress), allFilled(undefined, noAddress)]).toEqual([noAddress, []]);

  // False over null counts as still empty and goes back as null, but 0 is an entry. Emptying unit
  // 4 is a change, so '' is sent.
  const record = { city: null, zip: '', phone: null, isPaperless: null, amount: null, unit: '4' };
  const entered = { city: '', zip: null, phone: '5', isPaperless: false, amount: 0, unit: '' };
  const back = { city: null, zip: '', phone: '5', isPaperless: null, amount: 0, unit: '' };
  expect(asRead(entered, record)).toEqual(back);
  expect(asRead({ town: '', isNew: false }, record)).toEqual({ town: undefined, isNew: false });
  expect(asRead(entered, undefined)).toEqual(entered);
});
