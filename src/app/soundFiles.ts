/** The file of a sound below "dist/sfx/", without ".mp3"; undefined when no sound has this name. */
export const soundFile = (name: string) => FILES[name] ?? voiceOf(name);

/**
 * The files by the names of the sounds. Some names are misspelt and stay so, as "vollapse" for "collapse". "spineEmo-…"
 * are the sounds of thrown things, "emo-…" older ones of emojis, which nothing plays in this edition.
 */
const FILES: Record<string, string> = {
  menuTap: '03Menu-Tap-Button',
  gameTap: '04Game-Tap-Button',
  errorPopup: '05Error-Popup',
  vollapse: '09Menu-Collapse',
  fistributeCards: '11Game-DistributeCards',
  win: '13Game-Win',
  win2: '14Game-Win2',
  allIn: '15&19Game-ReceiveChips&All-In',
  fold: '16-Game-Fold',
  call: '17-Game-CallRaise',
  check: '18-Game-Check',
  revealHand: '20&25-Game-FlipCardRevealHand',
  yourTurn: '21-Game-YourTurn',
  yourTurnBeep2: '22-Game-YourTurn-Beep2',
  takePot: '23-Game-WinHandTakePot',
  tapCardsArrange: '24-Game-TapCardsArrange',
  consolidate: '26-Game-BettingStartsConsolidate',
  scratchingCard: '28-Game-ScratchingCard',
  bankerBidSuccess: '34-Game-BankerBidSuccess',
  slideMenu: '35-Game-Envelope-Slide',
  toggleSwitch: '36-Game-Plastic-Switch',
  shwoop: '37-Game-Shwoop',
  mergeChip: '38-Game-MergeChips',
  cardCrack: '39-Game-Card-Crack',
  'emo-bombExplode': '40-BombExplode',
  'emo-fartSplatter': '41-FartSplatter',
  'emo-kiss': '42-Kiss',
  'emo-reelFish': '43-ReelFish',
  'emo-sniper': '44-Sniper',
  'emo-punch': '45-Punch',
  'emo-ciggie': '46-Ciggie',
  'emo-beer': '47-Beer',
  'emo-rip': '48-Rip',
  'emo-beggarBowl': '49-BeggarBowl',
  silence: 'silence',
  eggTimer: '50-eggTimer',
  troot: '51-troot',
  glassTick: '52-glassTick',
  minimizeSound: '53-minimize',
  maximizeSound: '54-maximize',
  micIn: '55-micIn',
  micOut: '56-micOut',
  open: '57-open',
  hurryBell: '58-hurryBell',
  onTurnBell: '59-onTurnBell',
  insertCoin: '60-insertCoin',
  winFrameSound: '61-winFrameSound',
  bigWinFrameSound: '62.bigWinFrameSound',
  slotBtn: '63-pressBtn',
  music: 'music',
  'emo-briefcase': '64-briefcase',
  'emo-chicken': '65-chicken',
  'emo-bomb2': '66-bomb2',
  'emo-photo': '67-photo',
  'emo-projectile': '68-projectile',
  'emo-explode': '69-bomb',
  'new-flipCard': '70-flipCard',
  'new-slideCard': '71-slideCard',
  'new-swish': '72-swish',
  'new-insTone': '73-insuranceTone',
  'domino-Deal': '74-dominoDeal',
  'domino-Reveal': '75-dominoReveal',
  ...sameName(
    'tbl_',
    'launchGame rollingBall smallPrize startGame winTambola 5countDown shwoop open toggleSwitch menuTap slide bet',
  ),
  tbl_ballDrop: 'tbl_newBallDrop',
  ...sameName(
    'spineEmo-',
    'moneyFly photo poop bomb kiss beer cigar punch fishing sniper tombStone sashimi squeaky jaws thugLife',
  ),
  'spineEmo-chicken': 'spineEmo-Chicken',
  // "killChessExtreme" is "killChess" in a match of four players.
  ...sameName(
    'ludo-',
    'click tap rollDice chessJump chessToStartPos chessReachHome killChess killChessExtreme selfTurnAlert loseTurn ' +
      'othersTurnAlert deathMatch gameFinish timesUp',
  ),
};

/** Sounds whose files are called as they are: the prefix and one of the names. */
function sameName(prefix: string, names: string): Record<string, string> {
  return Object.fromEntries(names.split(' ').map((name) => [prefix + name, prefix + name]));
}

/**
 * The files of tambola's numbers, called out quickly or slowly: "tbl_short7", "tbl_long90". Only the edition for
 * tambola alone has them.
 */
function voiceOf(name: string): string | undefined {
  const voice = BUILD_SETTINGS.tblOnly && /^tbl_((?:short|long)\d+)$/.exec(name);
  return voice ? `tambola/${voice[1]}` : undefined;
}
