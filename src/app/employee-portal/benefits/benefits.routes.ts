/*
 * Defines the benefits section: its heading, its buttons and four tabs, each tied to the menu
 * names that it depends on.
 */
import { sectionRoutes } from '../section/section';
import { BenefitsButtons } from './benefits-buttons';

export default sectionRoutes({
  route: 'benefits',
  // Headings and captions are functions, so the text is looked up when it is needed and not when
  // this module loads.
  heading: (i18) => i18.comp_benefits().title,
  buttons: BenefitsButtons,
  tabs: [
    {
      route: 'group-benefit-plans',
      caption: (i18) => i18.comp_benefits().txt_nav_health,
      menuSubName: 'CURRENTBENEFITELECTIONSSUB',
      page: {
        // The page is imported on demand, which keeps its code out of the section's own bundle.
        loadComponent: () => import('./group-benefit-plans').then((file) => file.GroupBenefitPlans),
      },
    },
    {
      route: 'flex-spending',
      caption: (i18) => i18.comp_benefits().txt_nav_flex,
      menuSubName: ['FSASUB', 'HSASUB', 'DEPCARESUB', 'COMMUTERSUB'],
      page: { loadComponent: () => import('./flex-spending').then((file) => file.FlexSpending) },
    },
    {
      route: 'retirement-plan',
      caption: (i18) => i18.comp_benefits().txt_nav_retiremnet,
      menuSubName: ['SLAVICSUB', 'FLEX401KSUB'],
      page: {
        loadComponent: () => import('./retirement-plan').then((file) => file.RetirementPlan),
      },
    },
    {
      route: 'college-savings',
      caption: (i18) => i18.comp_benefits().txt_nav_college,
      menuSubName: 'COLLEGEBOUNDFUNDSUB',
      page: {
        loadComponent: () => import('./college-savings').then((file) => file.CollegeSavings),
      },
    },
  ],
});
