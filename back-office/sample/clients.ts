/*
 * Builds the eight sample clients with their departments, jobs, codes and worksites. `client`
 * makes a full record out of defaults and lays the given differences over it, so each call in
 * `sampleClients` states only what is special. `departments`, `job` and `logo` fill in the parts
 * that follow from a position or a name. Texts for `codes` start with the code, followed by its
 * description. The hiring code draws from these lists by position, so their order matters as well
 * as their content.
 */
import { codes } from '../codes.ts';
import { approvalTypes } from '../lookups/codes.ts';
import type { Client, Department, Job, PayCode } from '../model.ts';
import { places } from './places.ts';

/** How many people work at each sample client. */
export const headcounts: Record<string, number> = {
  '1001': 150,
  '1002': 80,
  '1003': 40,
  '1004': 30,
};

/**
 * One array shared by the clients that don't bring their own, so changing it in one would change
 * it in the others. 'CALL' is written out because it carries the `obsolete` flag.
 */
const payCodes: PayCode[] = [
  ...codes(
    'REG Regular',
    'OT Overtime',
    'DT Double Time',
    'PTO Paid Time Off',
    'HOL Holiday',
    'BON Bonus',
    'MIL Mileage',
  ),
  { code: 'CALL', description: 'On Call', obsolete: true },
];

/**
 * Three joined companies of one owner, one that stands alone, one that is only starting, and a farm
 * with the largest payroll: 2,000 people and 40 pay codes in one timesheet.
 */
export function sampleClients(): Client[] {
  // The first three share the group 'Bluebird'; elsewhere the group is the client's own name. The
  // second one's `fein` equals the number that `client` derives for '1001', so these two share it
  // while the third has its own. The clients in onboarding keep the empty default list of jobs,
  // and `hire` needs at least one job on offer, so nobody can be hired there.
  return [
    client('1001', 'Bluebird Bakeries', 'Inc.', {
      group: 'Bluebird',
      timeVendor: { id: 'ccmr1', name: 'Tally Time', shortName: 'tallytime' },
      departments: departments('BAKE Bakery', 'PACK Packing', 'SALE Sales', 'ADMN Administration'),
      jobs: [
        job('BAKER', 'Baker', '2003', 18, 27),
        job('PACKER', 'Packer', '2003', 16, 20),
        job('DRIVER', 'Delivery Driver', '7380', 18, 24),
        job('SELLER', 'Sales Associate', '8017', 16, 22),
        job('MANAGER', 'Shift Manager', '2003', 28, 42),
        job('CLERK', 'Office Clerk', '8810', 20, 30),
        { ...job('ICER', 'Cake Decorator', '2003', 17, 24), obsolete: true },
      ],
    }),
    client('1002', 'Bluebird Cafés', 'LLC', {
      group: 'Bluebird',
      fein: '86-0001001',
      approvalTypes: approvalTypes.map(({ code }) => code),
      departments: departments('SERV Service', 'KTCH Kitchen', 'ADMN Administration'),
      jobs: [
        job('BARISTA', 'Barista', '9083', 15, 20),
        job('COOK', 'Cook', '9083', 18, 25),
        job('MANAGER', 'Café Manager', '9083', 26, 38),
      ],
    }),
    client('1003', 'Bluebird Logistics', 'Inc.', {
      group: 'Bluebird',
      type: 'ASO',
      timeVendor: { id: 'Nowsta', name: 'Shift Clock', shortName: 'shiftclock' },
      departments: departments('TRNS Transport', 'WHSE Warehouse', 'ADMN Administration'),
      jobs: [
        job('DRIVER', 'Truck Driver', '7219', 24, 34),
        job('LOADER', 'Loader', '8292', 17, 22),
        job('PLANNER', 'Route Planner', '8810', 26, 36),
      ],
    }),
    client('1004', 'Copperline Studios', 'LLC', {
      multiFactor: true,
      departments: departments('DSGN Design', 'PROD Production', 'ADMN Administration'),
      jobs: [
        job('DESIGNER', 'Designer', '8810', 32, 55),
        job('PRODUCER', 'Producer', '8810', 35, 60),
        job('RUNNER', 'Studio Runner', '8810', 17, 21),
      ],
    }),
    client('1005', 'Fernhill Nursery', 'LLC', { inOnboarding: true }),
    client('1006', 'Sunridge Farms', 'LLC', {
      departments: departments('FLD1 Lower Fields', 'FLD2 Upper Fields', 'SORT Sorting'),
      jobs: [
        job('PICKER', 'Fruit Picker', '8292', 16, 21),
        job('SORTER', 'Sorter', '8292', 16, 19),
      ],
      payGroups: codes('WK Weekly'),
      payCodes: [
        ...payCodes,
        ...Array.from({ length: 33 }, (_, index) => {
          // Runs from 'P01' to 'P33'. With the seven shared codes still in use that makes 40;
          // 'CALL' comes on top as an obsolete one.
          const row = String(index + 1).padStart(2, '0');
          return { code: `P${row}`, description: `Crates of Row ${row}` };
        }),
      ],
    }),
    client('1007', 'Harbor Lights Hotel', 'LLC', { inOnboarding: true }),
    client('1008', 'Quarry Road Clinic', 'LLC', { inOnboarding: true }),
  ];
}

