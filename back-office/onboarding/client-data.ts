/*
 * Keeps the onboarding status and the entered sections of a client, which the reading, saving,
 * milestone and submission operations share. They change this object in place and ask for it
 * again, so clientData has to hand out the same one each time. Two client ids start from a sample
 * fitted to their name and to the current date; the others start empty.
 */
import { addDays, dayText } from '../dates.ts';
import type { Client } from '../model.ts';
import { keepEach, type World } from '../world.ts';
import sampleSections from './sample-sections.json' with { type: 'json' };
import type { Body } from './sections.ts';

export interface ClientData {
  /** "", "INPROCESS" or "COMPLETE" */
  status: string;
  /** By the keys of their readings. */
  sections: Record<string, Body>;
}

/** What a new client has entered. */
export const clientData = keepEach((world, client: Client): ClientData => {
  if (client.clientId === '1005')
    return { status: 'INPROCESS', sections: unfinished(world, client) };
  if (client.clientId === '1008') return { status: 'COMPLETE', sections: complete(world, client) };
  return { status: '', sections: {} };
});

function unfinished(world: World, client: Client): ClientData['sections'] {
  const sections = complete(world, client);
  // Changes a copy made for this client alone. A later prefill may fill the texts left empty here,
  // while "N" counts as an answer and stays.
  Object.assign(sections['gswStep3NsClImpGetEmployeeInformation']['clientEmployeeInfo'][0], {
    empInfoNbrPartTimeEEs: '',
    empInfoUEINbr: 'FERN12',
    empInfoSetupEverify: 'N',
    empInfoEEsWorkOutsideResStDesc: '',
  });
  return sections;
}

/** Everything that the wizard asks. The sample was written for a client that starts on 01/04/2027. */
function complete({ today }: World, { dbaName }: Client): ClientData['sections'] {
  // Whole weeks keep every date on its weekday. On 12/21/2026 the shift is 0; on 12/30/2026, nine
  // days later, it is 1 and the start becomes 01/11/2027, so the start stays about one to two
  // weeks ahead.
  const weeks = Math.floor((today.getTime() - Date.UTC(2026, 11, 21)) / (7 * 24 * 60 * 60_000));
  const text = JSON.stringify(sampleSections)
    .replaceAll('Fernhill Nursery', dbaName)
    .replace(/\d\d\/\d\d\/\d{4}/g, (day) => dayText(addDays(new Date(day), 7 * weeks)));
  // Parsing the text gives fresh objects, so saves never reach the imported sample, against which
  // checkWhole measures first saves.
  return JSON.parse(text) as ClientData['sections'];
}
