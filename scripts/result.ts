/** A row of the table that `npm run bench` prints. */
export interface Result {
  measured: string;
  portal: string;
  other?: string;
  /** How many times the other's cost the portal's is: below 1, the portal is the cheaper one. */
  ratio?: string;
  goal?: string;
}
