import { Container } from 'pixi.js';
import { g } from '../../canvas/g';
import { UpdateListener } from '../../UpdateListener';

/** Shows the frames a second, in builds that show what goes on: white when all is well, then yellow, then red. */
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
