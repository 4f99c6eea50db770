/*
 * Runs the whole support page against a stubbed back office whose cases live in one array. `open`
 * renders the page and hands back `add`, which changes that array behind the page's back. A test
 * then calls `loadAgain`, or creates a case through the page, and checks that list and totals
 * follow.
 */
import { DeferBlockBehavior, TestBed } from '@angular/core/testing';
import { of, throwError } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { AuthService } from '../../core/session/auth-service';
import { SupportCase } from '../case/support-case';
import { Support } from './support';
import { SupportTicketsService } from './support-tickets-service';

/**
 * With `isListed` false the list's reply has null for its table, while the totals still count one
 * case.
 */
async function open(isListed = true) {
  const cases = [{ CaseNumber: 9, Subject: 'Café', CasePriority: 'Low', CaseGUID: 'a' }];
  // Replies are built at the time of the call, so a case added later shows up in the next reading.
  // The single totals row carries a status and a category alike and so fits either question about
  // totals.
  const form = (key: string) =>
    of({
      Table:
        key === 'clientSOAPSupportGetCasesList'
          ? isListed
            ? cases.map((row) => ({ ...row, luStatus: 'New', AssignedTo: 'Paul' }))
            : null
          : [{ luStatus: 'New', crCategory: 'Payroll', total: cases.length }],
    });
  // Deferred blocks stay at their placeholder unless a test renders them, which keeps the chart
  // out of these tests.
  TestBed.configureTestingModule({
    deferBlockBehavior: DeferBlockBehavior.Manual,
    providers: [{ provide: BackOffice, useValue: { form } }],
  });
  const authService = TestBed.inject(AuthService);
  authService.setClientId('1001');
  authService.setMenuData({
    menuModuleLayout: [
      {
        moduleCode: 'SUPPORTHDR',
        moduleMenuAccessCodes: ['DOTNETGETCASETOTALS', 'DOTNETGETCASEDETAILS', 'DOTNETCREATECASE'],
      },
    ],
  });
  const fixture = TestBed.createComponent(Support);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  return {
    page,
    fixture,
    // Only changes the array; the page learns of it when something reads the cases again.
    add: () => cases.push({ CaseNumber: 10, Subject: 'Tax', CasePriority: 'High', CaseGUID: 'b' }),
  };
}

it('says that there are no cases where their list is missing', async () => {
  expect((await open(false)).page.textContent).toContain('No cases found.');
});

it('shows nobody the cases of a former user of the same company', async () => {
  const { page, fixture } = await open();
  expect(page.textContent).toContain('Café');
  // From here on each reading fails, so whatever the page still showed of the cases could only be
  // left over from the first user.
  vi.spyOn(TestBed.inject(BackOffice), 'form').mockReturnValue(
    throwError(() => new Error('offline')),
  );
  // The list's question is made of client and user, so another user makes it a new question though
  // the company stays 1001.
  TestBed.inject(AuthService).setExternalLoggedInUser('bob');
  await fixture.whenStable();
  expect(page.textContent).not.toContain('Café');
});

it('counts a case that was opened beside the page', async () => {
  const { page, fixture, add } = await open();
  expect(page.textContent).toContain('New: 1');
  add();
  TestBed.inject(SupportTicketsService).loadAgain();
  await fixture.whenStable();
  expect(page.textContent).toContain('New: 2');
});

it('keeps the newest first among cases of one status', async () => {
  const { page, fixture, add } = await open();
  add();
  TestBed.inject(SupportTicketsService).loadAgain();
  await fixture.whenStable();
  const headings = [...page.querySelectorAll<HTMLElement>('th button')];
  // Both cases are "New", so sorting by status leaves a tie that the order of the rows has to
  // settle: 10 before 9.
  headings.find(({ textContent }) => textContent.trim() === 'Status')!.click();
  await fixture.whenStable();
  expect(page.textContent.indexOf('Tax')).toBeLessThan(page.textContent.indexOf('Café'));
});

it('shows a new case, whatever the list was searched for', async () => {
  const { page, fixture, add } = await open();
  const priority = page.querySelector('select')!;
  priority.value = 'Critical';
  priority.dispatchEvent(new Event('change'));
  await fixture.whenStable();
  expect(page.textContent).toContain('No cases found.');

  const supportCase = TestBed.inject(SupportCase);
  // Stands in for the dialog: it adds the case, has the list read again and resolves to a truthy
  // number, on which the page resets its list.
  vi.spyOn(supportCase, 'open').mockImplementation(async () => {
    add();
    TestBed.inject(SupportTicketsService).loadAgain();
    return '10';
  });
  page.querySelector<HTMLElement>('app-page-heading button')!.click();
  await vi.waitUntil(() => page.textContent.includes('Tax'));
  expect(priority.value).toBe('All');
  expect(page.textContent.indexOf('Tax')).toBeLessThan(page.textContent.indexOf('Café'));
});
