import { computed, inject, Injectable, linkedSignal } from '@angular/core';
import { form, max, min } from '@angular/forms/signals';
import { switchMap, timer } from 'rxjs';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { isSame } from '../../core/back-office/is-same';
import { replyTo } from '../../core/back-office/reply';
import { saver } from '../../core/back-office/save';
import { dayOf } from '../../core/dates/calendar-day';
import { DateFormatter } from '../../core/dates/date-formatter';
import { AuthService } from '../../core/session/auth-service';
import { dayFault } from '../../core/ui/date-field/days';
import { Dialog } from '../../core/ui/dialog/dialog';
import { forgivenessOf, largestAmount } from './calculation';
import { figuresIn } from './figures';
import {
  formTypeOf,
  rebased,
  type Basis,
  type Day,
  type DayName,
  type Loan,
  type Loans,
  type LoanType,
  type Mode,
} from './loan';
import { captionsOf, firstLoanDay, lastLoanDay, periodsOf, type Period } from './periods';
import {
  noFein,
  PppLoanEstimatorService,
  type Companies,
  type CoveredPeriod,
} from './ppp-loan-estimator-service';
import { fromSaved, type SavedEstimate } from './saved-estimate';
import { merged, newsIn, renewed } from './shared-loan';

type Records = readonly Sparse<SavedEstimate>[];

/** Both loans in what they are made of, by the user and by the back office. */
interface Versions {
  entered: Loans;
  /** As the screen knows that they are stored. */
  stored: Loans;
  /** The same, as the back office has it. */
  records: Records;
  /** What was sent and isn't known to be stored. */
  sent: Records;
}

/** Typing a date passes through others; only the one that stays is asked about. */
const pause = 500;

/**
 * What the estimator knows: the companies, a plain record of each loan, and what the back office has on
 * its covered period. All else is computed from these.
 */
@Injectable()
export class Estimate {
  private readonly service = inject(PppLoanEstimatorService);
  private readonly authService = inject(AuthService);
  private readonly dialog = inject(Dialog);
  private readonly dates = inject(DateFormatter);

  private readonly clientIds = (
    JSON.parse(this.authService.getAvailableClients() || '[]') as { clientId: string }[]
  ).map(({ clientId }) => clientId);
  readonly userName = this.authService.getLoggedInUser();
  /** One save at a time, also for who goes on to the other loan and back meanwhile. */
  readonly saving = saver();

  readonly needsFeinList = this.clientIds.length > 1;
  readonly feinList = replyTo(
    () => (this.needsFeinList ? this.clientIds : undefined),
    (clientIds) => this.service.getClientFeinsData(clientIds),
  );
  readonly feins = computed(() =>
    allFilled(this.feinList.known()?.content?.[0]?.clientFeinList, noFein),
  );
  /** With several federal numbers nothing is saved or printed. */
  readonly hasSeveralFeins = computed(() => this.feins().length > 1);
  readonly fein = linkedSignal<readonly { fein: string }[], string | null>({
    source: this.feins,
    computation: (feins, previous) => {
      const isChosen = ({ fein }: { fein: string }) => fein === previous?.value;
      return (feins.length === 1 ? feins[0] : feins.find(isChosen))?.fein ?? null;
    },
  });
  /** The list already shows a choice that the user may still take back. */
  readonly shownFein = linkedSignal(this.fein);

  /** Whom every request is about. */
  readonly companies = computed(
    (): Companies | undefined => {
      if (!this.needsFeinList) {
        const clientIds = this.clientIds.length
          ? this.clientIds
          : [this.authService.getClientID()!];
        return { id: clientIds[0], clientIds };
      }
      const chosen = this.feins().find(({ fein }) => fein === this.fein());
      return chosen && { id: chosen.fein, clientIds: chosen.clientIds };
    },
    { equal: isSame },
  );

