/*
 * Checks when `DocumentOpener` opens a form and when it saves a reply or shows a notice instead.
 * Requests stay pending in the testing backend until a test answers them, which lets a test act
 * while an address is still being checked. Opening tabs, saving and notices are spied on, so
 * nothing leaves the test.
 */
import { HttpResponse, provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { provideEnglishTexts } from '../core/i18n/test-texts';
import { defaultText } from '../core/messages/display-alert-message-service';
import { Helpers } from '../core/phone/helpers';
import { endpointUrl } from '../core/settings';
import { Dialog } from '../core/ui/dialog/dialog';
import { Waiting } from '../core/ui/dialog/waiting';
import { DocumentOpener } from './document-opener';

// Each test gets a new injector and with it a new opener, so a busy flag left by one test cannot
// block the next.
beforeEach(() => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
});

const form = { FilePath: 'https://example.com/FormW-4.pdf' };
/**
 * `match` takes every pending check and accepts none at all, where `expectOne` would fail. The
 * answer is JSON inside a `string` element, as form replies come.
 */
const confirmAddress = () =>
  TestBed.inject(HttpTestingController)
    .match(endpointUrl('generalValidateUrlService'))
    .forEach((check) => check.flush('<string>{"isUrlValid":true}</string>'));

it('opens a form once, however often it is clicked while its address is checked', async () => {
  // Only `location.href` is needed: the address is written there once the check has passed.
  const tab = { location: { href: '' } };
  const open = vi.spyOn(window, 'open').mockReturnValue(tab as Window);
  const opener = TestBed.inject(DocumentOpener);
  // Both calls are made before the check is answered, so the second arrives while the first is
  // still running.
  const clicks = [opener.openForm(form), opener.openForm(form)];
  confirmAddress();
  await Promise.all(clicks);
  expect(open).toHaveBeenCalledOnce();
  expect(tab.location.href).toBe(form.FilePath);
});

// Columns are the title, the content, the notice expected and, where it matters, the file name. A
// row that expects a notice expects no saving, and the other way round.
it.each<[string, string, string, string?]>([
  ['saves a Word file, whatever its row says of it', 'PK\x03\x04 word/document.xml', ''],
  ['saves an XML file', '<?xml version="1.0"?>\n<strings></strings>', ''],
  ['saves a web page', '<!doctype html><title>Handbook</title>', '', 'Handbook.htm'],
  ['saves no sign-in page of a network', '\n<!DOCTYPE HTML><title>Hotel</title>', defaultText],
  [
    'saves no refusal in place of a file, and tells why',
    '<?xml version="1.0"?>\n<string xmlns="x">{"Error":"It is locked."}</string>',
    'It is locked.',
  ],
])('%s', async (_, content, told, FileName = 'Handbook.docx') => {
  const save = vi.spyOn(TestBed.inject(Helpers), 'saveFile').mockResolvedValue();
  const notice = vi.spyOn(TestBed.inject(Dialog), 'notice').mockResolvedValue();
  // Every reply carries this type, even the refusal and the web pages, so only content and file
  // name can decide the outcome.
  const type = 'application/vnd.openxmlformats-officedocument.wordprocessingml.document';
  const reply = of(new HttpResponse({ body: new Blob([content], { type }) }));
  const row = { FileName, FileType: 'application/msword' };
  await TestBed.inject(DocumentOpener).save(row, reply);
  expect(save).toHaveBeenCalledTimes(told ? 0 : 1);
  // Comparing the whole list of calls also proves that the notice is shown once and not repeated.
  expect(notice.mock.calls).toEqual(told ? [[told]] : []);
});

it('opens nothing for a user who no longer waits', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  // The wait ends at once with nothing, as if the user had given up, while the address is still
  // unconfirmed.
  vi.spyOn(TestBed.inject(Waiting), 'during').mockResolvedValue(undefined);
  await TestBed.inject(DocumentOpener).openForm(form);
  confirmAddress();
  // Lets the callbacks set off by the late answer run first; without it the expectation could pass
  // before a tab had its chance to open.
  await new Promise((done) => setTimeout(done));
  expect(open).not.toHaveBeenCalled();
});
