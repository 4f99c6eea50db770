import type { Account } from './accounts.ts';

const password = 'Portal!2026';

/** Who can sign in to the sample company; `npm start` prints this list. */
export const sampleUsers = [
  { user: 'clara.client', password, for: 'client user with every right' },
  { user: 'emma.employee', password, for: 'employee' },
  { user: 'nora.newclient', password, for: 'client in onboarding' },
  { user: 'stan.staff', password, for: 'internal staff: open /login?loginType=i' },
];

export function sampleAccounts(): Account[] {
  return [
    account('clara.client', 'C', { clientIds: ['1001'] }),
    account('emma.employee', 'E', { clientIds: ['1001'], employeeIds: { '1001': 'E10001' } }),
    account('nora.newclient', 'C', { clientIds: ['1005'] }),
    account('stan.staff', 'I', {}),
  ];
}

function account(userId: string, userType: Account['userType'], rest: Partial<Account>): Account {
  const [firstName, lastName] = userId
    .split('.')
    .map((name) => name[0].toUpperCase() + name.slice(1));
  return {
    userId,
    password,
    passwordState: 'own',
    userType,
    firstName,
    lastName,
    emailAddress: `${userId}@example.com`,
    clientIds: [],
    employeeIds: {},
    rights: 'all',
    preferredLanguage: 'ENG',
    ...rest,
  };
}
