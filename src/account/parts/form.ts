import type { RequestOptions } from '../../app/contracts/libraries';
import { type NoticeOptions, showNotice } from '../../app/dialogs/notices';
import { find, finder, make, words, write } from '../../app/pages/elements';
import { translate } from '../../app/texts/texts';
import { copyrightLine } from '../copyrightLine';
import { onSubmit } from '../onSubmit';
import './pages.css';

export type Field = HTMLInputElement | HTMLTextAreaElement | HTMLSelectElement;
/** The class of the notice with a complaint, such as "warn" or "error". */
type NoticeClass = NonNullable<NoticeOptions['class']>;

/**
 * What must hold before a form is sent, the field that it is about, and the complaint that the player reads otherwise;
 * without one, `NOT_FILLED`.
 */
export type Check = [holds: unknown, field: Field, complaint?: string];

const NOT_FILLED = 'One or more fields have not been filled up correctly. Please try again.';

export const filled = (...fields: Field[]): Check[] => fields.map((field) => [field.value, field]);

export type Form = ReturnType<typeof formOf>;

/**
 * A form on a page. Its inputs with `data-icon` get their icon and label, and a line above its button keeps saying
 * what is wrong when the notice has gone.
 */
export function formOf(root: HTMLElement) {
  const element = root instanceof HTMLFormElement ? root : find<HTMLFormElement>(root, 'form');
  element.noValidate = true;
  for (const input of element.querySelectorAll<HTMLInputElement>('input[data-icon]')) addIconAndLabel(input);
  writeCopyrightLine(root);

  const errorLine = make('p', 'error-line');
  element.querySelector('[type="submit"]')?.before(errorLine);
  const clearComplaints = () => {
    write(errorLine, '');
    for (const field of element.querySelectorAll('[aria-invalid]')) field.removeAttribute('aria-invalid');
  };
  element.addEventListener('input', clearComplaints);

  function complain(msg: string, noticeClass: NoticeClass): void {
    write(errorLine, translate(msg));
    showNotice({ msg, class: noticeClass });
  }

  return {
    element,
    find: finder<HTMLInputElement>(root),
    complain,
    clearComplaints,

    /** Runs `send` when the player submits the form, once at a time. */
    onSubmit(send: () => Promise<void>): void {
      onSubmit(element, () => {
        clearComplaints();
        return send();
      });
    },

    /**
     * Whether all checks hold. Otherwise the player reads the first complaint and gets the focus in its field; all
     * fields with the same complaint are marked.
     */
    passes(checks: Check[], noticeClass: NoticeClass = 'warn'): boolean {
      const failed = checks.filter(([holds]) => !holds);
      const [, first, complaint = NOT_FILLED] = failed[0] ?? [];
      if (!first) return true;
      for (const [, field, text = NOT_FILLED] of failed) if (text === complaint) field.ariaInvalid = 'true';
      first.focus();
      complain(complaint, noticeClass);
      return false;
    },

    /** The options for a request: its refusal is told in the form too. */
    requestOptions: (noticeClass: NoticeClass = 'error') =>
      ({
        refused(_code, { errMsg }) {
          complain(errMsg || 'errDefault', noticeClass);
          // With `true` the request shows no notice of its own.
          return true;
        },
      }) satisfies RequestOptions,

    clear(): void {
      element.reset();
      clearComplaints();
    },
  };
}

/** Writes the copyright line of a page, if it has one. Only the login page names another year. */
export function writeCopyrightLine(root: HTMLElement): void {
  write(root.querySelector('.fq-credits'), copyrightLine(2020));
}

/**
 * Gives an input its icon and its label, which is its placeholder as well. One with `data-clear` also gets a cross,
 * which empties it once the page has called `$app.loaded`.
 */
function addIconAndLabel(input: HTMLInputElement): void {
  const name = words(input.dataset.i18n?.replace('[placeholder]', '') ?? '', 'visually-hidden');
  const label = make('label', 'field', make('i', `icon-${input.dataset.icon}`), name);
  input.classList.add('form-control');
  input.name ||= input.id;
  input.replaceWith(label);
  label.append(input);
  if (input.hasAttribute('data-clear')) label.append(make('i', 'icon-cross2'));
}
