/*
 * Records that an employee leaves, with reason, dates, COBRA event and a successor for those they
 * lead. One read gives the stored facts, which decide through the form's rules which fields are
 * shown, enabled or required. A second read, of the client's employees, is asked for just where a
 * successor may be named. Since hidden and disabled fields keep their values, `save` checks the
 * same conditions again before it sends them.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { disabled, form, FormField, hidden, required } from '@angular/forms/signals';
import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import { newRecord } from '../../../core/back-office/back-office';
import { filled } from '../../../core/back-office/filled';
import { replyTo, textsOf } from '../../../core/back-office/reply';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { ReplyBox } from '../../../core/messages/reply-box';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { DateField } from '../../../core/ui/date-field/date-field';
import { answered } from '../../../core/ui/field/answered';
import { RadioField } from '../../../core/ui/field/radio-field';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { Icon } from '../../../core/ui/icon/icon';
import { codeOptions, toldApart } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { RecordChange } from '../../change-dialog/record-change';
import { ClientEmployeePayrateService } from '../../client-employee-payrate-service';
import { TerminationService } from './hr-services';

/**
 * Stands in for whatever the reply leaves out. The two null flags mean that the answer is unknown,
 * which the form treats differently from both true and false.
 */
const noTermination = {
  jobCode: '',
  statusDescription: '',
  employmentTypeDescription: '',
  availableSupervisorIds: [] as string[],
  employeeIsASupervisor: null as boolean | null,
  cobraEligible: null as boolean | null,
  recordChecksum: newRecord,
};

interface TerminationReply {
  availableReasonCodes: { reasonCode: string; reasonDescription: string; reasonType: string }[];
  qualifyEvents: { qualifyingEvent: string }[];
  employeeTermination: (typeof noTermination)[];
  /** Lists of texts, by what they are about. */
  terminationInformationWarnings: Record<string, string[]>[];
}

type TerminationType = 'voluntary' | 'involuntary';

@Component({
  selector: 'app-employee-termination',
  imports: [
    DateField,
    FormField,
    Icon,
    RadioField,
    ReadOnlyField,
    RecordChange,
    ReplyBox,
    SelectBox,
  ],
  templateUrl: './termination.html',
})
export class Termination {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(TerminationService);
  private readonly payrateService = inject(ClientEmployeePayrateService);
  private readonly dates = inject(DateFormatter);

