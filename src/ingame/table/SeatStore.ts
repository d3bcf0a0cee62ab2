import type { ListTime, Seat, SeatEntry, SeatStore } from '../../app/contracts/table';
import { isSet } from '../../app/flags';
import { sameId } from '../../app/ids';
import type { SeatId, SeatInfo } from '../../wire/basics';

/**
 * Makes the store for the seats of a table with so many places. All of them are free at first. `SeatStore` explains the
 * methods.
 */
export function createSeatStore(places: number): SeatStore {
  const list = Array.from({ length: places }, (_, seatId) => freeSeat(seatId));
  const listeners = new Set<(seat: Seat) => void>();
  /** True once a list has told who sits where. */
  let isListKnown = false;

  /** Changes a seat. Returns true when that has made a difference. */
  function change(seatId: SeatId, values: Partial<Seat>): boolean {
    const seat = list[seatId];
    if (!seat || Object.entries(values).every(([key, value]) => isSame(seat[key as keyof Seat], value))) return false;
    Object.assign(seat, values);
    return true;
  }

  /** Nothing is drawn until a list has told who sits where. */
  function drawSeats(seats: Seat[]): void {
    if (!isListKnown) return;
    for (const seat of seats) for (const redraw of listeners) redraw(seat);
  }

  return {
    list,
    byUid: (uid) => list.find(({ player }) => sameId(player?.uid, uid)),

    set(entries, time = { isShowDown: false }) {
      const taken = new Map<SeatId, SeatEntry>();
      for (const entry of entries) if (isTaken(entry)) taken.set(Number(entry.seatId), entry);
      // The first list has every seat drawn, the free ones too.
      const isFirst = !isListKnown;
      isListKnown = true;
      const seats = list.filter((seat) => change(seat.seatId, seatOf(taken.get(seat.seatId), seat, time)) || isFirst);
      drawSeats(seats);
    },

    update(seatId, values) {
      // A new wallet takes the place of one that was still due.
      if (change(seatId, 'wallet' in values ? { walletDue: undefined, ...values } : values)) drawSeats([list[seatId]!]);
    },

    owe: (seatId, walletDue) => void change(seatId, { walletDue }),

    pay(onlySeatId) {
      const due = list.filter(
        ({ seatId, walletDue }) => walletDue !== undefined && seatId === Number(onlySeatId ?? seatId),
      );
      for (const seat of due) change(seat.seatId, { wallet: seat.walletDue ?? 0, walletDue: undefined });
      drawSeats(due);
    },

    redraw: () => drawSeats(list),

    onChange(redraw) {
      listeners.add(redraw);
      return () => listeners.delete(redraw);
    },
  };
}

function freeSeat(seatId: SeatId): Seat {
  return {
    seatId,
    status: 'empty',
    player: undefined,
    wallet: 0,
    walletDue: undefined,
    amount: 0,
    bankerAmount: 0,
    isBanker: false,
    isFold: false,
    isAllIn: false,
    isSitOut: false,
    balanceTimeChips: undefined,
    balanceBullets: undefined,
    headFrm: undefined,
    nameFrm: undefined,
    allinAni: undefined,
    lastVoice: undefined,
    video: undefined,
  };
}

/** Whether an entry tells of a seat that is taken; false if its player has left his seat, or never had one. */
export function isTaken(entry: SeatEntry): entry is NonNullable<SeatEntry> {
  const isSeat = Number(entry?.seatId) >= 0;
  return isSeat && entry?.uid !== undefined && Boolean(entry.status) && entry.status !== 'empty';
}

const NUMBERS = ['wallet', 'amount', 'bankerAmount', 'balanceTimeChips', 'balanceBullets'] as const;
const FLAGS = ['isBanker', 'isFold', 'isAllIn', 'isSitOut'] as const;
/** The fields of a seat that name what its player has bought in the store. */
const ITEMS = ['headFrm', 'nameFrm', 'allinAni'] as const;

/** The seat after an entry of a list. Most of what the entry leaves out stays as in `before` for the same player. */
function seatOf(entry: SeatEntry | undefined, before: Seat, { isShowDown, isSettled }: ListTime): Seat {
  const free = freeSeat(before.seatId);
  if (!entry || entry.uid === undefined) return free;
  // Some lists have names of their own for the wallet, the name and the photo.
  const { currentWallet: wallet, playerName, playerHead, ...others } = entry as SeatInfo;
  const fields: Partial<Record<string, unknown>> = { wallet, ...others };
  const isSamePlayer = sameId(before.player?.uid, entry.uid);
  const seat = { ...(isSamePlayer ? before : free) };

  seat.status = fields.status === 'playing' ? 'playing' : 'occupied';
  const { name, head } = seat.player ?? { name: '', head: '' };
  seat.player = {
    uid: entry.uid,
    name: String(others.name || playerName || name),
    head: String(others.head || playerHead || head),
  };
  // An entry may leave these fields out when they are false or 0, so they don't stay as they were.
  Object.assign(seat, { isSitOut: false, isBanker: false, bankerAmount: 0 });
  for (const key of NUMBERS) if (fields[key] !== undefined) seat[key] = Number(fields[key]) || 0;
  for (const key of FLAGS) if (fields[key] !== undefined) seat[key] = isSet(fields[key]);
  for (const key of ITEMS) if (fields[key] !== undefined) seat[key] = String(fields[key]);
  if (fields.wallet === undefined) return seat;
  // During the show-down a player keeps the wallet that he sees, until his chips have arrived. A wallet that the
  // result has told (`isSettled`) stays due: the list may be older.
  const keepsWallet = isShowDown && isSamePlayer && seat.status === 'playing';
  if (!keepsWallet) return { ...seat, walletDue: undefined };
  return { ...seat, wallet: before.wallet, walletDue: isSettled?.(entry.uid) ? before.walletDue : seat.wallet };
}

/** Whether two values are the same, or objects with the same fields. */
function isSame(a: unknown, b: unknown): boolean {
  if (a === b) return true;
  if (typeof a !== 'object' || typeof b !== 'object' || !a || !b) return false;
  const keys = Object.keys(a) as (keyof typeof a)[];
  return keys.length === Object.keys(b).length && keys.every((key) => a[key] === b[key]);
}
