import { Container } from 'pixi.js';
import type { Scope } from '../../../app/scope';
import { translate, upper } from '../../../app/texts/texts';
import { g } from '../../../ingame/canvas/g';
import { Skeleton } from '../../../ingame/canvas/Skeleton';
import { ludoLayout } from '../Setting/LudoBoard';
import { TEXTS } from '../texts';
import { put, spinePath, words } from './parts';

/** Shows that a table is sought for the player, until the scope ends. */
export function showMatching(parent: Container, scope: Scope): void {
  const stage = parent.addChild(put(new Container({ label: 'matchingstage' }), ludoLayout().matching));
  const wheel = new Skeleton(spinePath('-loading'));
  wheel.scale.set(0.7);
  wheel.play('ani', true);

  const finding = translate(TEXTS.findingTable, 'capitalize');
  const text = words(finding, { y: 230, size: 58, align: 0 });
  // The text stands by its left end, so that the words stay in their place while dots come and go.
  text.x = -text.width / 2;
  let dots = 0;
  scope.every(250, () => {
    dots = (dots + 1) % 4;
    text.text = finding + '.'.repeat(dots);
  });

  stage.addChild(wheel, text, words(`${upper(TEXTS.note)}:`, { y: 350, size: 34, colour: 0xffd95a }));
  stage.addChild(g.paragraph(translate(TEXTS.buyInNote), 34, 0xc9d6e2, 540)).y = 430;
  scope.add(() => stage.destroy({ children: true }));
}
