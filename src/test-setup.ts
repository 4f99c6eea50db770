import { settings } from './app/core/settings';

Object.assign(settings, { account: 'dev', storagePassphrase: 'a passphrase for tests' });

// A busy machine takes longer than the usual second to load a dialog or to draw it.
const patience = { timeout: 15_000 };
const { waitFor, waitUntil } = vi;
vi.waitFor = (expectation, options = patience) => waitFor(expectation, options);
vi.waitUntil = (condition, options = patience) => waitUntil(condition, options);
vi.setConfig({ testTimeout: 30_000, hookTimeout: 30_000 });

// What the tests' browser lacks: sizes to watch, scrolling, and lists above the page.
class NoSizes {
  observe = () => undefined;
  unobserve = () => undefined;
  disconnect = () => undefined;
}
Object.assign(globalThis, { ResizeObserver: NoSizes, IntersectionObserver: NoSizes });
Element.prototype.scrollIntoView ??= () => undefined;
HTMLElement.prototype.showPopover ??= () => undefined;
globalThis.visualViewport ??= new EventTarget() as VisualViewport;

// Files share one browser, so what a test stored must not reach the next, nor a page hidden at a
// sign-out, where nothing can have the focus.
beforeEach(() => {
  localStorage.clear();
  sessionStorage.clear();
  document.documentElement.hidden = false;
});
afterEach(() => vi.restoreAllMocks());

// Some faults are told to nobody but the console. There they go unseen, until a slow machine tells them
// after the tests have ended, which fails the run.
const complaints: unknown[] = [];
console.error = console.warn = (...complaint: unknown[]) => complaints.push(...complaint);
afterEach(() => expect.soft(complaints.splice(0)).toEqual([]));
