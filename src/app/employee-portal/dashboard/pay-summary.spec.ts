import { provideHttpClient } from '@angular/common/http';
import { TestBed } from '@angular/core/testing';
import { of } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { PaySummary } from './pay-summary';

it('shows the pay, whatever else the back office has to say', async () => {
  const responseBody = {
    responseInfo: 'Tax forms come in January.',
    employeeMyPayTotals: [{ employeePayDate: '12/18/2026' }],
  };
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideEnglishTexts(),
      { provide: BackOffice, useValue: { envelope: () => of({ JSONOUT: { responseBody } }) } },
    ],
  });
  const fixture = TestBed.createComponent(PaySummary);
  await fixture.whenStable();
  expect(fixture.nativeElement.textContent).toContain('12/18/2026');
});
