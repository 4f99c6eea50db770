/*
 * Describes each table of codes as a CodeKind, so that one screen and one form can serve them all.
 * A kind carries its wording, its extra fields and the two calls that read and write its table.
 * Rows travel under names of their own, such as divisionCode: codesIn turns these into the common
 * code, description and obsolete, and the kind's set turns them back. The functions that make the
 * kinds call inject, so they have to run in an injection context.
 */
import { inject } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Sparse } from '../../core/back-office/filled';
import type { BodyOf, replyTo } from '../../core/back-office/reply';
import {
  ClientSetupDivisionService,
  ClientSetupEventsService,
  DepartmentService,
  ProjectService,
  PropertyService,
  SkillService,
  type CodesReply,
} from './code-services';

/** A code of any table; each has only some of the fields. */
export const noCode = {
  code: '',
  description: '',
  perDiem: '',
  glSegmentCode1: '',
  glSegmentCode2: '',
  certifiedPayroll: false,
  projectLocation: '',
  projectContractNumber: '',
  obsolete: false,
  recordChecksum: '',
};
/**
 * Follows from the values above, so a field added there also becomes a name that CodeField
 * accepts.
 */
export type CodeRecord = typeof noCode;
/** Goes back as it came, but for what the user changes. */
export interface ReadCode extends Sparse<CodeRecord> {
  /**
   * Always a string, because the form finds the stored row by it and the grid takes it as the row
   * key.
   */
  code: string;
}

export interface CodeField {
  /**
   * Leaves out the fields that the form places itself, and the checksum, which it doesn't show.
   */
  name: Exclude<keyof CodeRecord, 'code' | 'description' | 'obsolete' | 'recordChecksum'>;
  label: string;
  placeholder?: string;
  /** Heads the column; the table doesn't show a field without one. */
  column?: string;
}

/** What tells the codes of one table from those of another. */
export interface CodeKind {
  heading: string;
  /** "Division" for "Division Code"; some fields of its rows begin with it, as `divisionCode` does. */
  name: string;
  /** Beside code and description. */
  fields: readonly CodeField[];
  /**
   * Governs both the Obsolete checkbox of the form and the Status column of the table. The kinds
   * without it don't send obsolete either.
   */
  canRetire: boolean;
  get: () => Observable<CodesReply>;
  /** The member of the reply that lists the codes. */
  list: string;
  /** Sends the code under the names that its table gives the fields. */
  set: (code: ReadCode) => Observable<unknown>;
}

/** What the screen of a table has read. */
export type CodesRead = ReturnType<typeof replyTo<CodeKind, CodesReply>>;

/**
 * Undefined means that there is no body yet, while a body without the kind's list gives an empty
 * one, so callers can tell unread from empty. The spread keeps the row's own names beside the
 * common ones, so a division has both divisionCode and code.
 */
export function codesIn(
  body: BodyOf<CodesReply> | undefined,
  { name, list }: CodeKind,
): ReadCode[] | undefined {
  // Division becomes division, which leads to divisionCode, divisionDescription and
  // divisionObsolete. The name of a new kind has to fit its rows in the same way.
  const own = name.toLowerCase();
  return (
    body &&
    (body[list] ?? []).map((row) => ({
      ...row,
      code: row[`${own}Code`] ?? '',
      description: row[`${own}Description`],
      obsolete: row[`${own}Obsolete`],
    }))
  );
}

export function divisions(): CodeKind {
  const service = inject(ClientSetupDivisionService);
  return {
    heading: 'Divisions',
    name: 'Division',
    fields: [{ name: 'glSegmentCode1', label: 'GL Segment Code', column: 'Gl Segment Code' }],
    canRetire: true,
    get: service.getDivisionsData,
    list: 'companyDivisions',
    // Of the segments, only the first is taken from the code; the other two go out empty, whatever
    // was read. Naming each property also keeps the extra members of the row, such as the spread
    // divisionCode, from slipping into the request.
    set: ({ code, description, glSegmentCode1, recordChecksum, obsolete }) =>
      service.setDivisionsData({
        divisionCode: code,
        divisionDescription: description,
        glSegmentCode1,
        glSegmentCode2: '',
        glSegmentCode3: '',
        recordChecksum,
        divisionObsolete: obsolete,
      }),
  };
}

/**
 * The per diem has no column, so it can be changed in the form but isn't shown in the table.
 */
