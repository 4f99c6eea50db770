/*
 * Gathers the client setup area: the rights that its users can hold, with the pages belonging to
 * them, and the operations of its modules. A new setup module takes effect in this area once its
 * operations are listed here.
 */
import type { Area } from '../operation.ts';
import { codeTableOperations } from './code-tables.ts';
import { generalLedgerOperations } from './general-ledger.ts';
import { jobCodeOperations } from './job-codes.ts';
import { profileOperations } from './profile.ts';
import { worksiteOperations } from './worksites.ts';

/**
 * Pairs the setup start page with the page itself: `page('divisions')` gives `/client/setup` and
 * `/client/setup/divisions`.
 */
const page = (route: string) => ['/client/setup', `/client/setup/${route}`];

export const setup: Area = {
  rights: {
    client: {
      GENERAL: { VUMSSOCSWCERT: [], VUMSSOCSWLR: [] },
      SETUPHDR: {
        DOTNETGETCLIENTCONTACTS: [],
        WEBAUTHORIZATIONSUB: [],
        SETUPCLIENTPROFILE: page('profile'),
        WORKSITEUPDATESUB: page('worksite-update'),
        DIVISIONCODECHANGESUB: page('divisions'),
        DEPARTMENTCODESUB: page('departments'),
        PROJECTCODESUB: page('projects'),
        JOBCODEPEOSUB: page('job-codes'),
        GENERALLEDGERSUB: page('general-ledger'),
        EVENTSUB: page('events'),
        SKILLCODEMAINTSUB: page('skill-maintenance'),
        PROPERTYSUB: page('property-codes'),
      },
    },
  },
  operations: [
    codeTableOperations,
    generalLedgerOperations,
    profileOperations,
    jobCodeOperations,
    worksiteOperations,
  ],
};
