/*
 * Takes one sample row for each route along the path that the screen uses. The captions come from
 * columnsOf, codesIn turns the raw row into a common code, and the kind's set sends that code to a
 * mocked HTTP backend. What arrives there is compared with the expected body, so the names are
 * checked in both directions, with no component rendered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { codeKinds, codesIn } from './code-kinds';
import { columnsOf } from './code-table';

/** A row as it is read, the columns that show it, and what an edit of it sends, in this order. */
const tables = {
  divisions: {
    row: {
      divisionCode: 'N',
      divisionDescription: 'North',
      glSegmentCode1: '1',
      glSegmentCode2: 'kept elsewhere',
      recordChecksum: 'c',
      divisionObsolete: true,
    },
    columns: 'Division Code,Division Description,Gl Segment Code,Status',
    sent: {
      divisionCode: 'N',
      divisionDescription: 'North',
      glSegmentCode1: '1',
      glSegmentCode2: '',
      glSegmentCode3: '',
      recordChecksum: 'c',
      divisionObsolete: true,
    },
  },
  departments: {
    row: {
      departmentCode: 'D',
      departmentDescription: 'Dock',
      perDiem: '1,200',
      glSegmentCode1: '1',
      glSegmentCode2: '2',
      recordChecksum: 'c',
      departmentObsolete: false,
    },
    columns: 'Department Code,Department Description,Gl Segment 1,Gl Segment 2,Status',
    sent: {
      departmentCode: 'D',
      departmentDescription: 'Dock',
      perDiem: '1,200',
      glSegmentCode1: '1',
      glSegmentCode2: '2',
      miscSegmentCodes: [],
      recordChecksum: 'c',
      departmentObsolete: false,
    },
  },
  projects: {
    row: {
      projectCode: 'P',
      projectDescription: 'Pier',
      certifiedPayroll: true,
      projectLocation: 'Bay',
      projectContractNumber: null,
      recordChecksum: 'c',
      projectObsolete: null,
    },
    columns:
      'Project Code,Project Description,Certified Payroll,Project Location,Certified Contractor Name,Status',
    sent: {
      projectCode: 'P',
      projectDescription: 'Pier',
      certifiedPayroll: true,
      projectLocation: 'Bay',
      projectContractNumber: null,
      recordChecksum: 'c',
      projectObsolete: null,
    },
  },
  events: {
    row: { eventCode: 'E', eventDescription: 'Award', recordChecksum: 'c' },
    columns: 'Event Code,Event Description',
    sent: { eventCode: 'E', eventDescription: 'Award', recordChecksum: 'c' },
  },
  'skill-maintenance': {
    row: { skillCode: 'S', skillDescription: 'Crane', recordChecksum: 'c' },
    columns: 'Skill Code,Skill Description',
    sent: { recordChecksum: 'c', skillCode: 'S', skillDescription: 'Crane' },
  },
  'property-codes': {
    row: { propertyCode: 'K', propertyDescription: 'Key', recordChecksum: 'c' },
    columns: 'Property Code,Property Description',
    sent: { propertyCode: 'K', propertyDescription: 'Key', recordChecksum: 'c' },
  },
};

// The key of an entry is its route, which both names the test and picks the kind.
it.each(Object.entries(tables))('%s: shows and sends its own fields', (route, expected) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
  // The kind injects its service, which fails outside such a context.
  const kind = TestBed.runInInjectionContext(codeKinds[route]);
  // A column that leaves visible unset counts as shown. Only an explicit false drops out, as
  // Status has for events.
  const columns = columnsOf(kind).filter(({ visible }) => visible !== false);
  // The added comma accounts for the action column, whose caption is empty: the two event captions
  // and the empty one join to "Event Code,Event Description,".
  expect(columns.map(({ caption }) => caption).join()).toBe(`${expected.columns},`);

  // A table that has none yet takes its first one.
  expect(codesIn({}, kind)).toEqual([]);
  // Files the row under the kind's own list, such as companyDivisions. The result can't be
  // undefined here, since a body is given.
  const [code] = codesIn({ [kind.list]: [expected.row] }, kind)!;
  // The subscription has to come before expectOne, which looks only at requests already made.
  kind.set(code).subscribe();
  // Accepts any address, so this proves that exactly one request went out, but not where it went.
  const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
  // The token stands first because the order counts in the comparison below.
  const sent = { sessionToken: null, ...expected.sent };
  // Text shows more than an object comparison would: the order of the members, and a null as
  // distinct from a member that is left out, as with the contract number of the project.
  expect(JSON.stringify(request.body.JSONIN)).toBe(JSON.stringify(sent));
});
