import { make } from '../../app/pages/elements';
import { ajaxJsonp } from '../../app/requests';

/** The time without typing after which the service is asked whether the name is free. */
const PAUSE_MS = 500;
/** The code with which the service says that a name is taken. Any other answer means that it is free. */
const TAKEN = '1';

/** Shows with a tick or a cross in the field whether the name in it can be had. */
export function nameCheck(field: HTMLInputElement) {
  const mark = make('i');
  field.after(mark);
  let timer: ReturnType<typeof setTimeout> | undefined;

  function show(result?: 'tick' | 'cross'): void {
    clearTimeout(timer);
    mark.className = result ? `icon-${result} result-mark` : 'result-mark';
  }

  async function ask(): Promise<void> {
    const acc = field.value;
    let refusal = '';
    // A refusal is kept for the mark, and told in no notice.
    const refused = (code: string) => {
      refusal = code;
      return true;
    };
    const reply = await ajaxJsonp('existedAccount.php', { acc }, { hidesProgress: true, refused });
    if (field.value === acc && (reply || refusal)) show(refusal === TAKEN ? 'cross' : 'tick');
  }

  field.addEventListener('input', () => {
    // A shorter name gets its cross without a question to the service.
    if (field.value.length < 4) return show('cross');
    show();
    timer = setTimeout(ask, PAUSE_MS);
  });
  show();
  return { clear: () => show(), isCrossed: () => mark.classList.contains('icon-cross') };
}
