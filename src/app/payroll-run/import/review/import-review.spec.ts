import type { Sparse } from '../../../core/back-office/filled';
import type { CorrectedLine, ImportExceptionLine, ImportExceptionsReply } from '../import-replies';
import { changedPeople, ImportReview } from './import-review';

type Reply = Sparse<ImportExceptionsReply>;

const department = (lineNumber: string, importValue = 'BAKERY') =>
  line({ lineNumber, errorType: 'Department', errorMessage: 'Not on file', importValue });
const employee = (lineNumber: string, errorMessage: string, importValue = '') =>
  line({ lineNumber, errorType: 'Employee', errorMessage, importValue });
const clock = (lineNumber: string, clockNumber: string) =>
  employee(lineNumber, 'Clock # Not Found', clockNumber);

function line(fields: Partial<ImportExceptionLine>): ImportExceptionLine {
  return {
    batchNumber: '7',
    employeeId: 'E1',
    employeeName: 'Ann Lee',
    errorMessage: '',
    errorType: '',
    importFieldNumber: '3',
    importLine: 'a,b',
    importValue: '',
    lineNumber: '1',
    payGroup: 'WK',
    payGroupEndDate: '01/07/2027',
    payGroupPayDate: '01/10/2027',
    payGroupStartDate: '01/01/2027',
    priority: '1',
    section: 'S',
    ...fields,
  };
}

function reply(
  jobCostErrors: Sparse<ImportExceptionLine>[],
  employeeErrors: Sparse<ImportExceptionLine>[],
  batchNumber: string | null = '7',
): Reply {
  const status = { importDefinition: 'STD', recordCount: '1', errorCount: '2' };
  const totalPayAmount = '9.00';
  const timeSheetImportStatus = [{ batchNumber, ...status, totalPayAmount }];
  return { timeSheetImportStatus, jobCostErrors, employeeErrors };
}

/** Exceptions by what names them on the screen: the file's value, or the line and its message. */
type Choices = [name: string, choice: string][];
function choose(review: ImportReview, choices: Choices): void {
  for (const [name, choice] of choices) {
    const exception = [...review.clientCodes(), ...review.employees()].find(({ lines: [line] }) =>
      [line.importValue, `${line.lineNumber} ${line.errorMessage}`].includes(name),
    );
    review.choose(exception!, choice);
  }
}

/** "line → new value" of each sent line */
function sent(review: ImportReview) {
  const brief = (lines?: CorrectedLine[]) =>
    lines?.map(({ lineNumber, newValue }) => `${lineNumber} → ${newValue}`);
  const { jobCostErrors, employeeErrors, jobCostTranslatedCodes } = review.corrections();
  return {
    codes: brief(jobCostErrors),
    employees: brief(employeeErrors),
    translated: jobCostTranslatedCodes?.map((code) => `${code.importValue} → ${code.newValue}`),
  };
}

