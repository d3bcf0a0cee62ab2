/** The time for which a tap on a photo may still mean a button that has just gone from over it. */
const LINGER_MS = 500;

let disabledUntil = 0;

/** Makes photos ignore taps for a moment, when a button over them has gone. */
export function disableProfileClick(): void {
  disabledUntil = Date.now() + LINGER_MS;
}

export const isProfileClickDisabled = () => Date.now() < disabledUntil;
