/*
 * Builds the list of ways to count a company's employees, as bars that carry the people they
 * count. A view's count turns the reply of a service into bars through counted and bar; its open,
 * made by opener, shows the people of a bar in a dialog or leads to the census report. The rights
 * to the views and to opening them are read when the list is built, so a later change needs a new
 * list. The builder injects its services and must run in an injection context.
 */
import { inject } from '@angular/core';
import { Router } from '@angular/router';
import { map, type Observable } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { allFilled, type Sparse } from '../../core/back-office/filled';
import { bodyOf } from '../../core/back-office/reply';
import type { PageTab } from '../../core/page/tab-bar';
import type { Bar } from '../../core/ui/chart/bar-chart';
import { Dialog } from '../../core/ui/dialog/dialog';
import { isSameText } from '../../core/ui/text/texts';
import { ReportsBirthdayService } from '../../reporting/data/hr-reports';
import { anniversaryText } from './anniversary';
import {
  ClientEmployeeActivityService,
  noEmployee,
  type CountedEmployee,
  type Totals,
} from './client-employee-activity-service';
import { EmployeeList } from './employee-list';

interface WorkforceBar extends Bar {
  /** Whom it counts. */
  employeeList: CountedEmployee[];
}

/**
 * The bars are required, while the totals may be missing, since some views give none of their own.
 */
interface WorkforceCount extends Sparse<Totals> {
  bars: WorkforceBar[];
}

/** A way to count a company's people. Its `route` names it in addresses. */
interface WorkforceView extends PageTab {
  /** Only activities have categories. */
  count(category: string): Observable<WorkforceCount>;
  /** Shows whom a bar counts; absent when the user may not see them. */
  open?: (bar: WorkforceBar) => void;
}

/**
 * What a view tells opener about its bars. The censusFilter becomes the name of a query parameter,
 * and the arg of the clicked bar its value.
 */
interface Reading {
  title(bar: WorkforceBar): string;
  /** Stands beside each name. */
  note?: (employee: CountedEmployee) => string;
  /** The page of an employee that tells more, and its right. */
  tab?: [route: string, subCode: string];
  /** What the census report calls the group; who may see that report is led there. */
  censusFilter?: string;
}

/**
 * The order matters: monthOf finds a month by its place in this list. The arg is what employees
 * are grouped by and what the census report receives, so both depend on the full name.
 */
const months = [
  ['January', 'Jan'],
  ['February', 'Feb'],
  ['March', 'Mar'],
  ['April', 'Apr'],
  ['May', 'May'],
  ['June', 'Jun'],
  ['July', 'Jul'],
  ['August', 'Aug'],
  ['September', 'Sept'],
  ['October', 'Oct'],
  ['November', 'Nov'],
  ['December', 'Dec'],
].map(([arg, argShortName]) => ({ arg, argShortName }));

/**
 * Long and short name are the same here; the arg is compared with the result of the grouping in
 * countBirthdays.
 */
const genders = ['Male', 'Female'].map((arg) => ({ arg, argShortName: arg }));

