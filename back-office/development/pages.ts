/*
 * Lets tests and developers steer the running back office from outside, over HTTP or from a page
 * with forms. The handlers keep nothing themselves: they read and change the Stage they are given,
 * which holds the sample world, the prepared faults and the settings of the day. A reset puts
 * another world into the stage, so each handler has to go through stage.world at the time of the
 * request and must not hold on to a world. A browser that opens the address of the messages is
 * passed on with next(), so whatever shows that page has to be registered after these routes.
 */
import { Hono } from 'hono';
import { html } from 'hono/html';
import { endpoints, type EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import type { Provoked } from '../operation.ts';
import { sampleRegistrants, sampleUsers } from '../sign-in/sample-users.ts';
import { importLayouts } from '../timesheet-import/layouts.ts';
import { sampleFile } from '../timesheet-import/sample-files.ts';
import type { Sparseness } from './sparse.ts';
import type { Stage } from './stage.ts';

/**
 * The keys serve as the list of permitted kinds when a fault is prepared, and the texts as the
 * choices on the page. The Record type makes the compiler ask for a text as soon as Provoked gets
 * another kind.
 */
const kinds: Record<Provoked['kind'], string> = {
  refusal: 'refuses, with the text',
  information: 'answers with the text as information',
  ended: 'says that the session has ended',
  slow: 'works, but takes its time',
  failure: 'fails as an HTTP call',
  lost: 'works, but its reply gets lost',
  silent: 'never answers',
  reply: 'answers with the given reply',
};

/** Calls for tests and developers, and a page that makes the common ones: `/back-office`. */
export function developmentPages(stage: Stage): Hono {
  // Not strict, so that an address with a slash at its end, such as /back-office/, finds its page
  // too.
  const pages = new Hono({ strict: false });

  /** What would have been sent, newest first. The portal has a page of its own at this address. */
  pages.get('/development/messages', (c, next) =>
    c.req.header('accept')?.includes('text/html')
      ? next()
      : Promise.resolve(c.json(stage.world.messages)),
  );

  /** `{ key, kind, text?, milliseconds?, reply? }`: what the next call of an operation does. */
  pages.post('/development/next', async (c) => {
    // The body is parsed whatever its content type, which the page relies on: its fetch sends a
    // plain string without naming JSON. What remains beside the key is handed on as it came.
    const { key, ...provoked } = await c.req.json<Provoked & { key: EndpointKey }>();
    // Checked before anything is stored, since a misspelt key would wait for a call that does not
    // come. The reply lists the kinds, and the page shows that text beside its button.
    if (!(key in endpoints) || !(provoked.kind in kinds)) {
      return c.text(`Name an endpoint key and a kind: ${Object.keys(kinds).join(', ')}.`, 400);
    }
    // Joins a queue for this key instead of replacing what waits there. Two faults prepared for
    // one operation meet its next two calls in that order, and the third call works as usual.
    stage.provoke(key, provoked);
    return c.body(null, 204);
  });

  /**
   * `{ lacks, informs }`: what replies lack until the next reset, "members", "lists" or nothing, and whether
   * readings bring an information beside their data.
   */
  pages.post('/development/day', async (c) => {
    // Both settings are replaced together. A body with lacks alone also switches the information
    // off, which is why the page sends both whenever one of them changes.
    const { lacks, informs } = await c.req.json<{ lacks?: Sparseness | ''; informs?: boolean }>();
    // The choice "nothing" arrives as an empty text and becomes undefined, which is how the stage
    // says that replies are complete.
    stage.lacks = lacks || undefined;
    stage.informs = !!informs;
    return c.body(null, 204);
  });

  /** `{ minutes }`: moves the clock on, so that passcodes and idle sessions run out. */
  pages.post('/development/clock', async (c) => {
    // The minutes are an amount to move by, not a time to set: 20 sent twice asks for two moves of
    // 20.
    stage.world.moveClock((await c.req.json<{ minutes: number }>()).minutes);
    return c.body(null, 204);
  });

  /** Back to the sample company as it was at the start. */
  pages.post('/development/reset', (c) => {
    // Goes further than the data: prepared faults are dropped, replies are complete again and
    // readings bring no information. Tests that need any of these have to ask for them after the
    // reset.
    stage.reset();
    return c.body(null, 204);
  });

  /** Hours for the payrolls that are open, as a file for one of the client's import layouts. */
  pages.get('/development/timesheet/:clientId/:layout', async (c) => {
    const client = stage.world.client(c.req.param('clientId'));
    // Looked up among the layouts of this client, so a code that the client does not have ends as
    // not found.
    const layout = importLayouts(stage.world, client).find(
      ({ code }) => code === c.req.param('layout'),
    );
    if (!layout) return c.notFound();
    // Only the exact text "yes" asks for exceptions; any other value, or none, gives the ordinary
    // file.
    const file = sampleFile(stage.world, client, layout, c.req.query('exceptions') === 'yes');
    // Sent as an attachment, so that a browser saves the file under its own name instead of
    // showing it.
    return c.body(await file.text(), 200, {
      'Content-Type': 'text/plain; charset=utf-8',
      'Content-Disposition': `attachment; filename="${file.name}"`,
    });
  });

  // Rendered for each request, so the clients, their layouts and the chosen settings are those of
  // the stage at that moment; a reset from elsewhere shows after a reload. The kind "reply" is
  // left out of the choices because the form has no field for one. Messages are fetched every two
  // seconds, and the list is redrawn only when the texts differ from those shown, since it is a
  // live region and a screen reader could otherwise repeat them.
  pages.get('/back-office', (c) =>
    c.html(
      html`<!doctype html>
        <html lang="en">
          <head>
            <title>Development back office</title>
            <meta name="viewport" content="width=device-width" />
            <style>
              body {
                font: 16px/1.5 system-ui;
                max-width: 48rem;
                margin: 2rem auto;
                padding: 0 1rem;
              }
              form {
                display: grid;
                gap: 0.5rem;
                max-width: 24rem;
              }
              input,
              select,
              button {
                font: inherit;
              }
            </style>
          </head>
          <body>
            <h1>Development back office</h1>
            <p>
              Stored, but not paid: Scheduled Payments, Cost Allocation Defaults, and the basis,
              limit and maximum of a deduction.
            </p>
            <h2>Sent messages</h2>
            <ul id="messages" aria-live="polite"></ul>
            <h2>Sample users</h2>
            <p>All with the password <code>${sampleUsers[0].password}</code></p>
            <ul>
              ${sampleUsers.map((user) => html`<li><code>${user.user}</code> ${user.for}</li>`)}
            </ul>
            <h2>Employees who can register</h2>
            <ul>
              ${sampleRegistrants.map(
                ({ firstName, birthDate, last4Ssn }) =>
                  html`<li>
                    ${firstName}, born ${birthDate}, Social Security number ending ${last4Ssn}
                  </li>`,
              )}
            </ul>
            <h2>Timesheet files to import</h2>
            <ul>
              ${stage.world.clients
                .filter(({ inOnboarding }) => !inOnboarding)
                .map(
                  (client) =>
                    html`<li>
                      ${client.dbaName}:
                      ${importLayouts(stage.world, client).map(({ code }) => {
                        const address = `/development/timesheet/${client.clientId}/${code}`;
                        return html`<a href="${address}">${code}</a> (<a
                            href="${address}?exceptions=yes"
                            >with exceptions</a
                          >) `;
                      })}
                    </li>`,
                )}
            </ul>
            <h2>Try a fault</h2>
            <form id="next">
              <label for="key">The next call of</label>
              <input name="key" id="key" list="keys" required />
              <datalist id="keys">
                ${Object.keys(endpoints).map((key) => html`<option value="${key}"></option>`)}
              </datalist>
              <select name="kind" aria-label="What it does">
                ${Object.entries(kinds)
                  .filter(([kind]) => kind !== 'reply')
                  .map(([kind, text]) => html`<option value="${kind}">${text}</option>`)}
              </select>
              <input name="text" placeholder="Text" aria-label="Text" />
              <button>Prepare</button> <output></output>
            </form>
            <form id="day">
              <label>
                A sparse day: all replies lack
                <select name="lacks">
                  <option value="">nothing</option>
                  <option ${stage.lacks === 'members' ? 'selected' : ''}>members</option>
                  <option ${stage.lacks === 'lists' ? 'selected' : ''}>lists</option>
                </select>
              </label>
              <label>
                <input type="checkbox" name="informs" ${stage.informs ? 'checked' : ''} />
                Data come with an information
              </label>
            </form>
            <script>
              const form = document.getElementById('next');
              form.onsubmit = async (event) => {
                event.preventDefault();
                const { text, ...rest } = Object.fromEntries(new FormData(form));
                const body = JSON.stringify({ ...rest, ...(text && { text }) });
                const reply = await fetch('/development/next', { method: 'POST', body });
                form.querySelector('output').value = reply.ok ? 'Ready.' : await reply.text();
              };

              const day = document.getElementById('day');
              day.onchange = () => {
                const { lacks, informs } = day.elements;
                const body = JSON.stringify({ lacks: lacks.value, informs: informs.checked });
                return fetch('/development/day', { method: 'POST', body });
              };

              const list = document.getElementById('messages');
              async function showMessages() {
                const messages = await (await fetch('/development/messages')).json();
                const texts = messages.map(({ to, text }) => text + ' (to ' + to + ')');
                if (!texts.length) texts.push('None yet.');
                if (texts.join() !== list.dataset.shown) {
                  list.dataset.shown = texts.join();
                  list.replaceChildren(
                    ...texts.map((text) =>
                      Object.assign(document.createElement('li'), { textContent: text }),
                    ),
                  );
                }
              }
              showMessages();
              setInterval(showMessages, 2000);
            </script>
          </body>
        </html>`,
    ),
  );

  return pages;
}
