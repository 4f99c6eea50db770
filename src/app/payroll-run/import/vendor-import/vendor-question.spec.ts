import { hasVendorHours } from './vendor-question';

const roster = {
  payGroup: { id: 1, code: 'WK', name: 'Weekly' },
  multiplePayGroupCodes: [],
  vendorImportedFlag: false,
};
const noPayGroup = { payGroup: { id: 1, code: '', name: '' } };

describe('hasVendorHours', () => {
  it.each<[string, Partial<Parameters<typeof hasVendorHours>[0]>, boolean]>([
    ['SwipeClock', {}, true],
    ['NOWSTA', noPayGroup, true],
    ['timeco', {}, true],
    ['TIMECO', noPayGroup, false],
    ['TIMECO', { ...noPayGroup, multiplePayGroupCodes: ['WK', 'BW'] }, true],
    ['ccmr1', {}, false],
    ['NOWSTA', { vendorImportedFlag: true }, false],
    ['NOWSTA', { vendorImportedFlag: undefined }, false],
  ])('for %s and %j: %s', (vendorId, changes, expected) => {
    expect(hasVendorHours({ ...roster, ...changes }, vendorId)).toBe(expected);
  });
});
