/*
 * Checks sectionsOf on four sample contacts, without rendering the dialog.
 */
import { sectionsOf } from './client-contacts';

it('finds the last contact for each thing, and splits the phone number from its extension', () => {
  const person = {
    firstName: 'Ann',
    lastName: 'Lee',
    jobTitle: '',
    primaryEmail: '',
    mobile: '',
    fax: '',
  };
  // OTHER belongs to no section, and pdm matches in spite of its small letters but loses to the
  // later PDM.
  const sections = sectionsOf([
    { ...person, contactType: 'P401K', businessPhone: '602 555 0100 x:12' },
    { ...person, contactType: 'pdm', businessPhone: '1' },
    { ...person, contactType: 'PDM', businessPhone: '2' },
    { ...person, contactType: 'OTHER' },
  ]);
  const found = sections.filter(({ contact }) => contact);
  // Follows the order of contactCodes, so Primary precedes 401(k) although P401K was given first.
  expect(found.map(({ name, contact }) => [name, contact!.phone, contact!.ext])).toEqual([
    ['Primary', '2', ''],
    ['401(k)', '602 555 0100', '12'],
  ]);
});
