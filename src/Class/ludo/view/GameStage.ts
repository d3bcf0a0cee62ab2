import { Container, type FederatedPointerEvent, Rectangle } from 'pixi.js';
import { $app } from '../../../app/app';
import { isSet } from '../../../app/flags';
import { getNickName, trimText } from '../../../app/helpers/words';
import type { Scope } from '../../../app/scope';
import { loadThrowEmoji, playThrowEmoji } from '../../../ingame/table/media/thrown';
import { createScenes, type Scenes, type Steps } from '../../../ingame/table/scenes';
import { onTap } from '../../../ingame/table/tap';
import type { Id } from '../../../wire/basics';
import type { LudoEmoji, LudoMessage, LudoSeat, LudoToken } from '../../../wire/ludo';
import { asSeat, SEATS, sideOf } from '../board';
import { isRunning, type Match, seatOf } from '../match';
import { ludoLayout } from '../Setting/LudoBoard';
import { BoardView, rotateSpinner } from './BoardView';
import { Profile } from './Profile';
import { put } from './parts';
import { Tokens } from './Tokens';

/** The functions by which the board asks its table for the match, and reports what the player has tapped. */
export interface GameHooks {
  match(): Match;
  selectChess(token: LudoToken): void;
  showProfile(uid: Id): void;
}

/** The server's answer when a player has moved a token, or paid for another throw. */
type Move = Extract<LudoMessage, { type: 'selectRes' }>;

/** The board with its tokens and players. Turns and dice show at once; moves are shown one after the other. */
export class GameStage extends Container {
  readonly tokens: Tokens;
  private readonly scope: Scope;
  private readonly board: BoardView;
  private readonly boardGroup = put(new Container(), ludoLayout().board);
  private readonly profileLayer = new Container();
  private readonly profiles = new Map<LudoSeat, Profile>();
  private readonly scenes: Scenes;
  private spinner: Container | undefined;

  constructor(
    table: Scope,
    private readonly ownSeat: LudoSeat,
    private readonly selfUid: Id,
    private readonly hooks: GameHooks,
  ) {
    super({ label: 'gameStage' });
    this.scope = table.child();
    this.once('destroyed', this.scope.close);
    this.board = new BoardView(ownSeat);
    this.tokens = new Tokens(ownSeat);
    this.boardGroup.addChild(this.board, this.tokens);
    this.addChild(this.boardGroup, this.profileLayer);
    this.scenes = createScenes(this.scope, () => {
      const match = hooks.match();
      this.tokens.setChessPosition(match.positions);
      this.showWallets(match);
    });

    this.boardGroup.hitArea = new Rectangle(0, 0, 1080, 1080);
    this.boardGroup.eventMode = 'static';
    this.boardGroup.on('pointertap', ({ global }: FederatedPointerEvent) => {
      const token = this.tokens.tokenAt(this.boardGroup.toLocal(global));
      if (token) hooks.selectChess(token);
    });
  }

  /** Draws who plays, and whose turn it is. */
  draw(): void {
    const match = this.hooks.match();
    const turn = isRunning(match) ? match.turn : undefined;
    // On a slow device the needle may still turn when the first player's time is running.
    if (turn && match.state !== 'PREMATCH' && !this.spinner?.destroyed) this.spinner?.destroy({ children: true });
    for (const seat of SEATS) {
      const player = match.players[seat];
      if (!player) continue;
      const profile = this.profiles.get(seat) ?? this.addProfile(seat);
      profile.setPlayer(player, trimText(getNickName(String(player.name ?? ''), player.uid, this.selfUid), 12));
      profile.setTurn(turn?.seat === seat ? turn.until : undefined);
    }
    this.board.draw((seat) => Boolean(match.players[seat] && !isSet(match.players[seat].surrendered)), turn?.seat);
    this.scenes.update();
  }

  /** Puts every token in its place at once. */
  settle(): void {
    this.scenes.settle();
  }

  hideProfiles(): void {
    this.profileLayer.visible = false;
  }

  private addProfile(seat: LudoSeat): Profile {
    const profile = this.profileLayer.addChild(new Profile(this.scope, seat, sideOf(seat, this.ownSeat)));
    this.profiles.set(seat, profile);
    onTap(profile, () => {
      const player = this.hooks.match().players[seat];
      $app.playSound('ludo-tap');
      if (player) this.hooks.showProfile(player.uid);
    });
    return profile;
  }

