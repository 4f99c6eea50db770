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
import { replyTo, type ReplyMessage } from '../../../core/back-office/reply';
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
    @if (preCheck.message()?.retry; as retry) {
      <app-alert-box type="warning" [text]="preCheck.message()!.text" [retry]="retry" />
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

  constructor() {
    effect(() => {
      const [reply, refusal] = [this.preCheck.data(), this.preCheck.message()];
      untracked(() => {
        this.layoutChange.emit(undefined);
        if (reply || (refusal && !refusal.retry)) {
          this.decide(reply?.timeSheetPrecheckWarning?.[0]?.precheckWarning, refusal);
        }
      });
    });
  }

  /** Nobody can go on after a refusal. */
  private async decide(warning?: string | null, refusal?: ReplyMessage): Promise<void> {
    const message = refusal?.text ?? warning;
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
