/*
 * Tests the functions of `order`: which entries are faulty, which items are ordered, what is sent,
 * and how earlier orders are listed and repeated. The cases share their data, namely two form
 * options, the draft items made from them and one address on file, and spread these into changed
 * copies. The last table compares the address a user typed with what is on file before and at the
 * time of sending.
 */
import type { FormOption, OrderLists, PreviousItem, SavedAddress } from './hr-reorder-form-service';
import {
  asOnFile,
  emptyDraft,
  faultsOf,
  orderedItems,
  orderOf,
  previousOrders,
  repeated,
  shippedTo,
  withAllForms,
  type Item,
  type Shipping,
} from './order';

const options: FormOption[] = [
  { id: 'APP', hr_form: 'Application', form_desc: '', type: '' },
  { id: 'VSD', hr_form: 'Self-Identification', form_desc: '', type: 'checkbox' },
];
/**
 * Relies on `emptyDraft` giving the items in the order of the options: `APP` first, then `VSD`.
 * The second one counts as ticked only where a test sets `isTicked`.
 */
const [application, ticked] = emptyDraft(options).items;

const badState = 'Please enter a valid state.';
const badQuantity = 'Please enter a valid quantity.';
const noState = 'Please enter a state value for items quantity input.';

it.each<[state: string, quantity: number | null, faults: string[], isOrdered: boolean]>([
  ['', 0, [], false],
  ['', null, [], false],
  ['', 1.5, [], false],
  ['', -3, [], false],
  ['', 5, [noState], false],
  ['NY', 5, [], true],
  ['ny', 5, [], true],
  ['NY', 0, [badQuantity], false],
  ['NY', 1.5, [badQuantity], true],
  ['N1', 5, [badState], true],
  ['Alaska', 5, [badState], true],
  ['N1', null, [badState, badQuantity], false],
])('an item of state "%s" and quantity %s', (state, quantity, faults, isOrdered) => {
  const item: Item = { ...application, state, quantity };
  expect(faultsOf([item])).toEqual(faults);
  // The list holds one item, so its length is 1 or 0, which is what `Number` makes of true and
  // false.
  expect(orderedItems([item]).length).toBe(Number(isOrdered));
});

it('sends ticked forms once, and a new address without a number', () => {
  const draft = emptyDraft(options);
  const shipping = { ...draft.shipping, city: 'Reno', otherDetails: '20 in NV' };
  const items = [
    { ...application, state: 'nv', quantity: 3 },
    { ...ticked, isTicked: true },
  ];
  expect(faultsOf(items)).toEqual([]);
  // The id joins the client, an `A` and the time: `1001` and 17 give `1001A17`. The state goes out
  // as typed, the ticked form with quantity 1 and no state, and the other details also fill
  // `stateOfOperation`.
  expect(orderOf({ shipping, items }, '1001', 17)).toMatchObject({
    id: '1001A17',
    items: [
      { form: { id: 'APP', name: 'Application' }, quantity: 3, state: 'nv' },
      { form: { id: 'VSD', name: 'Self-Identification' }, quantity: 1, state: '' },
    ],
    shippingAddress: {
      id: null,
      processingLocation: null,
      referenceName: '',
      city: 'Reno',
      stateOfOperation: '20 in NV',
      otherDetails: '20 in NV',
    },
  });
});

describe('an earlier order', () => {
  const item = (order_id: string, hr_form_id: string, rest?: Partial<PreviousItem>) => ({
    order_id,
    hr_form_id,
    shipping_id: '7',
    state: 'AZ',
    quantity: '4',
    complete_order: true,
    datestamp: '',
    ...rest,
  });
  // Order A includes a form that is no longer offered, B isn't complete, and C went to address 1,
  // which isn't on file.
  const lists: OrderLists = {
    formOptions: options,
    savedAddresses: [
      {
        id: '7',
        proc_ctr: 'MAIN',
        contact_name: 'Dana',
        company_name: '',
        delivery_address: '',
        city: '',
        state: '',
        zip: '',
        phone: '',
      },
    ],
    previousOrders: [
      item('A', 'APP'),
      item('A', 'VSD', { state: '', quantity: 1 }),
      item('A', 'GONE'),
      item('B', 'APP', { complete_order: false }),
      item('C', 'APP', { shipping_id: '1' }),
    ],
  };
  const typed = { ...emptyDraft().shipping, contactName: 'Typed', otherDetails: 'Note' };

  it('is listed once it is complete', () => {
    const orders = previousOrders(lists.previousOrders);
    // The three rows of A make one entry.
    expect(orders.map(({ order_id }) => order_id)).toEqual(['A', 'C']);
  });

  it('is repeated with its address and the forms that are still offered', () => {
    // One row is enough to repeat the order: `APP` is passed, and `VSD` comes back with it. The
    // quantity `4` turns from text into a number, and the details are the typed ones, as an
    // address on file has none.
    const { shipping, items } = repeated(lists.previousOrders![0], lists, typed);
    expect(shipping).toMatchObject({ addressId: '7', contactName: 'Dana', otherDetails: 'Note' });
    expect(orderedItems(items).map(({ id, quantity }) => [id, quantity])).toEqual([
      ['APP', 4],
      ['VSD', 1],
    ]);
  });

  it('goes where the page says when its address is gone, and leaves room for other forms', () => {
    const { shipping, items } = repeated(lists.previousOrders![4], lists, typed);
    // `toBe` asks for the very object that was typed, not for an equal copy.
    expect(shipping).toBe(typed);
    expect(withAllForms(items, options).map(({ id }) => id)).toEqual(['APP', 'VSD']);
  });

  const [dana] = lists.savedAddresses;
  const chosen = shippedTo(dana, { ...emptyDraft().shipping, otherDetails: 'Note' });
  const elsewhere = { ...chosen, deliveryAddress: '7 Canyon Street' };
  const asNew = { addressId: null, processingCenter: null };

  // The list before is the same in each case; `now` is what is on file when the order is sent. An
  // untouched choice follows a correction on file, whereas a changed one loses its number and
  // processing center, unless `isOwnAddress` marks it as having come with this order.
  it.each<[what: string, typed: Shipping, now: SavedAddress[], sent: Partial<Shipping>]>([
    ['that was chosen keeps its number', chosen, [dana], chosen],
    ['that was typed again has it, too', { ...chosen, ...asNew }, [dana], chosen],
    ['that was changed is a new one', elsewhere, [dana], { ...elsewhere, ...asNew }],
    ['that is gone is a new one', chosen, [], { ...chosen, ...asNew }],
    [
      'that a colleague has corrected is sent corrected',
      chosen,
      [{ ...dana, city: 'Reno' }],
      { ...chosen, city: 'Reno' },
    ],
    [
      'that came with this order may be corrected',
      { ...elsewhere, isOwnAddress: true },
      [dana],
      { ...elsewhere, isOwnAddress: true },
    ],
  ])('goes to an address %s', (_, typed, now, sent) => {
    expect(asOnFile(typed, [dana], now)).toEqual(sent);
  });
});
