/*
 * Runs the employee search page with the real ClientEmployeeService and faked HTTP, to pin down
 * what outlives a visit and what sends a new request. A test opens the page, which sends the
 * search, then flushes a reply and reads the drawn rows. The service lives as long as the TestBed,
 * so the list, sorting and filters of one visit are still there when the page is destroyed and
 * opened again. Several tests change the service's signals directly instead of clicking, because
 * the page draws from them.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { ComponentFixture, TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { AuthService } from '../../core/session/auth-service';
import { SvSessionService } from '../../core/session/sv-session-service';
import { ClientEmployeeService } from '../client-employee-service';
import { EmployeeSearch } from './employee-search';

/**
 * E1 occurs in two companies, so a row is identified by employee and company together. The order
 * fits neither sorting: by name or by title the rows would move, which lets a test tell the order
 * of the reply from a sorted one.
 */
const found = [
  { employeeId: 'E1', clientId: '1', lastName: 'de Vries', firstName: 'Jo', titleDescription: 'B' },
  { employeeId: 'E1', clientId: '2', lastName: 'Diaz', firstName: 'Al', titleDescription: 'A' },
  { employeeId: 'E2', clientId: '1', lastName: 'Diaz', firstName: 'Abe', titleDescription: 'A' },
].map((row) => ({ ...row, statusCode: 'A' }));

