/*
 * Keeps a detailed record for each worksite of a client, and serves the requests that read and
 * change these records. The records are first made by `sample` from the client's worksites and
 * employees, and stay in a map by client number. Saves find their record by `locationCode` and
 * change it in place, after the checks. `beginWorksites` replaces a client's records when its
 * worksites are named anew.
 */
import { clientEnvelope } from '../client-users.ts';
import { describe } from '../codes.ts';
import type { Client } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { change, nextNumber, withChecksum, type Sent } from '../records.ts';
import { places, stateName } from '../sample/places.ts';
import { keep, type World } from '../world.ts';

interface Contact {
  /** Tells the contacts of a worksite apart; "" for a new one. */
  contactIndex: string;
  contactName: string;
  contactTitle: string;
  contactPhone: string;
  contactEmail: string;
  contactFax: string;
}

/** What a client keeps about one of its places of work, as it travels. */
interface WorksiteRecord {
  locationCode: string;
  locationDescription: string;
  stateName: string;
  addressLine1: string;
  addressLine2: string;
  city: string;
  state: string;
  county: string;
  zipCode: string;
  faxNumber: string;
  workCompState: string;
  glSegmentCode1: string;
  glSegmentCode2: string;
  glSegmentCode3: string;
  obsoleteLocation: string;
  availableContacts: Contact[];
  /** Whether the worksite reports to the EEOC as a unit of its own, or under that of another. */
  displayEeoUnitNumber: boolean;
  eeoUnitNumber: string;
  /**
   * The `locationCode` of the worksite whose unit this one reports under; needed when it shows no
   * unit number of its own.
   */
  eeoOverrideLocationCode: string;
}

/**
 * Built from the clients in the world at that moment. A client that joins later has no entry until
 * `beginWorksites` sets one.
 */
const worksites = keep(
  (world) => new Map(world.clients.map((client) => [client.clientId, sample(world, client)])),
);

export const worksiteOperations: Operations = {
  clientSetupGetWorkSite: clientEnvelope((call) => ({
    companyLocations: worksitesOf(call).map(withChecksum),
    availableEeoOverrideLocations: worksitesOf(call)
      .filter(({ displayEeoUnitNumber }) => displayEeoUnitNumber)
      .map(({ locationCode, eeoUnitNumber, locationDescription }) => ({
        eeoLocationCode: locationCode,
        eeoUnitNumber,
        eeoLocationDescription: locationDescription,
      })),
  })),

  clientSetupSetWorkSite: clientEnvelope<Sent<WorksiteRecord>>((call) => {
    const worksite = worksiteOf(call);
    // Judges the record as it would be after the save, since the input may leave out fields that
    // are already stored. Switching `displayEeoUnitNumber` off while the override code is still
    // empty is refused, for example, and nothing has been changed by then.
    const changed = { ...worksite, ...call.input };
    if (!changed[changed.displayEeoUnitNumber ? 'eeoUnitNumber' : 'eeoOverrideLocationCode']) {
      throw new Refusal('Please name the unit under which this worksite reports.');
    }
    change(worksite, call.input);
    return { recordUpdateStatus: [`Worksite ${worksite.locationCode} has been saved.`] };
  }),

  clientSetupSetWorkSiteContacts: clientEnvelope<Sent<WorksiteRecord>>((call) => {
    const contacts = call.input.availableContacts ?? [];
    // The list sent takes the place of the stored one, so a contact missing from it is dropped,
    // and a request without a list clears them all. A contact that already has an index keeps it.
    change(worksiteOf(call), {
      ...call.input,
      availableContacts: contacts.map((contact) => ({
        ...contact,
        contactIndex: contact.contactIndex || nextNumber(contacts, 'contactIndex'),
      })),
    });
    return { recordUpdateStatus: ['The contacts of the worksite have been saved.'] };
  }),
};

/**
 * Gives the kept records themselves, so changes to them last. The client must already have an
 * entry in the map.
 */
export function worksitesOf({ world, client }: Pick<Call, 'world' | 'client'>): WorksiteRecord[] {
  return worksites(world).get(client.clientId)!;
}

/** Begins anew with the worksites that a client has named, and whom it asked to be called there. */
export function beginWorksites(world: World, client: Client, people: Partial<Contact>[]): void {
  // Matches people to worksites by position. Each worksite gets exactly one contact, and whatever
  // the person lacks stays blank from `noContact`; a worksite beyond the end of `people` gets a
  // blank contact with index 1.
  const records = sample(world, client).map((worksite, index) => ({
    ...worksite,
    availableContacts: [{ ...noContact, contactIndex: '1', ...people[index] }],
  }));
  worksites(world).set(client.clientId, records);
}

const noContact = {
  contactName: '',
  contactTitle: '',
  contactPhone: '',
  contactEmail: '',
  contactFax: '',
};

/**
 * Picks the worksite within the client of the call, so a code that belongs to another client is
 * not found.
 */
function worksiteOf(call: Call<Sent<WorksiteRecord>>): WorksiteRecord {
  const { locationCode } = call.input;
  const worksite = worksitesOf(call).find((worksite) => worksite.locationCode === locationCode);
  if (!worksite) throw new Refusal('There is no such worksite.');
  return worksite;
}

function sample(world: World, client: Client): WorksiteRecord[] {
  const people = world.employees.filter(({ clientId }) => clientId === client.clientId);
  return client.worksites.map((worksite, index) => {
    const { code, city, stateCode } = worksite;
    // The second worksite reports under the first, the others on their own. Three worksites thus
    // get the unit numbers 001, none and 003, and the second carries the code of the first as its
    // override.
    const reportsItself = index !== 1;
    // Contacts come from the employees who work at the site: at most two for the first worksite,
    // one for the second and none for the third. A city that `places` does not know leaves the
    // county empty.
    return {
      locationCode: code,
      locationDescription: worksite.description,
      stateName: stateName(stateCode),
      addressLine1: worksite.address1,
      addressLine2: worksite.address2,
      city,
      state: stateCode,
      county: places.find((place) => place.city === city)?.county ?? '',
      zipCode: worksite.zip,
      faxNumber: `(602) 555-03${index}0`,
      workCompState: stateCode,
      glSegmentCode1: `${index + 1}00`,
      glSegmentCode2: '',
      glSegmentCode3: '',
      obsoleteLocation: '',
      availableContacts: people
        .filter(({ employment }) => employment.worksiteCode === code)
        .slice(0, 2 - index)
        .map(({ personal, employment }, place) => ({
          contactIndex: String(place + 1),
          contactName: `${personal.firstName} ${personal.lastName}`,
          contactTitle: describe(client.jobs, employment.jobCode),
          contactPhone: personal.phone2,
          contactEmail: personal.workEmail,
          contactFax: `(602) 555-02${index}${place}`,
        })),
      displayEeoUnitNumber: reportsItself,
      eeoUnitNumber: reportsItself ? `00${index + 1}` : '',
      eeoOverrideLocationCode: reportsItself ? '' : client.worksites[0].code,
    };
  });
}
