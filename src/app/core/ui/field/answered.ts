import { metadata, REQUIRED, validate, type SchemaPath } from '@angular/forms/signals';

/** The rule for a question that has to be answered: "No" will do, while `required` takes it for empty. */
export function answered(path: SchemaPath<boolean | null>): void {
  metadata(path, REQUIRED, () => true);
  validate(path, ({ value }) => (value() === null ? { kind: 'required' } : undefined));
}
