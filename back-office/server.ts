// The development back office: `npx node back-office/server.ts --port 4300 --static dist/portal`.
import { randomBytes } from 'node:crypto';
import { existsSync, mkdirSync, readFileSync, writeFileSync } from 'node:fs';
import type { AddressInfo } from 'node:net';
import { join } from 'node:path';
import { parseArgs } from 'node:util';
import { createAdaptorServer, type HttpBindings } from '@hono/node-server';
import { serveStatic } from '@hono/node-server/serve-static';
import { RESPONSE_ALREADY_SENT } from '@hono/node-server/utils/response';
import { Hono } from 'hono';
import { cors } from 'hono/cors';
import { endpoints, type EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import { operations } from './areas.ts';
import { restoreSessions, storeSessions } from './development/kept-sessions.ts';
import { informed } from './development/informed.ts';
import { developmentPages } from './development/pages.ts';
import { sparse, withoutNulls } from './development/sparse.ts';
import { Stage } from './development/stage.ts';
import { partnerPages } from './partners/pages.ts';

interface BackOfficeOptions {
  /** 0 or none takes a free port. */
  port?: number;
  /** Folder of a built portal, served beside the operations. */
  staticFolder?: string;
  /** Another seed gives other sample people and figures. */
  seed?: number;
  today?: Date;
  storagePassphrase?: string;
  /** Keeps who is signed in until the next start. */
  sessionsFile?: string;
}

export async function startBackOffice(options: BackOfficeOptions = {}) {
  const server = createAdaptorServer({
    fetch: backOffice(options).fetch,
    // Else it would now and then hang up just as a journey uses a connection again.
    serverOptions: { keepAliveTimeout: 0 },
  });
  await new Promise<void>((listening, failed) => {
    server.once('error', failed);
    // Sample people or not: nobody else in the network should read or change them.
    server.listen(options.port ?? 0, 'localhost', listening);
  });
  return {
    url: `http://localhost:${(server.address() as AddressInfo).port}`,
    close: () =>
      new Promise<void>((closed) => {
        server.close(() => closed());
        if ('closeAllConnections' in server) server.closeAllConnections();
      }),
  };
}

function backOffice(options: BackOfficeOptions) {
  const stage = new Stage(options);
  const { sessionsFile } = options;
  if (sessionsFile) restoreSessions(stage.world, sessionsFile);
  const app = new Hono<{ Bindings: HttpBindings }>({ strict: false });
  app.use(async (c, next) => {
    const origin = c.req.header('Origin');
    if (origin === undefined || ofThisMachine.test(origin)) return next();
    return c.text('Other sites may not use the development back office.', 403);
  });
  app.use(cors({ origin: shellOrigins, allowHeaders: shellHeaders, maxAge: 7200 }));
  app.use(async (c, next) => {
    await next();
    c.header('X-Content-Type-Options', 'nosniff');
    if (!isPortalFile(c.req.path)) c.header('Cache-Control', 'no-store');
    else if (c.req.path.startsWith('/assets/')) c.header('Cache-Control', 'no-cache');
  });

  for (const [key, path] of Object.entries(endpoints) as [EndpointKey, string][]) {
    app.all(`/${path}`, async (c) => {
      const provoked = stage.takeProvoked(key);
      if (provoked?.kind === 'failure') return c.text(provoked.text ?? 'Failed on request.', 500);
      if (provoked?.kind === 'silent') return new Promise<never>(() => undefined);
      if (provoked?.kind === 'slow') {
        await new Promise((done) => setTimeout(done, provoked.milliseconds ?? 3000));
      }
      const operation = operations[key];
      if (!operation) {
        console.warn(`The development back office has no operation "${key}" yet.`);
        return c.text(`No operation "${key}" yet.`, 501);
      }
      const request = stage.lacks ? await withoutNulls(c.req.raw) : c.req.raw;
      const full = await operation(request, stage.world, provoked);
      if (sessionsFile) storeSessions(stage.world, sessionsFile);
      const told = stage.informs ? await informed(full, key) : full;
      const reply = stage.lacks ? await sparse(told, stage.lacks) : told;
      if (provoked?.kind !== 'lost') return reply;
      // A browser repeats what ends without any answer: this one breaks off.
      const { outgoing } = c.env;
      outgoing.write(' ', () => outgoing.destroy());
      return RESPONSE_ALREADY_SENT;
    });
  }
  app.route('/', developmentPages(stage));
  const partners = partnerPages(() => stage.world.today);
  app.route('/partner', partners);
  app.route('/webAuth/AodSSO', partners);

  const passphrase = options.storagePassphrase ?? machinePassphrase();
  app.get('/settings.js', (c) =>
    c.body(settingsScript(new URL(c.req.url).origin, passphrase), 200, {
      'Content-Type': 'text/javascript; charset=utf-8',
      'Cache-Control': 'no-store',
    }),
  );
  if (options.staticFolder) {
    const root = options.staticFolder;
    if (!existsSync(join(root, 'index.html'))) throw new Error(`${root} holds no built portal.`);
    const page = serveStatic({ root, path: 'index.html' });
    app.get('*', (c, next) => {
      if (isPortalFile(c.req.path)) return next();
      for (const [name, value] of Object.entries(pageHeaders)) c.header(name, value);
      return page(c, next);
    });
    app.get('*', serveStatic({ root }));
  }
  return app;
}

/** Any site could have a form sent here. The portal and its shells are on this machine. */
const ofThisMachine = /^[a-z]+:\/\/(localhost|127(\.\d+){3}|\[::1\])(:\d+)?$/;

/** Where the phone shells for Android and iOS show the portal. */
const shellOrigins = ['https://localhost', 'capacitor://localhost'];

/** All that they send; each real back office has to know of another one. */
const shellHeaders = ['content-type', 'o_cust_id', 'x-requested-with'];

/** An address without a file ending is a page of the portal, which draws it itself. */
function isPortalFile(path: string): boolean {
  return path !== '/index.html' && !!path.split('/').at(-1)?.includes('.');
}

/** What a deployment sends with the page, too; DEPLOYMENT.md tells which hosts it adds. */
export const pageHeaders = {
  'Strict-Transport-Security': 'max-age=31536000',
  // Who has opened the portal in a window can't lead that on to a forged sign-in.
  'Cross-Origin-Opener-Policy': 'same-origin-allow-popups',
  'Content-Security-Policy': [
    "default-src 'self'",
    // Each component brings its styles along.
    "style-src 'self' 'unsafe-inline'",
    // News and partners' offers show pictures from anywhere.
    "img-src 'self' https: data: blob:",
    // Files that the page has made are read again, to be printed or sent.
    "connect-src 'self' data: blob:",
    "object-src 'none'",
    "base-uri 'self'",
    "form-action 'self'",
    "frame-ancestors 'none'",
  ].join('; '),
};

/** What a deployment would place beside its page. */
function settingsScript(origin: string, storagePassphrase: string): string {
  const settings = {
    account: 'dev',
    storagePassphrase,
    clientSupportPhone: '800-555-0142',
    serviceCenterPhone: '(800) 555-0187',
    timeVendorDomain: 'time-vendor.example',
    svMainDomainUrl: origin,
    webAuthOrigin: `${origin}/partner`,
    cswSiteUrl: `${origin}/partner/`,
    mirandelFlexURL: `${origin}/partner/benefits`,
    corporateSiteUrl: `${origin}/partner`,
    posterFlyerUrl: `${origin}/partner/marketing/PosterAuditResource.pdf`,
    webAuthorizationFormUrl: `${origin}/partner/marketing/WebUserAuthorization.pdf`,
    webinarScheduleUrl: `${origin}/partner/webinars`,
    trainingDocumentsUrl: `${origin}/partner/marketing/`,
  };
  return `globalThis.portalSettings = ${JSON.stringify(settings)};
`;
}

/** Made once for each machine, so that no two share it and a restart keeps what browsers stored. */
function machinePassphrase(): string {
  const folder = join(import.meta.dirname, '../.local');
  const file = join(folder, 'storage-passphrase');
  mkdirSync(folder, { recursive: true });
  try {
    writeFileSync(file, randomBytes(24).toString('base64url'), { flag: 'wx', mode: 0o600 });
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'EEXIST') throw error;
  }
  return readFileSync(file, 'utf8');
}

if (import.meta.main) {
  const { values } = parseArgs({
    options: {
      port: { type: 'string', default: '4300' },
      static: { type: 'string' },
      seed: { type: 'string' },
      sessions: { type: 'string' },
    },
  });
  const { url } = await startBackOffice({
    port: Number(values.port),
    staticFolder: values.static,
    seed: values.seed === undefined ? undefined : Number(values.seed),
    sessionsFile: values.sessions,
  });
  console.log(`The development back office is at ${url}; sent codes appear at ${url}/back-office`);
}
