/*
 * Edits one property line of an employee, new or existing, and sends it to the back office. The
 * draft turns the line's texts into form values, and save turns them back into the request. The
 * dialog is given checkAndSave rather than save, so unwelcome signs and a return date before the
 * issue date stop the request first. Either stop opens a message and ends without a reply, which
 * leaves the entries in the form.
 */
import { Component, computed, inject, linkedSignal } from '@angular/core';
import { form, FormField, required, validate } from '@angular/forms/signals';
import { from, ignoreElements } from 'rxjs';
import { asRead, type Sparse } from '../../../core/back-office/filled';
import { DateFormatter } from '../../../core/dates/date-formatter';
import { DateField } from '../../../core/ui/date-field/date-field';
import { dayFault } from '../../../core/ui/date-field/days';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { TextField } from '../../../core/ui/field/text-field';
import { codeAndTextOptions } from '../../../core/ui/select-box/options';
import { SelectBox } from '../../../core/ui/select-box/select-box';
import { CharacterWarning, isAllowed } from '../../../core/ui/text/character-warning';
import { reasonsJoined } from '../../change-dialog/change-calls';
import { LineForm, LineFormDialog } from '../../change-dialog/line-form';
import type { LineRecord } from '../../change-dialog/list';
import { ClientEmployeeHrPropertyAssignmentService } from './hr-services';

export type PropertyType = Sparse<{ propertyCode: string; propertyDescription: string }>;

/**
 * The stored form of a line. Its text is propertyDesc, whereas PropertyType calls it
 * propertyDescription, so code that moves a property from one to the other has to rename it.
 */
export type PropertyLine = Sparse<{
  /**
   * Tells the back office which stored line is meant; a new line sends empty text instead.
   */
  propertyCodeIndex: string;
  propertyCode: string;
  propertyDesc: string;
  issueDate: string;
  returnDate: string;
  serialNumber: string;
  propertyValue: string;
  propComments: string;
  /**
   * When filled, the list treats the line as locked.
   */
  propertyCodeSystemType: string;
}>;

interface PropertyRecord extends LineRecord<PropertyLine> {
  properties: PropertyType[];
}

@Component({
  selector: 'app-property-form',
  imports: [DateField, FormField, LineFormDialog, SelectBox, TextField],
  template: `
    <app-line-form item="- Property Assignment" [of]="this" [form]="form" [save]="checkAndSave">
      <app-select-box
        label="Property Code"
        placeholder="Select Property"
        [options]="options()"
        [formField]="form.item.code"
      />
      <app-date-field
        label="Issue Date"
        [class.invalid-dates-ranges]="hasWrongDates()"
        [formField]="form.issueDate"
      />
      <app-text-field
        label="Serial No"
        placeholder="Enter Serial No"
        [formField]="form.item.serialNumber"
      />
      <app-text-field
        label="Property Value"
        unit="$"
        placeholder="Enter Value"
        [formField]="form.item.value"
      />
      <app-date-field
        label="Returned Date"
        [class.invalid-dates-ranges]="hasWrongDates()"
        [formField]="form.returnDate"
      />
      <app-text-field label="Comments" placeholder="Enter Comment" [formField]="form.comment" />
    </app-line-form>
  `,
  styles: `
    .invalid-dates-ranges ::ng-deep .form-control {
      border-color: var(--bs-danger);
    }
  `,
})
export class PropertyForm extends LineForm<PropertyLine, PropertyRecord> {
  private readonly service = inject(ClientEmployeeHrPropertyAssignmentService);
  private readonly dates = inject(DateFormatter);
  private readonly dialog = inject(Dialog);

  /** The company may no longer offer the property of an old line. */
  private readonly properties = computed((): PropertyType[] => {
    const [line, { properties }] = [this.line(), this.record()];
    // With no line open, line?.propertyCode is undefined, so the test below also checks for the
    // line itself before it builds an extra entry.
    const isOffered = properties.some(({ propertyCode }) => propertyCode === line?.propertyCode);
    if (!line || isOffered) return properties;
    // Gives the line's own property the shape of an offered one. For a LAP line when only PHN is
    // offered, the result is LAP, PHN, so both the select box and the lookup in save can find LAP.
    const { propertyCode, propertyDesc: propertyDescription } = line;
    return [{ propertyCode, propertyDescription }, ...properties];
  });
  protected readonly options = computed(() =>
    codeAndTextOptions(this.properties(), 'propertyCode', 'propertyDescription'),
  );

