/*
 * Joins the onboarding operations into one area and builds the reading and saving of sections from
 * the sections table. A save passes the check for completeness, then fills or overwrites the
 * stored body in clientData, where reads, the orientation status and the submission find it.
 */
import { envelope, Refusal, type Area, type Operations } from '../operation.ts';
import { clientSpaceOperations } from './client-space.ts';
import { clientData } from './client-data.ts';
import { checkWhole, prefillSection, saveSection, sections, type Row } from './sections.ts';
import { submissionOperations } from './submission.ts';
import { uploadOperations } from './uploads.ts';

/**
 * Both operations of a section use section.get as the storage key, so a read finds what the
 * differently named save has stored.
 */
const sectionOperations: Operations = Object.fromEntries(
  sections.flatMap((section) => [
    [
      section.get,
      envelope(({ world, client }) => {
        const body = clientData(world, client).sections[section.get];
        return body ?? { responseInfo: 'Nothing has been entered yet.' };
      }),
    ],
    [
      section.set,
      envelope<Row & { changeRec: { sourceOfData: string } }>(({ world, client, input }) => {
        const data = clientData(world, client);
        // Once submitted, the data is closed to the client's saves and to prefills alike.
        if (data.status === 'COMPLETE') throw new Refusal('Your onboarding has been submitted.');
        // Has to come before the empty body is stored: a refused first save then leaves nothing
        // behind, and the next try is checked as a first one again.
        if (!data.sections[section.get]) checkWhole(section, input);
        const body = (data.sections[section.get] ??= {});
        if (input.changeRec.sourceOfData === 'CLIENTSPACE') prefillSection(section, body, input);
        else {
          saveSection(section, body, input);
          // A prefill leaves the status alone, since the client itself has entered nothing by it.
          data.status = 'INPROCESS';
        }
        return {};
      }),
    ],
  ]),
);

export const onboarding: Area = {
  operations: [
    sectionOperations,
    uploadOperations,
    clientSpaceOperations,
    submissionOperations,
    {
      onboardingOrientationService: envelope(({ world, client }) => {
        const { status } = clientData(world, client);
        // With an empty status this is "" rather than a list; otherwise it is a list of one, such
        // as [{ status: 'INPROCESS' }].
        return { orientation: status && [{ status }] };
      }),
    },
  ],
};
