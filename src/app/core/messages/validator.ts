import { Validators } from '@angular/forms';

/** Patterns of form fields; an empty field passes. */
export const validator = {
  PhoneNumber: Validators.pattern(/^(\+\d{1,2}\s?)?\(?\d{3}\)?[\s.-]?\d{3}[\s.-]?\d{4}$/),
  PhoneExt: Validators.pattern(/^\d{1,4}$/),
  Zip: Validators.pattern(/^\d{5}$/),
};
