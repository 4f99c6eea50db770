import type { Sparse } from '../../core/back-office/filled';

export const noStatus = {
  /** Several are separated by blanks. */
  batchNumber: '',
  /** The import layout */
  importDefinition: '',
  recordCount: '',
  errorCount: '',
  totalPayAmount: '',
};

/** What an import amounts to. The steps after the first one name it by the first record. */
export type ImportStatusRecord = typeof noStatus;

export const noExceptionLine = {
  batchNumber: '',
  employeeId: '',
  employeeName: '',
  errorMessage: '',
  errorType: '',
  importFieldNumber: '',
  importLine: '',
  /** What the file says. */
  importValue: '',
  lineNumber: '',
  payGroup: '',
  payGroupEndDate: '',
  payGroupPayDate: '',
  payGroupStartDate: '',
  /** Sorts as a text. */
  priority: '',
  section: '',
};

/** Something in a line of the file that the back office can't place. */
export type ImportExceptionLine = typeof noExceptionLine;

interface ImportExceptionLists {
  /** Exceptions of client codes */
  jobCostErrors: ImportExceptionLine[];
  employeeErrors: ImportExceptionLine[];
}

/** Answers the first step and every correction. */
export interface ImportExceptionsReply extends ImportExceptionLists {
  /** A time vendor's own words, in place of hours */
  message: string;
  timeSheetImportStatus: ImportStatusRecord[];
  /** Empty when no exception is left. */
  timeSheetExceptionsReport: object[];
  employeesNotImportedReport: { employeeId: string; employeeName: string }[];
}

export interface ImportAnswer {
  JSONOUT: { responseBody: Sparse<ImportExceptionsReply> };
}

/** Its exceptions are the lines that will not be imported. */
export interface ImportReviewReply extends ImportExceptionLists {
  timeSheetImportReview: ImportReplyLine[];
  payGroupList: ImportPayGroup[];
}

export interface ImportPayGroup {
  payGroup: string;
  payGroupDescription: string;
  payGroupStartDate: string;
  payGroupEndDate: string;
  payGroupPayDate: string;
}

type ImportNumber = 'hoursUnits' | 'hoursWorked' | 'payRate';

export type ImportReplyLine = Record<ImportNumber, string | number> &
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
export type ImportReviewLine = Omit<Sparse<ImportReplyLine>, ImportNumber> &
  Record<ImportNumber, number | null>;

/** An exception line as it came, with the code or text that takes the place of its import value. */
export type CorrectedLine = Sparse<ImportExceptionLine> & { newValue: string };

/** What the back office shall make of an import value from now on. */
type CodeTranslation = Pick<
  CorrectedLine,
  'newValue' | 'errorType' | 'errorMessage' | 'section' | 'importValue'
>;

/** Names an import for the steps that follow the first, as it came. */
export type ImportReference = Pick<Sparse<ImportStatusRecord>, 'batchNumber' | 'totalPayAmount'>;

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

export const noUpdate = { batchNumber: '', currFile: '', prevFile: '', prevDate: '', prevTime: '' };

export interface SingleImportReply {
  timeSheetUpdateStatus: (typeof noUpdate)[];
  timeSheetExceptionsReport: ImportExceptionLine[];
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
