/*
 * Checks the request bodies of the code operations against a mocked HTTP backend, and the
 * independence and ids of the sort lists. No reply is ever flushed; what is sent is all that
 * counts.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { ClientAvailableCodesService } from './client-available-codes-service';
import { SortServices } from './sort-services';

describe('ClientAvailableCodesService', () => {
  // `yes` joins the names sent as true, in request order; `no` counts those sent as false; `last`
  // is the final name, which shows where the list was cut. For `getClientYears`, 25 known
  // selectors less one wanted leave 24.
  it.each<[operation: keyof ClientAvailableCodesService, yes: string, no: number, last: string]>([
    ['getClientYears', 'clientYears', 24, 'approvalStatusCodes'],
    ['getApprovalTypeCodes', 'approvalTypeCodes', 25, 'approvalTypeCodes'],
    ['getClientAllocationFormat', 'clientAllocationFormats', 22, 'clientAllocationFormats'],
    [
      'getPTOAbsenceSummaryRptDropDownsData',
      'employeeStatus,absenceTypeCodes',
      22,
      'absenceTypeCodes',
    ],
    ['getCensusDropdownData', 'monthCodes,jobCodes', 0, 'jobCodes'],
  ])('%s asks for %s', (operation, yes, no, last) => {
    TestBed.configureTestingModule({
      providers: [provideHttpClient(), provideHttpClientTesting()],
    });
    const service = TestBed.inject(ClientAvailableCodesService);
    // The cast picks the signature without arguments, as the key type also admits
    // `getTsImportGetCodes`. Subscribing is needed because `HttpClient` sends nothing before that.
    (service[operation] as ClientAvailableCodesService['getClientYears'])().subscribe();
    const { body } = TestBed.inject(HttpTestingController).expectOne(() => true).request;
    const selectors = body.JSONIN as Record<string, boolean>;
    // The session token travels among the flags but isn't one.
    const names = Object.keys(selectors).filter((name) => name !== 'sessionToken');
    expect(names.filter((name) => selectors[name]).join()).toBe(yes);
    expect(names.filter((name) => !selectors[name]).length).toBe(no);
    expect(names.at(-1)).toBe(last);
  });
});

describe('SortServices', () => {
  it('gives each screen a list of its own, and the same ids to the same orders', () => {
    const service = new SortServices();
    // If the rows were shared, this mark would turn up in the next call's list.
    service.getCheckJournalSortOptions()[0].isSelected = true;
    expect(service.getCheckJournalSortOptions()[0].isSelected).toBe(false);
    const oneTime = service.getTimesheetOneTimeDeductionsSortOptions();
    // Ids 2 to 6 belong to the work codes, which are filtered out after numbering.
    expect(oneTime.map(({ id }) => id)).toEqual([1, 7, 8, 9, 10, 11]);
  });
});
