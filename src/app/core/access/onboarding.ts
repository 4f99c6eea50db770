/** `menuTemplate` of a client that is still in onboarding; the development back office sends it too. */
export const ONBOARDING_MENU_TEMPLATE = 'ONBOARDING';
