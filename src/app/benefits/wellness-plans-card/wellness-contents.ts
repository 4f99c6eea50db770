import { allFilled, type Sparse } from '../../core/back-office/filled';

/** Describes a programme; the text is markup. */
const noTile = { tileType: '', tileMessage: '', link: '' };
const noLink = { urlDisplayName: '', url: '' };

export type WellnessLink = typeof noLink;
type Tiles = (typeof noTile)[];
type Links = WellnessLink[];

/** A wellness programme that comes with a medical plan. */
export interface WellnessItem {
  /** The first entry describes the programme. */
  data: Tiles;
  additionalInfoData: Links;
}

/** What a carrier offers for health beside its plans, as both portals are told. */
export interface WellnessContents {
  HasTelemedicine: boolean;
  Telemedicine: { TelemedicineData: Tiles; TelemedicineAddlUrls: Links };
  HasHealthAdvocate: boolean;
  HealthAdvocate: { HealthAdvocate: Tiles; HealthAdvocateAddlUrls: Links };
  DiscountPrograms: { DiscountPrograms: Tiles; DiscountProgramsAddlUrls: Links };
  FitnessDiscounts: { FitnessDiscounts: Tiles; FitnessDiscountsAddlUrls: Links };
}

/** A card for each programme. Those without a tile have nothing to show. */
export function wellnessItems(contents: Sparse<WellnessContents> | null | undefined) {
  const { DiscountPrograms, FitnessDiscounts } = contents ?? {};
  const Telemedicine = contents?.HasTelemedicine ? contents.Telemedicine : null;
  const HealthAdvocate = contents?.HasHealthAdvocate ? contents.HealthAdvocate : null;
  return [
    itemOf(Telemedicine?.TelemedicineData, Telemedicine?.TelemedicineAddlUrls),
    itemOf(HealthAdvocate?.HealthAdvocate, HealthAdvocate?.HealthAdvocateAddlUrls),
    itemOf(DiscountPrograms?.DiscountPrograms, DiscountPrograms?.DiscountProgramsAddlUrls),
    itemOf(FitnessDiscounts?.FitnessDiscounts, FitnessDiscounts?.FitnessDiscountsAddlUrls),
  ].filter(({ data }) => data.length);
}

function itemOf(tiles: Sparse<Tiles> | null | undefined, links: Sparse<Links> | null | undefined) {
  return { data: allFilled(tiles, noTile), additionalInfoData: allFilled(links, noLink) };
}
