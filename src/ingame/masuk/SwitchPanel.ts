import { Container } from 'pixi.js';
import { $app } from '../../app/app';
import { placesIn } from '../arrange/places';
import { RoundButton } from '../arrange/RoundButton';
import { CutOut } from '../canvas/CutOut';
import { g } from '../canvas/g';
import { CLASSIC_CARDS } from '../table/CardView';
import type { Choice } from './choice';
import type { MasukGame } from './games';
import { buttonPlaces, masukLayout } from './layout';
import type { Moves } from './moves';

/** The panel of 3 pic switch: it covers the table while the player decides whether to change a card for a new one. */
export class SwitchPanel extends Container {
  private readonly cards: CutOut[];
  /** The light around the marked card. */
  private readonly light = new CutOut(CLASSIC_CARDS);
  private readonly btnSwitch: RoundButton;
  private readonly btnStay: RoundButton;

  constructor(game: MasukGame, moves: Moves) {
    // The label speaks of sakong, which is another game with three cards.
    super({ label: 'sakongCardPanel', visible: false });
    const { middle, buttonScale, switchPanel } = masukLayout();
    const { scale, y: bottom, pitch } = switchPanel;
    // The cards lie in a single row: `rise`, the distance from row to row, plays no part.
    this.cards = placesIn([game.cards], { x: middle, bottom, pitch, rise: 0 }).map((place, index) => {
      const card = new CutOut(CLASSIC_CARDS);
      card.position.copyFrom(place);
      card.scale.set(scale);
      Object.assign(card, { eventMode: 'static', cursor: 'pointer' });
      return card.on('pointerdown', () => moves.pick(index));
    });
    this.light.scale.set(scale);
    this.btnSwitch = new RoundButton('btnArrangeSwitch', buttonScale, moves.switch).dress(
      'switch-normal.png',
      'switch',
    );
    this.btnStay = new RoundButton('btnArrangeStay', buttonScale, moves.stay).dress('confirm2-normal.png', 'stay');
    const buttons = [this.btnSwitch, this.btnStay];
    for (const [index, place] of buttonPlaces(game, 2).entries()) buttons[index]?.position.copyFrom(place);
    this.addChild(g.backdrop(0.9), this.light, ...this.cards, ...buttons);
  }

  /** Shows the player's choice; without one the panel is closed. */
  show(choice: Choice | undefined): void {
    const chosen = this.cards[choice?.switchCardIdx ?? -1];
    this.visible = choice !== undefined;
    this.btnStay.show(this.visible, !choice?.isAnswerDue);
    this.btnSwitch.show(this.visible, chosen !== undefined && !choice?.isAnswerDue);
    this.light.visible = chosen !== undefined;
    if (chosen) this.light.position.copyFrom(chosen);
    if (!choice) return;
    this.light.show('53highlight');
    // "54card" is the back of the cards.
    for (const [index, view] of this.cards.entries())
      view.show($app.normalCardAlias[choice.hand.cards[index]?.alias ?? 0] ?? '54card');
  }

  /** Does nothing: these cards are the same in every style. */
  restyle(): void {}
}
