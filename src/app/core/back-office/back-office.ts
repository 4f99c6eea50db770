import { HttpClient, HttpParams, HttpResponse } from '@angular/common/http';
import { inject, Service, untracked } from '@angular/core';
import { map, Observable, timeout } from 'rxjs';
import { ownFields } from '../session/session-fields';
import { SessionRecord } from '../session/session-record';
import { endpointUrl } from '../settings';
import { callsWithoutSession, coveringCalls, type EndpointKey, type FormKey } from './endpoints';
import type { Sparse } from './filled';
import { readFormReply } from './form-reply';

type Fields = Record<string, string | number | boolean | null | undefined>;

/** Reply of an envelope call; `T` is what the call adds to the body. */
export interface Envelope<T = unknown> {
  JSONOUT: {
    responseProfile?: { activeSession?: boolean | '' | null };
    responseBody: ReplyMessages & T;
  };
}

export interface ReplyMessages {
  errorMessage?: string[];
  recordUpdateStatus?: string[];
  responseInfo?: string;
}

/** The `recordChecksum` of a record that isn't stored yet; any other goes back as it was read. */
export const newRecord = '0';

/** Reply of a data-in call. */
export interface DataInReply<T = unknown> {
  d: { content?: T[]; errors?: string[]; successMsg?: string };
}

/**
 * The one road to the back office: a method for each request shape. It adds the session's token where a
 * call names none. It neither retries nor handles errors; an area service names the endpoint and the
 * fields, and the screen reads the reply.
 *
 *     getDivisionsData(clientId: string) {
 *       return this.backOffice.envelope<Divisions>('clientSetupGetDivision', { clientId });
 *     }
 */
@Service()
export class BackOffice {
  private readonly http = inject(HttpClient);
  private readonly sessionRecord = inject(SessionRecord);

  /** Posts `JSONIN`; answered by `JSONOUT`. */
  envelope<T>(
    key: EndpointKey,
    JSONIN: object = {},
    options?: { keepalive: boolean },
  ): Observable<Envelope<T>> {
    return this.http.post<Envelope<T>>(endpointUrl(key), this.jsonBody(key, { JSONIN }), options);
  }

  /** Posts `dataIn`; answered by `d`. */
  dataIn<T>(key: EndpointKey, dataIn: object): Observable<DataInReply<T>> {
    return this.http.post<DataInReply<T>>(endpointUrl(key), this.jsonBody(key, { dataIn }));
  }

  /** Posts a JSON object as it is. */
  plain<T>(key: EndpointKey, body: object): Observable<Sparse<T>> {
    const reply = this.http.post<Sparse<T>>(endpointUrl(key), this.jsonBody(key, body));
    return coveringCalls.has(key) ? reply.pipe(timeout(30_000)) : reply;
  }

  /** Posts a JSON object as it is; answered by text. */
  plainText(key: EndpointKey, body: object): Observable<string> {
    return this.http.post(endpointUrl(key), this.jsonBody(key, body), { responseType: 'text' });
  }

  /** Posts a JSON object as it is; answered by a file. */
  plainFile(key: EndpointKey, body: object): Observable<Blob> {
    return this.http.post(endpointUrl(key), this.jsonBody(key, body), { responseType: 'blob' });
  }

  /** Posts URL-encoded fields; the JSON text inside the XML reply comes back parsed. */
  form<T>(key: FormKey, fields: Fields = {}): Observable<Sparse<T>> {
    return this.formText(key, fields).pipe(map((text) => readFormReply<Sparse<T>>(text)));
  }

  /** The same, with the reply's text untouched, for the few callers that read it themselves. */
  formText(key: FormKey, fields: Fields): Observable<string> {
    return this.http.post(endpointUrl(key), this.formBody(key, fields), {
      headers: formHeaders,
      responseType: 'text',
    });
  }

  /** Posts URL-encoded fields; answered by a file. */
  formFile(key: FormKey, fields: Fields): Observable<HttpResponse<Blob>> {
    return this.http.post(endpointUrl(key), this.formBody(key, fields), {
      headers: formHeaders,
      responseType: 'blob',
      observe: 'response',
    });
  }

  /** Posts a file; the fields stand in the address. Answered by text. */
  upload(key: EndpointKey, fields: Fields, file: File): Observable<string> {
    const body = new FormData();
    body.append('files[]', file, file.name);
    return this.http.post(endpointUrl(key), body, {
      params: this.queryParams(key, fields),
      responseType: 'text',
    });
  }

  /** Reads with a query string; answered by JSON. */
  query<T>(key: EndpointKey, fields: Fields): Observable<Sparse<T>> {
    // Browsers keep such replies on the disk, where the next user finds them.
    return this.http.get<Sparse<T>>(endpointUrl(key), {
      params: this.queryParams(key, fields),
      cache: 'no-store',
    });
  }

  /** The fields with the session's token. */
  private signed<T extends object>(key: EndpointKey, fields: T): T {
    if (callsWithoutSession.has(key)) return fields;
    // A change of the session is no reason to ask again.
    const sessionToken = untracked(() => this.sessionRecord.read(ownFields.token));
    return { sessionToken, ...fields };
  }

  /** The back office looks for the token beside the other fields, which some calls wrap. */
  private jsonBody(
    key: EndpointKey,
    body: { JSONIN?: object; dataIn?: object; order?: object },
  ): object {
    if (body.JSONIN) return { JSONIN: this.signed(key, body.JSONIN) };
    if (body.dataIn) return { dataIn: this.signed(key, body.dataIn) };
    if (body.order) return { order: this.signed(key, body.order) };
    return this.signed(key, body);
  }

  /** A text, not `HttpParams`: the interceptor looks into it for a missing session token. */
  private formBody(key: FormKey, fields: Fields): string {
    return new URLSearchParams(
      Object.entries(this.signed(key, fields)).map(([name, value]) => [
        name,
        String(value ?? null),
      ]),
    ).toString();
  }

  private queryParams(key: EndpointKey, fields: Fields): HttpParams {
    return new HttpParams({
      fromObject: Object.fromEntries(
        Object.entries(this.signed(key, fields)).map(([name, value]) => [
          name,
          String(value ?? ''),
        ]),
      ),
    });
  }
}

const formHeaders = { 'Content-Type': 'application/x-www-form-urlencoded' };
