import type { FormOption, OrderLists, PreviousItem } from './hr-reorder-form-service';
import {
  asOnFile,
  emptyDraft,
  faultsOf,
  orderedItems,
  orderOf,
  previousOrders,
  repeated,
  withAllForms,
  withNumber,
  type Item,
} from './order';

const options: FormOption[] = [
  { id: 'APP', hr_form: 'Application', form_desc: '', type: '' },
  { id: 'VSD', hr_form: 'Self-Identification', form_desc: '', type: 'checkbox' },
];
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
  ['N1', null, [badState, badQuantity], false],
])('an item of state "%s" and quantity %s', (state, quantity, faults, isOrdered) => {
  const item: Item = { ...application, state, quantity };
  expect(faultsOf([item])).toEqual(faults);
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
    expect(orders.map(({ order_id }) => order_id)).toEqual(['A', 'C']);
  });

  it('is repeated with its address and the forms that are still offered', () => {
    const { shipping, items } = repeated(lists.previousOrders![0], lists, typed);
    expect(shipping).toMatchObject({ addressId: '7', contactName: 'Dana', otherDetails: 'Note' });
    expect(orderedItems(items).map(({ id, quantity }) => [id, quantity])).toEqual([
      ['APP', 4],
      ['VSD', 1],
    ]);
  });

  it('lends its address to who types it again', () => {
    const again = { ...emptyDraft().shipping, contactName: 'Dana', otherDetails: 'Note' };
    const { savedAddresses } = lists;
    expect(withNumber(again, savedAddresses)).toEqual({
      ...again,
      addressId: '7',
      processingCenter: 'MAIN',
    });
    expect(withNumber(typed, savedAddresses)).toBe(typed);
  });

  it('goes to its address as somebody else has corrected it, unless the user has typed another', () => {
    const [address] = lists.savedAddresses;
    const corrected = [{ ...address, city: 'Reno' }];
    const { shipping } = repeated(lists.previousOrders![0], lists, typed);
    expect(asOnFile(shipping, [address], corrected).city).toBe('Reno');
    expect(asOnFile({ ...shipping, city: 'Elko' }, [address], corrected).city).toBe('Elko');
  });

  it('goes where the page says when its address is gone, and leaves room for other forms', () => {
    const { shipping, items } = repeated(lists.previousOrders![4], lists, typed);
    expect(shipping).toBe(typed);
    expect(withAllForms(items, options).map(({ id }) => id)).toEqual(['APP', 'VSD']);
  });
});
