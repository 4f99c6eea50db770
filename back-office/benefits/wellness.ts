/** What the carriers offer for health beside their plans; each of them is known by one spelling. */
export function wellnessOf(carriers: string[], origin: string) {
  // Plans spell their carrier as it was typed, so Valley Choice and VALLEY CHOICE must both find
  // the entry. The names in the list below have to be in capitals for this to work.
  const asked = carriers.map((carrier) => carrier.toUpperCase());
  const page = (name: string) => `${origin}/partner/wellness/${name}`;
  // Built anew on each call because the links depend on `origin`, then filtered by the carriers
  // asked for. A carrier asked for twice gives one entry and an unknown one gives none. With no
  // match the result is an empty list, which `benefitsGetESWWellnessPlans` turns into an empty
  // object by its own fallback.
  return [
    {
      insuranceProvider: 'VALLEY CHOICE',
      contents: {
        HasTelemedicine: true,
        Telemedicine: {
          TelemedicineData: [
            {
              tileType: 'Telemedicine',
              tileMessage:
                '<p>See a doctor by phone or video, <b>day and night</b>, at no cost to you.</p>',
              link: page('telemedicine'),
            },
          ],
          TelemedicineAddlUrls: [
            { urlDisplayName: 'How a visit works', url: page('visits') },
            { urlDisplayName: 'Download the app', url: page('app') },
          ],
        },
        HasHealthAdvocate: true,
        HealthAdvocate: {
          HealthAdvocate: [
            {
              tileType: 'HealthAdvocate',
              tileMessage: '<p>Somebody who sorts out bills and finds the right specialist.</p>',
              link: page('advocate'),
            },
          ],
          HealthAdvocateAddlUrls: [],
        },
        DiscountPrograms: {
          DiscountPrograms: [
            {
              tileType: 'DiscountPrograms',
              tileMessage: '<p>Lower prices for glasses, hearing aids and massages.</p>',
              link: page('discounts'),
            },
          ],
          DiscountProgramsAddlUrls: [],
        },
        // Announced, without anything to show yet.
        FitnessDiscounts: { FitnessDiscounts: [], FitnessDiscountsAddlUrls: [] },
      },
    },
  ].filter(({ insuranceProvider }) => asked.includes(insuranceProvider));
}