/** The views that the user may see. The dashboard has rights of its own, and never leads to a report. */
export function workforceViews(
  place: 'EMPLOYEESHDR' | 'DASHBOARDHDR' = 'EMPLOYEESHDR',
): WorkforceView[] {
  const menuAccess = inject(MenuAccess);
  const activityService = inject(ClientEmployeeActivityService);
  const birthdayService = inject(ReportsBirthdayService);
  const dialog = inject(Dialog);
  const router = inject(Router);
  // Bound, because it is called below as a plain function and would otherwise lose its this.
  const may = menuAccess.isAllowAccessSecondary.bind(menuAccess);

  // Picks what a click on a bar does, in this order: the census report, if the place is not the
  // dashboard, the view has a filter and the user may see that report; else the dialog, if the
  // user has the right; else nothing. The first two return a function that takes the bar.
  const opener = (subCode: string, { title, note, tab, censusFilter }: Reading) => {
    if (place === 'EMPLOYEESHDR' && censusFilter && may('REPORTSHDR', 'CENSUSSUB')) {
      return ({ arg }: WorkforceBar) =>
        void router.navigate(['/client/reports/reports-listing/census-summary'], {
          queryParams: { [censusFilter]: arg },
        });
    }
    // Undefined leaves the view without an open. The right is looked up under the employees'
    // header on the dashboard too. The right to the tab is checked later, at the click, and
    // without it the tab stays empty.
    if (!may('EMPLOYEESHDR', subCode)) return undefined;
    return (bar: WorkforceBar) =>
      void dialog.open(EmployeeList, {
        size: 'lg',
        inputs: {
          title: `Employee List - ${title(bar)}`,
          employees: bar.employeeList,
          note,
          tab: tab && may('EMPLOYEESHDR', tab[1]) ? tab[0] : '',
        },
      });
  };

  // Groups the people of the birthday report by any text that groupOf gives. Groups without people
  // get no bar. Someone whose text matches no group is in no bar but still in the total: of three
  // people, two born in March and one without a date, the March bar has 2 and the total is 3.
  const countBirthdays = (
    groups: Omit<Bar, 'val'>[],
    groupOf: (employee: CountedEmployee) => string | undefined,
  ) =>
    counted(
      birthdayService
        .getBirthdayData<{ employeeBirthdays: CountedEmployee[] }>({ birthMonth: 'ALL' })
        .pipe(map(bodyOf)),
      ({ employeeBirthdays }) => {
        // Filled before grouping, because monthOf calls slice on the dates and needs a text there.
        const employees = allFilled(employeeBirthdays, noEmployee);
        return {
          bars: groups
            .map(({ arg, argShortName }) =>
              bar(
                arg,
                argShortName,
                employees.filter((employee) => groupOf(employee) === arg),
              ),
            )
            .filter(({ val }) => val),
          grandTotals: [{ employees: employees.length }],
        };
      },
    );
  // Reads the first two characters as the month: "03/15/1980" gives 3, place 2, March. An empty
  // text gives 0 and so place -1, and the result is undefined, which matches no group.
  const monthOf = (date: string) => months[Number(date.slice(0, 2)) - 1]?.arg;

  const totals = 'DOTNETGETCLIENTTOTALS';
  const activity = 'DOTNETGETCLIENTACTIVITY';
  const mayCountBirthdays = may('REPORTSHDR', 'BIRTHDAYSSUB');
  // Built in full and filtered at the end, so the order here is the order of the views that
  // remain. The isAllowed of a view serves that filter and is not part of the returned type.
  const views: (WorkforceView & { isAllowed: boolean })[] = [
    {
      name: 'Employee Type',
      route: 'emp-listings',
      isAllowed: may(place, totals),
      // The dashboard takes the types from the service's own store, other places ask for the
      // status details; both are read the same way. A reply without stats gives no bars. Names are
      // put in lower case here, and the title of the dialog raises them again.
      count: () =>
        counted(
          place === 'DASHBOARDHDR'
            ? activityService.types.get()
            : activityService.getEmployeeStatusDetails().pipe(map(bodyOf)),
          ({ stats = [] }) => ({
            bars: stats.map((stat) =>
              bar(stat.statName?.toLowerCase(), stat.statShortName, stat.employees),
            ),
          }),
        ),
      open: opener(totals, { title: ({ arg }) => shortened(arg.toUpperCase()) }),
    },
    {
      name: 'Employee Activity',
      route: 'emp-activity',
      isAllowed: may(place, activity),
      // The one view that passes the category on; the others ignore the argument.
      count: (category) =>
        counted(
          activityService.getEmployeeActivityDetails(category).pipe(map(bodyOf)),
          ({ activities = [] }) => ({
            bars: activities.map(({ activityName, activityShortName, employees }) =>
              bar(activityName, activityShortName, employees),
            ),
          }),
        ),
      open: opener(activity, { title: ({ arg }) => arg.toUpperCase() }),
    },
    {
      name: 'Employee Direct Deposit',
      route: 'emp-directDeposit',
      isAllowed: may('DASHBOARDHDR', totals),
      // A group without people is left out, so a company without employees gets no bars rather
      // than two of zero.
      count: () =>
        counted(activityService.getEmployeeDirectDepositDetails().pipe(map(bodyOf)), (reply) => ({
          bars: [
            bar('enrolled', 'Enrolled', reply.employeesEnrolled),
            bar('not enrolled', 'Not Enrolled', reply.employeesNotEnrolled),
          ].filter(({ val }) => val),
        })),
      open: opener(totals, {
        title: ({ arg }) => arg.toUpperCase(),
        tab: ['empDirectDeposit', 'DIRECTDEPOSITSUB'],
      }),
    },
    {
      name: 'Employee Birthdays',
      route: 'emp-birthdays',
      isAllowed: mayCountBirthdays,
      // Counts with the same request as the anniversaries and the gender; the difference is the
      // field that is grouped by.
      count: () => countBirthdays(months, ({ birthDate }) => monthOf(birthDate)),
      open: opener(totals, {
        title: ({ arg }) => `${arg} Birthdays`,
        note: ({ birthDate }) => birthDate,
        censusFilter: 'reqBirthdayMonth',
      }),
    },
    {
      name: 'Employee Anniversaries',
      route: 'emp-anniversaries',
      isAllowed: mayCountBirthdays,
      // Grouped by the month of the last hire, whatever the year; the note beside each name comes
      // from that same date.
      count: () => countBirthdays(months, ({ lastHire }) => monthOf(lastHire)),
      open: opener(totals, {
        title: ({ arg }) => `${arg} Anniversaries`,
        note: ({ lastHire }) => anniversaryText(lastHire),
        tab: ['employment', 'EMPLOYMENTSUB'],
        censusFilter: 'reqHireDateMonth',
      }),
    },
    {
      name: 'Employee Gender',
      route: 'emp-gender',
      isAllowed: mayCountBirthdays,
      // The gender is matched with isSameText, but the arg of the match is returned, since
      // countBirthdays compares with === afterwards.
      count: () =>
        countBirthdays(
          genders,
          ({ gender }) => genders.find(({ arg }) => isSameText(arg, gender))?.arg,
        ),
      open: opener(totals, { title: ({ arg }) => arg, censusFilter: 'reqEEGender' }),
    },
  ];
  // A user without any of these rights gets an empty list.
  return views.filter(({ isAllowed }) => isAllowed);
}