describe('ImportReview', () => {
  it.each<[string, Reply, Choices, Partial<ReturnType<typeof sent>>]>([
    ['nothing while nothing was chosen', reply([department('1')], [clock('2', 'C9')]), [], {}],
    [
      'every line of a client code, and its translation once',
      reply([department('3'), department('5'), department('8', 'SHOP')], []),
      [['BAKERY', 'BAKE']],
      { codes: ['3 → BAKE', '5 → BAKE'], translated: ['BAKERY → BAKE'] },
    ],
    [
      'both exceptions of one line',
      reply(
        [department('3'), line({ lineNumber: '3', errorType: 'Division', importValue: 'N' })],
        [employee('4', 'Invalid Rate', 'x'), employee('4', 'Date Required')],
      ),
      [
        ['BAKERY', 'BAKE'],
        ['N', 'NRTH'],
        ['4 Invalid Rate', '12.5'],
        ['4 Date Required', '01/02/2027'],
      ],
      {
        codes: ['3 → BAKE', '3 → NRTH'],
        employees: ['4 → 12.5', '4 → 01/02/2027'],
        translated: ['BAKERY → BAKE', 'N → NRTH'],
      },
    ],
    [
      'all lines of a clock number, after the other employees',
      reply(
        [],
        [
          clock('40', 'C9'),
          clock('7', 'C9'),
          clock('8', 'C8'),
          employee('9', 'Invalid Rate', 'C9'),
        ],
      ),
      [
        ['40 Clock # Not Found', 'E5'],
        ['9 Invalid Rate', '20'],
      ],
      { employees: ['9 → 20', '40 → E5', '7 → E5'] },
    ],
    [
      'only the line that was chosen for where the clock number is missing',
      reply([], [clock('4', ''), clock('5', ''), clock('9', '')]),
      [
        ['4 Clock # Not Found', 'E5'],
        ['9 Clock # Not Found', 'DO NOT IMPORT'],
      ],
      { employees: ['4 → E5'] },
    ],
    [
      'empty lists when everything is left out',
      reply([department('1')], [clock('2', 'C9')]),
      [
        ['BAKERY', 'DO NOT IMPORT'],
        ['C9', 'DO NOT IMPORT'],
      ],
      { codes: [], employees: [], translated: [] },
    ],
    [
      'nothing of what was taken back',
      reply([department('1'), department('2', 'SHOP')], [employee('3', 'Invalid Rate', 'x')]),
      [
        ['BAKERY', 'BAKE'],
        ['SHOP', 'SALE'],
        ['BAKERY', ''],
        ['x', '7'],
        ['x', ''],
      ],
      { codes: ['2 → SALE'], translated: ['SHOP → SALE'] },
    ],
  ])('sends %s', (_, exceptions, choices, expected) => {
    const review = new ImportReview();
    review.takeExceptions(exceptions);
    choose(review, choices);
    expect(sent(review)).toEqual(expected);
  });

  it('offers who was given a line for further ones, too', () => {
    const review = new ImportReview();
    const people = [
      { employeeId: 'E5', employeeName: 'Lee, Ann' },
      { employeeId: 'E6', employeeName: 'Ray, Bo' },
    ];
    for (const employeesNotImportedReport of [people, people.slice(1), null]) {
      const lines = reply([], [clock('4', ''), clock('5', '')]);
      review.takeExceptions({ ...lines, employeesNotImportedReport });
      const offered = review.employeesNotImported().map(({ text }) => text);
      expect(offered).toEqual(['DO NOT IMPORT', 'Lee, Ann (E5)', 'Ray, Bo (E6)']);
    }
  });

  it('sends a line as it came, with its new value, under the number of the import', () => {
    const review = new ImportReview();
    const came = { ...department('3'), recordColor: 'red' };
    review.takeExceptions(reply([came], []));
    choose(review, [['BAKERY', 'BAKE']]);
    const { recordColor, ...known } = came;
    expect(recordColor).toBe('red');
    expect(review.corrections()).toEqual({
      batchNumber: '7',
      totalPayAmount: '9.00',
      jobCostErrors: [{ ...known, newValue: 'BAKE' }],
      jobCostTranslatedCodes: [
        {
          newValue: 'BAKE',
          errorType: 'Department',
          errorMessage: 'Not on file',
          section: 'S',
          importValue: 'BAKERY',
        },
      ],
    });
  });

  it('keeps lines that lack their type or message beside the others, and sends them as they came', () => {
    const review = new ImportReview();
    const bare = { ...department('3'), errorType: null, section: null };
    review.takeExceptions(
      reply([bare, department('4', 'SHOP')], [{ lineNumber: '5' }, clock('6', 'C9')]),
    );
    choose(review, [['BAKERY', 'BAKE']]);
    expect(review.employees()).toHaveLength(2);
    expect(review.corrections().jobCostErrors).toEqual([{ ...bare, newValue: 'BAKE' }]);
  });

  it('restores what was left out, and only the same exception', () => {
    const review = new ImportReview();
    const rate = employee('4', 'Invalid Rate', 'x');
    review.takeExceptions(
      reply([department('1'), department('2', 'SHOP')], [rate, clock('5', 'C9')]),
    );
    choose(review, [
      ['BAKERY', 'DO NOT IMPORT'],
      ['SHOP', 'SALE'],
      ['x', 'DO NOT IMPORT'],
      ['C9', 'DO NOT IMPORT'],
      ['C9', 'E5'],
    ]);
    const left = () =>
      [...review.clientCodes(), ...review.employees()].map((each) => review.choiceOf(each));

    // Line 4 comes back with another exception, and the clock number was taken in again.
    const other = employee('4', 'Date Required');
    review.takeExceptions(
      reply([department('1'), department('2', 'SHOP')], [rate, other, clock('5', 'C9')]),
    );
    expect(left()).toEqual(['DO NOT IMPORT', '', 'DO NOT IMPORT', '', '']);
    expect(review.isEdited()).toBe(false);

    choose(review, [['x', '']]);
    review.takeReview({ jobCostErrors: [department('1')], employeeErrors: [rate] });
    expect(left()).toEqual(['DO NOT IMPORT', '']);
  });

  it('names what was left out and is imported all the same, until it is an exception again', () => {
    const review = new ImportReview();
    const codes = [department('1'), department('2', 'SHOP'), department('3', 'SALES')];
    review.takeExceptions(reply(codes, [clock('2', 'C9'), clock('4', 'C8')]));
    choose(review, [
      ...['BAKERY', 'SHOP', 'C9', 'C8'].map((name): [string, string] => [name, 'DO NOT IMPORT']),
      ['SALES', 'SALE'],
    ]);
    // Line 2 stays out by its clock number.
    review.takeExceptions(reply([], [clock('2', 'C9')]));
    expect(review.notLeftOut()).toBe('Department BAKERY (line 1); Employee C8 (line 4)');
    review.takeReview({ employeeErrors: [clock('2', 'C9'), clock('4', 'C8')] });
    expect(review.notLeftOut()).toBe('Department BAKERY (line 1)');
  });

  it.each([
    ['no import in it', { jobCostErrors: [] }],
    ['an import without a number', reply([], [], null)],
  ])('keeps lines and corrections after a reply with %s', (_, useless) => {
    const review = new ImportReview();
    review.takeExceptions(reply([department('1')], [clock('2', 'C9')]));
    choose(review, [
      ['BAKERY', 'BAKE'],
      ['C9', 'E5'],
    ]);
    const before = review.corrections();
    expect(review.takeExceptions(useless)).toBe(false);
    expect(review.corrections()).toEqual(before);
    expect(before.employeeErrors).toHaveLength(1);
  });

  const hopeless = employee('6', 'Terminated in this period');
  const hours = employee('7', 'Invalid Hours Paid', 'x');
  const total = [
    clock('3', ''),
    employee('3', 'Division Required'),
    employee('3', 'Date Required'),
  ];
  const leftOut: Choices = [['3 Clock # Not Found', 'DO NOT IMPORT']];
  it.each<[string, ImportExceptionLine[], ImportExceptionLine[], Choices, string]>([
    ['no exception', [], [], [], 'complete'],
    ['an open code', [department('1')], [], [], 'leaves out'],
    [
      'a code left out',
      [department('1')],
      [],
      [['BAKERY', 'DO NOT IMPORT']],
      'complete, leaves out',
    ],
    ['a corrected code', [department('1')], [], [['BAKERY', 'BAKE']], 'complete'],
    ['an employee who can’t be corrected here', [], [hopeless], [], 'complete'],
    ['open hours', [], [hours], [], 'leaves out'],
    ['a total with all that it lacks', [department('3')], total, leftOut, 'complete, leaves out'],
    [
      'a total whose code stands in another line, too',
      [department('3'), department('4')],
      total,
      leftOut,
      'leaves out',
    ],
    ['hours left out', [], [hours], [['x', 'DO NOT IMPORT']], 'complete, leaves out'],
    ...['12', '12.5', '.5', '12.'].map(
      (text): [string, [], ImportExceptionLine[], Choices, string] => [
        `the hours "${text}"`,
        [],
        [hours],
        [['x', text]],
        'complete',
      ],
    ),
    ...['-1', '1,200', '1.2.3', '1 2', '.', 'eight'].map(
      (text): [string, [], ImportExceptionLine[], Choices, string] => [
        `the hours "${text}"`,
        [],
        [hours],
        [['x', text]],
        'complete, invalid',
      ],
    ),
  ])('judges %s', (_, codes, employees, choices, expected) => {
    const review = new ImportReview();
    review.takeExceptions(reply(codes, employees));
    choose(review, choices);
    const judgement = {
      complete: !review.open(),
      invalid: !!review.invalid(),
      'leaves out': review.leavesOut(),
    };
    const holding = Object.entries(judgement).filter(([, holds]) => holds);
    expect(holding.map(([name]) => name).join(', ')).toBe(expected);
  });

  it('names what a press waits for, also where a reply tells nothing of it', () => {
    const review = new ImportReview();
    review.takeExceptions(reply([department('1'), {}], [hours]));
    expect(review.open()).toBe('? (line ?); Department BAKERY (line 1); Employee x (line 7)');
    choose(review, [['x', 'eight']]);
    expect(review.invalid()).toBe('Employee x (line 7)');
  });

  it('names whose lines have changed in what was seen, also where some of them are alike', () => {
    const paid = (employeeName: string, hoursUnits: number) => ({
      employeeName,
      hoursUnits,
      hoursWorked: null,
      payRate: null as number | null,
    });
    const [eight, four, other] = [paid('Lee, Ann', 8), paid('Lee, Ann', 4), paid('Ray, Bo', 8)];
    const before = [eight, eight, four, other];
    const changed = (now: typeof before) =>
      changedPeople(before, now, ['employeeName', 'hoursUnits']);
    expect(changed(before.toReversed().map((line) => ({ ...line, payRate: 9 })))).toEqual([]);
    expect(changed([eight, four, four, other])).toEqual(['Lee, Ann']);
    expect(changed([eight, four])).toEqual(['Lee, Ann', 'Ray, Bo']);
  });

  it('leaves cells empty where nothing was worked or earned', () => {
    const review = new ImportReview();
    const numbers = { hoursUnits: '1,040.50', hoursWorked: 0, payRate: '' };
    review.takeReview({ timeSheetImportReview: [numbers as never] });
    expect(review.lines()).toEqual([{ hoursUnits: 1040.5, hoursWorked: null, payRate: null }]);
  });
});
