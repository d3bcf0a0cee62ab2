import type { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { translate } from '../../app/texts/texts';
import { UIButton } from '../../ingame/Class/UIComponent/UIButton';
import { g } from '../../ingame/canvas/g';
import { disableProfileClick } from '../../ingame/table/profileClick';

/** Makes the button that opens the player's hand at once, so that he needn't uncover it with the finger. */
export function revealButton(reveal: () => void): Container {
  const confirm = () => {
    reveal();
    // The button has covered a photo, which would take a second tap for itself.
    disableProfileClick();
  };
  const group = g.group();
  new UIButton('reveal-normal.png', { name: 'reveal', parent: group, click: () => $app.playSound('menuTap'), confirm });
  const label = group.addChild(g.text(translate('reveal', 'capitalize'), 30));
  label.anchor.set(0.5);
  label.y = 92;
  return group;
}
