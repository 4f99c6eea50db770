import { computed, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { NewsService } from '../news-service';

/** Which widgets of the rail a client user sees. On a narrow window the dashboard ends with some. */
export function clientRailRights() {
  const news = inject(NewsService);
  const has = (code: string) =>
    granted((menuAccess) => menuAccess.isAllowAccessSecondary('DASHBOARDHDR', code));
  const mayReadNews = has('DOTNETGETNEWS');
  return {
    carousel: has('DOTNETCSWPRODUCTADS'),
    quickLinks: has('DOTNETGETLIST'),
    documents: has('DOTNETGETFORMSBYCLIENT'),
    /** News that did arrive are for everybody. */
    news: computed(
      () =>
        news.newsModalData().length > 0 ||
        (mayReadNews() && (news.isNewsLoader() || news.hasFailed())),
    ),
    contacts: has('DASHBOARDGETCONTACTTELVARO'),
  };
}

/** The same for an employee, whose rail always ends with a contact. */
export function employeeRailRights() {
  const news = inject(NewsService);
  const has = (code: string) => granted((menuAccess) => menuAccess.isAllowAccessESWSecondary(code));
  return {
    carousel: has('DOTNETESWPRODUCTADS'),
    quickLinks: has('DOTNETIWLKLIST'),
    documents: has('FORMSSUB'),
    news: computed(() => news.newsModalData().length > 0 || news.hasFailed()),
  };
}
