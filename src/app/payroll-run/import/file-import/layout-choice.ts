import {
  Component,
  computed,
  DestroyRef,
  effect,
  inject,
  input,
  linkedSignal,
  output,
  untracked,
} from '@angular/core';
import { catchError, firstValueFrom, map, throwError, timeout } from 'rxjs';
import { Refusal } from '../../../core/back-office/refusal';
import { accepted, reasonOf, replyTo } from '../../../core/back-office/reply';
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

const changedText = 'This has changed since you chose the layout:\n\n';

/** Milliseconds until nothing is imported, for want of an answer */
const patience = 120_000;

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
  private readonly destroyRef = inject(DestroyRef);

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

  /** The warning in spite of which the user goes on */
  private agreed = '';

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

  private async decide(warning?: string | null): Promise<void> {
    if (await this.agreesTo(this.refusal() ?? warning)) this.layoutChange.emit(this.chosen());
    else this.code.set(null);
  }

  /**
   * For the press that imports: asks where the warning is another one by now. Somebody else may have entered
   * hours since, which would be replaced.
   */
  async isStillAgreed(): Promise<boolean> {
    const reading = this.importService.tsImportPrecheckWarning(this.code()!).pipe(
      timeout(patience),
      map(accepted),
      // Also where no answer came, nothing was imported.
      catchError((error) => throwError(() => new Refusal(reasonOf(error)))),
    );
    const warning = (await firstValueFrom(reading)).timeSheetPrecheckWarning?.[0]?.precheckWarning;
    if (this.destroyRef.destroyed) return false;
    return (warning ?? '') === this.agreed || this.agreesTo(warning, changedText);
  }

  /** Nobody can go on after a refusal. */
  private async agreesTo(message?: string | null, heading = ''): Promise<boolean> {
    const answer =
      message &&
      (await this.dialog.confirm({
        title: 'Confirmation',
        message: heading + message,
        buttons: this.refusal() ? ['Cancel'] : ['Continue', 'Cancel'],
        size: 'lg',
        closable: true,
      }));
    if (message && answer !== 'Continue') return false;
    this.agreed = message ?? '';
    return true;
  }
}
