/** Servers say yes in many ways, and no also as "0". */
export const isSet = (flag: unknown) => Boolean(flag) && flag !== 'false' && !(Number(flag) <= 0);
