import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { isGame } from '../../../app/GameType';
import type { GameId } from '../../../wire/basics';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';

/** A line of the writing on the felt. */
export interface InfoLine {
  text: string;
  /** The name of the picture that stands before the text. */
  icon?: string;
  /** True for an amount in the player's own currency. */
  isLocal?: boolean;
  /** True for a line that players have to read during the game: it is written less faintly. */
  isClear?: boolean;
}

/** The places (y) of the emblem, the game's name and the lines below it, at a game. */
function heightsOf(gameId: GameId) {
  const { holdem, masuk, others } = tableLayout().tableInfo;
  if (isGame(gameId, 'Holdem1', 'Holdem3', 'Holdem6', 'Holdem10')) return holdem;
  return isGame(gameId, 'Masuk2', 'Masuk5', 'Masuk7', 'Masuk8', 'Masuk9', 'Masuk11', 'GKP') ? masuk : others;
}

const FAINT_ALPHA = 0.35;
/** The distance between two lines, and between an icon and its text. */
const GAP = 10;

/** The faint writing on the felt: the emblem, the name of the game, and lines about the table. */
export class TableInfo extends Container {
  private readonly lines = this.addChild(new Container());
  /** The emblem with the name of the game below it. */
  readonly emblem = this.addChildAt(new Container(), 0);
  /**
   * The lines on the felt, by their height and content. A line that stays the same is kept: a clock among them has only
   * its own line drawn anew each second.
   */
  private linesByContent = new Map<string, Container>();

  /** Writes the emblem and the game's name; with `isAOF`, that of its variant "all-in or fold". */
  constructor(gameId: GameId, isAOF: 0 | 1) {
    super({ label: 'tableInfoAncestor' });
    const { tableInfo } = tableLayout();
    const heights = heightsOf(gameId);
    const logo = g.sprite('dist/images/variation-img/app_images/tablelogo.png');
    logo.anchor.set(0.5, 0);
    logo.scale.set(tableInfo.logoScale);
    logo.y = heights.logo;
    const game = $app.GamesEnum[gameId];
    const label = g.text((game?.[isAOF] ?? game?.[0])?.gameLabel.toUpperCase() ?? '', tableInfo.labelSize);
    label.anchor.set(0.5, 0);
    label.y = heights.label;
    label.alpha = FAINT_ALPHA;
    this.lines.y = heights.data - GAP;
    this.x = $app.canvasWidth / 2;
    this.emblem.addChild(logo, label);
  }

  setLines(lines: InfoLine[]): void {
    const oldLines = this.linesByContent;
    this.linesByContent = new Map();
    let y = 0;
    for (const line of lines) {
      const key = JSON.stringify([y, line]);
      const view = this.lines.addChild(oldLines.get(key) ?? drawLine(line));
      oldLines.delete(key);
      this.linesByContent.set(key, view);
      view.y = y;
      y += view.height + GAP;
    }
    for (const line of oldLines.values()) line.destroy({ children: true });
  }
}

function drawLine({ text, icon, isLocal, isClear }: InfoLine): Container {
  const { textSize, iconScale } = tableLayout().tableInfo;
  const line = new Container();
  line.alpha = isClear ? 2 * FAINT_ALPHA : FAINT_ALPHA;
  const words = isLocal ? g.text(text, textSize * 0.9, '#f4ce14', { fontStyle: 'italic' }) : g.text(text, textSize);
  let width = words.width;
  if (icon) {
    const picture = g.sprite(icon);
    picture.scale.set(iconScale);
    picture.y = (words.height - picture.height) / 2;
    words.x = picture.width + (text ? GAP : 0);
    width += words.x;
    line.addChild(picture);
  }
  line.addChild(words);
  line.pivot.x = width / 2;
  return line;
}
