/*
 * Turns an available pay code, which may come with gaps, into a choice for import columns: gaps
 * are filled with empty text first, so the category can be read without null checks.
 */
import { filled, type Sparse } from '../../core/back-office/filled';

const noPayCode = { payCode: '', payCodeDescription: '', payMethodCode: '', payReasonCode: '' };

export type AvailablePayCodeDetail = typeof noPayCode;

/** A pay code as the columns of an import file can be mapped to it. */
export interface LayoutPayCode {
  ID: string;
  Name: string;
  disabled: false;
  Category?: 'Amount' | 'Units' | 'Hours';
}

export function layoutPayCode(available: Sparse<AvailablePayCodeDetail>): LayoutPayCode {
  const payCode = filled(available, noPayCode);
  return {
    ID: payCode.payCode,
    Name: payCode.payCodeDescription || payCode.payCode,
    disabled: false,
    Category: categoryOf(payCode),
  };
}

/**
 * Reason "U" with method "F" gives Amount, with another method Units; otherwise method "U" gives
 * none, and the rest, blank codes included, Hours.
 */
function categoryOf(payCode: AvailablePayCodeDetail): LayoutPayCode['Category'] {
  const method = payCode.payMethodCode.toLowerCase();
  if (payCode.payReasonCode.toLowerCase() === 'u') return method === 'f' ? 'Amount' : 'Units';
  return method === 'u' ? undefined : 'Hours';
}
