import { settings } from '../../core/settings';

/** Fills in the phone number of the Employee Service Center. */
export function withServiceCenterPhone(text: string): string {
  return text.replace('{{phone}}', settings.serviceCenterPhone);
}
