import { readMoney } from '../../core/money/money';
import type {
  FormOption,
  HrOrder,
  OrderLists,
  PreviousItem,
  SavedAddress,
} from './hr-reorder-form-service';

/** What the page holds of an order. */
export interface Draft {
  shipping: Shipping;
  items: readonly Item[];
}

export interface Shipping {
  /** Of an address on file. */
  addressId: string | null;
  processingCenter: string | null;
  /** It came on file with this order, which may correct it. */
  isOwnAddress: boolean;
  contactName: string;
  companyName: string;
  deliveryAddress: string;
  city: string;
  state: string;
  zipCode: string;
  contactPhone: string;
  otherDetails: string;
}

export interface Item {
  id: string;
  name: string;
  description: string;
  /** Ordered by a tick, not by state and quantity. */
  isTickBox: boolean;
  isTicked: boolean;
  state: string;
  quantity: number | null;
}

/** No order goes out without them. */
export const addressFields = [
  { name: 'contactName', label: 'Contact Name' },
  { name: 'companyName', label: 'Company Name' },
  { name: 'deliveryAddress', label: 'Delivery Address' },
  { name: 'city', label: 'City' },
  { name: 'state', label: 'State' },
  { name: 'zipCode', label: 'Zip Code' },
  { name: 'contactPhone', label: 'Contact Phone' },
] as const;

export function emptyDraft(options: readonly FormOption[] = []): Draft {
  return {
    shipping: {
      addressId: null,
      processingCenter: null,
      isOwnAddress: false,
      contactName: '',
      companyName: '',
      deliveryAddress: '',
      city: '',
      state: '',
      zipCode: '',
      contactPhone: '',
      otherDetails: '',
    },
    items: options.map(emptyItem),
  };
}

function emptyItem({ id, hr_form, form_desc, type }: FormOption): Item {
  return {
    id,
    name: hr_form || id,
    description: form_desc,
    isTickBox: type === 'checkbox',
    isTicked: false,
    state: '',
    quantity: null,
  };
}

export function shippedTo(address: SavedAddress, shipping: Shipping): Shipping {
  return {
    ...shipping,
    addressId: address.id,
    processingCenter: address.proc_ctr,
    isOwnAddress: false,
    contactName: address.contact_name,
    companyName: address.company_name,
    deliveryAddress: address.delivery_address,
    city: address.city,
    state: address.state,
    zipCode: address.zip,
    contactPhone: address.phone,
  };
}

/**
 * The address as it is on file by now, where the user took it from there or typed the same again. Any
 * other is a new one, which leaves those of other orders alone.
 */
export function asOnFile(
  shipping: Shipping,
  before: readonly SavedAddress[] = [],
  now: readonly SavedAddress[] = [],
): Shipping {
  if (shipping.isOwnAddress) return shipping;
  const isTyped = (address: SavedAddress) => {
    const saved = shippedTo(address, shipping);
    return addressFields.every(({ name }) => saved[name] === shipping[name]);
  };
  const chosen = before.find(({ id }) => id === shipping.addressId);
  const current =
    (chosen && isTyped(chosen) && now.find(({ id }) => id === chosen.id)) || now.find(isTyped);
  return current
    ? shippedTo(current, shipping)
    : { ...shipping, addressId: null, processingCenter: null };
}

export const isAddressed = (shipping: Shipping) =>
  addressFields.every(({ name }) => shipping[name]);

/** What is wrong with the typed items, a text for each fault. */
export function faultsOf(items: readonly Item[]): string[] {
  return items
    .filter(({ isTickBox }) => !isTickBox)
    .flatMap(({ state, quantity }) => {
      const isQuantity = /^[1-9]\d*$/.test(String(quantity));
      if (!state) {
        return isQuantity ? ['Please enter a state value for items quantity input.'] : [];
      }
      return [
        ...(/^[A-Z]{2}$/i.test(state) ? [] : ['Please enter a valid state.']),
        ...(isQuantity ? [] : ['Please enter a valid quantity.']),
      ];
    });
}

export function orderedItems(items: readonly Item[]): Item[] {
  return items
    .filter((item) => (item.isTickBox ? item.isTicked : item.state && item.quantity))
    .map((item) => (item.isTickBox ? { ...item, state: '', quantity: 1 } : item));
}

/** What is sent. The time makes the order's number its own. */
export function orderOf({ shipping, items }: Draft, clientId: string, time: number): HrOrder {
  return {
    id: `${clientId}A${time}`,
    clientId,
    items: orderedItems(items).map(({ id, name, quantity, state }) => ({
      form: { id, name },
      quantity: quantity!,
      state,
    })),
    shippingAddress: {
      id: shipping.addressId || null,
      clientId,
      referenceName: '',
      contactName: shipping.contactName,
      companyName: shipping.companyName,
      stateOfOperation: shipping.otherDetails,
      phoneNumber: shipping.contactPhone,
      address: shipping.deliveryAddress,
      city: shipping.city,
      state: shipping.state,
      zipCode: shipping.zipCode,
      processingLocation: shipping.processingCenter,
      otherDetails: shipping.otherDetails,
    },
  };
}

/** An item of each order that was completed. */
export function previousOrders(items: readonly PreviousItem[] = []): PreviousItem[] {
  const complete = items.filter(({ complete_order }) => complete_order);
  const isFirst = ({ order_id }: PreviousItem, index: number) =>
    complete.findIndex((item) => item.order_id === order_id) === index;
  return complete.filter(isFirst);
}

/**
 * An earlier order as a new one. When its address is no longer on file, it goes where the page says;
 * forms that are no longer offered are left out.
 */
export function repeated(
  order: PreviousItem,
  lists: Partial<OrderLists>,
  shipping: Shipping,
): Draft {
  const address = lists.savedAddresses?.find(({ id }) => id === order.shipping_id);
  const items = lists.previousOrders?.filter(({ order_id }) => order_id === order.order_id) ?? [];
  return {
    shipping: address ? shippedTo(address, shipping) : shipping,
    items: items.flatMap(({ hr_form_id, state, quantity }) => {
      const option = lists.formOptions?.find(({ id }) => id === hr_form_id);
      if (!option) return [];
      return [{ ...emptyItem(option), state, quantity: readMoney(quantity), isTicked: true }];
    }),
  };
}

/** The items, and below them the forms that aren't among them. */
export function withAllForms(items: readonly Item[], options: readonly FormOption[]): Item[] {
  const missing = options.filter((option) => !items.some(({ id }) => id === option.id));
  return [...items, ...missing.map(emptyItem)];
}
