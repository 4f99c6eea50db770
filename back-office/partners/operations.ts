import { plain, type Area } from '../operation.ts';

export const partners: Area = {
  rights: { client: { PAYROLLHDR: { TAVENDORSSOSUB: [] } }, employee: { TAVENDORSSOSUB: [] } },
  operations: [
    {
      /** Answered by the vendor's address as it is. */
      a1timeAttendanceSSO: plain(
        ({ origin }) => new Response(`${origin}/partner/time-and-attendance`),
      ),

      employeeAoDSSO: plain(({ origin }) => ({
        d: JSON.stringify({
          IsSuccessful: true,
          RedirectUrl: `${origin}/partner/time-and-attendance`,
        }),
      })),
    },
  ],
};
