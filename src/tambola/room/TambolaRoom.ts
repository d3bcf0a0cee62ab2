import { $app } from '../../app/app';
import { LONG_ABSENCE_MS } from '../../app/away';
import { clockTold } from '../../app/clockTold';
import { countDown } from '../../app/countDown';
import { hideDlgOther } from '../../app/dialogs/dialogs';
import { showNotice } from '../../app/dialogs/notices';
import { withProgress } from '../../app/dialogs/progress';
import { DOUBLE_TAP_MS } from '../../app/doubleTap';
import { tellFailure } from '../../app/failure';
import { sameId } from '../../app/ids';
import { replacePage } from '../../app/pages/backButton';
import { find, write } from '../../app/pages/elements';
import { currentClub } from '../../app/pages/screens';
import { ajaxJsonp } from '../../app/requests';
import { createScope, type Scope } from '../../app/scope';
import type { Id } from '../../wire/basics';
import type { TambolaBall, TambolaRoomInfo } from '../../wire/http/tambola';
import { askToLeave, onTapWithSound } from '../parts/controls';
import { changeBGM } from '../parts/music';
import { lobbyAddress, statementAddress, type TambolaPage } from '../parts/page';
import { askCredit, showCredit, watchRooms } from '../parts/rooms';
import { showGameSettings } from '../parts/settings';
import { tambolaService } from '../parts/tambolaService';
import { showTutorial, tutorialsDue } from '../parts/tutorial';
import { amount, clock } from '../parts/words';
import { buyingPage } from './buyingPage';
import { Celebration } from './Celebration';
import { ballIdxAt, drawAt, isFullHouse, lastBallIdx, prizesInOrder } from './draw';
import { extraBetPage } from './extraBetPage';
import { roundPage } from './roundPage';
import { type Moment, readMoment, secondsLeft, stageOf, type TambolaStage } from './stage';
import { topBar } from './topBar';
import type { Visit } from './visit';

/** The time after which the room asks again when the next step of the round isn't ready yet. */
const NOT_READY_MS = 2000;
/** The time after which the room asks again after a failure, or when nobody knows when the next stage begins. */
const FAILED_MS = 5000;
/** The time after which the room asks again when no answer has come. */
const SILENT_MS = 10_000;
const BALL_TICK_MS = 100;
/** The shortest time between two balls, when the device has fallen behind. */
const BALL_GAP_MS = 900;
/** The time after which the room asks what follows, once the full house has been cheered. */
const CHEERED_MS = 1000;

/** A room while the player is in it: it asks how things stand, shows the page that fits, and lets the balls fall. */
export class TambolaRoom {
  private readonly top;
  private readonly buying;
  private readonly round;
  /** The page of the second chance, which the server calls an extra bet. */
  private readonly extraBet;
  private readonly celebration: Celebration;

  /** The room's description, from the first answer of the visit. */
  private tblInfo?: TambolaRoomInfo;
  private moment?: Moment;
  /** The stage that is shown; undefined before the first answer, and between two stages. */
  private currentStage?: TambolaStage | undefined;
  /** The place of the ball in sight among those of the round; -1 before the first. */
  private currentBallIdx = -1;
  private inTutorialMode = false;
  /**
   * What the player has already seen of this round, its start and the numbers of its balls: a later answer doesn't
   * announce it again.
   */
  private readonly seenNews = new Set<'start' | number>();

  /** The scope of the player's look at the room, which ends when he looks away. */
  private seen: Scope = createScope();
  /** The scope of the clocks that belong to the last answer, which the next answer ends. */
  private cycle: Scope = createScope();
  private stopRetry = () => {};
  private lastRequest = 0;
  /** The number of the request whose answer is shown. */
  private lastAnswered = 0;
  /** True when the player has read of a failure: he reads of no other while the room keeps asking by itself. */
  private isFailing = false;

