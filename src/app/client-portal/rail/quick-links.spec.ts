/*
 * Tests the QuickLinks widget with its real service against a mocked back office: which links a
 * client sees and in what order, what a failed reply leads to, and what a click opens. The open
 * helper signs in a client with one module, goes to a page, creates the widget and answers its
 * request; the tests then work with what it returns.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { provideTranslateService, TranslateService } from '@ngx-translate/core';
import texts from '../../../texts/en.json';
import { HealthFormSite } from '../../core/partners/health-form-site';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SupportCase } from '../../support/case/support-case';
import { QuickLinks } from './quick-links';

@Component({ template: '' })
class Page {}

/**
 * The spread comes last, so a test can override any field. The title doubles as the id, which
 * keeps the ids distinct.
 */
const link = (Title: string, other: object) => ({
  IWLTID: Title,
  Title,
  Description: `About ${Title}`,
  Category: 'dashboard',
  Route: '',
  MenuAccess: null,
  CsCategory: null,
  CsType: null,
  CsSubject: null,
  Img: 'key',
  ...other,
});

/**
 * With the module PAYROLLHDR and its part RUNSUB, five of these are allowed: Everybody, Module,
 * Part, Fourth and Fifth. "Blank" is refused because " RUNSUB" with its space isn't "RUNSUB". The
 * fifth allowed link is there to exceed the four that the widget shows.
 */
const links = [
  link('Everybody', {}),
  link('Module', { MenuAccess: 'PAYROLLHDR', Category: 'PAYROLL' }),
  link('Part', { MenuAccess: 'PAYROLLHDR,RUNSUB', Category: 'payroll' }),
  link('No module', { MenuAccess: 'SETUPHDR' }),
  link('No part', { MenuAccess: 'PAYROLLHDR,OTHERSUB' }),
  link('Blank', { MenuAccess: 'PAYROLLHDR, RUNSUB' }),
  link('Empty', { MenuAccess: '' }),
  link('Fourth', {}),
  link('Fifth', {}),
];

async function open(url: string, reply: object) {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideTranslateService(),
      provideRouter([{ path: '**', component: Page }]),
    ],
  });
  const translate = TestBed.inject(TranslateService);
  translate.setTranslation('en', texts);
  translate.use('en');
  const authService = TestBed.inject(AuthService);
  // User type and menu must be set before the reply is handled: the type picks the endpoint, and
  // both decide which links are allowed.
  authService.setUserType('C');
  authService.setMenuData({
    menuModuleLayout: [{ moduleCode: 'PAYROLLHDR', moduleMenuAccessCodes: ['RUNSUB'] }],
  });
  const router = TestBed.inject(Router);
  // Comes before the widget is created, since it takes its first address from the router.
  await router.navigateByUrl(url);
  const fixture = TestBed.createComponent(QuickLinks);
  const element = fixture.nativeElement as HTMLElement;
  const answer = async (body: object) => {
    // Lets the widget send its request; expectOne then accepts any address but insists on exactly
    // one.
    fixture.detectChanges();
    const http = TestBed.inject(HttpTestingController);
    http.expectOne(() => true).flush(`<string>${JSON.stringify(body)}</string>`);
    await fixture.whenStable();
  };
  await answer(reply);
  return {
    answer,
    element,
    fixture,
    router,
    // The title is the first text node of the outer span; the description sits in a nested span
    // and is left out.
    titles: () =>
      [...element.querySelectorAll('li button > span')]
        .map((one) => one.firstChild!.textContent!.trim())
        .filter(Boolean)
        .join(', '),
  };
}

// On a payroll page "PAYROLL" and "payroll" both count, so Module and Part move ahead and Fifth
// falls off the end. Searching "FIFTH" finds it all the same, because the cut comes after the
// search.
it.each([
  ['/client/dashboard', '', 'Everybody, Module, Part, Fourth'],
  ['/client/payroll/run', '', 'Module, Part, Everybody, Fourth'],
  ['/client/payroll/run', 'FIFTH', 'Fifth'],
  ['/client/dashboard', 'nothing', ''],
])('lists on %s, searched for "%s": %s', async (url, text, titles) => {
  const page = await open(url, { Table: links });
  const search = page.element.querySelector('input')!;
  search.value = text;
  // Setting value from code fires no event, so the widget has to be told.
  search.dispatchEvent(new Event('input'));
  await page.fixture.whenStable();
  expect(page.titles()).toBe(titles);
  expect(page.element.textContent.includes('No matches')).toBe(!titles);
});

it('says why there are no links, and asks again on the next page', async () => {
  const page = await open('/client/dashboard', { errorMessage: ['Closed for the night.'] });
  expect(page.element.textContent).toContain('Closed for the night.');
  // The new address makes the widget ask again, as it still has no links; the second answer then
  // replaces the message.
  await page.router.navigateByUrl('/client/employees');
  await page.answer({ Table: links });
  expect(page.element.textContent).not.toContain('Closed for the night.');
  expect(page.titles()).toContain('Everybody');
});

it.each([
  ['', 'nothing'],
  ['CSSupport', 'case'],
  ['changePassword', 'dialog'],
  ['EE_1095_CIC_SSO', 'health forms'],
  ['HTTPS://www.telvaro.example', 'HTTPS://www.telvaro.example'],
  ['/client/reports?type=1', '/client/reports?type=1'],
  ['javascript:alert(1)', 'nothing'],
])('a link to "%s" opens %s', async (Route, opened) => {
  const page = await open('/client/dashboard', { Table: [link('One', { Route })] });
  const calls: string[] = [];
  const note = (name: string) => () => void calls.push(name);
  vi.spyOn(TestBed.inject(Helpers), 'browse').mockImplementation(
    async (url) => void calls.push(url),
  );
  vi.spyOn(TestBed.inject(HealthFormSite), 'open').mockImplementation(note('health forms'));
  vi.spyOn(TestBed.inject(Dialog), 'open').mockImplementation(note('dialog') as never);
  // Without a case number the service doesn't go on to the support page, which would add a second
  // entry to the result.
  vi.spyOn(TestBed.inject(SupportCase), 'open').mockImplementation(async () => {
    calls.push('case');
    return undefined;
  });
  page.element.querySelector<HTMLElement>('li button')!.click();
  // Some routes open after an await or a lazy import, so the test waits for a call or the new
  // address. For "nothing" there is no sign to wait for.
  if (opened !== 'nothing') await vi.waitUntil(() => calls.length || page.router.url === opened);
  await page.fixture.whenStable();
  // Calls and address are checked together: the starting page is dropped, and exactly one trace of
  // the opened target may remain.
  expect([...calls, page.router.url].filter((one) => one !== '/client/dashboard')).toEqual(
    opened === 'nothing' ? [] : [opened],
  );
});
