import { asRead, filled } from './filled';

it('shows what is null as empty, and sends it back as it came unless it was filled in', () => {
  const record = { city: null, zip: '', phone: null, isPaperless: null, amount: null, unit: '4' };
  expect(filled(record)).toMatchObject({ city: '', unit: '4' });
  const entered = { city: '', zip: null, phone: '5', isPaperless: false, amount: 0, unit: '' };
  const sent = { city: null, zip: '', phone: '5', isPaperless: null, amount: 0, unit: '' };
  expect(asRead(entered, record)).toEqual(sent);
  expect(asRead({ town: '', isNew: false }, record)).toEqual({ town: undefined, isNew: false });
  expect(asRead(entered, undefined)).toEqual(entered);
});
