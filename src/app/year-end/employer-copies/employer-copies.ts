/*
 * Offers a dialog in which the user picks a type of copy, a year and, for types that have holders,
 * the employees, and then downloads a single PDF. The choices form a chain of signals: the type
 * brings its years, the type and year together bring the employees, and a new list of employees
 * trims the selection. The chosen type supplies the requests and the file name, so this component
 * knows no endpoint itself. The last step checks the entries and the size of the selection before
 * it starts the download.
 */
import { Component, computed, inject, input, linkedSignal, signal } from '@angular/core';
import { replyTo } from '../../core/back-office/reply';
import { ReportYears } from '../../core/dates/report-years';
import { AlertBox } from '../../core/messages/alert-box';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { DialogFrame, DialogHandle } from '../../core/ui/dialog/dialog';
import { Entries } from '../../core/ui/field/entries';
import { chosenOf } from '../../core/ui/select-box/chosen-of';
import { codeOptions } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { formDownload } from '../form-download';
import type { CopyType } from './copy-types';

/**
 * The limit is inclusive: 300 employees go through, 301 bring a warning instead of a request. The
 * select box itself doesn't stop at it.
 */
const mostForms = 300;

/** One PDF with the employer's copies of a year's forms, for the chosen employees. */
@Component({
  selector: 'app-employer-copies',
  imports: [AlertBox, DialogFrame, Loaded, ReplyBox, SelectBox],
  template: `
    <app-dialog-frame title="Tax Statements">
      <ng-content />
      @if (type(); as type) {
        @if (type.note) {
          <p class="small text-body-secondary">{{ type.note }}</p>
        }
        <div class="row row-cols-1 row-cols-sm-2 g-3 mb-3">
          <app-select-box
            label="Employer's Copy Type"
            [options]="typeOptions()"
            [(value)]="typeIndex"
          />
          <app-select-box
            leadsFirst
            label="Year"
            placeholder="Select Year"
            [options]="yearOptions()"
            [hint]="yearOptions()?.length === 0 ? 'No Years to display' : ''"
            [(value)]="year"
          />
        </div>
        <app-reply-box [of]="years.message()" />
        @if (year() && type.holders) {
          <h2 class="h5 border-top pt-3">Selection</h2>
          <ng-container *appLoaded="holders">
            @if (holderOptions()?.length) {
              <app-select-box
                multiple
                label="Employees"
                allText="SELECT ALL"
                placeholder="Select Employees"
                counts
                [summary]="chosen().length > 1 ? chosen().length + ' employees' : ''"
                [options]="holderOptions()"
                [(value)]="chosen"
              />
              <div class="d-flex flex-wrap align-items-center gap-3 my-2">
                <span role="status">Selected Employees Count: {{ chosen().length }}</span>
                <button
                  type="button"
                  class="btn btn-sm btn-outline-primary"
                  [disabled]="!chosen().length"
                  (click)="chosen.set([])"
                >
                  Unselect ALL
                </button>
              </div>
              <p class="small text-body-secondary mb-0">
                <span [class.too-many]="chosen().length > mostForms">
                  Maximum number of selections allowed is {{ mostForms }}.
                </span>
                <br />
                Load time varies on the number of forms selected.
              </p>
            } @else {
              <p class="mb-0">No Employees available for the selected criteria.</p>
            }
          </ng-container>
        }
        <app-reply-box class="mt-3" [of]="download.message()" />
      } @else {
        <app-alert-box type="warning" text="User restricted access." />
      }
      <ng-container dialogFooter>
        <button type="button" class="btn btn-outline-primary" (click)="dialog.dismiss()">
          Cancel
        </button>
        @if (type(); as type) {
          <button
            type="button"
            class="btn btn-primary"
            [disabled]="!canDownload() || download.isRunning()"
            (click)="downloadDocument(type)"
          >
            {{ download.isRunning() ? 'Please wait...' : 'Download ' + type.typeDescription }}
          </button>
        }
      </ng-container>
    </app-dialog-frame>
  `,
  styles: `
    .too-many {
      color: #d50032;
      font-weight: 500;
    }
  `,
})
export class EmployerCopies {
  /**
   * The order counts: it is the order in the select box, and the first type is chosen at the
   * start.
   */
  readonly copyTypes = input.required<readonly CopyType[]>();

