/*
 * Collects a request type, a first and last day, the hours of each day and a comment, and sends
 * them as one request for time off. Type and dates yield the days, days and typed entries yield
 * the total, and both help decide whether submitting is possible; these are computed signals, so a
 * handler only has to set what was entered. Submitting runs through checks that can each end it
 * before anything is sent. The dialog closes with a text once the sending has succeeded, and
 * otherwise stays open.
 */
import {
  Component,
  computed,
  DOCUMENT,
  inject,
  input,
  linkedSignal,
  signal,
  viewChild,
} from '@angular/core';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Observable } from 'rxjs';
import { listIn } from '../../core/back-office/fate';
import { isSame } from '../../core/back-office/is-same';
import { offersLook, saver } from '../../core/back-office/save';
import { Sequences } from '../../core/back-office/sequences';
import { I18 } from '../../core/i18n/i18';
import { ReplyBox } from '../../core/messages/reply-box';
import { readMoney } from '../../core/money/money';
import { DateField } from '../../core/ui/date-field/date-field';
import { Dialog, DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Entries as Fields } from '../../core/ui/field/entries';
import { numberPad } from '../../core/ui/field/number-pad';
import { TextField } from '../../core/ui/field/text-field';
import { toldApart } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { CharacterWarning, isAllowed } from '../../core/ui/text/character-warning';
import { joined } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import { askBeforeLeaving, askInstead } from '../../core/unsaved-work/unsaved-work';
import {
  EmployeeCompensationPTOService,
  type RequestType,
} from './employee-compensation-pto-service';
import {
  checkedEntry,
  datesFault,
  daysFrom,
  exceedsBalance,
  hoursTyped,
  isFilledIn,
  minutesOf,
  requestFor,
  totalFault,
  totalOf,
  withoutWeekends,
  type Day,
  type Entries,
  type Entry,
  type TimeOffRequest,
} from './request-rules';

/** Asks for time off, day by day. Closes with what the back office says about the request. */
@Component({
  selector: 'app-pto-request-timeoff',
  imports: [DateField, DialogFrame, ReplyBox, SelectBox, TextField],
  templateUrl: './request-time-off.html',
  styleUrl: './request-time-off.scss',
})
export class RequestTimeOff {
  readonly timeOffData = input.required<readonly RequestType[]>();

  private readonly service = inject(EmployeeCompensationPTOService);
  private readonly dialog = inject(Dialog);
  private readonly fields = inject(Fields);
  private readonly i18 = inject(I18);
  private readonly sequences = inject(Sequences);
  private readonly language = inject(DOCUMENT).documentElement.lang;
  private readonly commentField = viewChild.required<TextField>('comment');
  protected readonly handle = inject<DialogHandle<string>>(DialogHandle);
  protected readonly words = inject(WORDS);
  protected readonly numberPad = numberPad();
  protected readonly texts = computed(() => this.i18.comp_timeoff_det().Request);

  protected readonly options = computed(() => {
    // The codes stand in as the text when description and reason join to nothing.
    const options = this.timeOffData().map((type) => ({
      value: type,
      text:
        joined(' - ', type.ptoTypeDescription, type.absenceCodeReason) ||
        joined(' - ', type.ptoType, type.absenceCode),
      absenceCode: type.absenceCode,
      ptoType: type.ptoType,
    }));
    // The second pass works on the result of the first, so the absence code comes before the type
    // code as the means to tell equal texts apart.
    return toldApart(toldApart(options, 'text', 'absenceCode'), 'text', 'ptoType');
  });
  protected readonly type = signal<RequestType | null>(null);
  protected readonly start = signal<NgbDateStruct | null>(null);
  protected readonly end = signal<NgbDateStruct | null>(null);
  protected readonly includesWeekends = signal(false);
  protected readonly comments = signal('');
  /** By date, so that a day keeps its hours while the others change. */
  private readonly entries = signal<Entries>({});

