/*
 * Checks how plans and wellness offers are brought together by carrier, and which carrier names
 * are collected for the request. Groups are written out as one line of text, which makes order and
 * membership visible at once.
 */
import type { Sparse } from '../../core/back-office/filled';
import { carrierGroups, carriersOf } from './carrier-groups';
import type { ActivePlan, CarrierWellness } from './client-benefits-plan-service';

/**
 * Ids follow the position: plansOf('Acme', undefined) gives P1 and P2, the names used in the
 * expected lines.
 */
const plansOf = (...carriers: (string | undefined)[]) =>
  carriers.map((teleMedicineContent, index) => ({
    planId: `P${index + 1}`,
    teleMedicineContent,
  })) as ActivePlan[];

const tile = (tileType: string) => [{ tileType, tileMessage: '', link: '' }];
/**
 * Has each programme switched on and with one tile; rows spread it and turn some off.
 */
const all: Sparse<CarrierWellness>['contents'] = {
  HasTelemedicine: true,
  Telemedicine: { TelemedicineData: tile('Telemedicine') },
  HasHealthAdvocate: true,
  HealthAdvocate: { HealthAdvocate: tile('Advocate') },
  DiscountPrograms: { DiscountPrograms: tile('Discounts') },
  FitnessDiscounts: { FitnessDiscounts: tile('Fitness') },
};

// In the second row 'Acme' and 'ACME' share a group under the first spelling, while both spellings
// are collected; undefined and '' share the group without a title. 'Gone' has no plan and
// therefore gets no group, and 'best' finds 'Best'.
it.each([
  ['no plans', plansOf(), [], '', []],
  [
    'one carrier in two spellings',
    plansOf('Acme', undefined, 'ACME', ''),
    [{ insuranceProvider: 'ACME', contents: all }],
    'Acme: P1 P3 Telemedicine Advocate Discounts Fitness | : P2 P4',
    ['Acme', 'ACME'],
  ],
  [
    'programmes switched off, and a stranger',
    plansOf(undefined, 'Best'),
    [
      { insuranceProvider: 'Gone', contents: all },
      {
        insuranceProvider: 'best',
        contents: { ...all, HasTelemedicine: false, HasHealthAdvocate: false },
      },
    ],
    ': P1 | Best: P2 Discounts Fitness',
    ['Best'],
  ],
  [
    'programmes without a tile',
    plansOf('Best'),
    [
      { insuranceProvider: 'Best' },
      {
        insuranceProvider: 'Best',
        contents: { HasTelemedicine: true, DiscountPrograms: { DiscountPrograms: [] } },
      },
    ],
    'Best: P1',
    ['Best'],
  ],
])('groups %s', (_, plans, wellness, expected, carriers) => {
  // Reading data[0] would throw for an item without tiles, so the last row also proves that such
  // programmes are left out.
  const groups = carrierGroups(plans, wellness).map((group) =>
    [
      `${group.grpTitle}:`,
      ...group.medicalPlanData.map(({ planId }) => planId),
      ...group.wellnessPlanData.map(({ data }) => data[0].tileType),
    ].join(' '),
  );
  expect(groups.join(' | ')).toBe(expected);
  expect(carriersOf(plans)).toEqual(carriers);
});
