/**
 * Maps the ending of a file name, in any case, to a media type: 'Report.Pdf' is looked up as 'PDF'
 * and gives 'application/pdf', while a null name or an unlisted ending gives
 * 'application/octet-stream'.
 */
const mediaTypes: Partial<Record<string, string>> = {
  XLS: 'application/vnd.ms-excel',
  XLT: 'application/vnd.ms-excel',
  XLSX: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  XLSB: 'application/vnd.ms-excel.sheet.binary.macroEnabled.12',
  XLSM: 'application/vnd.ms-excel.sheet.macroEnabled.12',
  XLTX: 'application/vnd.openxmlformats-officedocument.spreadsheetml.template',
  DOC: 'application/msword',
  DOCX: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  PDF: 'application/pdf',
  CSV: 'text/plain',
  TXT: 'text/plain',
  ZIP: 'text/zip',
};

/** By the ending of the file's name. */
export function mediaTypeOf(fileName: string | null): string {
  return (
    mediaTypes[(fileName ?? '').split('.').at(-1)!.toUpperCase()] ?? 'application/octet-stream'
  );
}
