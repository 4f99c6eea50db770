/*
 * Checks how contactsToSend() merges equal people, with contacts typed into an otherwise empty
 * form.
 */
import { authorizedContacts } from '../sections/authorized-contacts';
import { clientDetails } from '../sections/client-details';
import { begin, enter } from '../steps/test-wizard';
import { contactsToSend } from './contacts';

it('sends each person once, with all that they are asked about', async () => {
  const onboarding = await begin();
  enter(onboarding, clientDetails.firstName, 'Ann');
  enter(onboarding, clientDetails.phone1, '(602) 555-0100');
  const ann = { firstName: 'Ann', phone1: '(602) 555-0100' };
  const ben = { firstName: 'Ben', phone1: '(602) 555-0199', ext1: '12' };
  const known: Record<string, object> = { Secondary: ann, Payroll: ben, Survey: ben };
  const list = onboarding.valueOf(authorizedContacts.list);
  enter(
    onboarding,
    authorizedContacts.list,
    list.map((contact) => ({ ...contact, ...known[contact.contactType] })),
  );
  // The primary contact is handled last, yet PDM stands in the first row, because Ann is known
  // from Secondary by then. The contacts left empty equal each other as well and share one row,
  // placed where the first of them came up.
  expect(
    contactsToSend(onboarding.valueOf).map(({ firstName, businessPhone, contactType }) => [
      firstName,
      businessPhone,
      contactType.join(),
    ]),
  ).toEqual([
    ['Ann', '(602) 555-0100', 'SDM,PDM'],
    ['', '', 'CFO,PBC,PHR,P401K,PWC'],
    ['Ben', '(602) 555-0199 x:12', 'PPR,PSC'],
  ]);
});
