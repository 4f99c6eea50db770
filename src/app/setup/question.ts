import { joined } from '../core/ui/text/texts';

/** Asked before a code is retired or brought back. */
export function question(
  change: 'obsolete' | 'reactivate',
  table: string,
  code: string,
  description: string | null | undefined,
) {
  return {
    title: 'Confirmation',
    message: `Are you sure you want to ${change} the ${table.toLowerCase()} code ${joined(' - ', code, description)}?`,
  };
}
