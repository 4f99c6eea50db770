import type { Code } from './model.ts';

/** "REG Regular" is the code REG, described as Regular. */
export function codes(...texts: string[]): Code[] {
  return texts.map((text) => {
    const [code, ...words] = text.split(' ');
    return { code, description: words.join(' ') };
  });
}

/** Without the retired ones, but for the one that somebody has. */
export function onOffer<T extends Code & { obsolete?: boolean }>(codes: T[], own?: string): T[] {
  return codes.filter(({ code, obsolete }) => !obsolete || code === own);
}

export function describe(codes: Code[], code: string): string {
  return codes.find((entry) => entry.code === code)?.description ?? '';
}
