import { $app } from '../../app/app';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { trimText } from '../../app/helpers';
import { sameId } from '../../app/ids';
import { find, make, write } from '../../app/pages/elements';
import { format_date, secToTime } from '../../app/texts/dates';
import { myRound } from '../../app/texts/numbers';
import { localize, translate } from '../../app/texts/texts';
import type { GgniuEvents } from '../../wire/ggniu';
import { BankerLayers } from './BankerLayers';
import { BetSlide } from './BetSlide';
import { Chat } from './Chat';
import { actionOf, isBanker, type PlayerAction, readAmount } from './choices';
import type { GgniuTable } from './GgniuTable';
import { hasPictureSearch, PictureBox } from './PictureBox';
import { chipsText, makeChips, showPhoto, writeSlots } from './parts';
import { bankerOf, getPlayerRow, type PlayerRow } from './players';
import { ScratchCard } from './ScratchCard';
import { ShowDown } from './ShowDown';
import { Slides } from './Slides';
import './panel.css';
import './chat.css';
import './layers.css';

/** The captions of the button below the chat, by what it offers. */
const LABELS: Record<PlayerAction, () => string> = {
  'buy-in': () => 'BUY-IN',
  'top-up': () => 'TOP-UP',
  bid: () => translate('bid banker', 'capitalize'),
  bet: () => translate('place bet', 'capitalize'),
  'cancel-bet': () => translate('cancel bet', 'capitalize'),
};

/** The clock is highlighted for this many seconds at its end. */
const HURRY_SECONDS = 5;

const nameOf = ({ name }: PlayerRow) => trimText(name || 'Noname', 8);

/** The page of one table: its bars, its chat, and all that comes up over the chat. */
export class Panel {
  readonly root: HTMLElement;
  readonly chat: Chat;
  readonly slides: Slides;
  readonly banker: BankerLayers;
  readonly scratchCard: ScratchCard;
  readonly showDown: ShowDown;
  private readonly betSlide: BetSlide;
  private readonly bidInput: HTMLInputElement;

  constructor(
    private readonly table: GgniuTable,
    page: HTMLElement,
  ) {
    const { scope, tableId } = table;
    const root = make('div', 'fq-ggniu-main-container darkTheme', page.cloneNode(true));
    // Several panels may be open, and no two elements may have the same id.
    for (const part of root.querySelectorAll('[id]')) part.id += `-${tableId}`;
    root.id = `game-table-${tableId}`;
    localize(root);
    scope.add(() => root.remove());
    this.root = root;
    this.chat = new Chat(root, scope);
    this.slides = new Slides(root);
    this.banker = new BankerLayers(root, scope, (command) => table.order({ command }));
    this.scratchCard = new ScratchCard(root);
    this.showDown = new ShowDown(root, scope);
    this.betSlide = new BetSlide(this.slides.elementOf('bet'), {
      placeBet: (amount, betType) => table.orderAndWait({ command: 'placeBet', amount, betType }),
      topUp: () => {
        this.slides.close('bet');
        void table.buyChips();
      },
    });
    this.bidInput = find(root, '.place-bid-row input');
    this.wireBars();
    this.wireChat();
    this.setBidder();
  }

  private wireBars(): void {
    const { table, root } = this;
    const { gameTableFunc } = $app;
    const taps = {
      '.hamburger-content': () => gameTableFunc.showGameMenu(table),
      '.history-icon': () => gameTableFunc.showHandDetail(table),
      '.live-icon': () => table.showLiveScore(),
      '.minimize-container': () => $app.switchAllTable(),
      '.enlarge-screen': () => $app.switchTable(table.idx),
      '.info-tab': () => this.slides.toggle('info'),
      '.bet-bid-tab': () => this.act(),
    };
    for (const [selector, tap] of Object.entries(taps)) find(root, selector).onclick = tap;
    find(root, '.place-bid-row').onsubmit = (event) => {
      event.preventDefault();
      $app.playSound('menuTap');
      const { amount, isValid } = readAmount(this.bidInput.value, {
        min: table.minNextBid,
        max: table.own?.wallet ?? 0,
      });
      this.bidInput.value = String(amount);
      if (isValid && table.order({ command: 'bidBanker', amount })) this.slides.close('bid');
    };
  }

  private wireChat(): void {
    const { table, root } = this;
    const input = find<HTMLInputElement>(root, '.bottom-bar-chat');
    find(root, '.chat-row').onsubmit = (event) => {
      event.preventDefault();
      $app.playSound('menuTap');
      // A text that could not be sent stays in the field.
      if (!input.value.trim() || table.say('chatText', input.value)) input.value = '';
      input.blur();
    };
    const box = new PictureBox(this.slides.elementOf('gif'), table.scope, (url) => {
      if (table.say('chatImage', url)) this.slides.close('gif');
    });
    const button = find(root, '.bottom-bar-gif');
    button.hidden = !hasPictureSearch();
    button.onclick = () => {
      box.show();
      this.slides.toggle('gif');
    };
  }

  /** Does what the button below the chat offers. */
  private act(): void {
    const action = actionOf(this.table);
    if (action === 'bid' || action === 'bet') this.slides.toggle(action);
    else $app.playSound('menuTap');
    if (action === 'cancel-bet') this.table.orderAndWait({ command: 'cancelBet' });
    else if (action === 'buy-in' || action === 'top-up') void this.table.buyChips();
  }

