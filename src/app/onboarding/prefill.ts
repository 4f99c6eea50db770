/*
 * Copies what is already known about a client into the onboarding sections, each saved with the
 * source CLIENTSPACE. Two parts run side by side: one takes the decision maker from the contacts,
 * the other reads three tables and spreads their rows over six saves. Every part and every save
 * goes through `told`, which turns an error into an entry in `failures` and lets the rest go on.
 * OnboardingForm passes on the status only after `run` has emitted, so the sections are read after
 * these saves.
 */
import { inject, Service } from '@angular/core';
import { catchError, concat, defer, forkJoin, map, of, switchMap, timeout, toArray } from 'rxjs';
import type { Observable } from 'rxjs';
import { allFilled } from '../core/back-office/filled';
import { accepted, reasonOf } from '../core/back-office/reply';
import { dayOf } from '../core/dates/calendar-day';
import { ofCompany } from '../core/session/memory';
import { isSameText } from '../core/ui/text/texts';
import { contactCodes, noClientContact } from '../setup/contacts/setup-client-contacts-service';
import { OnboardingService, patience } from './onboarding-service';
import { businessStructure } from './sections/business-structure';
import { clientDetails } from './sections/client-details';
import { employeeInformation } from './sections/employee-information';
import { payrollCycle } from './sections/payroll-cycle';
import type { Value } from './sections/rules';
import type { Control, Section } from './sections/section';
import { sicNaics } from './sections/sic-naics';
import { worksiteLocations } from './sections/worksite-locations';

/**
 * A column may be absent, null or a boolean; `textOf` evens that out before anything is saved.
 */
type ClientSpaceRow = Partial<Record<string, string | boolean | null>>;

/**
 * Translates the pay frequencies: 'Bi-Weekly 1' is saved as 'BI-WEEKLY'. The match is exact, and a
 * name not listed here ends as an empty text, which leaves the choice to the client.
 */
const frequencies: Readonly<Record<string, string>> = {
  Weekly: 'WEEKLY',
  'Bi-Weekly 1': 'BI-WEEKLY',
  'Semi-Monthly': 'SEMI-MONTHLY',
  Monthly: 'MONTHLY',
};

/** Saves what we know about a new client before it has entered anything. */
@Service()
export class Prefill {
  private readonly service = inject(OnboardingService);

  /** Why something isn't filled in; without a section, what we know could not be read. */
  readonly failures = ofCompany<readonly { section?: Section; reason: string }[]>([]);

  /** Ends in any case: without it, the client enters everything itself. */
  run(): Observable<unknown> {
    // `defer` clears the old failures at each subscription, not when `run` is called. `forkJoin`
    // then emits once, after both parts have completed.
    return defer(() => {
      this.failures.set([]);
      return forkJoin(
        [this.saveDecisionMaker(), this.saveRecords()].map((part) => this.told(part)),
      );
    });
  }

  /** A part that fails calls off no other. */
  private told(part: Observable<unknown>, section?: Section): Observable<unknown> {
    // The replacement value matters as much as the catching: `forkJoin` would fail with the first
    // error, and would complete without emitting if a part ended empty. A failed save is caught by
    // its own `told` within `save`, so the outer one doesn't report it again; what reaches the
    // outer one has no section.
    return part.pipe(
      catchError((error) => {
        console.error(error);
        this.failures.update((all) => [...all, { section, reason: reasonOf(error) }]);
        return of(undefined);
      }),
    );
  }

  private saveDecisionMaker(): Observable<unknown> {
    return this.service.getOnboardingClientSpaceClientContacts().pipe(
      timeout(patience),
      map(accepted),
      switchMap(({ contacts }) => {
        // Where several contacts are of the primary type, the last one wins; where none is,
        // `person` is undefined.
        const person = allFilled(contacts, noClientContact).findLast(({ contactType }) =>
          isSameText(contactType, contactCodes.Primary),
        );
        // Splits off the extension: '555-0100 x:12' gives '555-0100' and '12', while a number
        // without ' x:' gets an empty extension. Without a person, `phone1` stays undefined.
        const [phone1, ext1 = ''] = person?.businessPhone.split(' x:') ?? [];
        // Without a person the second argument is undefined, so the default `{}` of `save` applies
        // and the save is sent all the same, with nothing answered.
        return this.save(
          clientDetails,
          person && {
            firstName: person.firstName,
            lastName: person.lastName,
            title: person.jobTitle,
            email: person.primaryEmail,
            phone1,
            ext1,
            phone2: person.mobile.split(' x:')[0],
            ext2: '',
            fax: person.fax,
          },
        );
      }),
    );
  }

  /**
   * The three tables are read one after another, and `toArray` collects them in that order, which
   * the destructuring below relies on: a call added or moved in `concat` must be moved there, too.
   * The timeout counts anew from each reply, so each table has the full `patience`. If one reading
   * fails, none of these records is saved. An empty last table gives an empty `company`, and with
   * it empty texts.
   */
  private saveRecords(): Observable<unknown> {
    const { service } = this;
    return concat(
      service.serviceGetPricingConsoleData(),
      service.serviceGetLocationData(),
      service.serviceGetImplementationData(),
    ).pipe(
      timeout(patience),
      map((reply) => accepted(reply).Table ?? []),
      toArray(),
      switchMap(([pricing, locations, [company = {}]]) =>
        forkJoin(this.records(pricing, locations, company)),
      ),
    );
  }

