import type { NgbDateStruct } from '@ng-bootstrap/ng-bootstrap/datepicker';
import type { Advertisement } from '../../../client-portal/slide-service';
import type { Sparse } from '../../../core/back-office/filled';
import type { CheckedFiles } from '../../../core/ui/file-chooser/check-files';

/** "C" for the client portal, "E" for that of the employees. */
export type PortalCode = 'C' | 'E';

export interface StoredAdvertisement extends Advertisement {
  id: string;
  portal: PortalCode;
  prodVenRef: string;
  /** "MM/DD/YYYY", or "" for an open end. */
  startDate: string;
  endDate: string;
  createdDate: string;
  /** Who wrote it, joined by " - ". */
  history: string;
}

/** As it was read: an update sends back what the user leaves alone. */
export type AdvertisementRecord = Sparse<StoredAdvertisement>;

export const noTexts = {
  prodVenRef: '',
  desc: '',
  url: '',
  urlDisplayName: '',
  img: '',
  menuAccessCode: '',
};

/** What staff fill in. */
export type AdvertisementDraft = typeof noTexts & {
  imgOpacity: number | null;
  sortOrder: number | null;
  startDate: NgbDateStruct | null;
  endDate: NgbDateStruct | null;
};

const ownPages = { C: '/client', E: '/employee' };

/** Where the link leads: to a page of the portal, or out of it. Nothing else is allowed. */
export function linkKind(url: string, portal: PortalCode): 'none' | 'own' | 'outside' | 'wrong' {
  if (!url) return 'none';
  if (url.startsWith(ownPages[portal])) return 'own';
  return url.startsWith('https://') ? 'outside' : 'wrong';
}

/** Its name and size don't matter: only what it shows is sent. */
export function checkPicture([picture]: readonly File[]): CheckedFiles {
  return /^image\/(jpeg|png)$/.test(picture.type)
    ? { accepted: [picture], refusal: '' }
    : { accepted: [], refusal: 'Error! Please upload a JPEG or PNG filetype logo.' };
}

/** The part of a slide that the draft decides. */
export function slideOf(draft: AdvertisementDraft, portal: PortalCode) {
  return {
    desc: draft.desc,
    url: draft.url,
    urlDisplayName: draft.urlDisplayName,
    urlTarget: linkKind(draft.url, portal) === 'outside' ? '_blank' : '',
    img: draft.img,
    imgOpacity: draft.imgOpacity ?? 0,
  };
}
