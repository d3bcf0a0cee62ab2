import { $app } from '../../app/app';
import { find } from '../../app/pages/elements';
import { hideMe2, showMe2 } from '../../app/pages/motion';

/** The sheets by name: the details of the table, a bid for the bank, a bet, and pictures for the chat. */
const NAMES = ['info', 'bid', 'bet', 'gif'] as const;

export type SlideName = (typeof NAMES)[number];

/** The sheets that come up over the chat, one at a time. */
export class Slides {
  /** The sheet that is up. */
  open: SlideName | undefined;

  constructor(private readonly panel: HTMLElement) {
    // A tap beside a sheet closes it, and so does one on the details of the table, where nothing can be pressed.
    for (const closer of ['.overlay', '.info-slide-modal']) find(panel, closer).onclick = () => this.show(undefined);
    panel.onkeydown = ({ key }) => key !== 'Escape' || this.show(undefined);
  }

  elementOf(name: SlideName): HTMLElement {
    return find(this.panel, `.${name}-slide-modal`);
  }

  toggle(name: SlideName): void {
    this.show(this.open === name ? undefined : name);
  }

  close(name: SlideName): void {
    if (this.open === name) this.show(undefined);
  }

  /** Brings up this sheet in place of the one that is up; undefined brings up none. */
  show(name: SlideName | undefined): void {
    if (name === this.open) return;
    this.open = name;
    if (name) $app.playSound('slideMenu');
    for (const each of NAMES)
      void (each === name ? showMe2(this.elementOf(each), 'slideInUp') : hideMe2(this.elementOf(each), 'slideOutDown'));
    find(this.panel, '.overlay').classList.toggle('open', name !== undefined);
    find(this.panel, '.info-tab').classList.toggle('open', name === 'info');
    find(this.panel, '.bottom-bar-gif').classList.toggle('open', name === 'gif');
  }
}
