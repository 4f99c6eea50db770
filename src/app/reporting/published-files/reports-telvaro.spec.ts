/*
 * Drives the ReportsTelvaro page through its rendered buttons and checkboxes against a fake HTTP
 * backend. The helpers share one fixture and one HTTP controller, which open has to set up before
 * list, press or choose can work. Saving and confirming are replaced by mocks, so the tests can
 * read what would have been saved and decide how a dialog is answered. The tests cover
 * downloading, deleting, and a list that can't be read.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { type ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ReportsTelvaro } from './reports-telvaro';

let http: HttpTestingController;
let fixture: ComponentFixture<ReportsTelvaro>;
const saveFile = vi.fn();
const confirm = vi.fn();

/**
 * The request source has to be set before detectChanges, because that first run triggers ngOnInit,
 * which already asks for one of the two lists. The mocks live outside the tests, so resetting them
 * here makes call counts start at zero and drops the answers of an earlier test.
 */
async function open(loggedInName: string, requestSource?: string) {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  vi.spyOn(console, 'error').mockReturnValue();
  const auth = TestBed.inject(AuthService);
  auth.setClientId('1001');
  auth.setEmployeeClientId('2002');
  auth.setLoggedInName(loggedInName);
  TestBed.inject(Helpers).saveFile = saveFile.mockReset();
  TestBed.inject(Dialog).confirm = confirm.mockReset();
  http = TestBed.inject(HttpTestingController);
  fixture = TestBed.createComponent(ReportsTelvaro);
  fixture.componentRef.setInput('requestSource', requestSource);
  fixture.detectChanges();
}

/**
 * Requests may go out only after some awaited steps, so expectOne is retried until it stops
 * throwing. A match is taken off the open requests, which lets the same endpoint be awaited again
 * later in a test.
 */
const call = (key: EndpointKey) =>
  vi.waitFor(() => http.expectOne(({ url }) => url === endpointUrl(key)));

/**
 * The files get the ids '0', '1' and so on, and no runDate. The ending 'Pdf' in mixed case also
 * puts the upper-casing in mediaTypeOf to use.
 */
async function list(key: EndpointKey, count: number) {
  const files = Array.from({ length: count }, (_, i) => ({ id: `${i}`, name: `${i}.Pdf` }));
  (await call(key)).flush(files);
  await fixture.whenStable();
}

/**
 * A text that no button has clicks nothing and raises no error; the mistake then shows only in a
 * later expectation.
 */
async function press(text: string, times = 1) {
  const buttons = [...fixture.nativeElement.querySelectorAll('button')];
  const found = buttons.filter((button) => button.textContent.trim() === text);
  found.slice(0, times).forEach((button) => button.click());
  await fixture.whenStable();
}

/**
 * Clicks toggle, so a second call unticks what the first one ticked.
 */
function choose(count: number) {
  const boxes = [...fixture.nativeElement.querySelectorAll('[type=checkbox]')];
  boxes.slice(0, count).forEach((box) => box.click());
}

