import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { confirmBox } from '../../app/dialogs/dialogs';
import { GameType } from '../../app/GameType';
import { g } from '../canvas/g';
import { followView } from '../canvas/view';
import { followClubCredit, showClubCredit } from '../table/furniture/clubCredit';
import { commonIcons, Icons } from '../table/furniture/Icons';
import { createNetworkMenu } from '../table/furniture/NetworkMenu';
import { SocketTable } from '../table/SocketTable';
import { makeAvatar, type SeatFrame } from './avatar';

/** A table of a game for one player: a background, the game, and the way out. There are no seats. */
export abstract class SoloTable extends SocketTable {
  /** The server's codes for "joined" and "joined again". */
  protected override readonly joinCodes = ['31-04-000', '31-04-001'];
  override readonly hasHeartbeat = false;
  /** True while the table has a quarter of the canvas, beside others. */
  collapsed = false;
  /** The player's own place, once `makeAvatar` has drawn it. */
  seatFrame?: SeatFrame;
  private icons?: Icons<SoloTable>;
  private readonly networkMenu = createNetworkMenu(this);

  /** The pictures without which the game can't be drawn; the first one is its background. */
  protected abstract files(): [background: string, ...more: string[]];

  /** Draws the game itself. */
  protected abstract makeGame(frmTable: Container): void;

  async ini(): Promise<void> {
    await g.load(...this.files());
    if (this.isDestroyed) return;
    this.drawTable();
    this.joinTable();
  }

  private drawTable(): void {
    const frmTable = g.group('frmTable');
    frmTable.enableRenderGroup();
    this.scope.add(() => frmTable.destroy({ children: true }));
    const tableImage = frmTable.addChild(g.sprite(this.files()[0]));
    followView(tableImage, ({ top, bottom }) => {
      tableImage.y = top;
      tableImage.setSize($app.canvasWidth, bottom - top);
    });
    this.makeGame(frmTable);
    this.icons = frmTable.addChild(new Icons<SoloTable>(this, commonIcons));
    this.frmTable = g.tablePanel.addChild(frmTable);
    this.scope.add(followClubCredit(this));
  }

  /** Draws the player's own place. Nothing in this edition calls it. */
  makeAvatar(): void {
    if (this.frmTable) this.seatFrame ??= makeAvatar(this.frmTable);
  }

  toggleNetworkMenu(): Promise<void> {
    return this.networkMenu.toggle();
  }

  setNetworkSelected(): void {
    this.networkMenu.setSelected();
  }

  /** Names the game, so far always video poker. Its server asks for no session: the player's pass says who he is. */
  protected override completeToken(): void {
    this.token.gameId = GameType.videoPoker;
  }

  override doJoinResult(result: { code: string }): void {
    super.doJoinResult(result);
    if (!this.isDestroyed) this.icons?.refresh();
  }

  override async leaveTable(force = false): Promise<boolean> {
    const isSure =
      force || (await confirmBox('Are you sure you would like to leave the table?', 'leave table', this.scope));
    return isSure === true && super.leaveTable();
  }

  setCollapsed(collapsed: boolean): void {
    this.collapsed = collapsed;
    this.icons?.refresh();
    showClubCredit(this);
  }
}
