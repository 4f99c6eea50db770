/*
 * Lists an employee's deposits and opens the dialogs that view, add, change or remove them or
 * switch paper pay stubs. The portal supplies `calls`, so the same list works with either set of
 * back-office operations. `deposits` holds the reply, from which `record` and `lines` are derived.
 * Each change runs through `change`, which opens the dialog with the current record and reloads
 * the reply afterwards, because the next change needs a fresh checksum.
 */
import {
  booleanAttribute,
  Component,
  computed,
  inject,
  input,
  signal,
  type Type,
} from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { DisplayAlertMessageService } from '../../core/messages/display-alert-message-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import type { GridColumn } from '../../core/ui/data-grid/column';
import { DataGrid } from '../../core/ui/data-grid/data-grid';
import { GridCell } from '../../core/ui/data-grid/templates';
import { BeingSaved } from '../../core/ui/dialog/being-saved';
import { Dialog, type DialogSize } from '../../core/ui/dialog/dialog';
import { leftForms } from '../../core/ui/dialog/left-forms';
import { Icon } from '../../core/ui/icon/icon';
import { MiddleTruncate } from '../../core/ui/text/middle-truncate';
import { joined } from '../../core/ui/text/texts';
import { followActions } from '../details/shown-employee';
import { DeleteDeposit } from './delete-deposit';
import type { DepositChange } from './deposit-change';
import { DepositDetails } from './deposit-details';
import { DepositForm } from './deposit-form';
import {
  amountDisplayText,
  depositsIn,
  getMaskedWithLast4Characters,
  type DepositCalls,
  type DepositLine,
  type Deposits,
} from './deposits';
import { Paperless } from './paperless';

/**
 * Where an employee's pay goes, for both portals. Each brings its calls; more buttons stand inside.
 */
@Component({
  selector: 'app-deposit-list',
  hostDirectives: [Bilingual],
  imports: [BeingSaved, DataGrid, GlobalDisplayMessage, GridCell, Icon, Loaded, PageHeading],
  templateUrl: './deposit-list.html',
  // All columns fit beside the documents, long names on two lines.
  styles: `
    app-data-grid {
      --grid-cell-padding: 0.5rem 0.375rem;
    }
  `,
})
export class DepositList {
  readonly calls = input.required<DepositCalls>();
  /**
   * The bare attribute counts as true; without it the list is for reading only.
   */
  readonly canChange = input(false, { transform: booleanAttribute });
  /** Lines that stay as they are. */
  readonly isLocked = input<(line: DepositLine) => boolean>(() => false);
  /** For the titles of the dialogs */
  readonly employeeName = input('');

  private readonly dialog = inject(Dialog);
  private readonly isOwn = inject(AuthService).getUserType() === 'E';
  protected readonly texts = inject(I18).comp_dir_dep;

  protected readonly forms = leftForms();
  protected readonly deposits = replyTo(this.calls, (calls) => calls.read());
  /**
   * Undefined until a reply is known. A reply without deposits still gives a record, with no
   * lines, so a first account can be added.
   */
  protected readonly record = computed(() => {
    const reply = this.deposits.known();
    return reply && depositsIn(reply);
  });
  protected readonly lines = computed(() => this.record()?.lines);
  /** A change needs the latest checksum. */
  protected readonly isReady = computed(
    () => !!this.record() && !this.deposits.isLoading() && !this.forms.isAwaited(),
  );
  /**
   * Numbers start out masked: 123456789 appears as XXXXX6789, and `digitsOf` leaves 6789 of that.
   * A number of four characters or fewer has nothing masked.
   */
  protected readonly showsNumbers = signal(false);
  /** Nobody wants to hear the letters that mask a number. */
  protected readonly digitsOf = (number: string) => number.replace(/^X+/, '');

  protected readonly columns = computed((): GridColumn<DepositLine>[] => {
    const texts = this.texts();
    // Reads `showsNumbers` when a cell asks for its value, so one switch changes every row.
    const account = ({ accountNumber }: DepositLine) =>
      this.showsNumbers() ? accountNumber : getMaskedWithLast4Characters(accountNumber);
    return [
      { field: 'bankAccountTypeDescription', caption: texts.txt_type, class: 'text-wrap' },
      { field: 'transitNumber', caption: texts.txt_transit },
      { field: 'bankName', caption: texts.txt_bank_name, class: 'text-wrap' },
      { field: 'accountNumber', caption: texts.txt_acc_num, value: account, names: true },
      { field: 'depositMethodDescription', caption: texts.txt_meth, class: 'text-wrap' },
      { field: 'depositAmount', caption: texts.txt_amt_per, value: amountDisplayText },
      { field: 'depositLimit', caption: texts.txt_lmt },
      { field: 'depositLineStatusDescription', caption: texts.txt_stat, class: 'text-wrap' },
      { id: 'actions', caption: '' },
    ];
  });

  constructor() {
    inject(DisplayAlertMessageService).resetGlobalMessage();
    // Needs the injection context of the constructor, because it injects a service and ties its
    // subscription to this component.
    followActions(this.deposits);
  }

  protected add(): Promise<void> {
    // With no line opened, the dialog falls back to `newLine`.
    return this.edit(undefined, this.texts().popup.txt_add);
  }

  protected edit(line?: DepositLine, title = this.texts().popup.txt_edit): Promise<void> {
    // The reply that filled the list also brings the account types and methods to choose from, so
    // the form needs no request of its own.
    const choices = this.deposits.known();
    return this.change(DepositForm, title, 'lg', { opened: line, choices });
  }

  protected remove(line: DepositLine): Promise<void> {
    return this.change(DeleteDeposit, this.texts().popup.txt_del, 'sm', { opened: line });
  }

  protected changePaperless(): Promise<void> {
    const { popup } = this.texts();
    // Users of type "E" read other words than the rest; the dialog and its call are the same.
    const [title, label] = this.isOwn
      ? [popup.txt_paper, popup.txt_get_paper]
      : [popup.txt_unenroll, popup.txt_ples_paystub];
    return this.change(Paperless, title, 'sm', { label });
  }

  protected view(line: DepositLine): void {
    const title = this.titled(this.texts().popup.txt_view);
    // Nothing can change in this dialog, so it gets no calls and the list is not reloaded after
    // it.
    this.dialog.open(DepositDetails, { inputs: { title, line } });
  }

  private async change(
    content: Type<DepositChange>,
    title: string,
    size: DialogSize,
    more: object = {},
  ): Promise<void> {
    // The record must have been read before any dialog that changes something is opened; `isReady`
    // tells when that is so.
    const [calls, reply, record] = [this.calls(), this.deposits, this.record()!];
    // `record` is the state at opening, while `latest` passes the signal itself. `proven` reads it
    // at the moment of sending and so uses the checksum of the newest reply.
    const latest = this.record as () => Deposits;
    const inputs = { calls, reply, record, latest, title: this.titled(title), ...more };
    await this.forms.resultOf(this.dialog.open(content, { size, inputs }));
    // Reloads whatever the result was, since a dialog that ended without a clear answer may still
    // have changed the deposits.
    this.deposits.reload();
  }

  private titled(text: string): string {
    // Long names are shortened to 25 so that the title keeps its leading words in view.
    return joined(' - ', text, new MiddleTruncate().transform(this.employeeName(), 25));
  }
}
