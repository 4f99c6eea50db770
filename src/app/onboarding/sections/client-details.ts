import { record, text, yesNo } from './rules';
import { section } from './section';

/** The company and its primary decision maker. */
export const clientDetails = section({
  get: 'gswStep1NsClImpGetClientDetails',
  set: 'gswSetStep1NsClImpGetClientDetails',
  together: [
    ['address1', 'address2', 'city', 'county', 'state', 'zip'],
    ['firstName', 'lastName', 'title', 'email', 'phone1', 'ext1', 'phone2', 'ext2', 'fax'],
  ],
  stored: {
    clientDetailsSection: record({
      clientAddress1: text('address1'),
      clientAddress2: text('address2'),
      clientCity: text('city'),
      clientCounty: text('county'),
      clientDBA: text('clientDbaName'),
      clientFein: text('clientFein'),
      clientLegalName: text('clientLegalName'),
      clientMainFax: text('mainFaxNumber'),
      clientMainPhone: text('mainPhoneNumber'),
      clientPriEmail: text('email'),
      clientPriExt1: text('ext1'),
      clientPriExt2: text('ext2'),
      clientPriFax: text('fax'),
      clientPriFirstName: text('firstName'),
      clientPriLastName: text('lastName'),
      clientPriPhone1: text('phone1'),
      clientPriPhone2: text('phone2'),
      clientPriTitle: text('title'),
      clientState: text('state'),
      clientZipcode: text('zip'),
      contactWebReview: yesNo('payrollReviewGroup'),
    }),
  },
});
