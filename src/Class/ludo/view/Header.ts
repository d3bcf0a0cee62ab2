import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { countDown } from '../../../app/countDown';
import { trimText } from '../../../app/helpers/words';
import type { Scope, Stop } from '../../../app/scope';
import { upper } from '../../../app/texts/texts';
import { shrink } from '../../../ingame/canvas/writing';
import type { Amount } from '../../../wire/basics';
import type { LudoArena } from '../../../wire/http/lobby';
import { ARENAS, MODES } from '../arenas';
import { clockText, deadlineOf, isRunning, type Match } from '../match';
import { ludoLayout } from '../Setting/LudoBoard';
import { TEXTS } from '../texts';
import { digits, iconButton, inRow, Photo, picture, put, wholeAmount, words } from './parts';

export interface HeaderHooks {
  menu(): void;
  exit(): void;
  surrender(): void;
}

/** The places (y) of the lines on the plate with the clock, from its middle, and in `room` their greatest width. */
const PLATE = { names: -62, clock: -8, label: 55, round: 90, room: 390 };
/** The greatest width of a line with an amount, which stands between the plate and the edge of the table. */
const AMOUNT_LINE = 325;

/** The top of the table: before a match the player and his credit, then the arena, the clock and the pot. */
export class Header extends Container {
  private readonly lobbyHeader = new Container();
  private readonly avatar = new Photo(100, -102, -2);
  private readonly username = words('', { x: -42, y: -22, size: 30, align: 0 });
  private readonly credit = digits('', { x: -4, y: 22, size: 30, colour: 0xffd95a, align: 0 });

  private readonly gameHeader = new Container({ visible: false });
  private readonly surrenderBtn: Container;
  private readonly plate = new Container();
  /** The lines that tell the pot, and what a captured token costs its player. */
  private readonly amounts = new Container();
  private readonly countdownText = digits('0:00', { y: PLATE.clock, size: 76, colour: 0xffe9a0 });
  private readonly labelText = words('', { y: PLATE.label, size: 28, colour: 0x310079 });
  /** A text that tells what the clock counts down to. When it changes, the clock starts anew. */
  private deadline = '';
  private stopClock: Stop = () => {};

  constructor(
    private readonly scope: Scope,
    hooks: HeaderHooks,
  ) {
    super({ label: 'commonHeader' });
    const { menu, surrender, logo, player, plate } = ludoLayout().header;
    const nameFrame = put(new Container(), player);
    nameFrame.addChild(picture('header-nameframe'), this.avatar, picture('header-chip', -26, 22));
    nameFrame.addChild(this.username, this.credit);
    const exitBtn = iconButton('header-exit', menu, 'open', hooks.exit);
    this.lobbyHeader.addChild(put(picture('header-logo'), logo), nameFrame, exitBtn);

    this.surrenderBtn = iconButton('header-surrender', surrender, 'ludo-click', hooks.surrender);
    put(this.plate, plate).addChild(picture('header-pot-bg'), this.countdownText, this.labelText);
    this.gameHeader.addChild(iconButton('header-menu', menu, 'open', hooks.menu), this.surrenderBtn, this.plate);
    this.gameHeader.addChild(this.amounts);
    this.addChild(this.lobbyHeader, this.gameHeader);
  }

  /** Shows the player before a match: his name, his photo, and his credit in the club. */
  setPlayer(name: string, head: string, credit: Amount): void {
    this.username.text = trimText(name, 9);
    shrink(this.username, 180);
    this.credit.text = wholeAmount(credit);
    shrink(this.credit, 142);
    void this.avatar.update(head);
  }

  /**
   * Shows the match that the table has got. `table` is that of its arena; undefined when the club no longer lists it.
   */
  setMatch({ rid }: Match, table: LudoArena | undefined): void {
    this.lobbyHeader.visible = false;
    this.gameHeader.visible = true;
    this.plate.addChild(words(`#${rid}`, { y: PLATE.round, size: 24, colour: 0xaab8c6, room: PLATE.room }));
    const arena = table && ARENAS[table.rangeType - 1];
    if (arena) {
      const name = words(upper(arena.name), { size: 26, colour: arena.colour, align: 0 });
      const mode = words(upper(MODES[Number(table.mode) === 1 ? 1 : 0]), { size: 26, align: 0 });
      const line = this.plate.addChild(new Container({ y: PLATE.names, children: [name, mode] }));
      const width = inRow([
        [0, name],
        [18, mode],
      ]);
      line.pivot.x = width / 2;
      shrink(line, PLATE.room);
    }
  }

  setPot({ pot, killPenalty }: Match): void {
    const { header } = ludoLayout();
    for (const line of this.amounts.removeChildren()) line.destroy({ children: true });
    this.amounts.addChild(put(amountLine(TEXTS.potSize, pot), header.pot));
    this.amounts.addChild(put(amountLine(TEXTS.killPenalty, killPenalty), header.killPenalty));
  }

  draw(match: Match, isPlaying: boolean): void {
    this.surrenderBtn.visible = isPlaying && isRunning(match);
    if (match.state === 'SUMMARY') this.stopClock();
    else this.setMainCountDown(match);
  }

  private setMainCountDown(match: Match): void {
    const { label, at } = deadlineOf(match);
    // Only the clock of a death match sounds before its end, so it starts anew when that begins.
    const deadline = `${label} ${at} ${match.state === 'DEATHMATCH'}`;
    if (deadline === this.deadline) return;
    this.deadline = deadline;
    this.labelText.text = upper(label);
    shrink(this.labelText, PLATE.room - 30);
    this.stopClock();
    this.stopClock = countDown(this.scope, Math.round((at - $app.getCurrentTime()) / 1000), (left) => {
      // A clock that has counted down stays at "0:00". One that skips that moment jumps to "00:00".
      if (left >= 0 || this.countdownText.text !== clockText(0)) this.countdownText.text = clockText(left);
      if (left === 10 && match.state === 'DEATHMATCH') $app.playSound('eggTimer');
    });
  }
}

/** A line with an amount, which stands by its right end. */
function amountLine(key: string, amount: Amount): Container {
  const chip = picture('header-chip');
  chip.anchor.x = 0;
  const value = digits(wholeAmount(amount), { size: 30, colour: 0xdddddd, align: 0, room: 100 });
  const room = AMOUNT_LINE - value.width - chip.width - 18;
  const label = words(upper(key), { size: 24, colour: 0xf0a070, align: 0, room });
  const line = new Container({ children: [label, chip, value] });
  line.pivot.x = inRow([
    [0, label],
    [10, chip],
    [8, value],
  ]);
  return line;
}
