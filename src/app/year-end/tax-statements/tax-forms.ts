/*
 * Lists forms of one kind for a chosen year and downloads the one that is clicked. The parent
 * supplies the forms as a pair of data and message, so the same component serves different kinds
 * of form. From the data come the forms on offer, from those the years to choose from, and the
 * chosen year in turn filters the forms shown. A single download state is shared by the whole
 * list, so its buttons are disabled together while one file is on its way.
 */
import { Component, computed, inject, input } from '@angular/core';
import type { Observable } from 'rxjs';
import type { ReplyMessage } from '../../core/back-office/reply';
import { ReportYears } from '../../core/dates/report-years';
import { I18 } from '../../core/i18n/i18';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { Icon } from '../../core/ui/icon/icon';
import { chosenOf } from '../../core/ui/select-box/chosen-of';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { formDownload } from '../form-download';

export interface TaxForm {
  /**
   * May be empty: such a form is still offered, under a dash in place of a year.
   */
  fYear: string;
  /** "W-2c" */
  name: string;
  fileName: string;
  /**
   * A function, so the request is built at the click and not for every form in the list.
   */
  file: () => Observable<Blob>;
}

/** The forms of one kind, by year. Each is downloaded at a click. */
@Component({
  selector: 'app-tax-forms',
  imports: [Icon, Loaded, ReplyBox, SelectBox],
  template: `
    <h2 class="h5">{{ heading() }}</h2>
    <ng-container *appLoaded="forms()">
      @if (years().length) {
        <app-select-box
          class="year mb-3"
          [label]="texts().txt_year"
          [placeholder]="common().txt_sel_yr"
          [options]="years()"
          [(value)]="year"
        />
        <app-reply-box [of]="download.message()" />
        <div class="list-group">
          @for (form of shown(); track $index) {
            <button
              type="button"
              class="list-group-item list-group-item-action d-flex align-items-center gap-2"
              [disabled]="download.isRunning()"
              (click)="download.start(form.file(), form.fileName)"
            >
              <app-icon name="file-earmark-pdf" />
              <span class="me-auto">{{
                joined(' ', form.name, form.fYear && '(' + form.fYear + ')')
              }}</span>
              <app-icon name="download" />
            </button>
          }
        </div>
      } @else {
        <p class="mb-0">{{ texts().txt_none }}</p>
      }
    </ng-container>
  `,
  styles: `
    .year {
      max-width: 10rem;
    }
  `,
})
export class TaxForms {
  readonly heading = input.required<string>();
  /** As `replyTo` gives them. */
  readonly forms = input.required<{
    /**
     * Undefined as long as there is no reply, which counts as no forms in the computed values
     * below.
     */
    data: () => TaxForm[] | undefined;
    message: () => ReplyMessage | undefined;
  }>();

  private readonly i18 = inject(I18);
  private readonly reportYears = inject(ReportYears);
  protected readonly texts = this.i18.comp_tax_statment;
  protected readonly common = this.i18.comp_common;
  protected readonly joined = joined;

  /**
   * Forms with a year pass through the rule for report years. Those without one are added after
   * them, whatever that rule decides.
   */
  private readonly offered = computed(() => {
    const forms = this.forms().data() ?? [];
    return [
      ...this.reportYears.getUpdateReportYearsEmployeeTaxStatement(forms),
      // Nobody can tell that they are too old.
      ...forms.filter(({ fYear }) => !fYear),
    ];
  });
  /**
   * Two forms of the same year, such as 2023 and 2023, give one option. The value stays as it is
   * in the form, because `shown` compares it with `fYear` exactly.
   */
  protected readonly years = computed(() =>
    [...new Set(this.offered().map(({ fYear }) => fYear))].map((value) => ({
      value,
      text: value || '–',
    })),
  );
  protected readonly year = chosenOf(() => this.years().map(({ value }) => value));
  protected readonly download = formDownload(this.year);
  /**
   * A year can have several forms, and they are all listed.
   */
  protected readonly shown = computed(() =>
    this.offered().filter(({ fYear }) => fYear === this.year()),
  );
}
