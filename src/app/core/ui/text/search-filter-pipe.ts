import { Injectable, Pipe, PipeTransform } from '@angular/core';

/** The elements whose field holds exactly the value: `tasks() | searchfilter: 'status' : 'open'`. */
@Injectable({ providedIn: 'root' })
@Pipe({ name: 'searchfilter' })
export class SearchFilterPipe implements PipeTransform {
  transform<Item, Field extends keyof Item>(
    items: readonly Item[] | null | undefined,
    field: Field,
    value: Item[Field],
  ): Item[] {
    return (items ?? []).filter((item) => item[field] === value);
  }
}
