import { emailPattern } from '../../core/ui/field/email-pattern';
import { checkPasswordConditions } from '../shared/password-conditions';

/** What an employee types to get a portal account. */
export interface UserRegistration {
  userId: string;
  last4Ssn: string;
  /** "MM/DD" */
  dateOfBirth: string;
  emailAddress: string;
  employeeId: string;
  password1: string;
  password2: string;
  /** Empty until the box is first changed. */
  unsubscribe: boolean | '';
  /** In English, whatever the page's language. */
  securityQuestion: string;
  securityAnswer1: string;
  securityAnswer2: string;
}

/** The message of each field that has one, named as in `Shared.Register.regValidationMessages`. */
export type FieldMessages = Partial<Record<keyof UserRegistration, string>>;

type Rule = [
  field: keyof UserRegistration,
  message: string,
  fails: (registration: UserRegistration) => boolean,
];

/** Of the rules that a field breaks, the last one speaks. */
const rules: Rule[] = [
  ['employeeId', 'txt_emp_ssn', (it) => !it.employeeId && !it.last4Ssn],
  ['last4Ssn', 'txt_ssn', (it) => !/^(\d{4})?$/.test(it.last4Ssn)],
  ['dateOfBirth', 'txt_dob', (it) => !/^(0[1-9]|1[0-2])\/\d\d$/.test(it.dateOfBirth)],
  ['emailAddress', 'txt_email', (it) => !emailPattern.test(it.emailAddress)],
  ['userId', 'txt_usr_len', (it) => it.userId.length < 8],
  ['userId', 'txt_usr_chars', (it) => !/^[\w@.-]*$/.test(it.userId)],
  ['userId', 'txt_usr', (it) => !it.userId],
  ['password1', 'txt_pwd_case', (it) => !checkPasswordConditions(it.password1).oneUpperLower],
  ['password1', 'txt_pwd_num', (it) => !checkPasswordConditions(it.password1).oneNumber],
  ['password1', 'txt_pwd_spl', (it) => !checkPasswordConditions(it.password1).oneSpecial],
  ['password1', 'txt_pwd_len', (it) => !checkPasswordConditions(it.password1).minMaxLength],
  ['password1', 'txt_pwd', (it) => !it.password1],
  ['password2', 'txt_cnf_pwd', (it) => !it.password2],
  ['password2', 'txt_pwd_match', (it) => it.password2 !== it.password1],
  ['securityQuestion', 'txt_ques', (it) => !it.securityQuestion],
  ['securityAnswer1', 'txt_ans', (it) => !it.securityAnswer1],
  ['securityAnswer2', 'txt_cnf_ans', (it) => !it.securityAnswer2],
  ['securityAnswer2', 'txt_ans_match', (it) => it.securityAnswer2 !== it.securityAnswer1],
];

export function checkRegistration(registration: UserRegistration): FieldMessages {
  return Object.fromEntries(
    rules.filter(([, , fails]) => fails(registration)).map(([field, message]) => [field, message]),
  );
}
