import { endpoints, type EndpointKey } from './back-office/endpoints';

/**
 * What a deployment decides; `settings.js` beside the page sets it before the application starts. The
 * closing "/" of an address may be there or not.
 */
interface Settings {
  /** With "demo" the idle timer stays off; "prod" opens the links that only production has. */
  account: 'dev' | 'qa' | 'demo' | 'prod';
  /** Origin of the back office; empty means the page's own origin. */
  backOfficeUrl: string;
  /** Origin of the partner sign-on pages. */
  webAuthOrigin: string;
  /** Milliseconds that a success message stays. */
  setTimeSuccessMsg: number;
  /** Years before and after the current one that a report date may lie in. */
  reports_MinYrsAllow: number;
  reports_MaxYrsAllow: number;
  /** The older client site, which signs users on, and has the summaries of benefits. */
  cswSiteUrl: string;
  /** Origin of the portal itself, which the phone app opens in a browser. */
  svMainDomainUrl: string;
  /** The parent company's benefits site. */
  mirandelFlexURL: string;
  /** Phone number of the Employee Service Center, for people who can't sign in. */
  serviceCenterPhone: string;
  /** Phone number that client users call for help. */
  clientSupportPhone: string;
  /** Domain of the time-and-attendance vendor, such as "time.example.com"; each client has its own host below it. */
  timeVendorDomain: string;
  /** The parent company's public web site; the footer leads there. */
  corporateSiteUrl: string;
  /** The federal agency that explains how Forms I-9 may be stored. */
  immigrationServicesUrl: string;
  /** The federal department whose rules employers follow. */
  laborDepartmentUrl: string;
  /** Where the carrier tells how far a parcel is. */
  parcelTrackingUrl: string;
  /** A document that explains the classes in which employers report their jobs. */
  jobClassDescriptionsUrl: string;
  /** A document that explains what a company has to report for its employees' W-2s. */
  w2ConsiderationsUrl: string;
  /** Documents that tell new clients what awaits them. */
  onboardingOverviewUrl: string;
  implementationChecklistUrl: string;
  /** The form with which a company names users of restricted web access. */
  webAuthorizationFormUrl: string;
  /** How the report for a Paycheck Protection Program loan is read, and the rules of forgiving one. */
  pppReportInstructionsUrl: string;
  pppForgivenessInstructionsUrl: string;
  /** What an employee agrees to who receives the W-2 online only. */
  paperlessTermsUrl: string;
  /** What employees read about the payroll card before they ask for one. */
  payrollCardGuideUrl: string;
  payrollCardFeesUrl: string;
  /** Human resources of the employee portal: partners' pages, and the folder of our own documents. */
  laborPostersUrl: string;
  /** A document on the posters that every employer has to show. */
  posterFlyerUrl: string;
  employmentVerificationUrl: string;
  webinarScheduleUrl: string;
  trainingDocumentsUrl: string;
  /** Discounts: partners' pages, and a product's flyer. The company's number follows the registration. */
  finFitUrl: string;
  retirementFlyerUrl: string;
  retirementRegistrationUrl: string;
  pharmacyCardUrl: string;
  /** Where a carrier of health plans tells what it has to disclose. */
  carrierDisclosuresUrl: string;
  /** Test environments: host of the maker's forms as the back office names it, and the one to open. */
  legacyFormsHost: string;
  formsHost: string;
  /** An advertisement in markdown that benefit statements carry and that isn't shown. */
  statementAdvertisement: string;
  /** Phone app: its identifier on Android, its origin on iOS, and a page that shows documents. */
  androidAppId: string;
  appOrigin: string;
  documentViewerUrl: string;
  /** Where the phone app is updated. */
  iosStoreUrl: string;
  androidStoreUrl: string;
  /**
   * Encrypts what the portal keeps in the browser. Every visitor gets it with these settings: it hides that
   * from a glance, not from somebody who looks for the key. No password used elsewhere belongs here.
   */
  storagePassphrase: string;
  /** Outside scripts, each loaded only when its address is set: usage analytics, feedback, page views. */
  analyticsScript: string;
  analyticsKey: string;
  feedbackScript: string;
  feedbackZone: string;
  webTrackerHost: string;
}

declare global {
  var portalSettings: Partial<Settings> | undefined;
}

