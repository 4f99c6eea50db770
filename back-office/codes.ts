import type { Code } from './model.ts';

/** "REG Regular" is the code REG, described as Regular. */
export function codes(...texts: string[]): Code[] {
  return texts.map((text) => {
    const [code, ...words] = text.split(' ');
    return { code, description: words.join(' ') };
  });
}

/** Without the retired ones. */
export function onOffer<T extends Code & { obsolete?: boolean }>(codes: T[]): T[] {
  return codes.filter(({ obsolete }) => !obsolete);
}

export function describe(codes: Code[], code: string): string {
  return codes.find((entry) => entry.code === code)?.description ?? '';
}
