import { $app } from '../../../app/app';
import type { Amount } from '../../../wire/basics';
import { g } from '../../canvas/g';
import { Slider } from './Slider';

/* A slider at the right edge of the canvas, which nothing in this edition shows: tables raise with `RaisePanel`. */

const sliderGroup = g.group('uiStage');
let slider: Slider | undefined;
/** The amounts at the two ends of the slider, which `setSlider` changes. */
let range = { min: 75, max: 50_000 };

/** Makes the slider, which is hidden at first. */
export async function iniSlider(): Promise<void> {
  await g.load('dist/images/variation-img/sprite.json');
  if (slider) return;
  const label = g.text('0', $app.fontStyle.fontSize, $app.fontStyle.fill, $app.fontStyle);
  label.anchor.set(0.5, 1);
  slider = new Slider({
    height: 500,
    onValueChanging({ amt, knobY }) {
      $app.raiseAmount = Math.round(range.max - amt * (range.max - range.min));
      label.text = $app.raiseAmount;
      label.y = knobY - 50;
    },
  });
  slider.setHandleHeight(80);
  sliderGroup.addChild(slider, label);
  sliderGroup.position.set($app.canvasWidth - 148, 200);
  setSlider(range.min, range.max, range.min);
  setUiStage(false);
}

/** Shows or hides the slider, in front of everything. */
export function setUiStage(isShown: boolean): void {
  g.stage.addChild(sliderGroup).visible = isShown;
}

export function setSlider(min: Amount, max: Amount, value: Amount): void {
  range = { min, max };
  if (slider) slider.amt = max > min ? (max - Math.min(Math.max(value, min), max)) / (max - min) : 1;
}
