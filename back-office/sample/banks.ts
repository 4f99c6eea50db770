/** Routing numbers of the sample banks. */
export const banks: Record<string, string> = {
  '021000018': 'First Harbor Bank',
  '122100024': 'Saguaro Credit Union',
  '102000050': 'Front Range Savings',
};
