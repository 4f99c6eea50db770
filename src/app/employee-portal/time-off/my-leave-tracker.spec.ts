/*
 * Renders the leave card with a faked summary reply and checks the texts below the bar: a balance
 * of 0 is told as a number, hours that are null as a dash.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { provideEnglishTexts } from '../../core/i18n/test-texts';
import { endpointUrl } from '../../core/settings';
import { MyLeaveTracker } from './my-leave-tracker';

it('tells hours also when they are the number 0, and none with a dash', async () => {
  TestBed.configureTestingModule({
    providers: [
      provideHttpClient(),
      provideHttpClientTesting(),
      provideRouter([]),
      provideEnglishTexts(),
    ],
  });
  const fixture = TestBed.createComponent(MyLeaveTracker);
  fixture.detectChanges();
  const employeePtoSummary = [{ ptoType: 'VAC', maxUseAvailable: 0, hoursTaken: null }];
  TestBed.inject(HttpTestingController)
    .expectOne(endpointUrl('compensationPTOSummary'))
    .flush({ JSONOUT: { responseBody: { employeePtoSummary } } });
  await fixture.whenStable();
  const text = (fixture.nativeElement as HTMLElement).querySelector('section')!.textContent;
  // The s flag lets the dot run over line breaks, from the 0 that is left to the dash for the
  // hours taken.
  expect(text).toMatch(/VAC\s*0\b.*–/s);
});
