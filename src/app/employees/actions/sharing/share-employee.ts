import {
  afterRenderEffect,
  Component,
  computed,
  ElementRef,
  inject,
  input,
  signal,
  viewChild,
} from '@angular/core';
import {
  disabled,
  form,
  FormField,
  min,
  readonly,
  required,
  type SchemaPath,
} from '@angular/forms/signals';
import { replyTo, type ReplyMessage } from '../../../core/back-office/reply';
import { inTime } from '../../../core/back-office/sending';
import { Loaded } from '../../../core/messages/loaded';
import { ReplyBox } from '../../../core/messages/reply-box';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { DateField } from '../../../core/ui/date-field/date-field';
import { DialogFrame, DialogHandle } from '../../../core/ui/dialog/dialog';
import { NumberField } from '../../../core/ui/field/number-field';
import { TextField } from '../../../core/ui/field/text-field';
import { textOptions } from '../../../core/ui/select-box/options';
import { SelectBox, type SelectOption } from '../../../core/ui/select-box/select-box';
import { Steps } from '../../../core/ui/steps/steps';
import { Unread } from '../../../core/ui/unread';
import { askBeforeLeaving } from '../../../core/unsaved-work/unsaved-work';
import { titleOf } from '../../change-dialog/title';
import { ClientSharedEmployeeService, type ShareDetails } from './client-shared-employee-service';
import {
  currentRecord,
  deductions,
  fields,
  noEmployment,
  payRate,
  told,
  type ListField,
  type NewEmployment,
  type ShareField,
} from './fields';
import { optionsOf, payrollNews, samePayroll, yesOrNo, type EmployeeAction } from './share-change';
import { ShareSubmission } from './share-submission';

/** Shares an employee with a second company, or transfers them: today's values stand beside the new ones. */
@Component({
  selector: 'app-employee-share-transfer-employee',
  imports: [
    DateField,
    DialogFrame,
    FormField,
    Loaded,
    NumberField,
    ReplyBox,
    SelectBox,
    Steps,
    TextField,
    Unread,
  ],
  templateUrl: './share-employee.html',
  styleUrl: './share-employee.scss',
})
export class ShareEmployee {
  readonly clientEmployee = input.required<SelectedEmployee>();
  readonly employeeAction = input.required<EmployeeAction>();

  private readonly service = inject(ClientSharedEmployeeService);
  protected readonly dialog = inject(DialogHandle);
  protected readonly submission = new ShareSubmission();

  protected readonly title = computed(() =>
    titleOf(`${this.employeeAction()} Employee`, this.clientEmployee(), 50),
  );
  protected readonly steps = ['Employee Details', 'Employment Details', 'Deduction Details'];
  protected readonly currentStepNum = signal(1);
  protected readonly answers = textOptions(['Yes', 'No']);
  protected readonly payrollQuestion =
    "Employee's payroll information will remain the same with no changes to new Company ID.";
  protected readonly payRate = payRate;
  protected readonly payUnits = textOptions([
    'Hour',
    'Week',
    'Month',
    'Bi-Weekly',
    'Semi-Monthly',
    'Year',
  ]);

  private readonly employment = signal(noEmployment);
  /** Whether the payroll information stays the same. */
  protected readonly payrollInfo = signal<string | null>(null);
  /** Where today's payroll information was taken from. */
  private taken: ShareDetails = {};
  protected readonly form = form(this.employment, (employment) => {
    for (const field of fields) {
      const path = employment[field.member] as SchemaPath<unknown>;
      if (field.isFixed) readonly(path);
      disabled(path, { when: () => !this.canFill(field) });
      required(path, { when: () => this.isRequired(field) });
    }
    for (const member of payRate.members) {
      const path = employment[member] as SchemaPath<unknown>;
      disabled(path, { when: () => !this.company.data() });
      required(path, { when: () => this.isRequired(payRate) });
    }
    min(employment.toStandardHours, 0);
    min(employment.toPayRate, 0);
  });

