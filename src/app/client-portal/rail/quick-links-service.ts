import { computed, inject, Service } from '@angular/core';
import { Router } from '@angular/router';
import { tap } from 'rxjs';
import { MenuAccess } from '../../core/access/menu-access';
import { BackOffice } from '../../core/back-office/back-office';
import { allFilled } from '../../core/back-office/filled';
import { dataOf } from '../../core/back-office/reply';
import { HealthFormSite } from '../../core/partners/health-form-site';
import { Helpers } from '../../core/phone/helpers';
import { AuthService } from '../../core/session/auth-service';
import { ofCompany } from '../../core/session/memory';
import { Dialog } from '../../core/ui/dialog/dialog';
import { SupportCase } from '../../support/case/support-case';

/** Something that users often want to do, and where they do it. */
export interface IWouldLikeLink {
  IWLTID: string | number;
  Title: string;
  Description: string;
  /** The part of the portal whose pages list it first. */
  Category: string;
  /** An address, or the name of what the portal opens. */
  Route: string;
  /** None for everybody; else a menu code, or a module's code and one of its parts. */
  MenuAccess: string | null;
  CsCategory: string;
  CsType: string;
  CsSubject: string;
  Img: string;
}

const noLink: IWouldLikeLink = {
  IWLTID: '',
  Title: '',
  Description: '',
  Category: '',
  Route: '',
  MenuAccess: null,
  CsCategory: '',
  CsType: '',
  CsSubject: '',
  Img: '',
};

/** One without a title is known by its description. */
function titled(link: IWouldLikeLink): IWouldLikeLink {
  return link.Title ? link : { ...link, Title: link.Description, Description: '' };
}

/** The quick links of the user at this company. */
@Service()
export class QuickLinksService {
  private readonly authService = inject(AuthService);
  private readonly backOffice = inject(BackOffice);
  private readonly dialog = inject(Dialog);
  private readonly healthFormSite = inject(HealthFormSite);
  private readonly helpers = inject(Helpers);
  private readonly menuAccess = inject(MenuAccess);
  private readonly router = inject(Router);
  private readonly supportCase = inject(SupportCase);

  private readonly listed = ofCompany<IWouldLikeLink[] | undefined>(undefined);
  /** Absent until they have been fetched. */
  readonly links = computed(() =>
    this.listed()?.filter((link) => link.Title && this.isAllowed(link)),
  );

  fetch() {
    const isEmployee = this.authService.getUserType() === 'E';
    return this.backOffice
      .form<{ Table: IWouldLikeLink[] }>(
        isEmployee ? 'getEmployeeQuickLinks' : 'getClientQuickLinks',
        { category: isEmployee ? 'Dashboard' : 'dashboard' },
      )
      .pipe(
        tap((reply) => {
          const data = dataOf(reply);
          if (data) this.listed.set(allFilled(data.Table, noLink).map(titled));
        }),
      );
  }

  async open(link: IWouldLikeLink): Promise<void> {
    const { Route } = link;
    if (Route === 'CSSupport') await this.openCase(link);
    else if (Route === 'changePassword') await this.changePassword();
    else if (Route === 'EE_1095_CIC_SSO') this.healthFormSite.open();
    else if (/^https?:/i.test(Route)) this.helpers.browse(Route);
    else if (Route.startsWith('/')) await this.router.navigateByUrl(Route);
  }

  private async openCase({ CsCategory, CsType, CsSubject }: IWouldLikeLink): Promise<void> {
    const caseNumber = await this.supportCase.open({
      selectedCaseCategory: CsCategory,
      selectedCaseType: CsType,
      prePopSubject: CsSubject,
    });
    if (caseNumber) await this.router.navigateByUrl('/client/support');
  }

  private async changePassword(): Promise<void> {
    const { ChangePassword } = await import('../../sign-in/change-password/change-password');
    this.dialog.open(ChangePassword, { size: 'sm' });
  }

  /** The codes are compared as they come: one with a blank is nobody's. */
  private isAllowed({ MenuAccess: code }: IWouldLikeLink): boolean {
    if (code === null) return true;
    if (this.authService.getUserType() === 'E')
      return this.menuAccess.isAllowAccessESWSecondary(code);
    const [module, part] = code.split(',');
    return part === undefined
      ? this.menuAccess.isAllowAccessPrimary(module)
      : this.menuAccess.isAllowAccessSecondary(module, part);
  }
}