  readonly saved = replyTo(
    () => (this.hasSeveralFeins() ? undefined : this.companies()),
    (companies) => this.service.getLoanEstimatorUserFormData(companies, this.userName!),
  );
  private readonly versions = linkedSignal<
    { companies: Companies | undefined; records: Records },
    Versions
  >({
    source: () => ({
      companies: this.companies(),
      records: this.saved.known()?.content ?? [],
    }),
    computation: ({ companies, records }, previous) => {
      const before = previous?.source.companies === companies ? previous?.value : undefined;
      // What was typed stays: the next save takes in what has been stored since.
      if (before && loanTypes.some((type) => isChanged(type, before))) return before;
      const loans = before?.records.length ? renewedLoans(before, records) : fromSaved(records);
      return { entered: loans, stored: loans, records, sent: [] };
    },
  });
  readonly isUnsaved = computed(() => loanTypes.some((type) => this.isChanged(type)));

  /** The loan on the screen; at first the one that was saved last. */
  readonly type = linkedSignal<LoanType | undefined, LoanType | undefined>({
    source: () => this.saved.known()?.content?.at(-1)?.s0_loanType ?? undefined,
    computation: (savedLast, previous) => previous?.value ?? savedLast,
  });
  readonly loan = computed(() => this.loanOf(this.type() ?? 'FIRST'));
  readonly formType = computed(() => {
    const type = this.type();
    return type ? formTypeOf(type, this.loan()) : '';
  });

  private readonly loans = linkedSignal(() => this.versions().entered, {
    set: (entered) => this.change({ entered }),
  });
  /** For entries that nothing else depends on. */
  private readonly form = form(this.loans, (loans) => {
    for (const { amount, eidlAdvance } of [loans.FIRST, loans.SECOND]) {
      for (const field of [amount, eidlAdvance]) {
        min(field, 0);
        max(field, largestAmount);
      }
    }
  });
  readonly fields = computed(() => this.form[this.type() ?? 'FIRST']);

  private readonly alternativeAsked = computed(
    () => {
      const { start } = this.loan();
      const companies = this.companies();
      const isAsked = this.formType() === 'OLD' && !!periodsOf(this.loan(), 'OLD');
      return isAsked && companies ? { companies, start: this.dates.format(start) } : undefined;
    },
    { equal: isSame },
  );
  /** Whether the covered period may begin with a pay period. */
  readonly alternative = replyTo(this.alternativeAsked, ({ companies, start }) =>
    timer(pause).pipe(
      switchMap(() => this.service.getPPPLoanAlternateEligibility(companies, start)),
    ),
  );
  private readonly alternativeStart = computed((): Day | undefined => {
    const found = this.alternative.data()?.content?.[0]?.alternateEligibleData?.[0];
    if (!found) return this.alternative.data() && null;
    return found.alternateEligible ? dayOf(found.alternateStartDate) : null;
  });

  readonly periods = computed(() =>
    periodsOf(this.loan(), this.formType(), this.alternativeStart()),
  );
  readonly captions = computed(() => {
    const periods = this.periods();
    return periods && captionsOf(periods, this.formType(), this.loan().mode, dayOf(new Date())!);
  });

  /** What figures and worksheet are asked for; nothing while the user has to choose the period. */
  readonly covered = computed(
    () => {
      const [companies, periods] = [this.companies(), this.periods()];
      if (!companies || !periods?.weeks || !periods.chosen) return undefined;
      const { selected, chosen, end = selected.end } = periods;
      const formType = this.formType();
      const period: CoveredPeriod = {
        alternateCoveredPeriod: formType !== 'NEW' && chosen !== 'Standard',
        loanStartDate: this.dates.format(selected.start),
        loanEndDate: this.dates.format(selected.end),
        loanDesiredEndDate: this.dates.format(end),
      };
      return { companies, period, formType };
    },
    { equal: isSame },
  );
  readonly figuresReply = replyTo(this.covered, ({ companies, period, formType }) =>
    timer(pause).pipe(
      switchMap(() => this.service.getPPPLoanEstimatorData(companies, period, formType)),
    ),
  );
  readonly figures = computed(() => figuresIn(this.figuresReply.data()?.content?.[0]));
  readonly forgiveness = computed(() =>
    forgivenessOf(this.loan(), this.formType(), this.figures()),
  );

