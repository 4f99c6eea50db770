/** For form fields: `pattern(contact.phone, validator.PhoneNumber)`; an empty field passes. */
export const validator = {
  PhoneNumber: /^(\+\d{1,2}\s?)?\(?\d{3}\)?[\s.-]?\d{3}[\s.-]?\d{4}$/,
  PhoneExt: /^\d{1,4}$/,
  Zip: /^\d{5}$/,
};
