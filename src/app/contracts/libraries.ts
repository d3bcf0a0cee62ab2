import type { ApiReply } from '../../wire/basics';

export interface RequestOptions {
  /**
   * True for a request without the progress overlay. At the login page it also keeps quiet about a session that has
   * expired.
   */
  hidesProgress?: boolean;
  /** Called with the error code of a reply that failed. When it returns true, no notice shows. */
  refused?(code: string, reply: ApiReply): boolean;
  /** True when no failure gets a notice: the player does not wait for the reply, or has been told before. */
  hidesFailure?: boolean;
}

/** What a dialog shows. Its texts are text keys, or texts from outside, such as the name of a tournament. */
export interface DlgOptions {
  title?: string;
  /** The content, as markup of our own. When it is left out, the dialog keeps what it had. */
  content?: string;
  /** The number of buttons. When it is left out, `showDlgModal` shows none. */
  btnClass?: 'noButtons' | 'oneButtons' | 'twoButtons';
  btnOneText?: string;
  btnLeftText?: string;
  btnRightText?: string;
  /**
   * False when a tap outside does not close the dialog. With "TOP-UP" as `btnOneText` it doesn't anyway, nor with two
   * buttons, unless `reportPlayerSection` is set.
   */
  overlayClose?: boolean;
  /**
   * The animation with which the dialog goes when the player closes it, such as "zoomOut" or "slideOutUp"; with its
   * cross it goes at once. What the dialog showed before also goes by this animation.
   */
  aniClass?: string;
  /** True for a dialog whose title is not shown; screen readers still read it out. */
  noHeaderBar?: boolean;
  /** True for a dialog with a back arrow in the header. */
  addGameMenu?: boolean;
  /** True for the choice of a further table, which a tap outside does not close. */
  addGamePopup?: boolean;
  /** True when a tap outside closes the dialog in spite of its two buttons. */
  reportPlayerSection?: boolean;
  /** True for a dialog in the look of tambola. */
  isTambola?: boolean;
  /** The class of the icon before the title, in the look of tambola. */
  tambolaHeaderIcon?: string;
}

export interface DlgCallbacks {
  /** Called when the dialog is filled, before it is shown. */
  before?(dialog: DlgParts): void;
  /** Called when the dialog is shown. */
  after?(dialog: DlgParts): void;
  btnOneClick?(): void;
  btnLeftClick?(): void;
  btnRightClick?(): void;
  /**
   * Called when the player closes the dialog: by the cross, Escape or a tap outside, and after the right or the only
   * button.
   */
  onClose?(): void;
  /**
   * Called when the dialog goes without the player, because another showing takes its place or the page closes it, and
   * when it never shows.
   */
  onClosedByApp?(): void;
  /** Called by the back arrow. */
  addGameMenu?(): void;
}

export interface DlgParts {
  /** The whole dialog. */
  me: HTMLElement;
  /** The whole header: the back arrow, the title and the cross. */
  title: HTMLElement;
  body: HTMLElement;
}
