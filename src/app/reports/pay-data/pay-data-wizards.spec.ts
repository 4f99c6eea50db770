/*
 * Checks what the two pay data wizards remember, where they send the user and what they request.
 * The tests run against the real routes and the real report service, with HTTP replaced by a
 * testing backend. Before each test the EEO-1 wizard is walked through to its last step, so each
 * case starts from a complete set of choices and then disturbs it. Opening a page through the
 * helper also answers its requests and records them, and the expectations rely on that record.
 */
import { provideHttpClient } from '@angular/common/http';
import { HttpTestingController, provideHttpClientTesting } from '@angular/common/http/testing';
import { Component } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { provideRouter, Router, withComponentInputBinding } from '@angular/router';
import { RouterTestingHarness } from '@angular/router/testing';
import { endpointUrl } from '../../core/settings';
import { AuthService } from '../../core/session/auth-service';
import { Eeo1ReportService } from './eeo1-report-service';
import { californiaPayData, eeo1Report } from './pay-data.routes';

/**
 * A page outside both wizards, so that a test can leave them.
 */
@Component({ template: '' })
class Elsewhere {}

const reports = '/client/reports/reports-listing';
/**
 * The number of the step is appended to this and the next address.
 */
const eeo1 = `${reports}/eeo1-report/eeo1-step`;
const california = `${reports}/california-pay-data-report/pay-data-step`;

const company = (eeoClientId: string, eeoClientFeinNumber: string) => ({
  eeoClientId,
  eeoClientFeinNumber,
});
/**
 * With a unit number the locations have a Company ID of their own, so lacksCompanyId is false once
 * one is chosen.
 */
const location = (eeoClientId: string, eeoLocationCode: string) => ({
  eeoClientId,
  eeoLocationCode,
  eeoUnitNumber: '001',
});
/**
 * An empty start date makes the kind of entry that the service filters out of the periods.
 */
const period = (batchNumber: string, batchPariodStartDate = '12/07/2025') => ({
  batchNumber,
  batchPariodStartDate,
  batchPeriodEndDate: '12/13/2025',
});
/**
 * One reply serves every step, as the service reads just the fields it needs. Location W9 belongs
 * to client 9, which is not among the companies, so W1 and W2 remain. Period 0 has no start date,
 * so 51 and 50 remain for the EEO-1, while California reads 49 from the other list.
 */
const reply = {
  availableEeoClients: [company('1', 'A'), company('2', 'A'), company('3', 'B')],
  availableClientFeinNumbers: ['A', 'B'],
  availableEeoLocations: [location('1', 'W1'), location('2', 'W2'), location('9', 'W9')],
  availablePayPeriods: [period('0', ''), period('51'), period('50')],
  availableUniquePayPeriods: [period('49', '11/30/2025')],
};

