/*
 * Shows the list of reports, filtered by type or by favorites and sorted on demand, and opens some
 * of them in a dialog. `reports` picks the source, `shown` derives from it what the template
 * displays, and both follow their signals. The stored stars are read once, when the component
 * starts. A link in the `open` input leads to a dialog, after which it is removed from the
 * address.
 */
import {
  Component,
  computed,
  effect,
  inject,
  input,
  OnInit,
  signal,
  untracked,
} from '@angular/core';
import { Router, RouterLink } from '@angular/router';
import { NgbDropdownModule } from '@ng-bootstrap/ng-bootstrap/dropdown';
import { GlobalDisplayMessage } from '../../core/messages/global-display-message';
import { TelvaroLoader } from '../../core/messages/telvaro-loader';
import { PageHeading } from '../../core/page/page-heading';
import { NothingHere } from '../../core/ui/card/nothing-here';
import { ChoiceMenu } from '../../core/ui/choice-menu';
import { Dialog } from '../../core/ui/dialog/dialog';
import { Icon } from '../../core/ui/icon/icon';
import { reportAddress, type ClientReport, type ReportLink } from '../catalogue/client-reports';
import { reportDialogs } from '../catalogue/report-screens';
import { ReportsService } from '../catalogue/reports-service';
import { Favorites } from './favorites';

/**
 * The reports that a user can open: those of the company, with the user's favorites, or with
 * `pageSource` "employeeReports" the given ones for one employee.
 */
@Component({
  selector: 'app-reports-listing',
  imports: [
    ChoiceMenu,
    GlobalDisplayMessage,
    Icon,
    NgbDropdownModule,
    NothingHere,
    PageHeading,
    RouterLink,
    TelvaroLoader,
  ],
  providers: [Favorites],
  templateUrl: './reports-listing.html',
  styleUrl: './reports-listing.scss',
})
export class ReportsListing implements OnInit {
  private readonly reportsService = inject(ReportsService);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly favorites = inject(Favorites);

  readonly pageSource = input<string>();
  readonly tabSubTitle = input<string>();
  readonly reportsList = input<readonly ClientReport[]>([]);

  /** From the route; "favorites" shows these alone. */
  readonly title = input<string>();
  /** From the address: the link of a report that opens in a dialog. */
  readonly open = input<ReportLink>();

  /**
   * Each id is compared with the type of a report in lower case; the empty one matches every type.
   */
  protected readonly types = [
    { id: 'benefits', text: 'Benefits' },
    { id: 'hr', text: 'HR' },
    { id: 'payroll', text: 'Payroll' },
    { id: '', text: 'Show All' },
  ];
  protected readonly type = signal('');
  /** An employee's reports stand in an order of their own. */
  protected readonly orders = computed(() => [
    ...(this.isForEmployee() ? [] : [{ id: 'report', text: 'Report' }]),
    { id: 'type', text: 'Type' },
  ]);
  /**
   * Leaves the reports as their source gives them, also for an employee, where this order isn't
   * offered by name.
   */
  protected readonly order = signal('report');

  protected readonly isForEmployee = computed(() => this.pageSource() === 'employeeReports');
  protected readonly isFavoritesTab = computed(() => this.title() === 'favorites');

  private readonly reports = computed(() =>
    this.isForEmployee() ? this.reportsList() : this.reportsService.getReportsList(),
  );
  /**
   * On the favorites tab the chosen type plays no part, and the stars from the start decide, so a
   * row stays when its star is taken away. Elsewhere a Payroll report gives ['payroll', ''], which
   * holds the choices "payroll" and "" but not "hr".
   */
  protected readonly shown = computed(() => {
    const shown = this.reports().filter(({ type, menuSubName }) =>
      this.isFavoritesTab()
        ? this.favorites.codesAtStart().has(menuSubName)
        : [type.toLowerCase(), ''].includes(this.type()),
    );
    // `filter` has made a new array, so sorting in place leaves the source as it is. Reports of
    // the same type keep their order.
    return this.order() === 'type' ? shown.sort((a, b) => a.type.localeCompare(b.type)) : shown;
  });

  constructor() {
    effect(() => {
      const link = this.open();
      // `openDialog` reads `reports` before its first await. Tracked, a change of that list would
      // run the effect again and open the dialog a second time.
      if (link) untracked(() => this.openDialog(link));
    });
  }

  /**
   * Not in the constructor, where the inputs have no values yet. The whole list is passed, not
   * `shown`, because a save keeps only codes that are in it.
   */
  ngOnInit(): void {
    if (!this.isForEmployee()) this.favorites.read(this.reports());
  }

  protected addressOf({ link }: ClientReport): string {
    return this.isForEmployee() ? link : reportAddress(link);
  }

  protected hasDialog({ link }: ClientReport): boolean {
    return !this.isForEmployee() && link in reportDialogs;
  }

  private async openDialog(link: ReportLink): Promise<void> {
    // The address can name any link, so it must be among the reports of this user and have a
    // dialog. Otherwise it is just removed from the address.
    const report = this.reports().some((report) => report.link === link) && reportDialogs[link];
    if (report) await this.dialog.open(await report.load(), { size: report.size }).closed;
    // Null removes `open` and merging keeps the other parameters. Replacing the entry keeps the
    // browser's Back from returning to the address that opens the dialog.
    this.router.navigate([], {
      queryParams: { open: null },
      queryParamsHandling: 'merge',
      replaceUrl: true,
    });
  }
}
