/**
 * Whether a flag is on, or a limit is set. Servers and stored records tell it by a truth value, a number or a text:
 * "0", "false" and numbers below 0 mean no.
 */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && !(Number(flag) <= 0);

/** True for an error code, number or text. 0, "0" or no code mean success. */
export const isRefusal = (code: unknown) => Boolean(code) && Number(code) !== 0;
