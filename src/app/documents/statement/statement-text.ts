import { settings } from '../../core/settings';
import type { OfferGrid } from '../doc-forms-search-service';

const termsHeading = '#### Benefit Enrollment Terms and Conditions';

/** Turns the few marks that statements use into markup. */
export function statementHtml(text: string | undefined): string {
  let bolds = 0;
  let html = (text ?? '')
    .replaceAll('**', () => (bolds++ % 2 ? '</strong>' : '<strong>'))
    .replaceAll('\\r', '<br/>');
  // The statement has this heading already, with an introduction that isn't meant for the portal.
  if (html.includes(`${termsHeading}<br/>`)) {
    html = html.replace(termsHeading, '');
    html = html.slice(Math.max(html.indexOf('<strong>'), 0));
  }
  return settings.statementAdvertisement
    ? html.replaceAll(settings.statementAdvertisement, '')
    : html;
}

/** Cells in the order of their names, where 10 comes before 2. */
export function offerCells(offer: OfferGrid, kind: 'header' | 'data'): string[] {
  return Object.keys(offer)
    .filter((name) => name.includes(kind))
    .sort()
    .map((name) => [offer[name]].flat().join('<br/>'));
}