  /**
   * Stays undefined until a type is chosen, because the rules for the dates come with the type.
   */
  protected readonly datesFault = computed(() => {
    const type = this.type();
    return type ? datesFault(type, this.start(), this.end(), this.texts()) : undefined;
  });
  /**
   * A faulty range counts as no days at all, which also keeps canSubmit false.
   */
  protected readonly days = computed(() =>
    this.datesFault() ? [] : daysFrom(this.start(), this.end()),
  );
  /**
   * The days are passed along because the entries may still hold dates that a changed range has
   * left out.
   */
  protected readonly total = computed(() => totalOf(this.days(), this.entries()));
  protected readonly totalFault = computed(() => {
    const type = this.type();
    return type ? totalFault(type, this.total(), this.texts()) : undefined;
  });

  protected readonly saving = saver();
  /**
   * A look that the message offers goes through send() like the request itself, so it can close
   * the dialog or mark a refusal in the same way.
   */
  protected readonly message = computed(() =>
    offersLook(this.saving.message(), (look) => this.send(look)),
  );
  /** What was refused is refused again, until something changes. */
  private readonly isRefused = linkedSignal({
    // What counts is that these signals are read here: a change to one of them puts the flag back
    // to false after send() has set it. An input added to the request belongs in this list, or
    // changing it would leave submitting blocked after a refusal.
    source: () => [
      this.type(),
      this.start(),
      this.end(),
      this.includesWeekends(),
      this.comments(),
      this.entries(),
    ],
    computation: () => false,
  });
  protected readonly canSubmit = computed(
    () =>
      !!this.days().length &&
      !!this.total() &&
      !this.totalFault() &&
      !this.isRefused() &&
      !this.saving.isHeld(),
  );

  constructor() {
    // A chosen type is the sign of unsaved work. choose() never sets it back to null, so the
    // question stays in force from the first choice on.
    askBeforeLeaving(() => !!this.type());
    askInstead(this.saving, () => {
      const { txt_confirm: title, txt_sure: message } = this.texts();
      return this.ask(title, message, this.words().txt_yes, this.words().txt_no);
    });
  }

  /** Begins anew: each type has its own rules. */
  protected choose(type: RequestType): void {
    // Picking the same type again must not wipe out what has been entered.
    if (type === this.type()) return;
    this.type.set(type);
    this.start.set(null);
    this.end.set(null);
    this.includesWeekends.set(false);
    this.comments.set('');
    this.entries.set({});
  }

  /**
   * The entries are filtered on switching on as well as off, so that hours typed for a weekend do
   * not outlast the switch.
   */
  protected toggleWeekends(): void {
    this.includesWeekends.update((includes) => !includes);
    this.entries.update(withoutWeekends);
  }

  /**
   * The weekday is read in UTC. With local time, a day held as midnight UTC would get the name of
   * the day before in zones west of it: Monday would read as Sunday in New York.
   */
  protected nameOf({ at }: Day): string {
    return at.toLocaleDateString(this.language, { weekday: 'short', timeZone: 'UTC' });
  }

  /**
   * A day without an entry gets a blank one, which is not stored until something is typed.
   */
  protected entryOf({ date }: Day): Entry {
    return this.entries()[date] ?? { hours: '', minutes: '' };
  }

  /** "7.5" may be taken for seven hours and a half. */
  protected countOf(day: Day): string {
    // 450 minutes, for example, give 7 hours and 30 minutes. Nothing is shown for 0 minutes.
    const minutes = minutesOf(this.entryOf(day));
    const { txt_h, txt_min } = this.texts();
    return minutes ? `= ${Math.floor(minutes / 60)} ${txt_h} ${minutes % 60} ${txt_min}` : '';
  }

  protected typeHours(day: Day, field: HTMLInputElement): void {
    // The checked hours are written straight into the field. If the check restores the value held
    // before, a binding would see no change and leave the rejected text standing.
    const hours = hoursTyped(field.value);
    field.value = this.enter(day, { ...this.entryOf(day), hours }).hours;
  }

  protected typeMinutes(day: Day, field: HTMLInputElement): void {
    // Drops whatever is not a digit, so "4:5" becomes "45", before the entry is checked as a
    // whole.
    const minutes = field.value.replace(/\D/g, '');
    field.value = this.enter(day, { ...this.entryOf(day), minutes }).minutes;
  }

  protected endHours(day: Day): void {
    const entry = this.entryOf(day);
    // A point at the end is accepted while typing, since "7." is on the way to "7.5". On leaving
    // the field "7." becomes "7", and the user is told.
    if (!entry.hours.endsWith('.')) return;
    this.enter(day, { ...entry, hours: entry.hours.slice(0, -1) });
    // The focus is still on its way to the next field, where it must return.
    setTimeout(() => this.warn(this.texts().txt_point));
  }

