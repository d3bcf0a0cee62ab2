import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { translate } from '../../../app/texts/texts';
import { UIButton } from '../../Class/UIComponent/UIButton';
import { tableLayout } from '../../Config/tableLayout';
import { g } from '../../canvas/g';
import { loadAhead, Skeleton } from '../../canvas/Skeleton';
import { shrink } from '../../canvas/writing';
import type { MediaTable } from './MediaTable';
import { createTalk, type Shown, type Talk } from './talk';

/** The file of the animation that shows while the player speaks. */
const WAVES = 'dist/images/game_spine/spine_recordVoice.json';
const BOX_SIZE = 350;

/**
 * Makes the microphone button of a table, once its animation has been loaded. `onStart` is called when a recording
 * begins.
 */
export async function makeRecorder(table: MediaTable, onStart: () => void): Promise<Recorder | undefined> {
  await loadAhead(WAVES);
  return table.isDestroyed ? undefined : new Recorder(table, onStart);
}

/** The microphone button, and the box that shows while the player speaks. */
export class Recorder extends Container {
  readonly talk: Talk;
  /**
   * The layer that shows while the player speaks. It covers the whole table, so that a tap anywhere else only cancels
   * the recording.
   */
  private readonly recordingLayer = g.group('recording');
  /** The text that counts up the seconds of the recording, or says that it is cancelled. */
  private readonly countDownSecond = g.text('', 36);
  private readonly recordAni = new Skeleton(WAVES);
  /** The recorder's index among the table's layers while the player doesn't speak. */
  private restIndex = 0;

  constructor(
    table: MediaTable,
    private readonly onStart: () => void,
  ) {
    super({ label: 'recorder' });
    const { recorder, buttonScale } = tableLayout();
    this.talk = createTalk(table, (shown) => this.show(shown));

    const box = g.group();
    box.scale.set(recorder.scale);
    box.position.set(($app.canvasWidth - BOX_SIZE * recorder.scale) / 2, recorder.y);
    box.addChild(g.rectangle(BOX_SIZE, BOX_SIZE, 'black', 0.85, 20));
    box.addChild(this.recordAni).position.set(BOX_SIZE / 2, BOX_SIZE / 2 + 20);
    const title = g.text(`${translate('recording', 'upper')}...`, 36);
    const hint = g.text(translate('Slide up to delete'), 30, '#afc0d1');
    for (const [text, y] of [
      [title, 16],
      [this.countDownSecond, 60],
      [hint, 296],
    ] as const) {
      text.anchor.set(0.5, 0);
      text.position.set(BOX_SIZE / 2, y);
      shrink(box.addChild(text), BOX_SIZE - 30);
    }
    this.recordingLayer.addChild(g.backdrop(0.25), box);
    this.recordingLayer.visible = false;
    this.recordingLayer.eventMode = 'static';
    this.recordingLayer.on('pointerdown', () => this.talk.checkRecorder());
    this.addChild(this.recordingLayer);

    const micIcon = new UIButton('btns-mic.png', { name: 'micIcon', parent: this });
    micIcon.setPosition(recorder.micIcon.x, recorder.micIcon.y);
    micIcon.setScale(buttonScale);
    const release = (isOnButton: boolean) => {
      this.talk.release(isOnButton);
      $app.playSound('micOut');
    };
    micIcon.sprite
      .on('pointerdown', () => {
        $app.playSound('open');
        void this.talk.press();
      })
      .on('pointerup', () => release(true))
      .on('pointerupoutside', () => release(false));
    // The system may take over the finger: "pointerup" never comes then, and the recording is deleted.
    table.scope.listen(window, 'pointercancel', () => this.talk.stopRecord(false));
  }

  /** Shows how the recording goes, in front of everything, or hides it again. */
  private show(shown: Shown): void {
    const { recordingLayer, countDownSecond, parent } = this;
    if (shown === undefined) {
      this.recordAni.clear();
      parent?.setChildIndex(this, Math.min(this.restIndex, parent.children.length - 1));
    } else if (!recordingLayer.visible) {
      this.recordAni.play('ani', true);
      this.restIndex = parent?.getChildIndex(this) ?? 0;
      parent?.setChildIndex(this, parent.children.length - 1);
      this.onStart();
    }
    recordingLayer.visible = shown !== undefined;
    if (shown === 'canceled') countDownSecond.text = translate('Canceled', 'lower');
    else if (shown) countDownSecond.text = `${shown} ${translate(shown > 1 ? 'seconds' : 'second')}`;
    countDownSecond.tint = shown === 'canceled' ? '#ff6464' : 'white';
  }
}
