/*
 * Describes the kinds of year-end forms whose copies can be downloaded, as objects that share one
 * shape. A caller asks for the years, then for the holders of a year if the kind has them, and at
 * last for the file. Two builders make these objects: w2 for W-2s written on request and stored
 * for forms that are kept. They bring differently shaped replies into the same form, so a dialog
 * need not know which one it has.
 */
import { inject } from '@angular/core';
import { map, type Observable } from 'rxjs';
import type { EndpointKey } from '../../core/back-office/endpoints';
import type { Sparse } from '../../core/back-office/filled';
import { AuthService } from '../../core/session/auth-service';
import { YearEndEmployeeCopyService, type Year } from '../year-end-employee-copy-service';

/** A kind of form that a company may have copies of. What the back office refuses passes through. */
export interface CopyType {
  typeDescription: string;
  note?: string;
  /**
   * The list may be missing from the reply, and an error message may come along with it, so both
   * have to be expected.
   */
  years: () => Observable<Sparse<{ years: Year[] }>>;
  /** Absent where one form stands for the whole company. */
  holders?: (year: Year) => Observable<Sparse<{ holders: Holder[] }>>;
  /**
   * The ids are those that holders gave. A kind without holders doesn't use them.
   */
  file: (year: Year, ids: readonly string[]) => Observable<Blob>;
  fileName: (year: Year) => string;
}

/** Whose form it is; the id is that of the employee or of the form. */
interface Holder {
  id: string;
  name: string;
}

interface W2Holder {
  eeId: string;
  name: string;
}

interface FormHolder {
  employeeFormId: string;
  employeeName: string;
}

/** Each dialog offers some of them. */
export function copyTypes() {
  const service = inject(YearEndEmployeeCopyService);
  const clientId = inject(AuthService).getClientID() ?? '';

  /** Written when they are asked for. */
  const w2 = (typeDescription: string, w2cFlag: boolean): CopyType => ({
    typeDescription,
    note: 'All employees with a regular W2 are presented under the “W-2” selection while any employees with corrected W-2s are presented under the “W2-C” option. Employees will only appear in one listing.',
    // The reply has the years of both kinds, and the flag picks one. The last letter is cut off
    // for the message: 'W-2Cs' gives 'No W-2C years found. …'.
    years: () =>
      service.getW2Years({ clientId }).pipe(
        map(({ results, ...reply }) => ({
          ...readable(
            reply,
            `No ${typeDescription.slice(0, -1)} years found. Please try again later.`,
          ),
          years: w2cFlag ? results?.w2cYears : results?.w2Years,
        })),
      ),
    // The flag is sent and also decides which of the two lists is read. Without results, holders
    // is undefined and not an empty list.
    holders: (taxYear) =>
      service
        .makeRWSCall<{ results: { w2Lists: W2Holder[]; w2cLists: W2Holder[] } }>(
          { clientId, action: 'getW2EEs', taxYear, w2cFlag },
          'getDynamicW2EmpYears',
        )
        .pipe(
          map(({ results, ...reply }) => ({
            ...readable(reply, 'No data found for the selected year.'),
            holders: (w2cFlag ? results?.w2cLists : results?.w2Lists)?.map(({ eeId, name }) => ({
              id: eeId,
              name,
            })),
          })),
        ),
    file: (taxYear, employeeIds) => service.getW2File({ clientId, taxYear, employeeIds, w2cFlag }),
    fileName: (year) => `${clientId} - ${year} - W2.pdf`,
  });

  /** Stored once they were issued. */
  const stored = (
    typeDescription: string,
    requestType: string,
    yearsKey: EndpointKey,
    holdersKey?: EndpointKey,
  ): CopyType => ({
    typeDescription,
    // The reply already has the wanted shape and is passed on as it is.
    years: () => service.makeRWSCall<{ years: Year[] }>({ clientId }, yearsKey),
    ...(holdersKey && {
      // Spreading an undefined holdersKey adds nothing, so the property is really absent for
      // 1094-Cs, and callers can test for it.
      holders: (formYear) =>
        service
          .makeRWSCall<{ employeeList: FormHolder[] }>({ clientId, formYear }, holdersKey)
          .pipe(
            map(({ employeeList, ...reply }) => ({
              ...reply,
              holders: employeeList?.map(({ employeeFormId, employeeName }) => ({
                id: employeeFormId,
                name: employeeName,
              })),
            })),
          ),
    }),
    // The ids go out as one text with commas: '7' and '9' become '7,9'. Without a holdersKey the
    // field is left out of the request altogether.
    file: (year, ids) =>
      service.makeRWSDownloadFileCall(
        { clientId, year, requestType, ...(holdersKey && { employeeFormIds: ids.join() }) },
        'svYeDownloadCopies',
      ),
    fileName: () => `${clientId} - ${typeDescription} - Employers Copy.pdf`,
  });

  // Building these objects sends nothing; requests begin once their functions are called and the
  // results subscribed to.
  return {
    w2: [w2('W-2s', false), w2('W-2Cs', true)],
    storedW2: [
      stored('W-2s', 'W2', 'svYEW2EmployersCopyGetYears', 'svYEW2EmployersCopyGetEmployeeList'),
    ],
    health: [
      stored(
        '1095-Cs',
        '1095',
        'svYE1095EmployersCopyGetYears',
        'svYE1095EmployersCopyGetEmployeeList',
      ),
      stored('1094-Cs', '1094', 'svYE1094EmployersCopyGetYears'),
    ],
  };
}

/** Where there are no W-2s, the back office may answer with an error of its program. */
function readable<Reply extends object>(reply: Reply, text: string): Reply {
  // The message is typed as unknown because replies need not have one. Only a text that contains
  // 'java.lang.' is replaced, in a copy of the reply; any other message reaches the user
  // unchanged.
  const { errorMessage } = reply as { errorMessage?: unknown };
  const isInternal = typeof errorMessage === 'string' && errorMessage.includes('java.lang.');
  return isInternal ? { ...reply, errorMessage: text } : reply;
}
