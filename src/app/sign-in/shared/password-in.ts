/** What was typed, with its blanks, but without those that a pasted password has brought along. */
export function passwordIn(field: HTMLInputElement, { inputType }: Partial<InputEvent>): string {
  if (inputType?.startsWith('insertFrom')) field.value = field.value.trim();
  return field.value;
}