  readonly hasWrongDate = computed(() => !!Object.keys(this.loan().wrong).length);

  loanOf(type: LoanType): Loan {
    return this.loans()[type];
  }

  update(change: Partial<Loan>): void {
    this.put({ ...this.loan(), ...change });
  }

  /** What the field of a date shows. */
  dayIn(name: DayName): Day {
    return this.loan().wrong[name] ?? this.knownDay(name);
  }

  /**
   * What the user types is no date for a while, or another one: a day that would clear other entries only
   * counts once they have left the field.
   */
  changeDay(name: DayName, day: Day, isLeft = false): void {
    const { [name]: held, ...wrong } = this.loan().wrong;
    const isKnown = isSame(day, this.dayIn(name)) && !(isLeft && held);
    if ((!day && !isLeft) || isKnown) return;
    const { start, end } = this.limitsOf(name);
    const holding = day ? { ...this.loan(), wrong: { ...wrong, [name]: day } } : undefined;
    if (holding && dayFault(day, start, end)) return this.put(holding);
    this.update({ wrong });
    if (isSame(day, this.knownDay(name))) return;
    const typed = isLeft ? undefined : holding;
    if (name === 'start') this.rebase({ start: day }, typed);
    else this.changePeriod({ [name]: day ?? (name === 'end' ? undefined : null) }, typed);
  }

  private knownDay(name: DayName): Day {
    return (name === 'end' ? this.periods()?.end : this.loan()[name]) ?? null;
  }

  limitsOf(name: DayName): Partial<Period> {
    const first = { start: firstLoanDay };
    if (name === 'start') return { ...first, end: lastLoanDay(this.formType()) };
    if (name === 'sbaDate') return { ...first, end: this.loan().start ?? undefined };
    return this.periods()?.endsWithin ?? {};
  }

  /** What a saved estimate doesn't tell is only answered: all else in it stays. */
  changePeriod(
    change: Partial<Pick<Loan, 'sbaDate' | 'weeks' | 'period' | 'end'>>,
    typed?: Loan,
  ): void {
    const { told, weeks, chosen, mayTakeEightWeeks } = this.periods()!;
    // The end gets another window.
    const { end: _, ...wrong } = this.loan().wrong;
    const isAsked = !told.weeks || !told.period;
    const answered = { ...this.loan(), wrong, ...change };
    const after = periodsOf(answered, this.formType(), this.alternativeStart())!;
    // An answer fits the saved last day, and opens no question that was answered before.
    const isOpen = !after.weeks || !after.chosen;
    const isAnswer = isSame(after.end, answered.savedEnd) && (!isOpen || !weeks || !chosen);
    if (isAsked && !('end' in change) && isAnswer) return this.update(answered);
    const choices = {
      weeks: (mayTakeEightWeeks && weeks) || '',
      period: chosen ?? '',
      savedEnd: undefined,
    } as const;
    this.rebase({ wrong, ...(this.formType() === 'OLD' && choices), ...change }, typed);
  }

  /**
   * Changes what other entries depend on; asks before these are lost. While the change is still `typed`, the
   * loan is that one instead.
   */
  async rebase(change: Partial<Basis>, typed?: Loan): Promise<void> {
    const before = this.loan();
    const lastDay = before.end ?? before.savedEnd;
    // A saved estimate also names the end that the period has by itself.
    const isUsualEnd = isSame(lastDay, this.periods()?.endsWithin.end);
    const shown = {
      ...before,
      ...(isUsualEnd && { end: undefined, savedEnd: undefined }),
      ...(!isUsualEnd && 'savedEnd' in change && { end: lastDay }),
      ...change,
    };
    const after = rebased(this.type()!, before, change, this.storedLoan());
    if (isSame(shown, after)) return this.put(after);
    if (typed) return this.put(typed);
    // The field already shows what was chosen, and can only go back from there.
    this.put(shown);
    this.put((await this.mayClear()) ? after : structuredClone(before));
  }

