import { computed, inject, Injector, resource, Service, signal } from '@angular/core';
import { MenuAccess } from '../../core/access/menu-access';
import { isWebAddress } from '../../core/phone/web-address';
import { AuthService } from '../../core/session/auth-service';
import { holdsText } from '../../core/ui/text/texts';
import { DocFormsSearchService } from '../../documents/doc-forms-search-service';
import type { HeaderCompany } from '../header/header-state';

export interface SearchItem {
  itemType: 'Documents and Forms' | 'Reports';
  title: string;
  /** A web address, or a route of the portal. */
  address: string;
  /** In place of the address: opens a dialog above the page. */
  open?: () => void;
  /** What the search looks through. */
  text: string;
}

/** What the header knows for the whole portal: the chosen company, and the search of the bar. */
@Service()
export class HeaderService {
  private readonly authService = inject(AuthService);
  private readonly menuAccess = inject(MenuAccess);
  private readonly docFormsSearchService = inject(DocFormsSearchService);
  private readonly injector = inject(Injector);

  /** The company chosen in the header. */
  readonly selectedCompany = signal<HeaderCompany | null>(null);
  /** The company that the user has just chosen, until its pages come. */
  readonly openingCompany = signal<string | undefined>(undefined);

  readonly searchText = signal('');
  /** Up to ten results of each kind, instead of three. */
  readonly seeAll = signal(false);

  /** Only client users have reports to find, and only once their company's onboarding is done. */
  private readonly reports = resource({
    params: () =>
      (this.authService.getUserType() === 'C' && this.authService.getIsGswClient() !== 'Yes') ||
      undefined,
    loader: () => import('./report-items'),
  });

  readonly items = computed(() => this.loadSearch());

  readonly mayFindDocuments = computed(() =>
    this.authService.getUserType() === 'E'
      ? this.menuAccess.isAllowAccessESWSecondary('FORMSSUB')
      : this.menuAccess.isAllowAccessSecondary('DASHBOARDHDR', 'DOTNETGETFORMSBYCLIENT'),
  );

  readonly searchResults = computed(() => {
    const found = this.items().filter((item) => holdsText(item.text, this.searchText()));
    return (['Documents and Forms', 'Reports'] as const)
      .map((key) => ({
        key,
        value: found.filter(({ itemType }) => itemType === key).slice(0, this.seeAll() ? 10 : 3),
      }))
      .filter(({ value }) => value.length);
  });

  constructor() {
    this.authService.cachesDropped.subscribe(() => this.searchText.set(''));
  }

  private loadSearch(): SearchItem[] {
    const { docFormsSearchService: lists } = this;
    const documents =
      this.authService.getUserType() === 'E'
        ? lists.filteredEmployeeDocumentsList()
        : lists.filteredClientDocumentsList();
    return [
      ...documents
        // Of some forms only the name is known.
        .filter(({ FilePath }) => isWebAddress(FilePath))
        .map(({ FormName, FilePath }): SearchItem => ({
          itemType: 'Documents and Forms',
          title: FormName,
          address: FilePath,
          text: FormName,
        })),
      ...(this.reports.hasValue() ? this.reports.value().reportItems(this.injector) : []),
    ];
  }
}
