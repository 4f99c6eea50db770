import { clientEnvelope } from '../client-users.ts';
import { dayText } from '../dates.ts';
import type { Operations } from '../operation.ts';
import { readLines, type SentFile } from './imports.ts';
import {
  batchNumbers,
  check,
  downloads,
  exceptionLine,
  exceptionLines,
  fill,
  isReady,
  nextFile,
  type ReadyLine,
} from './pending-import.ts';

/** An import in one call: what can't be placed is told and left out. */
export const singleImportOperations: Operations = {
  clientPayrollTimesheetImport: clientEnvelope<
    SentFile & {
      /** The user has answered whether to delete the earlier hours … */
      responseReload: boolean;
      /** … with yes. */
      reloadFile: boolean;
    }
  >((call) => {
    const { input, world } = call;
    const lines = check(readLines(input, call), call);
    const ready = lines.filter(isReady);
    const runs = new Set(ready.map(({ place }) => place.run));
    const earlier = [...runs].flatMap((run) => downloads(world).get(run) ?? []);
    const file = nextFile(input.importFileLayout, call);
    const report = lines.flatMap(exceptionLines);
    if (earlier.length && !input.responseReload) {
      const [{ at, file: prevFile }] = earlier;
      const times = { prevDate: dayText(at), prevTime: at.toLocaleTimeString('en-US') };
      const batchNumber = batchNumbers(ready);
      return {
        timeSheetUpdateStatus: [{ batchNumber, currFile: file, prevFile, ...times }],
        timeSheetExceptionsReport: report,
      };
    }

    const isKept = ({ employee, place: { run } }: ReadyLine) =>
      !input.reloadFile && !!downloads(world).get(run)?.employees.has(employee);
    const [kept, taken] = [ready.filter(isKept), ready.filter((line) => !isKept(line))];
    fill(taken, file, call);
    const earlierStatus = { currFile: '', prevFile: '', prevDate: '', prevTime: '' };
    return {
      ...(taken.length > 0 && { recordUpdateStatus: ['The hours were sent to the timesheets.'] }),
      timeSheetUpdateStatus: [{ batchNumber: batchNumbers(taken), ...earlierStatus }],
      timeSheetExceptionsReport: [...report, ...kept.map(keptLine)],
    };
  }),
};

function keptLine(line: ReadyLine) {
  const message = 'Already imported with an earlier file';
  return exceptionLine(line, {
    isClientCode: false,
    type: 'Employee',
    message,
    column: 0,
    value: '',
  });
}
