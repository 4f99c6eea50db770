import { allFilled, type Sparse } from '../../core/back-office/filled';
import { byText } from '../../core/ui/text/text-order';

/** Something that users get cheaper, or a partner's product. Texts in `Description` are HTML. */
export interface Discount {
  /** The category; upper and lower case don't matter. */
  Heading: string;
  Title: string;
  Description: string;
  DetailDescription?: string;
  Img?: string;
  Route?: string;
  CouponCode?: string;
  /** None for all but the products of partners. */
  DiscSubType?: string;
  ButtonLabel?: string;
  Button2Label?: string;
  Button2Link?: string;
  Features?: Sparse<{ Feature: string }>[];
  AdditionalInfo?: Sparse<{ Info: string; Link: string }>[];
}

const noDiscount: Discount = { Heading: '', Title: '', Description: '' };

/** `ALL`, or one of the categories. */
export type DiscountFilter = 'ALL' | (typeof discountCategories)[number];

export const discountCategories = [
  'CELL PHONES',
  'EDUCATION/FINANCIAL SERVICES',
  'HEALTH AND WELLNESS',
  'PET PROGRAMS',
  'RETAILERS/GIFTS/WORKPLACE APPAREL',
  'TRAVEL AND ENTERTAINMENT',
] as const;

export function inCategory(discounts: readonly Discount[], filter: DiscountFilter): Discount[] {
  return discounts.filter(({ Heading }) => filter === 'ALL' || Heading.toUpperCase() === filter);
}

/** What says nothing is left out. */
export function byHeading(discounts?: readonly Sparse<Discount>[] | null): Discount[] {
  return allFilled(discounts, noDiscount)
    .filter(({ Title, Description }) => Title || Description)
    .map((discount) => ({
      ...discount,
      Features: discount.Features?.filter(({ Feature }) => Feature),
      AdditionalInfo: discount.AdditionalInfo?.filter(({ Info, Link }) => Info || Link),
    }))
    .sort(byText(({ Heading }) => Heading));
}