  constructor(
    private readonly page: TambolaPage,
    private readonly tableId: Id,
  ) {
    const { root, scope } = page;
    const visit: Visit = { tid: tableId, ucid: currentClub(), scope, refresh: () => this.refresh() };
    this.top = topBar(find(root, '#tblContentTop'));
    this.buying = buyingPage(find(root, '#tambolaBuyingPage'), visit);
    this.round = roundPage(find(root, '#tambolaStartGamePage'), visit);
    this.celebration = new Celebration(root, scope);
    this.extraBet = extraBetPage(find(root, '#tambolaExtraBetPage'), visit);
  }

  /** Begins to watch the room, and to show it. */
  ini(): void {
    const { page } = this;
    this.bindHeader();
    page.whileSeen((scope, awayMs) => {
      if (awayMs >= LONG_ABSENCE_MS) {
        location.hash = '#/';
        location.reload();
        return;
      }
      this.seen = scope;
      scope.add($app.stopAllSound);
      void (this.moment ? this.setTambolaPage() : this.refresh());
    });
    watchRooms(page, ({ tables }) =>
      this.buying.updateNextRoundInfo(tables?.find(({ id }) => sameId(id, this.tableId))),
    );
    $app.isTambolaRunning = () =>
      this.currentStage === 'EXTRABET' ||
      (this.currentStage === 'STARTGAME' && (!this.isOver() || this.celebration.isOn));
    page.scope.add(() => {
      $app.isTambolaRunning = undefined;
    });
    page.scope.add(tambolaService.watch((tid) => sameId(tid, this.tableId) && this.autoChanged()));
    void $app.timeKnown().then(() => {
      if (!this.moment) return;
      // By the device's clock, balls may have shown that are still to fall.
      this.seenNews.clear();
      void this.setTambolaPage();
    });
  }

  private bindHeader(): void {
    const { root } = this.page;
    const question = 'Are you sure you would like to return to the lobby?';
    const bind = (id: string, act: () => void) => onTapWithSound(find(root, id), 'tbl_menuTap', act);
    bind('#tblGameHeaderHome', () =>
      askToLeave('Return to Lobby', 'icon-leave', question, {}, () => replacePage(lobbyAddress())),
    );
    bind('#tblGameHeaderSettingsBtn', () => showGameSettings('game', () => this.showGameTutorial()));
    bind('#tblGameHeaderStatementBtn', () => location.assign(statementAddress()));
    write(find(root, '.roomid'), `#${this.tableId}`);
    showCredit(this.page, find(root, '.clubcredit'));
  }

  /** Shows that something has happened to the order for automatic purchase in this room. */
  private autoChanged(): void {
    if (this.currentStage === 'STARTGAME') this.round.showAuto();
    else if (this.currentStage !== 'EXTRABET') void this.setTambolaPage();
  }

  private showGameTutorial(): void {
    this.inTutorialMode = true;
    showTutorial(this.page.root, 'game', () => {
      this.inTutorialMode = false;
      void this.setTambolaPage();
    });
  }

  /**
   * Asks how things stand when the player has entered the room or done something in it. He waits for the answer, for
   * `SILENT_MS` at most.
   */
  private refresh(): Promise<void> {
    const waiting = this.page.scope.child();
    this.isFailing = false;
    waiting.after(SILENT_MS, waiting.close);
    void this.setTambolaPage().finally(waiting.close);
    return withProgress(new Promise((done) => waiting.add(done)));
  }

