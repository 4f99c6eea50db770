/** For form rules: `pattern(contact.phone, patterns.phone)`; an empty field passes. */
export const patterns = {
  phone: /^(\+\d{1,2}\s?)?\(?\d{3}\)?[\s.-]?\d{3}[\s.-]?\d{4}$/,
  zip: /^\d{5}$/,
};
