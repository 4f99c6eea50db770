import { HttpHandlerFn, HttpInterceptorFn, HttpRequest, HttpResponse } from '@angular/common/http';
import { from, of, switchMap } from 'rxjs';

/**
 * Answers a GET of "api/" and a name from the lists that come with the application; a name that
 * they don't hold goes to the network. A list is fetched when first asked for.
 */
export const applicationListsInterceptor: HttpInterceptorFn = (request, next) => {
  const [, name] = /^api\/(\w+)$/.exec(request.url) ?? [];
  return name && request.method === 'GET' ? answer(name, request, next) : next(request);
};

function answer(name: string, request: HttpRequest<unknown>, next: HttpHandlerFn) {
  return from(findList(name)).pipe(
    switchMap((body) =>
      body ? of(new HttpResponse({ status: 200, url: request.url, body })) : next(request),
    ),
  );
}

/** A copy, which the screen may change. */
async function findList(name: string): Promise<object | undefined> {
  const { referenceLists } = await import('./reference-lists');
  const lists: Record<string, object> = referenceLists;
  return Object.hasOwn(lists, name) ? structuredClone(lists[name]) : undefined;
}
