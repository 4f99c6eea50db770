/*
 * Checks which cards the client dashboard loads, and in what order, for given rights, saved orders
 * and users. `open` prepares the user, makes each widget record its name on loading, and renders a
 * real `CardGrid`; the tests compare the recorded names.
 */
import { Component, input } from '@angular/core';
import { TestBed } from '@angular/core/testing';
import { AuthService } from '../../core/session/auth-service';
import { CardGrid } from '../../core/ui/card/card-grid';
import { clientWidgets } from './widgets';

/**
 * Loaded for every widget, so that no real card is created with its own requests.
 */
@Component({ template: '' })
class Loaded {
  readonly isInWidgetReorderMode = input<boolean>();
}

const support = { DASHBOARDHDR: ['DOTNETGETCASEDETAILS'] };
/**
 * Grants six of the eight cards; Employee Activity and Active Onboarding stay out. Reports needs
 * only its module, hence the empty list.
 */
const many = {
  YECONSIDERATIONS: ['W2HEALTHCOVERAGESUB'],
  PAYREPORTS: ['INVOICESUMMARYRPTSUB'],
  REPORTSHDR: [],
  GENERAL: ['PTOSUPAPPROVALSUB'],
  DASHBOARDHDR: ['SHIPMENTSSUB', 'DOTNETGETCASEDETAILS'],
};
/** One column after the other. */
const manyCards = 'PayrollSummary TasksAndReports ReportsWidget Support PayrollChart YearEnd';

// A saved order leaves out unknown names, repeats and granted cards that it doesn't mention. If
// nothing in it can be shown, the default order applies, as the last row proves.
it.each([
  ['no rights', {}, undefined, ''],
  ['no saved order', many, undefined, manyCards],
  ['an empty order', many, [], manyCards],
  ['an order with strangers', many, ['clYearEnd', 'clGone', 'clSupport'], 'YearEnd Support'],
  ['an order that names a card twice', support, ['clSupport', 'clSupport'], 'Support'],
  ['an order of cards without rights', support, ['clYearEnd'], 'Support'],
])('with %s the dashboard shows what the user may see', async (_, rights, saved, cards) => {
  const shown = await open(rights, saved);
  expect(shown).toBe(cards);
});

it.each([
  ['restricted users', { isRestricted: true }],
  ['who may not see pay rates', { seesRates: false }],
])('hides what payroll cost from %s', async (_, user) => {
  // Without the chart five cards remain and are dealt out in turn to two columns: the first, third
  // and fifth fill one, the second and fourth the other.
  const shown = await open(many, undefined, user);
  expect(shown).toBe('PayrollSummary TasksAndReports YearEnd Support ReportsWidget');
});

async function open(
  rights: Record<string, string[]>,
  cswDashboard?: string[],
  { isRestricted = false, seesRates = true } = {},
) {
  const authService = TestBed.inject(AuthService);
  authService.setUserType('C');
  authService.setMenuData({
    menuModuleLayout: Object.entries(rights).map(([moduleCode, moduleMenuAccessCodes]) => ({
      moduleCode,
      moduleMenuAccessCodes,
    })),
  });
  authService.setRestrictedUser(isRestricted);
  authService.setShowPayRate(seesRates);
  // An empty array counts as a saved order, since it is truthy; only a missing one gives false and
  // null.
  authService.setHasUserWidgetPreferencesBool(!!cswDashboard);
  authService.setUserWidgetPreferencesArr(cswDashboard ? [{ cswDashboard }] : null);

  const loaded: string[] = [];
  // `clientWidgets` calls `inject`, which fails outside an injection context.
  const widgets = TestBed.runInInjectionContext(clientWidgets).map((widget) => ({
    ...widget,
    load: async () => {
      // "clYearEnd" is noted as "YearEnd", at the moment the grid loads it.
      loaded.push(widget.ref.replace('cl', ''));
      return Loaded;
    },
  }));
  const fixture = TestBed.createComponent(CardGrid);
  fixture.componentRef.setInput('widgets', widgets);
  fixture.componentRef.setInput('savedAs', 'cswDashboard');
  await fixture.whenStable();
  return loaded.join(' ');
}
