/*
 * Edits one line of a ledger tab in a dialog, or adds one, and sends it to the back office. What
 * differs between tabs (labels, codes, lines, the shape of a change) comes from the `tab` input,
 * so the component itself only asks whether the tab is the accounting system. Lines, options and
 * the checksum derive from the `ledger` input, a reading shared with the page, and so follow every
 * newer reading while the dialog is open. Saving checks the code against those lines first, and
 * then sends the checksum together with the line's place.
 */
import { Component, computed, inject, input } from '@angular/core';
import { form, FormField, required } from '@angular/forms/signals';
import { of } from 'rxjs';
import { draftOf } from '../../core/back-office/draft';
import { replyTo } from '../../core/back-office/reply';
import { Sequences } from '../../core/back-office/sequences';
import { ReplyBox } from '../../core/messages/reply-box';
import { FormDialog } from '../../core/ui/dialog/form-dialog';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { GeneralLedgerService, type Ledger } from './general-ledger-service';
import {
  accountingSystem,
  checksumOf,
  type LedgerLine,
  type LedgerRead,
  type LedgerTab,
} from './ledger-tabs';

/** Adds a line to a tab of the general ledger, or changes one. */
@Component({
  selector: 'app-edit-ledger-line',
  imports: [FormDialog, FormField, ReplyBox, SelectBox, TextField],
  template: `
    <app-form-dialog
      saveText="Confirm"
      [title]="title()"
      [form]="form"
      [record]="ledger()"
      [save]="save"
      [isNew]="!line()"
    >
      @if (choosesCode()) {
        @if (codes.message(); as message) {
          <app-reply-box [of]="message" />
        }
        <app-select-box
          [label]="tab().codeLabel"
          [placeholder]="missing()"
          [options]="options()"
          [formField]="form.code"
        />
      }
      <app-text-field [label]="tab().formatLabel" [formField]="form.format" />
      <section>
        <h2 class="h6">Account Format Entry Guide</h2>
        <dl class="small">
          @for (part of parts; track part.code) {
            <div>
              <dt>{{ part.name }}:</dt>
              <dd>{{ part.code }}</dd>
            </div>
          }
        </dl>
      </section>
    </app-form-dialog>
  `,
  styles: `
    dl {
      columns: 2 13rem;
      column-gap: 2rem;
      margin: 0;
    }

    dl div {
      display: flex;
      justify-content: space-between;
      break-inside: avoid;
    }

    dt {
      font-weight: 400;
    }

    dd {
      margin: 0;
      font-family: var(--bs-font-monospace);
    }
  `,
})
export class EditLedgerLine {
  readonly tab = input.required<LedgerTab>();
  readonly ledger = input.required<Ledger>();
  /** None when one is added. */
  readonly line = input<LedgerLine>();

  private readonly generalLedgerService = inject(GeneralLedgerService);
  private readonly sequences = inject(Sequences);

  private readonly isSystem = computed(() => this.tab() === accountingSystem);
  /**
   * The line of a format keeps its code for good, so the box shows for a new line, or for the
   * accounting system, which can be exchanged.
   */
  protected readonly choosesCode = computed(() => !this.line() || this.isSystem());
  protected readonly title = computed(() => {
    const line = this.line();
    // Adding on the tax tab gives "Add Tax Account Format", editing a line named Bonus "Edit
    // Bonus".
    return `${line ? 'Edit' : 'Add'} ${line && !this.isSystem() ? line.name : this.tab().name}`;
  });

  /** The reading of the whole ledger mostly brings them. */
  protected readonly codes = replyTo(
    () => {
      const { codes, requestType } = this.tab();
      const reply = this.ledger().known();
      // Names a request only if the box is shown, the ledger is known and its reply lacks this
      // tab's list. An empty list counts as brought.
      return this.choosesCode() && reply && !codes(reply) ? requestType : undefined;
    },
    (requestType) => this.generalLedgerService.getGeneralLedgerData(requestType),
  );
  /**
   * The ledger is spread last, so that its record and checksum win over anything of the same name
   * in the reply with the codes.
   */
  private readonly reply = computed((): LedgerRead => ({
    ...this.codes.data(),
    ...this.ledger().known(),
  }));

  private readonly lines = computed(() => this.tab().lines(this.reply()));
  /** Somebody else may have moved, changed or deleted the line meanwhile. */
  private readonly stored = computed(() =>
    this.lines().find(({ code }) => this.isSystem() || code === this.line()?.code),
  );
  /** Each code has one format. */
  private readonly taken = computed(() =>
    this.line() || this.isSystem() ? [] : this.lines().map(({ code }) => code),
  );
  /**
   * Undefined until there is a list of codes. A taken code stays visible, but can't be chosen.
   */
  protected readonly options = computed(() =>
    this.tab()
      .codes(this.reply())
      ?.map(({ code, name }) => ({
        value: code,
        text: name,
        disabled: this.taken().includes(code),
      })),
  );
  /** Nothing but the name is known of an accounting system that is no longer offered: it can't be sent. */
  protected readonly missing = computed(() => {
    // The tab looks the system's code up by name and gives '' when nothing on offer matches.
    // Without the check of `options`, the hint would already show before the list has come.
    const { code, name } = this.stored() ?? {};
    return this.options() && name && !code ? `${name} is no longer available` : '';
  });

  /**
   * On a format tab, a new line matches no stored one, so its draft starts with a null code and an
   * empty format.
   */
  protected readonly form = form(
    draftOf(this.stored, (line) => ({ code: line?.code ?? null, format: line?.format ?? '' })),
    (line) => {
      required(line.code);
      required(line.format);
    },
  );

  protected readonly save = () => {
    const { code, format } = this.form().value();
    // Somebody else may have added it meanwhile.
    const isTaken = this.taken().includes(code!);
    // Answers like a refusal, but sends nothing. `taken` is empty for an edit, so this concerns
    // additions.
    if (isTaken) return of({ errorMessage: ['This code has a format by now.'] });
    // Found by identity, as `stored` is an element of the same `lines`. The third line goes out
    // with ID 2; a new line isn't found, and its -1 becomes 0.
    const place = this.lines().findIndex((line) => line === this.stored());
    const change = this.generalLedgerService.setGeneralLedgerData({
      recordChecksum: checksumOf(this.reply()),
      ...this.tab().change({ code: code!, format }, Math.max(0, place)),
    });
    // An addition also hands over a test for its code and format. The test reads `lines` when it
    // is run, and so sees the reading of that moment.
    if (this.line()) return change;
    return this.sequences.added(change, this.ledger(), () =>
      this.lines().some((line) => line.code === code && line.format === format),
    );
  };

  /** What a format may hold in place of an account. */
  protected readonly parts = [
    { name: 'Employee Location', code: 'EELC' },
    { name: 'Employee Department', code: 'EEDP' },
    { name: 'Employee 2nd Department', code: 'EEDP2' },
    { name: 'Employee Division', code: 'EEDV' },
    { name: 'Employee Project', code: 'EEPR' },
    { name: 'Employee Job', code: 'EEJB' },
  ];
}
