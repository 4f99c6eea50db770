import { plain, type Area } from '../operation.ts';

export const partners: Area = {
  rights: {
    client: {
      GENERAL: { STRATUSTIMESUB: [], SERVICESSOSUB: [], VUMSSOCSWTIMECAPTURE: [] },
      PAYROLLHDR: { TAVENDORSSOSUB: [] },
    },
    employee: { TAVENDORSSOSUB: [], AODSSOSUB: [], AODSSOSUBV3: [] },
  },
  operations: [
    {
      /** Answered by the vendor's address as it is. */
      a1timeAttendanceSSO: plain(
        ({ origin }) => new Response(`${origin}/partner/time-and-attendance`),
      ),

      /** This vendor knows none of the sample employees. */
      employeeAoDSSO: plain(({ origin }) => ({
        d: JSON.stringify({
          IsSuccessful: false,
          RedirectUrl: `${origin}/partner/time-and-attendance?errorCode=E42`,
        }),
      })),
    },
  ],
};
