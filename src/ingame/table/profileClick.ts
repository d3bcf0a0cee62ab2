/** So long (ms) a finger may still mean a button that has just gone from over a photo. */
const LINGER = 500;

let until = 0;

export function disableProfileClick(): void {
  until = Date.now() + LINGER;
}

export const isProfileClickDisabled = () => Date.now() < until;
