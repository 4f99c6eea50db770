import { computed, inject, linkedSignal, Service, signal } from '@angular/core';
import type { Observable } from 'rxjs';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { isSame } from '../../core/back-office/is-same';
import { replyTo } from '../../core/back-office/reply';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';

export type ReportSource = 'EEO1_REPORT' | 'CA_PAY_DATA_REPORT';

const noCompany = {
  eeoClientId: '',
  eeoClientLegalName: '',
  eeoClientDbaName: '',
  eeoClientFeinNumber: '',
};
export type EeoClient = typeof noCompany;

const noLocation = {
  ...noCompany,
  eeoLocationCode: '',
  eeoLocationName: '',
  eeoLocationStreetAddress: '',
  eeoLocationCity: '',
  eeoLocationState: '',
  eeoLocationZipCode: '',
  /** The Company ID in the filing system of the authorities; not every location has one. */
  eeoUnitNumber: '',
};
export type EeoLocation = typeof noLocation;

const noPeriod = { batchNumber: '', batchPariodStartDate: '', batchPeriodEndDate: '' };
type PayPeriod = typeof noPeriod;

const component = 'clientReportsGetEeo1ComponentData';
const california = { reportType: 'CA PAY DATA' };

/**
 * What the user has chosen for the EEO-1 or the California pay data, step by step. A choice holds until
 * an earlier one changes. Both wizards share the state, so only one report is prepared at a time.
 */
@Service()
export class Eeo1ReportService {
  private readonly backOffice = inject(BackOffice);
  private readonly authService = inject(AuthService);

  private readonly report = ofCompany<{ source: ReportSource } | undefined>(undefined);
  readonly report_source = computed(() => this.report()?.source);

  readonly companies = replyTo(this.report, ({ source }) =>
    source === 'EEO1_REPORT'
      ? this.getEEO1Step1CompanyData()
      : this.getCAPayDataRptStep1CompanyData(),
  );
  readonly step1_availableEeoClients = computed(() =>
    allFilled(this.companies.data()?.availableEeoClients, noCompany),
  );
  private readonly step1_availableClientFeinNumbers = computed(
    () => this.companies.data()?.availableClientFeinNumbers ?? [],
  );
  /** All at first, in the order in which they were chosen. */
  readonly step1_SELECTED_eeoClients = linkedSignal<readonly EeoClient[], readonly EeoClient[]>({
    source: this.step1_availableEeoClients,
    computation: (available, former) => {
      if (!former || former.value.length === former.source.length) return available;
      return former.value.filter((one) => available.some((other) => isSame(one, other)));
    },
    equal: isSame,
  });
  private readonly clientIds = computed(() =>
    this.step1_SELECTED_eeoClients().map(({ eeoClientId }) => eeoClientId),
  );

  /** The first company of each number. */
  readonly step2_availableUniqueFeins = computed(() => {
    const companies = this.step1_SELECTED_eeoClients();
    const feins = companies.map(({ eeoClientFeinNumber }) => eeoClientFeinNumber);
    return companies.filter((_, index) => feins.indexOf(feins[index]) === index);
  });
  readonly step2_SELECTED_eeoRptFein = linkedSignal<EeoClient | undefined>(
    () => this.step2_availableUniqueFeins()[0],
  );
  readonly locations = askedFor(this.step2_SELECTED_eeoRptFein, ({ eeoClientFeinNumber }) =>
    this.getEEO1Step2HeadquartersData(eeoClientFeinNumber),
  );
  readonly step2_availableHeadquarterLocationsPerFein = computed(() =>
    allFilled(this.locations.data()?.availableEeoLocations, noLocation).filter(({ eeoClientId }) =>
      this.clientIds().includes(eeoClientId),
    ),
  );
  readonly step2_SELECTED_eeoRptHeadquarter = linkedSignal<
    readonly EeoLocation[],
    EeoLocation | undefined
  >({
    source: this.step2_availableHeadquarterLocationsPerFein,
    computation: (locations, former) =>
      locations.find((location) => isSame(location, former?.value)),
    equal: isSame,
  });
  /** The Company ID of headquarters that have none of their own. */
  readonly step2_SELECTED_eeoRptHeadquarterOverrideUnitNumber = linkedSignal({
    source: this.step2_SELECTED_eeoRptHeadquarter,
    computation: () => '',
  });
  /** A single location can't be mistaken for another. */
  readonly lacksCompanyId = computed(
    () =>
      !this.step2_SELECTED_eeoRptHeadquarter()?.eeoUnitNumber &&
      !this.step2_SELECTED_eeoRptHeadquarterOverrideUnitNumber() &&
      this.step2_availableHeadquarterLocationsPerFein().length > 1,
  );

