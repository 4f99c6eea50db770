/*
 * Checks what three services make of their input: two by the body of the request they send, the
 * third by its signals and the classes it returns. The requests are never answered; each test
 * subscribes, because HttpClient sends nothing before that, and then reads the body from the
 * testing controller. No test signs anybody on, so the session token in the bodies is null.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { endpointUrl } from '../core/settings';
import { PayrollAnalyticsService } from '../reporting/data/payroll-analytics-service';
import { PayrollTsFiltersService, type FilterOption } from './payroll-ts-filters-service';
import { PayrollTimesheetCustomExportService } from './report-services';

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
});

// Pay codes travel in four numbered members: of the six in the second case, E and F are dropped.
// With REG alone the other three are not sent; toEqual takes undefined members for missing ones,
// and JSON omits them as well.
it.each([
  ['Name', ['REG'], { sortBy: 'Name', payCodeOne: 'REG' }],
  [
    '',
    ['A', 'B', 'C', 'D', 'E', 'F'],
    { payCodeOne: 'A', payCodeTwo: 'B', payCodeThree: 'C', payCodeFour: 'D' },
  ],
])('sends of a custom export what was chosen: sort "%s", pay codes %j', (sort, codes, sent) => {
  const service = TestBed.inject(PayrollTimesheetCustomExportService);
  service
    .getTimeseetCustomExport({
      clientId: '1',
      payGroup: 'W',
      timeSheetLayout: 'STD',
      sortBy: sort,
      payCodes: codes,
      includeDefaultHours: false,
      batchNumber: '7',
    })
    .subscribe();
  const { request } = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('clientPayrollTimesheetCustomExport'),
  );
  // The input is wrapped in JSONIN here, while the pay statement below has its members directly in
  // the body.
  expect(request.body.JSONIN).toEqual({
    sessionToken: null,
    clientId: '1',
    payGroup: 'W',
    timeSheetLayout: 'STD',
    batchNumber: '7',
    includeDefaultHours: false,
    ...sent,
  });
});

// An employee who is not given is left out of the body instead of being sent empty.
it.each([
  ['', {}],
  ['123', { employeeId: '123' }],
])('asks for a pay statement of employee "%s" outside the envelope', (employeeId, sent) => {
  const service = TestBed.inject(PayrollAnalyticsService);
  service
    .getElectronicPayStatement({
      clientId: '1',
      batchNumber: '7',
      voucherNumber: '9',
      employeeId,
    })
    .subscribe();
  const { request } = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('getElectronicPayStubPDF'),
  );
  expect(request.body).toEqual({
    sessionToken: null,
    clientId: '1',
    batchNumber: '7',
    voucherNumber: '9',
    ...sent,
  });
});

describe('PayrollTsFiltersService', () => {
  // The grid has 12 columns. Three filters get 4 each, with a line to the right of all but the
  // last. Five get 2 each, as 12 / 5 is rounded down, and the last one takes the remaining 4
  // through the plain col.
  it.each([
    [5, ['col-2', 'col-2', 'col-2', 'col-2', 'col']],
    [3, ['col-4 right-border-line', 'col-4 right-border-line', 'col-4']],
    [1, ['col-12']],
  ])('shares the width of the dialog between %d filters', (count, classes) => {
    const service = TestBed.inject(PayrollTsFiltersService);
    service.availableFilterCount.set(count);
    // The expected classes also set the number of calls, one for each index from 0.
    expect(classes.map((_class, index) => service.getDynamicColumnSize(index))).toEqual(classes);
  });

  it('forgets the choice, and keeps what can be chosen', () => {
    const service = TestBed.inject(PayrollTsFiltersService);
    const option = { type: 'shifts', code: '1' } as FilterOption;
    service.availableFilterCount.set(1);
    service.selectedFilterOptionItems.set([option]);
    // The other groups are spread back in, as the signal holds them all in one object.
    service.selectedFilterOptionsGrouped.update((all) => ({ ...all, shifts: ['1'] }));
    service.gridFilterExpression.set(['100']);
    service.initFilterVariables();
    expect(service.selectedFilterOptionItems()).toEqual([]);
    expect(service.selectedFilterOptionsGrouped().shifts).toEqual([]);
    expect(service.gridFilterExpression()).toEqual([]);
    // The count describes what is on offer, so the 1 from above has to survive the reset.
    expect(service.availableFilterCount()).toBe(1);
  });
});