/**
 * `rest` is spread last and only one level deep: a list given there replaces the default list as a
 * whole. With `payGroups: codes('WK Weekly')` the biweekly group is gone, not merged.
 */
function client(clientId: string, dbaName: string, form: string, rest: Partial<Client>): Client {
  // Taken by position: Phoenix, Tucson and Sacramento, so sites 'W01' and 'W02' are in Arizona and
  // 'W03' in California. Reordering `places` moves the worksites, and with them the homes of the
  // people hired there.
  const towns = [places[0], places[4], places[5]];
  // Several defaults depend on order or on fixed codes. Divisions get the segments '100', '200'
  // and '300', the last for the obsolete 'EAST'. The first three leaving reasons count as
  // voluntary, and `hire` takes the very first in place of retirement for younger people. The
  // benefit groups must keep 'FT' and 'PT', which `hire` writes into the records.
  return {
    clientId,
    dbaName,
    legalName: `${dbaName}, ${form}`,
    group: dbaName,
    type: 'PEO',
    fein: `86-000${clientId}`,
    inOnboarding: false,
    multiFactor: false,
    approvalTypes: [],
    logo: logo(dbaName),
    divisions: codes('NRTH North', 'STH South', 'EAST Former East Branch').map(
      (division, index) => ({
        ...division,
        glSegmentCode1: `${index + 1}00`,
        obsolete: division.code === 'EAST',
      }),
    ),
    departments: departments('ADMN Administration'),
    worksites: towns.map(({ city, stateCode, zip }, index) => ({
      code: `W0${index + 1}`,
      description: `${city} Site`,
      address1: `${index + 1}00 Harbor Road`,
      address2: '',
      unitNumber: '',
      city,
      stateCode,
      zip,
      zip4: '',
    })),
    projects: codes('GEN General', 'EXP Expansion', 'FAIR Trade Fair').map((project) => ({
      ...project,
      certifiedPayroll: project.code === 'EXP',
      projectLocation: project.code === 'GEN' ? '' : towns[0].city,
      projectContractNumber: '',
      obsolete: false,
    })),
    shifts: codes('1 Day', '2 Evening', '3 Night'),
    jobs: [],
    payGroups: codes('WK Weekly', 'BW Biweekly'),
    payCodes,
    deductionCodes: codes(
      'MED Medical',
      'DEN Dental',
      'VIS Vision',
      '401K 401(k)',
      '401C 401(k) Catch-Up',
      'ROTH Roth 401(k)',
      'ROTC Roth 401(k) Catch-Up',
      '401P 401(k) Post-Tax',
      '401L 401(k) Loan',
      'LOAN Loan',
      'GARN Garnishment',
      'ADV Advance',
      'TOOL Tools',
      'UNI Uniform',
      'PARK Parking',
      'LIFE Life Insurance',
      'FSA Flexible Spending Account',
      'HSA Health Savings Account',
      'DCA Dependent Care Account',
    ),
    benefitGroups: codes('FT Full-time Benefits', 'PT Part-time Benefits'),
    leavingReasons: codes(
      'RES Resigned',
      'MOVE Moved away',
      'RET Retired',
      'SEAS End of season',
      'PERF Poor performance',
      'JOB Job eliminated',
    ).map((reason, index) => ({ ...reason, voluntary: index < 3 })),
    events: codes('TRN Training', 'WARN Written Warning', 'AWD Award'),
    properties: codes('KEY Key', 'LAP Laptop', 'PHN Phone', 'UNI Uniform'),
    skills: codes('FRK Forklift License', 'AID First Aid', 'SPA Spanish'),
    ...rest,
  };
}

/**
 * The segment follows the position within one call: 'BAKE', 'PACK', 'SALE' and 'ADMN' get '10',
 * '20', '30' and '40'. Putting a department in front renumbers those behind it.
 */
function departments(...texts: string[]): Department[] {
  return codes(...texts).map((department, index) => ({
    ...department,
    perDiem: null,
    glSegmentCode1: `${index + 1}0`,
    glSegmentCode2: '',
    obsolete: false,
  }));
}

/**
 * `low` and `high` bound the pay rate that `hire` draws, and a `high` above 35 also switches the
 * job's pay method from 'H' to 'S'.
 */
function job(
  code: string,
  description: string,
  workersCompClass: string,
  low: number,
  high: number,
): Job {
  return { code, description, workersCompClass, pay: [low, high], obsolete: false };
}

function logo(name: string): Client['logo'] {
  // Allows 9 units of width a letter after the square with the initial: 'Bluebird Bakeries' has 17
  // characters, so the picture is 66 + 153 = 219 wide.
  const picture = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 ${66 + 9 * name.length} 48"><rect width="48" height="48" rx="10" fill="#1d5c63"/><text x="24" y="32" text-anchor="middle" font-family="sans-serif" font-size="22" fill="#fff">${name[0]}</text><text x="58" y="31" font-family="sans-serif" font-size="17" fill="#1d5c63">${name}</text></svg>`;
  // Encodes the UTF-8 bytes, so the accent in 'Bluebird Cafés' survives.
  return { logoType: 'image/svg+xml', data: Buffer.from(picture).toString('base64') };
}
