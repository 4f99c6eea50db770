import { sectionRoutes } from '../section/section';
import { BenefitsButtons } from './benefits-buttons';

export default sectionRoutes({
  route: 'benefits',
  texts: (i18) => {
    const texts = i18.comp_benefits();
    const names = [
      texts.txt_nav_health,
      texts.txt_nav_flex,
      texts.txt_nav_retiremnet,
      texts.txt_nav_college,
    ];
    return { title: texts.title, SubNavMenu: names.map((name) => ({ name })) };
  },
  buttons: BenefitsButtons,
  tabs: [
    {
      route: 'group-benefit-plans',
      menuSubName: 'CURRENTBENEFITELECTIONSSUB',
      page: {
        loadComponent: () => import('./group-benefit-plans').then((file) => file.GroupBenefitPlans),
      },
    },
    {
      route: 'flex-spending',
      menuSubName: ['FSASUB', 'HSASUB', 'DEPCARESUB', 'COMMUTERSUB'],
      page: { loadComponent: () => import('./flex-spending').then((file) => file.FlexSpending) },
    },
    {
      route: 'retirement-plan',
      menuSubName: ['SLAVICSUB', 'FLEX401KSUB'],
      page: {
        loadComponent: () => import('./retirement-plan').then((file) => file.RetirementPlan),
      },
    },
    {
      route: 'college-savings',
      menuSubName: 'COLLEGEBOUNDFUNDSUB',
      page: {
        loadComponent: () => import('./college-savings').then((file) => file.CollegeSavings),
      },
    },
  ],
});
