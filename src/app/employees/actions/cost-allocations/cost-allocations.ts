/*
 * Shows the cost allocation lines of one employee in a dialog, lets them be added, changed and
 * removed, and sends the whole list on submit. The reply for the selected employee fills the draft
 * that the form edits, and also supplies the codes to choose from. Edits and removals change only
 * the form's lines; the total, the message and the grid follow from these. A list that doesn't add
 * up to 100 is refused, and saving sends the checksum that was read along with the renumbered
 * lines.
 */
import { Component, computed, inject, input } from '@angular/core';
import { form, validate } from '@angular/forms/signals';
import { newRecord } from '../../../core/back-office/back-office';
import { replyTo } from '../../../core/back-office/reply';
import type { Saved, SaveMessage } from '../../../core/back-office/save';
import { ReplyBox } from '../../../core/messages/reply-box';
import { readMoney } from '../../../core/money/money';
import type { SelectedEmployee } from '../../../core/session/session-fields';
import { cellText } from '../../../core/ui/data-grid/cell-text';
import type { GridColumn } from '../../../core/ui/data-grid/column';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { FormDialog } from '../../../core/ui/dialog/form-dialog';
import { toldAs } from '../../../core/ui/field/clashes';
import { codeOptions, toldApart, withOwn } from '../../../core/ui/select-box/options';
import type { SelectOption } from '../../../core/ui/select-box/select-box';
import { joined } from '../../../core/ui/text/texts';
import { LineList } from '../../change-dialog/line-list';
import { titleOf } from '../../change-dialog/title';
import { AllocationForm, type Allocation, type Cost } from './allocation-form';
import { ClientEmployeeCostAllocation } from './client-employee-cost-allocation';

/**
 * For 'job' this gives jobCode and jobDescription, either of which may be absent or null.
 */
type Coded<Name extends Cost> = Partial<
  Record<`${Name}Code` | `${Name}Description`, string | null>
>;

interface AllocationsReply {
  availableCompanyLocations: Coded<'location'>[];
  availableCompanyDivisions: Coded<'division'>[];
  availableCompanyDepartments: Coded<'department'>[];
  availableCompanyProjects: Coded<'project'>[];
  availableCompanyJobCodes: Coded<'job'>[];
  employeeCostAllocations: { allocationLineItems: Allocation[]; recordChecksum: string }[];
}

const not100: SaveMessage = {
  type: 'danger',
  text: 'Data is saved only when total is EXACTLY 100% and Submit is clicked',
  outcome: 'refused',
};

/** By which costs an employee's pay is split. The list is changed here, and sent as a whole. */
@Component({
  selector: 'app-employee-payroll-cost-allocation',
  imports: [FormDialog, LineList, ReplyBox],
  template: `
    <app-form-dialog
      saveText="Submit"
      [title]="title()"
      [form]="form"
      [record]="reply"
      [save]="save"
      [closeAfter]="5000"
    >
      @if (message(); as message) {
        <app-reply-box [of]="message" />
      }
      <app-line-list
        label="Cost Allocation Defaults"
        addText="Add"
        [lines]="form.lines().value()"
        [columns]="columns"
        (edited)="edit($event)"
        (removed)="askToRemove($event)"
      />
      <p class="text-end fw-semibold mb-0">Total: {{ percent(total()) }}</p>
    </app-form-dialog>
  `,
  styles: `
    /* So that five names leave room for the buttons. */
    app-line-list {
      --grid-cell-padding: 0.625rem 0.5rem;
      --grid-wrap-width: 6.5em;
    }
  `,
})
export class CostAllocations {
  readonly clientEmployee = input.required<SelectedEmployee>();

  private readonly service = inject(ClientEmployeeCostAllocation);
  private readonly dialog = inject(Dialog);

  protected readonly title = computed(() =>
    titleOf('Cost Allocation Defaults', this.clientEmployee(), 50),
  );
  protected readonly reply = replyTo(this.clientEmployee, ({ employeeId, clientId }) =>
    this.service.getEmployeeCostAllocationsData<AllocationsReply>(employeeId, clientId),
  );
  protected readonly form = form(
    this.reply.draft((reply) => ({
      lines: reply?.employeeCostAllocations?.[0]?.allocationLineItems ?? [],
    })),
    ({ lines }) => {
      // An empty list passes, so all allocations can be removed. The total is declared further
      // down, which works because this callback runs only once the fields are initialised.
      validate(lines, ({ value }) =>
        value().length && this.total() !== 100 ? { kind: 'total' } : undefined,
      );
      // Stored and entered lines are compared as the text of their columns, so a new line number
      // or another field without a column doesn't count as a difference. Undefined means that both
      // read the same.
      toldAs(
        lines,
        () => 'Cost Allocation Defaults',
        (stored) => {
          // The back office fills in what the user has left out.
          const [text, entered] = [stored, this.form.lines().value()].map((lines) =>
            this.textOf(lines),
          );
          return text === entered ? undefined : text;
        },
      );
    },
  );
  protected readonly total = computed(() => totalOf(this.form.lines().value()));
  /**
   * Waits until the lines are touched, so that a stored list with a wrong total doesn't show an
   * error as soon as the dialog opens.
   */
  protected readonly message = computed(() => {
    const lines = this.form.lines();
    return lines.touched() && lines.invalid() ? not100 : undefined;
  });