  /**
   * A new line starts with null for its code and texts. The stored value stays as text, so
   * '$1,500.25' is not reformatted by opening the form.
   */
  protected readonly form = form(
    this.draft(
      (line) => ({
        item: {
          code: line?.propertyCode ?? null,
          serialNumber: line?.serialNumber ?? null,
          value: line?.propertyValue ?? null,
        },
        issueDate: this.dates.parse(line?.issueDate),
        returnDate: this.dates.parse(line?.returnDate),
        comment: line?.propComments ?? null,
      }),
      { code: ({ item }) => item.code, place: 'propertyCodeIndex' },
    ),
    ({ item, issueDate }) => {
      // The return date may stay empty. The value rule further down accepts empty text, 1500 and
      // 1500.25, but refuses 1,500 or $5 once the field has been edited.
      required(item.code);
      required(issueDate);
      // What is stored may look otherwise, and holds up no other change.
      validate(item.value, ({ value, state }) =>
        !state.dirty() || /^(\d+(\.\d+)?)?$/.test(value() ?? '')
          ? undefined
          : { kind: 'number', message: 'Enter a number without commas or $, such as 1500.25.' },
      );
    },
  );

  /** Until one of the two is changed. */
  protected readonly hasWrongDates = linkedSignal({
    // Each change of a date makes a new array here, which resets the flag to false and removes the
    // red borders. Until then the value set by checkAndSave stands.
    source: () => [this.form.issueDate().value(), this.form.returnDate().value()],
    computation: () => false,
  });

  /**
   * Checks run in a fixed order: signs first, then dates, then the request. It is a field with an
   * arrow function because the template passes it on as a value, and it must keep its this.
   */
  protected readonly checkAndSave = () => {
    const { item, comment, issueDate, returnDate } = this.form().value();
    const line = this.line();
    // What is stored may look otherwise, and holds up no other change.
    const isWrong = (text: string | null, stored: string | null = null) =>
      text !== stored && !isAllowed(text);
    // Only the first offending field is named, the serial number before the comment. For a new
    // line the stored text counts as null, so a field never filled in equals it and passes.
    const wrongText =
      (isWrong(item.serialNumber, line?.serialNumber) && 'Serial Number') ||
      (isWrong(comment, line?.propComments) && 'Comments');
    if (wrongText) {
      const inputs = { field: wrongText };
      return unsent(this.dialog.open(CharacterWarning, { size: 'sm', inputs }).closed);
    }
    // The flag marks both date fields, since either one could be the mistake. For an issue date of
    // 03/05/2024, a return on 03/04/2024 is stopped, while a return on the same day passes.
    this.hasWrongDates.set(!!dayFault(returnDate, issueDate, null));
    if (!this.hasWrongDates()) return this.save();
    return unsent(
      this.dialog.confirm({
        title: 'Warning',
        message: 'Invalid Request. The return date cannot come before the issue date.',
        buttons: ['Close'],
        closable: true,
      }),
    );
  };

  /**
   * Sends without checking anything itself, so it has to be reached through checkAndSave. Keys,
   * entries and line are read at the moment of the call.
   */
  protected readonly save = () => {
    const { employeeId, clientId, recordChecksum } = this.keys();
    const entered = this.form().value();
    // The select box is filled from this same list, including a property no longer offered, so a
    // chosen code is found here. The assertion therefore rests on a code having been chosen.
    const propertyType = this.properties().find(
      ({ propertyCode }) => propertyCode === entered.item.code,
    )!;
    // An empty date becomes empty text. Each date is sent under two names: the issue date also as
    // propertyEffectiveDate, the return date also as propertyActionDate.
    const issueDate = this.dates.format(entered.issueDate);
    const returnDate = this.dates.format(entered.returnDate);
    const line = this.line();
    // The order of the spreads matters. The stored line comes first, so fields the form does not
    // show go back as read, and what follows overrides it. propertyComments keeps the old comment
    // while propComments carries the new one: 'With charger' beside 'Cracked'. The code and
    // description come last, from the chosen property.
    return this.service
      .setEmployeeHrPropertyData({
        employeeId,
        recordChecksum,
        clientId,
        employeeProperty: [
          {
            ...line,
            propertyType,
            propertyComments: line?.propComments,
            ...asRead(
              {
                serialNumber: entered.item.serialNumber,
                propertyValue: entered.item.value,
                propComments: entered.comment ?? undefined,
                issueDate,
                returnDate,
              },
              line,
            ),
            propertyEffectiveDate: issueDate,
            propertyActionDate: returnDate,
            propertyCodeIndex: line?.propertyCodeIndex || '',
            propertyCode: propertyType.propertyCode,
            propertyDescription: propertyType.propertyDescription,
          },
        ],
      })
      .pipe(reasonsJoined);
  };
}

/** Ends without a reply once the user has read why nothing was sent. */
function unsent(warning: Promise<unknown>) {
  // The promise's value is swallowed, so a subscriber sees completion but no next value and cannot
  // take the closed message for a reply. A rejected promise would still arrive as an error.
  return from(warning).pipe(ignoreElements());
}
