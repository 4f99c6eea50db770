import { plainSigns } from '../text/texts';
import { inserted, type Say } from '../words';

const allowedName = /^[A-Za-z0-9.\-_,()&' ]*$/;

export interface CheckedFiles {
  accepted: File[];
  /** Why files were refused; empty when none was. */
  refusal: string;
}

/** Checks names and sizes; one name with a forbidden character refuses the whole selection. */
export function checkFiles(
  chosen: readonly File[],
  megabytes: number,
  say: Say = inserted,
): CheckedFiles {
  const files = chosen.map(withPlainName);
  const tooBig = files.filter((file) => file.size > megabytes * 1_000_000);
  const empty = files.filter((file) => !file.size);
  const others = files.filter((file) => !tooBig.includes(file) && !empty.includes(file));
  if (others.some((file) => !allowedName.test(file.name))) {
    return {
      accepted: [],
      refusal: say(
        "Error! File name contains invalid characters. Allowed characters: letters, numbers and these special characters ( _ . - , & ' ). Please update and re-upload.",
      ),
    };
  }
  const withoutExtension = others.filter((file) => file.name.indexOf('.', 1) < 0);
  const refusals = [
    tooBig.length &&
      say('The file(s) are too big: {{files}} (limit {{megabytes}} mb)', {
        files: names(tooBig),
        megabytes: `${megabytes}`,
      }),
    empty.length && say('The file(s) are empty: {{files}}', { files: names(empty) }),
    withoutExtension.length &&
      say('Invalid file extension: {{files}}. ', { files: names(withoutExtension) }),
  ];
  return {
    accepted: others.filter((file) => !withoutExtension.includes(file)),
    refusal: refusals.filter(Boolean).join('\n'),
  };
}

/** A Mac writes a sign into the names of screenshots that only looks like a blank. */
function withPlainName(file: File): File {
  const name = plainSigns(file.name);
  const { type, lastModified } = file;
  return name === file.name ? file : new File([file], name, { type, lastModified });
}

/** Of several pictures the first one is taken. */
export function checkLogo(files: readonly File[], megabytes: number): CheckedFiles {
  const { accepted, refusal } = checkFiles(files, megabytes);
  const [logo] = accepted;
  return !logo || /\.(jpe?g|png)$/i.test(logo.name)
    ? { accepted: accepted.slice(0, 1), refusal }
    : { accepted: [], refusal: 'Error! Please upload a JPEG or PNG filetype logo.' };
}

export function names(files: readonly File[]): string {
  return files.map((file) => file.name).join(', ');
}
