import { Container } from 'pixi.js';
import { $app } from '../../../app/app';
import { translate } from '../../../app/texts/texts';
import { UIButton } from '../../Class/UIComponent/UIButton';
import type { HoldemLayout } from '../../Config/holdemLayout';
import { g } from '../../canvas/g';
import { shrink } from '../../canvas/writing';
import { isDeviceBarred } from '../barredDevice';
import type { SeatedTable } from '../SeatedTable';

/**
 * The button with which a player who sits out comes back into the game. With `velkarmode` it shows at tournaments only:
 * the menu of a cash table has no "sit out" then.
 */
export class SitInButton extends Container {
  constructor(
    private readonly table: SeatedTable,
    { sitInBtn }: Pick<HoldemLayout, 'sitInBtn'>,
  ) {
    super({ label: 'sitInBtn' });
    const { isTournament } = table;
    const button = new UIButton('sitin-normal.png', { parent: this, confirm: () => this.sitIn() });
    button.setScale(isTournament ? sitInBtn.tourneySpriteScale : sitInBtn.spriteScale);
    const label = this.addChild(g.text(translate('sit in', 'capitalize'), 30));
    shrink(label, 200);
    label.anchor.set(0.5);
    label.y = isTournament ? 70 : 90;
    this.scale.set(sitInBtn.scale);
    if (isTournament) this.position.set(sitInBtn.tourneyPosX, sitInBtn.tourneyPosY);
    else this.position.set(sitInBtn.posX, sitInBtn.posY);
  }

  refresh(): void {
    this.visible = this.table.isSitOut && (this.table.isTournament === 1 || !$app.velkarmode);
  }

  private sitIn(): void {
    const { table } = this;
    // A club may bar kinds of devices from its tournaments.
    if (!table.isTournament || !isDeviceBarred(table.blockedDevice)) table.playerAction('sitIn');
  }
}
