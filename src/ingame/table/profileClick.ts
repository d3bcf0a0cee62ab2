/** The time after a button over a photo has gone in which a tap there may still be meant for the button. */
const LINGER_MS = 500;

/** The moment until which photos ignore taps, in ms like `Date.now()`. */
let disabledUntil = 0;

/** Makes photos ignore taps for a moment. Called when a button that covered one has gone. */
export function disableProfileClick(): void {
  disabledUntil = Date.now() + LINGER_MS;
}

export const isProfileClickDisabled = () => Date.now() < disabledUntil;
