/*
 * Checks how inSlices divides the employees and how it joins the replies. The requests are
 * answered by hand and out of order, so that the order of the result can't come from the order of
 * the replies.
 */
import { Subject } from 'rxjs';
import type { TimesheetRow } from '../run-state/timesheet';
import { inSlices } from './slices';

const employees = (count: number) =>
  Array.from({ length: count }, (_, index) => ({ employeeName: `E${index + 1}` }) as TimesheetRow);

/**
 * Gives each request a Subject of its own and records the size of its slice, so that a test can
 * answer or fail any of them whenever it likes.
 */
function send(count: number) {
  const requests: { size: number; reply: Subject<unknown> }[] = [];
  const answer = vi.fn();
  inSlices(employees(count), ({ length }) => {
    const reply = new Subject<unknown>();
    requests.push({ size: length, reply });
    return reply;
  }).subscribe(answer);
  const reply = (index: number, responseBody: object) => {
    requests[index].reply.next({ JSONOUT: { responseBody } });
    // forkJoin waits for completion, so the value alone would not be enough.
    requests[index].reply.complete();
  };
  return { requests, answer, reply };
}

it.each([
  [300, [300]],
  [301, [300, 1]],
  [900, [300, 300, 300]],
])('sends %d employees in slices of %j', (count, sizes) => {
  expect(send(count).requests.map(({ size }) => size)).toEqual(sizes);
});

it('waits for all slices, and tells in their order which employees went wrong', () => {
  const { requests, answer, reply } = send(1200);
  reply(3, { responseInfo: 'The batch is being closed.' });
  reply(2, { errorMessage: ['No pay code HOL.'] });
  requests[0].reply.error(new Error('offline'));
  expect(answer).not.toHaveBeenCalled();
  // This slice reports a success, so its "Paid on Friday." isn't listed as an issue. The fourth
  // slice had a message and no success, so its text is.
  reply(1, { recordUpdateStatus: ['Saved.'], responseInfo: 'Paid on Friday.' });
  expect(answer).toHaveBeenCalledExactlyOnceWith({
    errorMessage: [
      expect.stringMatching(/^E1 to E300: There was no answer/),
      'E601 to E900: No pay code HOL.',
      'E901 to E1200: The batch is being closed.',
    ],
    recordUpdateStatus: ['Saved.'],
  });
});
