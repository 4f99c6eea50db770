import { of, throwError, type Observable } from 'rxjs';
import { fateIn } from './fate';

const envelope = (responseBody: object) => of({ JSONOUT: { responseBody } });

it.each<[string, string, Observable<unknown>]>([
  ['the list shows it', 'done', envelope({ orders: [7, 8] })],
  ['the list lacks it', 'not done', envelope({ orders: [7] })],
  ['the list is empty', 'not done', envelope({ orders: [] })],
  ['the list is missing', 'unknown', envelope({})],
  ['the list is a text', 'unknown', envelope({ orders: '' })],
  ['there is a refusal', 'unknown', envelope({ errorMessage: ['Out of order.'], orders: [8] })],
  ['there is an information', 'unknown', envelope({ responseInfo: 'Try later.', orders: [] })],
  ['the reply is empty', 'unknown', of(null)],
  ['there is no answer', 'unknown', throwError(() => 'lost')],
])('when %s, a lost change is %s', async (_, fate, reading) => {
  vi.spyOn(console, 'error').mockReturnValue();
  const result = fateIn(reading as Observable<{ orders?: number[] }>, 'orders', (orders) =>
    orders.find((order) => order === 8),
  );
  expect(await result).toEqual({ fate, ...(fate === 'done' && { found: 8 }) });
});
