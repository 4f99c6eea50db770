/*
 * Answers requests for the code lists that fill a client's choices. A request sets selectors to
 * true; each one picks a function from `lists`, and the members these return are merged into one
 * reply. Most lists go through `named`, which builds member names from a prefix, while those with
 * irregular names are mapped by hand. The functions read constants declared further down, which
 * works because they run only when a request comes in.
 */
import { codes, onOffer } from '../codes.ts';
import { allocationFormats } from '../reports/allocations.ts';
import { clientBatches } from '../ledger/ledger.ts';
import { envelope, type Area } from '../operation.ts';
import { places } from '../sample/places.ts';
import type { Client, Code } from '../model.ts';
import { importLayouts } from '../timesheet-import/layouts.ts';
import type { World } from '../world.ts';
import {
  absenceTypes,
  approvalStatuses,
  approvalTypes,
  employeeStatuses,
  employeeTypes,
  periods,
} from './codes.ts';

/** Each selector of the request, and the members of the reply that answer it. */
const lists: Record<string, (client: Client, world: World, asked: object) => object> = {
  department: ({ departments }) => ({
    availableCompanyDepartments: named('department', departments),
  }),
  division: ({ divisions }) => ({ availableCompanyDivisions: named('division', divisions) }),
  location: ({ worksites }) => ({ availableCompanyLocations: named('location', worksites) }),
  project: ({ projects }) => ({ availableCompanyProjects: named('project', projects) }),
  shift: ({ shifts }) => ({ availableCompanyShifts: named('shift', shifts) }),
  states: () => ({ availableStates: named('state', states) }),
  employeeStatus: () => ({ availableStatusCodes: named('status', employeeStatuses) }),
  /** The short request, of the census, can ask for all of them. */
  monthCodes: (_, __, asked) => {
    // Tests whether the request has the member at all, not whether it is true: even a department
    // set to false leaves out the entry for all months.
    const all = 'department' in asked ? [] : codes('00 ALL MONTHS');
    return { availableMonths: [{ monthCodes: named('month', [...all, ...months]) }] };
  },
  employeeType: () => ({
    availableEmployeeTypes: [{ employeeTypeCodes: named('employeeType', employeeTypes) }],
  }),
  reviewType: () => ({
    availableReviewTypes: [
      { reviewTypeCodes: named('reviewType', codes('ANNUAL Annual', 'PROB Probation')) },
    ],
  }),
  /** Every year with a payroll, newest first; at the end of a year the next one may have begun. */
  clientYears: (client, world) => {
    // Pay dates are month/day/year, so 01/05/2026 leaves 2026.
    const paidIn = clientBatches(world, client).map(({ payDate }) => payDate.slice(6));
    // Starts with the present year, so a client without any payroll still has one to choose; the
    // set drops repeated years.
    const years = new Set([String(world.today.getFullYear()), ...paidIn]);
    return {
      availableClientYears: [...years]
        .sort()
        .reverse()
        .map((year) => ({ year, yearDescription: year })),
    };
  },
  // Mapped by hand because `named` can't give this pair: the prefix job would make jobDescription,
  // not jobCodeDescription.
  jobCodes: ({ jobs }) => ({
    availableCompanyJobCodes: onOffer(jobs).map(({ code, description }) => ({
      jobCode: code,
      jobCodeDescription: description,
    })),
  }),
  eventCodes: ({ events }) => ({ availableEventCodes: named('event', events) }),
  absenceCodes: () => ({ availableAbsenceCodes: absences }),
  // The tax code has the same form as the employer's unemployment tax on a voucher, such as
  // SUTA-CA.
  taxStateCodes: () => ({
    availableTaxStateCodes: named('state', states).map((state) => ({
      ...state,
      taxCode: `SUTA-${state['stateCode']}`,
    })),
  }),
  // Not passed through onOffer, unlike jobs and pay codes; the deduction codes below aren't
  // either.
  payGroups: ({ payGroups }) => ({
    availablePayGroups: payGroups.map(({ code, description }) => ({
      payGroup: code,
      payGroupDescription: description,
    })),
  }),
  payCodes: ({ payCodes }) => ({
    availablePayCodes: onOffer(payCodes).map(({ code, description }) => ({
      payCode: code,
      payCodeDescription: description,
    })),
  }),
  timeSheetLayouts: () => ({
    availableTimeSheetLayouts: named('timeSheetLayout', codes('STD Standard')),
  }),
  deductionCodes: ({ deductionCodes }) => ({
    availableDeductionCodes: deductionCodes.map(({ code, description }) => ({
      deductionCode: code,
      deductionCodeDescription: description,
    })),
  }),
  timeSheetImportLayouts: (client, world) => ({
    availableTimeSheetImportLayouts: importLayouts(world, client).map((layout) => ({
      timeSheetImportLayoutCode: layout.code,
      timeSheetImportLayoutDescription: layout.description,
      timeSheetImportLayoutDelimiter: layout.delimiter,
    })),
  }),
  statusTypes: () => ({
    availableStatusTypes: codes('A Active', 'L On Leave', 'T Terminated').map((type) => ({
      statusType: type.code,
      statusDescription: type.description,
    })),
  }),
  // Here the description goes out as periodValue, and the outer member starts with a capital.
  period: () => ({
    PeriodData: [
      {
        periodCodes: periods.map(({ code, description }) => ({
          periodCode: code,
          periodValue: description,
        })),
      },
    ],
  }),
  // The sort codes stay in capitals, and their descriptions are made from them: PAY METHOD becomes
  // Pay method.
  clientAllocationFormats: () => ({
    clientAllocationFormats: allocationFormats.map((allocationFormat) => ({ allocationFormat })),
    clientAllocationDefaults: sortDefaults,
    availableClientAllocationSortCodes: sortFields.map((field) => ({
      clientAllocationSortCode: field,
      clientAllocationSortDesc: field[0] + field.slice(1).toLowerCase(),
    })),
    clientAllocationReportDefaults: [
      { reportType: 'DETAIL', allocationColumnDisplay: 'd', suppressMiscBilling: false },
    ],
  }),
  // The same entries as for absenceCodes, under another member, so a request may ask for both.
  absenceTypeCodes: () => ({ availableAbsenceTypeCodes: absences }),
  approvalStatusCodes: () => ({
    availableApprovalStatusCodes: named('approvalStatus', approvalStatuses),
  }),
  // The entry for all is put in front here because approvalTypes lacks it; approvalStatuses brings
  // its own.
  approvalTypeCodes: () => ({
    availableApprovalTypeCodes: named('approvalType', [
      { code: 'ALL', description: 'All' },
      ...approvalTypes,
    ]),
  }),
  payrollAllocationFormats: () => ({
    payrollAllocationDefaults: sortDefaults,
    payrollAllocationReportDefaults: [{ reportType: 'DETAIL', suppressMiscBilling: true }],
  }),
  checkJournalFormats: () => ({ checkJournalDefaults: sortDefaults }),
  jobCodesEquiv: ({ jobs }) => ({
    // A bonus in the first job counts as an hour of work.
    availableClientEquivalentHoursWorked: jobs.map(({ code }, index) => ({
      jobCode: code,
      payCodes: index ? [] : [{ payCode: 'BON', equivalentHours: '1.00' }],
    })),
  }),
  propertyCodes: ({ properties }) => ({
    availablePropertyAssignments: named('property', properties),
  }),
  benefitGroups: ({ benefitGroups }) => ({
    benefitGroups: [{ benefitGroupCodes: named('benefitGroup', benefitGroups) }],
  }),
};

