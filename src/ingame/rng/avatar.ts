import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { g } from '../canvas/g';
import { writeWithin } from '../canvas/writing';
import { addWords } from './words';

/** The parts of the player's place that show him: his photo, name and chips. */
export type SeatFrame = ReturnType<typeof makeAvatar>;

/**
 * The player's own place below a game: a free seat, with hidden parts for his photo, name and chips. No game in this
 * edition has one.
 */
export function makeAvatar(frmTable: Container) {
  const place = frmTable.addChild(g.group('frmAvatar'));
  place.position.set($app.canvasWidth / 2, 1700);
  const frmUser = Object.assign(g.group('frmUser'), { visible: false });
  const [frmUserBottom, frmUserTop] = [frmUser.addChild(g.group()), frmUser.addChild(g.group())];

  const disc = place.addChild(g.sprite('misc-headFrameGray.png'));
  const frmAvatarOverlay = frmUserTop.addChild(g.sprite('misc-headFrame-overlay.png'));
  const avatar = frmUserTop.addChild(g.sprite('dist/images/noPhoto.png'));
  for (const picture of [disc, frmAvatarOverlay, avatar]) picture.position.set(-60, 20);
  // The dark disc behind the photo of a player who has folded: here nobody folds.
  frmAvatarOverlay.visible = false;
  avatar.setSize(120);
  writeWithin(addWords(place, 0, 80, 30, 0xffffff), translate('sit', 'upper'), 104);
  place.addChild(frmUser);

  const usernameBox = frmUserBottom.addChild(g.rectangle(204, 75, 'black', 0.8, 10));
  usernameBox.position.set(-102, 142);
  const username = addWords(frmUserBottom, 0, 161, 24, 0xffffff);
  const txtAmount = addWords(frmUserBottom, 0, 196, 34, 0xffffff);
  return { frmUser, frmUserBottom, frmUserTop, frmAvatarOverlay, avatar, usernameBox, username, txtAmount };
}
