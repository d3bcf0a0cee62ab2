import { $app } from '../../app/app';
import type { GameSetting } from '../../app/contracts/styles';
import type { TableWithPlayers } from '../../app/contracts/table';
import { yesnoBox } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import type { Scope, Stop } from '../../app/scope';
import { EmojiPanel } from '../../ingame/table/furniture/EmojiPanel';
import type { Id } from '../../wire/basics';
import type { LudoArena } from '../../wire/http/lobby';
import type { LudoCommand, LudoRefusal, LudoResult, LudoSeat, LudoToken } from '../../wire/ludo';
import { asSeat } from './board';
import { sendEvent, setRunning } from './LudoKingEvents';
import { after, isRunning, type Match, type MatchMessage, NO_OFFER, offerOf, seatOf } from './match';
import { isAnswerTo, isOnAutoPlay } from './Setting/LudoErrorCodes';
import { scoresOf } from './scores';
import { TEXTS } from './texts';
import { GameStage } from './view/GameStage';
import type { LudoView } from './view/LudoView';
import { ScoreBoard } from './view/ScoreBoard';

/**
 * The time for which the die is in the air. Nothing is offered meanwhile: a second tap on "roll" would otherwise pay
 * for a re-roll.
 */
const TUMBLE_MS = 650;
/** The time after which a player can choose again when his throw or his pass is not answered. */
const ANSWER_MS = 1500;
/** The time after which a player who has paid for another throw, and hears nothing of it, can pass or move. */
const REROLL_ANSWER_MS = 6000;

/** One match at its table: takes each message into the state, shows it, and passes on what the player chooses. */
export class Play {
  private ownSeat: LudoSeat | undefined;
  private game: GameStage;
  /** The score board; undefined until the match is over for the player. */
  scoreBoard: ScoreBoard | undefined;
  private frmEmoji: EmojiPanel | undefined;
  /** Stops the timer that runs while the player is offered nothing; undefined when there is none. */
  private stopHolding: Stop | undefined;
  /** The command of the last throw, re-roll or pass, as long as the server has not answered it. */
  private asked: 'roll' | 'select' | undefined;
  /** True while a throw that the player has paid for is not answered: it isn't sold a second time. */
  private isRerolling = false;

  constructor(
    private readonly table: TableWithPlayers & { close(): void },
    private readonly view: LudoView,
    private readonly scope: Scope,
    public match: Match,
    private readonly arena: LudoArena | undefined,
  ) {
    this.ownSeat = seatOf(match, table.selfUid);
    this.game = this.makeGame();
    view.header.setMatch(match, arena);
    view.setStage('gameStage');
    scope.add($app.preferencesEvent.on('updateNickName', () => this.game.draw()));
    this.retell(match);
    this.alertTurn(undefined);
  }

  private makeGame(): GameStage {
    const { table, view, scope } = this;
    const game = new GameStage(scope, this.ownSeat ?? 's', table.selfUid, {
      match: () => this.match,
      selectChess: (token) => this.selectChess(token),
      showProfile: (uid) => $app.gameTableFunc.showPlayerProfile(uid, table),
    });
    return view.stages.addChild(game);
  }

  /** Turns the board to the player's own seat, which a server may tell later than the match. */
  private setPlayers(): void {
    const ownSeat = seatOf(this.match, this.table.selfUid) ?? this.ownSeat;
    if (ownSeat === this.ownSeat) return;
    this.ownSeat = ownSeat;
    this.game.destroy({ children: true });
    this.game = this.makeGame();
  }

  /* ---------- What the server says ---------- */

  /** Shows the match as it stands: at first, and after a time without news. */
  retell(match: Match): void {
    this.match = match;
    this.setPlayers();
    this.view.header.setPot(match);
    this.hold(0);
    this.draw();
    this.settle();
    this.game.setDice();
  }

  settle(): void {
    this.game.settle();
  }

  hear(message: MatchMessage): void {
    const before = this.match;
    this.match = after(before, message);
    if (message.type === 'newPlayer') this.setPlayers();
    this.show(message, before);
    this.alertTurn(before.turn?.seat);
    this.draw();
  }

  /** Takes a refusal: the player can choose again, unless the server plays for him. */
  refused(refusal: LudoRefusal): void {
    if (isOnAutoPlay(refusal)) this.match = { ...this.match, autoPlay: true };
    if (this.asked && isAnswerTo(this.asked, refusal)) this.hold(0);
    this.draw();
  }

  /** Shows what a message has changed; `before` is the match without it. */
  private show(message: MatchMessage, before: Match): void {
    const { game, view, match } = this;
    switch (message.type) {
      case 'startingSeat': {
        const starter = asSeat(message.startingSeat);
        if (starter) game.selectFirstPlayer(starter);
        break;
      }
      case 'currentPlayer':
        this.hold(0);
        break;
      case 'rollRes':
        this.hold(TUMBLE_MS);
        game.setDice();
        if (isSet(message.skipTurn)) view.showBanner('loseTurn');
        break;
      case 'selectRes':
        // This ends no `hold`: a re-roll is answered when its throw is told.
        game.setNewPositions(message, before);
        break;
      case 'stateChange':
        if (before.state === 'PREMATCH' && match.state === 'MATCH') view.showBanner('roundStart');
        if (before.state !== 'DEATHMATCH' && match.state === 'DEATHMATCH') view.showBanner('deathMatch');
        break;
      case 'surrenderRes':
        if (!this.ownSeat || asSeat(message.seatId) !== this.ownSeat || this.scoreBoard) break;
        showNotice({ msg: TEXTS.hasSurrendered, class: 'error' });
        setRunning(match.rid, false);
        this.setGameScoreBoard([{ ...message, isSurrender: true, steps: 0 }]);
        break;
      case 'result':
        view.showBanner(isSet(message.timeUp) ? 'timesUp' : 'finish');
        this.setGameScoreBoard(message.players ?? []);
        void $app.clubInfo.getMyClubInfoApi();
        break;
      case 'throwEmojiRes':
        if (message.data) void game.playEmoji(message.data, view.topLayer);
        break;
    }
  }