  async chooseFein(fein: string | null): Promise<void> {
    this.shownFein.set(fein);
    if (!this.isUnsaved() || (await this.mayClear())) this.fein.set(fein);
    else this.shownFein.set(this.fein());
  }

  /** As the back office has it. */
  storedLoan(type = this.type()!): Loan {
    return this.versions().stored[type];
  }

  isChanged(type = this.type()!): boolean {
    return isChanged(type, this.versions());
  }

  /**
   * Takes in what another tab or computer has stored of a loan. Gives what is to be stored of the one that
   * was `entered`, and what the user has to see first.
   */
  takeIn(type: LoanType, entered: Loan, records = this.versions().records) {
    const { records: former, sent, stored } = this.versions();
    const isIt = isOf(type);
    // One's own is no news.
    const own = records.filter((record) => isIn(sent, record));
    const [before, now] = [withLatest(former, own), records].map((all) => fromSaved(all)[type]);
    this.change({
      records: [...former.filter((record) => !isIt(record)), ...records.filter(isIt)],
      sent: sent.filter((record) => !isIt(record)),
    });
    if (isSame(before, now)) return { loan: entered, news: [] };
    const known = stored[type];
    const versions = { entered, known, stored: renewed(known, before, now) };
    this.change({ stored: { ...stored, [type]: versions.stored } });
    this.put(merged({ ...versions, entered: this.loanOf(type) }), type);
    return { loan: merged(versions), news: newsIn(versions) };
  }

  /** Until they are saved, all, some or none of them may be stored. */
  markSent(records: readonly SavedEstimate[]): void {
    this.change({ sent: withLatest(this.versions().sent, records) });
  }

  markSaved(type: LoanType, loan: Loan): void {
    const { records, sent, stored } = this.versions();
    const isIt = isOf(type);
    this.change({
      records: withLatest(records, sent.filter(isIt)),
      sent: sent.filter((record) => !isIt(record)),
      stored: { ...stored, [type]: loan },
    });
  }

  /** A loan that was saved in one mode counts as saved in the other. */
  enter(type: LoanType, mode: Mode): void {
    const isSaved = !this.isChanged(type);
    const loan = { ...this.loanOf(type), mode };
    this.put(loan, type);
    if (isSaved) this.markSaved(type, loan);
  }

  private put(loan: Loan, type = this.type()!): void {
    this.change({ entered: { ...this.versions().entered, [type]: loan } });
  }

  private change(change: Partial<Versions>): void {
    this.versions.update((versions) => ({ ...versions, ...change }));
  }

  private async mayClear(): Promise<boolean> {
    // Who leaves a field has reached the next one by then, and is there again after the answer.
    await new Promise((reached) => setTimeout(reached));
    const answer = await this.dialog.confirm({
      message: 'This change clears other entries of the estimate.',
      buttons: ['Continue', 'Cancel'],
    });
    return answer === 'Continue';
  }
}

const loanTypes = ['FIRST', 'SECOND'] as const;

function isChanged(type: LoanType, { entered, stored, sent }: Versions): boolean {
  return sent.some(isOf(type)) || !isSame(entered[type], stored[type]);
}

/** Some entries have no record, and stay as well. */
function renewedLoans({ stored, records }: Versions, latest: Records): Loans {
  const [before, now] = [records, latest].map((all) => fromSaved(all));
  const loanOf = (type: LoanType) => renewed(stored[type], before[type], now[type]);
  return { FIRST: loanOf('FIRST'), SECOND: loanOf('SECOND') };
}

function isOf(type: LoanType) {
  return ({ s0_loanType }: Records[number]) => s0_loanType === type;
}

/** There is one record for each loan and mode; the latest comes last. */
function withLatest(records: Records, latest: Records): Records {
  const isReplaced = (record: Records[number]) =>
    latest.some(
      ({ s0_loanType, formMode }) =>
        s0_loanType === record.s0_loanType && formMode === record.formMode,
    );
  return [...records.filter((record) => !isReplaced(record)), ...latest];
}

function isIn(records: Records, record: Records[number]): boolean {
  return records.some((other) => isSame(fromSaved([other]), fromSaved([record])));
}