  private readonly reportYears = inject(ReportYears);
  private readonly entries = inject(Entries);
  protected readonly dialog = inject(DialogHandle);
  protected readonly mostForms = mostForms;

  /**
   * The value of an option is its position in `copyTypes`, which `type` uses to look the type up
   * again. The second type thus has the value 1.
   */
  protected readonly typeOptions = computed(() =>
    this.copyTypes().map(({ typeDescription }, value) => ({ value, text: typeDescription })),
  );
  protected readonly typeIndex = signal<number | null>(0);
  /**
   * A cleared select box (null) counts as the first type. With an empty list this is undefined,
   * and the template then shows the restricted-access warning and leaves the download button out.
   */
  protected readonly type = computed(() => this.copyTypes()[this.typeIndex() ?? 0]);

  protected readonly years = replyTo(this.type, (type) => type.years());
  /**
   * Undefined until a reply is there, so that the hint "No Years to display" appears for an empty
   * list but not while the years are still awaited. The set drops repeated years: 2024, 2024, 2023
   * become two options.
   */
  protected readonly yearOptions = computed(() => {
    const reply = this.years.data();
    const years = this.reportYears.getUpdateReportYearsTaxStatement(reply?.years ?? []);
    return reply && [...new Set(years)].map((year) => ({ value: year, text: `${year}` }));
  });
  /** Another type starts afresh. */
  protected readonly year = chosenOf(() => this.yearOptions()?.map(({ value }) => value));

  /**
   * Gives undefined as long as no year is chosen or when the type has no holders, as there is
   * nothing to ask for then. The function is taken off its type and called on its own, so a type's
   * `holders` must not rely on `this`.
   */
  protected readonly holders = replyTo(
    () => {
      const [type, year] = [this.type(), this.year()];
      return year && type?.holders ? { ask: type.holders, year } : undefined;
    },
    ({ ask, year }) => ask(year),
  );
  protected readonly holderOptions = computed(() => {
    const reply = this.holders.data();
    return reply && codeOptions(reply.holders, 'id', 'name');
  });
  /**
   * The user can change the selection freely, but new options cut it down to the ids that they
   * still contain: with A and B selected, a list of B and C leaves B. Without this, employees who
   * are no longer listed would be counted and requested. When there are no options, the selection
   * becomes empty.
   */
  protected readonly chosen = linkedSignal<readonly { value: string }[], readonly string[]>({
    source: () => this.holderOptions() ?? [],
    computation: (options, former) =>
      (former?.value ?? []).filter((id) => options.some(({ value }) => value === id)),
  });

  protected readonly download = formDownload(() => [this.type(), this.year(), this.chosen()]);
  /**
   * A type without holders needs just a year; the others need at least one employee as well. The
   * upper limit is left out here on purpose of the button: it stays enabled above 300, so that a
   * click can explain the limit.
   */
  protected readonly canDownload = computed(
    () => !!this.year() && (!this.type()?.holders || !!this.chosen().length),
  );

  protected downloadDocument(type: CopyType): void {
    // Unreadable entries end the attempt before a request is built.
    if (this.entries.leadToUnreadable()) return;
    // The button is disabled unless `canDownload` holds, which requires a year, so it can't be
    // null here.
    const year = this.year()!;
    if (this.chosen().length > mostForms) {
      const text = `The maximum number of employees that can be selected at once is ${mostForms}.`;
      // The warning goes into the download's own message, so it appears in the same box as a
      // failed download would.
      this.download.message.set({ type: 'warning', text });
      return;
    }
    this.download.start(type.file(year, this.chosen()), type.fileName(year));
  }
}
