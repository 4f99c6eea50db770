/*
 * Checks the body that a custom export sends, by catching the request in the HTTP testing backend
 * and comparing its JSONIN as a whole.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { endpointUrl } from '../../core/settings';
import { PayrollTimesheetCustomExportService } from './export-services';

beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting()],
  });
});

// One pay code fills one member and the other three are absent. Of six, E and F are dropped, and
// the empty sort leaves no sortBy behind.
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
  // The session token isn't among the values handed to the service; it is added on the way and is
  // null here.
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
