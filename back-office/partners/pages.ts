import { Hono } from 'hono';
import { getCookie } from 'hono/cookie';
import { html } from 'hono/html';
import { pdf } from '../pdf.ts';
import { planDocument } from './plan-documents.ts';

/** Partner sites are stubs: they show what they were sent, without giving secrets away. */
export function partnerPages(today: () => Date): Hono {
  const pages = new Hono({ strict: false });
  pages.get('/BenSBCDocs/:file', async (c) => {
    const document = await planDocument(c.req.param('file'), today());
    return document ? c.body(document, 200, { 'Content-Type': 'application/pdf' }) : c.notFound();
  });
  // The pattern lets `path` span several slashes. `pdf` gives base64 text, which must be decoded
  // before it is sent as bytes.
  pages.get('/:path{.+\\.pdf}', async (c) => {
    const document = await pdf([`This document stands for "${c.req.param('path')}".`]);
    return c.body(Buffer.from(document, 'base64'), 200, { 'Content-Type': 'application/pdf' });
  });
  pages.all('*', async (c) => {
    // Where names collide, a form field replaces a query parameter and a cookie replaces both.
    const fields = {
      ...c.req.query(),
      ...(c.req.method === 'POST' ? await c.req.parseBody() : {}),
      ...getCookie(c),
    };
    return c.html(
      html`<!doctype html>
        <html lang="en">
          <head>
            <title>Partner site</title>
            <meta name="viewport" content="width=device-width" />
          </head>
          <body
            style="font: 16px/1.5 system-ui; max-width: 40rem; margin: 2rem auto; padding: 0 1rem"
          >
            <h1>Partner site</h1>
            <p>This page stands for the partner's at <code>${c.req.path}</code>. It was sent:</p>
            <dl>
              ${Object.entries(fields).map(
                ([name, value]) =>
                  html`<dt>${name}</dt>
                    <dd>${masked(name, String(value))}</dd>`,
              )}
            </dl>
          </body>
        </html>`,
    );
  });
  return pages;
}

/** Enough of a token to compare it, too little to use it. */
function masked(name: string, value: string): string {
  // The test looks anywhere in the name, ignoring case, so "sessionToken" with "abcdef" shows as
  // "abcd…".
  return /token|guid|session|cust_id/i.test(name) ? `${value.slice(0, 4)}…` : value;
}