export function departments(): CodeKind {
  const service = inject(DepartmentService);
  return {
    heading: 'Departments',
    name: 'Department',
    fields: [
      { name: 'perDiem', label: 'Per Diem' },
      {
        name: 'glSegmentCode1',
        label: 'GL Segment 1',
        placeholder: 'GL Segment Code 1',
        column: 'Gl Segment 1',
      },
      {
        name: 'glSegmentCode2',
        label: 'GL Segment 2',
        placeholder: 'GL Segment Code 2',
        column: 'Gl Segment 2',
      },
    ],
    canRetire: true,
    get: service.getDepartmentsData,
    list: 'companyDepartments',
    // Only an empty string becomes null. An amount such as 1,200 goes out with its comma, and a
    // null that was read stays null.
    set: ({ code, description, perDiem, recordChecksum, obsolete, ...segments }) =>
      service.setDepartmentsData({
        departmentCode: code,
        departmentDescription: description,
        // As it was read: 0 is an amount.
        perDiem: perDiem === '' ? null : perDiem,
        glSegmentCode1: segments.glSegmentCode1,
        glSegmentCode2: segments.glSegmentCode2,
        miscSegmentCodes: [],
        recordChecksum,
        departmentObsolete: obsolete,
      }),
  };
}

/**
 * Has the one boolean among the kinds' own fields. The form draws certifiedPayroll as a checkbox
 * by testing for that name, so a second boolean field would need a change there.
 */
export function projects(): CodeKind {
  const service = inject(ProjectService);
  return {
    heading: 'Projects',
    name: 'Project',
    fields: [
      { name: 'certifiedPayroll', label: 'Certified Payroll', column: 'Certified Payroll' },
      { name: 'projectLocation', label: 'Project Location', column: 'Project Location' },
      {
        name: 'projectContractNumber',
        label: 'Certified Contractor Name',
        column: 'Certified Contractor Name',
      },
    ],
    canRetire: true,
    get: service.getProjectsData,
    list: 'companyProjects',
    // Nothing gets a default here: a contract number or obsolete flag that is null in the code is
    // sent as null.
    set: ({ code, description, recordChecksum, obsolete, ...project }) =>
      service.setProjectsData({
        projectCode: code,
        projectDescription: description,
        certifiedPayroll: project.certifiedPayroll,
        projectLocation: project.projectLocation,
        projectContractNumber: project.projectContractNumber,
        recordChecksum,
        projectObsolete: obsolete,
      }),
  };
}

/**
 * With no extra fields, the form asks for code and description alone.
 */
function events(): CodeKind {
  const service = inject(ClientSetupEventsService);
  return {
    heading: 'Events',
    name: 'Event',
    fields: [],
    canRetire: false,
    get: service.getEventsData,
    list: 'companyEvents',
    set: ({ code, description, recordChecksum }) =>
      service.setEventsData({ eventCode: code, eventDescription: description, recordChecksum }),
  };
}

/**
 * The heading is not built from the name here: labels and row fields go by Skill, the page by
 * Skill Maintenance.
 */
function skills(): CodeKind {
  const service = inject(SkillService);
  return {
    heading: 'Skill Maintenance',
    name: 'Skill',
    fields: [],
    canRetire: false,
    get: service.getSkillMaintenanceData,
    list: 'companySkills',
    // The checksum comes first, unlike in the other kinds. The spec compares the request as text,
    // so moving it makes the test fail.
    set: ({ code, description, recordChecksum }) =>
      service.setSkillMaintenanceData({
        recordChecksum,
        skillCode: code,
        skillDescription: description,
      }),
  };
}

/**
 * The list is companyProperty, without a plural ending, so it can't be derived from the name by a
 * common rule.
 */
function property(): CodeKind {
  const service = inject(PropertyService);
  return {
    heading: 'Property',
    name: 'Property',
    fields: [],
    canRetire: false,
    get: service.getPropertyData,
    list: 'companyProperty',
    set: ({ code, description, recordChecksum }) =>
      service.setPropertyData({
        propertyCode: code,
        propertyDescription: description,
        recordChecksum,
      }),
  };
}

/** By the route of the screen. */
export const codeKinds: Record<string, () => CodeKind> = {
  divisions,
  departments,
  projects,
  events,
  'skill-maintenance': skills,
  'property-codes': property,
};
