/*
 * Shows an employee's record and lets part of it be edited and sent back. The user type decides
 * whose record is read and which of two services reads and saves it. The changeable part of the
 * record is the draft behind the form; the shown fields and the locks are computed from the
 * record, the form and the state of editing. Saving stops at an incomplete address, otherwise it
 * merges the form into the whole record last read. A recommended address is kept beside the form,
 * from its look-up until the save.
 */
import { Component, computed, effect, inject, input } from '@angular/core';
import {
  disabled,
  form,
  FormField,
  maxLength,
  submit,
  validate,
  type FieldTree,
  type SchemaPath,
} from '@angular/forms/signals';
import { MenuAccess } from '../../core/access/menu-access';
import { replyTo } from '../../core/back-office/reply';
import { Bilingual } from '../../core/i18n/bilingual';
import { I18 } from '../../core/i18n/i18';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { Loaded } from '../../core/messages/loaded';
import { ReplyBox } from '../../core/messages/reply-box';
import { PageHeading } from '../../core/page/page-heading';
import { AuthService } from '../../core/session/auth-service';
import { toldAs } from '../../core/ui/field/clashes';
import { storedEmailPattern } from '../../core/ui/field/email-pattern';
import { patterns } from '../../core/ui/field/patterns';
import { RecordFields, type RecordField } from '../../core/ui/field/record-fields';
import { TextField } from '../../core/ui/field/text-field';
import { SelectBox } from '../../core/ui/select-box/select-box';
import { joined } from '../../core/ui/text/texts';
import { WORDS } from '../../core/ui/words';
import { ClientEmployeeService } from '../client-employee-service';
import { editingOf } from '../details/editing';
import { shownEmployee } from '../details/shown-employee';
import { EditButtonLink } from '../edit-button-link';
import { paperlessQuestion, paperlessText } from '../paperless-w2';
import { addressQuestions } from './address-questions';
import { AddressSection } from './address-section';
import {
  awaitsPlace,
  isWhole,
  isWholeHome,
  lineOf,
  type Address,
  type RecommendedAddress,
} from './addresses';
import { changeable, changed, type DetailsReply, type PersonalSection } from './details-record';
import { otherDetails } from './other-details';

const relationships = ['Spouse', 'Partner', 'Parent', 'Child', 'Sibling', 'Friend', 'Other'];

