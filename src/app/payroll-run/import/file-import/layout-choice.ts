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
import { replyTo } from '../../../core/back-office/reply';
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
    @if (!refusal() && preCheck.message(); as message) {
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
  readonly preCheck = replyTo(
    () => this.code() ?? undefined,
    (code) => this.importService.tsImportPrecheckWarning(code),
  );

  protected readonly refusal = computed(() => {
    const message = this.preCheck.message();
    return message?.type === 'warning' && !message.retry ? message.text : undefined;
  });

  constructor() {
    effect(() => {
      // The same answer counts anew for another file.
      const isLoading = this.preCheck.isLoading();
      const [reply, message] = [this.preCheck.data(), this.preCheck.message()];
      untracked(() => {
        this.layoutChange.emit(undefined);
        if (isLoading || !(reply || message) || message?.retry) return;
        this.decide(reply?.timeSheetPrecheckWarning?.[0]?.precheckWarning);
      });
    });
  }

  /** Nobody can go on after a refusal. */
  private async decide(warning?: string | null): Promise<void> {
    const refusal = this.refusal();
    const message = refusal ?? warning;
    const answer =
      message &&
      (await this.dialog.confirm({
        title: 'Confirmation',
        message,
        buttons: refusal ? ['Cancel'] : ['Continue', 'Cancel'],
        size: 'lg',
        closable: true,
      }));
    if (!message || answer === 'Continue') this.layoutChange.emit(this.chosen());
    else this.code.set(null);
  }
}
