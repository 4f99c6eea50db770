/*
 * Describes as data the wizard step that asks about the client's business structure, its job
 * costing groups and its job titles. The rows name controls of the businessStructure section, so
 * the answers belong there, while the step says what to ask, when to ask it and what to refuse.
 * One answer, jobCostingGroup, opens four code lists, which codeList builds alike. The job titles
 * table is required and takes its completeness from hasNoPartialRow.
 */
import { choices, clientStates, is, listRow, type Row, type Step } from '../definition';
import { businessStructure } from '../sections/business-structure';
import { isFilled, type Entry } from '../sections/rules';
import type { Control } from '../sections/section';
import { businessStructurePage } from './business-structure';
import { codeFault, hasNoPartialRow } from './checks';

const { jcDepartments, jcDivisions, jcProjects, jcShifts, jobCostingGroup, jobTitles } =
  businessStructure;

type Code = Entry<'groupCodesCode' | 'groupCodesDesc'>;

/**
 * Shared by the heading and the four code lists, so they open and close together on the answer Y.
 */
const groupsEmployees = is(jobCostingGroup, 'Y');

function codeList(kind: string, list: Control<readonly Code[]>, nameLabel: string): Row {
  const duplicate = `Duplicate ${kind} Code entered, please re-enter.`;
  return listRow({
    list,
    label: `${kind}s`,
    when: groupsEmployees,
    // Unfinished rows are reported first, so a new row with the code A and no name is told to be
    // completed even if A is already taken. Just the changed rows can hold the user up: a stored
    // row without a name passes until it is edited.
    fault: (changed, codes) => {
      if (!hasNoPartialRow(changed, ['groupCodesCode', 'groupCodesDesc']))
        return `Please complete the code and the name of all ${kind}s.`;
      // The count includes the row itself, so only more than one is a duplicate: with A, A and B,
      // A counts 2 and B counts 1. Blank codes are left out, or two empty rows would clash.
      const isTwice = ({ groupCodesCode: code }: Code) =>
        isFilled(code) && codes.filter(({ groupCodesCode }) => groupCodesCode === code).length > 1;
      return changed.some(isTwice) ? duplicate : undefined;
    },
    columns: [
      {
        field: 'groupCodesCode',
        label: `${kind} Code`,
        required: true,
        // The format is judged before the duplicate. One match is enough here, unlike in the count
        // above, and case matters: DAY next to day is no duplicate.
        fault: (code, _, others) =>
          codeFault(`${kind} Code`)(code) ??
          (others.some(({ groupCodesCode }) => groupCodesCode === code) ? duplicate : undefined),
      },
      { field: 'groupCodesDesc', label: nameLabel, required: true, width: 180 },
    ],
  });
}

const yesNo = choices('YES', 'NO');

export const clientInformation: Step = {
  title: 'Client Information',
  path: 'setup-client',
  pages: [
    businessStructurePage,
    {
      title: 'Job Costing',
      path: 'job-costing',
      rows: [
        {
          answer: jobCostingGroup,
          label: 'Do you track or designate a grouping of employees within your organization?',
          required: true,
        },
        { heading: 'Select those that apply:', when: groupsEmployees },
        codeList('Division', jcDivisions, 'Division Name'),
        codeList('Department', jcDepartments, 'Department Name'),
        codeList('Project', jcProjects, 'Project Description'),
        codeList('Shift', jcShifts, 'Shift Name'),
      ],
    },
    {
      title: 'Job Titles',
      path: 'job-title',
      rows: [
        {
          notice:
            "We utilize a standard job code format that will control the employee job title, FSLA status (exempt or nonexempt) and workers' compensation code based on the state in which the employee is performing work. Please complete the Job Codes table below.",
        },
        listRow({
          list: jobTitles,
          label: 'Job Titles',
          required: true,
          isComplete: hasNoPartialRow,
          whenMissing: 'Please validate Job Titles data table, Some required fields are missing.',
          columns: [
            {
              field: 'jcState',
              label: 'Job State',
              required: true,
              options: clientStates,
              width: 150,
            },
            {
              field: 'jcWcCode',
              label: 'W/C Code',
              required: true,
              fault: codeFault('W/C Code'),
              width: 85,
            },
            { field: 'jcCode', label: 'Job Code', required: true, fault: codeFault('Job Code') },
            { field: 'jcTitle', label: 'Job Title', required: true, width: 150 },
            { field: 'jcDescription', label: 'Job Description', required: true, width: 190 },
            { field: 'jcExempt', label: 'FLSA Exempt', required: true, options: yesNo },
            { field: 'jcTipped', label: 'Tipped Position', required: true, options: yesNo },
            { field: 'jcSales', label: 'Sales Position', required: true, options: yesNo },
            {
              field: 'jcSupervisory',
              label: 'Supervisory Position',
              required: true,
              options: yesNo,
            },
          ],
        }),
      ],
    },
  ],
};
