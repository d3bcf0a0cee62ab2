import type { ApiReply } from '../../wire/basics';
import type { Endpoint, ReplyOf, RequestOf } from '../../wire/http';

/** All requests. Undefined: it failed, and the player has read why. */
export type AjaxJsonp = <E extends Endpoint>(
  endpoint: E,
  fields: RequestOf<E>,
  options?: RequestOptions,
) => Promise<ReplyOf<E> | undefined>;

export interface RequestOptions {
  /** No progress overlay. */
  quiet?: boolean;
  /** Sees a refusal first. True: it is dealt with, no notice shows. */
  refused?(code: string, reply: ApiReply): boolean;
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
  /** False: a tap outside does not close it. */
  overlayClose?: boolean;
  /** The header without its bar, or with a back arrow. */
  noHeaderBar?: boolean;
  addGameMenu?: boolean;
  isTambola?: boolean;
  tambolaHeaderIcon?: string;
}

export interface DlgCallbacks {
  before?(dialog: DlgParts): void;
  after?(dialog: DlgParts): void;
  btnOneClick?(): void;
  btnLeftClick?(): void;
  btnRightClick?(): void;
  onClose?(): void;
  /** The back arrow. */
  addGameMenu?(): void;
}

export interface DlgParts {
  me: HTMLElement;
  title: HTMLElement;
  body: HTMLElement;
}
