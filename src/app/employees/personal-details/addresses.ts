import type { Sparse } from '../../core/back-office/filled';
import { joined } from '../../core/ui/text/texts';

/** What a ZIP code tells of an address; nobody types it. */
const noPlace = {
  city: '',
  state: '',
  stateCode: '',
  zip4: '',
  geoCode: '',
  county: '',
  schoolDistrictId: '',
};

const noAddress = { address1: '', address2: '', unitNumber: '', zip: '', ...noPlace };

/** Only the home address has a county and a school district. */
export type Address = typeof noAddress;

/** A place that has the ZIP code, or a part of it. */
export type GeoCode = Sparse<{
  zipCodeLow: string;
  city: string;
  county: string;
  stateName: string;
  stateCode: string;
  geoCode: string;
  zip4: string;
}>;

/** The home address as the post office writes it. */
export type RecommendedAddress = Sparse<{
  address1: string;
  address2: string;
  city: string;
  state: string;
  stateName: string;
  zipCode: string;
  zipCode4: string;
  county: string;
  geoCode: string;
  schoolDistrictId: string;
  warnings: { warningMessage: string }[];
}>;

/** Sections leave out what they don't know. */
export function addressOf(section: Sparse<Address> | undefined): Address {
  const fields = Object.keys(noAddress) as (keyof Address)[];
  return Object.fromEntries(fields.map((field) => [field, section?.[field] ?? ''])) as Address;
}

export function lineOf({ address1, address2, unitNumber, city, state, zip }: Address): string {
  return joined(', ', address1, address2, unitNumber, city, joined(' ', state, zip));
}

/** The place of the former ZIP code must not stay with another one. */
export function withZip(address: Address, zip: string): Address {
  return { ...address, ...noPlace, zip };
}

/** Whether the back office still has to tell where a typed ZIP code is. */
export function awaitsPlace({ zip, city }: Address): boolean {
  return zip.length === 5 && !city;
}

/** The place of the ZIP code when there is no doubt; else the user chooses from the list. */
export function onlyPlace(places: readonly GeoCode[], zip: string): GeoCode | undefined {
  const [place, another] = places;
  return !another && place?.zipCodeLow === zip ? place : undefined;
}

export function withPlace(address: Address, place: GeoCode): Address {
  const { city, county, stateName, stateCode, geoCode, zip4 } = place;
  return addressOf({
    ...address,
    city,
    county,
    state: stateName,
    stateCode,
    geoCode,
    // It may have been typed before the place was known.
    zip4: address.zip4 || zip4,
  });
}

/** The unit number stays: the post office doesn't know it. */
export function withRecommended(address: Address, recommended: RecommendedAddress): Address {
  const { stateName, state, zipCode, zipCode4, ...rest } = recommended;
  return addressOf({
    ...rest,
    unitNumber: address.unitNumber,
    state: stateName,
    stateCode: state,
    zip: zipCode,
    zip4: zipCode4,
  });
}

/** The W-2 address has no ZIP+4 of its own. */
export function isSameAsHome(home: Address, other: Address, hasZip4: boolean): boolean {
  const fields = ['address1', 'address2', 'unitNumber', 'city', 'state', 'zip'] as const;
  return (
    fields.every((field) => home[field] === other[field]) && (!hasZip4 || home.zip4 === other.zip4)
  );
}

/** Someone without a mailing address has none of it. */
export function isWhole({ address1, city, state, zip }: Address): boolean {
  const parts = [address1, city, state, zip];
  return parts.every(Boolean) || !parts.some(Boolean);
}

export function isWholeHome({ address1, zip }: Address): boolean {
  return !!address1 && zip.length >= 5;
}
