/*
 * Uses the document routes to test a section: which tabs it offers for given rights and a given
 * employee status, and where an address leads if its tab is not offered. Each case navigates once,
 * then compares the final address and the names in the tab bar.
 */
import { provideHttpClient } from '@angular/common/http';
import { provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { MenuAccess } from '../../core/access/menu-access';
import { AuthService } from '../../core/session/auth-service';
import routes from '../documents/documents.routes';

/**
 * The order counts: `all.slice(1)` below drops FORMSSUB and leaves only EMPLOYEEDOCUMENTSSUB.
 */
const all = ['FORMSSUB', 'EMPLOYEEDOCUMENTSSUB'];

// An address without a tab leads to the first one offered. With status TM, My Company is not
// offered although the right is there, so its address leads to Mirandel. Without any right there
// is no tab to lead to, so the address stays as it is.
it.each([
  {
    granted: all,
    status: 'A',
    from: '',
    to: '/my-company-docs',
    tabs: 'My Company Mirandel Personal',
  },
  {
    granted: all,
    status: 'TM',
    from: '/my-company-docs',
    to: '/mirandel-docs',
    tabs: 'Mirandel Personal',
  },
  {
    granted: all.slice(1),
    status: 'A',
    from: '/mirandel-docs',
    to: '/my-personal-docs',
    tabs: 'Personal',
  },
  { granted: [], status: 'A', from: '', to: '', tabs: '' },
])('$status with $granted opens "$to"', async ({ granted, status, from, to, tabs }) => {
  // Keeps what an earlier case stored from reaching this one.
  localStorage.clear();
  vi.spyOn(window, 'scrollTo').mockReturnValue();
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideEnglishTexts(),
      provideRouter(
        [{ path: 'employee/emp-documents', children: routes }],
        withComponentInputBinding(),
      ),
    ],
  });
  TestBed.inject(AuthService).setUserType('E');
  // Rights and status must be set before navigation, since both the guard and the section work out
  // the offered tabs during it.
  vi.spyOn(TestBed.inject(AuthService), 'getEmployeeCurrentStatusCode').mockReturnValue(status);
  vi.spyOn(TestBed.inject(MenuAccess), 'isAllowAccessESWSecondary').mockImplementation((code) =>
    granted.includes(code),
  );
  const harness = await RouterTestingHarness.create(`/employee/emp-documents${from}`);
  expect(TestBed.inject(Router).url).toBe(`/employee/emp-documents${to}`);
  // Without tabs the section renders no tab bar, so nothing is found and the names join to "".
  const links = harness.routeNativeElement!.querySelectorAll('nav ul a');
  expect([...links].map((link) => link.textContent.trim()).join(' ')).toBe(tabs);
});
