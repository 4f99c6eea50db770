import { Hono } from 'hono';
import { html } from 'hono/html';
import { endpoints, type EndpointKey } from '../../src/app/core/back-office/endpoints.ts';
import type { Provoked } from '../operation.ts';
import type { World } from '../world.ts';
import type { Provocations } from './provoke.ts';

const kinds = ['refusal', 'information', 'ended', 'slow', 'failure'];

/** Pages and calls for developers and tests; the portal itself never comes here. */
export function developmentPages(world: World, provocations: Provocations): Hono {
  const pages = new Hono();

  pages.get('/messages', (c) =>
    c.req.header('accept')?.includes('text/html')
      ? c.html(
          html`<!doctype html>
            <title>Sent messages</title>
            <meta name="viewport" content="width=device-width" />
            <style>
              body {
                font: 16px/1.5 system-ui;
                max-width: 50rem;
                margin: 2rem auto;
                padding: 0 1rem;
              }
              li {
                margin-bottom: 1rem;
              }
            </style>
            <h1>Sent messages</h1>
            <p>Codes and e-mails that would have gone out, newest first.</p>
            <ul>
              ${world.messages.map(
                ({ at, to, subject, text }) =>
                  html`<li>
                    <small>${at}, to ${to}</small><br /><strong>${subject}</strong><br />${text}
                  </li>`,
              )}
            </ul>`,
        )
      : c.json(world.messages),
  );

  pages.post('/next', async (c) => {
    const { key, ...provoked } = await c.req.json<Provoked & { key: EndpointKey }>();
    if (!(key in endpoints) || !kinds.includes(provoked.kind)) {
      return c.text(
        `Send a key of the endpoint table and one of these kinds: ${kinds.join(', ')}.`,
        400,
      );
    }
    provocations.add(key, provoked);
    return c.body(null, 204);
  });

  return pages;
}
