/** Where each kind of user begins. */
export const startPages = { C: '/client/dashboard', E: '/employee/dashboard', I: '/Iemployee' };