it('downloads one file as it is and several as one ZIP file of the signed-in client', async () => {
  await open('Client, Clara', 'BEN_COST_SHEETS');
  await list('clientBenReportDownloadsGetCostSheetsReports', 11);
  await press('0.Pdf');
  // A byte of -1 has to come out as 255, which is what -1 is modulo 256.
  (await call('clientBenReportDownloadsGetCostSheetsReportData')).flush({
    id: '0',
    name: '0.Pdf',
    data: [-1, 65],
  });
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalled());
  const [name, content] = saveFile.mock.lastCall as [string, Blob];
  expect([name, content.type]).toEqual(['0.Pdf', 'application/pdf']);
  expect([...new Uint8Array(await content.arrayBuffer())]).toEqual([255, 65]);

  // Eleven is one more than the limit of ten, so a warning must come instead of a request.
  choose(11);
  await press('DOWNLOAD');
  expect(confirm.mock.lastCall![0].message).toContain('Maximum number');

  // Unticks files 0 to 8 of the eleven ticked ones, leaving '9' and '10' for the ZIP.
  choose(9);
  confirm.mockResolvedValue('Continue');
  await press('DOWNLOAD');
  const zip = await call('clientReportsDownloadGetReportsZip');
  expect(zip.request.body.dataIn).toMatchObject({
    clientId: '1001',
    reportRefs: ['9', '10'],
    reqBenCostSheets: true,
  });
  // A reply with errors saves nothing and keeps the selection, so the next press can send the same
  // two files again.
  zip.flush({ d: { errors: [{ description: 'One of them is gone.' }] } });
  await vi.waitFor(() => expect(document.body.textContent).toContain('One of them is gone.'));
  expect(saveFile).toHaveBeenCalledTimes(1);

  await press('DOWNLOAD');
  const second = await call('clientReportsDownloadGetReportsZip');
  // Ticking file 0 while the ZIP is under way changes the selection. The page must then leave it
  // alone when the file arrives, hence three ticked boxes rather than none.
  choose(1);
  second.flush({ d: { content: [80, 75] } });
  await vi.waitFor(() => expect(saveFile).toHaveBeenCalledTimes(2));
  await fixture.whenStable();
  expect(fixture.nativeElement.querySelectorAll('tbody :checked')).toHaveLength(3);

  await press('0.Pdf');
  const late = await call('clientBenReportDownloadsGetCostSheetsReportData');
  // Dropping the caches has to cancel a download that is still running.
  TestBed.inject(AuthService).cachesDropped.next();
  expect(late.cancelled).toBe(true);
});

it('lets staff delete a file, and says when it was not', async () => {
  await open('Staff, Stan ^ Client, Clara');
  await list('clientReportsDownloadGetReports', 1);
  expect(fixture.nativeElement.textContent).not.toContain('DOWNLOAD');
  confirm.mockResolvedValue('Yes');
  await press('ACTIONS');
  // Pressing the menu button in a row must not open that row's file.
  http.expectNone(({ url }) => url === endpointUrl('clientReportsDownloadGetReport'));
  await press('ACTIONS');
  await press('Delete');
  (await call('clientReportsDownloadDeleteReport')).flush({ errorMessage: ['It is in use.'] });
  await vi.waitFor(() => expect(fixture.nativeElement.textContent).toContain('It is in use.'));

  await press('Delete');
  // A lost reply leaves open whether the file was deleted, so the list is read again, and the
  // warning has to survive that second reading.
  (await call('clientReportsDownloadDeleteReport')).error(new ProgressEvent('error'));
  await list('clientReportsDownloadGetReports', 1);
  expect(fixture.nativeElement.textContent).toContain('There was no answer');

  await press('Delete');
  (await call('clientReportsDownloadDeleteReport')).flush({ successMsg: 'Deleted.' });
  await list('clientReportsDownloadGetReports', 0);
  expect(confirm.mock.lastCall![0].message).toBe('Deleted.');
});

it('says why there is no list, and reads it again', async () => {
  await open('Client, Clara');
  (await call('clientReportsDownloadGetReports')).flush({ errorMessage: ['Closed today.'] });
  await fixture.whenStable();
  expect(fixture.nativeElement.textContent).toContain('Closed today.');
  expect(fixture.nativeElement.querySelector('app-data-grid')).toBeNull();

  await press('Filter');
  // A null body counts as an empty list, not as a failure.
  (await call('clientReportsDownloadGetReports')).flush(null);
  await fixture.whenStable();
  expect(fixture.nativeElement.textContent).not.toContain('Something went wrong');

  await press('Filter');
  (await call('clientReportsDownloadGetReports')).error(new ProgressEvent('error'));
  await fixture.whenStable();
  await press('Try again');
  await list('clientReportsDownloadGetReports', 1);
  expect(fixture.nativeElement.querySelector('app-data-grid')).not.toBeNull();
});