  private enter({ date }: Day, typed: Entry): Entry {
    // The checked entry is stored, not the typed one, and is returned so that the caller can
    // correct its field. Spreading into a new object is needed for the signal to notice the
    // change; the other dates keep their hours.
    const { entry, fault } = checkedEntry(typed, this.texts());
    this.entries.update((entries) => ({ ...entries, [date]: entry }));
    if (fault) this.warn(fault);
    return entry;
  }

  protected async submit(): Promise<void> {
    if (this.fields.leadToUnreadable()) return;
    // Taken once, before the question that may be awaited below, so that the checks and the
    // request work on the same days and entries. A type must have been chosen by now.
    const [type, days, entries] = [this.type()!, this.days(), this.entries()];
    if (!isAllowed(this.comments())) {
      // Awaited so that the focus moves to the comment only after the warning has closed.
      await this.dialog.open(CharacterWarning).result;
      this.commentField().focus();
      return;
    }
    const { txt_all_days, txt_continue, txt_exceeds, txt_yes_continue } = this.texts();
    if (!isFilledIn(days, entries, this.includesWeekends())) return this.warn(txt_all_days);
    // Exceeding the balance does not rule the request out; it only needs the user's consent.
    const owes = exceedsBalance(type, this.total());
    if (
      owes &&
      !(await this.ask(txt_continue, txt_exceeds, txt_yes_continue, this.words().txt_can))
    ) {
      return;
    }
    await this.send(this.request(requestFor(type, days, entries, this.comments())));
  }

  private request(request: TimeOffRequest): Observable<object> {
    const { absenceCode, leaveStartDate, leaveEndDate, leaveDatesAndHours } = request;
    // The total is summed from the days that are sent, and both sides are compared with two
    // decimals: 7.5 and 8 hours give "15.50", which also matches a planned total read as 15.5.
    const hours = leaveDatesAndHours.reduce((sum, day) => sum + Number(day.leaveHours), 0);
    const asked = [absenceCode, leaveStartDate, leaveEndDate, hours.toFixed(2)];
    // Along with the call goes what is needed to find the request among the planned ones: its
    // number as the key, and absence code, dates and total hours to recognise it by.
    return this.sequences.proven(this.service.setRequestTimeOffData(request), {
      entries: (answered) =>
        listIn(answered(this.service.getRequestTimeOffPlannedData()), 'PlannedTimeOffStatus'),
      key: ({ leaveRequestId }) => leaveRequestId,
      // A total that yields no number becomes undefined here instead of throwing.
      isIt: (planned) =>
        isSame(asked, [
          planned.absenceCode,
          planned.leaveStartDate,
          planned.leaveEndDate,
          readMoney(planned.leaveRequestTotalHours)?.toFixed(2),
        ]),
      texts: {
        // A missing number still gives a string, because the opener of this dialog takes undefined
        // to mean that nothing was sent.
        done: ({ leaveRequestId }) => leaveRequestId ?? '',
        'not done': this.texts().txt_not_sent,
      },
    });
  }

  /**
   * Without a saved result the dialog stays open with its entries. Only the outcome 'refused'
   * blocks another attempt with the same entries; after other outcomes isRefused stays false.
   */
  private async send(request: Observable<object>): Promise<void> {
    const saved = await this.saving.send(request);
    if (saved) this.handle.close(saved.text);
    else this.isRefused.set(this.saving.message()?.outcome === 'refused');
  }

  /**
   * Does not wait for the dialog to close, so the caller goes on at once.
   */
  private warn(message: string): void {
    const { txt_warning: title } = this.texts();
    const buttons = [this.words().txt_cls];
    this.dialog.confirm({ title, message, buttons, size: 'md', closable: true });
  }

  /**
   * True only if the dialog returns the text of the yes button; closing it in another way counts
   * as no. The two button texts must therefore differ.
   */
  private async ask(title: string, message: string, yes: string, no: string): Promise<boolean> {
    const buttons = [yes, no];
    return (
      (await this.dialog.confirm({ title, message, buttons, size: 'md', closable: true })) === yes
    );
  }
}
