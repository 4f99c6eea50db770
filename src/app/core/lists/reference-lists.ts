import type { Tab } from '../page/subnav-service';

const stateCodes = {
  Alabama: 'AL',
  Alaska: 'AK',
  Arizona: 'AZ',
  Arkansas: 'AR',
  California: 'CA',
  Colorado: 'CO',
  Connecticut: 'CT',
  Delaware: 'DE',
  'District of Columbia': 'DC',
  Florida: 'FL',
  Georgia: 'GA',
  Hawaii: 'HI',
  Idaho: 'ID',
  Illinois: 'IL',
  Indiana: 'IN',
  Iowa: 'IA',
  Kansas: 'KS',
  Kentucky: 'KY',
  Louisiana: 'LA',
  Maine: 'ME',
  Maryland: 'MD',
  Massachusetts: 'MA',
  Michigan: 'MI',
  Minnesota: 'MN',
  Mississippi: 'MS',
  Missouri: 'MO',
  Montana: 'MT',
  Nebraska: 'NE',
  Nevada: 'NV',
  'New Hampshire': 'NH',
  'New Jersey': 'NJ',
  'New Mexico': 'NM',
  'New York': 'NY',
  'North Carolina': 'NC',
  'North Dakota': 'ND',
  Ohio: 'OH',
  Oklahoma: 'OK',
  Oregon: 'OR',
  Pennsylvania: 'PA',
  'Rhode Island': 'RI',
  'South Carolina': 'SC',
  'South Dakota': 'SD',
  Tennessee: 'TN',
  Texas: 'TX',
  Utah: 'UT',
  Vermont: 'VT',
  Virginia: 'VA',
  Washington: 'WA',
  'West Virginia': 'WV',
  Wisconsin: 'WI',
  Wyoming: 'WY',
};

export const states = Object.entries(stateCodes).map(([Name, shortName], index) => ({
  ID: index + 1,
  Name,
  shortName,
  StateCompliancePoster: { ID: '1', Text: 'Poster' },
}));

const setupTabs: Tab[] = [
  { name: 'Profile', route: 'profile', menuSubName: 'SETUPCLIENTPROFILE' },
  { name: 'Worksite Update', route: 'worksite-update', menuSubName: 'WORKSITEUPDATESUB' },
  { name: 'Divisions', route: 'divisions', menuSubName: 'DIVISIONCODECHANGESUB' },
  { name: 'Departments', route: 'departments', menuSubName: 'DEPARTMENTCODESUB' },
  { name: 'Projects', route: 'projects', menuSubName: 'PROJECTCODESUB' },
  { name: 'Jobs', route: 'job-codes', menuSubName: 'JOBCODEPEOSUB' },
  { name: 'General Ledger', route: 'general-ledger', menuSubName: 'GENERALLEDGERSUB' },
  { name: 'Events', route: 'events', menuSubName: 'EVENTSUB' },
  { name: 'Skill Maintenance', route: 'skill-maintenance', menuSubName: 'SKILLCODEMAINTSUB' },
  { name: 'Property', route: 'property-codes', menuSubName: 'PROPERTYSUB' },
  { name: 'Documents', route: 'documents', menuSubName: 'FOLDER_CLIENT_SETUP' },
];

/** An empty sub-code: whoever has the module sees the tab. */
const reportTabs: Tab[] = [
  { name: 'All Reports', route: 'reports-listing' },
  { name: 'Favorites', route: 'reports-favorites' },
  { name: 'Report Downloads', route: 'report-downloads', menuSubName: 'REPORTDOWNLOADSSUB' },
].map((tab, index) => ({
  menuSubName: '',
  ...tab,
  menuName: 'REPORTSHDR',
  sortOrder: index + 1,
}));

/** What screens offer to choose from in every deployment. */
export const referenceLists = {
  USStates: states,
  GenderList: named('Female', 'Male', 'Not Specified'),
  EthnicityList: named(
    'American Indian or Alaska Native',
    'Asian',
    'Black or African American',
    'Hispanic or Latino',
    'Native Hawaiian or Other Pacific Islander',
    'Two or More Races',
    'White',
    'Not Specified',
  ),
  InterRelationshipList: named(
    'Spouse',
    'Partner',
    'Parent',
    'Child',
    'Sibling',
    'Friend',
    'Other',
  ),
  MaritalStatusList: named('Single', 'Married', 'Divorced', 'Widowed'),
  subnav: { subMenuOptions: setupTabs },
  subnavForReports: { subMenuOptions: reportTabs },
};

function named(...names: string[]): { id: number; name: string }[] {
  return names.map((name, index) => ({ id: index + 1, name }));
}
