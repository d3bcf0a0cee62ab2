/** Resolves after so many milliseconds. The pause belongs to no `Scope`, since it always ends. */
export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
