import { sameId } from '../../app/ids';
import { find, make, write } from '../../app/pages/elements';
import { keyedList } from '../../lobby/parts/keyedList';
import type { HousieAutoEntry } from '../../wire/housieSocket';
import type { TambolaRoom } from '../../wire/http/tambola';
import { onTapWithSound } from '../parts/controls';
import type { TambolaPage } from '../parts/page';
import { setPicture } from '../parts/pictures';
import { getTambolaRoomName, type RoomList } from '../parts/rooms';
import { tambolaService } from '../parts/tambolaService';
import { amount, clock, counted } from '../parts/words';

/** The headings of the price groups 1 to 5. */
const GROUPS = ['Rome', 'New York', 'New Delhi', 'Cairo', 'Paris'];

interface ListedRoom {
  room: TambolaRoom;
  /** The seconds since the list came: by so much the room's time is shorter now. */
  passedSeconds: number;
  /** The order for automatic purchase, in the list of rooms that have one. */
  auto?: HousieAutoEntry;
}

/** Draws the rooms by price group, and those of automatic purchase. The function that it returns shows a new list. */
export function roomList({ root, scope }: TambolaPage): (list: RoomList) => void {
  const copy = (selector: string) =>
    find<HTMLTemplateElement>(root, selector).content.firstElementChild?.cloneNode(true) as HTMLElement;
  const listIn = (section: HTMLElement) =>
    keyedList<ListedRoom>(
      find(section, 'ul'),
      ({ room }) => room.id,
      () => roomItem(copy('#tblEventLi')),
    );

  const groups = GROUPS.map((city, index) => {
    const section = copy('#tblGroup');
    write(find(section, 'h2'), city);
    setPicture(find(section, 'img'), `city_${index + 1}`);
    return { group: index + 1, section, show: listIn(section) };
  });
  const autoSection = find(root, '#tblJoinedRoom');
  const showAuto = listIn(autoSection);
  const roomArea = find(root, '#tblRooms');
  roomArea.append(...groups.map(({ section }) => section));
  // Grey rows stand there until the first list comes.
  const waiting = [0, 1, 2, 3].map(() => roomArea.appendChild(make('div', 'skeleton')));

  let list: RoomList | undefined;
  /** The time at which the list came, in ms. */
  let heardAt = 0;

  function draw(): void {
    if (!list) return;
    const passedSeconds = Math.round((Date.now() - heardAt) / 1000);
    const rooms = [...(list.tables ?? [])].sort((a, b) => String(a.name).localeCompare(String(b.name)));
    for (const { group, section, show } of groups) {
      const inGroup = rooms.filter(({ rangeType }) => Number(rangeType) === group);
      const players = inGroup.reduce((sum, room) => sum + (Number(room.nextPlayerAmount) || 0), 0);
      const [, price] = list.ranges?.find(([rangeType]) => Number(rangeType) === group) ?? [];
      section.hidden = !inGroup.length;
      write(find(section, '.counts'), `${counted(players, 'player')} · ${counted(inGroup.length, 'room')}`);
      write(find(section, '.price'), amount(price ?? inGroup[0]?.price));
      show(inGroup.map((room) => ({ room, passedSeconds })));
    }
    find(root, '#tblNoRooms').hidden = rooms.length > 0;

    const entries = tambolaService.autoTableList();
    write(find(autoSection, '.counts'), counted(entries.length, 'room'));
    find(root, '#joinedRoomEmpty').hidden = entries.length > 0;
    showAuto(
      entries.flatMap((auto) =>
        rooms.filter(({ id }) => sameId(id, auto.tid)).map((room) => ({ room, passedSeconds, auto })),
      ),
    );
  }

  scope.add(tambolaService.watch(draw));
  let stopTick = () => {};
  return (fresh) => {
    list = fresh;
    heardAt = Date.now();
    for (const row of waiting) row.remove();
    stopTick();
    stopTick = scope.every(1000, draw);
    draw();
  };
}

/** The row of a room, in which `show` writes how it stands. */
function roomItem(element: HTMLElement) {
  return {
    element,
    show({ room, passedSeconds, auto }: ListedRoom) {
      const roomIcon = Number(room.isSelfJoined) > 0 ? 'icon_ticket_joined' : 'icon_active_room';
      const name = getTambolaRoomName(room.name, room.rangeType);
      // The list of automatic purchase has the pot and the players of the running round, the others those of the next
      // one, whose tickets are on sale.
      const texts = {
        '.name': name,
        '.countdown': clock((Number(room.leftTime) || 0) - passedSeconds),
        '.pool': amount(auto ? room.potAmount : room.nextPotAmount),
        '.price': amount(room.price),
        '.players': Number(auto ? room.playerAmount : room.nextPlayerAmount) || 0,
        '.auto': auto ? `Auto ${auto.tickets} Tickets for ${auto.leftRounds} Rounds` : '',
      };
      for (const [selector, text] of Object.entries(texts)) write(find(element, selector), text);
      setPicture(find(element, 'img'), auto ? 'icon_ticket_auto' : roomIcon);
      const go = find(element, 'button');
      go.ariaLabel = `GO ${name}`;
      onTapWithSound(go, 'tbl_menuTap', () =>
        location.assign(`#/tambola/tbl_gametable/${encodeURIComponent(room.id)}`),
      );
    },
  };
}
