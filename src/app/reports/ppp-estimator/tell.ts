/*
 * Opens a closable dialog with one button under a fixed title and hands back the promise of
 * `confirm`.
 */
import type { Dialog } from '../../core/ui/dialog/dialog';

/** What came of saving or printing. */
export function tell(dialog: Dialog, message: string, button: 'OK' | 'Close'): Promise<unknown> {
  return dialog.confirm({
    title: 'PPP Loan Forgiveness Estimator',
    message,
    buttons: [button],
    size: 'md',
    closable: true,
  });
}
