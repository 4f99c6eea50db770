/*
 * Renders the page for ancillary plans and answers its request by hand, once with each sort of
 * reply and once late. `open` gets the page as far as the pending request; each test then decides
 * what comes back and when.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { endpointUrl } from '../../core/settings';
import { BenefitPlans } from './benefit-plans';
import { ClientBenefitsPlanService } from './client-benefits-plan-service';

/**
 * The description serves as the id too, so it has to differ between the plans of one row.
 */
const plan = (planType: string, planDescription: string) => ({
  planId: planDescription,
  planType,
  planDescription,
  employeesEnrolled: 1,
});
const nothing = 'No records to display for this plan type.';

// In the row with three plans, 100 characters stay whole and 101 are cut to 100 with dots. The
// plan between them has no description, hence the two bars in a row, and its null kind is taken
// for the one asked for.
it.each([
  ['a refusal', { errorMessage: ['Not today.'] }, 'Not today.'],
  ['an information', { responseInfo: 'Come back in May.' }, nothing],
  ['no list', {}, nothing],
  ['plans of another kind', { BenefitPlans: [plan('MEDICAL', 'Doctor')] }, nothing],
  [
    'plans, one of them nearly empty',
    {
      BenefitPlans: [
        plan('ANCILLARY', 'x'.repeat(100)),
        { planId: 'DEN', planType: null },
        plan('ANCILLARY', 'y'.repeat(101)),
      ],
    },
    `${'x'.repeat(100)}||${'y'.repeat(100)}...`,
  ],
  ['a failure', undefined, 'Something went wrong. Please try again after some time.'],
])('shows what came of %s', async (_, responseBody, expected) => {
  const { fixture, request } = open();
  expect(request.request.body.JSONIN.filterPlanType).toBe('ANCILLARY');
  if (responseBody) request.flush({ JSONOUT: { responseBody } });
  else request.flush(null, { status: 500, statusText: 'Failed' });
  await fixture.whenStable();
  const page = fixture.nativeElement as HTMLElement;
  // Plans, messages and the empty notice are gathered with one selector, so a row also fails if
  // two of them show up together.
  const shown = [
    ...page.querySelectorAll('app-plan-card p, app-alert-box .text, app-nothing-here p'),
  ];
  expect(shown.map((element) => element.textContent).join('|')).toBe(expected);
});

it('lets the tabs rest while the plans take long', async () => {
  // Has to come before open(), where the page starts its timer of 100 ms; a timer set earlier
  // would run on the real clock.
  vi.useFakeTimers();
  const { request } = open();
  const { isBenefitsDataLoading } = TestBed.inject(ClientBenefitsPlanService);
  // One millisecond short of the delay the tabs must still be usable.
  vi.advanceTimersByTime(99);
  expect(isBenefitsDataLoading()).toBe(false);
  vi.advanceTimersByTime(1);
  expect(isBenefitsDataLoading()).toBe(true);
  request.flush({ JSONOUT: { responseBody: {} } });
  // The real clock returns so that the page can work off the reply while waitFor looks again and
  // again.
  vi.useRealTimers();
  await vi.waitFor(() => expect(isBenefitsDataLoading()).toBe(false));
});

function open() {
  TestBed.configureTestingModule({
    providers: [provideHttpClient(), provideHttpClientTesting(), provideRouter([])],
  });
  const fixture = TestBed.createComponent(BenefitPlans);
  fixture.componentRef.setInput('planType', 'ANCILLARY');
  // Renders the page and lets its effects run; the required `planType` must be set by then.
  TestBed.tick();
  const request = TestBed.inject(HttpTestingController).expectOne(
    endpointUrl('clientGetAciveBenefits'),
  );
  return { fixture, request };
}
