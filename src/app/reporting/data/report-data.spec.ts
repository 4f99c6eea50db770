/*
 * Checks, case by case, which body the report services send. Each row of the table names a call,
 * the endpoint it should reach and the fields it should carry; one shared test runs the call
 * against the testing backend and compares the JSON. The rows concentrate on services that reshape
 * their input, such as sort levels, flags and empty choices, with a few plain ones for `report`
 * itself. No reply is ever given, so what the services do with one is not covered.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import type { Observable } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { endpointUrl } from '../../core/settings';
import {
  AverageHoursReportService,
  InformationDownloadService,
  PayJobcodeOverridesService,
  ReportsClientGrossNetSortService,
} from './history-reports';
import {
  CensusReportService,
  ClientReportPropertyTracking,
  ClientReportsReviewsService,
  ReportsBirthdayService,
} from './hr-reports';
import {
  CheckRegisterDownloadService,
  ClientBatchesByYearsService,
  LoansService,
  ReportsCheckJournalService,
  ReportsClientAllocationService,
  ReportsGlCodeDetailsService,
  ReportsPayrollAllocationService,
  ReportsPtoAbsenceSummaryService,
} from './payroll-reports';

/**
 * Spread into both the input and the expected fields, which shows that the dates pass through
 * unchanged.
 */
const dates = { dateStart: '01/01/2026', dateEnd: '03/31/2026' };
/** Chosen in the first and the third slot; only the second of the two has its subtotal box ticked. */
const sorts = [
  { text: 'Pay method', value: 'PM', subtotal: false },
  { text: 'Division', value: 'DV', subtotal: true },
];
/**
 * `allocationFormat` is undefined on purpose: the expected body has no such field, so the row
 * proves that a filter without a value is dropped.
 */
const allocation = {
  reportType: 'D',
  columnHeaderFormat: 'C',
  suppressMiscBilling: true,
  allocationFormat: undefined,
};
/**
 * The dates are mere words, enough to see which value lands in which field. `sort` is empty and is
 * still expected in the body, since this service does not turn an empty text into undefined.
 */
const property = { status: 'A', propertyCode: 'KEY', beginDate: 'from', endDate: 'to', sort: '' };
/**
 * The ledger code has no value and must be missing from the body, while `totalsOnly: false` must
 * be there: only undefined is dropped, not false.
 */
const gl = { clientID: '7', totalsOnly: false, generalLedgerCode: undefined, sorts };

/**
 * The call is wrapped in a function because the table is built while the tests are being
 * collected, before `beforeEach` has set up the injector. Calling a service directly in a row
 * would be too early.
 */
type Case = [
  what: string,
  call: () => Observable<unknown>,
  key: EndpointKey,
  fields: Record<string, unknown>,
];

