import { computed, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { AuthService } from '../../core/session/auth-service';
import { NewsService } from '../news-service';

/** The rights to the rail's widgets: parts of `DASHBOARDHDR` for client users, codes for employees. */
const codes = {
  client: {
    carousel: 'DOTNETCSWPRODUCTADS',
    quickLinks: 'DOTNETGETLIST',
    documents: 'DOTNETGETFORMSBYCLIENT',
    news: 'DOTNETGETNEWS',
    contacts: 'DASHBOARDGETCONTACTTELVARO',
  },
  employee: {
    carousel: 'DOTNETESWPRODUCTADS',
    quickLinks: 'DOTNETIWLKLIST',
    documents: 'FORMSSUB',
    news: undefined,
    contacts: undefined,
  },
};

/** Which widgets of the rail the user sees. On a narrow window the dashboard ends with some. */
export function railRights() {
  const news = inject(NewsService);
  const isEmployee = inject(AuthService).getUserType() === 'E';
  /** What has no code is for everybody. */
  const has = (widget: keyof typeof codes.client) => {
    const code = codes[isEmployee ? 'employee' : 'client'][widget];
    return granted(
      (menuAccess) =>
        !code ||
        (isEmployee
          ? menuAccess.isAllowAccessESWSecondary(code)
          : menuAccess.isAllowAccessSecondary('DASHBOARDHDR', code)),
    );
  };
  const mayReadNews = has('news');
  return {
    carousel: has('carousel'),
    quickLinks: has('quickLinks'),
    documents: has('documents'),
    /** News that did arrive are for everybody. */
    news: computed(() => news.newsModalData().length > 0 || (mayReadNews() && !news.haveCome())),
    contacts: has('contacts'),
  };
}
