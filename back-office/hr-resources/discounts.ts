/*
 * Serves the discount offers and partnered products that the portal shows as cards. The offers
 * stand in constant lists in a short form, and cards gives them the field names of the reply and
 * fills in what an offer leaves out. Two further requests answer with fixed content of their own,
 * and nothing here is stored.
 */
import { clientEnvelope } from '../client-users.ts';
import { form, type Operations } from '../operation.ts';

/**
 * Only heading, title and text are required; cards puts an empty text or an empty list for the
 * others. The text may hold markup, as in the hotel offer, and goes out as it is.
 */
interface Offer {
  heading: string;
  title: string;
  text: string;
  coupon?: string;
  features?: string[];
  /** Captions with their addresses, or with the word that names what the portal opens. */
  links?: [caption: string, link: string][];
}

const forEmployees: Offer[] = [
  {
    heading: 'Travel and Entertainment',
    title: 'Sunrise Hotels',
    text: 'Stay for <b>15% less</b> in 40 cities.',
    coupon: 'SUNRISE15',
    features: ['Free breakfast', 'Free cancellation until noon'],
    links: [['Book a room', 'https://www.telvaro.example/hotels']],
  },
  {
    heading: 'Cell Phones',
    title: 'Saguaro Mobile',
    text: 'Save 10% on every monthly plan.',
  },
  {
    heading: 'Retailers/Gifts/Workplace Apparel',
    title: 'Warehouse Club',
    text: 'Join for less, and get a shop card.',
    links: [['See the offers', 'COSTCO']],
  },
  {
    heading: 'Health and Wellness',
    title: 'Pharmacy Discount Card',
    text: 'Show the card and pay less for medicine.',
    links: [['Print the card', 'USAHEALTHALLIANCE']],
  },
  { heading: 'Pet Programs', title: 'Happy Tails', text: 'Insurance for cats and dogs.' },
];

const forCompanies: Offer[] = [
  {
    heading: 'Recognition',
    title: 'Recognition Programs',
    text: 'Thank your employees for their years of service.',
    links: [['Ask for information', 'EAGLERECOGNITIONMODAL']],
  },
];

/**
 * These go out with a subtype, while the discounts leave DiscSubType empty.
 */
const products: Offer[] = [
  {
    heading: 'Partnered Product',
    title: 'Identity Guard',
    text: 'Know at once when somebody uses your name.',
  },
];

/**
 * Gives each card the full set of fields, whatever the offer has: Saguaro Mobile, with neither
 * coupon nor links, gets '' as CouponCode and an empty AdditionalInfo. A pair of caption and link
 * becomes an object with Info and Link.
 */
const cards = (offers: Offer[], subType = '') =>
  offers.map(({ heading, title, text, coupon = '', features = [], links = [] }) => ({
    Heading: heading,
    Title: title,
    Description: text,
    DetailDescription: '',
    Img: '',
    Route: 'https://www.telvaro.example/discounts',
    CouponCode: coupon,
    DiscSubType: subType,
    ButtonLabel: '',
    Button2Label: '',
    Button2Link: '',
    Features: features.map((Feature) => ({ Feature })),
    AdditionalInfo: links.map(([Info, Link]) => ({ Info, Link })),
  }));

/**
 * Only type 'C' gets the offers for companies; every other value gets those for employees, the
 * same list that getESWDiscountsList returns.
 */
export const discounts: Operations = {
  getDiscountsList: form<{ type: string }>(({ input }) => ({
    Discounts: cards(input.type === 'C' ? forCompanies : forEmployees),
  })),
  getESWDiscountsList: form(() => ({ Discounts: cards(forEmployees) })),
  GetPartneredProducts: form(() => ({ partneredProducts: cards(products, 'PARTNERED_PRODUCT') })),
  getCostcoDiscountsList: form(() => ({
    content: '<ul><li>Tires: $70 off a set of four</li><li>Glasses: 20% off</li></ul>',
  })),
  clientDuzavDiscount: clientEnvelope(() => ({
    recordUpdateStatus: ['Your request has been sent. The partner will call you.'],
  })),
};
