import { $app } from '../../app/app';
import { find, make } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';
import type { Scope, Stop } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import type { GgniuEvents } from '../../wire/ggniu';
import { chips, chipsText, photo, writeSlots } from './parts';
import { getPlayerRow, type PlayerRow, type Players } from './players';
import { betTotals } from './scores';

/** The time for which the new banker is shown. */
const POPUP_MS = 2500;

/** What lies over the table for the banker's sake: who he is, and for him the bets that he is to accept. */
export class BankerLayers {
  private readonly popup: HTMLElement;
  private readonly summary: HTMLElement;
  private stopPopup: Stop = () => {};

  /** Finds the layers in the panel. `answer` sends the banker's answer; when it returns false, the question stays. */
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

  showBankerBidPopup({ name = 'NoName', head, bid = 0 }: PlayerRow, rounds: number | undefined): void {
    photo(head, find(this.popup, 'img'));
    writeSlots(this.popup, {
      'new-banker-name': name,
      'banker-stack': chipsText(Math.floor(bid)),
      'banker-rounds': Number(rounds) ? `${rounds} ${translate('rounds', 'capitalize')}` : '',
    });
    void showMe2(this.popup, 'layerIn');
    this.stopPopup();
    this.stopPopup = this.scope.after(POPUP_MS, () => void hideMe2(this.popup, 'layerOut'));
  }

  showBetSummary(bets: GgniuEvents['acceptBetStart'][0]['betInfo']['players'], players: Players): void {
    const totals = Object.entries(betTotals(bets)).map(([slot, total]) => [slot, chipsText(total)]);
    writeSlots(this.summary, Object.fromEntries(totals));
    const rows = bets.map(({ uid, name, bet, betType }) => {
      const player = getPlayerRow(players, uid);
      const who = make('span', 'who', photo(player?.head), (name ?? player?.name ?? 'NoName').slice(0, 7));
      return make('li', '', who, chips(bet, betType));
    });
    find(this.summary, '.players-list').replaceChildren(...rows);
    this.summary.inert = false;
    void showMe2(this.summary, 'layerIn');
  }

  hideBetSummary(): void {
    // A second tap finds no button on its way out.
    this.summary.inert = true;
    void hideMe2(this.summary, 'layerOut');
  }
}
