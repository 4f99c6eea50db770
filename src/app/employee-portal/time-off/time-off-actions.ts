import { computed, inject } from '@angular/core';
import { granted } from '../../core/access/granted';
import { allFilled } from '../../core/back-office/filled';
import { replyTo, type ReplyMessage } from '../../core/back-office/reply';
import { I18 } from '../../core/i18n/i18';
import { Dialog } from '../../core/ui/dialog/dialog';
import { WORDS } from '../../core/ui/words';
import {
  EmployeeCompensationPTOService,
  noType,
  type RequestType,
} from './employee-compensation-pto-service';

/** What an employee is offered; without a supervisor, a request only tells that there is none. */
export function offeredActions(types: readonly RequestType[], message: ReplyMessage | undefined) {
  const hasTypes = !!types.length;
  const lacksSupervisor = !!message?.text.includes('missing reports to manager');
  return {
    request: hasTypes || lacksSupervisor,
    estimate: hasTypes,
    warning: lacksSupervisor ? message!.text : undefined,
    /** Why nothing is offered. */
    message: lacksSupervisor ? undefined : message,
  };
}

/** Asks what the employee may request, and opens the dialogs: for the card and the page alike. */
export function timeOffActions() {
  const service = inject(EmployeeCompensationPTOService);
  const dialog = inject(Dialog);
  const words = inject(WORDS);
  const texts = inject(I18).comp_timeoff_det;
  const mayRequest = granted((access) => access.isAllowAccessESWSecondary('PTOREQUESTSUB'));

  const reply = replyTo(
    () => mayRequest() || undefined,
    () => service.getRequestTimeOffData(),
  );
  const types = computed(() => allFilled(reply.data()?.availablePtoTypeAbsenceCodes, noType));
  const offered = computed(() => offeredActions(types(), reply.message()));

  const tell = (title: string, message: string) =>
    dialog.confirm({ title, message, buttons: [words().txt_cls], size: 'md', closable: true });
  /** Whether there is nobody who could decide. */
  const isWarned = async () => {
    const { warning } = offered();
    if (warning) await tell(texts().Request.txt_warning, warning);
    return !!warning;
  };

  let isLoading = false;
  /** Nothing for a second tap while a dialog is on its way: it would open another one. */
  const load = async <File>(read: () => Promise<File>): Promise<File | undefined> => {
    if (isLoading) return undefined;
    isLoading = true;
    return read().finally(() => (isLoading = false));
  };

  return {
    offered,

    /** Ends when the dialog has closed. Nobody but the back office knows whether a request was made. */
    async request(): Promise<void> {
      if (await isWarned()) return;
      const file = await load(() => import('./request-time-off'));
      if (!file) return;
      const inputs = { timeOffData: types() };
      const sent = await dialog.open<string>(file.RequestTimeOff, { size: 'lg', inputs }).result;
      if (sent === undefined) return;
      const { txt_sent, txt_sent_msg } = texts().Request;
      // Its number follows, if the reply has told one.
      await tell(txt_sent, (txt_sent_msg + sent).replace(/, $/, '.'));
    },

    async estimate(): Promise<void> {
      if (await isWarned()) return;
      const file = await load(() => import('./estimate-time-off'));
      if (file) await dialog.open(file.EstimateTimeOff, { size: 'lg' }).result;
    },
  };
}
