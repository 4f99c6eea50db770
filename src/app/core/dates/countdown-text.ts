/** Remaining time as "1 minutes 30 second(s). "; the words bring their own blanks. */
export function countdownText(
  remainingMs: number,
  minutesWord = ' minutes ',
  secondsWord = ' second(s). ',
): string {
  const minutes = Math.floor((remainingMs % 3_600_000) / 60_000);
  const seconds = Math.floor((remainingMs % 60_000) / 1000);
  return `${minutes > 0 ? minutes + minutesWord : ''}${seconds}${secondsWord}`;
}
