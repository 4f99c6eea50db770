/*
 * Runs the real `Phone` and `Helpers` on top of the plugin answers that `installPhone` gives. The
 * tests steer these through `phoneStandIn` and read there what was written or opened.
 */
import { TestBed } from '@angular/core/testing';
import { Helpers } from './helpers';
import { Phone } from './phone';
import { installPhone } from './test-phone';

describe('in the phone shell', () => {
  let phone: Phone;
  let helpers: Helpers;

  beforeEach(() => {
    // Comes before the injection, because `Phone` reads its platform once, when it is created.
    // Each test gets a new record, so no `failing` entry outlives its test.
    installPhone({ platform: 'android', version: '2.9.5' });
    phone = TestBed.inject(Phone);
    helpers = TestBed.inject(Helpers);
  });

  // Other tests run in a browser again.
  const { parse } = URL;
  afterAll(() => {
    Reflect.deleteProperty(globalThis, 'androidBridge');
    Object.assign(URL, { parse });
  });

  it('tells the platform and the version', async () => {
    expect([phone.isNative, helpers.isAndroid(), helpers.isIos()]).toEqual([true, true, false]);
    expect(await phone.appVersion()).toBe('2.9.5');
  });

  it('keeps one credential record, and has none that a backup brought without its key', async () => {
    expect(await phone.biometricType()).toBe('FINGER');
    // Nothing is saved yet: the deletion must pass without a record.
    await phone.deleteCredentials();
    expect(await phone.getCredentials()).toBeNull();
    await phone.saveCredentials({ username: 'ana', password: 'secret' });
    expect(await phone.getCredentials()).toEqual({ username: 'ana', password: 'secret' });
    // The record still counts as saved; only reading it fails, and that must look like having
    // none.
    phoneStandIn.failing = ['NativeBiometric.getCredentials'];
    expect(await phone.getCredentials()).toBeNull();
    phoneStandIn.recognised = false;
    expect(await phone.verifyIdentity('Verify', 'your identity')).toBe(false);
  });

  it('writes a document under a stamped name and opens it', async () => {
    // Only the date is faked, so real timers still serve the asynchronous file steps.
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 22, 9, 5, 7) });
    await helpers.saveFile('pay/stub.v2.pdf', new Blob(['pay'], { type: 'application/pdf' }));
    vi.useRealTimers();
    // The slash becomes an underscore, and the stamp goes before the last dot, so "stub.v2" stays
    // whole.
    const name = 'pay_stub.v2_1122026957.pdf';
    expect(phoneStandIn.files).toEqual({ [name]: btoa('pay') });
    expect(phoneStandIn.opened).toEqual([`file:///documents/${name}`]);
    phoneStandIn.failing = ['FileOpener.open'];
    await expect(helpers.saveFile('stub', new Blob(['pay']))).rejects.toThrow();
  });

  it('opens web addresses only, and has a way out when the in-app browser fails', async () => {
    const open = vi.spyOn(window, 'open').mockReturnValue(null);
    // Phones of 2023 don't know it.
    Object.assign(URL, { parse: undefined });
    // Refused before anything opens, so it shows up neither in `opened` nor among the calls of
    // `open`.
    await helpers.browse('javascript:alert(1)');
    // The leading space is cut off before the address reaches the in-app browser.
    await helpers.browse(' https://example.com/a');
    expect(phoneStandIn.opened).toEqual(['https://example.com/a']);
    phoneStandIn.failing = ['Browser.open'];
    await helpers.browse('https://example.com/b');
    // Just one call: `window.open` serves only the address whose in-app opening failed.
    expect(open).toHaveBeenCalledExactlyOnceWith(
      'https://example.com/b',
      '_blank',
      expect.anything(),
    );
  });
});