describe('the employee search', () => {
  beforeEach(() => {
    // Like a phone, which draws all rows of a page.
    vi.stubGlobal('matchMedia', () => ({
      matches: false,
      addListener: vi.fn(),
      removeListener: vi.fn(),
    }));
    TestBed.configureTestingModule({
      providers: [provideRouter([]), provideHttpClient(), provideHttpClientTesting()],
    });
    // The company must be set before a test creates the page, which reads the session while it is
    // being built.
    TestBed.inject(AuthService).setClientId('1');
  });
  afterEach(() => vi.unstubAllGlobals());

  // The first change detection sends the search. Nothing waits for the reply here, so a test can
  // flush one or check that no request went out.
  async function open() {
    const fixture = TestBed.createComponent(EmployeeSearch);
    fixture.detectChanges();
    return fixture;
  }
  // Matching any request makes expectOne fail both when nothing was sent and when two requests are
  // open. The wait afterwards lets the reply reach the service and the rows.
  async function answer(fixture: ComponentFixture<unknown>, responseBody: object) {
    TestBed.inject(HttpTestingController)
      .expectOne(() => true)
      .flush({ JSONOUT: { responseBody } });
    await fixture.whenStable();
  }
  // Reads the title attribute, since the visible text has another case and may carry numbers after
  // the name.
  const names = ({ nativeElement }: ComponentFixture<unknown>) =>
    [...(nativeElement as HTMLElement).querySelectorAll('tbody .btn-link')].map((name) =>
      name.getAttribute('title'),
    );

  it('keeps the order of the reply until the user sorts, and filters and order for the next visit', async () => {
    const employees = TestBed.inject(ClientEmployeeService);
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    expect(names(fixture)).toEqual(['de Vries, Jo', 'Diaz, Al', 'Diaz, Abe']);
    // The filter leaves the two people named Diaz. Both have the title A, so the name decides
    // between them and Abe comes before Al, the reverse of the reply.
    employees.sortEmployees('Title');
    employees.filters.set({ fullName: 'diaz' });
    await fixture.whenStable();
    expect(names(fixture)).toEqual(['Diaz, Abe', 'Diaz, Al']);
    fixture.destroy();

    const next = await open();
    await next.whenStable();
    expect(names(next)).toEqual(['Diaz, Abe', 'Diaz, Al']);
    // Fails if the second visit had sent a search, so the rows above must come from the kept list.
    TestBed.inject(HttpTestingController).verify();
    // The expected order puts de Vries last, as a comparison by character code does: a capital D
    // comes before a small d.
    employees.sortEmployees('Name');
    employees.filters.set({});
    await next.whenStable();
    expect(names(next)).toEqual(['Diaz, Abe', 'Diaz, Al', 'de Vries, Jo']);
  });

  it('shows names and actions on a phone, and what the user chooses', async () => {
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    const page: HTMLElement = fixture.nativeElement;
    // Reads the captions from the cells of the first row. The empty one belongs to the actions
    // column, which has no caption.
    const captions = () =>
      [...page.querySelector('tbody tr')!.children].map((cell) =>
        cell.getAttribute('data-caption'),
      );
    expect(captions()).toEqual(['Employee Name', '']);
    const title = [...page.querySelectorAll('label')].find((label) =>
      label.textContent.includes('Title'),
    );
    // With matchMedia answering false there is no room for the title, so its cell can appear only
    // because the user's choice outweighs the width.
    title!.click();
    await fixture.whenStable();
    expect(captions()).toEqual(['Employee Name', 'Title', '']);
  });

  it('tells people of one name apart by their numbers, and by the company where these are alike', async () => {
    const fixture = await open();
    // Three people named Jo Lee: E1 in company 1, E7 in company 1 and E1 in company 2. E7 is
    // unique by number, the two E1 need the company as well, and Abe Diaz needs neither.
    const jo = { ...found[0], firstName: 'Jo', lastName: 'Lee' };
    const employeesList = [jo, { ...jo, employeeId: 'E7' }, { ...jo, clientId: '2' }, found[2]];
    await answer(fixture, { employeesList });
    const page: HTMLElement = fixture.nativeElement;
    const shown = (selector: string, text: (element: Element) => string | null) =>
      [...page.querySelectorAll(selector)].map(text);
    const numbers = ['(E1) (1)', '(E7)', '(E1) (2)'];
    expect(shown('tbody .btn-link', ({ textContent }) => textContent!.trim())).toEqual([
      ...numbers.map((number) => `lee, jo ${number}`),
      'diaz, abe',
    ]);
    expect(shown('tbody [ngbDropdownToggle]', ({ ariaLabel }) => ariaLabel)).toEqual([
      ...numbers.map((number) => `Actions for Jo Lee ${number}`),
      'Actions for Abe Diaz',
    ]);
  });

  it('names the status that hides whom the user looks for', async () => {
    const employees = TestBed.inject(ClientEmployeeService);
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    employees.filters.set({ fullName: 'Bose, Ben' });
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain(
      'Only employees with the status Active were searched.',
    );
    // The list stays set, so the changed status sends no request here and just rewrites the text
    // for the empty list.
    employees.selectedEmployeeStatus.set({ statusCode: 'ALL', statusDescription: 'All' });
    await fixture.whenStable();
    expect(fixture.nativeElement.textContent).toContain('No results found');
    expect(fixture.nativeElement.textContent).not.toContain('Only employees');
  });

  it('asks again after a refusal, by the same choice or at the next visit', async () => {
    const refusal = { errorMessage: ['The list is being made.'] };
    const fixture = await open();
    const availableEmployeeStatus = [{ statusCode: 'L', statusDescription: 'On Leave' }];
    await answer(fixture, { employeesList: found, availableEmployeeStatus });
    // The second round picks the same item, so the search parameters do not change and the request
    // comes from the explicit reload.
    for (let tries = 0; tries < 2; tries++) {
      fixture.nativeElement.querySelector('.dropdown-item').click();
      fixture.detectChanges();
      await answer(fixture, refusal);
      expect(fixture.nativeElement.textContent).toContain('The list is being made.');
    }
    fixture.destroy();
    // A refusal leaves no list behind, so the next visit has to ask again.
    const next = await open();
    await answer(next, { employeesList: found });
    expect(names(next)).toHaveLength(3);
  });

  it('begins anew once an approval has changed employees', async () => {
    const employees = TestBed.inject(ClientEmployeeService);
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    employees.sortEmployees('Title');
    employees.selectedEmployeeStatus.set({ statusCode: 'L', statusDescription: 'On Leave' });
    fixture.destroy();
    // Sent while no search page exists, so it is the service that has to hear it and drop the
    // list, the sorting and the status.
    TestBed.inject(SvSessionService).employeesChanged.next();
    const next = await open();
    // A kept list would send nothing, so finding a request proves that it was dropped. The status
    // is back to A although L was chosen before.
    const { request } = TestBed.inject(HttpTestingController).expectOne(() => true);
    expect(request.body.JSONIN).toMatchObject({ filterEmployeeStatus: 'A' });
    expect((next.nativeElement as HTMLElement).textContent).toContain('Sorted By: Name');
  });

  it('renews or removes the employee of that company only', async () => {
    const employees = TestBed.inject(ClientEmployeeService);
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    // The promise is awaited after the flush; awaiting it here would block, as it waits for that
    // reply. The row comes back with the status TM and leaves the list, while E1 of company 1
    // stays.
    const changed = employees.refreshEmployee(found[1]);
    // Some ids come as numbers.
    await answer(fixture, { employeesList: [{ ...found[1], clientId: 2, statusCode: 'TM' }] });
    await changed;
    await fixture.whenStable();
    expect(names(fixture)).toEqual(['de Vries, Jo', 'Diaz, Abe']);
  });

  it('finds everybody though an employee is renewed while the search runs', async () => {
    const employees = TestBed.inject(ClientEmployeeService);
    const fixture = await open();
    await answer(fixture, { employeesList: found });
    const changed = employees.refreshEmployee(found[1]);
    // Clearing the list starts a full search while the renewal is still open.
    employees.employeesList.set(undefined);
    fixture.detectChanges();
    // Requests are matched in the order they were sent, so the renewal comes first.
    const [renewal, search] = TestBed.inject(HttpTestingController).match(() => true);
    renewal.flush({ JSONOUT: { responseBody: { employeesList: [found[1]] } } });
    await changed;
    fixture.detectChanges();
    // If the renewal stored its single row as the list, the page would see a list, stop asking and
    // show one employee instead of the search result.
    expect(search.cancelled).toBe(false);
  });
});
