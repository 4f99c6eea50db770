/*
 * A spec that counts requests for the cost history and checks the period each one carries, on the
 * first showing, on each new choice and after a return to the dashboard.
 */
import { TestBed } from '@angular/core/testing';
import { OpenReport, provideReport } from '../../reporting/report-screen/test-report';
import { DashboardPayrollChart } from './dashboard-payroll-chart';

it('reads what payroll cost anew at each choice of a period, and not when the dashboard opens again', async () => {
  provideReport(DashboardPayrollChart);
  const card = await OpenReport.at('report');
  // Each recorded call is answered before its period is returned, so the next step starts with no
  // request left open.
  const asked = async () => {
    TestBed.tick();
    const calls = card.calls('dashboardGetCostHistoryData');
    for (const { answer } of calls) await answer({ payrollCostByMonth: [] });
    return calls.map(({ fields }) => fields['batchMonths']);
  };
  const choose = async (period: string) => {
    const choice = card.page.querySelector('select')!;
    choice.value = period;
    choice.dispatchEvent(new Event('change'));
    return asked();
  };
  expect(await asked()).toEqual(['6']);
  // Going back to '6' must ask again, although that period was answered at the start.
  expect([await choose('12'), await choose('6')]).toEqual([['12'], ['6']]);
  await card.goTo('employee/1/report');
  expect(await asked()).toEqual([]);
});
