/*
 * Tests the analytics page as a user with given rights sees it, and the text for anniversaries.
 * `open` builds the page with stubbed menu rights, replies and dialog, then returns its tabs, rows
 * and text together with the spies. The texts are read once, after the page has settled, so they
 * do not follow later clicks.
 */
import { provideHttpClient } from '@angular/common/http';
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { provideRouter, Router } from '@angular/router';
import { of } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { Dialog } from '../../core/ui/dialog/dialog';
import { ReportsBirthdayService } from '../../reporting/data/hr-reports';
import { anniversaryText } from './anniversary';
import { ClientEmployeeActivityService } from './client-employee-activity-service';
import { EmployeeAnalytics } from './employee-analytics';

/**
 * A right is written as its menu and its entry with a space between, the form in which the
 * `MenuAccess` stub joins its arguments.
 */
const types = 'EMPLOYEESHDR DOTNETGETCLIENTTOTALS';
const birthdays = 'REPORTSHDR BIRTHDAYSSUB';

async function open(rights: string[], navigateTo?: string) {
  // The genders differ in case and one is empty, and two birthdays share July, so that grouping
  // has something to prove.
  const people = [
    { employeeId: 'E1', employeeName: 'Hale, Ana', birthDate: '07/04/1990', gender: 'FEMALE' },
    { employeeId: 'E2', employeeName: 'Fox, Ben', birthDate: '03/09/1985', gender: 'Male' },
    { employeeId: 'E3', employeeName: 'Park, Kim', birthDate: '07/30/1979', gender: '' },
  ];
  const reply = (responseBody: object) => () => of({ JSONOUT: { responseBody } });
  const openDialog = vi.fn();
  const getBirthdayData = vi.fn(reply({ employeeBirthdays: people }));
  // With manual behavior the deferred blocks stay unrendered, so the tests read the list rows and
  // need no chart.
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [
      provideRouter([]),
      provideHttpClient(),
      {
        provide: MenuAccess,
        useValue: {
          isAllowAccessSecondary: (...right: string[]) => rights.includes(right.join(' ')),
        },
      },
      { provide: Dialog, useValue: { open: openDialog } },
      { provide: ReportsBirthdayService, useValue: { getBirthdayData } },
      {
        provide: ClientEmployeeActivityService,
        useValue: {
          getEmployeeStatusDetails: reply({
            stats: [
              { statName: 'SEASONAL FULL TIME', statShortName: 'Seas. FT', employees: people },
            ],
            grandTotals: [{ activeEmployees: 3 }],
          }),
          getEmployeeDirectDepositDetails: reply({ errorMessage: ['Closed for the night.'] }),
        },
      },
    ],
  });
  const fixture = TestBed.createComponent(EmployeeAnalytics);
  fixture.componentRef.setInput('navigateTo', navigateTo);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const texts = (selector: string) =>
    [...page.querySelectorAll(selector)].map((one) => one.textContent.trim());
  return {
    openDialog,
    getBirthdayData,
    tabs: texts('li'),
    rows: texts('.list-group-item span').join(' '),
    text: texts('section, [role=alert]').join(),
    // Clicks the first row, so the order of the rows decides what opens.
    clickRow: () => page.querySelector<HTMLElement>('.list-group-item')!.click(),
  };
}

it('opens the view of the address, else the first that the user may see', async () => {
  const page = await open([types, birthdays], 'emp-gender');
  expect(page.tabs).toHaveLength(4);
  // "FEMALE" and "Male" are counted in one spelling, and the person without a gender is in neither
  // row.
  expect(page.rows).toBe('Male 1 Female 1');
  // Each `open` configures the test module, which is not possible again once a component was
  // created from it.
  TestBed.resetTestingModule();
  // Without the right to birthdays the gender view is missing, so the page falls back to the first
  // view, whose total comes from `activeEmployees`.
  expect((await open([types], 'emp-gender')).text).toContain('Active Employees: 3');
  TestBed.resetTestingModule();
  // No rights means no tabs, and no request for birthdays either.
  const nothing = await open([]);
  expect([nothing.tabs, nothing.getBirthdayData.mock.calls]).toEqual([[], []]);
});

it('says why there are no counts', async () => {
  const { text } = await open(['DASHBOARDHDR DOTNETGETCLIENTTOTALS']);
  expect(text).toContain('Closed for the night.');
});

it('leads from a month to its people, or to the census of those who may see it', async () => {
  const page = await open([birthdays, types], 'emp-birthdays');
  // The birthdays 03/09, 07/04 and 07/30 give one in March and two in July, in calendar order.
  // Months without a birthday have no row.
  expect(page.rows).toBe('March 1 July 2');
  expect(page.text).toContain('Employees: 3');
  page.clickRow();
  // The last call's second argument holds the inputs for the dialog. The first row is March, so
  // its list starts with E2.
  const { title, employees } = page.openDialog.mock.lastCall![1].inputs;
  expect([title, employees[0].employeeId]).toEqual(['Employee List - March Birthdays', 'E2']);

  TestBed.resetTestingModule();
  const other = await open([birthdays, 'REPORTSHDR CENSUSSUB'], 'emp-birthdays');
  // The router has no routes here, so `navigate` is replaced and just its arguments are checked.
  const navigate = vi.spyOn(TestBed.inject(Router), 'navigate').mockResolvedValue(true);
  other.clickRow();
  expect(navigate.mock.lastCall![1]!.queryParams).toEqual({ reqBirthdayMonth: 'March' });
});

it('shortens the long names of seasonal types', async () => {
  const page = await open([types]);
  page.clickRow();
  expect(page.openDialog.mock.lastCall![1].inputs.title).toBe('Employee List - SEASONAL FT');
});

// Calendar years are subtracted, whatever the day. On December 19, 2026, a hire of 12/25/2020
// already counts 6 years, and one of 12/30/2025 counts 1, though neither day has come round yet.
it.each([
  ['12/25/2020', '6 years'],
  ['06/10/2020', '6 years'],
  ['03/01/2026', '< than a year'],
  ['12/30/2025', '1 year'],
])('tells the years since %s', (lastHire, years) => {
  const text = anniversaryText(lastHire, new Date(2026, 11, 19, 10));
  expect(text).toBe(`${years} | ${lastHire}`);
});
