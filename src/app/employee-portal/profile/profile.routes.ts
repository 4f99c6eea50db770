import { sectionRoutes, type SectionTab } from '../section/section';

const tabs: SectionTab[] = [
  { route: 'personal', menuSubName: 'MYINFORMATIONSUB' },
  {
    route: 'taxWithholding',
    menuSubName: 'TAXWITHHOLDINGSUB',
    page: {
      loadComponent: () =>
        import('../../employees/tax-withholding/own-tax-withholding').then(
          (file) => file.OwnTaxWithholding,
        ),
    },
  },
  { route: 'empDirectDeposit', menuSubName: 'DIRECTDEPOSITSUB' },
  { route: 'employeeHistory', menuSubName: 'EMPLOYMENTHISTORYSUB' },
];

export default sectionRoutes({
  route: 'profile',
  texts: (i18) => {
    const { title, nav_data } = i18.comp_profile();
    return { title, SubNavMenu: tabs.map((_, index) => ({ name: nav_data[index].title })) };
  },
  tabs,
});
