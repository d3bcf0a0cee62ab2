/** Resolves after so many milliseconds, even if the page or the table that waits is gone by then. */
export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
