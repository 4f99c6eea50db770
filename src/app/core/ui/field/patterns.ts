/** For form rules: `pattern(contact.phone, patterns.phone)`; an empty field passes. */
export const patterns = {
  /** Ten digits that begin with 1 are the country's, and lack one of the number. */
  phone: /^(\+\d{1,2}\s?)?\(?(?!1)\d{3}\)?[\s.-]?\d{3}[\s.-]?\d{4}$/,
  zip: /^\d{5}$/,
};
