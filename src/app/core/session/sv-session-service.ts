import { inject, Service, signal, type WritableSignal } from '@angular/core';
import { Subject } from 'rxjs';
import { AuthService } from './auth-service';
import { RefreshWindow } from './refresh-window';

export interface ProductAdvertisement {
  /** Empty for an advertisement that everybody may see. */
  menuAccessCode: string;
  sortOrder: number | string;
}

/**
 * What the screens share while a user works for a company: lists that dashboard widgets fetched, so
 * that coming back shows them at once, and the time until a widget may fetch again.
 */
@Service()
export class SvSessionService {
  private readonly authService = inject(AuthService);
  private readonly lists: WritableSignal<unknown[]>[] = [];

  /** Source of the client's logo in the header; empty without one. */
  readonly navbarClientLogo = signal('');

  // Documents
  readonly myCompanyDocumentsList = this.list();
  readonly mirandelDocumentsList = this.list();
  readonly zivDocumentsList = this.list();

  /** `redirectTo` of the sign-in page's address. */
  customRedirectTo = '';

  readonly getEEBirthdayGraphMonthsArr = months;
  readonly getEEAvailableGendersArr = ['Male', 'Female'].map((arg) => ({ arg, argShortName: arg }));

  /** An approval changed employees: what is kept about them is out of date. */
  readonly employeesChanged = new Subject<void>();

  /** When the dashboard's cards may be fetched again. */
  readonly supportRefresh = new RefreshWindow();
  readonly employeeActivityRefresh = new RefreshWindow();
  readonly activeOnboardingRefresh = new RefreshWindow();

  constructor() {
    this.authService.cachesDropped.subscribe(() =>
      this.clearCommonTempVariablesUpOnLogOutOrToggle(),
    );
  }

  /** Runs by itself when another user or company takes over. */
  clearCommonTempVariablesUpOnLogOutOrToggle(): void {
    this.navbarClientLogo.set('');
    for (const list of this.lists) list.set([]);
    this.supportRefresh.reset();
    this.employeeActivityRefresh.reset();
    this.activeOnboardingRefresh.reset();
  }

  isMobileOrTablet(): boolean {
    return this.isMobile() || this.isTablet();
  }

  isMobile(): boolean {
    return /iPhone|iPod|Android.*Mobile|Windows Phone/.test(navigator.userAgent);
  }

  isTablet(): boolean {
    const { userAgent, maxTouchPoints } = navigator;
    // An iPad says that it is a Mac, but no Mac can be touched.
    return (
      /iPad|Tablet|Android(?!.*Mobile)/.test(userAgent) ||
      (userAgent.includes('Macintosh') && maxTouchPoints > 1)
    );
  }

  /** An advertisement's picture; "" when its content isn't Base64. */
  getLogoContent(content?: string | null): string | undefined {
    if (!content) return undefined;
    try {
      return atob(content);
    } catch {
      return '';
    }
  }

  getESWProductAdvertisementsResposeParsed<T extends ProductAdvertisement>(advertisements: T[]) {
    return this.allowedAdvertisements(advertisements, 'CUS_ESW_FINFIT');
  }

  getCSWProductAdvertisementsResposeParsed<T extends ProductAdvertisement>(advertisements: T[]) {
    return this.allowedAdvertisements(advertisements, 'CUS_CSW_FINFIT');
  }

  private allowedAdvertisements<T extends ProductAdvertisement>(all: T[], finFitCode: string): T[] {
    if (all.every(({ menuAccessCode }) => !menuAccessCode)) return all;
    const codes = new Set(
      this.authService.getMenuData()?.menuAccessServices?.map((entry) => entry.menuAccessCode),
    );
    const isAllowed = (code: string) =>
      code === finFitCode ? this.authService.getESWFinFitEnabledFlag() : codes.has(code);
    return [
      ...all.filter(({ menuAccessCode }) => menuAccessCode && isAllowed(menuAccessCode)),
      ...all.filter(({ menuAccessCode }) => !menuAccessCode),
    ].sort((a, b) => Number(a.sortOrder) - Number(b.sortOrder));
  }

  /** A list that goes with the company. */
  private list(): WritableSignal<unknown[]> {
    const list = signal<unknown[]>([]);
    this.lists.push(list);
    return list;
  }
}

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