  /** Plays a sound when the turn has gone on from this seat to another. */
  private alertTurn(lastSeat: LudoSeat | undefined): void {
    const seat = this.match.turn?.seat;
    if (!seat || seat === lastSeat || this.scoreBoard) return;
    $app.playSound(seat === this.ownSeat ? 'ludo-selfTurnAlert' : 'ludo-othersTurnAlert');
  }

  private draw(): void {
    const { match, view } = this;
    const isPlaying = !this.scoreBoard;
    const offer = isPlaying && !this.stopHolding ? offerOf(match, this.ownSeat) : NO_OFFER;
    view.header.draw(match, isPlaying);
    view.footer.setActionButtons({ ...offer, reroll: offer.reroll && !this.isRerolling }, match.rerollCost);
    view.footer.setAutoPlay(isPlaying && isRunning(match) ? match.autoPlay : undefined);
    this.game.draw();
    this.game.tokens.setActive(offer.tokens);
  }

  /**
   * Offers the player nothing for so many ms, or until the command `asked` is answered. Without `asked`, nothing is
   * awaited any more.
   */
  private hold(ms: number, asked?: 'roll' | 'select'): void {
    this.stopHolding?.();
    this.stopHolding = undefined;
    this.asked = asked;
    if (!asked) this.isRerolling = false;
    if (!ms) return;
    this.stopHolding = this.scope.after(ms, () => {
      this.stopHolding = undefined;
      this.draw();
    });
  }

  private setGameScoreBoard(results: LudoResult[]): void {
    const matchInfo = { rid: this.match.rid, rangeType: this.arena?.rangeType };
    this.scoreBoard?.destroy({ children: true });
    this.scoreBoard = new ScoreBoard(scoresOf(results, this.match.players), matchInfo, () => this.table.close());
    this.view.scoreLayer.addChild(this.scoreBoard);
    this.view.setStage('gameScoreBoard');
    this.game.hideProfiles();
  }

  /* ---------- What the player chooses ---------- */

  private get matchIds(): { tid: Id; rid: Id } {
    return { tid: this.match.tid, rid: this.match.rid };
  }

  /** Sends a command; false when there is no line, which a notice tells the player. */
  private send(command: LudoCommand): boolean {
    if (sendEvent(command)) return true;
    showNotice({ msg: 'LatencyErrorMsg', class: 'warn' });
    $app.infoService.checkConnection();
    return false;
  }

  /** Sends a choice, and offers nothing until it is answered or `answerMs` are over; false when it did not go out. */
  private choose(command: LudoCommand & { cmd: 'roll' | 'select' }, answerMs = ANSWER_MS): boolean {
    if (!this.send(command)) return false;
    this.hold(answerMs, command.cmd);
    this.draw();
    return true;
  }

  roll(): void {
    this.choose({ cmd: 'roll', ...this.matchIds });
  }

  /** Pays for another throw; with 0 the turn passes instead. */
  reroll(reroll: 0 | 1): void {
    const isSent = this.choose({ cmd: 'select', ...this.matchIds, reroll }, reroll ? REROLL_ANSWER_MS : ANSWER_MS);
    if (reroll && isSent) this.isRerolling = true;
  }

  /** Chooses a token, which the server calls "chess". */
  private selectChess(chess: LudoToken): void {
    if (!this.stopHolding && offerOf(this.match, this.ownSeat).select)
      this.send({ cmd: 'select', ...this.matchIds, chess });
  }

  toggleAutoPlay(): void {
    this.send({ cmd: 'autoPlay', ...this.matchIds, on: !this.match.autoPlay });
  }

  async surrender(): Promise<void> {
    const isSure = await yesnoBox(TEXTS.askSurrender, 'confirm', this.scope);
    if (isSure && !this.scope.isClosed && isRunning(this.match)) this.send({ cmd: 'surrender', ...this.matchIds });
  }

  /** Lets a developer choose in the browser's console what the next throw shows. */
  setTestMode(dice: number): void {
    if (import.meta.env.DEV) this.send({ cmd: 'preset', ...this.matchIds, dice });
  }

  toggleEmojiPanel(sets: GameSetting['EmojiList']): void {
    this.frmEmoji ??= new EmojiPanel(sets, ({ set, idx }) => {
      // With `throw` 0 the emoji isn't thrown: everybody sees it at the player's own photo.
      const data = { toUid: this.table.selfUid, throw: 0, idx, set } as const;
      this.send({ cmd: 'throwEmoji', rid: this.match.rid, idx, all: 1, data });
    });
    if (this.frmEmoji.visible) this.frmEmoji.hide();
    else this.view.addChild(this.frmEmoji).show();
  }

  /** Throws a thing at a player, or with `isAtAll` at all others. */
  throwEmoji(emojiIdx: number, toUid: Id, isAtAll: boolean): void {
    const all = isAtAll ? 1 : 0;
    const toSeatId = isAtAll ? '' : seatOf(this.match, toUid);
    if (toSeatId === undefined || toSeatId === this.ownSeat) return;
    const data = { idx: emojiIdx, toUid, all, throw: 1, fromUid: this.table.selfUid } as const;
    this.send({ cmd: 'throwEmoji', rid: this.match.rid, all, toSeatId, data });
  }
}
