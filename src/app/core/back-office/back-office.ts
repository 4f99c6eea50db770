import { HttpClient, HttpParams, HttpResponse } from '@angular/common/http';
import { inject, Service } from '@angular/core';
import { map, Observable } from 'rxjs';
import { endpointUrl } from '../settings';
import type { EndpointKey, FormKey } from './endpoints';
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

/** Reply of a data-in call. */
export interface DataInReply<T = unknown> {
  d: { content?: T[]; errors?: string[]; successMsg?: string };
}

/**
 * The one road to the back office: a method for each request shape. It neither retries nor handles
 * errors; an area service names the endpoint and the fields, and the screen reads the reply.
 *
 *     getDivisionsData(sessionToken: string) {
 *       return this.backOffice.envelope<Divisions>('clientSetupGetDivision', { sessionToken });
 *     }
 */
@Service()
export class BackOffice {
  private readonly http = inject(HttpClient);

  /** Posts `JSONIN`; answered by `JSONOUT`. */
  envelope<T>(
    key: EndpointKey,
    JSONIN: object,
    options?: { keepalive: boolean },
  ): Observable<Envelope<T>> {
    return this.http.post<Envelope<T>>(endpointUrl(key), { JSONIN }, options);
  }

  /** Posts `dataIn`; answered by `d`. */
  dataIn<T>(key: EndpointKey, dataIn: object): Observable<DataInReply<T>> {
    return this.plain(key, { dataIn });
  }

  /** Posts a JSON object as it is. */
  plain<T>(key: EndpointKey, body: object): Observable<T> {
    return this.http.post<T>(endpointUrl(key), body);
  }

  /** Posts a JSON object as it is; answered by text. */
  plainText(key: EndpointKey, body: object): Observable<string> {
    return this.http.post(endpointUrl(key), body, { responseType: 'text' });
  }

  /** Posts a JSON object as it is; answered by a file. */
  plainFile(key: EndpointKey, body: object): Observable<Blob> {
    return this.http.post(endpointUrl(key), body, { responseType: 'blob' });
  }

  /** Posts URL-encoded fields; the JSON text inside the XML reply comes back parsed. */
  form<T>(key: FormKey, fields: Fields): Observable<T> {
    return this.formText(key, fields).pipe(map((text) => readFormReply<T>(text)));
  }

  /** The same, with the reply's text untouched, for the few callers that read it themselves. */
  formText(key: FormKey, fields: Fields): Observable<string> {
    return this.http.post(endpointUrl(key), formBody(fields), {
      headers: formHeaders,
      responseType: 'text',
    });
  }

  /** Posts URL-encoded fields; answered by a file. */
  formFile(key: FormKey, fields: Fields): Observable<HttpResponse<Blob>> {
    return this.http.post(endpointUrl(key), formBody(fields), {
      headers: formHeaders,
      responseType: 'blob',
      observe: 'response',
    });
  }

  /** Reads with a query string; answered by JSON. */
  query<T>(key: EndpointKey, fields: Fields): Observable<T> {
    return this.http.get<T>(endpointUrl(key), { params: queryParams(fields) });
  }

  /** Reads with a query string; answered by a file. */
  queryFile(key: EndpointKey, fields: Fields): Observable<HttpResponse<Blob>> {
    return this.http.get(endpointUrl(key), {
      params: queryParams(fields),
      responseType: 'blob',
      observe: 'response',
    });
  }
}

const formHeaders = { 'Content-Type': 'application/x-www-form-urlencoded' };

/** A text, not `HttpParams`: the interceptor looks into it for a missing session token. */
function formBody(fields: Fields): string {
  return new URLSearchParams(
    Object.entries(fields).map(([name, value]) => [name, String(value ?? null)]),
  ).toString();
}

function queryParams(fields: Fields): HttpParams {
  return new HttpParams({
    fromObject: Object.fromEntries(
      Object.entries(fields).map(([name, value]) => [name, String(value ?? '')]),
    ),
  });
}
