/** A request that came to nothing for a reason to be told: it was refused, or never sent. */
export class Refusal extends Error {}
