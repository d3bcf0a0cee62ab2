import { trimText } from '../../app/helpers';
import { find, make } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import type { Scope } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import { CARD, getCardImage } from './cardImage';
import { chips, chipsText, photo, pictureAddress } from './parts';
import { getPlayerRow, type Players } from './players';
import { digitsOf, type ScoreRow } from './scores';

/** What comes of the round: a bettor sees his card against the banker's, and then everybody the scorecard. */
export class ShowDown {
  private readonly duel: HTMLElement;
  private readonly scorecard: HTMLElement;
  /** The scope of the two cards, while they are on the screen. */
  private playing: Scope | undefined;

  constructor(
    panel: HTMLElement,
    private readonly scope: Scope,
  ) {
    this.duel = find(panel, '.showdown-div-container');
    this.scorecard = find(panel, '.scorecard');
    find(this.scorecard, '.scorecard-buttons button').onclick = () => this.hide();
  }

  start(rows: ScoreRow[], players: Players, withDuel: boolean): void {
    find(this.scorecard, 'tbody').replaceChildren(...rows.map((row) => lineOf(row, players)));
    const [banker, own] = (['banker-row', 'my-row'] as const).map((kind) => rows.find((row) => row.kind === kind));
    if (withDuel && banker && own) this.playDuel(own, banker, players);
    else void showMe2(this.scorecard, 'layerIn');
  }

  /** Lets the two cards make way for the scorecard. */
  closeShowDown(): void {
    if (!this.playing) return;
    this.hide();
    void showMe2(this.scorecard, 'layerIn');
  }

  hide(): void {
    this.playing?.close();
    this.playing = undefined;
    for (const layer of [this.duel, this.scorecard]) void hideMe2(layer, 'layerOut');
  }

  private playDuel(own: ScoreRow, banker: ScoreRow, players: Players): void {
    const side = (selector: string, row: ScoreRow) => {
      const profile = photo(getPlayerRow(players, row.uid)?.head);
      find(this.duel, selector).replaceChildren(cardOf(row), profile, make('h5', 'winningHand', row.cardType ?? ''));
    };
    side('.showPlayerCard', own);
    side('.showBankerCard', banker);
    const outcome = own.win > 0 ? 'win' : own.win < 0 ? 'lose' : 'tie';
    find(this.duel, '.showYouWinLose').textContent = translate(outcome, 'upper');
    find(this.duel, '.showWinLoseAmount').replaceChildren(...gain(own.winAfterFee, own));
    this.duel.dataset.outcome = outcome;

    // Banner, own card, the banker's, the outcome, the amount: one each second.
    const parts = this.duel.querySelectorAll<HTMLElement>('[data-step]');
    const showStep = (step: number) => {
      for (const part of parts) part.classList.toggle('shown', Number(part.dataset.step) <= step);
    };
    this.playing?.close();
    this.playing = this.scope.child();
    showStep(0);
    for (const step of [1, 2, 3, 4]) this.playing.after(1000 * step, () => showStep(step));
    void showMe2(this.duel, 'layerIn');
  }
}

/** A row of the scorecard. */
function lineOf(row: ScoreRow, players: Players): HTMLElement {
  const player = getPlayerRow(players, row.uid);
  const mark = row.winAfterFee < 0 ? 'negative' : row.winAfterFee ? '' : 'tie';
  return make(
    'tr',
    row.kind,
    make('td', '', make('div', 'who', photo(player?.head), trimText(player?.name ?? 'NoName', 8))),
    make('td', '', cardOf(row)),
    make('td', '', row.cardType ?? ''),
    make('td', '', row.kind === 'banker-row' ? '-' : chips(row.bet, row.betType)),
    make('td', `player-score ${mark}`, ...gain(row.score, row)),
  );
}

/** The picture of a card, blank until its digits are drawn. */
function cardOf({ card, cardColor = 'blue' }: ScoreRow): HTMLElement {
  const image = make('img', 'player-card');
  image.alt = digitsOf(card);
  image.src = pictureAddress('ggn-scratch-card-base');
  void getCardImage(image.alt, cardColor, CARD.width, CARD.height).then((picture) => {
    image.src = picture;
  });
  return image;
}

/** The amount won or lost. A drop of water marks a win that the banker could not pay. */
function gain(amount: Amount, { water, win }: ScoreRow): (string | Node)[] {
  const isDenied = Number(water) && win >= 0;
  return [`${amount > 0 ? '+' : ''}${chipsText(amount)}`, isDenied ? make('i', 'icon-drop drinkwater-icon') : ''];
}
