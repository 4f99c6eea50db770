/** A form call is answered by an XML document whose one `string` element holds JSON text. */
export function readFormReply<T>(xml: string): T {
  const text = new DOMParser().parseFromString(xml, 'application/xml').querySelector('string');
  if (!text) throw new Error('The reply is not a form reply.');
  return JSON.parse(text.textContent ?? '') as T;
}
