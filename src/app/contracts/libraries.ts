import type { ApiReply } from '../../wire/basics';

export interface RequestOptions {
  /** No progress overlay. */
  quiet?: boolean;
  /** Sees a refusal first. True: it is dealt with, no notice shows. */
  refused?(code: string, reply: ApiReply): boolean;
  /** The player has been told before: no notice for any failure. */
  silent?: boolean;
}

/** A dialog; all texts are text keys. */
export interface DlgOptions {
  title?: string;
  /** Markup of our own. */
  content?: string;
  /** "noButtons" without a word. */
  btnClass?: 'noButtons' | 'oneButtons' | 'twoButtons';
  btnOneText?: string;
  btnLeftText?: string;
  btnRightText?: string;
  /** False: a tap outside does not close it; nor does it ever with two buttons. */
  overlayClose?: boolean;
  /** How the buttons and a tap outside let it go: "zoomOut", "slideOutUp". */
  aniClass?: string;
  /** The header without its bar, or with a back arrow. */
  noHeaderBar?: boolean;
  addGameMenu?: boolean;
  /** Only its cross and buttons close it. */
  addGamePopup?: boolean;
  /** A tap outside closes it in spite of its two buttons. */
  reportPlayerSection?: boolean;
  isTambola?: boolean;
  tambolaHeaderIcon?: string;
}

export interface DlgCallbacks {
  before?(dialog: DlgParts): void;
  after?(dialog: DlgParts): void;
  btnOneClick?(): void;
  btnLeftClick?(): void;
  btnRightClick?(): void;
  /** By the cross, by a tap outside, and after the right or the only button. */
  onClose?(): void;
  /** It went without the player: another showing took its place, or the page closed it. */
  dropped?(): void;
  /** The back arrow. */
  addGameMenu?(): void;
}

export interface DlgParts {
  me: HTMLElement;
  title: HTMLElement;
  body: HTMLElement;
}
