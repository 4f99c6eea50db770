import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';

/** How a section of the onboarding data is read, and where its parts stand. */
export interface Section {
  get: EndpointKey;
  set: EndpointKey;
  /** Sent as a record, read as the only record of a list. */
  record?: string;
  /** Sent beside the record, read inside it; by the names under which they are sent. */
  lists?: Record<string, string>;
}

export const sections = {
  employeeInformation: {
    get: 'gswStep3NsClImpGetEmployeeInformation',
    set: 'gswSetStep3NsClImpGetEmployeeInformation',
    record: 'clientEmployeeInfo',
    lists: { empInfoTermInactiveEEs: 'empInfoTermInactiveEEs' },
  },
} satisfies Record<string, Section>;

export type SectionName = keyof typeof sections;
