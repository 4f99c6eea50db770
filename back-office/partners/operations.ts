import { plain, type Operations } from '../operation.ts';

export const partnerOperations: Operations = {
  /** Answered by the vendor's address as it is. */
  a1timeAttendanceSSO: plain(({ origin }) => new Response(`${origin}/partner/time-and-attendance`)),

  employeeAoDSSO: plain(({ origin }) => ({
    d: JSON.stringify({ IsSuccessful: true, RedirectUrl: `${origin}/partner/time-and-attendance` }),
  })),
};