  protected readonly record = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeTerminationData<TerminationReply>(employeeId, clientId),
  );
  /**
   * Always an object, even before the reply has come, so the rules and `save` can read its members
   * without checks.
   */
  private readonly stored = computed(() =>
    filled(this.record.known()?.employeeTermination?.[0], noTermination),
  );
  protected readonly facts = computed(() => {
    const { jobCode, statusDescription, employmentTypeDescription } = this.stored();
    return [
      { label: 'Current Job', text: jobCode || '–' },
      { label: 'Current Employment Status', text: statusDescription || '–' },
      { label: 'Current Employment Type', text: employmentTypeDescription || '–' },
    ];
  });
  /** Where the back office doesn't tell whether someone leads others or is covered, the user may. */
  private readonly mayLead = computed(
    () => !!this.record.known() && this.stored().employeeIsASupervisor !== false,
  );
  /**
   * Unlike `mayLead`, this doesn't wait for the reply: until it says false, the event stays
   * visible.
   */
  private readonly mayBeCovered = computed(() => this.stored().cobraEligible !== false);
  /**
   * The texts of all topics in the first entry are put into one list. The reply may have null
   * here, which ends as no warnings.
   */
  protected readonly warnings = computed(() =>
    textsOf(Object.values(this.record.known()?.terminationInformationWarnings?.[0] ?? {})),
  );

  protected readonly form = form(
    signal({
      status: null as string | null,
      type: null as TerminationType | null,
      reason: null as string | null,
      date: null as NgbDateStruct | null,
      qualifyingEvent: null as string | null,
      rehireOk: null as boolean | null,
      lastWorkDay: null as NgbDateStruct | null,
      regret: null as boolean | null,
      successor: null as string | null,
      turnOffDeposit: null as boolean | null,
    }),
    (termination) => {
      // Together with the `required` rule below there are three cases: eligible makes the event
      // mandatory, unknown shows it as optional, and not eligible hides it. Signal forms don't
      // validate hidden fields, so a hidden event can't block saving.
      hidden(termination.qualifyingEvent, { when: () => !this.mayBeCovered() });
      hidden(termination.regret, {
        when: ({ valueOf }) => valueOf(termination.type) !== 'voluntary',
      });
      // The successor has the same three cases: mandatory for a known supervisor, optional where
      // it is unknown, and disabled for someone who leads nobody.
      disabled(termination.successor, { when: () => !this.mayLead() });
      required(termination.status);
      required(termination.reason);
      required(termination.date);
      required(termination.qualifyingEvent, { when: () => !!this.stored().cobraEligible });
      // Angular's `required` takes false for an empty value, which would rule out No as an answer.
      // The yes/no questions go through `answered` instead.
      answered(termination.rehireOk);
      required(termination.lastWorkDay);
      required(termination.successor, { when: () => !!this.stored().employeeIsASupervisor });
      answered(termination.turnOffDeposit);
    },
  );

  protected readonly statuses = [{ value: 'TM', text: 'Term' }];
  protected readonly types: { value: TerminationType; text: string }[] = [
    { value: 'voluntary', text: 'Voluntary: Separation initiated by the employee' },
    { value: 'involuntary', text: 'Involuntary: Separation initiated by the employer/client' },
  ];
  /**
   * Without a type all reasons are offered. 'involuntary' keeps those of type 'I', and 'voluntary'
   * keeps every other one, including reasons whose type is empty or some other letter.
   */
  protected readonly reasons = computed(() => {
    const type = this.form.type().value();
    const reasons = this.record
      .known()
      ?.availableReasonCodes?.filter(
        ({ reasonType }) => !type || (reasonType === 'I') === (type === 'involuntary'),
      );
    return codeOptions(reasons, 'reasonCode', 'reasonDescription');
  });
  protected readonly events = computed(() =>
    codeOptions(this.record.known()?.qualifyEvents, 'qualifyingEvent'),
  );
  /**
   * Used for both the termination date and the date of the qualifying event, so the two can't
   * differ.
   */
  protected readonly day = computed(() => this.dates.format(this.form.date().value()));

  /**
   * Gives undefined instead of a client id before the reply has come and for someone who is known
   * to lead nobody, as there is no list to ask for then.
   */
  protected readonly colleagues = replyTo(
    () => (this.mayLead() ? this.clientEmployee().clientId : undefined),
    (clientId) => this.payrateService.getEmployeeListDetails('A', clientId),
  );
  /** Those whom the back office proposes stand first. */
  protected readonly successors = computed(() => {
    // Undefined tells a list that is still loading from one that came back empty.
    if (this.colleagues.isLoading()) return undefined;
    // The plus signs turn membership into 1 or 0, so a proposed colleague sorts before the others.
    // With E3, E5 and E7 listed and E7 proposed, the order becomes E7, E3, E5: the sort is stable
    // and keeps the list's order within each group. The employee who leaves is taken out, as
    // nobody can succeed themselves.
    const proposed = new Set(this.stored().availableSupervisorIds);
    const colleagues = this.colleagues.data()?.availableEmployees;
    return toldApart(codeOptions(colleagues, 'employeeId', 'employeeName'))
      .filter(({ value }) => value !== this.clientEmployee().employeeId)
      .toSorted((a, b) => +proposed.has(b.value) - +proposed.has(a.value));
  });

  /**
   * Reads again just on opening, and just if the last read ended in a warning. A list that came
   * without one is kept.
   */
  protected readColleaguesAgain(isOpen: boolean): void {
    if (isOpen && this.colleagues.message()?.type === 'warning') void this.colleagues.reload();
  }

  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    const termination = this.form().value();
    // An event may have been entered before it was hidden, and its value outlives that. Testing
    // `mayBeCovered` again keeps it out of the request, and an empty event leaves its date empty
    // as well.
    const qualifyingEvent = (this.mayBeCovered() && termination.qualifyingEvent) || '';
    // Other leftovers are dropped in the same way: a regret entered before the type became
    // involuntary is sent as false, and a successor counts just while `mayLead` holds. An
    // unanswered regret is also sent as false.
    return this.service.setEmployeeTerminationData({
      employeeId,
      clientId,
      recordChecksum: this.stored().recordChecksum,
      statusCode: termination.status,
      terminationDate: this.day(),
      reasonCode: termination.reason,
      regret: termination.type === 'voluntary' && termination.regret === true,
      rehireOk: termination.rehireOk,
      turnOffACH: termination.turnOffDeposit,
      supervisorId: (this.mayLead() && termination.successor) || '',
      qualifyingEvent,
      qualifyingEventDate: qualifyingEvent && this.day(),
      lastDayWorked: this.dates.format(termination.lastWorkDay),
    });
  };
}
