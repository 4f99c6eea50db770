export interface Place {
  city: string;
  county: string;
  stateCode: string;
  stateName: string;
  zip: string;
  geoCode: string;
}

/** Towns where sample people live and work. One ZIP code has two towns, so that a choice is due. */
export const places: Place[] = [
  ['Phoenix', 'Maricopa', 'AZ', 'Arizona', '85004', '040130370'],
  ['Tempe', 'Maricopa', 'AZ', 'Arizona', '85281', '040130500'],
  ['Guadalupe', 'Maricopa', 'AZ', 'Arizona', '85283', '040130210'],
  ['Tempe', 'Maricopa', 'AZ', 'Arizona', '85283', '040130500'],
  ['Tucson', 'Pima', 'AZ', 'Arizona', '85701', '040190530'],
  ['Sacramento', 'Sacramento', 'CA', 'California', '95814', '050670690'],
  ['Davis', 'Yolo', 'CA', 'California', '95616', '051130180'],
  ['Denver', 'Denver', 'CO', 'Colorado', '80202', '060310130'],
  ['Boulder', 'Boulder', 'CO', 'Colorado', '80302', '060130040'],
  ['Austin', 'Travis', 'TX', 'Texas', '78701', '444530040'],
  ['Albany', 'Albany', 'NY', 'New York', '12207', '330010030'],
  ['Newark', 'Essex', 'NJ', 'New Jersey', '07102', '310130340'],
  ['Honolulu', 'Honolulu', 'HI', 'Hawaii', '96813', '150030010'],
].map(([city, county, stateCode, stateName, zip, geoCode]) => ({
  city,
  county,
  stateCode,
  stateName,
  zip,
  geoCode,
}));

/** Its law limits what employees pay for a medical plan, so each company has someone there. */
export const honolulu = places.at(-1)!;

export function stateName(stateCode: string): string {
  return places.find((place) => place.stateCode === stateCode)?.stateName ?? stateCode;
}

const streets = [
  'Alder',
  'Canal',
  'Cedar',
  'Harbor',
  'Juniper',
  'Mill',
  'Orchard',
  'Quarry',
  'Willow',
];
const streetKinds = ['Street', 'Avenue', 'Road', 'Lane'];

/** Every street name of the sample, for people and worksites alike. */
export const streetNames = streets.flatMap((name) => streetKinds.map((kind) => `${name} ${kind}`));
