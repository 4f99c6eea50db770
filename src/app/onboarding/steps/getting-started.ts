/*
 * Declares the first onboarding step: the client's general data, the primary decision maker and
 * the table of authorized contacts. The person list is the common source for the table's columns
 * and for the columns a contact must have filled, so a change there reaches both. The table's
 * check reads the current contacts and passes them to missingContacts, which answers with the
 * labels of the incomplete ones. The state row adapts its options to whatever value is stored.
 */
import { email, maxLength, pattern } from '@angular/forms/signals';
import type { Mask } from '../../core/ui/field/masks';
import type { Choices, Page, Step } from '../definition';
import {
  authorizedContacts,
  type Contact,
  type ContactColumn,
} from '../sections/authorized-contacts';
import { clientDetails } from '../sections/client-details';
import { phoneNumber } from './checks';

/**
 * The same control feeds the contacts row and its missing check, so the check judges exactly the
 * entries that the table edits.
 */
const { list } = authorizedContacts;
/**
 * Taken out by itself because the State row writes it and statesAsStored reads it; both must use
 * one control for the options to fit the selection.
 */
const { state } = clientDetails;

/** Some clients are stored with the name of their state in place of its code. */
const statesAsStored: Choices = (valueOf, states) => {
  // A stored 'texas' turns the option { value: 'TX', text: 'Texas' } into { value: 'texas', text:
  // 'Texas' }, so the select finds its current value among the options. A stored 'TX' equals no
  // option's text and leaves the list as it was. Only the comparison ignores case; the value keeps
  // the stored spelling. The matching option is copied, so the states passed in are not changed.
  const stored = valueOf(state);
  return states.map((option) =>
    option.text.toLowerCase() === stored.toLowerCase() ? { ...option, value: stored } : option,
  );
};

/**
 * Mobile phone and fax are optional but still carry the phone rule, so what is entered there has
 * to be a proper number. The extensions are limited by a mask alone.
 */
export const primaryDecisionMaker: Page = {
  title: 'Primary Decision Maker',
  path: 'primary-decision-maker-information',
  rows: [
    { field: clientDetails.firstName, label: 'First Name', required: true },
    { field: clientDetails.lastName, label: 'Last Name', required: true },
    { field: clientDetails.title, label: 'Title', required: true },
    { field: clientDetails.email, label: 'Email', required: true, type: 'email', rules: email },
    {
      field: clientDetails.phone1,
      label: 'Phone',
      mask: 'phone',
      required: true,
      rules: phoneNumber,
    },
    { field: clientDetails.ext1, label: 'Ext 1', mask: 'digits' },
    { field: clientDetails.phone2, label: 'Mobile Phone', mask: 'phone', rules: phoneNumber },
    { field: clientDetails.ext2, label: 'Ext', mask: 'digits' },
    { field: clientDetails.fax, label: 'Fax', mask: 'phone', rules: phoneNumber },

    { heading: 'Payroll Review Access' },
    {
      answer: clientDetails.payrollReviewGroup,
      label:
        'Payroll Review allows full access web users to review, approve or deny payroll prior to completion ?',
      required: true,
    },
  ],
};

/**
 * Describes one column of the contacts table. The intersection type of field admits only names
 * found both on a contact and in the client details, so a name known to just one of them does not
 * compile.
 */
interface PersonField {
  /** The primary decision maker has it too. */
  field: ContactColumn & keyof typeof clientDetails;
  label: string;
  placeholder?: string;
  type?: 'email';
  mask?: Mask;
  /**
   * Left out means optional. neededOfContacts filters on this flag, so setting it makes a blank
   * column count against a contact.
   */
  isRequired?: boolean;
}

/**
 * The order here is the order of the first columns in the contacts table. Five entries are
 * required (firstName, lastName, title, email and phone1), and neededOfContacts adds webAccess to
 * make six.
 */
export const person: readonly PersonField[] = [
  { field: 'firstName', label: 'First Name', isRequired: true },
  { field: 'lastName', label: 'Last Name', isRequired: true },
  { field: 'title', label: 'Title', isRequired: true },
  {
    field: 'email',
    label: 'Email',
    placeholder: 'Email Address',
    type: 'email',
    isRequired: true,
  },
  { field: 'phone1', label: 'Phone 1', placeholder: 'Phone', mask: 'phone', isRequired: true },
  { field: 'ext1', label: 'Ext' },
  { field: 'phone2', label: 'Phone 2', placeholder: 'Mobile Phone', mask: 'phone' },
  { field: 'ext2', label: 'Ext' },
  { field: 'fax', label: 'Fax', mask: 'phone' },
];