const usual: Settings = {
  account: 'prod',
  backOfficeUrl: '',
  webAuthOrigin: '',
  setTimeSuccessMsg: 5000,
  reports_MinYrsAllow: 3,
  reports_MaxYrsAllow: 5,
  cswSiteUrl: '',
  svMainDomainUrl: '',
  mirandelFlexURL: '',
  serviceCenterPhone: '',
  clientSupportPhone: '',
  timeVendorDomain: '',
  corporateSiteUrl: 'https://www.telvaro.example',
  immigrationServicesUrl: 'https://www.uscis.gov/i-9-central',
  laborDepartmentUrl: 'https://www.dol.gov',
  parcelTrackingUrl: 'https://www.fedex.com/apps/fedextrack/',
  jobClassDescriptionsUrl: 'https://www.telvaro.example/marketing/docs/JobClassDescriptions.pdf',
  w2ConsiderationsUrl: 'https://www.telvaro.example/marketing/docs/W2Considerations.pdf',
  onboardingOverviewUrl: 'https://www.telvaro.example/marketing/docs/OnboardingOverview.pdf',
  implementationChecklistUrl:
    'https://www.telvaro.example/marketing/docs/ImplementationChecklist.pdf',
  webAuthorizationFormUrl:
    'https://www.telvaro.example/marketing/docs/Implementation/WebUserAuthorization_Solvane.pdf',
  pppReportInstructionsUrl: 'https://www.telvaro.example/marketing/docs/PPPReportInstructions.pdf',
  pppForgivenessInstructionsUrl:
    'https://www.sba.gov/funding-programs/loans/covid-19-relief-options/paycheck-protection-program/ppp-loan-forgiveness',
  paperlessTermsUrl: 'https://www.telvaro.example/marketing/docs/PaperlessW2Terms.pdf',
  payrollCardGuideUrl: 'https://www.telvaro.example/marketing/docs/PayrollCardGuide.pdf',
  payrollCardFeesUrl: 'https://www.telvaro.example/marketing/docs/PayrollCardFees.pdf',
  laborPostersUrl: 'https://www.telvaro.example/labor-posters',
  posterFlyerUrl: 'https://www.telvaro.example/marketing/docs/PosterAuditResource.pdf',
  employmentVerificationUrl: 'https://www.telvaro.example/employment-verification',
  webinarScheduleUrl: 'https://www.telvaro.example/webinars',
  trainingDocumentsUrl: 'https://www.telvaro.example/marketing/docs/',
  finFitUrl: 'https://www.telvaro.example/finfit',
  retirementFlyerUrl: 'https://www.telvaro.example/marketing/docs/FutureCapital.pdf',
  retirementRegistrationUrl: 'https://www.telvaro.example/future-capital?payrollCompany=',
  pharmacyCardUrl: 'https://www.telvaro.example/telvaro/pharmacydiscountcard.asp',
  carrierDisclosuresUrl: 'https://www.telvaro.example/carrier-disclosures',
  legacyFormsHost: '',
  formsHost: '',
  statementAdvertisement: '',
  androidAppId: '',
  appOrigin: '',
  documentViewerUrl: '',
  iosStoreUrl: '',
  androidStoreUrl: '',
  storagePassphrase: '',
  analyticsScript: '',
  analyticsKey: '',
  feedbackScript: '',
  feedbackZone: '',
  webTrackerHost: '',
};

/** The portal appends names to these, and to the others a "/" and the rest. */
const folders = ['backOfficeUrl', 'cswSiteUrl', 'trainingDocumentsUrl'] as const;
const sites = [
  'webAuthOrigin',
  'svMainDomainUrl',
  'corporateSiteUrl',
  'laborDepartmentUrl',
] as const;
const needed = [
  'cswSiteUrl',
  'webAuthOrigin',
  'timeVendorDomain',
  'clientSupportPhone',
  'serviceCenterPhone',
] as const;

export const settings: Readonly<Settings> = completed(globalThis.portalSettings);

export function completed(given: Partial<Settings> = {}): Settings {
  const all = { ...usual, ...given };
  for (const name of folders) all[name] &&= `${wholeAddress(all[name])}/`;
  for (const name of sites) all[name] &&= wholeAddress(all[name]);
  all.timeVendorDomain &&= wholeAddress(all.timeVendorDomain).replace(/^\w+:\/\//, '');
  return all;
}

/** A host alone would lead into the portal itself, with the session's token behind it. */
function wholeAddress(address: string): string {
  const trimmed = address.trim().replace(/\/+$/, '');
  return /^\w+:\/\/|^\/|^$/.test(trimmed) ? trimmed : `https://${trimmed}`;
}

/** Users only see that something fails; who runs the portal can mend it. */
export function tellWhatIsMissing(): void {
  const missing = needed.filter((name) => !settings[name]);
  if (missing.length) {
    console.error(`These settings are missing, and what needs them fails: ${missing.join(', ')}.`);
  }
}

export function endpointUrl(key: EndpointKey): string {
  return `${settings.backOfficeUrl || '/'}${endpoints[key]}`;
}

/** Where the time vendor's sign-on form is sent. */
export const aodSsoUrl = `${settings.backOfficeUrl || '/'}webAuth/AodSSO`;
