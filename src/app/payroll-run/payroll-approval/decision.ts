/*
 * Checks an approver's choice and note, builds the decision to be sent, and prepares stored notes
 * for display. faultOf comes first: decisionOn takes a choice that has been made and checks
 * nothing itself. Line breaks travel as "<br>" and are turned back for reading.
 */
import type { Sparse } from '../../core/back-office/filled';
import { linedText } from '../../core/ui/text/line-breaks';
import { joined } from '../../core/ui/text/texts';
import type { ApprovalBatch, ApprovalDecision, ApprovalNote } from './payroll-approval-service';

/**
 * Must be changed together with the list below, which tells the user what it accepts. Line breaks
 * pass as blanks.
 */
const allowed = /^[A-Za-z0-9.,#$%&*()\-+=:"'/?<>\s]*$/;
const allowedList =
  'Period (.)\nComma (,)\nPound (#)\nDollar ($)\nPercent (%)\nAmpersand (&)\nStar (*)\nDash (-)\nPlus (+)\n' +
  'Equal (=)\nColon (:)\nQuote ("")\nApostrophe (\')\nForward Slash (/)\nQuestion Mark (?)\n' +
  'Angle Brackets (<>)\nRound Brackets ()\nBlank Space';

/** Why a decision can't be sent. An approval has no note. */
export function faultOf(approves: boolean | null, note: string): string | undefined {
  // Has to come first: null is falsy and would otherwise be treated as a denial.
  if (approves === null) return 'Please choose first whether you approve or deny this payroll.';
  if (approves) return undefined;
  if (!note) return 'A note is mandatory if the payroll batch has not been approved.';
  if (allowed.test(note)) return undefined;
  return `Invalid character(s) used.\nAllowed characters include:\n\n${allowedList}`;
}

export function decisionOn(
  { batchNumber, recordChecksum }: ApprovalBatch,
  approvePayroll: boolean,
  note: string,
): ApprovalDecision {
  // An approval has no denyComment at all, even if a note was typed. "\r\n" is tried before its
  // parts, so "a\r\nb" becomes "a<br>b" with one break, not two.
  return {
    batchNumber,
    approvePayroll,
    recordChecksum,
    ...(!approvePayroll && { denyComment: note.replace(/\r\n|\r|\n/g, '<br>') }),
  };
}

export function captionOfNote({ dateSubmitted, timeSubmitted }: Sparse<ApprovalNote>): string {
  // A missing date or time drops its whole phrase, so no "on" or "at" is left dangling.
  return joined(
    ' ',
    'Note created',
    dateSubmitted && `on ${dateSubmitted}`,
    timeSubmitted && `at ${timeSubmitted}`,
  );
}

/** A stored note has "<br>" where a new line begins. */
export function linesOfNote(denyComment: string | null | undefined): string {
  return linedText(denyComment);
}
