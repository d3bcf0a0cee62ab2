import { showNotice } from '../../app/dialogs/notices';
import { isSet } from '../../app/flags';
import { getOS } from '../../app/helpers';
import { isChinese } from '../../app/texts/texts';
import type { BarredDevices } from '../../wire/basics';

const DEVICE_KINDS = ['ios', 'android', 'other'];

/** Whether the club bars the player's device from this tournament. If so, he reads which kinds he may use. */
export function isDeviceBarred(barred?: Partial<BarredDevices> | null): boolean {
  const isBarred = (kind: string) =>
    Object.entries(barred ?? {}).some(([name, on]) => isSet(on) && name.toLowerCase() === kind);
  const os = getOS()?.toLowerCase() ?? '';
  if (!isBarred(DEVICE_KINDS.includes(os) ? os : 'other')) return false;
  const allowed = DEVICE_KINDS.filter((kind) => !isBarred(kind)).join('/');
  const msg = isChinese() ? `只有 [${allowed}] 允許在這俱樂部.` : `Only [${allowed}]  devices allowed in this club.`;
  showNotice({ msg, duration: 'slow', class: 'error' });
  return true;
}
