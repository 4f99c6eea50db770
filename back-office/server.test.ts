/*
 * Starts one back office on a free port inside the test process and drives it over HTTP, as a page
 * would. The helpers build on each other: post finds the path of an operation by its key, signIn
 * and token give a session for it, and develop and lastCode use the development pages to move the
 * clock, provoke failures and read sent codes. They read the shared variable backOffice at each
 * call, so a test can swap the server beneath them. The last tests hold the server's headers and
 * paths against the text of DEPLOYMENT.md, which serverBlock picks apart.
 */
import assert from 'node:assert/strict';
import { mkdtemp, readFile, rm, writeFile } from 'node:fs/promises';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after, before, beforeEach, test } from 'node:test';
import { endpoints, type EndpointKey } from '../src/app/core/back-office/endpoints.ts';
import { informed } from './development/informed.ts';
import { sparse } from './development/sparse.ts';
import { pageHeaders, startBackOffice } from './server.ts';

let backOffice: Awaited<ReturnType<typeof startBackOffice>>;

before(async () => {
  // With a passphrase given, the start doesn't make or read the one kept for this machine in
  // .local.
  backOffice = await startBackOffice({ storagePassphrase: 'test' });
});
// The tests lock accounts, change records and move the clock in one shared world, so each has to
// begin with a reset.
beforeEach(() => develop('reset'));
after(() => backOffice.close());

// The replies are read as the journeys' pages read them: member by member.
// eslint-disable-next-line @typescript-eslint/no-explicit-any
type Reply = any;

/**
 * Doesn't look at the status: refusals are read from the body. It rejects if the connection breaks
 * off or the reply is no JSON, on which the test of the lost reply depends.
 */
