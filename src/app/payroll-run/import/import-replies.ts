import type { ReplyMessages } from '../../core/back-office/back-office';

/** What an import amounts to. The steps after the first one name it by the first record. */
export interface ImportStatusRecord {
  /** Several are separated by blanks. */
  batchNumber: string | null;
  /** The import layout */
  importDefinition: string;
  recordCount: number | string;
  errorCount: number | string;
  totalPayAmount: unknown;
}

/** Something in a line of the file that the back office can't place. */
export interface ImportExceptionLine {
  batchNumber: string;
  employeeId: string;
  employeeName: string;
  errorMessage: string;
  errorType: string;
  importFieldNumber: string;
  importLine: string;
  /** What the file says. */
  importValue: string;
  lineNumber: string;
  payGroup: string;
  payGroupEndDate: string;
  payGroupPayDate: string;
  payGroupStartDate: string;
  /** Sorts as a text. */
  priority: string;
  section: string;
}

interface ImportExceptionLists {
  /** Exceptions of client codes */
  jobCostErrors?: ImportExceptionLine[];
  employeeErrors?: ImportExceptionLine[];
}

/** Answers the first step and every correction. */
export interface ImportExceptionsReply extends ReplyMessages, ImportExceptionLists {
  /** A time vendor's own words, in place of hours */
  message?: string;
  timeSheetImportStatus?: ImportStatusRecord[] | null;
  /** Empty when no exception is left. */
  timeSheetExceptionsReport?: unknown[];
  employeesNotImportedReport?: { employeeId: string; employeeName: string }[];
}

/** Its exceptions are the lines that will not be imported. */
export interface ImportReviewReply extends ReplyMessages, ImportExceptionLists {
  timeSheetImportReview?: ImportReplyLine[];
  payGroupList?: ImportPayGroup[];
}

export interface ImportPayGroup {
  payGroup: string;
  payGroupDescription: string;
  payGroupStartDate: string;
  payGroupEndDate: string;
  payGroupPayDate: string;
}

type ImportNumber = 'hoursUnits' | 'hoursWorked' | 'payRate';

export type ImportReplyLine = Record<ImportNumber, string | number | null> &
  Record<
    | 'batchNumber'
    | 'employee'
    | 'employeeName'
    | 'payCode'
    | 'chargeDate'
    | 'division'
    | 'department'
    | 'externalPayCode'
    | 'jobCode'
    | 'location'
    | 'payAmount'
    | 'project'
    | 'shiftCode',
    string
  >;

/** A line that is ready for the timesheets. */
export type ImportReviewLine = Omit<ImportReplyLine, ImportNumber> &
  Record<ImportNumber, number | null>;

/** An exception line with the code or text that takes the place of its import value. */
export type CorrectedLine = ImportExceptionLine & { newValue: string };

/** What the back office shall make of an import value from now on. */
type CodeTranslation = Pick<
  CorrectedLine,
  'newValue' | 'errorType' | 'errorMessage' | 'section' | 'importValue'
>;

/** Names an import for the steps that follow the first. */
export type ImportReference = Partial<Pick<ImportStatusRecord, 'batchNumber' | 'totalPayAmount'>>;

export interface ImportCorrections extends ImportReference {
  jobCostErrors?: CorrectedLine[];
  employeeErrors?: CorrectedLine[];
  jobCostTranslatedCodes?: CodeTranslation[];
}

/** Which hours are asked of the time vendor, as the roster says it. */
export interface VendorHours {
  batchNumber: string;
  payGroup: string[];
  periodStart: string;
  periodEnd: string;
}

export interface SingleImport {
  importFileLayout: string;
  importFile: string;
  /** The user was asked whether the hours of an earlier file may go … */
  responseReload: boolean;
  /** … and said yes. */
  reloadFile: boolean;
}

export interface SingleImportReply extends ReplyMessages {
  timeSheetUpdateStatus?: {
    batchNumber: string;
    currFile: string;
    prevFile: string;
    prevDate: string;
    prevTime: string;
  }[];
  timeSheetExceptionsReport?: ImportExceptionLine[];
}

export interface NewImportLayout {
  importDefinition: {
    tsTemplateName: string;
    tsImportDelimiter: 'Comma' | 'Tab';
    tsImportSalariedEmployee: boolean;
    tsImportStartRowNumber: number;
  };
  importLayout: LayoutEntry[];
}

export interface LayoutEntry {
  /** The column's place in the file, counted from 1 */
  position: number;
  selectedValue: string;
  payCode?: string;
}
