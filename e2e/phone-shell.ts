/*
 * Plays the Android side of the app inside an ordinary browser page, so that the portal's native
 * calls get answers. A call goes from Capacitor's bridge script through callAndroid to the answer
 * method, which runs the matching plugin function and sends the result back under the call's id.
 * The plugin functions share the stored login, the written files and the minimized flag. The
 * fixture installs all this before a test starts, because the page has to find the bridge when it
 * loads.
 */
import { readFileSync } from 'node:fs';
import type { Page } from '@playwright/test';
import { test as base } from './fixtures.ts';

const bridge = readFileSync(
  'node_modules/@capacitor/android/capacitor/src/main/assets/native-bridge.js',
  'utf8',
);

/** Where Android's shell shows the portal. */
export const portal = 'https://localhost/';

interface Call {
  callbackId: string;
  pluginId: string;
  methodName: string;
  options: Record<string, string>;
}

type Plugin = Record<string, (options: Call['options']) => unknown>;

/**
 * Android's side of the phone app, behind the bridge and the plugins' own scripts. What it keeps
 * outlasts the page. Where only the portal's part matters, `startOnPhone` is quicker.
 */
class PhoneShell {
  credentials: { username: string; password: string } | null = null;
  /** Documents that another app has opened. */
  readonly opened: Buffer[] = [];
  isMinimized = false;

  private readonly page: Page;
  private readonly files = new Map<string, Buffer>();
  /**
   * A single id is kept for all plugins and events, and each new registration replaces it. After a
   * reload it thus belongs to the new page's listener.
   */
  private backListener = '';
  private readonly plugins: Record<string, Plugin> = {
    App: {
      getInfo: () => ({ name: 'Portal', id: 'portal', build: '1', version: '1.0.0' }),
      minimizeApp: () => void (this.isMinimized = true),
    },
    Filesystem: {
      writeFile: ({ path, data, directory }) => {
        // The path is encoded whole, so "a/b.pdf" ends in "a%2Fb.pdf". FileOpener finds the file
        // only under exactly this address.
        const uri = `file:///storage/emulated/0/${directory}/${encodeURIComponent(path)}`;
        this.files.set(uri, Buffer.from(data, 'base64'));
        return { uri };
      },
    },
    FileOpener: {
      open: ({ filePath }) => {
        const file = this.files.get(filePath);
        if (!file) throw new Error('File not found');
        this.opened.push(file);
      },
    },
    NativeBiometric: {
      isAvailable: () => ({ isAvailable: true, biometryType: 3 }),
      verifyIdentity: () => undefined,
      isCredentialsSaved: () => ({ isSaved: !!this.credentials }),
      getCredentials: () => {
        if (!this.credentials) throw new Error('No credentials found');
        return this.credentials;
      },
      setCredentials: ({ username, password }) => void (this.credentials = { username, password }),
      deleteCredentials: () => void (this.credentials = null),
    },
  };

  constructor(page: Page) {
    this.page = page;
  }

  async install(backOfficeUrl: string) {
    // The browser takes an answered request for one from the internet.
    await this.page.context().grantPermissions(['local-network-access'], { origin: portal });
    await this.page.route(`${portal}**`, async (route) => {
      const { pathname } = new URL(route.request().url());
      // Only the path is passed on to the back office; a query string is dropped.
      const response = await route.fetch({ url: backOfficeUrl + pathname });
      const settings = `Object.assign(portalSettings, { backOfficeUrl: '${backOfficeUrl}/' });`;
      await route.fulfill({
        status: response.status(),
        contentType: response.headers()['content-type'],
        body:
          pathname === '/settings.js' ? (await response.text()) + settings : await response.body(),
      });
    });
    await this.page.exposeFunction('callAndroid', (call: string) => this.answer(JSON.parse(call)));
    // The bridge learns from these headers which methods exist. Those marked as promises get one
    // reply, while addListener gets none until the button is pressed.
    const headers = Object.entries(this.plugins).map(([name, methods]) => ({
      name,
      methods: [
        { name: 'addListener' },
        ...Object.keys(methods).map((method) => ({ name: method, rtype: 'promise' })),
      ],
    }));
    // Runs in every new document before the page's own scripts. Answers without data, as for
    // addListener, are not passed to the bridge.
    await this.page.addInitScript(`
      window.Capacitor = { DEBUG: false, isLoggingEnabled: false, Plugins: {} };
      window.androidBridge = {
        postMessage: async (call) => {
          const data = await callAndroid(call);
          if (data) androidBridge.onmessage({ data });
        },
      };
      ${bridge}
      Capacitor.PluginHeaders = ${JSON.stringify(headers)};
    `);
  }

  /** Presses Android's button. */
  async back() {
    // The save flag keeps the callback registered, so that the button can be pressed again.
    const data = { callbackId: this.backListener, success: true, save: true, data: {} };
    await this.page.evaluate(`Capacitor.fromNative(${JSON.stringify(data)})`);
  }

  private answer({ callbackId, pluginId, methodName, options }: Call): string | undefined {
    if (methodName === 'addListener') {
      this.backListener = callbackId;
      return undefined;
    }
    const reply = { callbackId, pluginId, methodName, save: false };
    try {
      // An unknown plugin or method throws here as well, so the page sees a failed call instead of
      // waiting forever.
      const data = this.plugins[pluginId][methodName](options);
      return JSON.stringify({ ...reply, success: true, data });
    } catch (error) {
      const { message } = error as Error;
      return JSON.stringify({ ...reply, success: false, error: { message } });
    }
  }
}

export const test = base.extend<{ phone: PhoneShell }>({
  phone: async ({ page, backOfficeUrl }, use) => {
    const phone = new PhoneShell(page);
    await phone.install(backOfficeUrl);
    await use(phone);
  },
});