  protected readonly employee = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeShareDetails(employeeId, clientId),
  );
  protected readonly company = replyTo(
    () => this.employment().toClientId ?? undefined,
    (toClientId) => {
      const { employeeId, clientId } = this.clientEmployee();
      return this.service.getEmployeeShareDetails(employeeId, clientId, toClientId);
    },
  );
  /** Before a company is chosen, the companies and today's values; then also what it offers and asks for. */
  private readonly details = computed((): ShareDetails => ({
    ...this.employee.data(),
    ...this.company.data(),
  }));
  private readonly current = computed(() => currentRecord(this.details()));

  protected readonly rows = computed(() =>
    fields
      .filter(({ step }) => step === this.currentStepNum())
      .filter((field) => field.step === 1 || field.isLasting || this.isOffered(field))
      .map((field) => ({ ...field, isRequired: this.isRequired(field) })),
  );
  /** In the order of the rows. */
  protected readonly deductions = computed(() =>
    deductions.map(({ caption, flag }) => ({ caption, text: yesOrNo(this.current()[flag]) })),
  );
  /** Whether the step is; one that waits for the second company's details isn't. */
  protected readonly isComplete = computed(() => {
    const step = this.currentStepNum();
    const members = fields.filter((field) => field.step === step).map(({ member }) => member);
    return (
      !!this.company.data() &&
      [...members, ...(step === 2 ? payRate.members : [])].every((member) =>
        this.form[member]().valid(),
      )
    );
  });

  private readonly content = viewChild<ElementRef<HTMLElement>>('content');

  constructor() {
    askBeforeLeaving(() => !!this.employment().toClientId && !this.submission.isOver());
    // Each step begins at its top. The button that led there may be gone.
    afterRenderEffect(() => {
      this.currentStepNum();
      const content = this.content()?.nativeElement;
      if (!content) return;
      const first = content.querySelector<HTMLElement>('input:enabled') ?? content;
      first.focus({ preventScroll: true });
      content.closest('.modal-body')!.scrollTop = 0;
    });
  }

  protected today({ current }: Pick<ShareField, 'current'>): string {
    return told(current.text, this.current()) || '–';
  }

  protected options(field: ListField): SelectOption<string>[] {
    return optionsOf(field, this.details());
  }

  protected follow(member: keyof NewEmployment, code: string | null): void {
    // Another company has other codes and asks for other details.
    if (member === 'toClientId') {
      this.payrollInfo.set(null);
      this.form().reset({ ...noEmployment, toClientId: code });
    }
    // No list tells the pay period of another pay group, and today's hours are those of a period.
    if (member === 'toPayGroup') {
      const same = this.payrollInfo() === 'Yes' ? samePayroll(this.details()) : {};
      const isSame = code === same.toPayGroup;
      const toPayPeriod = (isSame && same.toPayPeriod) || null;
      this.employment.update((employment) => {
        const isTaken = !isSame && employment.toStandardHours === same.toStandardHours;
        return { ...employment, toPayPeriod, ...(isTaken && { toStandardHours: null }) };
      });
    }
  }

  protected answerPayroll(answer: string | null): void {
    this.payrollInfo.set(answer);
    this.taken = this.details();
    const employment = this.employment();
    const firstStep = fields
      .filter(({ step }) => step === 1)
      .map(({ member }) => [member, employment[member]]);
    this.employment.set({
      ...noEmployment,
      ...(Object.fromEntries(firstStep) as Partial<NewEmployment>),
      ...(answer === 'Yes' && samePayroll(this.details())),
    });
  }

  protected goTo(step: number): void {
    this.submission.saving.clearMessage();
    this.news.set(undefined);
    this.currentStepNum.set(step);
  }

  /** What has changed of today's payroll information, which shall stay the same. */
  protected readonly news = signal<ReplyMessage | undefined>(undefined);

  protected async submit(): Promise<void> {
    const { submission } = this;
    await submission.send(async () => {
      await inTime(this.company.reload());
      if (!this.company.data() || (this.payrollInfo() === 'Yes' && this.takeOver()))
        return undefined;
      return {
        action: this.employeeAction(),
        employee: this.clientEmployee(),
        details: this.details(),
        employment: this.employment(),
        payrollInfo: this.payrollInfo(),
      };
    });
    // Done without a word.
    if (submission.isOver() && !submission.saving.message()) this.dialog.close();
  }

  /** Answers whether the user has to see something first; what they have changed themselves stays. */
  private takeOver(): boolean {
    const versions = [this.taken, this.details()] as const;
    const texts = payrollNews(...versions);
    if (!texts.length) return false;
    const [known, now] = versions.map(samePayroll);
    this.taken = this.details();
    const isSeen = ([member]: [string, unknown]) =>
      this.employment()[member as keyof NewEmployment] === known[member as keyof NewEmployment];
    const changes = Object.fromEntries(Object.entries(now).filter(isSeen));
    this.employment.update((employment) => ({ ...employment, ...changes }));
    this.goTo(2);
    const text = 'The payroll information has changed. Please check it before you submit it:';
    this.news.set({ type: 'warning', text: [text, ...texts].join('\n') });
    return true;
  }

  private isOffered(field: ShareField): boolean {
    return field.kind !== 'list' || this.options(field).length > 0;
  }

  private canFill(field: ShareField): boolean {
    return field.member === 'toClientId' || (!!this.company.data() && this.isOffered(field));
  }

  protected isRequired({ required }: Pick<ShareField, 'required'>): boolean {
    const [asked] = this.details().employmentSecondCompanyDetails ?? [];
    return required === true || (!!required && !!asked?.[required]);
  }
}
