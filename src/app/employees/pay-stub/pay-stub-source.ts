/*
 * Defines what the pay stub dialogs need from a portal, and implements it for client users. The
 * dialogs take a PayStubSource as an input and fall back to ClientPayStubs, so another portal can
 * reuse them with its own words, calls and rules. ClientPayStubs adds the client id of the session
 * to each call and passes it on to EmployeePayStubsService. Its words are fixed English texts held
 * in signals, since the interface asks for signals.
 */
import { inject, Service, signal, type Signal } from '@angular/core';
import type { Observable } from 'rxjs';
import type { Envelope } from '../../core/back-office/back-office';
import type { I18 } from '../../core/i18n/i18';
import { AuthService } from '../../core/session/auth-service';
import { EmployeePayStubsService, type PayStubEarningsReply } from './employee-pay-stubs-service';
import type { PayStubReply } from './pay-stub';

/**
 * Derived from the translations, so a word added there and missing here fails to compile.
 */
export type PayStubTexts = ReturnType<I18['comp_pay_stub_det']>;
type EarningTexts = ReturnType<I18['comp_earning_det']>;

/** What a portal brings to the dialogs about a pay stub: its words, its calls and what they may show. */
export interface PayStubSource {
  readonly texts: Signal<PayStubTexts>;
  readonly earningTexts: Signal<EarningTexts>;
  /**
   * When false, PayStubEarnings marks its pay rate and pay amount columns as hidden.
   */
  showsPay(): boolean;
  offersEarnings(): boolean;
  /**
   * Both dialogs call this and getEarnings only with a voucher number that isn't empty; they
   * answer for an empty one themselves.
   */
  getSummary(voucherNumber: string, employeeId: string): Observable<Envelope<PayStubReply>>;
  getEarnings(
    voucherNumber: string,
    employeeId: string,
  ): Observable<Envelope<PayStubEarningsReply>>;
}

/** For client users: the pay stubs of the employee whom they look at. */
@Service()
export class ClientPayStubs implements PayStubSource {
  private readonly authService = inject(AuthService);
  private readonly employeePayStubsService = inject(EmployeePayStubsService);

  /**
   * Both constants stand below the class. That works because fields are set when the service is
   * created, after the whole module has run.
   */
  readonly texts = signal(payStubTexts);
  readonly earningTexts = signal(earningTexts);

  showsPay(): boolean {
    return this.authService.getShowPayRate();
  }

  offersEarnings(): boolean {
    return true;
  }

  getSummary(voucherNumber: string, employeeId: string) {
    // Read at each call and not kept in a field, so a call uses the client id that holds at that
    // moment.
    const clientId = this.authService.getEmployeeClientId();
    return this.employeePayStubsService.getPayStubSummary(voucherNumber, employeeId, clientId);
  }

  getEarnings(voucherNumber: string, employeeId: string) {
    const clientId = this.authService.getEmployeeClientId();
    return this.employeePayStubsService.getPayStubEarnings(voucherNumber, employeeId, clientId);
  }
}

/**
 * Some keys occur twice with different meanings: txt_acc is 'Account' here at the top but
 * 'Accrued' within TimeOff. The spec of the sections compares their titles with these words, so
 * rewording 'YTD Taxes', for instance, needs a change there too.
 */
export const payStubTexts: PayStubTexts = {
  title: 'Pay stub details for',
  txt_comp: 'Company Name',
  txt_chek_num: 'Check Number',
  txt_pay_dt: 'Pay Date',
  txt_fr_prd: 'For period',
  txt_thr: 'thru',
  txt_sum: 'Summary',
  txt_tot_earn: 'Total Earnings',
  txt_tot_ded: 'Total Deductions',
  txt_tot_tax: 'Total Taxes',
  txt_net_pay: 'NET PAY',
  txt_dir_dep: 'Direct Deposit',
  txt_type: 'Type',
  txt_acc: 'Account',
  txt_amnt: 'Amount',
  Tax: {
    txt_tax_stat: 'Tax Withholding Status',
    txt_tax_auth: 'Authority',
    txt_with_hold: 'Status',
    txt_allw: 'Allowances',
    txt_add_amt: 'Additional',
  },
  CEarnings: {
    txt_crrt_ear: 'Current Earnings',
    txt_desc: 'Description',
    txt_rate: 'Rate',
    txt_hour: 'Hours',
    txt_hor_wrk: 'Worked',
    txt_jb_desc: 'Job',
  },
  txt_c_ded: 'Current Deductions',
  txt_c_tax: 'Current Taxes',
  txt_c_er: 'Current ER Contributions',
  TimeOff: {
    txt_time: 'Time Off',
    txt_carry: 'Carry Over',
    txt_acc: 'Accrued',
    txt_used: 'Used',
    txt_avail: 'Available',
  },
  txt_ytd_earn: 'YTD Earnings',
  txt_hrs_unit: 'Hours',
  txt_ytd_ded: 'YTD Deductions',
  txt_ytd_tax: 'YTD Taxes',
  txt_ytd_er: 'YTD ER Contributions',
  txt_det: 'View Earnings Details',
  txt_stmt: 'View Pay Stub',
};

const earningTexts: EarningTexts = {
  title: 'Earning Details - Check Number',
  txt_list: 'Earnings',
  txt_date: 'Date',
  txt_desc: 'Description',
  txt_hrs_unit: 'Hrs/Units',
  txt_hrs_wrkd: 'Hrs Worked',
  txt_pay_rate: 'Pay Rate',
  txt_pay_amt: 'Pay Amount',
  txt_shift: 'Shift',
  txt_job: 'Job',
  txt_dep: 'Department',
  txt_div: 'Division',
  txt_loc: 'Location',
  txt_prj: 'Project',
};
