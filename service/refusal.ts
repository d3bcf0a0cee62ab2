/** An error that refuses a request, with a code and a reason for the player. */
export class Refusal extends Error {
  constructor(
    readonly code: number | string,
    message: string,
    /** Further fields of the reply that tells the refusal. */
    readonly more: object = {},
  ) {
    super(message);
  }
}
