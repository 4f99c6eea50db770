/*
 * Pins down, in three tables, the order of the steps after a sign-in reply, where a stored session
 * goes next, and on which route a user starts. The functions are called directly with small
 * hand-made profiles, so no Angular set-up is needed.
 */
import type { SignInProfile, UserType } from '../../core/session/sign-in-profile';
import { arrival, nextStep, startRoute, type Passed } from './sign-in-order';

type Response = Partial<SignInProfile['responseProfile']>;

/**
 * The cast lets a row name just the fields that matter to it; response goes inside
 * responseProfile, more beside it.
 */
function profile(userType: UserType, response: Response = {}, more: object = {}) {
  return { responseProfile: { userType, ...response }, ...more } as SignInProfile;
}

const clients = { availableClients: [{ clientId: '1' }, { clientId: '2' }] };
const mfa = { userProfile: { mfaUser: true } };
const everything = { verifyAccount: true, resetPassword: true, expiredTempPassword: true };
const emailValidated = { emailValidated: true };
const clientChosen = { clientChosen: true };

it.each<[string, SignInProfile, Passed, string]>([
  ['everything due', profile('E', everything, { ...clients, ...mfa }), {}, 'validateEmail'],
  ['expired password', profile('E', everything, clients), emailValidated, 'requestPassword'],
  ['temporary password', profile('C', { resetPassword: true }, mfa), {}, 'changePassword'],
  ['several clients', profile('E', {}, { ...clients, ...mfa }), {}, 'chooseClient'],
  ['client chosen', profile('E', {}, { ...clients, ...mfa }), clientChosen, 'proveIdentity'],
  ['client user of several clients', profile('C', {}, clients), {}, 'enter'],
  ['passcode given', profile('C', {}, mfa), { identityProven: true }, 'enter'],
  ['internal staff', profile('I', everything), {}, 'enter'],
])('takes one step after the other: %s', (_, reply, passed, step) => {
  expect(nextStep(reply, passed)).toBe(step);
});

const link = { deepLink: { deepLink: 'PAYROLLAPPROVALSUB' } };
const both = { deepLink: true, agreement: true };

// The flags say what may still come up, the profile whether it applies: with both set but no
// deepLink in the reply, the agreement is next. For type C in the phone app, employeePortal goes
// before the agreement.
it.each<[string, SignInProfile, { deepLink: boolean; agreement: boolean }, string]>([
  ['a link first', profile('C', { ...link, mobileRequest: true }), both, 'deepLink'],
  ['a link that is not known', profile('C'), both, 'agreement'],
  [
    'phone app',
    profile('C', { ...link, mobileRequest: true }),
    { ...both, deepLink: false },
    'employeePortal',
  ],
  ['employee in the phone app', profile('E', { mobileRequest: true }), both, 'agreement'],
  ['agreement accepted before', profile('E'), { deepLink: false, agreement: false }, 'startPage'],
  ['staff agree to nothing', profile('I'), both, 'startPage'],
])('leads a stored session on: %s', (_, reply, due, way) => {
  expect(arrival(reply, due)).toBe(way);
});

// An address asked for is kept only where it suits the user type; otherwise the type's own start
// page is used. Onboarding outranks it: type C asking for /client/reports still gets onboarding.
it.each<[UserType, boolean, string, string]>([
  ['C', false, '', 'client/dashboard'],
  ['C', false, '/client/reports', '/client/reports'],
  ['C', false, '/employee/profile', 'client/dashboard'],
  ['C', true, '/client/reports', 'onboarding'],
  ['E', false, '/employee/profile', '/employee/profile'],
  ['E', false, '/client/reports', 'employee/dashboard'],
  ['E', false, '/time-off-planned', '/time-off-planned'],
  ['I', false, '/client/reports', 'Iemployee'],
])(
  'starts user type %s (in onboarding: %s) who asked for "%s" at %s',
  (type, onboarding, asked, route) => {
    expect(startRoute(type, onboarding, asked)).toBe(route);
  },
);
