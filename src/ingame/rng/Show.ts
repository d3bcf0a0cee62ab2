import { Container, Sprite } from 'pixi.js';
import { $app } from '../../app/app';
import type { Scope } from '../../app/scope';
import { checkNumCommas, roundDownFixed } from '../../app/texts/numbers';
import { translate } from '../../app/texts/texts';
import type { Amount } from '../../wire/basics';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { ease, FRAME_SECONDS } from '../TimeTween';
import { createSteps } from '../table/scenes';
import { Fountain } from './Fountain';
import { Lights, Siren } from './lamps';
import { ATLAS, GOLD, machineLayout } from './layout';
import type { MachineCard } from './MachineCard';
import { addWords } from './words';

/** The time for which siren and lights run. */
const ALARM_SECONDS = 2;
const GLOW_SECONDS = 2.5;
/** The time in which the glow of a card goes up and down once. */
const BEAT_SECONDS = 4 / 3;

/** The picture and colour of a box that shows a win, and how long it stays. */
type WinBox = [sign: string, colour: number, seconds: number];

/** The boxes of large wins, by the `countDownSeconds` of the "result". */
const WIN_BOXES: Record<number, WinBox> = {
  3: ['bigWin.png', 0xff8a1e, 2.8],
  4: ['crazyWin.png', 0xe0439a, 3.8],
};
/** The box of any other win. */
const WIN_BOX: WinBox = ['win.png', 0xffc93d, 1.8];

/** The time at the end of a win box in which the amount stands still. */
const READING_SECONDS = 0.8;
/** The time after which the amount in a win box grows again. */
const COUNT_STEP_SECONDS = 0.04;
const WIN_SOUND = 'bigWinFrameSound';

const MIDDLE = machineLayout.width / 2;

/**
 * What the machine does for show: it calls out words, and has a siren, lights, glowing cards and coins. A tap goes
 * through it.
 */
export class Show extends Container {
  private readonly lights = this.put(new Lights(), machineLayout.lights);
  private readonly siren = this.put(new Siren(), machineLayout.siren);
  private readonly fountain = this.put(new Fountain(), machineLayout.fountain);
  /** The scope of the latest show of each kind. */
  private readonly playing: Partial<Record<'label' | 'alarm' | 'glows' | 'winBox', Scope>> = {};

  constructor(
    private readonly scope: Scope,
    private readonly cards: MachineCard[],
  ) {
    super({ label: 'show', eventMode: 'none' });
    this.showAlarm();
    this.fountain.visible = false;
  }

  /** Ends the words and the glow that belong to cards which are gone. */
  clear(): void {
    this.playing.label?.close();
    this.playing.glows?.close();
  }

  /** Calls out a hand or an outcome, over the pay table: the cards stay in view. */
  async call(key: string, isGood = true): Promise<void> {
    const { steps } = this.begin('label');
    const label = steps.show(this.addChild(g.group('spriteLabel')));
    label.addChild(g.sprite('callGround.png', ATLAS)).anchor.set(0.5);
    const text = addWords(label, 0, 0, 116, isGood ? 0xffd95a : 0xdfe8f0, {
      stroke: { color: 0x2a0a06, width: 16, join: 'round' },
    });
    writeWithin(text, translate(key, 'upper'), 820);
    label.position.set(MIDDLE, machineLayout.labelY);
    label.scale.set(0.3);
    await steps.to(label, { scale: 1 }, 0.3, ease.back);
    await steps.to(label, { scale: 1.04 }, 1.15);
    await steps.to(label, { alpha: 0 }, 0.2);
    this.playing.label?.close();
  }

  /** Celebrates a hand that pays: with siren, lights and glowing cards. */
  celebrate(): void {
    void this.begin('alarm').steps.run(ALARM_SECONDS, (p) => this.showAlarm(p < 1 ? p * ALARM_SECONDS : undefined));
    const { steps, scope } = this.begin('glows');
    for (const [place, { glow }] of this.cards.entries()) {
      const shine = (p: number) => {
        glow.alpha = p < 1 ? 0.78 - 0.22 * Math.cos((2 * Math.PI * p * GLOW_SECONDS) / BEAT_SECONDS) : 0;
      };
      void steps.wait(0.2 * place).then(() => steps.run(GLOW_SECONDS, shine));
      scope.add(() => shine(1));
    }
  }

  /**
   * Brings up a box that counts up to the win while coins fly. `size`, the `countDownSeconds` of the "result", tells
   * which box it is.
   */
  async countUp(win: Amount, size: number, decimals: number): Promise<void> {
    const [sign, colour, seconds] = WIN_BOXES[size] ?? WIN_BOX;
    const { steps, scope } = this.begin('winBox');
    const box = steps.show(this.addChild(g.group('winFrame')));
    const add = (frame: string, y = 0) =>
      box.addChild(new Sprite({ texture: g.texture(frame, ATLAS), anchor: 0.5, y }));
    const rays = add('rays.png');
    rays.scale.set(2);
    const halo = add('halo.png');
    halo.tint = colour;
    halo.setSize(700);
    add(sign, -110);
    const plate = add('winPlate.png', 130);
    const amount = box.addChild(g.amount('', 104, GOLD, 'bold'));
    amount.anchor.set(0.5);
    amount.y = plate.y;
    box.position.set(MIDDLE, machineLayout.winBoxY);
    box.scale.set(0.3);
    void steps.to(box, { scale: 1 }, 6.5 * FRAME_SECONDS, ease.back);
    void steps.to(rays, { rotation: seconds / 2 }, seconds + 0.3);

    $app.playSound(WIN_SOUND);
    const stopCoins = this.fountain.run(scope);
    const stopCounting = scope.add(() => {
      $app.stopSound(WIN_SOUND);
      stopCoins();
    });
    const count = Math.round((seconds - READING_SECONDS) / COUNT_STEP_SECONDS);
    await steps.run(seconds - READING_SECONDS, (p) => {
      const reached = p < 1 ? (win * Math.floor(p * count)) / count : win;
      writeWithin(amount, checkNumCommas(roundDownFixed(reached, decimals)), 520);
    });
    stopCounting();
    await steps.wait(READING_SECONDS);
    await steps.to(box, { scale: 0.3, alpha: 0 }, 6.5 * FRAME_SECONDS);
    scope.close();
  }

  /** Shows lights and siren so many seconds after they came on; without a time they are dark. */
  private showAlarm(time?: number): void {
    this.lights.show(time);
    this.siren.show(time);
  }

  /** Begins a show in place of the last one of its kind. */
  private begin(kind: keyof Show['playing']) {
    this.playing[kind]?.close();
    const scope = this.scope.child();
    this.playing[kind] = scope;
    return { scope, steps: createSteps(scope) };
  }

  /** Adds a part in the middle of the machine, at the height and with the scale of its layout. */
  private put<Part extends Container>(part: Part, { y, scale }: { y: number; scale: number }): Part {
    part.position.set(MIDDLE, y);
    part.scale.set(scale);
    return this.addChild(part);
  }
}
