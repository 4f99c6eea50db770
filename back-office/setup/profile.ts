/*
 * Answers requests about a client's profile, contacts and logo. The profile is read straight from
 * the client of the call, while contact and logo requests name a client themselves and pass
 * through `ownCompany` first. Contacts live in the list from contacts.ts, the logo on the client
 * record, and both are changed in place.
 */
import { clientEnvelope, clientsOnly } from '../client-users.ts';
import { contactsOf, type ClientContact } from './contacts.ts';
import type { Client } from '../model.ts';
import {
  form,
  formRules,
  plain,
  Refusal,
  shape,
  type Call,
  type Operations,
} from '../operation.ts';

/** The address carries everything but the file. */
const upload = shape({
  ...formRules,
  // The body is spread last, so its fields win over parameters of the same name in the address.
  read: async (request) => ({
    ...Object.fromEntries(new URL(request.url).searchParams),
    ...(await formRules.read(request)),
  }),
  refuse: (texts, ended) => ({ ...(formRules.refuse(texts, ended) as object), Error: texts[0] }),
});

export const profileOperations: Operations = {
  getSetupClientProfile: clientEnvelope(({ client }) => ({ clientProfile: [profileOf(client)] })),

  getClientSpaceClientContacts: plain<{ clientID: string }>((call) => ({
    contacts: contactsOf(call.world, ownCompany(call, call.input.clientID)).flatMap((contact) =>
      [contact.contactType].flat().map((contactType) => ({ ...contact, contactType })),
    ),
  })),

  updClientSpaceClientContacts: plain(
    clientsOnly<{ clientID: string; contacts: ClientContact[] }>((call) => {
      // The list is emptied and refilled rather than replaced, so that the next `contactsOf` finds
      // the new content. An empty list sent removes every contact.
      const kept = contactsOf(call.world, ownCompany(call, call.input.clientID));
      kept.splice(0, kept.length, ...call.input.contacts);
      return { contacts: [] };
    }),
  ),

  clientSOAPGetClientLogo: form((call) => {
    const { logo } = ownCompany(call, call.input['clientId']);
    return { Table: logo ? [logo] : [] };
  }),

  clientSOAPDeleteClientLogo: form(
    clientsOnly((call) => {
      ownCompany(call, call.input['clientId']).logo = undefined;
      return { Success: true };
    }),
  ),

  clientSOAPUpdClientLogo: upload(
    clientsOnly<{ clientId: string; fileName: string; 'files[]': File }>(async (call) => {
      const { clientId, fileName, 'files[]': file } = call.input;
      const client = ownCompany(call, clientId);
      // The underscore after the number matters: for client 1001, `CL_1001_logo.png` passes and
      // `CL_10012_logo.png` does not.
      if (!fileName.startsWith(`CL_${clientId}_`) || file?.type !== 'image/png') {
        throw new Refusal('A logo is a PNG picture, named for its client.');
      }
      const data = Buffer.from(await file.arrayBuffer()).toString('base64');
      client.logo = { logoType: file.type, data };
      return { Success: true };
    }),
  ),
};

/**
 * Refuses a request that names a client other than the one of the call, and otherwise hands back
 * that client's own record.
 */
function ownCompany({ client }: Call<unknown>, clientId: string): Client {
  if (clientId !== client.clientId) throw new Refusal('This is another company.');
  return client;
}

function profileOf({ fein, legalName, dbaName, worksites: [first], office }: Client) {
  // Takes the office as a whole or not at all. Without one, the first worksite supplies the
  // address, and the two fields after the spread replace or complete what it has.
  const { address1, address2, city, stateCode, zip, telephone } = office ?? {
    ...first,
    address2: 'Suite 200',
    telephone: '(602) 555-0100',
  };
  return {
    clientLegalName: legalName,
    clientDba: dbaName,
    clientFederalId: fein,
    clientLegalAddress1: address1,
    clientLegalAddress2: address2,
    clientCity: city,
    clientState: stateCode,
    clientZip: zip,
    clientTelephone: telephone,
  };
}