  /**
   * Builds one save for each section; they start together, and none waits for another. `company`
   * is a single row, whereas each row of `pricing` gives both a location and a job title, and each
   * row of `locations` an address.
   */
  private records(
    pricing: ClientSpaceRow[],
    locations: ClientSpaceRow[],
    company: ClientSpaceRow,
  ): Observable<unknown>[] {
    // A column that the row lacks gives an empty text, so the comparisons and lookups below need
    // no check for null.
    const known = (column: string) => textOf(company[column]);
    return [
      this.save(clientDetails, {
        address1: known('ClientAddress1'),
        address2: known('ClientAddress2'),
        city: known('ClientCity'),
        county: '',
        clientDbaName: known('ClientDBA'),
        clientFein: known('FEIN'),
        clientLegalName: known('ClientName'),
        mainFaxNumber: known('ClientFax'),
        mainPhoneNumber: known('ClientPhone'),
        state: known('ClientState'),
        zip: known('ClientZip'),
      }),
      this.save(businessStructure, {
        locations: pricing.map(({ PricingState }) => ({
          workSiteLocationSt: textOf(PricingState),
        })),
        jobTitles: pricing.map(({ PricingState, PricingCompCode }) => ({
          jcState: textOf(PricingState),
          jcWcCode: textOf(PricingCompCode),
          jcCode: '',
          jcTitle: '',
          jcDescription: '',
          jcExempt: '',
          jcSupervisory: '',
          jcSales: '',
          jcTipped: '',
        })),
        // Spelled as it is stored.
        businessType:
          known('CorporationType') === 'SoleProp' ? 'Sole Propietor' : known('CorporationType'),
        taxClassification: '',
        entityId: '',
        primaryCompany: known('Profile_CreatedByUserID'),
        jointEmployerGroup: 'Y',
      }),
      this.save(sicNaics, {
        naicsCode: known('IndustryCode'),
        sicCode: known('luAltIndustryCode'),
      }),
      this.save(worksiteLocations, {
        addresses: locations.map((location) => ({
          wslName: textOf(location['LocationName']),
          wslCode: textOf(location['LocationCode']),
          wslAddr1: textOf(location['Addr1']),
          wslAddr2: textOf(location['Addr2']),
          wslCity: textOf(location['City']),
          wslState: textOf(location['State']),
          wslZipCode: textOf(location['ZipCode']),
          wslContactPhone: textOf(location['PhoneNumber']),
          wslContactName: '',
          wslTownship: '',
          wslEeoUnitNumber: '',
        })),
      }),
      this.save(employeeInformation, {
        federalContractsGroup: ['yes', 'y', 'true'].includes(known('GovernmentWork').toLowerCase())
          ? 'Y'
          : 'N',
        UEINumber: '',
        workStateNotResidentDetail: '',
        courtOrderGroup: 'Y',
      }),
      this.save(payrollCycle, {
        payFrequencyDD: frequencies[known('Profile_z_luPayFrequency')] ?? '',
        tentativeFirstPayStart: dayOf(known('z_PayPeriodBegin')),
        tentativeFirstPayEnd: dayOf(known('z_PayPeriodEnd')),
        tentativeFirstCheck: dayOf(known('z_FirstCheckDate')),
        additionalPayCyclesGroup: 'Y',
        addlPayFrequencyDD: frequencies[known('Profile_z_luSecondaryPayFrequency')] ?? '',
        addlTentativeFirstPayStart: dayOf(known('z_SecondaryPayPeriodBegin')),
        addlTentativeFirstPayEnd: dayOf(known('z_SecondaryPayPeriodEnd')),
        addlTentativeFirstCheck: dayOf(known('z_SecondaryFirstCheckDate')),
        preferredProcessingDay: '',
        payrollDetailsInput: '',
        preferredProcessingMethod: '',
        productName: '',
      }),
    ];
  }

  /** `controls` are those of a section; what `values` leaves out is saved as unanswered. */
  private save<Controls extends Record<string, Control>>(
    controls: Controls,
    values: {
      /**
       * Only names of controls in the given section are accepted, each with the type that its
       * control holds, so a misspelled field fails to compile.
       */
      readonly [Name in keyof Controls]?: NonNullable<Controls[Name]['holds']> | null;
    } = {},
  ): Observable<unknown> {
    // The section is taken from the first control, so `controls` must not be empty and must all
    // belong to one section.
    const [{ section }] = Object.values(controls);
    const stored = section.write(values as Record<string, Value>);
    // The service sets no limit for saving, so it is added here. After a timeout the section is
    // reported as failed, though the request may still have arrived.
    return this.told(
      this.service.save(section, 'CLIENTSPACE', stored).pipe(timeout(patience), map(accepted)),
      section,
    );
  }
}

/**
 * Only null and undefined become empty; a boolean is spelled out. So a `GovernmentWork` of true
 * becomes 'true' and is saved as 'Y', while false becomes 'false' and is saved as 'N'.
 */
function textOf(value: string | boolean | null | undefined): string {
  return String(value ?? '');
}
