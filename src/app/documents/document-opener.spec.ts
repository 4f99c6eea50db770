import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../core/i18n/texts-stand-in';
import { endpointUrl } from '../core/settings';
import { Waiting } from '../core/ui/dialog/waiting';
import { DocumentOpener } from './document-opener';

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
const confirmAddress = () =>
  TestBed.inject(HttpTestingController)
    .match(endpointUrl('generalValidateUrlService'))
    .forEach((check) => check.flush('<string>{"isUrlValid":true}</string>'));

it('opens a form once, however often it is clicked while its address is checked', async () => {
  const tab = { location: { href: '' } };
  const open = vi.spyOn(window, 'open').mockReturnValue(tab as Window);
  const opener = TestBed.inject(DocumentOpener);
  const clicks = [opener.openForm(form), opener.openForm(form)];
  confirmAddress();
  await Promise.all(clicks);
  expect(open).toHaveBeenCalledOnce();
  expect(tab.location.href).toBe(form.FilePath);
});

it('opens nothing for a user who no longer waits', async () => {
  const open = vi.spyOn(window, 'open').mockReturnValue(null);
  vi.spyOn(TestBed.inject(Waiting), 'during').mockResolvedValue(undefined);
  await TestBed.inject(DocumentOpener).openForm(form);
  confirmAddress();
  await new Promise((done) => setTimeout(done));
  expect(open).not.toHaveBeenCalled();
});
