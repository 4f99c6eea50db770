import type { ValidationError } from '@angular/forms/signals';
import type { Words } from '../words';

type Limits = Partial<
  Record<'min' | 'max' | 'minLength' | 'maxLength' | 'digits' | 'day', unknown>
>;

const reasons: Record<string, (words: Words, limits: Limits) => string> = {
  required: (words) => words.txt_required,
  email: (words) => words.txt_bad_email,
  date: (words) => words.txt_bad_date,
  noDay: (words) => words.txt_no_day,
  number: (words) => words.txt_bad_number,
  letter: (words) => words.txt_no_letters,
  option: (words) => words.txt_bad_option,
  cents: (words) => words.txt_bad_cents,
  min: (words, { min }) => `${words.txt_min} ${min}`,
  max: (words, { max }) => `${words.txt_max} ${max}`,
  minLength: (words, { minLength }) => `${words.txt_min} ${minLength} ${words.txt_chars}`,
  maxLength: (words, { maxLength }) => `${words.txt_max} ${maxLength} ${words.txt_chars}`,
  digits: (words, { digits }) => `${words.txt_max} ${digits} ${words.txt_digits}`,
  firstDay: (words, { day }) => `${words.txt_first_day} ${day}`,
  lastDay: (words, { day }) => `${words.txt_last_day} ${day}`,
};

/** What is wrong, in the words of the rule or else in those of its kind. */
export function reason(error: ValidationError, words: Words): string {
  return error.message ?? reasons[error.kind]?.(words, error as Limits) ?? words.txt_wrong;
}
