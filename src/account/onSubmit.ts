/**
 * Runs `send` when the player submits the form, once at a time. The button is never disabled, since it would lose the
 * focus then.
 */
export function onSubmit(form: HTMLFormElement, send: () => Promise<void>): void {
  let isSending = false;
  form.onsubmit = async (event) => {
    event.preventDefault();
    if (isSending) return;
    isSending = true;
    try {
      await send();
    } finally {
      isSending = false;
    }
  };
}