/** What each operation sends beside the session token. */
const cases: Case[] = [
  ['no filters', () => get(LoansService).getLoans(), 'clientReportsLoans', {}],
  [
    'filters',
    () => get(ReportsBirthdayService).getBirthdayData({ birthMonth: 'ALL' }),
    'clientReportsGetBirthdays',
    { birthMonth: 'ALL' },
  ],
  [
    'no voids unless asked for',
    () =>
      get(ClientBatchesByYearsService).getBatchesByYear({
        batchYear: '2026',
        includeVoids: false,
      }),
    'clientBatchsByYear',
    { batchYear: '2026' },
  ],
  [
    'the register type',
    () => get(CheckRegisterDownloadService).getCheckRegisterDownload({ batchNumber: '12' }),
    'reportsCheckRegisterDownload',
    { batchNumber: '12', registerType: 'P' },
  ],
  [
    'six levels by text in capitals',
    () => get(ReportsCheckJournalService).getCheckJournalData({ batchNumber: '12', sorts }),
    'clientReportsCheckJournal',
    {
      batchNumber: '12',
      sort1: 'PAY METHOD',
      sort2: 'DIVISION',
      subTotal1: false,
      subTotal2: true,
    },
  ],
  [
    'six levels by text, and at most six',
    () =>
      get(ReportsPayrollAllocationService).getPayrollAllocationDataByDateRangeValue({
        ...dates,
        reportType: 'D',
        suppressMiscBilling: false,
        sorts: Array(7).fill(sorts[0]),
      }),
    'clientReportsPayrollAllocation',
    {
      ...dates,
      reportType: 'D',
      suppressMiscBilling: false,
      ...Object.fromEntries(
        [1, 2, 3, 4, 5, 6].flatMap((level) => [
          [`sort${level}`, 'Pay method'],
          [`subTotal${level}`, false],
        ]),
      ),
    },
  ],
  [
    'six levels by code, without the filter that has no value',
    () =>
      get(ReportsClientAllocationService).getClientAllocationDataByYearValue({
        batchNumber: '12',
        ...allocation,
        sorts,
      }),
    'clientReportsClientAllocation',
    {
      batchNumber: '12',
      reportType: 'D',
      columnHeaderFormat: 'C',
      suppressMiscBilling: true,
      sort1: 'PM',
      sort2: 'DV',
      subTotal1: false,
      subTotal2: true,
    },
  ],
  [
    'the status in a list',
    () =>
      get(ReportsPtoAbsenceSummaryService).getPtoAbsenceSummary({
        status: 'ALL',
        absenceCode: 'VAC',
        sorts: [],
      }),
    'clientReportsPtoAbsenceSummary',
    { statusArr: [{ status: 'ALL' }], absenceCode: 'VAC' },
  ],
  [
    'four levels in words, the subtotal with its own sort',
    () =>
      get(ReportsGlCodeDetailsService).getGlCodeDetailsDataByDateRange({
        ...gl,
        ...dates,
        includeAssociatedClients: true,
        combineEmployeesTogether: false,
      }),
    'clientReportGLCodesDetail',
    {
      clientID: '7',
      totalsOnly: false,
      ...dates,
      includeAssociatedClients: true,
      combineEmployeesTogether: false,
      sortOne: 'PM',
      sortTwo: 'DV',
      subTotalTwo: true,
    },
  ],
  [
    'four levels in figures, the subtotal with its own sort',
    () =>
      get(ReportsClientGrossNetSortService).getClientGrossNetSortData({
        clientId: '7',
        batchNumber: '12',
        zeroPay: true,
        sorts,
      }),
    'clientReportsGrossToNetSortOptions',
    {
      clientId: '7',
      batchNumber: '12',
      zeroPay: true,
      sort1: 'PM',
      sort2: 'DV',
      subTotal2: true,
    },
  ],
  [
    'all birth months as an empty text, no choice not at all',
    () =>
      get(CensusReportService).getCensusData({
        employeeStatus: 'A',
        birthMonth: '00',
        payMethod: '',
      }),
    'clientReportsGetCensusReport',
    { employeeStatus: 'A', employeeBirthMonth: '' },
  ],
  [
    'open reviews as a flag',
    () =>
      get(ClientReportsReviewsService).getReviewsData({
        month: '01',
        year: '2026',
        division: undefined,
        department: undefined,
        employeeType: undefined,
        reviewType: undefined,
        openReview: 'NO',
        lowAnnual: 0,
        highAnnual: 90000,
      }),
    'clientReportsReviews',
    { month: '01', year: '2026', openReview: false, lowAnnual: 0, highAnnual: 90000 },
  ],
  [
    'the dates that the kind names',
    () =>
      get(ClientReportPropertyTracking).getPropertyTrackingReportData({
        ...property,
        dateKind: 'Return Date',
      }),
    'clientPropertyTrackingRpt',
    {
      status: 'A',
      propertyCode: 'KEY',
      sort: '',
      returnBeginDate: 'from',
      returnEndDate: 'to',
    },
  ],
  [
    'every status for one employee',
    () =>
      get(AverageHoursReportService).getEmployeeAverageHoursReportData({
        ...dates,
        clientId: '7',
        employeeId: '31',
      }),
    'clientReportsAverageHours',
    { ...dates, employeeStatus: 'All', clientId: '7', employeeId: '31' },
  ],
  [
    'the employee and the client',
    () =>
      get(PayJobcodeOverridesService).getEmployeePayJobOverrides({
        employeeId: '31',
        clientId: '7',
      }),
    'sharedReportsPayJobOverrides',
    { employeeId: '31', clientId: '7' },
  ],
  [
    'no associated clients unless asked for',
    () => get(InformationDownloadService).getInformationDownload({ clientJoin: false }),
    'clientReportsInformationDownload',
    {},
  ],
];

/**
 * Used in the rows above its own declaration. That works because those functions run only inside
 * the tests, when this constant has long been set. The services need no entry among the providers.
 */
const get = <T>(service: new () => T): T => TestBed.inject(service);

describe('Report data services', () => {
  beforeEach(() => {
    // The testing providers come second so that their backend replaces the real one; no request
    // leaves the test.
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
  });

  // The first column only completes the title of the test, hence the underscore.
  it.each(cases)('send %s', (_, call, key, fields) => {
    // The request is made on subscription; without this line `expectOne` would find nothing.
    call().subscribe();
    // Fails if the address was called twice as well as when it was not called, so each row also
    // proves that a call sends exactly one request to its endpoint.
    const { request } = TestBed.inject(HttpTestingController).expectOne(endpointUrl(key));
    // As text, since that drops what has no value.
    expect(JSON.parse(JSON.stringify(request.body))).toEqual({
      JSONIN: { sessionToken: null, ...fields },
    });
  });
});
