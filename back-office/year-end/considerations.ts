/*
 * Keeps what a client reports for a year in two kinds, W-2 items and health coverage, and answers
 * the calls that read, save, delete, submit and reopen it. A `Kind` object holds what differs
 * between the two, and generic functions build the operations from it. They reach the stored data
 * through `considerationOf`, and changes go through `change` together with the checksum that the
 * caller got from an earlier read or status call. Submitting closes a year until a `MODIFY` call
 * opens it.
 */
import { clientEnvelope } from '../client-users.ts';
import { employeeOf } from '../employees/find.ts';
import type { Client } from '../model.ts';
import { Refusal, type Call, type Operations } from '../operation.ts';
import { change, checksum, nextNumber } from '../records.ts';
import { keepEach, type World } from '../world.ts';
import { stamp } from './stamp.ts';

interface Row {
  index: string;
  employeeId: string;
  updateDate: string;
  updateTime: string;
}

interface W2Row extends Row {
  itemCode: number;
  payableFlag: boolean;
  reportableFlag: boolean;
  amountPaid: number | '';
}

interface HealthRow extends Row {
  benefitAmount: number;
  numberOfBenefitMonths: number;
}

/** What a company reports of a year. Once it is submitted, nothing changes until it is opened again. */
interface Consideration<R extends Row> {
  rows: R[];
  isSubmitted: boolean;
}

interface OfYear {
  year: number;
  recordChecksum: string;
  /** The key of the row that it is about, if any. */
  w2Index?: string;
  hcIndex?: string;
}

/** One of the two things to report: what it keeps, and what its calls are named. */
interface Kind<R extends Row> {
  name: string;
  /** Member of the reply that holds the rows. */
  rows: string;
  /** Member of a row that holds its key. */
  index: 'w2Index' | 'hcIndex';
  /**
   * Checks the fields that belong to this kind alone and picks them from the input, so that other
   * members of the request don't end up in the stored row.
   */
  read: (input: R) => Omit<R, keyof Row>;
  /** Who has nothing to report is never late. */
  isNeeded: (client: Client) => boolean;
  /**
   * By year. The functions below rely on getting the same map again for the same client, since
   * they store new years in it.
   */
  of: (world: World, client: Client) => Map<number, Consideration<R>>;
}

const w2: Kind<W2Row> = {
  name: 'W-2 Considerations',
  rows: 'w2Considerations',
  index: 'w2Index',
  read: ({ itemCode, payableFlag, reportableFlag, amountPaid }) => {
    if (!itemCode) throw new Refusal('Please choose an item.');
    // An empty text passes as "no amount yet". The negated comparison also refuses `undefined` and
    // `NaN`, which `amountPaid < 0` would let through.
    if (amountPaid !== '' && !(amountPaid >= 0)) throw new Refusal('Please enter the amount.');
    return { itemCode, payableFlag, reportableFlag, amountPaid };
  },
  isNeeded: () => true,
  of: keepEach(() => new Map()),
};

const health: Kind<HealthRow> = {
  name: 'Employer Sponsored Health Care',
  rows: 'EmployerSponsoredHealthCare',
  index: 'hcIndex',
  read: ({ benefitAmount, numberOfBenefitMonths }) => {
    // Both ends count: 0 and 12 pass, 13 is refused, and so is a missing number, because comparing
    // it gives false.
    if (!(numberOfBenefitMonths >= 0 && numberOfBenefitMonths <= 12)) {
      throw new Refusal('A year has twelve months.');
    }
    return { benefitAmount, numberOfBenefitMonths };
  },
  // We administer the health plans of the others.
  isNeeded: ({ type }) => type === 'ASO',
  of: keepEach(() => new Map()),
};

/**
 * The calls are built while the module loads, so `w2` and `health` must stand above this. The
 * functions below are hoisted and may follow.
 */
export const considerationOperations: Operations = {
  getW2Considerations: read(w2),
  updateW2Considerations: save(w2),
  deleteW2Consideration: remove(w2),
  submitW2Considerations: submit(w2),
  updateYEW2ConsiderationsSubmit: changeStatus(w2),

  getEmployerHealthCoverage: read(health),
  updateEmployerHealthCoverage: save(health),
  deleteEmployerHealthCoverage: remove(health),
  submitEmployerHealthCoverage: submit(health),
  updateYEEmployerSponsoredHealthCareSubmit: changeStatus(health),

  clientYEConsiderationStatus: clientEnvelope<OfYear>((call) => ({
    yeConsiderations: [status(w2, call), status(health, call)],
  })),
};

/**
 * Finds the year's consideration or starts an empty, open one. The new one is stored at once,
 * because callers change the returned object in place and would otherwise lose what they wrote.
 */
function considerationOf<R extends Row>(kind: Kind<R>, { input, world, client }: Call<OfYear>) {
  const years = kind.of(world, client);
  const found = years.get(input.year) ?? { rows: [], isSubmitted: false };
  years.set(input.year, found);
  return found;
}

