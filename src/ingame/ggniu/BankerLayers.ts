import { $app } from '../../app/app';
import { find, make } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import type { Scope, Stop } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { GgniuEvents } from '../../wire/ggniu';
import { chipsText, makeChips, showPhoto, writeSlots } from './parts';
import { getPlayerRow, type PlayerRow, type Players } from './players';
import { betTotals } from './scores';

/** The time for which the new banker is shown. */
const POPUP_MS = 2500;

/** The two layers about the banker: one shows everybody who he is, the other asks him to accept the bets. */
export class BankerLayers {
  private readonly popup: HTMLElement;
  private readonly summary: HTMLElement;
  private stopPopup: Stop = () => {};

  /** `answer` sends the banker's answer; when it returns false, the question stays. */
  constructor(
    panel: HTMLElement,
    private readonly scope: Scope,
    answer: (command: 'acceptBet' | 'rejectBet') => boolean,
  ) {
    this.popup = find(panel, '.banker-bid-popup');
    this.summary = find(panel, '.bet-summary');
    for (const command of ['acceptBet', 'rejectBet'] as const) {
      find(this.summary, `.${command}`).onclick = () => {
        $app.playSound('menuTap');
        if (answer(command)) this.hideBetSummary();
      };
    }
  }

  /** Shows for a moment who has got the bank, with which bid and for how many rounds. */
  showBankerBidPopup({ name = 'NoName', head, bid = 0 }: PlayerRow, rounds: number | undefined): void {
    showPhoto(head, find(this.popup, 'img'));
    writeSlots(this.popup, {
      'new-banker-name': name,
      'banker-stack': chipsText(Math.floor(bid)),
      'banker-rounds': Number(rounds) ? `${rounds} ${translate('rounds', 'capitalize')}` : '',
    });
    void showMe2(this.popup, 'layerIn');
    this.stopPopup();
    this.stopPopup = this.scope.after(POPUP_MS, () => void hideMe2(this.popup, 'layerOut'));
  }

  /** Asks the banker whether he accepts these bets. */
  showBetSummary(bets: GgniuEvents['acceptBetStart'][0]['betInfo']['players'], players: Players): void {
    const totals = Object.entries(betTotals(bets)).map(([slot, total]) => [slot, chipsText(total)]);
    writeSlots(this.summary, Object.fromEntries(totals));
    const rows = bets.map(({ uid, name, bet, betType }) => {
      const player = getPlayerRow(players, uid);
      const nameTag = make(
        'span',
        'who',
        showPhoto(player?.head),
        String(name ?? player?.name ?? 'NoName').slice(0, 7),
      );
      return make('li', '', nameTag, makeChips(bet, betType));
    });
    find(this.summary, '.players-list').replaceChildren(...rows);
    this.summary.inert = false;
    void showMe2(this.summary, 'layerIn');
  }

  hideBetSummary(): void {
    // While the layer goes, a second tap presses nothing.
    this.summary.inert = true;
    void hideMe2(this.summary, 'layerOut');
  }
}
