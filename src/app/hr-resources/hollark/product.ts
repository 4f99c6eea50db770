import type { Product } from '../hr-resources-service';

/** The categories in the order of their first products, "HR" before all others. */
export function byCategory(products: readonly Product[]): { name: string; products: Product[] }[] {
  const names = new Set(products.map(({ Category }) => Category));
  return [...names]
    .sort((a, b) => Number(b === 'HR') - Number(a === 'HR'))
    .map((name) => ({ name, products: products.filter(({ Category }) => Category === name) }));
}

export function descriptionParts({ Description }: Product): string[] {
  return Description.split('>')
    .map((part) => part.trim())
    .filter(Boolean);
}
