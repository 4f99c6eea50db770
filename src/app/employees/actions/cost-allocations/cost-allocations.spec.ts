/*
 * Checks the cost allocation dialog from the reply it reads to the request it sends. The first
 * test takes the rendered dialog through a refused submit and a corrected one, then answers with a
 * gateway timeout to see how an unanswered save is settled by reading again. The second compares
 * the whole sent body for a new line and a stored one.
 */
import { provideHttpClient } from '@angular/common/http';
import {
  HttpTestingController,
  provideHttpClientTesting,
  type TestRequest,
} from '@angular/common/http/testing';
import type { FieldTree } from '@angular/forms/signals';
import { TestBed } from '@angular/core/testing';
import { provideRouter } from '@angular/router';
import { DialogHandle } from '../../../core/ui/dialog/dialog';
import { WORDS } from '../../../core/ui/words';
import { expectSent } from '../../change-dialog/test-changes';
import { CostAllocations } from './cost-allocations';

// Only exactly 100 or an empty list is sent. Three times 33.333 gives 99.999, which two decimals
// would show as 100.00%, so the third must stay visible.
it.each([
  { shares: [14, 55, 31], total: '100.00%', isSent: true },
  { shares: [33.33, 33.33, 33.34], total: '100.00%', isSent: true },
  { shares: [33.333, 33.333, 33.333], total: '99.999%', isSent: false },
  { shares: [50, 49.99], total: '99.99%', isSent: false },
  { shares: [], total: '0.00%', isSent: true },
])('after a refused total, sends $shares %: $isSent', async ({ shares, total, isSent }) => {
  TestBed.configureTestingModule({
    providers: [
      provideRouter([]),
      provideHttpClient(),
      provideHttpClientTesting(),
      { provide: DialogHandle, useValue: { titleId: 'title' } },
      { provide: WORDS, useValue: () => ({}) },
    ],
  });
  const http = TestBed.inject(HttpTestingController);
  const fixture = TestBed.createComponent(CostAllocations);
  const clientEmployee = { employeeId: 'E1', clientId: '9', firstName: 'Ann', lastName: 'Lee' };
  fixture.componentRef.setInput('clientEmployee', clientEmployee);
  TestBed.tick();
  // A single stored line of 99% makes the first submit fail before the shares under test are
  // entered.
  const stored = { allocationLineItems: [{ allocationPercentage: 99 }], recordChecksum: 'c' };
  const reply = { employeeCostAllocations: [stored] };
  http.expectOne(() => true).flush({ JSONOUT: { responseBody: reply } });
  await fixture.whenStable();

  const box = fixture.nativeElement as HTMLElement;
  const submit = async () => {
    box.querySelector<HTMLElement>('[type=submit]')!.click();
    await fixture.whenStable();
  };
  await submit();
  http.expectNone(() => true);
  expect(box.querySelector('[role=alert]')?.textContent).toContain('EXACTLY 100%');

  // The form is protected in the component, hence the cast.
  const { form } = fixture.componentInstance as unknown as {
    form: FieldTree<{ lines: object[] }>;
  };
  form.lines().controlValue.set(shares.map((allocationPercentage) => ({ allocationPercentage })));
  await fixture.whenStable();
  expect(box.textContent).toContain(`Total: ${total}`);
  await submit();
  // Unlike expectOne, match returns an empty array when nothing was requested, so sent is
  // undefined for a refused total.
  const [sent] = http.match(() => true);
  expect(!!sent).toBe(isSent);
  expect(!!box.querySelector('[role=alert]')).toBe(!isSent);
  if (!sent) return;

  // Stored all the same: nobody else has changed it.
  sent.flush('', { status: 504, statusText: 'Gateway Timeout' });
  // The second reading may start a while after the timeout, so this polls for it. Requests that
  // match returns are no longer pending, so they are answered in the same pass.
  await vi.waitFor(() => expect(http.match(() => true).map(answerStored)).toHaveLength(1));
  await fixture.whenStable();
  expect(box.querySelector('[role=alert]')?.textContent).toContain('There was no answer');
  expect(box.textContent).not.toContain('Cost Allocation Defaults: ');

  // Differs from the entries in line number, empty job code and checksum. None of these shows in a
  // column, so the dialog must not report a difference.
  function answerStored(reading: TestRequest) {
    const lines = shares.map((allocationPercentage, index) => ({
      lineItemsIndex: `${index + 1}`,
      jobCode: '',
      allocationPercentage,
    }));
    const employeeCostAllocations = [{ allocationLineItems: lines, recordChecksum: 'd' }];
    reading.flush({ JSONOUT: { responseBody: { employeeCostAllocations } } });
  }
});

/**
 * Has an old number and a note that no column shows, to prove that lines are renumbered but
 * otherwise sent unchanged.
 */
const packing = {
  lineItemsIndex: '4',
  locationCode: 'W01',
  locationDescription: 'Dover Site',
  departmentCode: 'PACK',
  departmentDescription: 'Packing',
  allocationPercentage: 33.34,
  note: 'kept by the back office',
};

it('sends cost allocations as a whole, numbered anew', () =>
  expectSent({
    dialog: CostAllocations,
    reply: {
      employeeCostAllocations: [{ allocationLineItems: [packing], recordChecksum: 'c8' }],
    },
    enters: { lines: [{ jobCode: 'BAKER', allocationPercentage: 66.66 }, packing] },
    sends: {
      employeeId: 'E1',
      clientId: '9',
      recordChecksum: 'c8',
      allocationLineItems: [
        { jobCode: 'BAKER', allocationPercentage: 66.66, lineItemsIndex: '1' },
        { ...packing, lineItemsIndex: '2' },
      ],
    },
  }));
