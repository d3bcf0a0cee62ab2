import { Container } from 'pixi.js';
import { translate } from '../../app/texts/texts';
import { g } from '../canvas/g';
import { shrink } from '../canvas/writing';

/** Makes the label "claim" for a hand that counts as a whole, and not tier by tier. It is placed by its middle. */
export function makeClaimLabel(width: number, height: number, fontSize: number): Container {
  const ground = g.rectangle(width, height, 0x111111, 0.9, height / 2);
  const word = g.text(translate('claim', 'upper'), fontSize, '#fac73d', { stroke: { color: '#ff9d00', width: 1 } });
  ground.position.set(-width / 2, -height / 2);
  word.anchor.set(0.5);
  shrink(word, width - 20);
  return new Container({ label: 'txtClaim', children: [ground, word] });
}
