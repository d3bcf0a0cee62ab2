/** Makes an error of anything that may be thrown: a report needs a message and a stack. */
export const asError = (thrown: unknown) => (thrown instanceof Error ? thrown : new Error(String(thrown)));