  draw(): void {
    const { table, root } = this;
    const action = actionOf(table);
    const tab = find(root, '.bet-bid-tab');
    tab.hidden = !action || !table.joined;
    tab.dataset.action = action;
    if (action) write(tab, LABELS[action]());
    for (const slide of ['bid', 'bet'] as const) if (action !== slide) this.slides.close(slide);
    if (action === 'bet') this.betSlide.offer(table.betLimit);
    for (const part of root.querySelectorAll<HTMLInputElement>('.bottom-bar-chat, .bottom-bar-gif')) {
      part.disabled = !table.seated;
    }
    if (!table.seated) this.scratchCard.hide();
    this.setTableInfo();
    this.setPlayerInfo();
  }

  private setTableInfo(): void {
    const { tableId, modeName = '', tableInfo, gameInfo } = this.table;
    const { minBet = 0, betMode = 1 } = tableInfo;
    writeSlots(find(this.root, '.table-details'), { 'min-bet': chipsText(minBet) });
    writeSlots(this.root, {
      'table-id': tableId,
      'game-mode': modeName,
      // A normal bet can be lost `betMode` times over, so a player needs that many times its amount.
      factor: betMode,
      'normal-bet-min-balance': chipsText(minBet * betMode),
      'min-bid': chipsText(gameInfo?.forcedBet?.minBid),
      'round-id': gameInfo?.roundId ?? '-',
      'start-time': gameInfo?.startTime ? format_date(gameInfo.startTime, 'DD/MM/YY') : '-',
      bankerCounter: gameInfo?.bankerCounter ?? 0,
      bankerRounds: gameInfo?.bankerRounds ?? 0,
    });
  }

  private setPlayerInfo(): void {
    const { root, table } = this;
    const { own, players, seated } = table;
    // The banker plays with the chips of his bid. When he has lost them all, he still has the bank while he is asked to
    // top up.
    const banker = bankerOf(players) ?? players.find((row) => row.seated && sameId(row.uid, table.gameInfo?.bankerUid));
    writeSlots(root, {
      'me-details-name': own ? nameOf(own) : '',
      'me-details-chips': seated ? chipsText(own?.wallet) : translate('spectator', 'capitalize'),
      showBalance: own ? chipsText(own.wallet) : '',
      'banker-name': banker ? nameOf(banker) : 'No Banker',
      'banker-chips': banker ? chipsText(Math.floor(banker.bid ?? 0)) : '-',
    });
    showPhoto(own?.head, find(root, '.me-info-div img'));
    showPhoto(banker?.head, find(root, '.banker-info-content img'));
    find(root, '.sides').classList.toggle('bidding', table.status === 'BIDBANKER' && !banker);
    find(root, '.banker-badge-img').hidden = !isBanker(table);

    // The player himself comes first.
    const seats = players.filter((row) => row.seated).sort((a, b) => Number(b === own) - Number(a === own));
    const items = seats.map((row) => {
      const wallet = make('small', '', chipsText(myRound(row.wallet ?? 0)));
      const item = make('li', row === banker ? 'banker' : '', showPhoto(row.head), make('b', '', nameOf(row)), wallet);
      if (row.bet) item.append(makeChips(row.bet, row.betType));
      item.setAttribute('uid', String(row.uid));
      return item;
    });
    find(root, '.player-list').replaceChildren(...items);
    writeSlots(root, { 'player-count': items.length });
  }

  /** Shows the highest bid so far; without one, the auction begins at the table's least bid. */
  setBidder(bid?: GgniuEvents['bidBankerConfirmed'][0]): void {
    const { players, gameInfo, selfUid } = this.table;
    for (const box of this.root.querySelectorAll('.highest-bidder-content')) {
      showPhoto(getPlayerRow(players, bid?.uid)?.head, find(box, 'img'));
      box.classList.toggle('own', sameId(bid?.uid, selfUid));
    }
    writeSlots(this.root, {
      'hbidder-name': bid?.playerName ?? translate('no bidder', 'capitalize'),
      'hbidder-amount': bid ? chipsText(bid.amount) : '-',
    });
    this.offerBid(bid?.minNextBid ?? gameInfo?.forcedBet?.minBid ?? 0);
  }

  /** Writes the least bid into the field, unless the player is typing there. */
  offerBid(least: number): void {
    if (document.activeElement !== this.bidInput) this.bidInput.value = String(least);
  }

  setTxtCountDown(seconds: number): void {
    const clock = find(this.root, '.countdown-second');
    write(clock, secToTime(seconds, '0:00'));
    clock.classList.toggle('hurry', seconds > 0 && seconds <= HURRY_SECONDS);
  }

  setCollapsed(collapsed: boolean): void {
    const [enlarge, minimize] = [find(this.root, '.enlarge-screen'), find(this.root, '.minimize-container')];
    if (enlarge.hidden === collapsed) {
      // Both buttons stand in one place: the second tap of a double tap on one of them doesn't mean the other.
      enlarge.inert = minimize.inert = true;
      this.table.scope.after(DOUBLE_TAP_MS, () => {
        enlarge.inert = minimize.inert = false;
      });
    }
    enlarge.hidden = !collapsed;
    minimize.hidden = collapsed;
    // The first two tables have the upper half of the canvas.
    this.root.classList.toggle('upperQuadrant', collapsed && this.table.idx < 2);
    this.root.classList.toggle('lowerQuadrant', collapsed && this.table.idx >= 2);
    // Some messages may have come while another table covered this one.
    this.chat.scrollToEnd('instant');
  }
}
