import { inject } from '@angular/core';
import { I18 } from '../core/i18n/i18';
import { Dialog } from '../core/ui/dialog/dialog';

/** The text beside the box for the W-2 without paper. Only employees themselves can change it. */
export function paperlessText(
  i18: I18,
  isPaperless: boolean,
  { isClient, canChange = !isClient }: { isClient: boolean; canChange?: boolean },
): string {
  const texts = i18.comp_per_detail().address;
  if (isPaperless) return canChange ? texts.txt_enld_un_rol : texts.txt_enld_pls_w2;
  return isClient ? texts.txt_nt_enld_w2 : texts.txt_en_pls_w2;
}

/** Asks employees to agree to the other way of getting their W-2. */
export function paperlessQuestion(): (isPaperless: boolean) => Promise<boolean> {
  const dialog = inject(Dialog);
  const i18 = inject(I18);
  return async (isPaperless) => {
    const texts = i18.comp_per_detail().popup;
    const agree = texts.txt_btn_agree;
    const answer = await dialog.confirm({
      title: texts.txt_ack,
      message: (isPaperless
        ? [texts.txt_ack_msg_pless, texts.txt_ack_msg_addition, texts.txt_ack_msg_option]
        : [texts.txt_ack_msg_pcopy, texts.txt_ack_msg_option]
      ).join('\n\n'),
      buttons: [agree, i18.comp_shared().txt_can],
      size: 'md',
      closable: true,
    });
    return answer === agree;
  };
}
