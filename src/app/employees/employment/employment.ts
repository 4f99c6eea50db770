/*
 * Shows an employee's job and pay and lets the user edit a few of the values. The employee leads
 * to the reply; rights, options and shown records are computed from it, and the form works on a
 * draft of the same reply. A save puts together the form's values, the rights and the checksums of
 * the last known record. The order of the fields matters, since initialisers use fields that are
 * set above them.
 */
import { Component, computed, inject, input } from '@angular/core';
import { form, FormField } from '@angular/forms/signals';
import { MenuAccess } from '../../core/access/menu-access';
import { asRead } from '../../core/back-office/filled';
import { replyTo } from '../../core/back-office/reply';
import { ClientAvailableCodesService } from '../../core/lookups/client-available-codes-service';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { RecordFields } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { codeOptions, withOwn } from '../../core/ui/select-box/options';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { ClientEmployeeService } from '../client-employee-service';
import { editingOf } from '../details/editing';
import { shownEmployee } from '../details/shown-employee';
import { EditButtonLink } from '../edit-button-link';
import {
  changeable,
  compensationFields,
  employmentFields,
  rehireOkayArr,
  shownRecords,
  type EmploymentReply,
} from './employment-record';

/** An employee's job and pay. Some of it can be changed here, the rest through the actions. */
@Component({
  selector: 'app-employee-details-employment',
  imports: [
    EditButtonLink,
    FormField,
    GlobalDisplayMessage,
    Loaded,
    PageHeading,
    RecordFields,
    ReplyBox,
    SelectBox,
    TextField,
  ],
  templateUrl: './employment.html',
})
export class Employment {
  readonly employeeId = input.required<string>();

  private readonly authService = inject(AuthService);
  private readonly clientEmployeeService = inject(ClientEmployeeService);
  private readonly clientAvailableCodesService = inject(ClientAvailableCodesService);
  private readonly employee = shownEmployee(this.employeeId);

  protected readonly employment = replyTo(this.employee, ({ employeeId, clientId }) =>
    this.clientEmployeeService.getEmployeeEmploymentData<EmploymentReply>(employeeId, clientId),
  );
  /**
   * Rests on known, which still has the last record after a later reading fails, so the rights
   * stay and a save remains possible.
   */
  private readonly details = computed(() => this.employment.known()?.employmentDetailsSection?.[0]);
  /** Nothing tells the benefit groups of another company than that of the user. */
  private readonly isOwnCompany =
    this.authService.getClientID() === this.authService.getEmployeeClientId();
  /**
   * For a user of company 1001 and an employee of 1002 this is false, even when the record allows
   * the change.
   */
  protected readonly canChangeBenefits = computed(
    () => this.isOwnCompany && !!this.details()?.benefitGroupsEditable,
  );
  protected readonly canChangeRehire = computed(() => !!this.details()?.rehireOkayEditable);

  private readonly showsPay = this.authService.getShowPayRate();
  /**
   * Needs both the sight of pay and the right to the pay rate action; either one alone is not
   * enough.
   */
  protected readonly canChangePayMethod =
    this.showsPay &&
    inject(MenuAccess).isAllowAccessSecondary('EMPLOYEEACTIONSPAYROLLHDR', 'PAYRATECHANGESUB');

  protected readonly benefitGroups = replyTo(
    () => this.canChangeBenefits() || undefined,
    () => this.clientAvailableCodesService.getBenefitGroupCodes(),
  );
  /**
   * Undefined until the groups are read; shownRecords then uses its empty list and shows the bare
   * code. Afterwards the employee's own group is passed along, so that one no longer offered still
   * shows.
   */
  protected readonly groupOptions = computed(() => {
    const reply = this.benefitGroups.data();
    const codes = reply?.benefitGroups?.[0]?.benefitGroupCodes;
    const offered = codeOptions(codes, 'benefitGroupCode', 'benefitGroupDescription');
    return reply && withOwn(offered, this.details()?.benefitGroupCode);
  });
  /**
   * The defaults let this run before the first reply. The current method goes along with its
   * description, so that one no longer offered reads as Hourly and not as H.
   */
  protected readonly payMethods = computed(() => {
    const { availablePayMethods, additionalCompensationDetailsSection: [more] = [] } =
      this.employment.known() ?? {};
    return withOwn(
      codeOptions(availablePayMethods, 'payMethodCode', 'payMethodDescription'),
      more?.currentPayMethodCode,
      more?.currentPayMethodDescription,
    );
  });
  protected readonly rehireOkayArr = rehireOkayArr;

  protected readonly employmentFields = employmentFields;
  protected readonly compensationFields = compensationFields(this.showsPay);
  /**
   * Also depends on the group options, so the benefit group turns from a code into its text once
   * they arrive.
   */
  protected readonly shown = computed(() => {
    const employment = this.employment.known();
    return employment && shownRecords(employment, this.groupOptions());
  });

  /**
   * A new reading renews the values nobody has touched and keeps the typed ones: with 002 typed as
   * clock number, a record that now has employee number 8 gives 8 and 002.
   */
  protected readonly form = form(this.employment.draft(changeable));
  protected readonly editing = editingOf(this.employment, changeable, this.form, () =>
    this.form.employeeNumber(),
  );
  /** The record is still on its way back after a save, and a second one would be refused. */
  protected readonly isHeld = computed(
    () => this.editing.isSaving() || this.employment.isLoading(),
  );

  protected save(): void {
    this.editing.save(this.clientEmployeeService.setEmployeeEmploymentData(this.changes()));
  }

  private changes() {
    // Takes out the values that have a right or a fallback of their own, which leaves the employee
    // number and the clock number in others.
    const { benefitGroupCode, rehireOkay, payMethodCode, ...others } = this.form().value();
    // Needs a known record: before the first reply this line would throw.
    const [more] = this.employment.known()!.additionalCompensationDetailsSection ?? [];
    // Spreading false adds no key, so a value that may not be changed is left out and not sent as
    // empty. An empty pay method falls back to the current code, and the checksums are those of
    // the last known reading.
    return {
      ...this.employee(),
      employmentDetailsSection: [
        asRead(
          {
            ...others,
            ...(this.canChangeBenefits() && { benefitGroupCode }),
            ...(this.canChangeRehire() && { rehireOkay }),
          },
          this.details() ?? {},
        ),
      ],
      additionalCompensationDetailsSection: [
        {
          PayMethodCode: payMethodCode || more?.currentPayMethodCode,
          currentEmployeeDetailsChecksum: more?.currentEmployeeDetailsChecksum,
          currentEmployeeCompensationChecksum: more?.currentEmployeeCompensationChecksum,
        },
      ],
    };
  }
}