describe('The report that a wizard prepares', () => {
  let harness: RouterTestingHarness;
  let report: Eeo1ReportService;
  let asked: object[];

  /** Opens a page, and answers what it asks. */
  async function open(address: string) {
    await harness.navigateByUrl(address);
    // Runs the pending effects, so that requests which depend on them exist before they are looked
    // for.
    TestBed.tick();
    const url = endpointUrl('clientReportsGetEeo1ComponentData');
    // Unlike expectOne, match accepts no request at all, which is what a page with remembered data
    // produces.
    for (const call of TestBed.inject(HttpTestingController).match(url)) {
      // The session token is left out of the record, so that expectations name only the fields
      // that the report service sends.
      const { sessionToken: _, ...fields } = call.request.body.JSONIN;
      asked.push(fields);
      // Each answer gets its own copy, so no object is shared between replies and the fixture
      // stays unchanged.
      call.flush({ JSONOUT: { responseBody: structuredClone(reply) } });
    }
    await harness.fixture.whenStable();
  }

  beforeEach(async () => {
    TestBed.configureTestingModule({
      providers: [
        provideHttpClient(),
        provideHttpClientTesting(),
        provideRouter(
          [
            { path: 'client/reports/reports-listing/eeo1-report', children: eeo1Report },
            {
              path: 'client/reports/reports-listing/california-pay-data-report',
              children: californiaPayData,
            },
            { path: 'client/reports', component: Elsewhere },
          ],
          withComponentInputBinding(),
        ),
      ],
    });
    // Must be emptied before the first page opens, as the requests of this walk are themselves
    // checked in the last test.
    asked = [];
    report = TestBed.inject(Eeo1ReportService);
    harness = await RouterTestingHarness.create();
    await open(`${reports}/eeo1-report`);
    await open(`${eeo1}2`);
    // The second location, W2, is chosen by hand, since no headquarters are chosen by default.
    report.step2_SELECTED_eeoRptHeadquarter.set(
      report.step2_availableHeadquarterLocationsPerFein()[1],
    );
    await open(`${eeo1}3`);
    // Index 1 is period 50. The default would be 51, so a 50 seen later shows that the choice was
    // kept and not made afresh.
    report.step3_SELECTED_eeoRptPayPeriodObj.set(report.step3_availablePayPeriods()[1]);
    await open(`${eeo1}4`);
  });

  const leave = () => open('/client/reports');
  // Drops company 1 and leaves 2 and 3. Company 2 now stands for number A, which counts as a new
  // choice: the locations are asked for again and W2 is lost, although its own company is still
  // chosen.
  const untick = () => report.step1_SELECTED_eeoClients.update((companies) => companies.slice(1));

  // prettier-ignore
  it.each<[string, () => unknown, string, string, object]>([
    ['is kept on the way back', () => undefined, `${eeo1}2`, `${eeo1}2`, { companies: '123', headquarters: 'W2', period: '50', calls: 0 }],
    ['is kept for who comes back to a later step', leave, `${eeo1}4`, `${eeo1}4`, { companies: '123', headquarters: 'W2', period: '50', calls: 0 }],
    ['begins anew at the first step', () => { untick(); return leave(); }, `${eeo1}1`, `${eeo1}1`, { companies: '123', calls: 1 }],
    ['is not that of the other wizard', leave, `${california}3`, `${california}1`, { companies: '123', calls: 1 }],
    ['is not that of another company', () => { TestBed.inject(AuthService).cachesDropped.next(); return leave(); }, `${eeo1}3`, `${eeo1}1`, { companies: '123', calls: 1 }],
    ['loses its headquarters with a change of its companies', untick, `${eeo1}3`, `${eeo1}2`, { companies: '23', calls: 1 }],
    ['needs a company', () => report.step1_SELECTED_eeoClients.set([]), `${eeo1}3`, `${eeo1}1`, { companies: '', calls: 0 }],
    ['loses its headquarters with another number', () => report.step2_SELECTED_eeoRptFein.set(report.step2_availableUniqueFeins()[1]), `${eeo1}3`, `${eeo1}2`, { companies: '123', calls: 1 }],
    ['loses its period with other headquarters', () => report.step2_SELECTED_eeoRptHeadquarter.set(report.step2_availableHeadquarterLocationsPerFein()[0]), `${eeo1}3`, `${eeo1}3`, { companies: '123', headquarters: 'W1', period: '51', calls: 1 }],
  ])('%s', async (_, change, address, opened, state) => {
    // Some changes open a page themselves, so they must finish before the record is emptied; the
    // calls counted below are then those of the tested address alone.
    await change();
    asked = [];
    await open(address);
    // Compares the address after redirects: a step whose earlier choices are gone leads back to
    // the step that has to be done again.
    expect(TestBed.inject(Router).url).toBe(opened);
    // A case that names no headquarters or period expects none. With headquarters W1, for example,
    // the periods are requested once more and the choice falls back from 50 to the first one, 51.
    expect({
      companies: report.step1_SELECTED_eeoClients().map(({ eeoClientId }) => eeoClientId).join(''),
      headquarters: report.step2_SELECTED_eeoRptHeadquarter()?.eeoLocationCode,
      period: report.step3_SELECTED_eeoRptPayPeriodObj()?.batchNumber,
      calls: asked.length,
    }).toEqual({ headquarters: undefined, period: undefined, ...state });
  });

  it('keeps its headquarters in sight when another company goes', async () => {
    // Company 3 goes, but company 1 still stands for number A, so the loaded locations and the
    // choice of W2 survive.
    report.step1_SELECTED_eeoClients.update((companies) => companies.slice(0, 2));
    await open(`${eeo1}2`);
    const boxes = harness.routeNativeElement!.querySelectorAll<HTMLInputElement>('td input');
    // The boxes are those of W1 and W2. W1 is disabled because W2 is chosen, and W2 stays enabled
    // so that it can be unticked.
    expect([...boxes].map(({ checked, disabled }) => ({ checked, disabled }))).toEqual([
      { checked: false, disabled: true },
      { checked: true, disabled: false },
    ]);
    boxes[1].click();
    expect(report.step2_SELECTED_eeoRptHeadquarter()).toBeUndefined();
  });

  it('asks for what each wizard needs', async () => {
    // Subscribing is what sends the request. expectOne takes it out of the queue and fails if
    // there is more than one, so each call of this helper sees its own request.
    const file = () => {
      report.getEEO1Step4ReportFileData('PDF').subscribe();
      const url = endpointUrl('clientReportsGetEEORpt_FILE');
      return TestBed.inject(HttpTestingController).expectOne(url).request.body.dataIn;
    };
    // These come from the walk before the test; the last step adds none, because the file is
    // requested on download.
    expect(asked).toEqual([
      { actionType: 'STEP-1' },
      { actionType: 'STEP-2', requestedFeinNumber: 'A' },
      { actionType: 'STEP-3', eeoClientId: '2', eeoHeadquartersLocation: 'W2' },
    ]);
    // Spread first in both expectations, so that the California one can replace the start date
    // with that of period 49.
    const common = { clientIds: ['1', '2', '3'], startDate: '12/07/2025', endDate: '12/13/2025' };
    // The headquarters code joins the client ID and the location code with a dot. Fields not named
    // here, such as requestedBy, are not compared.
    expect(file()).toMatchObject({
      ...common,
      reportType: 'EEO1_REPORT',
      headquartersLocationCode: '2.W2',
      overrideUnitNumber: '',
    });

    asked = [];
    await open(`${california}1`);
    await open(`${california}2`);
    // The second California page sends the action STEP-3, with all chosen companies in place of
    // one headquarters location.
    expect(asked).toEqual([
      { actionType: 'STEP-1', reportType: 'CA PAY DATA', stateRequested: 'CA' },
      { actionType: 'STEP-3', reportType: 'CA PAY DATA', payDataClientIds: ['1', '2', '3'] },
    ]);
    // California has no headquarters step, so the location code stays empty even though the EEO-1
    // had one chosen before.
    expect(file()).toMatchObject({
      ...common,
      startDate: '11/30/2025',
      reportType: 'CA_PAY_DATA_REPORT',
      headquartersLocationCode: '',
    });
  });
});
