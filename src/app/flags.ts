/** Servers say yes in many ways, and no also as "0". */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && !(Number(flag) <= 0);

/** They refuse with a number or a text; 0 is none, also as "0". */
export const isRefusal = (code: unknown) => Boolean(code) && Number(code) !== 0;