/** The reply with its bars; a refusal stays one. */
function counted<Body extends object>(
  reply: Observable<Body>,
  read: (body: Body) => WorkforceCount,
): Observable<WorkforceCount> {
  // The result of read is spread last, so its bars and totals win over members of the same name in
  // the reply. Totals that read does not give are kept from the reply, as are its messages.
  return reply.pipe(map((body) => ({ ...body, ...read(body) })));
}

/**
 * Makes a bar whose value is the length of its list, so the number and the people shown on a click
 * agree. Either name stands in for the other when it is empty or missing: a short name "FT" alone
 * gives "FT" twice, and with neither, both are a dash.
 */
function bar(
  name: string | null | undefined,
  shortName: string | null | undefined,
  employees: Sparse<CountedEmployee>[] | null | undefined,
): WorkforceBar {
  const employeeList = allFilled(employees, noEmployee);
  return {
    arg: name || shortName || '–',
    argShortName: shortName || name || '–',
    val: employeeList.length,
    employeeList,
  };
}

/** The types of seasonal and temporary employees have long names. */
function shortened(type: string): string {
  // Expects upper case, which its caller provides. "SEASONAL FULL TIME" becomes "SEASONAL FT" and
  // "TEMP PART TIME" becomes "TEMP PT", while "REGULAR FULL TIME" matches neither word and stays
  // as it is.
  return /SEASONAL|TEMP/.test(type)
    ? type.replace(/ (FULL|PART) TIME/, (_, part: string) => ` ${part[0]}T`)
    : type;
}
