import { envelope, Refusal, type Area, type Operations } from '../operation.ts';
import { clientData, type Row, type Stored } from './client-data.ts';
import { sections, type Section, type SectionName } from './sections.ts';

const blank = (): Stored => ({ record: {}, lists: {} });

function read({ record, lists = {} }: Section, stored: Stored): object {
  const read = Object.fromEntries(
    Object.values(lists).map((name) => [name, stored.lists[name] ?? []]),
  );
  return record ? { [record]: [{ ...stored.record, ...read }] } : read;
}

/** Fields that weren't sent keep their value; lists are replaced. */
function save(
  { record, lists = {} }: Section,
  stored: Stored,
  sent: Record<string, unknown>,
): void {
  if (record) Object.assign(stored.record, sent[record]);
  for (const [sentAs, readAs] of Object.entries(lists)) {
    if (sent[sentAs]) stored.lists[readAs] = sent[sentAs] as Row[];
  }
}

const sectionOperations: Operations = Object.fromEntries(
  (Object.entries(sections) as [SectionName, Section][]).flatMap(([name, section]) => [
    [
      section.get,
      envelope(({ world, client }) =>
        read(section, clientData(world, client).sections[name] ?? blank()),
      ),
    ],
    [
      section.set,
      envelope<Record<string, unknown>>(({ world, client, input }) => {
        const data = clientData(world, client);
        if (data.status === 'COMPLETE') throw new Refusal('Your onboarding has been submitted.');
        data.status = 'INPROCESS';
        save(section, (data.sections[name] ??= blank()), input);
        return {};
      }),
    ],
  ]),
);

export const onboarding: Area = {
  operations: [
    sectionOperations,
    {
      onboardingOrientationService: envelope(({ world, client }) => {
        const { status } = clientData(world, client);
        return { orientation: status && [{ status }] };
      }),
    },
  ],
};
