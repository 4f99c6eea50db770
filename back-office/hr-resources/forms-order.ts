/*
 * Lets a client order HR forms: one request lists the forms, saved addresses and previous orders,
 * the other saves an order. Both work on the client's addresses and orders from kept, so a saved
 * order shows in the next list. An order arrives twice under the same ID: first it is stored as
 * incomplete together with its address, then it is marked complete.
 */
import { clientsOnly } from '../client-users.ts';
import { addDays, dayText } from '../dates.ts';
import type { Client } from '../model.ts';
import { form, plainRules, Refusal, shape, type Operations } from '../operation.ts';
import { keepEach, type World } from '../world.ts';

/**
 * The disability form is ticked with a checkbox, and the others ask for a quantity. The items of
 * an order refer to these IDs in form.id.
 */
const forms = [
  ['NHPH', 'New Hire Packet with Handbook', 'All paperwork for a new hire, and the core handbook'],
  ['NHP', 'New Hire Packet without Handbook', 'All paperwork for a new hire'],
  ['APP', 'Employment Application', 'A pad of 25, in English and Spanish'],
  ['HBK', 'Core Handbook', 'What holds for all employees'],
  ['VSD', 'Voluntary Self-Identification of Disability', 'For applicants, and again upon hire'],
].map(([id, hr_form, form_desc]) => ({
  id,
  hr_form,
  form_desc,
  type: id === 'VSD' ? 'checkbox' : 'quantity',
}));

interface Order {
  id: string;
  /**
   * The ID of an entry in addresses. The entry may be missing, as it is for the first sample
   * order.
   */
  addressId: string;
  day: string;
  /**
   * False from the first time an order is sent until it comes again.
   */
  isComplete: boolean;
  items: { form: { id: string }; quantity: number; state: string }[];
}

/**
 * The ID of the order comes from the sender, which is how a repeated order is recognized. The
 * address has null as its ID when it is a new one.
 */
interface SentOrder {
  id: string;
  items: Order['items'];
  shippingAddress: Record<
    | 'contactName'
    | 'companyName'
    | 'stateOfOperation'
    | 'phoneNumber'
    | 'address'
    | 'city'
    | 'state'
    | 'zipCode',
    string
  > & { id: string | null };
}

/** Addresses and orders of a client. The first order went to an address that is gone. */
const kept = keepEach((world: World, { clientId, dbaName, worksites: [site] }: Client) => ({
  addresses: [
    {
      id: '2',
      proc_ctr: 'MAIN',
      state_of_op: site.stateCode,
      contact_name: 'Dana Whitfield',
      company_name: dbaName,
      delivery_address: site.address1,
      city: site.city,
      state: site.stateCode,
      zip: site.zip,
      phone: '(602) 555-0117',
    },
  ],
  orders: [
    sampleOrder(world, clientId, 410, '1', [['APP', 4]], site.stateCode),
    sampleOrder(
      world,
      clientId,
      95,
      '2',
      [
        ['NHPH', 25],
        ['VSD', 1],
      ],
      site.stateCode,
    ),
  ],
}));

function sampleOrder(
  { today }: World,
  clientId: string,
  daysAgo: number,
  addressId: string,
  items: [formId: string, quantity: number][],
  state: string,
): Order {
  // The ID joins the client's ID, an A and the milliseconds of this day, so the two sample orders
  // differ because their days do.
  const day = addDays(today, -daysAgo);
  return {
    id: `${clientId}A${day.getTime()}`,
    addressId,
    day: dayText(day),
    isComplete: true,
    items: items.map(([id, quantity]) => ({
      form: { id },
      quantity,
      state: id === 'VSD' ? '' : state,
    })),
  };
}

/** The order is the whole request, and the reply a text; a refusal says nothing. */
const orderCall = shape({
  ...plainRules,
  read: async (request) => ((await request.json()) as { order: Record<string, unknown> }).order,
  // The result is put as JSON text inside d, so the receiver has to parse twice. A refusal has the
  // text 'null' there, which parses to null, and its message is dropped.
  reply: (result) => ({ d: JSON.stringify(result) }),
  refuse: () => ({ d: 'null' }),
});

export const formsOrder: Operations = {
  clientSOAPGetHrReOrderForms: form(
    clientsOnly(({ world, client }) => {
      const { addresses, orders } = kept(world, client);
      // toReversed makes a copy, so the kept orders stay in order of arrival while the reply
      // starts with the newest. Each item gets its own row: the sample order of two forms gives
      // two rows with the same order_id.
      return {
        savedAddresses: addresses,
        formOptions: forms,
        previousOrders: orders.toReversed().flatMap((order) =>
          order.items.map(({ form, quantity, state }) => ({
            order_id: order.id,
            shipping_id: order.addressId,
            hr_form_id: form.id,
            state,
            quantity,
            complete_order: order.isComplete,
            datestamp: order.day,
          })),
        ),
      };
    }),
  ),

  /** Keeps a new order; the same one sent again is complete. */
  clientSOAPSaveNewHrOrderForm: orderCall<SentOrder>(
    clientsOnly(({ input: { id, items, shippingAddress: sent }, world, client }) => {
      const { addresses, orders } = kept(world, client);
      const waiting = orders.find((order) => order.id === id);
      // The second time, only the flag changes. The items and the address that come along are not
      // looked at.
      if (waiting) {
        waiting.isComplete = true;
        return { shippingAddressId: waiting.addressId };
      }
      // Checked before anything is stored, so a refused order leaves neither an address nor an
      // order behind.
      if (!items.length || !sent.address) throw new Refusal('The order is not complete.');
      // A new address gets the number after that of the last one: after '2' comes '3', and in an
      // empty list the first is '1'.
      const addressId = sent.id ?? String(Number(addresses.at(-1)?.id ?? 0) + 1);
      const address = {
        id: addressId,
        proc_ctr: 'MAIN',
        state_of_op: sent.stateOfOperation,
        contact_name: sent.contactName,
        company_name: sent.companyName,
        delivery_address: sent.address,
        city: sent.city,
        state: sent.state,
        zip: sent.zipCode,
        phone: sent.phoneNumber,
      };
      // An order may correct the address that it has brought.
      const known = addresses.find(({ id }) => id === addressId);
      // Changes the kept address in place, so earlier orders that name its ID show the corrected
      // address as well.
      if (known) Object.assign(known, address);
      else addresses.push(address);
      orders.push({ id, addressId, day: dayText(world.today), isComplete: false, items });
      return { shippingAddressId: addressId };
    }),
  ),
};
