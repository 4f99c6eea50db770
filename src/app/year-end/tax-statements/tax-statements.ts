/*
 * Brings together an employee's W-2 and 1095-C forms and the choice about paper. The employee
 * comes from the input or, without one, from the session, and both lists are asked for again when
 * that employee changes. Replies are turned into the `TaxForm` shape that the two lists share,
 * each form carrying a function that fetches its PDF. The user type decides which endpoints serve
 * the 1095-C forms, both for the list and for the file.
 */
import { Component, computed, inject, input } from '@angular/core';
import { map } from 'rxjs';
import { allFilled, filled, type Sparse } from '../../core/back-office/filled';
import { accepted, messageOf, replyTo } from '../../core/back-office/reply';
import { pdfOf } from '../../core/files/base64';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { PageHeading } from '../../core/page/page-heading';
import { HealthFormSite } from '../../core/partners/health-form-site';
import { AuthService } from '../../core/session/auth-service';
import { Icon } from '../../core/ui/icon/icon';
import { shownEmployee } from '../../employees/details/shown-employee';
import { EmployeeDetailsW2Service } from '../../employees/employee-details-w2-service';
import { HistoryNote } from '../../reporting/landing/history-note';
import {
  noW2Years,
  YearEndEmployeeCopyService,
  type W2Years,
} from '../year-end-employee-copy-service';
import { PaperlessW2 } from './paperless-w2';
import { TaxForms, type TaxForm } from './tax-forms';

/**
 * Fills the gaps in a stored form and also defines its type, so a field added here becomes part of
 * `StoredForm`. A form that comes without a file name is saved as 1095-C.pdf.
 */
const noForm = { fYear: '', fName: '1095-C.pdf', tRef: '', fRef: '' };
type StoredForm = typeof noForm;

/** The W-2 and 1095-C forms of an employee: a tab for client users, a page for the employee. */
@Component({
  selector: 'app-tax-statements',
  hostDirectives: [Bilingual],
  imports: [HistoryNote, Icon, PageHeading, PaperlessW2, TaxForms],
  template: `
    <app-page-heading [text]="texts().title">
      @if (isOwn) {
        <button
          type="button"
          class="btn btn-sm btn-outline-primary"
          (click)="healthFormSite.open()"
        >
          {{ texts().txt_1095c }} <app-icon name="box-arrow-up-right" />
        </button>
      }
    </app-page-heading>
    @if (!isOwn) {
      <app-history-note />
    }
    <div class="row row-cols-1 row-cols-lg-2 g-3">
      <section>
        <div class="card card-body">
          <app-tax-forms [heading]="texts().title_w2" [forms]="w2Forms" />
          <hr />
          <app-paperless-w2 [employeeId]="employeeId()" />
        </div>
      </section>
      <section>
        <div class="card card-body">
          <app-tax-forms [heading]="texts().title_1095" [forms]="health1095s" />
        </div>
      </section>
    </div>
  `,
})
export class TaxStatements {
  /** For client users. */
  readonly employeeId = input<string>();

  private readonly authService = inject(AuthService);
  private readonly copyService = inject(YearEndEmployeeCopyService);
  private readonly forms = inject(EmployeeDetailsW2Service);
  protected readonly healthFormSite = inject(HealthFormSite);
  private readonly i18 = inject(I18);
  protected readonly texts = this.i18.comp_tax_statment;
  /**
   * Read once, at creation. It decides on the link to the health form site, the history note and
   * the endpoints for the 1095-C forms.
   */
  protected readonly isOwn = this.authService.getUserType() === 'E';

  /**
   * The input takes precedence over the id in the session. It is wrapped in a computed, so another
   * `employeeId` leads to new requests without the component being created again.
   */
  private readonly employee = shownEmployee(
    computed(() => this.employeeId() ?? this.authService.getEmployeeID() ?? ''),
  );

  private readonly w2Years = replyTo(this.employee, (employee) =>
    this.copyService.getW2Years(employee),
  );
  /**
   * Has the two members that `TaxForms` expects. The data stays undefined until there is a reply,
   * so waiting can be told from an empty list.
   */
  protected readonly w2Forms = {
    message: this.w2Years.message,
    data: computed(() => {
      const reply = this.w2Years.data();
      return reply && this.w2s(reply.results);
    }),
  };

  private readonly stored1095s = replyTo(this.employee, ({ employeeId, clientId }) =>
    (this.isOwn
      ? this.forms.getW2Files<StoredForm>(employeeId, clientId)
      : this.forms.get1095W2Docs<StoredForm>(employeeId, clientId)
    ).pipe(
      map((reply) => {
        // A reply must hold either a message or the list. Anything else is turned into an error,
        // because it would otherwise pass for an employee without forms. The key alone is enough,
        // even if its value is null.
        if (messageOf(reply) || 'emp1095Response' in reply) return reply;
        throw new Error('The reply holds no list of forms.');
      }),
    ),
  );
  protected readonly health1095s = {
    message: this.stored1095s.message,
    data: computed(() => {
      const reply = this.stored1095s.data();
      return (
        reply &&
        allFilled(reply.emp1095Response?.data, noForm).map((form): TaxForm => ({
          fYear: form.fYear,
          name: '1095-C',
          fileName: form.fName,
          // Keeps the form's two references for later; the file is fetched when the user clicks.
          file: () => this.get1095(form),
        }))
      );
    }),
  };

  private w2s(years: Sparse<W2Years> | null | undefined): TaxForm[] {
    // Read while the list is computed, so each W-2 request belongs to the employee whose years are
    // listed.
    const { employeeId, clientId } = this.employee();
    // The flag goes into both the name and the request: a corrected year is listed as W-2c and
    // asked for with `w2cFlag` true.
    return w2sOnOffer(years).map(({ fYear, w2cFlag }) => ({
      fYear,
      name: w2cFlag ? 'W-2c' : 'W-2',
      fileName: `${this.authService.getClientID()} - ${fYear} - W2.pdf`,
      file: () =>
        this.copyService.getW2File({
          clientId,
          taxYear: fYear,
          employeeIds: [employeeId],
          w2cFlag,
        }),
    }));
  }

  /**
   * The file comes in the first row of `Table`. If the row or its content is missing, `pdfOf`
   * still gets a text, and the PDF check in `formDownload` then decides between saving the file
   * and showing a message.
   */
  private get1095({ tRef, fRef }: StoredForm) {
    const { employeeId, clientId } = this.employee();
    return (
      this.isOwn
        ? this.forms.getEswW2File(tRef, fRef, employeeId, clientId)
        : this.forms.get10951094W2File(tRef, fRef, employeeId, clientId)
    ).pipe(
      map(accepted),
      map(({ Table }) => pdfOf(Table?.[0]?.FORM_FILE ?? '')),
    );
  }
}

/** One for each year, the newest first: a corrected form takes the place of the first. */
export function w2sOnOffer(years: Sparse<W2Years> | null | undefined) {
  // Makes up for missing lists, so the code below can map both without checks.
  const { w2Years, w2cYears } = filled(years, noW2Years);
  // Years come as text or as numbers, and a set would keep 2022 and "2022" apart. As text they are
  // one year.
  const corrected = new Set(w2cYears.map(String));
  // A year that is only among the corrected ones is offered, too. For W-2 years 2023 and 2022 with
  // 2022 corrected, the result is 2023 as W-2 and 2022 as W-2c. Sorting as text gives the right
  // order because years have four digits.
  return [...new Set([...w2Years.map(String), ...corrected])]
    .sort()
    .reverse()
    .map((fYear) => ({ fYear, w2cFlag: corrected.has(fYear) }));
}
