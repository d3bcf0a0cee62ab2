import { Container, type Sprite, type Text } from 'pixi.js';
import { $app } from '../../../app/app';
import { fillPlain, translate, upper } from '../../../app/texts/texts';
import { Skeleton } from '../../../ingame/canvas/Skeleton';
import { shrink } from '../../../ingame/canvas/writing';
import type { Id } from '../../../wire/basics';
import type { LudoArena } from '../../../wire/http/lobby';
import { ARENAS, arenaOffer, type LobbyChoice, MODES } from '../arenas';
import { ludoLayout } from '../Setting/LudoBoard';
import { TEXTS } from '../texts';
import { ArenaCard } from './ArenaCard';
import { edged, getSprite, picture, pressable, put, spinePath, words } from './parts';

/** The middle of the lobby, across. */
const MIDDLE = 540;
/** How far down the line stands that asks the player to choose. */
const INSTRUCTION = 406;
/** The places of the buttons for two players and for four. */
const MODE_BUTTONS = { x: [293, 787], y: 519 };

/** The lobby, where the player chooses between two players and four, and among five arenas. */
export class Lobby extends Container {
  /** What the player has chosen: at first, four players and the first arena. */
  private readonly choice: LobbyChoice = { playerSelection: 1, arenaSelection: 0 };
  /** The grounds of the buttons for two players and for four. */
  private readonly modes: Sprite[] = [];
  private readonly cards: ArenaCard[];
  /** How many players wait at each table, by the table's id. */
  private counts: Record<string, number> = {};
  private readonly rejoinBar = new Container({ label: 'lobbyRejoinGroup', visible: false });
  private readonly ribbon = new Skeleton(spinePath('-rejoinBar'));
  private readonly rejoinText: Text = words('', { size: 36 });

  constructor(
    private readonly tableList: readonly LudoArena[],
    rejoin: () => void,
  ) {
    super({ label: 'lobby' });
    const list = this.addChild(put(new Container(), ludoLayout().lobby));
    list.addChild(picture('lobby-text-box', MIDDLE, INSTRUCTION));
    list.addChild(words(upper(TEXTS.selectArena), { x: MIDDLE, y: INSTRUCTION, size: 34, room: 900 }));
    for (const mode of [0, 1] as const) list.addChild(this.makeModeButton(mode));
    this.cards = ARENAS.map((_, index) => list.addChild(new ArenaCard(index, () => this.chooseArena(index))));

    put(this.rejoinBar, ludoLayout().rejoin).addChild(this.ribbon, this.rejoinText);
    this.addChild(pressable(this.rejoinBar, 'ludo-click', { confirm: rejoin }));
    this.chooseMode(this.choice.playerSelection);
    for (const card of this.cards) card.showChoice(this.choice.arenaSelection, false);
  }

  /** The id of the table that the player has chosen; undefined when the club has no such table. */
  get tid(): Id | undefined {
    return arenaOffer(this.tableList, this.choice).tid;
  }

  private makeModeButton(mode: 0 | 1): Container {
    const ground = picture('lobby-player-unselected');
    this.modes.push(ground);
    // The button has as many figures as players.
    const figures = Array.from({ length: mode ? 4 : 2 }, (_, index) => picture('player-icon', -196 + 24 * index, -5));
    const left = -166 + 24 * (figures.length - 1);
    const caption = words(upper(MODES[mode]), {
      x: (left + 218) / 2,
      y: -5,
      size: 40,
      room: 218 - left,
      style: edged(4),
    });
    const button = new Container({ x: MODE_BUTTONS.x[mode] ?? 0, y: MODE_BUTTONS.y, label: MODES[mode] });
    button.addChild(ground, ...figures, caption);
    return pressable(button, 'ludo-tap', { click: () => this.chooseMode(mode) });
  }

  private chooseMode(mode: 0 | 1): void {
    this.choice.playerSelection = mode;
    for (const [index, ground] of this.modes.entries()) {
      ground.texture = getSprite(index === mode ? 'lobby-player-selected' : 'lobby-player-unselected');
    }
    for (const [arenaSelection, card] of this.cards.entries()) {
      card.setOffer(arenaOffer(this.tableList, { playerSelection: mode, arenaSelection }));
    }
    this.setPlayerCount(this.counts);
  }

  private chooseArena(index: number): void {
    $app.playSound('minimizeSound');
    this.choice.arenaSelection = index;
    for (const card of this.cards) card.showChoice(index, true);
  }

  setPlayerCount(counts: Record<string, number>): void {
    this.counts = counts;
    for (const card of this.cards) card.setCount(Number(counts[String(card.tid)]) || 0);
  }

  /** Shows the bar that brings back so many running matches; without any, hides it. */
  setLobbyRejoin(count: number): void {
    this.rejoinBar.visible = count > 0;
    if (!count) {
      this.ribbon.clear();
      return;
    }
    const table = upper(count > 1 ? TEXTS.tables : TEXTS.table);
    this.rejoinText.text = fillPlain(translate(TEXTS.rejoin), { count, table });
    shrink(this.rejoinText, 330);
    this.ribbon.play('ani', true);
  }
}
