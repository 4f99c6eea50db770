import assert from 'node:assert/strict';
import { beforeEach, test } from 'node:test';
import { utils, write } from '@e965/xlsx';
import type { EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import { operations } from '../areas.ts';
import { asking, type Reply } from '../asking.ts';
import { cents } from '../ledger/money.ts';
import { sampleWorld } from '../sample/sample-world.ts';
import type { Session, World } from '../world.ts';
import { readFile } from './file-reader.ts';
import { importLayouts } from './layouts.ts';
import { sampleFile } from './sample-files.ts';

let world: World;
let session: Session;

function signIn(user: string) {
  const account = world.account(user)!;
  session = world.openSession(account, account.clientIds[0]);
  return world.client(account.clientIds[0]);
}

beforeEach(() => {
  world = sampleWorld({ today: new Date(2026, 5, 15) });
});

const ask = (key: EndpointKey, fields: object = {}) => asking(world, session)(key, fields);

/** Names the import to the steps that follow. */
function nameOf({ timeSheetImportStatus: [{ batchNumber, totalPayAmount }] }: Reply) {
  return { batchNumber, totalPayAmount };
}

test('finds everything that a file can have wrong, takes corrections and fills the timesheets', async () => {
  const client = signIn('clara.client');
  const [layout] = importLayouts(world, client);
  const file = await sampleFile(world, client, layout, true).text();
  // Somebody is paid at another rate than usual, and half a cent.
  const importFile = file.replace(/,REG,[\d.]+,[\d.]+,/, ',REG,32.55,18.50,');
  const found = await ask('clientPayrollGetTimesheetImport', {
    importFileLayout: layout.code,
    importFile,
  });
  const kinds = (lines: Record<string, string>[], field: string) =>
    [...new Set(lines.map((line) => line[field]))].sort().join();
  assert.equal(
    kinds(found.jobCostErrors, 'errorType'),
    'DEPARTMENT,DIVISION,JOB CODE,LOCATION,PAY CODE,PROJECT,PROJECT PHASE,SHIFT',
  );
  assert.equal(
    kinds(found.employeeErrors, 'errorMessage'),
    [
      'Clock # Not Found,Date Required,Department Required,Division Required,Invalid Date',
      'Invalid Hours Paid,Invalid Hours Worked,Invalid Rate,Pay Code Missing',
    ].join(),
  );

  const [department] = found.jobCostErrors.filter(
    ({ errorType }: { errorType: string }) => errorType === 'DEPARTMENT',
  );
  const [clock] = found.employeeErrors;
  const [person] = found.employeesNotImportedReport;
  const code = { ...department, newValue: 'BAKE' };
  const corrected = await ask('clientPayrollTimesheetImportErrorFix', {
    ...nameOf(found),
    jobCostErrors: [code],
    employeeErrors: [{ ...clock, newValue: person.employeeId }],
    jobCostTranslatedCodes: [code],
  });
  // The translation corrects the second line with that department, and the clock number its second line.
  const left = (reply: typeof found) => reply.timeSheetImportStatus[0].errorCount;
  assert.equal(left(found) - left(corrected), 4);

  const { timeSheetImportReview, employeeErrors } = await ask(
    'clientPayrollTimesheetImportReview',
    nameOf(corrected),
  );
  assert.equal(employeeErrors.length, found.employeeErrors.length - 2);
  const { recordUpdateStatus } = await ask('clientPayrollTimesheetImportSubmit', nameOf(corrected));
  assert.match(recordUpdateStatus.join(), /added to employee profile successfully/);
  const [line] = timeSheetImportReview;
  const { batchEmployeesTimeSheet } = await ask('clientPayrollGetEmployeesSelectedBatch', {
    batchNumber: line.batchNumber,
    breakTypeValueCode: 'SUBMITALL',
  });
  const row = batchEmployeesTimeSheet.find(
    ({ employeeId }: { employeeId: string }) => employeeId === line.employee,
  );
  const [entry] = row.detailTimeSheetEntry;
  assert.deepEqual([entry.hoursOrAmount, entry.effectivePayRate], ['32.55', '18.5000']);
  assert.equal(line.payAmount, '602.18');

  for (const step of [
    'clientPayrollTimesheetImportReview',
    'clientPayrollTimesheetImportSubmit',
  ] as const) {
    assert.match((await ask(step, nameOf(corrected))).errorMessage[0], /already sent/);
  }
});

test('sends hours only as they were reviewed, and warns before they replace others', async () => {
  const client = signIn('clara.client');
  const [layout] = importLayouts(world, client);
  const [titles, ...lines] = (await sampleFile(world, client, layout, false).text()).split('\r\n');
  const importFileLayout = layout.code;
  const begin = async (hours: string) => {
    const file = lines.map((line) => line.replace(/,REG,[\d.]+,/, `,REG,${hours},`));
    const importFile = [titles, ...file].join('\r\n');
    return ask('clientPayrollGetTimesheetImport', { importFileLayout, importFile });
  };
  const review = async (found: object) => {
    const { timeSheetImportReview } = await ask(
      'clientPayrollTimesheetImportReview',
      nameOf(found),
    );
    return timeSheetImportReview;
  };
  const submit = (found: object) => ask('clientPayrollTimesheetImportSubmit', nameOf(found));
  const warning = async () => {
    const reply = await ask('clientPayrollTSImportPreCheckWarning', { importFileLayout });
    return reply.timeSheetPrecheckWarning[0].precheckWarning;
  };

  const replaced = await begin('11');
  await review(replaced);
  const found = await begin('"38,5"');
  assert.equal(found.timeSheetImportStatus[0].recordCount, 0);
  assert.match((await submit(replaced)).errorMessage[0], /another import/);

  const current = await begin('22');
  const [{ batchNumber }, ...others] = await review(current);
  await ask('clientPayrollGetTimeSheetSubmitBatch', { batchNumber, breakTypeValueCode: 'W02' });
  assert.match((await submit(current)).errorMessage[0], /have changed/);
  const left = await review(current);
  assert.ok(left.length < others.length);
  // What is too late goes into no other payroll of these days.
  assert.deepEqual(
    new Set(left.map((line: typeof left) => line.batchNumber)),
    new Set([batchNumber, others.at(-1).batchNumber]),
  );
  // Somebody has typed hours into the first payroll.
  const total = '\\(hours [\\d,.]+, other amounts [\\d,.]+\\)';
  const [told] = (await warning()).match(new RegExp(`into batch ${batchNumber} ${total}`))!;
  assert.ok((await submit(current)).recordUpdateStatus);
  const second = others.at(-1).batchNumber;
  const later = await warning();
  assert.match(later, new RegExp(`into batch ${batchNumber} ${total}, ${second} ${total}\\.`));
  assert.ok(!later.includes(told), 'who has agreed to it is asked again');

  // Nor once the payroll was paid.
  const all = { batchNumber, breakTypeValueCode: 'SUBMITALL' };
  await ask('clientPayrollGetTimeSheetSubmitBatch', all);
  world.moveClock(2);
  const { pendingApprovalBatch } = await ask('clientGetPayrollApprovalBatch', { batchNumber });
  const [{ recordChecksum }] = pendingApprovalBatch;
  const decision = { batchNumber, recordChecksum, approvePayroll: true };
  assert.ok((await ask('clientUpdPayrollApprovalBatch', decision)).recordUpdateStatus);
  const late = await begin('33');
  assert.equal(late.timeSheetImportStatus[0].batchNumber, second);
  assert.equal(late.employeeErrors[0].errorMessage, 'Timesheet Submitted');
});

test('names whose hours somebody has entered since the import began, before it replaces them', async () => {
  const client = signIn('clara.client');
  const [layout] = importLayouts(world, client);
  const importFile = await sampleFile(world, client, layout, false).text();
  const importFileLayout = layout.code;
  const found = await ask('clientPayrollGetTimesheetImport', { importFileLayout, importFile });
  const clara = session;
  signIn('mona.many');
  const [titles, first] = importFile.split('\r\n');
  await ask('clientPayrollTimesheetImport', {
    importFileLayout,
    importFile: [titles, first.replace(/,REG,[\d.]+,/, ',REG,12,')].join('\r\n'),
  });
  session = clara;
  const { timeSheetImportReview } = await ask('clientPayrollTimesheetImportReview', nameOf(found));
  const submit = () => ask('clientPayrollTimesheetImportSubmit', nameOf(found));
  const [{ employeeName }] = timeSheetImportReview;
  const [refusal] = (await submit()).errorMessage;
  assert.ok(refusal.includes(`entered hours or amounts for ${employeeName}. If`), refusal);
  assert.ok((await submit()).recordUpdateStatus);
});

test('pays hours as they are shown, and none for a line that has none', async () => {
  const client = signIn('clara.client');
  const layout = importLayouts(world, client).find(({ code }) => code === 'CLOCK')!;
  const [titles, ...lines] = (await sampleFile(world, client, layout, false).text()).split('\r\n');
  const [third, empty] = ['7.3333', ''].map((hours, index) =>
    lines[index].split('\t').with(2, hours),
  );
  const found = await ask('clientPayrollGetTimesheetImport', {
    importFileLayout: layout.code,
    importFile: [titles, third.join('\t'), empty.join('\t')].join('\r\n'),
  });
  assert.deepEqual(
    found.employeeErrors.map(({ errorMessage }: { errorMessage: string }) => errorMessage),
    ['Invalid Hours Paid'],
  );
  const { timeSheetImportReview } = await ask('clientPayrollTimesheetImportReview', nameOf(found));
  const [{ hoursUnits, payRate, payAmount }] = timeSheetImportReview;
  assert.equal(payAmount, cents(hoursUnits * payRate).toFixed(2));

  // The answer to a correction may get lost: the import still goes by its former name.
  const [line] = found.employeeErrors;
  const corrections = { ...nameOf(found), employeeErrors: [{ ...line, newValue: '8' }] };
  await ask('clientPayrollTimesheetImportErrorFix', corrections);
  const again = await ask('clientPayrollTimesheetImportErrorFix', corrections);
  assert.equal(again.timeSheetImportStatus[0].recordCount, 2);
});

test('pays hours without a clock number to whoever was chosen for their line', async () => {
  const client = signIn('clara.client');
  const [layout] = importLayouts(world, client);
  const [titles, ...lines] = (await sampleFile(world, client, layout, false).text()).split('\r\n');
  const unnamed = lines.slice(0, 2).map((line) => line.replace(/^\d+/, ''));
  const found = await ask('clientPayrollGetTimesheetImport', {
    importFileLayout: layout.code,
    importFile: [titles, ...unnamed].join('\r\n'),
  });
  const [first, second] = found.employeeErrors;
  const [{ employeeId }] = found.employeesNotImportedReport;
  const corrected = await ask('clientPayrollTimesheetImportErrorFix', {
    ...nameOf(found),
    employeeErrors: [{ ...first, newValue: employeeId }],
  });
  assert.deepEqual(corrected.employeeErrors, [second]);
  const { timeSheetImportReview } = await ask(
    'clientPayrollTimesheetImportReview',
    nameOf(corrected),
  );
  assert.deepEqual(
    timeSheetImportReview.map(({ employee }: Reply) => employee),
    [employeeId],
  );
});

test('offers a file without exceptions for every layout', async () => {
  const client = signIn('clara.client');
  for (const layout of importLayouts(world, client)) {
    const { timeSheetExceptionsReport, timeSheetImportStatus } = await ask(
      'clientPayrollGetTimesheetImport',
      {
        importFileLayout: layout.code,
        importFile: await sampleFile(world, client, layout, false).text(),
      },
    );
    assert.deepEqual(timeSheetExceptionsReport, []);
    assert.ok(timeSheetImportStatus[0].recordCount > 50);
  }
});

test('keeps the hours of an earlier file when the user wants that, and names whose they are', async () => {
  const client = signIn('clara.client');
  const [layout] = importLayouts(world, client);
  const [titles, first, second] = (await sampleFile(world, client, layout, false).text()).split(
    '\r\n',
  );
  const hours = layout.columns.findIndex(({ field }) => field === 'HOURSPOS');
  const send = (lines: string[], amount: string, answer: object = {}) =>
    ask('clientPayrollTimesheetImport', {
      importFileLayout: layout.code,
      importFile: [titles, ...lines.map((line) => line.split(',').with(hours, amount).join())].join(
        '\r\n',
      ),
      ...answer,
    });
  const imported = await send([first], '12');
  const { batchNumber } = imported.timeSheetUpdateStatus[0];
  assert.ok((await send([first, second], '34')).timeSheetUpdateStatus[0].prevFile);
  const no = { responseReload: true, reloadFile: false };
  const kept = await send([first, second], '34', no);
  assert.equal(kept.timeSheetExceptionsReport.length, 1);
  const { employeeId } = kept.timeSheetExceptionsReport[0];
  const storedHours = async () => {
    const { batchEmployeesTimeSheet } = await ask('clientPayrollGetEmployeesSelectedBatch', {
      batchNumber,
      breakTypeValueCode: 'SUBMITALL',
    });
    const row = batchEmployeesTimeSheet.find((row: typeof kept) => row.employeeId === employeeId);
    return row.detailTimeSheetEntry[0].hoursOrAmount;
  };
  assert.equal(await storedHours(), '12.00');
  assert.equal((await send([first, second], '56', no)).timeSheetExceptionsReport.length, 2);
  await send([first], '56', { ...no, reloadFile: true });
  assert.equal(await storedHours(), '56.00');
});

test('brings the hours of the time vendor into one payroll', async () => {
  signIn('tina.timeclock');
  const { openTimesheetBatches } = await ask('clientPayrollGetOpenBatches');
  const [{ batchNumber, payGroupCode }] = openTimesheetBatches;
  // The one call of them that has no envelope.
  const body = JSON.stringify({
    sessionToken: session.token,
    batchNumber,
    payGroup: [payGroupCode],
  });
  const request = new Request('http://back-office', { method: 'POST', body });
  const reply = await operations.timeAttendanceGetPayrollData!(request, world);
  const found = (await reply.json()).JSONOUT.responseBody;
  assert.equal(nameOf(found).batchNumber, batchNumber);
  await ask('clientPayrollTimesheetImportReview', nameOf(found));
  await ask('clientPayrollTimesheetImportSubmit', nameOf(found));
  const after = await ask('clientPayrollGetOpenBatches');
  assert.ok(after.openTimesheetBatches[0].vendorImportedFlag);
});

test('reads days and hours of a workbook however its cells show them, and codes as they do', () => {
  const n = (v: number, z: string) => ({ t: 'n', v, z });
  const day = (z: string) => n(46453, z);
  const rows = [
    ['Short', 'Long', 'Hours', 'Pay', 'Clock No.'],
    [day('m/d/yy'), day('d mmmm yyyy'), n(7.75, '0.0'), n(1250.5, '$#,##0.00'), n(12, '00000')],
  ];
  const sheet = { SheetNames: ['Hours'], Sheets: { Hours: utils.aoa_to_sheet(rows) } };
  for (const bookType of ['xlsx', 'biff8', 'xlml'] as const) {
    const file = Buffer.from(write(sheet, { type: 'buffer', bookType }) as Uint8Array);
    const { content } = readFile(file.toString('base64'));
    assert.equal(content, '03/07/2027,03/07/2027,7.75,1250.5,00012↵\r\n', bookType);
  }
});

test('reads every kind of file', () => {
  const rows = [
    ['Clock No.', 'Name'],
    ['00012', 'Zoë'],
  ];
  const text = rows.map((row) => row.join(',')).join('\r\n');
  const sheet = { SheetNames: ['Hours'], Sheets: { Hours: utils.aoa_to_sheet(rows) } };
  const files: Record<string, Buffer> = {
    'text in bytes': Buffer.from(text, 'latin1'),
    'text in UTF-8': Buffer.from(text),
    ...Object.fromEntries(
      (['xlsx', 'biff8', 'xlml'] as const).map((bookType) => [
        bookType,
        Buffer.from(write(sheet, { type: 'buffer', bookType }) as Uint8Array),
      ]),
    ),
  };
  for (const [kind, file] of Object.entries(files)) {
    const { header, content } = readFile(file.toString('base64'));
    assert.equal(`${header}${content}`, 'Clock No.,Name↵\r\n00012,Zoë↵\r\n', kind);
  }
});
