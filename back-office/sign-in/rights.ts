/*
 * Works out the menu of a user from the rights that the areas declare. The lists of all areas are
 * joined first, then each code passes one test, `granted`, and the codes that remain are written
 * twice: grouped by module for the layout and flat with their service routes. Client users draw on
 * the client modules and others on the employee codes.
 */
import type { MenuAccessProfile } from '../../src/app/core/session/sign-in-profile.ts';
import type { Account, Client, Rights } from '../model.ts';

const timeVendorCodes = [
  'TAVENDORSSOSUB',
  'AODSSOSUB',
  'AODSSOSUBV3',
  'STRATUSTIMESUB',
  'SERVICESSOSUB',
  'VUMSSOCSWTIMECAPTURE',
];

/** What the user may see, as the sign-in reply tells it. */
export function menuAccessProfile(
  areas: Rights[],
  { userType, rights, supervises, timeVendorCode = 'TAVENDORSSOSUB' }: Account,
  { approvalTypes }: Client,
): MenuAccessProfile {
  const few = areas.flatMap(({ few = [] }) => few);
  const supervisors = areas.flatMap(({ supervisors = [] }) => supervisors);
  // Of the listed codes a user keeps only their own vendor's: with `AODSSOSUB` on the account,
  // `TAVENDORSSOSUB` is of another vendor. Codes outside the list are never held back by this.
  const isOfOtherVendor = (code: string) =>
    timeVendorCodes.includes(code) && code !== timeVendorCode;
  // The order matters: `few` is open to everyone and supervisors' codes to those who supervise,
  // whatever the vendor. Only the last case depends on full rights, and there an employee who does
  // not supervise is still refused the supervisors' codes.
  const granted = ([code]: [string, string[]]) =>
    few.includes(code) ||
    (supervises && supervisors.includes(code)) ||
    (rights === 'all' &&
      !isOfOtherVendor(code) &&
      !(userType === 'E' && supervisors.includes(code)));
  // Modules that lose all their codes are dropped, so no empty menu appears.
  const modules = areas
    .flatMap(({ client = {} }) => (userType === 'C' ? Object.entries(client) : []))
    .map(([moduleCode, codes]) => ({ moduleCode, codes: Object.entries(codes).filter(granted) }))
    .filter(({ codes }) => codes.length);
  const employee = areas.flatMap(({ employee = {} }) => Object.entries(employee)).filter(granted);
  // When two areas name a site for the same code, the later area wins.
  const sites: Record<string, string> = Object.assign(
    {},
    ...areas.map(({ employeeSites }) => employeeSites),
  );
  // Several areas may add to one module; grouping merges their codes into a single entry, placed
  // where the module first came up. For employees the layout is empty.
  return {
    menuModuleLayout: [...Map.groupBy(modules, ({ moduleCode }) => moduleCode)].map(
      ([moduleCode, parts]) => ({
        moduleCode,
        moduleMenuAccessCodes: parts.flatMap(({ codes }) => codes.map(([code]) => code)),
      }),
    ),
    menuAccessServices: (userType === 'C' ? modules.flatMap(({ codes }) => codes) : employee).map(
      ([menuAccessCode, serviceRoutes]) => ({
        menuAccessCode,
        services: [
          {
            // Of these users, they come as one text.
            serviceRoutes: rights === 'few' ? serviceRoutes.join(', ') : serviceRoutes,
            serviceNames: sites[menuAccessCode],
          },
        ],
      }),
    ),
    menuAccessSections:
      userType === 'E' ? areas.flatMap(({ employeeSections = [] }) => employeeSections) : [],
    clientApprovalTypes: approvalTypes.map((approvalType) => ({ approvalType })),
  };
}
