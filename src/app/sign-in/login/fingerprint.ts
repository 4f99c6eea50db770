/*
 * Collects traits of the browser with FingerprintJS and puts them into the flat shape of
 * BrowserFingerprint, with a substitute for each library component that gave no value.
 */
import { load } from '@fingerprintjs/fingerprintjs';
import type { BrowserFingerprint } from '../../core/session/sign-in-profile';

export async function collectFingerprint(): Promise<BrowserFingerprint> {
  const { components: found } = await (await load({ monitoring: false })).get();
  // A component that failed carries an error instead of a value. Null and undefined are replaced
  // too, while 0, false and an empty string are kept.
  const value = <T>(component: object, missing: T) =>
    ('value' in component ? component.value : null) ?? missing;
  // Object.values drops the names in touchSupport: { maxTouchPoints: 5, touchEvent: true,
  // touchStart: true } becomes [5, true, true].
  return {
    userAgent: navigator.userAgent,
    language: navigator.language,
    colorDepth: value(found.colorDepth, null),
    deviceMemory: value(found.deviceMemory, null),
    hardwareConcurrency: value(found.hardwareConcurrency, null),
    screenResolution: value(found.screenResolution, []),
    timezone: value(found.timezone, ''),
    sessionStorage: value(found.sessionStorage, null),
    localStorage: value(found.localStorage, null),
    indexedDb: value(found.indexedDB, null),
    openDatabase: value(found.openDatabase, null),
    cpuClass: value(found.cpuClass, ''),
    platform: value(found.platform, ''),
    touchSupport: Object.values(value(found.touchSupport, {})),
    fonts: value(found.fonts, []),
    audio: `${value(found.audio, '')}`,
  };
}
