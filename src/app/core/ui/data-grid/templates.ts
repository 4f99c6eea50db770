/* eslint-disable @typescript-eslint/no-unused-vars -- of a context guard, the compiler reads the types only */
import { Directive, TemplateRef, inject, input } from '@angular/core';

export interface GridCellContext<Row> {
  $implicit: Row;
  /** The place among the rows shown. */
  index: number;
  /** What the row is called, for buttons of which every row has the same: "Delete 4455". */
  name: string;
}

/** Draws the cells of a column: `<a *appGridCell="let person of people(); column: 'name'" …>`. */
@Directive({ selector: '[appGridCell]' })
export class GridCell<Row> {
  /** Only tells the compiler what a row is. */
  readonly appGridCellOf = input.required<readonly Row[] | null | undefined>();
  readonly appGridCellColumn = input.required<string>();
  readonly template = inject<TemplateRef<GridCellContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(
    directive: GridCell<Row>,
    context: unknown,
  ): context is GridCellContext<Row> {
    return true;
  }
}

/** Draws the heading of a column: `<span *appGridHeading="'total'">…</span>`. */
@Directive({ selector: '[appGridHeading]' })
export class GridHeading {
  readonly appGridHeading = input.required<string>();
  readonly template = inject<TemplateRef<unknown>>(TemplateRef);
}

/** Draws what opens below a row: `<app-lines *appGridDetail="let person of people()" …/>`. */
@Directive({ selector: '[appGridDetail]' })
export class GridDetail<Row> {
  readonly appGridDetailOf = input.required<readonly Row[] | null | undefined>();
  readonly template = inject<TemplateRef<GridCellContext<Row>>>(TemplateRef);

  static ngTemplateContextGuard<Row>(
    directive: GridDetail<Row>,
    context: unknown,
  ): context is GridCellContext<Row> {
    return true;
  }
}
