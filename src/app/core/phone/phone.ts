import { Service } from '@angular/core';
import { Capacitor } from '@capacitor/core';

export interface Credentials {
  username: string;
  password: string;
}

/** One record for sign-in, settings and preferences. */
const credentialRecord = { server: 'portal' };

/**
 * What the phone shell offers. Its plugins load when first used; in a browser only `platform` and
 * `isNative` have an answer. Tests put `test-phone.ts` in the phone's place.
 */
@Service()
export class Phone {
  readonly platform = Capacitor.getPlatform() as 'ios' | 'android' | 'web';
  /** Whether the portal runs in the phone shell. */
  readonly isNative = Capacitor.isNativePlatform();

  async appVersion(): Promise<string> {
    const { App } = await import('@capacitor/app');
    return (await App.getInfo()).version;
  }

  async leaveApp(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.exitApp();
  }

  /** It waits as it is, with all that was typed. Android alone knows this. */
  async minimizeApp(): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.minimizeApp();
  }

  /** Android's button then does nothing else. */
  async onBackButton(goBack: () => void): Promise<void> {
    const { App } = await import('@capacitor/app');
    await App.addListener('backButton', goBack);
  }

  async openInAppBrowser(url: string): Promise<void> {
    const { Browser } = await import('@capacitor/browser');
    await Browser.open({ url });
  }

  /** Writes a file to the documents folder and answers its address. */
  async writeDocument(path: string, base64: string): Promise<string> {
    const { Directory, Filesystem } = await import('@capacitor/filesystem');
    return (await Filesystem.writeFile({ path, data: base64, directory: Directory.Documents })).uri;
  }

  /** Opens a written file; the user chooses with which app. */
  async openDocument(filePath: string): Promise<void> {
    const { FileOpener } = await import('@capacitor-community/file-opener');
    await FileOpener.open({ filePath, openWithDefault: false });
  }

  /** The biometric check that the device offers, or null. */
  async biometricType(): Promise<'FINGER' | 'FACE' | null> {
    if (!this.isNative) return null;
    const { BiometryType, NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    const { isAvailable, biometryType } = await NativeBiometric.isAvailable();
    if (!isAvailable) return null;
    const finger = [BiometryType.FINGERPRINT, BiometryType.TOUCH_ID].includes(biometryType);
    return finger ? 'FINGER' : 'FACE';
  }

  /** Whether the user was recognised; the device's passcode is accepted too. */
  async verifyIdentity(title: string, description: string): Promise<boolean> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    return NativeBiometric.verifyIdentity({ title, description, useFallback: true }).then(
      () => true,
      () => false,
    );
  }

  async getCredentials(): Promise<Credentials | null> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    const { isSaved } = await NativeBiometric.isCredentialsSaved(credentialRecord);
    if (!isSaved) return null;
    // A backup restores the record, but not the key that reads it: the next set-up replaces it.
    return NativeBiometric.getCredentials(credentialRecord).catch(() => null);
  }

  async saveCredentials(credentials: Credentials): Promise<void> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    await NativeBiometric.setCredentials({ ...credentials, ...credentialRecord });
  }

  async deleteCredentials(): Promise<void> {
    const { NativeBiometric } = await import('@capgo/capacitor-native-biometric');
    const { isSaved } = await NativeBiometric.isCredentialsSaved(credentialRecord);
    if (isSaved) await NativeBiometric.deleteCredentials(credentialRecord);
  }
}
