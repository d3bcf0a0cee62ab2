import { expect, test } from 'vitest';
import type { SkeletonData } from '../../src/ingame/canvas/skeletonData';
import { duration, poseAt } from '../../src/ingame/canvas/skeletonPose';
import type { Files } from '../kit';

/**
 * Patterns for the figures and animations that are played again and again, by module. Of `marks.ts` only the ringing
 * clock is tested: the waves round the microphone take one another's places, which would count as a jump here.
 */
const loops = {
  './emoji': /./,
  './seat': /allin/,
  './banners': /spine_allin/,
  './tables': /idle|buy|win|jackpoticon|bipai/,
  './marks': /ring/,
  './games': /active|arrow|loading|rejoin|SecondChance|Coin/,
};

test.each(Object.entries(loops))(
  'figures of %s that go round don’t jump where they begin again',
  async (path, looping) => {
    const { files } = (await import(path)) as { files: Files };
    const jumps: string[] = [];
    for (const [file, make] of Object.entries(files)) {
      const data = JSON.parse(String(await make())) as SkeletonData;
      for (const [name, animation] of Object.entries(data.animations ?? {})) {
        if (!looping.test(`${file} ${name}`)) continue;
        // Differences that nobody sees don't count: places are rounded, and what is almost transparent is left out.
        const seen = (time: number) =>
          poseAt(data, animation, time)
            .filter(({ color }) => color[3] > 0.02)
            .map(({ slot, matrix, color }) => [
              slot,
              ...matrix.map((part) => Math.round(part * 20)),
              color[3].toFixed(1),
            ]);
        if (JSON.stringify(seen(0)) !== JSON.stringify(seen(duration(animation)))) jumps.push(`${file} ${name}`);
      }
    }
    expect(jumps).toEqual([]);
  },
);
