/** For a pause that belongs to no `Scope`: it always ends. */
export const wait = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms));
