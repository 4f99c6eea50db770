import type { WellnessItem } from './wellness-plans-card';

type Tiles = WellnessItem['data'];
type Links = WellnessItem['additionalInfoData'];

/** What a carrier offers for health beside its plans, as both portals are told. */
export interface WellnessContents {
  HasTelemedicine?: boolean;
  Telemedicine?: { TelemedicineData?: Tiles; TelemedicineAddlUrls?: Links };
  HasHealthAdvocate?: boolean;
  HealthAdvocate?: { HealthAdvocate?: Tiles; HealthAdvocateAddlUrls?: Links };
  DiscountPrograms?: { DiscountPrograms?: Tiles; DiscountProgramsAddlUrls?: Links };
  FitnessDiscounts?: { FitnessDiscounts?: Tiles; FitnessDiscountsAddlUrls?: Links };
}

/** A card for each programme. Those without a tile have nothing to show. */
export function wellnessItems(contents: WellnessContents): WellnessItem[] {
  const { Telemedicine, HealthAdvocate, DiscountPrograms, FitnessDiscounts } = contents;
  const programmes: [Tiles | undefined, Links][] = [
    [
      contents.HasTelemedicine ? Telemedicine?.TelemedicineData : undefined,
      Telemedicine?.TelemedicineAddlUrls,
    ],
    [
      contents.HasHealthAdvocate ? HealthAdvocate?.HealthAdvocate : undefined,
      HealthAdvocate?.HealthAdvocateAddlUrls,
    ],
    [DiscountPrograms?.DiscountPrograms, DiscountPrograms?.DiscountProgramsAddlUrls],
    [FitnessDiscounts?.FitnessDiscounts, FitnessDiscounts?.FitnessDiscountsAddlUrls],
  ];
  return programmes.flatMap(([data, additionalInfoData]) =>
    data?.length ? [{ data, additionalInfoData }] : [],
  );
}