/** The one that a change is about. */
function openOne<R extends Row>(kind: Kind<R>, call: Call<OfYear>) {
  const found = considerationOf(kind, call);
  // Saving, deleting, submitting and "not applicable" all pass here. Only `MODIFY` goes around it,
  // as it has to reach a submitted one.
  if (found.isSubmitted) throw new Refusal('This was submitted already.');
  return found;
}

function read<R extends Row>(kind: Kind<R>) {
  return clientEnvelope<OfYear>((call) => {
    const found = considerationOf(kind, call);
    return {
      [`${kind.rows}Header`]: [
        { recordChecksum: checksum(found), submitAllowed: !found.isSubmitted },
      ],
      [kind.rows]: found.rows.map(({ index, ...row }) => {
        // Rows keep just the employee's id, so the name is looked up at each read and follows a
        // later change of name.
        const { personal } = employeeOf({ ...call, input: { employeeId: row.employeeId } });
        const employeeName = `${personal.firstName} ${personal.lastName}`;
        // Stored rows call their key `index`; the reply uses the kind's own name for it, such as
        // `w2Index`. `save` and `remove` expect it back under that name.
        return { [kind.index]: index, ...row, employeeName };
      }),
    };
  });
}

function save<R extends Row>(kind: Kind<R>) {
  return clientEnvelope<OfYear & R>((call) => {
    const { input, world } = call;
    const found = openOne(kind, call);
    const { employeeId } = employeeOf({ ...call, input: { employeeId: input.employeeId } });
    const key = input[kind.index];
    // An empty key means a new entry. Any other key must still be among the rows, or the change
    // would silently replace nothing.
    if (key && !found.rows.some(({ index }) => index === key)) {
      throw new Refusal('This entry was deleted by someone else.');
    }
    const index = key || nextNumber(found.rows, 'index');
    // Index, employee and stamp come after the fields that were read, so they win over members of
    // the same name.
    const row = { ...kind.read(input), index, employeeId, ...stamp(world) } as R;
    change(found, {
      recordChecksum: input.recordChecksum,
      rows: key
        ? found.rows.map((other) => (other.index === key ? row : other))
        : [...found.rows, row],
    });
    return { recordUpdateStatus: ['Your entry has been saved.'] };
  });
}

function remove<R extends Row>(kind: Kind<R>) {
  return clientEnvelope<OfYear>((call) => {
    const found = openOne(kind, call);
    change(found, {
      recordChecksum: call.input.recordChecksum,
      rows: found.rows.filter(({ index }) => index !== call.input[kind.index]),
    });
    return { recordUpdateStatus: ['Your entry has been deleted.'] };
  });
}

function submit<R extends Row>(kind: Kind<R>) {
  return clientEnvelope<OfYear>((call) => {
    const found = openOne(kind, call);
    // A year without rows is closed through `changeStatus` instead, so that having nothing to
    // report is said on purpose.
    if (!found.rows.length) throw new Refusal('There is nothing to submit.');
    change(found, { recordChecksum: call.input.recordChecksum, isSubmitted: true });
    return { recordUpdateStatus: [`Your ${kind.name} have been submitted.`] };
  });
}

/** Says that there is nothing to report, or opens again what was submitted. */
function changeStatus<R extends Row>(kind: Kind<R>) {
  return clientEnvelope<OfYear & { actionType: 'NOT APPLICABLE' | 'MODIFY' }>((call) => {
    const { recordChecksum, actionType } = call.input;
    if (actionType === 'MODIFY') {
      change(considerationOf(kind, call), { recordChecksum, isSubmitted: false });
      return { recordUpdateStatus: ['You can change your entries now.'] };
    }
    const found = openOne(kind, call);
    if (found.rows.length) throw new Refusal('There are entries to submit.');
    // Closed without rows, the year counts as submitted, and `status` no longer shows it as past
    // due.
    change(found, { recordChecksum, isSubmitted: true });
    return { recordUpdateStatus: ['Thank you. There is nothing to report.'] };
  });
}

function status<R extends Row>(kind: Kind<R>, call: Call<OfYear>) {
  const found = considerationOf(kind, call);
  // Month 11 is December, so a year is late from December 30 on. On January 15, 2027, the year
  // 2026 is past due and 2027 is not.
  const isPastDue =
    call.world.today >= new Date(call.input.year, 11, 30) && kind.isNeeded(call.client);
  // Counts only while the year is neither submitted nor past due: being late hides that some
  // entries exist.
  const open = found.rows.length ? 'IN PROGRESS' : 'NOT STARTED';
  return {
    widgetName: kind.name,
    status: found.isSubmitted ? 'SUBMITTED' : isPastDue ? 'PAST DUE' : open,
    recordChecksum: checksum(found),
  };
}
