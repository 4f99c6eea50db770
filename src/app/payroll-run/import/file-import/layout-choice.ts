import {
  Component,
  computed,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { reader } from '../../../core/back-office/reader';
import { AlertBox } from '../../../core/messages/alert-box';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { ReadOnlyField } from '../../../core/ui/field/read-only-field';
import { codeOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { PayrollRunTimesheetImportService } from '../payroll-run-timesheet-import-service';

export const noLayout = {
  timeSheetImportLayoutCode: '',
  timeSheetImportLayoutDescription: '',
  timeSheetImportLayoutDelimiter: '',
};

export type ImportLayout = typeof noLayout;

/** Offers the client's import layouts. One that the back office warns of is taken when the user agrees. */
@Component({
  selector: 'app-layout-choice',
  imports: [AlertBox, ReadOnlyField, SelectBox],
  template: `
    @if (message(); as message) {
      <app-alert-box [type]="message.type" [text]="message.text" [retry]="message.retry" />
    }
    @if (layouts().length === 1 && chosen() && options()[0]; as only) {
      <app-read-only-field label="Current Import Layout">{{ only.text }}</app-read-only-field>
    } @else {
      <app-select-box
        label="Current Import Layout"
        placeholder="Select Import Layout"
        [options]="options()"
        [(value)]="code"
      />
    }
  `,
})
export class LayoutChoice {
  private readonly importService = inject(PayrollRunTimesheetImportService);
  private readonly dialog = inject(Dialog);

  readonly layouts = input.required<readonly ImportLayout[]>();
  /** Nothing until the layout may be used. */
  readonly layoutChange = output<ImportLayout | undefined>();

  protected readonly options = computed(() =>
    codeOptions(this.layouts(), 'timeSheetImportLayoutCode', 'timeSheetImportLayoutDescription'),
  );
  /** The only one is chosen by itself; a choice stays when the list is read again. */
  protected readonly code = linkedSignal<readonly ImportLayout[], string | null>({
    source: this.layouts,
    computation: (layouts, former) =>
      layouts.length === 1 ? layouts[0].timeSheetImportLayoutCode : (former?.value ?? null),
  });
  protected readonly chosen = computed(() =>
    this.layouts().find(
      ({ timeSheetImportLayoutCode }) => timeSheetImportLayoutCode === this.code(),
    ),
  );
  private readonly preCheck = reader((code: string) =>
    this.importService.tsImportPrecheckWarning(code),
  );
  /** A refusal stands in a dialog. */
  protected readonly message = computed(() => {
    const message = this.preCheck.message();
    if (message?.type === 'info') return message;
    return message?.retry && { ...message, retry: () => this.check() };
  });

  constructor() {
    effect(() => {
      this.code();
      untracked(() => this.check());
    });
  }

  /** Whether the chosen layout may be used now: also asked before each further file. */
  async check(): Promise<void> {
    const code = this.code();
    this.layoutChange.emit(undefined);
    this.preCheck.stop();
    if (!code) return;
    await this.preCheck.read(code);
    const [data, told] = [this.preCheck.data(), this.preCheck.message()];
    // Another one was chosen meanwhile, or the answer failed to come.
    if ((!data && !told) || told?.retry) return;
    // Nobody can go on after a refusal.
    const isRefused = told?.type === 'warning';
    const message = isRefused ? told.text : data?.timeSheetPrecheckWarning?.[0]?.precheckWarning;
    const answer =
      message &&
      (await this.dialog.confirm({
        title: 'Confirmation',
        message,
        buttons: isRefused ? ['Cancel'] : ['Continue', 'Cancel'],
        size: 'lg',
        closable: true,
      }));
    if (!message || answer === 'Continue') this.layoutChange.emit(this.chosen());
    else this.code.set(null);
  }
}
