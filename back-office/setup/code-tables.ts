/*
 * Serves the reading and saving of six small tables of codes that a client keeps, with two generic
 * functions for them all. Each table is described by a `CodeTable` constant, and `read` and `save`
 * turn that description into operations. Codes are stored under plain names and travel under names
 * built by `sentAs`, so both directions depend on that one function. A reply carries a checksum
 * with each code, which comes back with the save.
 */
import { clientEnvelope } from '../client-users.ts';
import type { Client, Code, Department, Division, Project } from '../model.ts';
import { Refusal, type Operations } from '../operation.ts';
import { checksum, saveRecord } from '../records.ts';

interface CodeTable<T extends Code> {
  name: string;
  /** The member of the reply that lists the codes. */
  list: string;
  codes: (client: Client) => T[];
  /** What else a code has, and what it starts with. */
  fields?: Omit<T, keyof Code>;
}

const divisions: CodeTable<Division> = {
  name: 'division',
  list: 'companyDivisions',
  codes: (client) => client.divisions,
  fields: { glSegmentCode1: '', obsolete: false },
};

const departments: CodeTable<Department> = {
  name: 'department',
  list: 'companyDepartments',
  codes: (client) => client.departments,
  fields: { perDiem: null, glSegmentCode1: '', glSegmentCode2: '', obsolete: false },
};

const projects: CodeTable<Project> = {
  name: 'project',
  list: 'companyProjects',
  codes: (client) => client.projects,
  fields: {
    certifiedPayroll: false,
    projectLocation: '',
    projectContractNumber: '',
    obsolete: false,
  },
};

const events: CodeTable<Code> = {
  name: 'event',
  list: 'companyEvents',
  codes: (client) => client.events,
};

const skills: CodeTable<Code> = {
  name: 'skill',
  list: 'companySkills',
  codes: (client) => client.skills,
};

const properties: CodeTable<Code> = {
  name: 'property',
  list: 'companyProperty',
  codes: (client) => client.properties,
};

export const codeTableOperations: Operations = {
  clientSetupGetDivision: read(divisions),
  clientSetupSetDivision: save(divisions),
  clientSetupGetDepartments: read(departments),
  clientSetupSetDepartments: save(departments),
  clientSetupGetProjects: read(projects),
  clientSetupSetProjects: save(projects),
  clientSetupGetEvents: read(events),
  clientSetupSetEvents: save(events),
  clientSetupGetSkillMaintenance: read(skills),
  clientSetupSetSkillMaintenance: save(skills),
  clientSetupGetProperty: read(properties),
  clientSetupSetProperty: save(properties),
};

/** Some fields travel under the name of their table: `divisionCode`. */
function sentAs(name: string, field: string): string {
  return ['code', 'description', 'obsolete'].includes(field)
    ? name + field[0].toUpperCase() + field.slice(1)
    : field;
}

/**
 * The checksum is taken from the stored code, before its fields are renamed, because `saveRecord`
 * gets the plain names as well.
 */
function read<T extends Code>({ name, list, codes }: CodeTable<T>) {
  return clientEnvelope(({ client }) => ({
    [list]: codes(client).map((code) => ({
      ...Object.fromEntries(
        Object.entries(code).map(([field, value]) => [sentAs(name, field), value]),
      ),
      recordChecksum: checksum(code),
    })),
  }));
}

function save<T extends Code>({ name, codes, fields }: CodeTable<T>) {
  return clientEnvelope<Record<string, string>>(({ input, client }) => {
    const { recordChecksum } = input;
    const start = { code: '', description: '', ...fields };
    // Takes only the fields named in `start`, so anything else in the input is dropped. For a
    // division, `code` is read from `divisionCode` but `glSegmentCode1` from `glSegmentCode1`. A
    // field that was not sent gets its starting value, while an empty string that was sent stays
    // empty.
    const sent = Object.fromEntries(
      Object.entries(start).map(([field, value]) => [field, input[sentAs(name, field)] ?? value]),
    ) as unknown as T;
    // A checksum of "0" marks a code that has no stored record yet.
    const isNew = recordChecksum === '0';
    // New codes are kept in capitals.
    if (isNew) sent.code = sent.code.toUpperCase();
    // Missing fields have become empty strings by now, so this refuses them too.
    if (!sent.code || !sent.description) {
      throw new Refusal('Please enter a code and a description.');
    }
    saveRecord(codes(client), 'code', { ...sent, recordChecksum });
    return {
      recordUpdateStatus: [`The ${name} ${sent.code} has been ${isNew ? 'added' : 'saved'}.`],
    };
  });
}
