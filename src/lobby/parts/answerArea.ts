import { make } from '../../app/pages/elements';
import { reloadOffer } from './reloadOffer';

/**
 * Fills a part of a page with what `request` answers to a question. Rows shimmer until the answer is there; if none
 * comes, the player can ask again. Only the last question counts. The same question asked again leaves the old answer
 * in place until the new one comes.
 */
export function answerArea<Question, Answer>(
  area: Element,
  request: (question: Question) => Promise<Answer | undefined>,
  draw: (answer: Answer) => Node[],
) {
  let question: Question;
  let answer: Answer | undefined;
  let isWaiting = false;

  /** Draws the area as things stand now. An answer that can't be drawn counts as none. */
  function show(): void {
    const drawn = answer && drawnFrom(answer);
    if (drawn) area.replaceChildren(...drawn);
    else if (isWaiting) area.replaceChildren(...Array.from({ length: 8 }, () => make('div', 'skeleton')));
    else area.replaceChildren(reloadOffer(() => void ask(question)));
  }

  function drawnFrom(given: Answer): Node[] | undefined {
    try {
      return draw(given);
    } catch (error) {
      console.error(error);
      answer = undefined;
      return undefined;
    }
  }

  async function ask(next: Question): Promise<void> {
    if (next !== question) answer = undefined;
    question = next;
    isWaiting = true;
    show();
    const reply = await request(next);
    if (next !== question) return;
    answer = reply ?? answer;
    isWaiting = false;
    show();
  }
  return { ask, show };
}
