import { hideDlgOther } from '../../app/dialogs/dialogs';
import { lettersOf, trimText } from '../../app/helpers/words';
import { find, make, write } from '../../app/pages/elements';
import type { Scope } from '../../app/scope';
import { translate } from '../../app/texts/texts';
import { getTambolaRanks } from '../parts/patterns';
import { faceOf, picture } from '../parts/pictures';
import { amount } from '../parts/words';
import { getPlayerByUid, type PrizeWin } from './draw';
import { FIGURES, Figure } from './Figure';
import { isSelf } from './scoreBoard';
import type { Lottery } from './stage';

/** The greatest number of winners that are shown by name. */
const MOST_WINNERS = 5;
/** The greatest number of letters in a name; longer ones are cut short. */
const LONGEST_NAME = 12;

/** What lies over the room for a moment: a banner when a round starts, and a layer for each prize with its winners. */
export class Celebration {
  /** True while prizes are being cheered, in sight or not. */
  isOn = false;

  private readonly layer: HTMLElement;
  private readonly start: Figure;
  private readonly prize: Figure;
  private readonly coins: Figure;
  /** The number of the latest show, which ends those before it. */
  private lastShow = 0;

  constructor(root: HTMLElement, scope: Scope) {
    this.layer = find(root, '#tblCelebration');
    this.start = new Figure(find(root, '#tblRoundStartAni'), FIGURES.banners, scope);
    this.prize = new Figure(find(root, '#tblPrizesAni'), FIGURES.prizes, scope);
    this.coins = new Figure(find(root, '#tblCoinsAni'), FIGURES.coins, scope);
    this.layer.onclick = () => this.hide();
  }

  showRoundStart(): void {
    void hideDlgOther();
    void this.start.play('RoundStart');
  }

  /**
   * Shows prizes one after the other, until those of a later ball take their place. Without `isShown` nothing is seen,
   * but it takes as long.
   */
  async showPrizes(prizes: PrizeWin[], lottery: Lottery | undefined, isShown: boolean): Promise<void> {
    const show = ++this.lastShow;
    if (isShown) void hideDlgOther();
    this.isOn = true;
    this.layer.hidden = !isShown;
    for (const prize of prizes) {
      this.showWinners(prize, lottery);
      if (prize.uids?.some(({ uid }) => isSelf(uid))) void this.coins.play('Coin', true);
      else this.coins.stop();
      await this.prize.play(prize.pattern);
      if (show !== this.lastShow) return;
    }
    this.isOn = false;
    this.coins.stop();
    this.hide();
  }

  hide(): void {
    this.layer.hidden = true;
  }

  private showWinners({ pattern, uids }: PrizeWin, lottery: Lottery | undefined): void {
    const winners = uids ?? [];
    const rows = winners.slice(0, MOST_WINNERS).map(({ uid, amount: won }, index) => {
      const player = getPlayerByUid(lottery, uid);
      const name = String(player.name ?? '');
      // Two dots stand for the letters that are cut off.
      const shortName = lettersOf(name).length > LONGEST_NAME ? trimText(name, LONGEST_NAME - 2) : name;
      const row = make(
        'li',
        isSelf(uid) ? 'self' : '',
        make('span', 'avatar', picture(faceOf(player.head)), picture('tbl-headframe')),
        make('span', 'winnerNameBox', shortName),
        make('span', 'winAmountBox', picture('icon_chip', 'tbl-chip'), `+${amount(won)}`),
      );
      row.style.setProperty('--place', String(index));
      return row;
    });
    const others = winners.length - MOST_WINNERS;
    find(this.layer, 'ul').replaceChildren(...rows);
    write(find(this.layer, 'h2'), getTambolaRanks(pattern, 'upper'));
    write(
      find(this.layer, '.more'),
      others > 0 ? `${translate('and', 'upper')} ${others} ${translate('more players!', 'upper')}` : '',
    );
  }
}
