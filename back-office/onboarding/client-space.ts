/*
 * Answers the requests for what is on file about a new client: pricing, location, implementation
 * record and milestones. Most values are fixed, while names and FEIN come from the client and all
 * dates are counted from the world's today, so the plan always lies ahead. With today at
 * 01/04/2027, the first pay period runs from 02/01 to 02/14, fourteen days with both ends counted,
 * and its check follows on 02/19. The first milestone reads "In Progress" as soon as clientData
 * has a status, which includes "COMPLETE".
 */
import { addDays } from '../dates.ts';
import { form, type Operations } from '../operation.ts';
import { clientData } from './client-data.ts';

/** Date and time, as the implementation record holds them. */
function moment(date: Date): string {
  // Takes the local calendar day; toISOString would give the UTC day, which can be the one before
  // or after. getMonth counts from 0, hence the 1.
  const [year, month, day] = [date.getFullYear(), date.getMonth() + 1, date.getDate()];
  // The time of day is dropped: any hour of March 5, 2027 gives "2027-03-05T00:00:00".
  return `${year}-${String(month).padStart(2, '0')}-${String(day).padStart(2, '0')}T00:00:00`;
}

/** What the provider knew of a new client before it signed in for the first time. */
export const clientSpaceOperations: Operations = {
  onboardingConsoleService: form(() => ({
    Table: [
      { PricingState: 'AZ', PricingCompCode: '9052' },
      { PricingState: 'AZ', PricingCompCode: '9058' },
      { PricingState: 'CA', PricingCompCode: '9052' },
    ],
  })),

  onboardingLocationService: form(({ client: { fein } }) => ({
    Table: [
      {
        LocationName: 'Main House',
        LocationCode: 'MAIN',
        Addr1: '1 Harbor Road',
        Addr2: '',
        City: 'Tempe',
        State: 'AZ',
        ZipCode: '85281',
        PhoneNumber: '(480) 555-0150',
        z_FEIN: fein,
      },
    ],
  })),

  onboardingImplementationService: form(({ world: { today }, client }) => ({
    Table: [
      {
        ClientName: client.legalName,
        ClientDBA: client.dbaName,
        FEIN: client.fein,
        ClientPhone: '(480) 555-0150',
        ClientFax: '(480) 555-0151',
        ClientAddress1: '1 Harbor Road',
        ClientAddress2: '',
        ClientCity: 'Tempe',
        ClientState: 'AZ',
        ClientZip: '85281',
        CorporationType: 'SoleProp',
        Profile_CreatedByUserID: '',
        IndustryCode: '721110',
        luAltIndustryCode: '7011',
        GovernmentWork: 'N',
        Profile_z_luPayFrequency: 'Bi-Weekly 1',
        z_PayPeriodBegin: moment(addDays(today, 28)),
        z_PayPeriodEnd: moment(addDays(today, 41)),
        z_FirstCheckDate: moment(addDays(today, 46)),
        Profile_z_luSecondaryPayFrequency: '',
        z_SecondaryPayPeriodBegin: '',
        z_SecondaryPayPeriodEnd: '',
        z_SecondaryFirstCheckDate: '',
      },
    ],
  })),

  onboardingMilestoneService: form(({ world, client }) => ({
    Table: [
      {
        MilestoneTitle: 'Getting Started',
        StartDate: moment(addDays(world.today, 14)),
        EndDate: moment(addDays(world.today, 28)),
        MilestoneStatus: clientData(world, client).status ? 'In Progress' : 'Not Started',
      },
      {
        MilestoneTitle: 'Kickoff',
        StartDate: moment(addDays(world.today, 28)),
        EndDate: null,
        MilestoneStatus: 'Not Started',
      },
    ],
  })),
};
