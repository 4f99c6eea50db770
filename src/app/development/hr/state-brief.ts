import { settings } from '../../core/settings';

export interface NamedState {
  State: string;
  ClientLocationStateCode: string;
}

/** States whose brief isn't named like the others, after the state alone. */
const underscored = ['OH', 'OK', 'OR', 'PA', 'RI', 'SC', 'SD', 'TN', 'TX', 'UT', 'VT', 'VA'];

export function stateBriefAddress({ State, ClientLocationStateCode: code }: NamedState): string {
  const name = code === 'DC' ? code : State.replace(/\s/g, '').toUpperCase();
  const file = `${name}${underscored.includes(code) ? '_' : ''}StateBrief.pdf`;
  return `${settings.corporateSiteUrl}/marketing/docs/Compliance/statebriefs/${file}`;
}
