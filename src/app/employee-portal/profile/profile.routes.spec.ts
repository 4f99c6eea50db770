/*
 * Opens the address of the status history with a single right granted and checks where the router
 * ends up. It runs the real profile routes, so the guard of the page and the redirect of the
 * section are tested together.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { TranslateService } from '@ngx-translate/core';
import employee from '../../../texts/employee/en.json';
import { MenuAccess } from '../../core/access/menu-access';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { WORDS } from '../../core/ui/words';
import routes from './profile.routes';

// The second case takes two steps: the guard refuses and leads to `/employee/profile`, then the
// section leads on to its first permitted tab. That is `taxWithholding`, as the right to
// `personal` before it is not granted.
it.each([
  ['EMPLOYMENTHISTORYSUB', '/employee/profile/status'],
  ['TAXWITHHOLDINGSUB', '/employee/profile/taxWithholding'],
])('with %s, the status history leads to %s', async (right, expected) => {
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      provideRouter([{ path: 'employee/profile', children: routes }]),
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  TestBed.inject(TranslateService).setTranslation('en', employee, true);
  // Must be in place before the harness navigates, because the guards ask for the rights during
  // navigation.
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation(
    (code) => code === right,
  );
  await RouterTestingHarness.create('/employee/profile/status');
  expect(TestBed.inject(Router).url).toBe(expected);
});
