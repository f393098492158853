/** The class of a mentioned person. */
export const MENTION_CLASS = 'quelva_mencion';

/** The zero-width non-joiner that follows the at sign of a mention while it is being typed. */
export const TRACKING_MARKER = '\u200c';

export const MENTION_START = `@${TRACKING_MARKER}`;

/** Stands on both sides of the number of an embedded picture. No parsed or typed text holds this character. */
export const EMBEDDED_MARK = '\0';

/** The action names of the toolbar, with the editing command that each one runs. */
export const formatCommands = {
  bold: 'bold',
  italic: 'italic',
  underline: 'underline',
  strikeThrough: 'strikeThrough',
  justifyLeft: 'justifyLeft',
  justifyCenter: 'justifyCenter',
  justifyRight: 'justifyRight',
  unorderedList: 'insertUnorderedList',
  orderedList: 'insertOrderedList',
} as const;

export type Format = keyof typeof formatCommands;

export type Size = { width: number; height: number };

export type PictureIdentity = { idImage?: string; adjunto?: string; urlImage?: string };

export type ImagePressRecord = PictureIdentity & {
  /** From the top of the editing surface. */
  positionY: number;
  styles: string;
  /** The size at which the picture is drawn. */
  drawn: Size;
};

export type KeyDown = { key: string; keyCode: number };
export type BeforeInput = { data: string | null; inputType: string };

export type PageSetup = {
  html: string;
  placeholder: string;
  label: string;
  /** The one kind of key event that the app listens to. */
  keyEvents?: 'keyDown' | 'beforeInput';
};

/** What the app may ask of the page. Commands take effect in the order in which they are sent. */
export type PageCommands = {
  load(setup: PageSetup): void;
  focusContentEditor(): void;
  dismissKeyboard(): void;
  format(format: Format): void;
  insertText(text: string): void;
  /** Puts the marker behind the at sign last typed, even when further letters have been typed meanwhile. */
  insertTrackingMarker(): void;
  /** The names go in as text, each followed by a blank, in one step: mentioning everyone can mean hundreds. */
  insertMentionQuelva(names: string[]): void;
  /** Given the marker alone it removes that; given "@", the marker and a keyword, the whole mention being typed. */
  quelvaDeleteTrackingMention(text: string): void;
  insertImageHTML(html: string): void;
  updateImageSize(picture: PictureIdentity & { currentSize: { width: string; height: string } }): void;
  showLocalPicture(picture: { src: string; dataUrl: string }): void;
};

export type PageCommand = { name: keyof PageCommands; argument?: unknown };

export type PageEvent =
  | { type: 'started' }
  | { type: 'change'; html: string }
  /** A data address, sent once; the HTML of every change then names it by its number. */
  | { type: 'embeddedPicture'; index: number; src: string }
  /** The page cannot read the device's files, and asks for a copy to show. */
  | { type: 'localPicture'; src: string }
  | { type: 'formats'; formats: Format[] }
  | { type: 'keyDown'; event: KeyDown }
  | { type: 'beforeInput'; event: BeforeInput }
  | { type: 'mentionLeft' }
  | { type: 'pressImage'; picture: ImagePressRecord };
