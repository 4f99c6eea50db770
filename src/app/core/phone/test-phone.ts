/** A phone as a test wants it, and what the portal did with it. */
export interface PhoneStandIn {
  platform: 'ios' | 'android';
  version: string;
  /** Sensor that the device reports: 1 touch, 2 face, 3 fingerprint; 0 for none. */
  sensor: 0 | 1 | 2 | 3;
  /** Whether the identity check succeeds. */
  recognised: boolean;
  /** How often the identity was checked. */
  checks: number;
  credentials: { username: string; password: string } | null;
  /** Names of calls that fail, such as "FileOpener.open". */
  failing: string[];
  /** Written documents: name and Base64 content. */
  files: Record<string, string>;
  /** Addresses opened in the in-app browser, and documents opened. */
  opened: string[];
  left: boolean;
  /** Presses Android's button. */
  back: () => void;
}

declare global {
  var phoneStandIn: PhoneStandIn;
}

/**
 * Answers the phone shell's plugins in a browser. Install it before the portal starts, then read and
 * steer `phoneStandIn`:
 *
 *     await page.addInitScript(installPhone, { platform: 'ios', version: '2.9.5' });
 *     await page.evaluate(() => (phoneStandIn.recognised = false));
 *
 * The browser gets this function as text, so it refers to nothing outside.
 */
export function installPhone(wanted: Partial<PhoneStandIn> = {}): void {
  const phone: PhoneStandIn = {
    platform: 'android',
    version: '1.0.0',
    sensor: 3,
    recognised: true,
    checks: 0,
    credentials: null,
    failing: [],
    files: {},
    opened: [],
    left: false,
    back: () => undefined,
    ...wanted,
  };
  const answers: Record<string, (options: Record<string, string>) => unknown> = {
    'App.getInfo': () => ({ name: 'Portal', id: 'portal', build: '1', version: phone.version }),
    'App.exitApp': () => void (phone.left = true),
    'App.minimizeApp': () => void (phone.left = true),
    'Browser.open': ({ url }) => void phone.opened.push(url),
    'Filesystem.writeFile': ({ path, data }) => {
      phone.files[path] = data;
      return { uri: `file:///documents/${path}` };
    },
    'FileOpener.open': ({ filePath }) => void phone.opened.push(filePath),
    'NativeBiometric.isAvailable': () => ({
      isAvailable: phone.sensor > 0,
      biometryType: phone.sensor,
    }),
    'NativeBiometric.verifyIdentity': () => {
      phone.checks++;
      if (!phone.recognised) throw new Error('Not recognised');
    },
    'NativeBiometric.isCredentialsSaved': () => ({ isSaved: !!phone.credentials }),
    'NativeBiometric.getCredentials': () => phone.credentials,
    'NativeBiometric.setCredentials': ({ username, password }) =>
      void (phone.credentials = { username, password }),
    'NativeBiometric.deleteCredentials': () => void (phone.credentials = null),
  };
  const calls = Object.keys(answers).map((call) => call.split('.'));
  const shell = globalThis as unknown as Record<string, object>;
  if (phone.platform === 'ios') shell['webkit'] = { messageHandlers: { bridge: {} } };
  else shell['androidBridge'] = {};
  shell['Capacitor'] = Object.assign(shell['Capacitor'] ?? {}, {
    PluginHeaders: [...new Set(calls.map(([plugin]) => plugin))].map((name) => ({
      name,
      methods: [
        { name: 'addListener' },
        ...calls
          .filter(([plugin]) => plugin === name)
          .map(([, method]) => ({ name: method, rtype: 'promise' })),
      ],
    })),
    nativeCallback: (_plugin: string, _method: string, _event: object, listener: () => void) => {
      phone.back = listener;
    },
    nativePromise: async (plugin: string, method: string, options: Record<string, string>) => {
      const call = `${plugin}.${method}`;
      if (phone.failing.includes(call)) throw new Error(`${call} failed`);
      return answers[call](options);
    },
  });
  globalThis.phoneStandIn = phone;
}
