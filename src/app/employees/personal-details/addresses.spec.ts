/*
 * Checks the pure address functions with a complete home address and small variations of it. The
 * cases follow an address through a lookup: a new ZIP code drops the place, a reply fills it in,
 * and a recommendation replaces the spelling. The last two tables cover comparison with home and
 * completeness.
 */
import {
  addressOf,
  awaitsPlace,
  isSameAsHome,
  isWhole,
  onlyPlace,
  withPlace,
  withRecommended,
  withZip,
  type GeoCode,
} from './addresses';

const home = addressOf({
  address1: '12 Mill Road',
  unitNumber: '4',
  city: 'Tempe',
  state: 'Arizona',
  stateCode: 'AZ',
  zip: '85281',
  zip4: '1234',
  geoCode: '040130500',
  county: 'Maricopa',
});
/**
 * Matches the ZIP code 85283 that the tests type, unless a case overrides zipCodeLow.
 */
const place = (city: string, more: Partial<GeoCode> = {}): GeoCode => ({
  zipCodeLow: '85283',
  city,
  county: 'Maricopa',
  stateName: 'Arizona',
  stateCode: 'AZ',
  geoCode: `code of ${city}`,
  ...more,
});

it.each([
  ['the only place', [place('Guadalupe')], 'Guadalupe'],
  ['two places to choose from', [place('Guadalupe'), place('Tempe')], undefined],
  ['a place of another ZIP code', [place('Mesa', { zipCodeLow: '85201' })], undefined],
  ['no place', [], undefined],
])('a typed ZIP code drops the former place; the reply has %s', (_, places, city) => {
  const typed = withZip(home, '85283');
  expect(typed).toMatchObject({ address1: '12 Mill Road', city: '', stateCode: '', geoCode: '' });
  // Home has its city already and 8528 is one digit short, so just the full new ZIP code still
  // waits for a place.
  expect([awaitsPlace(home), awaitsPlace(withZip(home, '8528')), awaitsPlace(typed)]).toEqual([
    ...[false, false, true],
  ]);
  expect(onlyPlace(places, '85283')?.city).toBe(city);
});

it('keeps a ZIP+4 that was typed before the place was known', () => {
  const known = place('Tempe', { zip4: '9999' });
  // withZip has dropped the former 1234, so the 9999 of the place moves in. Below, a typed 1111
  // wins over it.
  expect(withPlace(withZip(home, '85283'), known)).toMatchObject({
    city: 'Tempe',
    state: 'Arizona',
    geoCode: 'code of Tempe',
    zip: '85283',
    zip4: '9999',
  });
  expect(withPlace({ ...withZip(home, '85283'), zip4: '1111' }, known).zip4).toBe('1111');
});

it('takes the spelling of the post office, but for the unit number', () => {
  const recommended = {
    address1: '1 Alder St',
    address2: '',
    city: 'Denver',
    county: 'Denver',
    geoCode: '06',
    state: 'CO',
    stateName: 'Colorado',
    zipCode: '80202',
    zipCode4: '0001',
    schoolDistrictId: '7',
    warnings: [],
  };
  // The names cross over: state CO becomes stateCode, and stateName becomes state. The comparison
  // also fails if warnings were carried into the address.
  expect(withRecommended(home, recommended)).toEqual({
    address1: '1 Alder St',
    address2: '',
    unitNumber: '4',
    city: 'Denver',
    county: 'Denver',
    state: 'Colorado',
    stateCode: 'CO',
    zip: '80202',
    zip4: '0001',
    geoCode: '06',
    schoolDistrictId: '7',
  });
});

it.each([
  [{}, true, true],
  [{ county: '', geoCode: '' }, true, true],
  [{ unitNumber: '5' }, false, false],
  [{ city: 'Mesa' }, false, false],
  [{ zip4: '' }, false, true],
])('with %j an address is the same as home: mailing %s, W-2 %s', (changes, mailing, w2) => {
  // County and geoCode play no part in the comparison, and a missing ZIP+4 matters just when the
  // flag asks for it.
  const other = { ...home, ...changes };
  expect([isSameAsHome(home, other, true), isSameAsHome(home, other, false)]).toEqual([
    mailing,
    w2,
  ]);
});

it.each([
  [{}, true],
  [{ address2: 'Rear house' }, true],
  [{ address1: '12 Mill Road' }, false],
  [{ ...home, address1: '' }, false],
  [home, true],
])('%j is a whole address, or none: %s', (address, expected) => {
  // Rear house alone counts as no address, since address2 isn't among the four parts checked; a
  // street alone is incomplete.
  expect(isWhole(addressOf(address))).toBe(expected);
});
