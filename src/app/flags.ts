/** True for a yes. Servers write it in many ways, and no also as "0". */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && !(Number(flag) <= 0);

/** True for an error code, number or text. 0, "0" or no code mean success. */
export const isRefusal = (code: unknown) => Boolean(code) && Number(code) !== 0;
