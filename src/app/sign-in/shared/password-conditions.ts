export interface PasswordConditions {
  oneUpperLower: boolean;
  oneNumber: boolean;
  oneSpecial: boolean;
  minMaxLength: boolean;
}

/** The same for the browser: left to itself, an iPhone proposes 20 characters. */
export const passwordRules =
  'minlength: 8; maxlength: 16; required: lower; required: upper; required: digit; required: [-];';

/** The rules that the back office holds a new password to. Letters are the ASCII ones. */
export function checkPasswordConditions(password: string): PasswordConditions {
  return {
    oneUpperLower: /[A-Z]/.test(password) && /[a-z]/.test(password),
    oneNumber: /[0-9]/.test(password),
    oneSpecial: /[^A-Za-z0-9]/.test(password),
    minMaxLength: password.length >= 8 && password.length <= 16,
  };
}
