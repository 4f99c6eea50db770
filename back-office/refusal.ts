/** Thrown by an operation that will not do what it was asked; the reply carries the texts. */
export class Refusal extends Error {
  readonly texts: string[];

  constructor(...texts: string[]) {
    super(texts.join(' '));
    this.texts = texts;
  }
}
