/*
 * Shows the newest company documents and the first forms side by side, both taken from the lists
 * of PublishedDocuments and narrowed by one search text. The constructor starts the loading; after
 * that the view follows from computed signals over the rows and messages of the two lists. The
 * search runs over the full lists before they are cut to length, so it also finds documents that
 * aren't on show. A finished navigation empties the search, and a refresh event loads the company
 * list again.
 */
import { Component, computed, inject, input, signal } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { NavigationEnd, Router } from '@angular/router';
import { AlertBox } from '../core/messages/alert-box';
import { TelvaroLoader } from '../core/messages/telvaro-loader';
import { I18 } from '../core/i18n/i18';
import { AuthService } from '../core/session/auth-service';
import { Dialog } from '../core/ui/dialog/dialog';
import { Icon } from '../core/ui/icon/icon';
import { holdsText } from '../core/ui/text/texts';
import { DocFormsSearchService, type FoundDocument } from './doc-forms-search-service';
import { DocumentOpener } from './document-opener';
import { leaves, nameOf, type DocumentTreeRow } from './document-row';
import { PublishedDocuments } from './published-documents';

/** The latest documents of the company and the maker's first forms, with a search through all. */
@Component({
  selector: 'app-documents-forms-search',
  imports: [AlertBox, Icon, TelvaroLoader],
  templateUrl: './documents-forms-search.html',
  styleUrl: '../core/page/rail-widget.scss',
})
export class DocumentsFormsSearch {
  /** How many documents of a kind it shows. */
  readonly most = input(5);

  private readonly authService = inject(AuthService);
  private readonly publishedDocuments = inject(PublishedDocuments);
  private readonly dialog = inject(Dialog);
  private readonly router = inject(Router);
  protected readonly opener = inject(DocumentOpener);
  protected readonly i18 = inject(I18);
  protected readonly texts = computed(() => this.i18.comp_doc_forms().documents);

  protected readonly isEmployee = this.authService.getUserType() === 'E';
  private readonly isTerminated = this.authService.getEmployeeCurrentStatusCode() === 'TM';
  private readonly company = this.publishedDocuments.lists['MY COMPANY'];
  private readonly forms = this.publishedDocuments.lists.MIRANDEL;

  protected readonly criteria = signal('');
  protected readonly isLoading = computed(() => this.company.isLoading() || this.forms.isLoading());
  protected readonly reload = () => {
    // A list without a message, or with one that doesn't offer a retry, is left as it is.
    for (const list of [this.company, this.forms]) if (list.message()?.retry) list.load();
  };
  /** What is told beside documents stands on their own page. */
  protected readonly message = computed(() => {
    // A warning counts in any case, another message only where its list has no rows, so a note
    // that came along with documents isn't repeated here.
    const messages = [this.company, this.forms]
      .filter((list) => list.message()?.type === 'warning' || !list.rows().length)
      .map((list) => list.message());
    // The warning of either list goes before a mere note; find(Boolean) skips lists that have no
    // message.
    return messages.find((message) => message?.type === 'warning') ?? messages.find(Boolean);
  });
  /**
   * False only when there is a warning and both lists are empty; old rows stay visible beside a
   * warning.
   */
  protected readonly hasLists = computed(
    () =>
      this.message()?.type !== 'warning' ||
      [this.company, this.forms].some((list) => list.rows().length > 0),
  );

  protected readonly companyDocs = computed(() => {
    // Employees with this status get no company documents, though the list itself is still loaded.
    if (this.isEmployee && this.isTerminated) return [];
    const documents = leaves(this.company.rows())
      .filter(({ ItemType }) => ItemType !== 'Category')
      .sort((a, b) => timeOf(b) - timeOf(a))
      .map((row) => ({ FormName: nameOf(row), row }));
    // Cutting comes last: with 8 documents and a limit of 5, a search can still bring up the
    // eighth.
    return this.found(documents).slice(0, this.most());
  });
  protected readonly makerForms = computed(() =>
    this.found(this.publishedDocuments.searchList()()).slice(0, this.isEmployee ? 4 : this.most()),
  );

  constructor() {
    this.company.load();
    // Client users keep forms that are already there; employees fetch them anew each time this is
    // made.
    if (this.isEmployee || !this.publishedDocuments.hasForms()) this.forms.load();
    inject(DocFormsSearchService)
      .getLeftRailCompanyDocsRefreshed()
      .pipe(takeUntilDestroyed())
      .subscribe(() => this.company.load());
    // takeUntilDestroyed without an argument needs an injection context, so both subscriptions
    // belong in the constructor.
    this.router.events.pipe(takeUntilDestroyed()).subscribe((event) => {
      if (event instanceof NavigationEnd) this.criteria.set('');
    });
  }

  protected async seeAll(): Promise<void> {
    if (this.isEmployee) {
      await this.router.navigateByUrl('/employee/emp-documents');
      return;
    }
    const { AllDocuments } = await import('./list/all-documents');
    this.dialog.open(AllDocuments, { size: 'xl' });
  }

  private found<T extends Pick<FoundDocument, 'FormName'>>(documents: T[]): T[] {
    // Entries without a name are dropped even when nothing is searched for.
    return documents.filter(({ FormName }) => FormName && holdsText(FormName, this.criteria()));
  }
}

/** Documents without a date come last. */
function timeOf({ CreatedDate }: DocumentTreeRow): number {
  // Date.parse gives NaN for a missing or unreadable date; 0 keeps the differences in the sort
  // comparable.
  return Date.parse(CreatedDate ?? '') || 0;
}