async function post(key: EndpointKey, body: object): Promise<Reply> {
  const reply = await fetch(`${backOffice.url}/${endpoints[key]}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  return reply.json();
}

async function develop(what: string, body: object = {}): Promise<void> {
  const reply = await fetch(`${backOffice.url}/development/${what}`, {
    method: 'POST',
    body: JSON.stringify(body),
  });
  // Fails at once, with the server's own words, because a clock that didn't move would only show
  // later as a puzzling result.
  assert.ok(reply.ok, await reply.text());
}

async function lastCode(): Promise<string> {
  // Takes the first message, so it has to be called after the code in question was sent and before
  // another one is.
  const [message] = (await (await fetch(`${backOffice.url}/development/messages`)).json()) as Reply;
  return message.code;
}

function signIn(userId: string, more: object = {}): Promise<Reply> {
  return post('svUserLoginService', {
    userId,
    password: 'Portal!2026',
    mblRequest: false,
    ...more,
  });
}

/**
 * Each call signs in anew. It suits only users who get a profile at once: pia.paired gets a
 * pingresponse with a passcode to enter instead.
 */
async function token(userId: string): Promise<string> {
  return (await signIn(userId)).telvaroresponse.responseProfile.sessionToken;
}

async function isActive(sessionToken: string): Promise<boolean> {
  const reply = await post('getSessionTokenExtended', { JSONIN: { sessionToken } });
  return reply.JSONOUT.responseProfile.activeSession;
}

test('a session ends when it was left idle, not while it is used', async () => {
  const sessionToken = await token('clara.client');
  // The steps add up: the second check comes 40 minutes after the sign-in and still finds the
  // session active, so the first check counted as use. Only the 31 minutes without any request end
  // it.
  for (const [minutes, expected] of [
    [20, true],
    [20, true],
    [31, false],
  ] as const) {
    await develop('clock', { minutes });
    assert.equal(await isActive(sessionToken), expected, `after ${minutes} minutes`);
  }
});

test('a restart signs nobody out, and nobody in again', async () => {
  const folder = await mkdtemp(join(tmpdir(), 'sessions-'));
  const options = { storagePassphrase: 'test', sessionsFile: join(folder, 'sessions.json') };
  // Helpers and the closing hook use the shared variable, so the usual server is kept aside and
  // put back at the end.
  const usual = backOffice;
  backOffice = await startBackOffice(options);
  // Two sessions of one user show that signing off ends just the session named, not all that the
  // user has.
  const [staying, left] = [await token('clara.client'), await token('clara.client')];
  await post('logoffSession', { JSONIN: { sessionToken: left, source: 'test' } });
  // Sessions are stored after each operation, not on closing, so the file already knows of the
  // sign-off here.
  await backOffice.close();

  backOffice = await startBackOffice(options);
  assert.deepEqual([await isActive(staying), await isActive(left)], [true, false]);
  await backOffice.close();
  backOffice = usual;
  await rm(folder, { recursive: true });
});

test('five wrong passwords lock an account until a new password is sent', async () => {
  const userId = 'clara.client';
  // One after the other, so that each attempt is counted before the next is made.
  for (let attempt = 0; attempt < 5; attempt++) await signIn(userId, { password: 'wrong' });
  // This is the right password: the refusal comes from the lock, not from a mismatch.
  assert.match((await signIn(userId)).telvaroresponse.errorMessage, /locked/);
  await post('forgotPasswordNoSession', {
    JSONIN: { userId, emailAddress: 'clara.client@example.com' },
  });
  // The sent code serves as a temporary password. It lifts the lock, but the profile then asks for
  // a new password.
  const { responseProfile } = (await signIn(userId, { password: await lastCode() }))
    .telvaroresponse;
  assert.deepEqual(
    [responseProfile.resetPassword, responseProfile.expiredTempPassword],
    [true, false],
  );
});

test('a passcode serves once, and neither late nor after three wrong tries', async () => {
  const sent = async () => (await signIn('pia.paired')).pingresponse.sessionId as string;
  // Gives undefined for a passcode that was accepted, else the error.
  const check = async (sessionId: string, otp: string) =>
    (await post('svUserMfaAuthenticateOTP', { userId: 'pia.paired', sessionId, otp })).pingerrorMsg;

  const once = await sent();
  const code = await lastCode();
  assert.equal(await check(once, code), undefined);
  assert.equal(await check(once, code), 'Session not valid');

  const late = await sent();
  // The code itself is right, so only the six minutes can be the reason for the refusal.
  await develop('clock', { minutes: 6 });
  assert.equal(await check(late, await lastCode()), 'Session not valid');

  const guessed = await sent();
  for (let attempt = 0; attempt < 3; attempt++) await check(guessed, 'x');
  // Even the right code is refused after three wrong ones, with an error that differs from that of
  // a late or used code.
  assert.equal(await check(guessed, await lastCode()), 'exceed.pass.retry');
});

test('nobody enters the account or the client of someone else', async () => {
  const sessionToken = await token('paula.portals');
  // Without a clientId the member is left out of the JSON altogether, as undefined values are.
  const toggle = async (userId: string, clientId?: string) =>
    (
      await post('callWebAuthPortalToggle', {
        userId,
        sessionToken,
        userType: 'C',
        requestType: 'TOGGLE',
        clientId,
      })
    ).telvaroresponse.errorMessage;
  assert.equal(await toggle('paula.works'), undefined);
  assert.match(await toggle('emma.employee'), /no access/);
  // The account is the one just allowed; only the client makes the difference.
  assert.match(await toggle('paula.works', '1004'), /no access/);
});

test('a write needs the record as it stands, and employees of the own clients only', async () => {
  const sessionToken = await token('clara.client');
  const named = (more: object) => ({
    JSONIN: { sessionToken, clientId: '1001', employeeId: 'E10007', ...more },
  });
  const [contact] = (await post('clientEmployeeDetail', named({}))).JSONOUT.responseBody
    .employeeEmergencyContact;
  // Each save builds on the contact as first read. Saving "Ada" changes the record, so "Eve" comes
  // from an outdated reading and is refused.
  const save = async (name: string) =>
    (
      await post(
        'clientEmployeeDetailUpdate',
        named({ employeeEmergencyContact: [{ ...contact, name }] }),
      )
    ).JSONOUT.responseBody;
  assert.ok((await save('Ada')).recordUpdateStatus);
  assert.match((await save('Eve')).errorMessage[0], /changed by someone else/);

  // The later members win, so this names an employee of another client, who can't even be read.
  const elsewhere = named({ clientId: '1004', employeeId: 'E40007' });
  assert.ok((await post('clientEmployeeDetail', elsewhere)).JSONOUT.responseBody.errorMessage);
});

test('a write can be stored although its reply gets lost', async () => {
  const named = {
    sessionToken: await token('clara.client'),
    clientId: '1001',
    employeeId: 'E10007',
  };
  const contact = async () =>
    (await post('clientEmployeeDetail', { JSONIN: named })).JSONOUT.responseBody
      .employeeEmergencyContact[0];
  // Applies to the update alone, so the reading that follows in between doesn't use it up. The
  // server carries out the operation in full and only then breaks off the reply.
  await develop('next', { key: 'clientEmployeeDetailUpdate', kind: 'lost' });
  const changed = { ...(await contact()), name: 'Ada' };
  await assert.rejects(
    post('clientEmployeeDetailUpdate', {
      JSONIN: { ...named, employeeEmergencyContact: [changed] },
    }),
  );
  assert.equal((await contact()).name, 'Ada');
});

test('documents can be asked for twice at once, by those who may see them', async () => {
  const list = async (userId: string, clientId: string, employeeId: string) => {
    // Each call signs in for itself, so the two lists asked for at once belong to two sessions of
    // the same user.
    const body = new URLSearchParams({ sessionToken: await token(userId), clientId, employeeId });
    const url = `${backOffice.url}/${endpoints.clientSOAPEmployeeDocs}`;
    return (await fetch(url, { method: 'POST', body })).text();
  };
  const own = () => list('clara.client', '1001', 'E10007');
  const [first, second] = await Promise.all([own(), own()]);
  assert.match(first, /Offer Letter/);
  assert.equal(first, second);
  // Both refusals read as if the employee didn't exist, whether the client is a foreign one or the
  // user is an employee asking about somebody else.
  assert.match(await list('clara.client', '1004', 'E40007'), /could not find this employee/);
  assert.match(await list('emma.employee', '1001', 'E10007'), /could not find this employee/);
});

test('an employee changes neither documents of the company nor their own job', async () => {
  const named = {
    sessionToken: await token('emma.employee'),
    clientId: '1001',
    employeeId: (await signIn('emma.employee')).telvaroresponse.responseProfile.employeeId,
  };
  const upload = `${backOffice.url}/${endpoints.clientSOAPClientEmpDocumentUpload}`;
  const form = new FormData();
  form.set('file', new File(['x'], 'Rules.txt'));
  const { sessionToken, clientId } = named;
  // The upload takes its members from the address and the file from a form, which post can't send.
  const query = new URLSearchParams({ sessionToken, clientId, categoryId: '100' });
  const filed = await fetch(`${upload}?${query}`, { method: 'POST', body: form });
  assert.match(await filed.text(), /documents of their own/);
  const dataIn = { sessionToken, clientId, formId: '1', updateType: 'docNameChange' };
  const { d } = await post('clientSOAPClientSetupDocDetailsEdit', { dataIn });
  assert.match(d.errors[0], /Only client users/);
  const { JSONOUT } = await post('clientEmployeeEmploymentUpdate', { JSONIN: named });
  assert.match(JSONOUT.responseBody.errorMessage[0], /Only client users/);
});

test('a change of pay is stored and shows in its history, though a change of work is refused', async () => {
  const named = {
    sessionToken: await token('clara.client'),
    clientId: '1001',
    employeeId: 'E10007',
  };
  const read = async () =>
    (await post('clientEmployeeGetPayRateChange', { JSONIN: named })).JSONOUT.responseBody;
  const [record] = (await read()).compensationDetailsSection;
  // Sends the record as first read, with the current values repeated as new ones, so that a call
  // changes just the pay and what more names. The record is never read again between saves.
  const save = async (more: object) =>
    (
      await post('clientEmployeeSetPayRateChange', {
        JSONIN: {
          ...named,
          ...record,
          newPayRate: '52000',
          newPayPerCode: 'Y',
          newStandardHours: record.currentStandardHours,
          newDefaultTimeSheetHours: record.currentDefaultTimeSheetHours,
          newPayMethodCode: record.currentPayMethodCode,
          newNextPayReview: record.currentNextPayReview,
          newLastPerformanceReview: record.currentLastPerformanceReview,
          newNextPerformanceReview: record.currentNextPerformanceReview,
          newSupervisorId: record.currentSupervisorId,
          newJobCode: record.currentJobCode,
          jobChangeStartDate: record.currentJobStartDate,
          payRateEffectiveDate: '',
          payRateChangeReasonCode: 'MERIT',
          ...more,
        },
      })
    ).JSONOUT.responseBody;
  assert.ok((await save({ newPayRate: '' })).errorMessage);
  // One request, two outcomes: the supervisor is refused while the pay is stored, so the reply has
  // both an error and a status. A caller must not take an error to mean that nothing was saved.
  const half = await save({ newSupervisorId: named.employeeId });
  assert.match(half.errorMessage[0], /own supervisor/);
  assert.match(half.recordUpdateStatus[0], /pay rate change has been saved/);
  // The half that was stored has changed the record, so the first reading is outdated now.
  assert.match((await save({})).errorMessage[0], /changed by someone else/);
  const { compensationDetailsSection, employeePayHistory } = await read();
  // 52,000 divided by 2,080, which is 52 weeks of 40 hours, gives 25.00.
  assert.equal(compensationDetailsSection[0].currentPayRatePer, '25.00');
  assert.equal(compensationDetailsSection[0].currentSupervisorId, record.currentSupervisorId);
  assert.equal(employeePayHistory[0].rateOfPayBefore, record.currentPayRatePer);
});

test('a client user with a passcode device changes deposits only after a passcode', async () => {
  const { telvaroresponse } = await signIn('tess.trusted');
  const { sessionToken } = telvaroresponse.responseProfile;
  const named = { sessionToken, clientId: '1004', employeeId: 'E40031' };
  const record = async () =>
    (await post('clientEmployeeGetDeposit', { JSONIN: named })).JSONOUT.responseBody
      .employeeDirectDeposit[0];
  // Reads the checksum anew each time, so that no refusal can come from an outdated record.
  const add = async (depositAmount: string | null) =>
    (
      await post('clientEmployeeSetDeposit', {
        JSONIN: {
          ...named,
          recordChecksum: (await record()).recordChecksum,
          depositLineItems: [
            {
              lineItemIndex: '',
              transitNumber: '122100024',
              accountNumber: '1',
              bankAccountTypeCode: 'C',
              depositMethodCode: 'F',
              depositAmount,
            },
          ],
        },
      })
    ).JSONOUT.responseBody;
  assert.ok((await add('10')).errorMessage);

  const { sessionId } = (await post('getUserMFAOTP', { sessionToken })).results;
  const otp = await lastCode();
  // Names the session and the purpose, unlike the passcode check at sign-in, since the user is
  // already signed in.
  await post('svUserMfaAuthenticateOTP', { sessionId, otp, sessionToken, reqType: 'C_DD_VERIFY' });
  const before = (await record()).depositLineItems.length;
  // The complaint is about the amount now, so the passcode was accepted. It also outlasts this
  // refused try: the next save needs no other one.
  assert.match((await add(null)).errorMessage[0], /enter the amount/);
  assert.ok((await add('10')).recordUpdateStatus);
  // Exactly one more: neither the try without a passcode nor the one without an amount left a line
  // behind.
  assert.equal((await record()).depositLineItems.length, before + 1);
});

test('on a sparse day users still sign in, and records keep what tells them apart', async () => {
  await develop('day', { lacks: 'members' });
  const sessionToken = await token('clara.client');
  const { JSONOUT } = await post('clientSetupGetDivision', { JSONIN: { sessionToken } });
  const [first, second] = JSONOUT.responseBody.companyDivisions;
  // Gaps differ from row to row: the first loses its description while the second keeps it, but
  // code and checksum stay, as a later write needs them.
  assert.ok(first.divisionCode && first.recordChecksum && second.divisionDescription);
  assert.equal(first.divisionDescription, null);
});

test('a sparse reply has gaps, and texts for amounts, also inside a text and in XML', async () => {
  const rows = [{}, { order: 1, payRate: '1250', note: 'x' }, { balance: 50 }];
  const inside = JSON.stringify({ Table: rows });
  const xml = new Response(`<string>${JSON.stringify({ rwsResponse: inside })}</string>`, {
    headers: { 'Content-Type': 'text/xml' },
  });
  // In the second row order is dropped, note becomes null and '1250' becomes '1,250.0000'; in the
  // third 50 becomes '50.00'. The empty row stays as it is.
  const wrapped = JSON.stringify({
    Table: [{}, { payRate: '1,250.0000', note: null }, { balance: '50.00' }],
  });
  assert.equal(
    await (await sparse(xml)).text(),
    `<string>${JSON.stringify({ rwsResponse: wrapped })}</string>`,
  );
});

test('readings can bring an information beside their data; changes, refusals and empty lists do not', async () => {
  const told = async (key: EndpointKey, responseBody: object) => {
    const reply: Reply = await (
      await informed(Response.json({ JSONOUT: { responseBody } }), key)
    ).json();
    return !!reply.JSONOUT.responseBody.responseInfo;
  };
  const held = { rows: [{ code: 'A' }] };
  assert.deepEqual(
    [
      await told('clientSetupGetDivision', held),
      await told('clientSetupGetDivision', { rows: [] }),
      await told('clientSetupGetDivision', { errorMessage: ['No right'] }),
      await told('clientPayrollSetOffCycleBatch', held),
      await told('clientPayrollGetManualCheck', held),
    ],
    [true, false, false, false, false],
  );
});

test('answers only pages of this machine', async () => {
  for (const [origin, status] of [
    ['https://localhost', 204],
    ['capacitor://localhost', 204],
    ['http://127.0.0.1:4200', 204],
    ['https://localhost.example', 403],
    ['null', 403],
  ] as const) {
    const headers = { Origin: origin };
    const reply = await fetch(`${backOffice.url}/development/reset`, { method: 'POST', headers });
    assert.equal(reply.status, status, origin);
  }
});

test('sends the page with its headers, by whatever address', async () => {
  const staticFolder = await mkdtemp(join(tmpdir(), 'portal-'));
  // The start throws if the folder has no index.html.
  await writeFile(join(staticFolder, 'index.html'), '<title>Portal</title>');
  const { url, close } = await startBackOffice({ staticFolder, storagePassphrase: 'test' });
  // The last path has no file. As it has no ending either, it counts as a page and gets index.html
  // with the same headers.
  for (const path of ['/', '/index.html', '/client/payroll']) {
    const { headers } = await fetch(`${url}${path}`);
    assert.match(headers.get('Content-Security-Policy') ?? '', /default-src 'self'/, path);
  }
  await close();
  await rm(staticFolder, { recursive: true });
});

test('phone shells may send three headers of their own, as the web server of DEPLOYMENT.md says, too', async () => {
  const preflight = await fetch(`${backOffice.url}/${endpoints.clientSetupGetDivision}`, {
    method: 'OPTIONS',
    headers: { Origin: 'https://localhost', 'Access-Control-Request-Headers': 'x-other' },
  });
  const allowed = preflight.headers.get('Access-Control-Allow-Headers')?.split(',');
  // The list is fixed: the x-other asked for is not echoed.
  assert.deepEqual(allowed, ['content-type', 'o_cust_id', 'x-requested-with']);
  const { replies } = await serverBlock();
  assert.deepEqual(replies['Access-Control-Allow-Headers']?.split(', '), allowed);
});

test('the web server of DEPLOYMENT.md passes all operations on', async () => {
  const { paths } = await serverBlock();
  // The keys of endpoints have no leading slash, but the web server matches its locations against
  // the whole path.
  for (const path of Object.values(endpoints)) assert.match(`/${path}`, paths);
});

test('the web server of DEPLOYMENT.md sends the page with the same headers, and names the hosts of settings', async () => {
  const { page } = await serverBlock();
  // Takes out the example hosts that a deployment adds, each with the space before it, so that the
  // rest must equal the policy here word for word.
  const policy = page['Content-Security-Policy'].replace(/ https:\S+\.example\.com/g, '');
  assert.deepEqual(
    { ...page, 'Content-Security-Policy': policy },
    { ...pageHeaders, 'X-Content-Type-Options': 'nosniff', 'Cache-Control': '$kept' },
  );
});

/** The headers for the portal's own files and for replies, and the paths that the back office answers. */
async function serverBlock() {
  const text = await readFile(join(import.meta.dirname, '../DEPLOYMENT.md'), 'utf8');
  // Tells the blocks apart by their exact indent: four spaces for the page, eight for replies.
  // Quotes and a closing "always" are not part of the value, and a repeated name keeps its last
  // one.
  const headers = (indent: string) =>
    Object.fromEntries(
      [...text.matchAll(new RegExp(`^${indent}add_header (\\S+) "?(.*?)"?( always)?;$`, 'gm'))].map(
        ([, name, value]) => [name, value],
      ),
    );
  // Without such a location the pattern becomes '$.', which matches nothing, so the test of the
  // paths fails instead of passing on an empty pattern.
  const paths = new RegExp(/location ~ (\S+) \{\n +proxy_pass/.exec(text)?.[1] ?? '$.');
  return { page: headers(' {4}'), replies: headers(' {8}'), paths };
}
