import { Container } from 'pixi.js';
import { g } from '../../canvas/g';
import { UpdateListener } from '../../UpdateListener';

/** The number of frames per second, for developers. It is white as long as there are enough, then yellow, then red. */
export class DebugPanel extends Container {
  constructor() {
    super({ label: 'debugGroup' });
    const fpsLabel = g.amount('0', 60);
    this.addChild(fpsLabel);
    UpdateListener.instance.subscribe((dt) => {
      const fps = 1 / dt;
      fpsLabel.text = String(Math.round(fps));
      fpsLabel.tint = fps > 29 ? 0xffffff : fps > 20 ? 0xffff00 : 0xff0000;
    }, this);
  }
}