  /** Asks how things stand and shows it. Whatever comes of it, the room will ask again by itself. */
  private async setTambolaPage(): Promise<void> {
    if (!this.page.isOpen) return;
    const requestNumber = ++this.lastRequest;
    this.askAgainIn(SILENT_MS, () => {
      if (!this.isFailing) showNotice({ msg: 'Network unstable', class: 'warn' });
      this.isFailing = true;
    });
    // `ini` is 0 until the room has had its first answer of the visit.
    const request = { tid: this.tableId, ini: this.tblInfo ? 1 : 0 } as const;
    const reply = await ajaxJsonp('tambola/getLiveInfo.php', request, {
      hidesProgress: true,
      hidesFailure: this.isFailing,
    });
    // Balls fall by the clock of the service.
    await clockTold();
    // An answer that was overtaken knows less than what is shown.
    if (!this.page.isOpen || requestNumber < this.lastAnswered) return;
    const wasFailing = this.isFailing;
    this.isFailing = !reply;
    if (!reply?.event?.length || !reply.info) {
      this.askAgainIn(reply ? NOT_READY_MS : FAILED_MS);
      return;
    }
    this.lastAnswered = requestNumber;
    this.stopRetry();
    // The `info` of a visit's first answer describes the room; in later ones only its round and last balls are read.
    const { tblInfo = reply.info } = this;
    const { nowRound, lastBalls } = reply.info;
    try {
      this.show(readMoment({ ...tblInfo, nowRound, lastBalls }, reply.event));
      this.tblInfo = tblInfo;
    } catch (error) {
      if (!wasFailing) tellFailure(error);
      this.isFailing = true;
      this.askAgainIn(FAILED_MS);
    }
  }

  /** Asks anew after this time, in the place of any earlier timer. `first` is called just before. */
  private askAgainIn(ms: number, first?: () => void): void {
    this.stopRetry();
    this.stopRetry = this.seen.after(ms, () => {
      first?.();
      void this.setTambolaPage();
    });
  }

  private show(moment: Moment): void {
    const { root } = this.page;
    const { info, lottery } = moment;
    const stage = stageOf(moment);
    // A ball that was bought in the last seconds is seen to its end.
    if (this.currentStage === 'EXTRABET' && stage !== 'EXTRABET' && this.extraBet.isAwaited()) {
      this.askAgainIn(NOT_READY_MS);
      return;
    }
    this.cycle.close();
    this.cycle = this.seen.child();
    if (stage !== this.currentStage) this.changeStage(stage);
    if (!sameId(moment.currentRid, this.moment?.currentRid)) this.seenNews.clear();
    this.moment = moment;

    write(find(root, '.roomname'), info.name ?? '');
    write(find(root, '.roomprice'), amount(info.price));
    askCredit();
    tambolaService.connect();
    changeBGM(stage === 'STARTGAME' ? 'round' : 'lobby');
    root.dataset.page = stage === 'STARTGAME' ? 'round' : stage === 'EXTRABET' ? 'extraBet' : 'buying';
    if (stage === 'STARTGAME') this.round.show(moment);
    else if (stage === 'EXTRABET' && moment.extraBet) this.extraBet.show(moment.extraBet);
    else this.buying.show(moment, stage);

    const balls = lottery?.balls ?? [];
    this.currentBallIdx = ballIdxAt(balls, $app.getCurrentTime() / 1000);
    // From the second ball on, the start is no longer cheered.
    if (stage === 'STARTGAME' && this.currentBallIdx < 1 && this.isNews('start')) this.celebration.showRoundStart();
    this.showBall(false);
    if (balls.length) this.setAddBallInterval(balls);

    const seconds = secondsLeft(moment, this.currentBallIdx);
    if (seconds !== undefined) this.setCountDownTimer(seconds);
    // Between two stages the server names no time at which the next one begins.
    if (seconds === undefined) this.askAgainIn(FAILED_MS);
    else if (stage === 'STARTGAME' && !balls.length) this.askAgainIn(NOT_READY_MS);
    else if (isFullHouse(balls[this.currentBallIdx]) && !this.celebration.isOn) this.askAgainIn(NOT_READY_MS);
    if (tutorialsDue.game && !this.inTutorialMode) this.showGameTutorial();
  }

  /** Clears away what belongs to the last stage. */
  private changeStage(stage: TambolaStage | undefined): void {
    const { root, scope } = this.page;
    this.currentStage = stage;
    $app.stopAllSound();
    this.celebration.hide();
    if (stage === 'EXTRABET') void hideDlgOther();
    else this.extraBet.stop();
    // A finger that was on its way to the last page doesn't buy on the next one.
    root.classList.add('settling');
    scope.after(DOUBLE_TAP_MS, () => root.classList.remove('settling'));
  }

