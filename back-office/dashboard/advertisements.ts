/*
 * Makes the sample slides for the dashboards of both portals. A short table of portal, text and
 * colour is widened into full records, with dates counted from the world's today so that the
 * slides are running whenever the samples are made. Readers call `advertisements` with a world and
 * choose by portal and period themselves.
 */
import { addDays, dayText } from '../dates.ts';
import { keep } from '../world.ts';

/** A slide of the dashboards, as it travels. */
export interface Advertisement {
  id: string;
  /** Client or employee portal */
  portal: 'C' | 'E';
  prodVenRef: string;
  desc: string;
  url: string;
  urlDisplayName: string;
  urlTarget: '_blank' | '';
  /** Base64 of the picture's data address. */
  img: string;
  imgOpacity: number;
  /**
   * A text, not a boolean; the samples have 1.
   */
  active: string;
  createdDate: string;
  startDate: string;
  endDate: string;
  sortOrder: number;
  history: string;
  /** Only users with this code see the slide. */
  menuAccessCode: string;
}

export const advertisements = keep(({ today }): Advertisement[] => {
  const slides: [portal: 'C' | 'E', text: string, colour: string][] = [
    ['C', 'Background checks in one day', '#1d5c63'],
    ['C', 'Let us run your next training', '#7a4b1b'],
    ['E', 'Save for college from every paycheck', '#1d5c63'],
  ];
  // Numbers and sort order start at 1 and run through both portals, so the employee slide is 3.
  return slides.map(([portal, text, colour], index) => ({
    id: String(index + 1),
    portal,
    prodVenRef: '',
    desc: `<b>${text}</b>`,
    url: 'https://www.telvaro.example',
    urlDisplayName: 'Click Here',
    urlTarget: '_blank',
    img: picture(colour),
    imgOpacity: 20,
    active: '1',
    createdDate: dayText(addDays(today, -40)),
    startDate: dayText(addDays(today, -30)),
    endDate: dayText(addDays(today, 330)),
    sortOrder: index + 1,
    history: 'ada.admin',
    menuAccessCode: '',
  }));
});

function picture(colour: string): string {
  const svg = `<svg xmlns="http://www.w3.org/2000/svg" viewBox="0 0 80 40"><rect width="80" height="40" fill="${colour}"/></svg>`;
  // Encoded twice: the inner pass makes the picture part of a data address, the outer one wraps
  // the whole address. Whoever shows it decodes once. `btoa` throws on characters beyond Latin-1,
  // so the drawing must do without them.
  return btoa(`data:image/svg+xml;base64,${btoa(svg)}`);
}