  readonly periods = askedFor(
    () =>
      this.report_source() === 'EEO1_REPORT'
        ? this.step2_SELECTED_eeoRptHeadquarter()
        : this.step1_SELECTED_eeoClients(),
    (whose) =>
      'eeoLocationCode' in whose
        ? this.getEEO1Step3SnapshotPeriodData(whose.eeoClientId, whose.eeoLocationCode)
        : this.getCAPayDataStep2SnapshotPeriodData(whose.map(({ eeoClientId }) => eeoClientId)),
  );
  /** Without the entry that only asks for a choice. */
  readonly step3_availablePayPeriods = computed(() => {
    const { availablePayPeriods, availableUniquePayPeriods } = this.periods.data() ?? {};
    const isEeo1 = this.report_source() === 'EEO1_REPORT';
    return allFilled(isEeo1 ? availablePayPeriods : availableUniquePayPeriods, noPeriod).filter(
      ({ batchPariodStartDate, batchPeriodEndDate }) => batchPariodStartDate && batchPeriodEndDate,
    );
  });
  readonly step3_SELECTED_eeoRptPayPeriodObj = linkedSignal<
    readonly PayPeriod[],
    PayPeriod | undefined
  >({
    source: this.step3_availablePayPeriods,
    computation: (periods, former) =>
      periods.find((period) => isSame(period, former?.value)) ?? periods[0],
  });

  /** Companies with one number and one location enter their few figures by hand. */
  readonly showCSVForSingleClient_EEOReport = computed(
    () =>
      this.step1_availableClientFeinNumbers().length !== 1 ||
      this.step2_availableHeadquarterLocationsPerFein().length !== 1,
  );

  /** Begins a report, and forgets what was chosen for the former one. */
  start(source: ReportSource): void {
    this.report.set({ source });
  }

  /** Answered by the file, or by JSON when nobody was paid in the period. */
  getEEO1Step4ReportFileData(reportOutputFormat: string): Observable<Blob> {
    const headquarters = this.step2_SELECTED_eeoRptHeadquarter();
    const period = this.step3_SELECTED_eeoRptPayPeriodObj();
    return this.backOffice.plainFile('clientReportsGetEEORpt_FILE', {
      dataIn: {
        reportType: this.report_source(),
        reportOutputFormat,
        clientIds: this.clientIds(),
        startDate: period?.batchPariodStartDate,
        endDate: period?.batchPeriodEndDate,
        headquartersLocationCode: headquarters
          ? `${headquarters.eeoClientId}.${headquarters.eeoLocationCode}`
          : '',
        overrideUnitNumber: this.step2_SELECTED_eeoRptHeadquarterOverrideUnitNumber(),
        requestedBy: this.authService.getLoggedInName(),
      },
    });
  }

  private getEEO1Step1CompanyData() {
    return this.backOffice.envelope<Companies>(component, { actionType: 'STEP-1' });
  }

  private getCAPayDataRptStep1CompanyData() {
    return this.backOffice.envelope<Companies>(component, {
      actionType: 'STEP-1',
      ...california,
      stateRequested: 'CA',
    });
  }

  private getEEO1Step2HeadquartersData(requestedFeinNumber: string) {
    return this.backOffice.envelope<{ availableEeoLocations: EeoLocation[] }>(component, {
      actionType: 'STEP-2',
      requestedFeinNumber,
    });
  }

  private getEEO1Step3SnapshotPeriodData(eeoClientId: string, eeoHeadquartersLocation: string) {
    return this.backOffice.envelope<Periods>(component, {
      actionType: 'STEP-3',
      eeoClientId,
      eeoHeadquartersLocation,
    });
  }

  private getCAPayDataStep2SnapshotPeriodData(payDataClientIds: string[]) {
    return this.backOffice.envelope<Periods>(component, {
      actionType: 'STEP-3',
      payDataClientIds,
      ...california,
    });
  }
}

interface Companies {
  availableEeoClients: EeoClient[];
  availableClientFeinNumbers: unknown[];
}

interface Periods {
  availablePayPeriods: PayPeriod[];
  availableUniquePayPeriods: PayPeriod[];
}

/**
 * The list of a later step. The step asks for it when it opens; it stays until the choice that it
 * follows from has changed.
 */
function askedFor<Choice, Reply>(
  choice: () => Choice | undefined,
  ask: (choice: Choice) => Observable<Reply>,
) {
  const asked = signal<Choice | undefined>(undefined);
  const reply = replyTo(asked, ask);
  return {
    message: reply.message,
    data: computed(() => (asked() === choice() ? reply.data() : undefined)),
    ask(): void {
      if (asked() !== choice()) asked.set(choice());
      // A refusal may be over by now.
      else if (reply.message()) reply.reload();
    },
  };
}
