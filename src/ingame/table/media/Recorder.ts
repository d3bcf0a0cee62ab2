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

const WAVES = 'dist/images/game_spine/spine_recordVoice.json';
const BOX_SIZE = 350;

export async function makeRecorder(table: MediaTable, onStart: () => void): Promise<Recorder | undefined> {
  await loadAhead(WAVES);
  return table.isDestroyed ? undefined : new Recorder(table, onStart);
}

/** The microphone button, and the box that shows while the player speaks. */
export class Recorder extends Container {
  readonly talk: Talk;
  /**
   * The layer that shows while the player speaks. It lies over the whole table: whatever else is tapped meanwhile only
   * ends the recording.
   */
  private readonly recording = g.group('recording');
  private readonly countDownSecond = g.text('', 36);
  private readonly recordAni = new Skeleton(WAVES);
  /** The recorder's place among the table's things while nobody speaks. */
  private layer = 0;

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
    this.recording.addChild(g.backdrop(0.25), box);
    this.recording.visible = false;
    this.recording.eventMode = 'static';
    this.recording.on('pointerdown', () => this.talk.checkRecorder());
    this.addChild(this.recording);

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
    // The system has taken the finger away: no release will come.
    table.scope.listen(window, 'pointercancel', () => this.talk.stopRecord(false));
  }

  private show(shown: Shown): void {
    const { recording, countDownSecond, parent } = this;
    if (shown === undefined) {
      this.recordAni.clear();
      parent?.setChildIndex(this, Math.min(this.layer, parent.children.length - 1));
    } else if (!recording.visible) {
      this.recordAni.play('ani', true);
      this.layer = parent?.getChildIndex(this) ?? 0;
      parent?.setChildIndex(this, parent.children.length - 1);
      this.onStart();
    }
    recording.visible = shown !== undefined;
    if (shown === 'canceled') countDownSecond.text = translate('Canceled', 'lower');
    else if (shown) countDownSecond.text = `${shown} ${translate(shown > 1 ? 'seconds' : 'second')}`;
    countDownSecond.tint = shown === 'canceled' ? '#ff6464' : 'white';
  }
}