/** Without these nobody knows whom to turn to. */
export const neededOfContacts: readonly ContactColumn[] = [
  ...person.filter(({ isRequired }) => isRequired).map(({ field }) => field),
  'webAccess',
];

/** Of the others, nobody asks it. */
export const isAskedForReview = ({ contactType }: Contact): boolean =>
  ['Secondary', 'Payroll'].includes(contactType);

/** A single answer about the payroll review completes them all. */
export function missingContacts(contacts: readonly Contact[]): string[] {
  // One filled contactWebReview on whichever contact ends the check, even if other columns are
  // blank, and 'N' counts as filled. Without one, the Secondary and Payroll contacts are listed
  // even when complete, and other contacts only when a needed column is empty. Complete Secondary
  // and Payroll contacts give 'Secondary Contact' and 'Payroll Contact'. An empty list of contacts
  // gives an empty result.
  if (contacts.some(({ contactWebReview }) => contactWebReview)) return [];
  return contacts
    .filter(
      (contact) => isAskedForReview(contact) || neededOfContacts.some((column) => !contact[column]),
    )
    .map(({ contactType }) => `${contactType} Contact`);
}

export const gettingStarted: Step = {
  title: 'Getting Started',
  path: 'getting-started',
  pages: [
    {
      title: 'General Information',
      path: 'general-information',
      isInPairs: true,
      rows: [
        { fact: 'Client ID', value: (session) => session.getClientID() },
        { field: clientDetails.clientFein, label: 'Client FEIN', required: true },
        { field: clientDetails.clientLegalName, label: 'Client Legal Name', required: true },
        { field: clientDetails.clientDbaName, label: 'Client DBA Name', required: true },
        {
          field: clientDetails.mainPhoneNumber,
          label: 'Main Phone Number',
          mask: 'phone',
          required: true,
          rules: phoneNumber,
        },
        {
          field: clientDetails.mainFaxNumber,
          label: 'Main Fax Number',
          mask: 'phone',
          rules: phoneNumber,
        },

        { heading: 'Main Address' },
        { field: clientDetails.address1, label: 'Address 1', required: true },
        { field: clientDetails.address2, label: 'Address 2' },
        { field: clientDetails.city, label: 'City', required: true },
        { field: clientDetails.county, label: 'County', required: true },
        { field: state, label: 'State', required: true, options: statesAsStored },
        {
          field: clientDetails.zip,
          label: 'Zip Code',
          mask: 'zip5',
          required: true,
          // The two checks complement each other: one limits the length, the other the characters.
          // Neither demands an entry; that is left to required on the row.
          rules: (path) => {
            maxLength(path, 5);
            // The star lets an empty value match, so a blank field is reported as missing and not
            // as badly formed. '84101' passes and '84A01' fails on its letter.
            pattern(path, /^[\d+ -]*$/, { message: 'Please enter digits.' });
          },
        },
      ],
    },
    primaryDecisionMaker,
    {
      title: 'Authorized Client Contacts',
      path: 'authorized-client-contacts-web-access',
      rows: [
        {
          notice:
            'This ensures that all communications from Telvaro will be directed to the correct recipient(s) within your organization. Email communications are sent to specific individuals at your company, based on their areas of responsibility. For example, communications regarding 401(k) information will be directed to the person identified as the primary 401(k) contact.',
        },
        {
          contacts: list,
          label: 'Authorized Client Contacts',
          columns: [
            ...person,
            { field: 'webAccess', label: 'Web Access' },
            { field: 'contactWebReview', label: 'Payroll Review Access' },
          ],
          // Reading the list through valueOf at the time of the call makes the result follow the
          // current contacts instead of those present when the step was declared.
          missing: (valueOf) => missingContacts(valueOf(list)),
          asks: 8,
          whenMissing: 'Please validate Web Access or Payroll Review Access Information',
        },
      ],
    },
  ],
};
