/*
 * Takes the export dialog from opening to download, with HTTP replies given by hand and the saving
 * of files stubbed. Each case first answers the request for the choices, fills in the form,
 * presses Download and answers the export. The order matters, since the lists have no options
 * before the first answer. What counts in the end is the text of the alert and the number of files
 * saved.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import type { EndpointKey } from '../../core/back-office/endpoints';
import { FileService } from '../../core/files/file-service';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { Dialog } from '../../core/ui/dialog/dialog';
import { blankRoster } from '../run-state/batches';
import { CustomTimesheetExport } from './custom-timesheet-export';

/**
 * The timer lets waiting promises finish first; the tick then renders what they changed.
 */
async function settle() {
  await new Promise((done) => setTimeout(done));
  TestBed.tick();
}

/**
 * Fails unless exactly one request to that address is open, so it also proves that the step before
 * has sent it.
 */
async function answer(key: EndpointKey, responseBody: object) {
  const http = TestBed.inject(HttpTestingController);
  http.expectOne(endpointUrl(key)).flush({ JSONOUT: { responseBody } });
  await settle();
}

async function press(element: HTMLElement) {
  element.click();
  await settle();
}

// The number is that of the files saved: a word beside rows still gives a file, a word or an error
// without rows gives none.
it.each<[string, object, number]>([
  ['One is missing.', { customTimeSheetExport: [{ c1: '8' }], responseInfo: 'One is missing.' }, 1],
  ['There are no hours.', { responseInfo: 'There are no hours.' }, 0],
  ['Locked.', { errorMessage: ['Locked.'] }, 0],
])('tells "%s" of a file, also where its layouts came with a word', async (text, reply, files) => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  vi.spyOn(TestBed.inject(AuthService), 'getToken').mockReturnValue('token');
  const save = vi.spyOn(TestBed.inject(FileService), 'save').mockResolvedValue();
  TestBed.inject(Dialog).open(CustomTimesheetExport, { inputs: { roster: blankRoster() } });
  await settle();
  await answer('clientAvailableCodes', {
    availableTimeSheetLayouts: [{ timeSheetLayoutCode: 'STD' }],
    availablePayCodes: [{ payCode: 'REG' }],
    responseInfo: 'Rates change on Monday.',
  });
  // Looks the alert up anew at each call, as its text changes from that of the layouts to that of
  // the file.
  const told = () => document.querySelector('.alert')?.textContent;
  expect(told()).toContain('Rates change');

  // These two are what the form requires; the box between them may stay empty.
  const [layouts, , payCodes] = document.querySelectorAll<HTMLElement>('[role=combobox]');
  for (const list of [layouts, payCodes]) {
    await press(list);
    await press(document.querySelector('[role=option]')!);
  }
  const buttons = [...document.querySelectorAll('button')];
  await press(buttons.find(({ textContent }) => textContent.trim() === 'Download')!);
  await answer('clientPayrollTimesheetCustomExport', reply);
  expect(save).toHaveBeenCalledTimes(files);
  expect(told()).toContain(text);
});
