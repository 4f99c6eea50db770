import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../core/i18n/texts-stand-in';
import { endpointUrl } from '../core/settings';
import { DocumentOpener } from './document-opener';

it('opens a form once, however often it is clicked while its address is checked', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  const form = { FilePath: 'https://example.com/FormW-4.pdf' };
  const opener = TestBed.inject(DocumentOpener);
  const clicks = [opener.openForm(form), opener.openForm(form)];
  TestBed.inject(HttpTestingController)
    .match(endpointUrl('generalValidateUrlService'))
    .forEach((check) => check.flush('<string>{"isUrlValid":true}</string>'));
  await Promise.all(clicks);
  expect(open.mock.calls.map(([address]) => address)).toEqual([form.FilePath]);
});