  private showWallets({ players }: Match): void {
    for (const [seat, profile] of this.profiles) profile.setWallet(players[seat]?.wallet);
  }

  /** Turns the needle that points to the player who begins. */
  selectFirstPlayer(starter: LudoSeat): void {
    if (!this.spinner || this.spinner.destroyed) this.spinner = rotateSpinner(this.boardGroup, starter, this.ownSeat);
  }

  /** Lets the die fall beside the player whose turn it is, if he has thrown. */
  setDice(): void {
    const { turn } = this.hooks.match();
    const profile = turn && this.profiles.get(turn.seat);
    if (!turn?.dice || !profile) return;
    profile.setDice(turn.dice, () => this.hooks.match().state === 'DEATHMATCH' && profile.addThreeSteps.show());
  }

  /**
   * Shows what a move has changed: one token has gone forward, and those that it captured go back to their bases. An
   * answer without a move shows that the player has paid for another throw.
   */
  setNewPositions(move: Move, before: Match): void {
    const now = this.hooks.match();
    const seat = asSeat(move.seatId);
    if (isSet(move.reroll) && seat) this.profiles.get(seat)?.reroll.show();
    const changed = (Object.keys(now.positions) as LudoToken[]).filter(
      (key) => now.positions[key] !== before.positions[key],
    );
    // Only one token goes forward in a move; if a server named more, the last one would count.
    const mover = changed.findLast((key) => now.positions[key] !== 'base');
    if (!mover) return;
    // A token that leaves its base captures nobody. If a server names captured ones, they are put back without a blow.
    const captured = before.positions[mover] === 'base' ? [] : changed.filter((key) => now.positions[key] === 'base');
    this.scenes.play(async (steps) => {
      await this.tokens.moveChess(steps, mover, now.positions[mover] ?? 'base');
      if (captured.length) await this.capture(steps, mover, captured, move, now);
      this.tokens.setChessPosition(now.positions);
    });
  }

  /** Lets the token strike, shows what that wins and costs, and sends the captured tokens back to their bases. */
  private async capture(steps: Steps, mover: LudoToken, captured: LudoToken[], move: Move, now: Match): Promise<void> {
    // A match of four has a sound of its own.
    $app.playSound(this.profiles.size > 2 ? 'ludo-killChessExtreme' : 'ludo-killChess');
    await this.tokens.strike(steps, mover);
    // Once the match is over, the captured tokens don't walk: they are put back at once.
    if (this.hooks.match().state === 'SUMMARY') return;
    for (const [key, { actualKillPenalty }] of Object.entries(move.newWallets ?? {})) {
      const seat = asSeat(key);
      if (seat) this.profiles.get(seat)?.showWinloss(Number(actualKillPenalty) || 0);
    }
    this.showWallets(now);
    await Promise.all(captured.map((key) => this.tokens.kickChess(steps, key)));
  }

  /**
   * Shows a face at the photo of the player who makes it (`toUid`), or a thing that flies from the photo of its thrower
   * to those of others.
   */
  async playEmoji(emoji: LudoEmoji, layer: Container): Promise<void> {
    const profileOf = (uid: Id | undefined) => {
      const seat = seatOf(this.hooks.match(), uid);
      return seat && this.profiles.get(seat);
    };
    if (!isSet(emoji.throw)) {
      const [set, idx] = [emoji.set, emoji.idx].map((value) => Math.trunc(Number(value)) || 0);
      profileOf(emoji.toUid)?.playSelfEmoji({ set: set || 1, idx: idx ?? 0 });
      return;
    }
    await loadThrowEmoji(Number(emoji.idx));
    const from = profileOf(emoji.fromUid);
    if (!from || this.destroyed) return;
    const isTarget = (profile: Profile) => (isSet(emoji.all) ? profile !== from : profile === profileOf(emoji.toUid));
    const targets = [...this.profiles.values()].filter(isTarget).map(({ photoCentre }) => photoCentre);
    playThrowEmoji(layer, Number(emoji.idx), from.photoCentre, targets);
  }
}