/** An employee's names, phones, addresses and contacts: for client users, and for employees their own. */
@Component({
  selector: 'app-employee-personal-details',
  hostDirectives: [Bilingual],
  imports: [
    AddressSection,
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
  templateUrl: './personal-details.html',
  styleUrl: './personal-details.scss',
})
export class PersonalDetails {
  /** For client users. */
  readonly employeeId = input('');

  private readonly authService = inject(AuthService);
  private readonly service = inject(ClientEmployeeService);
  private readonly i18 = inject(I18);
  protected readonly words = inject(WORDS);
  protected readonly texts = this.i18.comp_per_detail;

  /**
   * Read once, and needed by canEdit and other fields while they are set up, so it has to stay
   * above them.
   */
  protected readonly isOwn = this.authService.getUserType() === 'E';
  protected readonly canEdit = this.mayEdit(inject(MenuAccess));
  private readonly chosen = shownEmployee(this.employeeId);
  private readonly employee = computed(() =>
    this.isOwn
      ? {
          employeeId: this.authService.getEmployeeID() ?? '',
          clientId: this.authService.getClientID() ?? '',
        }
      : this.chosen(),
  );
  protected readonly reading = replyTo(this.employee, ({ employeeId, clientId }) =>
    this.isOwn
      ? this.service.getESWEmployeeDetailData<DetailsReply>(employeeId)
      : this.service.getEmployeeDetailData<DetailsReply>(employeeId, clientId),
  );

  protected readonly personal = computed(() => this.reading.known()?.employeePersonalDetails?.[0]);
  private readonly storedContact = computed(
    () => this.reading.known()?.employeeEmergencyContact?.[0],
  );
  /**
   * For display: the relationship is a text in the current language here, while the form keeps the
   * stored value.
   */
  protected readonly contact = computed(() => {
    const contact = this.storedContact();
    return contact && { ...contact, relationship: this.nameOf(contact.relationship ?? '') };
  });
  protected readonly other = computed(() =>
    otherDetails(this.reading.known()?.employeeOtherDetails?.[0] ?? {}, this.texts().other.detail),
  );
  /**
   * A stored relationship that isn't in the list becomes an option too, so that it can stay
   * selected: Aunt makes eight options, while with Child the Set keeps them at seven.
   */
  protected readonly relationshipOptions = computed(() => {
    const stored = this.storedContact()?.relationship;
    const values = new Set(stored ? [...relationships, stored] : relationships);
    return [...values].map((value) => ({ value, text: this.nameOf(value) }));
  });

  /**
   * Not part of the form, but sent along when it is set, so it has to be cleared as soon as it
   * doesn't belong to the entered address.
   */
  private recommended?: RecommendedAddress;
  protected readonly form = form(this.reading.draft(changeable), (details) => {
    disabled(details.email, { when: () => !!this.personal()?.readOnlyEmailAddress });
    disabled(details.workEmail, { when: () => this.isOwn });
    // An address that follows home is locked but keeps its own values, which are there again when
    // it stops following.
    for (const { own, isHome } of [details.mailing, details.w2]) {
      disabled(own, { when: ({ valueOf }) => valueOf(isHome) });
    }
    // editing is created from this form further down, so it can be read in the callback, which
    // runs later, but not while the form is being set up.
    disabled(details.unsubscribeFlag, { when: () => !this.editing.isOn() });

    const { texts, words } = this;
    for (const phone of [details.phone1, details.phone2, details.contact.phone]) {
      typedAs(phone, patterns.phone, () => texts().txt_digits);
    }
    for (const address of [details.email, details.workEmail]) {
      typedAs(address, storedEmailPattern, () => words().txt_bad_email);
    }
    for (const { zip, zip4 } of [details.home, details.mailing.own, details.w2.own]) {
      typedAs(zip, patterns.zip, () => texts().address.txt_zip_digits, 5);
      typedAs(zip4, /^\d{4}$/, () => texts().address.txt_zip4_digits, 4);
    }

    // An address or a contact is compared as a whole with a later reading. If somebody else has
    // changed it, too, the user is told with the name and the line given here.
    toldAs(details.home, () => texts().address.txt_home, lineOf);
    toldAs(
      details.mailing,
      () => texts().address.txt_mail,
      ({ own }) => lineOf(own),
    );
    toldAs(
      details.w2,
      () => texts().address.txt_w2,
      ({ own }) => lineOf(own),
    );
    toldAs(
      details.contact,
      () => texts().contact.title,
      ({ name, relationship, phone }) => joined(', ', name, this.nameOf(relationship), phone),
    );
  });
  protected readonly editing = editingOf(this.reading, changeable, this.form, () =>
    this.form.nickName(),
  );
  protected readonly isHeld = computed(() => this.form().submitting() || this.reading.isLoading());
  /** An address must not be saved with the city of its former ZIP code, nor without any. */
  protected readonly awaitsPlace = computed(() => {
    // An address counts when the user has changed its ZIP code; one that was stored without a city
    // holds nothing up.
    const { home, mailing, w2 } = this.form;
    return [home, mailing.own, w2.own].some(
      (address) => address.zip().dirty() && awaitsPlace(address().value()),
    );
  });

  protected readonly personalFields = computed(() => {
    const texts = this.texts();
    const fixed: RecordField<PersonalSection>[] = [
      { field: 'firstName', label: texts.txt_first },
      { field: 'middleName', label: texts.txt_middle },
      { field: 'lastName', label: texts.txt_last },
      { field: 'birthDate', label: texts.txt_birth },
      { field: 'age', label: texts.txt_age },
      { field: 'employeeId', label: texts.txt_id },
      { field: 'ssn', label: texts.txt_ssn },
      { field: 'gender', label: texts.txt_gender },
      { field: 'ethnicity', label: texts.txt_ethnicity },
      { field: 'maritalStatus', label: texts.txt_marital },
    ];
    // Hides the imported changeable within this function. While editing, these fields are left out
    // of the list, as the form holds them.
    const changeable: RecordField<PersonalSection>[] = [
      { field: 'nickName', label: texts.txt_nick },
      { field: 'phone1', label: texts.txt_home_phone },
      { field: 'phone2', label: texts.txt_mobile },
      { field: 'email', label: texts.txt_email },
      { field: 'workEmail', label: texts.txt_work_email },
    ];
    return this.editing.isOn() ? fixed : [...fixed, ...changeable];
  });
  protected readonly contactFields = computed(() => {
    const texts = this.texts().contact;
    return [
      { field: 'name', label: texts.txt_name },
      { field: 'relationship', label: texts.txt_relation },
      { field: 'phone', label: texts.txt_phone },
    ] as const;
  });
  protected readonly paperlessText = computed(() =>
    paperlessText(this.i18, this.form.paperlessW2().value(), {
      isClient: !this.isOwn,
      canChange: this.isOwn && this.editing.isOn(),
    }),
  );
  private readonly agreesToPaperless = paperlessQuestion();
  private readonly questions = addressQuestions();

  constructor() {
    // A record without this section leaves the flag of the session as it is, rather than setting
    // it to false.
    effect(() => {
      const registration = this.reading.data()?.employeeEsw?.[0];
      if (registration) this.authService.setCSW_EmployeeRegistrationFlag(!!registration.eswFlag);
    });
  }

  protected edit(): void {
    // A recommendation left from an editing that was cancelled would otherwise go out with the
    // next save.
    this.recommended = undefined;
    this.editing.start();
  }

  /**
   * Called without an address, it drops the recommendation kept before.
   */
  protected keepRecommended(address?: RecommendedAddress): void {
    this.recommended = address;
  }

  protected async changePaperless(): Promise<void> {
    const paperless = this.form.paperlessW2();
    // The question is put for the value that would come, the opposite of the current one; without
    // consent nothing changes.
    if (!(await this.agreesToPaperless(!paperless.value()))) return;
    paperless.value.update((isPaperless) => !isPaperless);
    // Setting the value from code doesn't mark the field as changed, as an entry by the user
    // would.
    paperless.markAsDirty();
  }

  protected async save(): Promise<void> {
    // Wrong formats come first: for an invalid form no warning is given, and submit moves the
    // focus to the first error. In a valid form, an incomplete address ends the save before
    // anything is sent.
    const warning = this.form().valid() && this.incomplete();
    if (warning) {
      await this.questions.warn(warning.text);
      warning.address.address1().focusBoundControl();
      return;
    }
    await submit(this.form, {
      action: () => this.send(),
      onInvalid: () => this.form().errorSummary()[0]?.fieldTree().focusBoundControl(),
    });
  }

  /**
   * A relationship without a text in the current language is shown as it is stored.
   */
  private nameOf(relationship: string): string {
    const names: Partial<Record<string, string>> = this.texts().contact.relationships;
    return names[relationship] ?? relationship;
  }

  /** An address that was left alone never holds up the others. */
  private incomplete(): { address: FieldTree<Address>; text: string } | undefined {
    // The search stops at the first match, so the user is warned of one address at a time, home
    // before the others.
    const { home, mailing, w2 } = this.form;
    const texts = this.texts();
    return [
      { address: home, text: texts.txt_war_home, isComplete: isWholeHome },
      { address: mailing.own, text: texts.txt_war_mail, isComplete: isWhole },
      { address: w2.own, text: texts.txt_war_w2, isComplete: isWhole },
    ].find(({ address, isComplete }) => address().dirty() && !isComplete(address().value()));
  }

  private async send(): Promise<void> {
    const { employeeId, clientId } = this.employee();
    const details = this.form().value();
    // The form is merged into the record last read, so its checksums and what somebody else has
    // changed go back with it. There has to be a record by now, hence the exclamation mark.
    const changes = changed(this.reading.known()!, details, this.recommended);
    const unsubscribeFlag = changes.employeeUnsubscribe?.[0]?.unsubscribeFlag;
    // For employees the flag is sent at the top as well as in its section. The changes come last,
    // so a member of the same name in the record would win over those above.
    const record = {
      employeeId,
      clientId,
      ...(this.isOwn && { unsubscribeFlag }),
      ...changes,
    };
    await this.editing.save(
      this.isOwn
        ? this.service.setESWEmployeeUpdateData(record)
        : this.service.setCSWEmployeeUpdateData(record),
    );
  }

  private mayEdit(access: MenuAccess): boolean {
    return this.isOwn
      ? access.isAllowAccessESWSecondary('UPDATEMYINFORMATIONSUB')
      : access.isAllowAccessSecondary('EMPLOYEESHDR', 'ADDRESSCHANGESUB');
  }
}

/** What is stored may look otherwise, and holds up no other change. */
function typedAs(
  path: SchemaPath<string>,
  pattern: RegExp,
  message: () => string,
  longest?: number,
): void {
  // What is stored may be longer than what can be typed: a ZIP code of 10 characters has a limit
  // of 10 until the user changes it, then 5.
  if (longest) {
    maxLength(path, ({ value, state }) =>
      state.dirty() ? longest : Math.max(longest, value().length),
    );
  }
  // An empty field passes. For ZIP+4, a typed 123 is an error, while a stored 123 is let through
  // until the user changes it.
  validate(path, ({ value, state }) =>
    state.dirty() && value() && !pattern.test(value())
      ? { kind: 'pattern', message: message() }
      : undefined,
  );
}
