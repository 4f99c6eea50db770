/*
 * Tests `checkRegistration` by changing a field or two of one complete registration. The whole
 * result is compared, so a message too many fails a case just as a missing one does.
 */
import { checkRegistration, UserRegistration } from './user-registration';

/**
 * `last4Ssn` may be empty because `employeeId` is given. The password has 16 characters, the most
 * that are allowed.
 */
const complete: UserRegistration = {
  userId: 'ann.lee@home',
  last4Ssn: '',
  dateOfBirth: '02/45',
  emailAddress: 'ann@example.com',
  employeeId: 'E1',
  password1: 'Sixteen_letters1',
  password2: 'Sixteen_letters1',
  unsubscribe: '',
  securityQuestion: 'What year were you born?',
  securityAnswer1: '1990',
  securityAnswer2: '1990',
};

it('accepts a complete registration', () => expect(checkRegistration(complete)).toEqual({}));

// Where several rules fail, the last one is expected: 'abc' lacks a capital, a digit and a special
// character, but only its length is named.
it.each<[Partial<UserRegistration>, object]>([
  [{ employeeId: '' }, { employeeId: 'txt_emp_ssn' }],
  [{ employeeId: '', last4Ssn: '1234' }, {}],
  [{ last4Ssn: '12345678' }, { last4Ssn: 'txt_ssn' }],
  [{ dateOfBirth: '13/01' }, { dateOfBirth: 'txt_dob' }],
  [{ userId: '' }, { userId: 'txt_usr' }],
  [{ userId: 'ann' }, { userId: 'txt_usr_len' }],
  [{ userId: 'a lee' }, { userId: 'txt_usr_chars' }],
  [{ password1: '' }, { password1: 'txt_pwd', password2: 'txt_pwd_match' }],
  [{ password1: 'abc', password2: 'abc' }, { password1: 'txt_pwd_len' }],
  [
    { password1: 'Seventeen_letter1', password2: 'Seventeen_letter1' },
    { password1: 'txt_pwd_len' },
  ],
  [{ password2: '' }, { password2: 'txt_pwd_match' }],
  [
    { securityAnswer1: '', securityAnswer2: '' },
    { securityAnswer1: 'txt_ans', securityAnswer2: 'txt_cnf_ans' },
  ],
])('with %o names %o', (change, messages) => {
  expect(checkRegistration({ ...complete, ...change })).toEqual(messages);
});