/**
 * Only a selector that is exactly true counts, not the text "true" or a 1. Going through `lists`
 * and not through the input means that other members of the request are ignored. No two lists
 * answer with the same member, so merging loses nothing, and a request without selectors gets an
 * empty object.
 */
const chosenLists = envelope<Record<string, unknown>>(({ input, client, world }) =>
  Object.assign(
    {},
    ...Object.entries(lists)
      .filter(([selector]) => input[selector] === true)
      .map(([, list]) => list(client, world, input)),
  ),
);

/**
 * Both operations share one handler, so a new selector serves the two at once.
 */
export const lookups: Area = {
  operations: [
    {
      clientAvailableCodes: chosenLists,
      clientPayrollGetEmployeesSelectedBatchSections: chosenLists,
    },
  ],
};

/** Entries as most lists name them: `shiftCode`, `shiftDescription`. */
function named(name: string, list: Code[]): Record<string, string>[] {
  // Filters with onOffer itself, so callers hand over the whole list.
  return onOffer(list).map(({ code, description }) => ({
    [`${name}Code`]: code,
    [`${name}Description`]: description,
  }));
}

/**
 * Many places can share a state; the map keeps one entry for each code. Sorting goes by name, not
 * by code: Arizona would come before Arkansas, though AR is before AZ.
 */
const states = [...new Map(places.map(({ stateCode, stateName }) => [stateCode, stateName]))]
  .map(([code, description]) => ({ code, description }))
  .sort((a, b) => a.description.localeCompare(b.description));

/**
 * Date counts months from 0 and the codes from 1, so index 0 gives 01 and January. The year
 * doesn't matter, as only the name of the month is used.
 */
const months = Array.from({ length: 12 }, (_, month) => ({
  code: String(month + 1).padStart(2, '0'),
  description: new Date(2000, month).toLocaleString('en-US', { month: 'long' }),
}));

/**
 * Built by hand since the reply says absenceCodeDescription, where `named` would make
 * absenceDescription.
 */
const absences = absenceTypes.map((absence) => ({
  absenceCode: absence.code,
  absenceCodeDescription: absence.description,
}));

const sortFields = [
  'DIVISION',
  'DEPARTMENT',
  'LOCATION',
  'PROJECT',
  'PAY METHOD',
  'JOB CODE',
  'SHIFT',
];
/**
 * Shared by the client allocation, payroll allocation and check journal replies, so a change here
 * shows in all three. The field should be one of sortFields.
 */
const sortDefaults = [{ sortNumber: 1, sortField: 'DEPARTMENT', subTotal: true }];
