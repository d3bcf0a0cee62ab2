import { trimText } from '../../app/helpers';
import { find, make } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import type { Scope } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import { CARD, getCardImage } from './cardImage';
import { chipsText, makeChips, pictureAddress, showPhoto } from './parts';
import { getPlayerRow, type Players } from './players';
import { digitsOf, type ScoreRow } from './scores';

/** The end of a round: a player who has bet sees his card beside the banker's; then everybody sees the scorecard. */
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

  /** Begins with the two cards, or with the scorecard. */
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

  /** Shows the player's card beside the banker's, and then what the player has won or lost. */
  private playDuel(own: ScoreRow, banker: ScoreRow, players: Players): void {
    const side = (selector: string, row: ScoreRow) => {
      const profile = showPhoto(getPlayerRow(players, row.uid)?.head);
      find(this.duel, selector).replaceChildren(cardOf(row), profile, make('h5', 'winningHand', row.cardType ?? ''));
    };
    side('.showPlayerCard', own);
    side('.showBankerCard', banker);
    const outcome = own.win > 0 ? 'win' : own.win < 0 ? 'lose' : 'tie';
    find(this.duel, '.showYouWinLose').textContent = translate(outcome, 'upper');
    find(this.duel, '.showWinLoseAmount').replaceChildren(...writeGain(own.winAfterFee, own));
    this.duel.dataset.outcome = outcome;

    // One part comes up each second: the title, the player's card, the banker's card, the outcome, and the amount.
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

function lineOf(row: ScoreRow, players: Players): HTMLElement {
  const player = getPlayerRow(players, row.uid);
  // The colour tells how the bets went; the score also has what the banker paid for his bid.
  const mark = row.winAfterFee < 0 ? 'negative' : row.winAfterFee ? '' : 'tie';
  return make(
    'tr',
    row.kind,
    make('td', '', make('div', 'who', showPhoto(player?.head), trimText(player?.name ?? 'NoName', 8))),
    make('td', '', cardOf(row)),
    make('td', '', row.cardType ?? ''),
    make('td', '', row.kind === 'banker-row' ? '-' : makeChips(row.bet, row.betType)),
    make('td', `player-score ${mark}`, ...writeGain(row.score, row)),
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

/** Writes the amount won or lost. A drop of water marks a win that the banker could not pay in full. */
function writeGain(amount: Amount, { water, win }: ScoreRow): (string | Node)[] {
  const isDenied = Number(water) && win >= 0;
  return [`${amount > 0 ? '+' : ''}${chipsText(amount)}`, isDenied ? make('i', 'icon-drop drinkwater-icon') : ''];
}
