/*
 * Renders the job history with a stubbed service, clicks the buttons of its one job and compares
 * the text of the grid nested below it. The cases open pay, open status, switch from status to
 * pay, and close pay with a second click. The job has no `statusHistory`, so the status case
 * expects the message for an empty list.
 */
import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { TranslateService } from '@ngx-translate/core';
import { of } from 'rxjs';
import employee from '../../../../texts/employee/en.json';
import { provideEnglishTexts } from '../../../core/i18n/test-texts';
import { WORDS } from '../../../core/ui/words';
import { EmployeeHistory } from './employee-history';
import { ProfileEmployeeHistoryService, type Job } from './profile-employee-history-service';

/**
 * "4.55" is expected back as 4.55%, and "0.005" as $0.0050: two decimals would lose digits of both
 * it and the rate.
 */
const job: Job = {
  date: '02/01/2024',
  jobTitle: 'Baker',
  jobCode: 'BAKER',
  compensationHistory: [
    {
      compEffectiveDate: '03/01/2025',
      payRate: 17.3456,
      payPeriod: 'H',
      standardHours: 40,
      changePercent: '4.55',
      changeAmount: '0.005',
    },
  ],
};

it.each([
  ['Pay', 'Mar 01, 2025 $17.3456 H 40.00 4.55% $0.0050'],
  ['Status', 'Your status has not changed in this job.'],
  ['Status, Pay', 'Mar 01, 2025 $17.3456 H 40.00 4.55% $0.0050'],
  ['Pay, Pay', ''],
])('after %s, a job shows "%s"', async (clicks, expected) => {
  const service = {
    getProfileEmployeeHistory: () =>
      of({ JSONOUT: { responseBody: { employeeWorkHistory: [job] } } }),
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideRouter([]),
      provideEnglishTexts(),
      { provide: WORDS, useValue: () => ({}) },
      { provide: ProfileEmployeeHistoryService, useValue: service },
    ],
  });
  // The `true` merges these texts into those set already instead of replacing them.
  TestBed.inject(TranslateService).setTranslation('en', employee, true);
  const fixture = TestBed.createComponent(EmployeeHistory);
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  const buttons = [...page.querySelectorAll('button')];
  for (const name of clicks.split(', ')) {
    buttons.find(({ textContent }) => textContent.trim().startsWith(name))!.click();
    // The view must settle before the next click, which acts on what the last one left open.
    await fixture.whenStable();
  }
  // The doubled selector takes the cells of the inner grid alone; a closed job has none, which
  // joins to "".
  const cells = page.querySelectorAll('app-data-grid app-data-grid tbody td');
  expect([...cells].map(({ textContent }) => textContent.trim()).join(' ')).toBe(expected);
});
