/*
 * Gathers the sign-in operations and the menu rights that belong to them into one area, which
 * declares data and runs nothing itself.
 */
import type { Area } from '../operation.ts';
import { multiFactorOperations } from './multi-factor.ts';
import { selfServiceOperations } from './self-service.ts';
import { sessionOperations } from './session.ts';
import { webAuthOperations } from './web-auth.ts';

/**
 * `menuAccessProfile` reads the rights: client codes by module, employee codes in one flat list,
 * and under `few` the codes that users without full rights get too.
 */
export const signIn: Area = {
  rights: {
    client: {
      DASHBOARDHDR: { CHANGEPASSWORDSUB: [], CLIENTJOINSUB: [] },
      GENERAL: { ENABLECLIENTLOGO: [], USERNOTIFICATIONSSUB: [] },
    },
    employee: {
      CHANGEUSERPASSSUB: [],
      ENABLECLIENTLOGO: [],
      PREFERREDLANGUAGESUB: [],
      USERNOTIFICATIONSSUB: [],
    },
    few: ['CHANGEPASSWORDSUB'],
  },
  operations: [webAuthOperations, multiFactorOperations, selfServiceOperations, sessionOperations],
};
