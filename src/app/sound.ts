import type { Preference } from '../wire/records';
import type { Bytes } from '../wire/tableSocket';
import { $app } from './app';
import type { Sounds } from './contracts/shell';
import { store } from './store';

/** Short sounds, by name. Many may play at a time. */
const sounds: Sounds = { playSound, playVoice, stopSound, stopAllSound };
Object.assign($app, sounds);

/** File names below "dist/sfx/", without ".mp3". */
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
  ...sameName(
    'ludo-',
    'click tap rollDice chessJump chessToStartPos chessReachHome killChess killChessExtreme selfTurnAlert loseTurn ' +
      'othersTurnAlert deathMatch gameFinish timesUp',
  ),
};

function sameName(prefix: string, names: string): Record<string, string> {
  return Object.fromEntries(names.split(' ').map((name) => [prefix + name, prefix + name]));
}

/** The numbers of tambola, called out quickly or slowly: "tbl_short7", "tbl_long90". */
function voiceOf(name: string): string | undefined {
  const voice = BUILD_SETTINGS.tblOnly && /^tbl_((?:short|long)\d+)$/.exec(name);
  return voice ? `tambola/${voice[1]}` : undefined;
}

/** Whether the player wants to hear it. */
function isWanted(name: string, { gameSFX = true, emojiSFX = false }: Preference): boolean {
  return name.startsWith('emo-') ? emojiSFX : gameSFX;
}

/* ---------- Playing ---------- */

/** A sound that comes later than this (ms) has missed its moment. */
const LATE = 1000;

interface Playing {
  name?: string;
  source?: AudioBufferSourceNode;
  ended?(): void;
}

const playing = new Set<Playing>();
const decoded = new Map<string, Promise<AudioBuffer | undefined>>();

function playSound(name: string, loop = false): void {
  const file = FILES[name] ?? voiceOf(name);
  const wanted = isWanted(name, store.get('preference') ?? {});
  if (file && wanted && context && document.hasFocus() && !$app.voiceRecording)
    void start({ name }, load(name, file), loop);
}

function playVoice(clip: Bytes, until?: AbortSignal): Promise<void> {
  return new Promise((ended) => {
    const voice = { ended };
    until?.addEventListener('abort', () => finish(voice));
    void start(voice, decode(clip), false);
  });
}

async function start(sound: Playing, data: Promise<AudioBuffer | undefined>, loop: boolean): Promise<void> {
  playing.add(sound);
  const asked = performance.now();
  const buffer = await data;
  await context?.resume();
  const missed = sound.name && !loop && performance.now() - asked > LATE;
  if (!buffer || !context || missed) finish(sound);
  if (!playing.has(sound) || !buffer || !context) return;
  const source = context.createBufferSource();
  Object.assign(source, { buffer, loop, onended: () => finish(sound) });
  source.connect(context.destination);
  source.start();
  sound.source = source;
}

function finish(sound: Playing): void {
  if (!playing.delete(sound)) return;
  sound.source?.stop();
  sound.ended?.();
}

function stopSound(name: string): void {
  for (const sound of [...playing]) if (sound.name === name) finish(sound);
}

function stopAllSound(): void {
  for (const sound of [...playing]) finish(sound);
}

/* ---------- Files ---------- */

function load(name: string, file: string): Promise<AudioBuffer | undefined> {
  const known = decoded.get(name);
  if (known) return known;
  const sound = fetch(`${$app.gameHtmlPath}dist/sfx/${encodeURI(file)}.mp3`)
    .then((reply) => (reply.ok ? reply.arrayBuffer() : undefined))
    .then((data) => data && decode(data))
    .catch(() => undefined);
  decoded.set(name, sound);
  // The next one to ask may have more luck.
  void sound.then((buffer) => buffer ?? decoded.delete(name));
  return sound;
}

async function decode(data: Bytes): Promise<AudioBuffer | undefined> {
  try {
    // Decoding takes the data away: a clip may be heard again.
    return await context?.decodeAudioData(data instanceof Uint8Array ? data.slice().buffer : data.slice(0));
  } catch (error) {
    console.warn('A sound could not be decoded', error);
    return undefined;
  }
}

/* ---------- The first tap ---------- */

/** Browsers are silent until the player has touched the page, so there is nothing to play with before. */
let context: AudioContext | undefined;

const TOUCHES = ['pointerdown', 'pointerup', 'keydown'];

function unlock(): void {
  context ??= new AudioContext();
  void context.resume().then(() => {
    for (const type of TOUCHES) window.removeEventListener(type, unlock, true);
  });
}

for (const type of TOUCHES) window.addEventListener(type, unlock, true);
