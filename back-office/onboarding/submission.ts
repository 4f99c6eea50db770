/*
 * Handles the end of onboarding in two separate calls. The first stores the sent status and
 * returns a report of all entered fields beside what was proposed; the second turns the entered
 * sections into the client's setup data and ends its onboarding. Both read the sections from
 * clientData. The report belongs before the transfer, which overwrites the client's names and so
 * the proposals that the report compares with.
 */
import type { Client } from '../model.ts';
import { envelope, plain, Refusal, type Operations } from '../operation.ts';
import { beginWorksites } from '../setup/worksites.ts';
import type { World } from '../world.ts';
import { clientData, type ClientData } from './client-data.ts';
import type { Row } from './sections.ts';

type Texts = Record<string, string>;

/** What was proposed to the client, by the fields in which it enters the same. */
const proposed = ({ legalName, dbaName, fein }: Client): Texts => ({
  clientLegalName: legalName,
  clientDBA: dbaName,
  clientFein: fein,
});

/** Every field that was entered, with what was proposed. */
function reportOf(client: Client, { sections }: ClientData): Texts[] {
  const known = proposed(client);
  // Flattens nested lists to any depth; the name of a list itself is dropped. { a: 1, b: [{ c: 2
  // }, { c: 3 }] } gives three rows, for a, c and c, and an empty list gives none. Fields without
  // a proposal get "".
  const rowsOf = (row: Row): Texts[] =>
    Object.entries(row).flatMap(([fieldName, value]) =>
      Array.isArray(value)
        ? (value as Row[]).flatMap(rowsOf)
        : [
            {
              fieldName,
              proposalValue: known[fieldName] ?? '',
              implementationValue: String(value),
            },
          ],
    );
  // A section's body is itself an object of lists, so rowsOf can start from it directly.
  return Object.values(sections).flatMap(rowsOf);
}

/** Makes setup data of what the client has entered; from the next sign-in on it is a live client. */
function transfer(world: World, client: Client): void {
  const { sections } = clientData(world, client);
  // A section or record that was never saved counts as an empty list, so the transfer also works
  // on incomplete data.
  const rows = (section: string, name: string) => (sections[section]?.[name] ?? []) as Texts[];
  const [details] = rows('gswStep1NsClImpGetClientDetails', 'clientDetailsSection');
  // Without saved details the client keeps its names and office. The divisions, jobs and worksites
  // below are replaced in any case, by empty lists if nothing was entered.
  if (details) {
    client.legalName = details['clientLegalName'];
    client.dbaName = details['clientDBA'];
    client.office = {
      address1: details['clientAddress1'],
      address2: details['clientAddress2'],
      city: details['clientCity'],
      stateCode: details['clientState'],
      zip: details['clientZipcode'],
      telephone: details['clientMainPhone'],
    };
  }
  const [structure = {}] = rows(
    'gswStep2aNsClImpGetBusinessStructure',
    'clientBusinessStructure',
  ) as Row[];
  const codes = (name: string) => (structure[name] ?? []) as Texts[];
  // Group codes of other types are left out.
  client.divisions = codes('busStructureGroupCodes')
    .filter(({ groupCodesType }) => groupCodesType === 'DIVISIONS')
    .map(({ groupCodesCode, groupCodesDesc }) => ({
      code: groupCodesCode,
      description: groupCodesDesc,
      glSegmentCode1: '',
      obsolete: false,
    }));
  // The wizard's job codes are taken over without a pay range, so every job starts with the same
  // one, 16 to 24 dollars an hour.
  client.jobs = codes('busStructureJobCodes').map(({ jcCode, jcTitle, jcWcCode }) => ({
    code: jcCode,
    description: jcTitle,
    workersCompClass: jcWcCode,
    pay: [16, 24],
    obsolete: false,
  }));
  const worksites = rows('gswStep2aNsClImpGetWorksiteLocations', 'clientWorksiteLocations');
  client.worksites = worksites.map((address) => ({
    code: address['wslCode'],
    description: address['wslName'],
    address1: address['wslAddr1'],
    address2: address['wslAddr2'],
    unitNumber: address['wslEeoUnitNumber'],
    city: address['wslCity'],
    stateCode: address['wslState'],
    zip: address['wslZipCode'],
    zip4: '',
  }));
  // Comes from the same rows as client.worksites, so both lists have the same length and order. A
  // phone of exactly ten digits is formatted, "4805550150" to "(480) 555-0150"; any other text
  // stays as it was entered.
  const people = worksites.map(({ wslContactName, wslContactPhone }) => ({
    contactName: wslContactName,
    contactPhone: wslContactPhone.replace(/^(\d{3})(\d{3})(\d{4})$/, '($1) $2-$3'),
  }));
  beginWorksites(world, client, people);
  // Comes last, so a transfer that throws earlier leaves the client in onboarding.
  client.inOnboarding = false;
}

export const submissionOperations: Operations = {
  onboardingFinalizeAndSubmitService: envelope<{ orientation: { status: string } }>(
    ({ world, client, input }) => {
      const data = clientData(world, client);
      const { status } = input.orientation;
      // Only a repeated "COMPLETE" is refused, and before anything changes. Any other status is
      // stored as sent.
      if (status === data.status && status === 'COMPLETE') {
        throw new Refusal('Your onboarding has been submitted already.');
      }
      // Storing "COMPLETE" also makes the section operations refuse further saves.
      data.status = status;
      const rows = reportOf(client, data);
      return {
        orientation: [
          {
            reportData: [
              `New client: ${client.legalName}`,
              'Client Space Data:',
              ...rows.map(
                ({ fieldName, implementationValue }) => `${fieldName}: ${implementationValue}`,
              ),
            ],
          },
        ],
        reportDataFormat: rows,
      };
    },
  ),

  gswJavaDataTransferFromClientSpace: plain<{ entityRowGUID: string }>(({ world, client }) => {
    // Works from the stored sections alone; nothing in the request is read.
    transfer(world, client);
    return { success: true };
  }),
};