  protected readonly percent = percent;
  /**
   * Also decides what textOf compares: a field without a column here goes unnoticed there.
   */
  protected readonly columns: GridColumn<Allocation>[] = [
    this.costColumn('location', 'Location'),
    this.costColumn('division', 'Division'),
    this.costColumn('department', 'Department'),
    this.costColumn('project', 'Project/Cost Center'),
    this.costColumn('job', 'Job'),
    { id: 'percent', value: ({ allocationPercentage }) => percent(allocationPercentage) },
  ];

  /**
   * Declared after the columns that depend on it. That works because they read it inside computed
   * signals and cell functions, not while being built.
   */
  private readonly options = computed(() => {
    const reply = this.reply.data();
    return {
      location: optionsOf(reply?.availableCompanyLocations, 'location'),
      division: optionsOf(reply?.availableCompanyDivisions, 'division'),
      department: optionsOf(reply?.availableCompanyDepartments, 'department'),
      project: optionsOf(reply?.availableCompanyProjects, 'project'),
      job: optionsOf(reply?.availableCompanyJobCodes, 'job'),
    };
  });

  /** Named as in the list that the code was chosen from */
  private costColumn(cost: Cost, caption: string): GridColumn<Allocation> {
    // The lists may be long, and each cell asks.
    const names = computed(() => namesOf(this.options()[cost]));
    // A line without a code shows its description. A code that is no longer offered isn't among
    // the names, so the line's own code and description are added to the options for that lookup.
    const value = (line: Allocation) => {
      const [code, description] = [line[`${cost}Code`], line[`${cost}Description`]];
      if (!code) return description;
      const own = () => namesOf(withOwn(this.options()[cost], code, description));
      return names().get(code) ?? own().get(code);
    };
    return { id: cost, caption, value, wrap: true };
  }

  private textOf(lines: readonly Allocation[]): string {
    return lines
      .map((line) => joined(', ', ...this.columns.map((column) => cellText(column, line))))
      .join('; ');
  }

  protected async edit(line?: Allocation): Promise<void> {
    const inputs = { line, options: this.options() };
    const { result } = this.dialog.open<Saved<Allocation>>(AllocationForm, { size: 'sm', inputs });
    const entered = (await result)?.data;
    if (!entered) return;
    // Lines are found by identity, since two may have equal contents. The line passed in must
    // therefore be the very object held in the form; a copy would replace nothing.
    this.changeLines((lines) =>
      line ? lines.map((one) => (one === line ? entered : one)) : [...lines, entered],
    );
  }

  protected async askToRemove(line: Allocation): Promise<void> {
    const message = 'Are you sure you want to delete this record?';
    if ((await this.dialog.confirm({ message })) !== 'Yes') return;
    this.changeLines((lines) => lines.filter((one) => one !== line));
  }

  private changeLines(change: (lines: Allocation[]) => Allocation[]): void {
    this.form.lines().controlValue.update(change);
  }

  protected readonly save = () => {
    const { employeeId, clientId } = this.clientEmployee();
    // With nothing stored yet, newRecord goes out in place of a checksum. The reply itself must
    // have arrived, or this throws.
    const [stored] = this.reply.data()!.employeeCostAllocations ?? [];
    // The spread keeps fields that the dialog doesn't show, and the position replaces the old
    // number: lines numbered 4 and 7 go out as 1 and 2.
    return this.service.setEmployeeCostAllocationsData({
      employeeId,
      clientId,
      recordChecksum: stored ? stored.recordChecksum : newRecord,
      allocationLineItems: this.form
        .lines()
        .value()
        .map((line, index) => ({ ...line, lineItemsIndex: String(index + 1) })),
    });
  };
}

/** Without the noise that binary fractions leave: 33.33 + 33.33 + 33.34 is 100. */
function totalOf(lines: readonly Allocation[]): number {
  // A sum such as 99.99999999999999 becomes 100 at eight decimals, while 99.999 stays as it is and
  // is refused. A share without a readable amount counts as 0.
  const total = lines.reduce((sum, line) => sum + (readMoney(line.allocationPercentage) ?? 0), 0);
  return Number(total.toFixed(8));
}

/**
 * Eight decimals match the rounding in totalOf, so a refused total is never shown as 100.00%.
 */
const shares = new Intl.NumberFormat('en-US', {
  minimumFractionDigits: 2,
  maximumFractionDigits: 8,
});

/** With all decimals: three times 33.333 isn't 100. */
function percent(share: Allocation['allocationPercentage']): string {
  return `${shares.format(readMoney(share) ?? 0)}%`;
}

function namesOf(options: readonly SelectOption<string>[]): Map<string, string> {
  return new Map(toldApart(options).map(({ value, text }) => [value, text]));
}

function optionsOf<Name extends Cost>(
  entries: Coded<Name>[] | undefined,
  name: Name,
): SelectOption<string>[] {
  // The empty value lets a chosen code be taken back. Without any codes the list stays empty
  // rather than holding just the prompt.
  const options = codeOptions(entries, `${name}Code`, `${name}Description`);
  return options.length ? [{ value: '', text: 'Select...' }, ...options] : options;
}
