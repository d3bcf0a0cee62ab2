/**
 * Whether a flag of a server says yes. It may come as a truth value, a number or a text: "0", "false" and numbers below
 * 0 say no.
 */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && !(Number(flag) <= 0);

/** True for an error code, number or text. 0, "0" or no code mean success. */
export const isRefusal = (code: unknown) => Boolean(code) && Number(code) !== 0;
