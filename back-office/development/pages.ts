import { Hono } from 'hono';
import { html } from 'hono/html';
import { endpoints, type EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import type { Provoked } from '../operation.ts';
import { sampleRegistrants, sampleUsers } from '../sign-in/sample-users.ts';
import type { Stage } from './stage.ts';

const kinds: Record<Provoked['kind'], string> = {
  refusal: 'refuses, with the text',
  information: 'answers with the text as information',
  ended: 'says that the session has ended',
  slow: 'works, but takes its time',
  failure: 'fails as an HTTP call',
  reply: 'answers with the given reply',
};

/** For developers and tests; the portal itself never comes here. */
export function developmentPages(stage: Stage): Hono {
  const pages = new Hono({ strict: false });

  /** `{ key, kind, text?, milliseconds?, reply? }`: what the next call of an operation does. */
  pages.post('/next', async (c) => {
    const { key, ...provoked } = await c.req.json<Provoked & { key: EndpointKey }>();
    if (!(key in endpoints) || !(provoked.kind in kinds)) {
      return c.text(
        `Name a key of the endpoint table and a kind: ${Object.keys(kinds).join(', ')}.`,
        400,
      );
    }
    stage.provoke(key, provoked);
    return c.body(null, 204);
  });

  /** `{ minutes }`: moves the clock on, so that passcodes and idle sessions run out. */
  pages.post('/clock', async (c) => {
    stage.world.moveClock((await c.req.json<{ minutes: number }>()).minutes);
    return c.body(null, 204);
  });

  /** Back to the sample company as it was at the start. */
  pages.post('/reset', (c) => {
    stage.reset();
    return c.body(null, 204);
  });

  pages.get('/messages', (c) => {
    const { messages } = stage.world;
    if (!c.req.header('accept')?.includes('text/html')) return c.json(messages);
    return c.html(
      page(
        'Sent messages',
        html`<meta http-equiv="refresh" content="3" />
          <p>Codes and e-mails that would have gone out, newest first.</p>
          ${messages.length ? '' : 'None yet.'}
          <ul>
            ${messages.map(
              ({ at, to, text }) =>
                html`<li>
                  ${text}<br /><small>${to}, ${new Date(at).toLocaleTimeString()}</small>
                </li>`,
            )}
          </ul>`,
      ),
    );
  });

  pages.get('/', (c) =>
    c.html(
      page(
        'Development back office',
        html`<p><a href="/development/messages">Sent messages</a></p>
          <h2>Sample users</h2>
          <p>All with the password <code>${sampleUsers[0].password}</code></p>
          <ul>
            ${sampleUsers.map((user) => html`<li><code>${user.user}</code> ${user.for}</li>`)}
          </ul>
          <h2>Not registered yet</h2>
          <ul>
            ${sampleRegistrants.map(
              ({ firstName, birthDate, last4Ssn }) =>
                html`<li>
                  ${firstName}, born ${birthDate}, Social Security number ending ${last4Ssn}
                </li>`,
            )}
          </ul>
          <h2>Try a fault</h2>
          <p>The next call of this operation</p>
          <form id="next">
            <input name="key" list="keys" placeholder="Operation" aria-label="Operation" required />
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
          <script>
            const form = document.getElementById('next');
            form.onsubmit = async (event) => {
              event.preventDefault();
              const { text, ...rest } = Object.fromEntries(new FormData(form));
              const body = JSON.stringify({ ...rest, ...(text && { text }) });
              const reply = await fetch('/development/next', { method: 'POST', body });
              form.querySelector('output').value = reply.ok ? 'Ready.' : await reply.text();
            };
          </script>`,
      ),
    ),
  );

  return pages;
}

function page(title: string, content: ReturnType<typeof html>) {
  return html`<!doctype html>
    <html lang="en">
      <head>
        <title>${title}</title>
        <meta name="viewport" content="width=device-width" />
        <style>
          body {
            font: 16px/1.5 system-ui;
            max-width: 48rem;
            margin: 2rem auto;
            padding: 0 1rem;
          }
          li {
            margin-bottom: 0.5rem;
          }
        </style>
      </head>
      <body>
        <h1>${title}</h1>
        ${content}
      </body>
    </html>`;
}
