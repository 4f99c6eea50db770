import { asChosen } from '../../core/files/as-chosen';
import { base64, binaryText } from '../../core/files/base64';
import { names, type CheckedFiles } from '../../core/ui/file-chooser/check-files';

const texts = ['csv', 'txt', 'xml'];
const workbooks = ['xls', 'xlsx', 'xlsm', 'xlsb'];

/** The last ending decides, whatever else the name holds. */
export function endingOf({ name }: File): string {
  return name.slice(name.lastIndexOf('.') + 1).toLowerCase();
}

/** For `app-file-chooser`: the name may be any, and the file as large as it is. */
export function checkTimesheetFiles(files: readonly File[]): CheckedFiles {
  const isKnown = (file: File) => [...texts, ...workbooks].includes(endingOf(file));
  const accepted = files.filter((file) => file.size && isKnown(file));
  const refusal = files.every(isKnown)
    ? `The file(s) are empty: ${names(files.filter(({ size }) => !size))}`
    : 'Please select the .csv , .txt , .xls, .xlsx or .xml file you wish to import';
  return { accepted, refusal: accepted.length < files.length ? refusal : '' };
}

/** Text, or of a workbook a character for each byte */
export async function readTimesheetFile(chosen: File): Promise<string> {
  const file = await asChosen(chosen);
  const bytes = new Uint8Array(await file.arrayBuffer());
  const isText = texts.includes(endingOf(file)) ? !isWorkbook(bytes) : !!utf16Of(bytes);
  return isText ? decoded(bytes) : binaryText(bytes);
}

/** Some are only called .csv. */
function isWorkbook(bytes: Uint8Array): boolean {
  return ['PK\x03\x04', '\xD0\xCF\x11\xE0'].includes(binaryText(bytes.subarray(0, 4)));
}

/** Texts that are only called .xls begin with such a mark, too. */
function utf16Of([first, second]: Uint8Array): string | undefined {
  if (first === 0xff && second === 0xfe) return 'utf-16le';
  return first === 0xfe && second === 0xff ? 'utf-16be' : undefined;
}

/** Spreadsheet programs write texts also in the character set of their system, or as UTF-16 behind a mark. */
function decoded(bytes: Uint8Array): string {
  const utf16 = utf16Of(bytes);
  if (utf16) return new TextDecoder(utf16).decode(bytes);
  try {
    return new TextDecoder('utf-8', { fatal: true }).decode(bytes);
  } catch {
    return new TextDecoder('windows-1252').decode(bytes);
  }
}

/** As UTF-8 only when a character needs more than a byte: the file reader expects it so. */
export function encodeContent(content: string): string {
  const codes = Array.from(content, (character) => character.codePointAt(0)!);
  return base64(
    codes.some((code) => code > 255) ? new TextEncoder().encode(content) : Uint8Array.from(codes),
  );
}