  /** Counts the seconds of the stage down, and then asks what follows. */
  private setCountDownTimer(seconds: number): void {
    const countdowns = this.page.root.querySelectorAll('.countdown');
    const isSale = this.currentStage !== 'STARTGAME' && this.currentStage !== 'EXTRABET';
    // The first call comes before `stop` is known: a time that is already over ends with the second one.
    let isFirst = true;
    const stop = countDown(this.cycle, seconds, (left) => {
      for (const countdown of countdowns) write(countdown, clock(left));
      this.page.root.classList.toggle('hurry', left <= 5);
      if (left === 5 && isSale) $app.playSound('tbl_5countDown');
      // A question that is still open, such as whether to leave, ends with the second chance.
      if (left <= 1 && this.currentStage === 'EXTRABET') void hideDlgOther();
      if (left > 0 || isFirst) return;
      stop();
      if (this.currentStage === 'NEXTSTAKE') this.buying.disableQuickBuyBtn();
      // The tutorial asks when it is closed, and the full house when it has been cheered.
      if (!this.inTutorialMode && !(this.currentStage === 'STARTGAME' && this.isOver())) void this.setTambolaPage();
    });
    isFirst = false;
  }

  /** Whether the full house has fallen, which ends the round. */
  private isOver = () => isFullHouse(this.moment?.lottery?.balls?.[this.currentBallIdx]);

  /** Lets the coming balls fall, each at its time. */
  private setAddBallInterval(balls: TambolaBall[]): void {
    const last = lastBallIdx(balls);
    let fellAt = 0;
    this.cycle.every(BALL_TICK_MS, () => {
      const next = balls[this.currentBallIdx + 1];
      if (!next || this.currentBallIdx >= last || $app.getCurrentTime() < next.time * 1000) return;
      if (Date.now() < fellAt + BALL_GAP_MS) return;
      fellAt = Date.now();
      this.currentBallIdx++;
      this.showBall(true);
    });
  }

  /** Shows all that follows from the ball in sight. */
  private showBall(isFalling: boolean): void {
    const { moment } = this;
    if (!moment) return;
    const draw = drawAt(moment.lottery, this.currentBallIdx);
    this.top.show(moment, draw, isFalling);
    if (this.currentStage === 'STARTGAME') this.round.showDraw(moment, draw, isFalling);
    else this.buying.showDraw(moment, draw);

    const ball = moment.lottery?.balls?.[this.currentBallIdx];
    if (!ball || !this.isNews(ball.num)) return;
    $app.playSound('tbl_ballDrop');
    // The edition for tambola alone has a voice that calls the number out: slowly when the balls come more than three
    // seconds apart, and quickly otherwise.
    $app.playSound(`tbl_${moment.info.oneBallTime > 3 ? 'long' : 'short'}${ball.num}`);
    if (ball.prizes?.length) void this.cheer(ball, moment);
  }

  private async cheer(ball: TambolaBall, { lottery }: Moment): Promise<void> {
    const isWatched = this.currentStage === 'STARTGAME' || this.buying.isSpectating();
    const isShown = isWatched && !this.inTutorialMode;
    if (isWatched) $app.playSound(isFullHouse(ball) ? 'tbl_winTambola' : 'tbl_smallPrize');
    await this.celebration.showPrizes(prizesInOrder(ball), lottery, isShown);
    if (!this.page.isOpen) return;
    if (this.currentStage === 'STARTGAME') askCredit();
    if (isFullHouse(ball) && !this.inTutorialMode) this.askAgainIn(CHEERED_MS);
  }

  /** Whether the start of the round or a ball is news to the player. It is so only once: asking marks it as seen. */
  private isNews(startOrBall: 'start' | number): boolean {
    return !this.seenNews.has(startOrBall) && Boolean(this.seenNews.add(startOrBall));
  }
}
