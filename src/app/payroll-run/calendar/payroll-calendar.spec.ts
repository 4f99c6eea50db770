import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { of } from 'rxjs';
import { getMMDDYYYY } from '../../core/dates/calendar-day';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { defaultText } from '../../core/messages/display-alert-message-service';
import { AuthService } from '../../core/session/auth-service';
import { endpointUrl } from '../../core/settings';
import { PayrollCalendar } from './payroll-calendar';

it('shows no weeks of the former pay group when the chosen one has none, or fails', async () => {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  vi.spyOn(TestBed.inject(AuthService), 'getToken').mockReturnValue('token');
  const availablePayGroups = ['Weekly', 'Biweekly', 'Monthly'].map((name) => ({
    payGroup: name,
    payGroupDescription: name,
  }));
  vi.spyOn(TestBed.inject(ClientAvailableCodesService), 'getClientPayGroups').mockReturnValue(
    of({ JSONOUT: { responseBody: { availablePayGroups } } }),
  );
  const fixture = TestBed.createComponent(PayrollCalendar);
  const card: HTMLElement = fixture.nativeElement;
  const settle = async () => {
    for (let turn = 0; turn < 3; turn++) {
      fixture.detectChanges();
      await new Promise((done) => setTimeout(done));
    }
  };
  const asked = () => {
    const http = TestBed.inject(HttpTestingController);
    return http.expectOne(endpointUrl('clientPayrollGetCalendarList'));
  };
  const choose = async (payGroup: string) => {
    const choices = [...card.querySelectorAll<HTMLElement>('.dropdown-item')];
    choices.find(({ textContent }) => textContent.trim() === payGroup)!.click();
    await settle();
  };

  await settle();
  const today = getMMDDYYYY(new Date());
  const period = { payPeriodStart: today, payDate: today, callInDate: today };
  const responseInfo = 'Rates change on Monday.';
  asked().flush({ JSONOUT: { responseBody: { payrollSchedule: [period], responseInfo } } });
  await settle();
  const marked = card.querySelector<HTMLElement>('td .today')!;
  expect(marked.title).toBe('Payroll Due');
  expect(marked.textContent).toMatch(/Payroll Due\s*Check Date\s*Today/);

  await choose('Biweekly');
  asked().flush({ JSONOUT: { responseBody: { payrollSchedule: [] } } });
  await settle();
  expect(card.querySelector('table')).toBeNull();
  expect(card.textContent).toContain('No upcoming events on payroll calendar');

  await choose('Monthly');
  asked().flush('', { status: 500, statusText: 'Failed' });
  await settle();
  expect(card.textContent).toContain(defaultText);
});
