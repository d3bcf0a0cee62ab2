import { gameConfig } from '../Config/gameConfig';
import { g } from '../canvas/g';
import { shrink, writeName } from '../canvas/writing';
import type { LightColour } from './networkLight';

const BOX = { width: 204, height: 75 };

/** The box below a player's photo: his name, his chips, their worth in the viewer's currency, and the network light. */
export class NamePlate {
  /** The group of all parts of the plate, whose places are counted from the origin of the seat. */
  readonly view = g.group('usernameContainer');
  readonly usernameBox = g.sprite('misc-box204x75.png');
  readonly username = g.text('', 28, gameConfig.UserNameColor);
  readonly txtAmount = g.amount('', 35);
  /** The strip below the box, with the worth of the chips in the viewer's currency. */
  readonly localCurrBox = g.group('localCurrBox');
  readonly localTxtAmount = g.localAmount('', 25);
  /** The network light, which shows at the player's own seat how quickly the server answers. */
  readonly latency = Object.assign(g.sprite('misc-greenLight.png'), { label: 'networkLight' });
  /** The player's full name; a long one is written shortened. */
  private name = '';

  constructor(centerX: number) {
    this.usernameBox.anchor.set(0.5);
    this.usernameBox.position.set(centerX, 180);
    this.username.position.set(centerX, 162);
    this.txtAmount.position.set(centerX, 194);
    this.localTxtAmount.position.set(BOX.width / 2, 15);
    for (const text of this.texts) text.anchor.set(0.5);
    this.localCurrBox.position.set(18, 217);
    this.localCurrBox.addChild(g.rectangle(BOX.width, 30, 'black', 0.8, 10), this.localTxtAmount);
    this.latency.scale.set(0.6);
    this.latency.position.set(-20, 167);
    this.latency.visible = false;
    this.view.addChild(this.localCurrBox, this.usernameBox, this.username, this.txtAmount, this.latency);
  }

  get texts() {
    return [this.username, this.txtAmount, this.localTxtAmount];
  }

  setName(name: string): void {
    if (this.name === name) return;
    this.name = name;
    writeName(this.username, name, BOX.width - 20);
  }

  /** Writes the player's chips, and their worth in the viewer's currency; an empty text hides the strip for it. */
  setAmounts(amount: string, local: string): void {
    this.localCurrBox.visible = local !== '';
    write(this.txtAmount, amount);
    write(this.localTxtAmount, local);
  }

  setLight(colour?: LightColour): void {
    this.latency.visible = colour !== undefined;
    if (colour) this.latency.texture = g.texture(`misc-${colour}Light.png`);
  }
}

function write(line: NamePlate['txtAmount' | 'localTxtAmount'], text: string): void {
  if (line.text === text) return;
  line.text = text;
  shrink(line, BOX.width - 20);
}
