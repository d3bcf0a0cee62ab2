import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { gamesOf } from '../../../app/GameType';
import type { GameId } from '../../../wire/basics';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';

/** A line on the felt. */
export interface InfoLine {
  text: string;
  /** The frame with the picture that stands before the text. */
  icon?: string;
  /** True for an amount in the player's own currency. */
  isLocal?: boolean;
  /** True for a line that players go by, which is less faint. */
  isClear?: boolean;
}

/**
 * The games of bankers and pots, and domino qq: the emblem stands as low as at the poker games, but the lines follow
 * right below the game's name.
 */
const BANK_FELTS = new Set<GameId>(
  gamesOf(
    'PotCeme',
    'RotatingBankerCeme',
    'FixedBankerCeme',
    'DominoQQ',
    'BankerPoker',
    'Sakong',
    'Banker6plus',
    'BankerSKP',
    'PokerCeme',
    'BankerGKP',
  ),
);

const FAINT_ALPHA = 0.35;
const GAP = 10;

/** What is written on the felt, faintly: emblem, game, and line by line which table this is. */
export class TableInfo extends Container {
  private readonly lines = this.addChild(new Container());
  /** The emblem, and the name of the game. */
  readonly emblem = this.addChildAt(new Container(), 0);
  /**
   * The lines that are drawn, by what they say: those that stay the same are kept, so a clock costs one line a second.
   */
  private drawn = new Map<string, Container>();

  constructor(gameId: GameId, isAOF: 0 | 1) {
    super({ label: 'tableInfoAncestor' });
    const { tableInfo } = tableLayout();
    const { poker, bank, others } = tableInfo;
    const place = BANK_FELTS.has(gameId) ? bank : $app.pokerGameIds.includes(gameId) ? poker : others;
    const logo = g.sprite('dist/images/variation-img/app_images/tablelogo.png');
    logo.anchor.set(0.5, 0);
    logo.scale.set(tableInfo.logoScale);
    logo.y = place.logo;
    const game = $app.GamesEnum[gameId];
    const label = g.text((game?.[isAOF] ?? game?.[0])?.gameLabel.toUpperCase() ?? '', tableInfo.labelSize);
    label.anchor.set(0.5, 0);
    label.y = place.label;
    label.alpha = FAINT_ALPHA;
    this.lines.y = place.data - GAP;
    this.x = $app.canvasWidth / 2;
    this.emblem.addChild(logo, label);
  }

  setLines(lines: InfoLine[]): void {
    const before = this.drawn;
    this.drawn = new Map();
    let y = 0;
    for (const line of lines) {
      const key = JSON.stringify([y, line]);
      const drawn = this.lines.addChild(before.get(key) ?? drawLine(line));
      before.delete(key);
      this.drawn.set(key, drawn);
      drawn.y = y;
      y += drawn.height + GAP;
    }
    for (const line of before.values()) line.destroy({ children: true });
  }
}

function drawLine({ text, icon, isLocal, isClear }: InfoLine): Container {
  const { textSize, iconScale } = tableLayout().tableInfo;
  const line = new Container();
  line.alpha = isClear ? 2 * FAINT_ALPHA : FAINT_ALPHA;
  const words = isLocal ? g.text(text, textSize * 0.9, '#f4ce14', { fontStyle: 'italic' }) : g.text(text, textSize);
  let width = words.width;
  if (icon) {
    const mark = g.sprite(icon);
    mark.scale.set(iconScale);
    mark.y = (words.height - mark.height) / 2;
    words.x = mark.width + (text ? GAP : 0);
    width += words.x;
    line.addChild(mark);
  }
  line.addChild(words);
  line.pivot.x = width / 2;
  return line;
}
