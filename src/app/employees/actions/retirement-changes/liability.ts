import { inject } from '@angular/core';
import { takeUntilDestroyed } from '@angular/core/rxjs-interop';
import { defer, filter, switchMap, type Observable } from 'rxjs';
import { Dialog } from '../../../core/ui/dialog/dialog';
import { joined } from '../../../core/ui/text/texts';
import { lineTitle } from '../../change-dialog/line-form';

const liability =
  'You are responsible for all matters relating to your retirement plans including fidicuciary ' +
  'obligations, employee compensation and compliance with applicable laws. The 401(k) deferral ' +
  'and/or loan is based on information you provide and you should verify that it is complete and ' +
  'correct and update the information as appropriate, including when employment ends. You will ' +
  'unconditionally defend, hold harmless and indemnify us, including for reasonable attorney fees, ' +
  'with respect to such claim, investigation, allegation, or other matter and anything arising from ' +
  'or related to it.';

/**
 * Sends a line of the plan once the user has taken the responsibility, unless its form has closed. What `first`
 * tells may have changed at the press, and the question covers the form.
 */
export function onOwnLiability(
  form: Parameters<typeof lineTitle>[0],
  item: string,
  save: () => Observable<unknown>,
  first = () => '',
): () => Observable<unknown> {
  const dialog = inject(Dialog);
  const untilClosed = takeUntilDestroyed<unknown>();
  const ask = () =>
    dialog.confirm({
      title: `Confirm - ${lineTitle(form, item)}`,
      message: joined('\n\n', first(), liability),
      buttons: ['Confirm', 'Cancel'],
      size: 'md',
      closable: true,
    });
  return () =>
    defer(ask).pipe(
      untilClosed,
      filter((answer) => answer === 'Confirm'),
      switchMap(save),
    );
}
