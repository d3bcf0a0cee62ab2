/** Words that move: each letter is a part of its own. */
import { Resvg } from '@resvg/resvg-js';
import { picture, text, vertical } from '../kit';
import { fonts } from '../render';

/** A letter of moving words: its drawing, and at x and y the middle of its foot. */
export interface Letter {
  draw: string;
  x: number;
  y: number;
}

/** The fill of gold letters. */
export const goldLetters = vertical('#fff0b0', '#fac73d', '#e08a00');
/** The fill of white letters. */
export const whiteLetters = vertical('#ffffff', '#dfe8f0');
/** The attributes of an outline around letters. */
export const outline = (width: number, colour = '#3a1d00') =>
  `stroke="${colour}" stroke-width="${width}" paint-order="stroke" stroke-linejoin="round"`;

/** Words with their middle at (x, y), letter by letter. */
export function letters(words: string, x: number, y: number, size: number, fill = goldLetters): Letter[] {
  const style = { weight: 700, more: outline(size * 0.09) } as const;
  const widths = [...words].map((sign) => advance(sign) * size);
  let left = x - widths.reduce((sum, width) => sum + width, 0) / 2;
  return [...words].flatMap((sign, i) => {
    const middle = left + (widths[i] as number) / 2;
    left += widths[i] as number;
    return sign === ' ' ? [] : [{ draw: text(sign, middle, y, size, fill, style), x: middle, y: y + size * 0.35 }];
  });
}

/**
 * The width that a bold letter takes in a line, at a font size of 1. It is measured between two others, so that the
 * gaps beside it count, and a space too.
 */
function advance(sign: string): number {
  const width = (words: string) => {
    const svg = picture(2000, 200, text(words, 10, 100, 100, '#000', { weight: 700, anchor: 'start' }));
    return new Resvg(svg, { font: fonts }).getBBox()?.width ?? 0;
  };
  const found = advances.get(sign) ?? (width(`H${sign}H`) - width('HH')) / 100;
  advances.set(sign, found);
  return found;
}
/** The widths that `advance` has measured so far. */
const advances = new Map<string, number>();

/** Draws one of the few Chinese characters that signs need, as the letter font has none. */
export function chinese(sign: keyof typeof characters, x: number, y: number, size: number, fill = goldLetters): string {
  const scale = size / 1000;
  return `<path transform="translate(${x - size / 2} ${y + size * 0.38}) scale(${scale} ${-scale})" d="${characters[sign]}" fill="${fill}" ${outline(90)}/>`;
}

/** The paths of the Chinese characters, each 1000 units high: 你赢了 is "you win", 秒 is "seconds". */
const characters = {
  你: 'M443 852L586 819Q564 741 533 665Q501 588 464 522Q427 455 386 406Q373 419 352 438Q330 456 308 474Q286 491 269 502Q308 543 341 599Q374 655 400 720Q426 785 443 852ZM409 396L550 367Q537 305 517 244Q496 182 471 128Q446 74 419 34Q406 46 383 61Q360 76 337 90Q313 104 296 112Q336 162 365 240Q394 317 409 396ZM483 683L871 683L871 549L429 549ZM575 623L719 623L719 63Q719 14 709 -18Q699 -49 668 -67Q638 -84 600 -90Q561 -96 511 -96Q507 -64 493 -22Q478 21 462 50Q491 49 519 49Q547 49 557 49Q567 49 571 52Q575 55 575 65ZM734 364L864 408Q889 357 910 300Q930 242 945 187Q959 131 965 86L825 37Q821 81 808 138Q795 195 776 254Q757 313 734 364ZM833 683L852 683L874 687L977 669Q969 605 957 538Q945 470 934 423L810 445Q814 473 819 511Q823 548 827 589Q831 629 833 665ZM222 851L359 808Q327 723 283 636Q239 549 188 471Q136 393 81 335Q75 353 62 382Q48 411 33 441Q17 470 5 488Q48 532 89 590Q129 648 164 715Q198 782 222 851ZM130 564L268 702L268 701L268 -94L130 -94Z',
  赢: 'M233 380L333 380L333 6Q333 -26 327 -47Q320 -67 299 -79Q279 -90 252 -93Q225 -95 190 -95Q189 -75 181 -49Q173 -22 164 -3Q182 -4 199 -4Q215 -4 222 -4Q233 -4 233 8ZM92 380L190 380L190 218Q190 170 184 114Q177 57 158 3Q139 -51 101 -93Q93 -84 78 -73Q62 -61 46 -51Q29 -40 17 -35Q51 2 67 46Q83 90 88 136Q92 181 92 220ZM294 500L294 478L706 478L706 500ZM166 577L842 577L842 400L166 400ZM141 380L299 380L299 293L141 293ZM139 259L297 259L297 176L139 176ZM139 142L297 142L297 59L139 59ZM27 802L973 802L973 710L27 710ZM635 380L732 380L732 211Q732 163 727 108Q721 52 705 -1Q689 -54 657 -96Q648 -87 633 -76Q617 -65 601 -55Q585 -44 573 -39Q602 -2 615 41Q628 84 632 129Q635 173 635 212ZM671 380L829 380L829 285L671 285ZM791 380L889 380L889 35Q889 22 889 14Q889 5 890 2Q890 -2 895 -2Q896 -2 897 -2Q898 -2 899 -2Q903 -2 904 1Q906 3 909 19Q911 28 912 46Q912 64 912 87Q925 77 945 67Q964 56 981 50Q980 25 977 -2Q974 -28 970 -40Q966 -53 960 -62Q953 -71 943 -77Q936 -82 925 -85Q913 -88 902 -88Q892 -88 883 -88Q873 -88 865 -88Q850 -88 835 -83Q820 -77 810 -66Q800 -53 796 -34Q791 -14 791 35ZM418 840L559 861Q570 842 581 817Q592 792 599 775L453 746Q449 765 439 792Q428 818 418 840ZM158 793L273 793L273 686L901 686L901 597L158 597ZM692 229L764 252Q781 209 797 158Q813 106 821 69L745 42Q738 80 723 133Q708 185 692 229ZM352 381L617 381L617 100L535 100L535 292L431 292L431 86L352 86ZM447 261L526 261Q524 170 512 103Q499 35 467 -13Q435 -61 371 -93Q364 -76 349 -53Q333 -30 319 -17Q373 8 400 44Q426 80 436 133Q445 186 447 261ZM448 41L506 104Q531 87 561 65Q590 42 606 25L546 -45Q530 -27 502 -3Q473 22 448 41Z',
  了: 'M429 500L583 500L583 65Q583 7 567 -25Q551 -57 509 -73Q467 -89 411 -94Q355 -98 285 -97Q279 -65 262 -22Q244 21 227 50Q259 49 295 48Q330 47 359 47Q388 47 399 47Q416 47 423 52Q429 56 429 69ZM92 790L777 790L777 646L92 646ZM734 790L775 790L808 798L924 711Q871 655 806 597Q740 538 669 486Q598 434 526 395Q515 411 498 431Q480 450 462 469Q444 488 429 500Q474 524 520 557Q565 589 607 625Q649 660 682 694Q715 727 734 754Z',
  秒: 'M169 756L310 756L310 -95L169 -95ZM27 574L424 574L424 439L27 439ZM177 519L260 482Q246 428 227 370Q208 311 186 254Q163 196 137 145Q110 94 81 56Q71 88 52 128Q32 168 15 196Q41 226 65 266Q89 305 111 349Q132 393 149 437Q166 480 177 519ZM358 849L437 730Q382 711 320 696Q258 681 195 671Q131 661 71 654Q67 678 56 711Q44 743 33 766Q91 775 149 788Q207 800 261 816Q315 832 358 849ZM308 429Q317 422 335 404Q353 386 374 365Q394 344 411 326Q427 308 434 300L352 186Q343 206 330 231Q317 255 302 282Q287 308 273 332Q258 356 246 373ZM466 683L599 658Q592 602 581 544Q570 485 557 433Q543 381 528 342Q514 351 492 362Q469 373 446 383Q423 393 406 399Q420 434 432 481Q444 528 453 581Q461 633 466 683ZM759 669L885 711Q906 667 924 618Q942 568 957 521Q971 473 979 435L844 387Q839 425 826 474Q812 523 795 574Q778 625 759 669ZM819 360L956 322Q914 197 843 117Q771 37 669 -11Q566 -59 429 -89Q419 -57 398 -19Q377 19 354 44Q475 62 566 97Q657 132 720 195Q783 258 819 360ZM615 854L753 854L753 233L615 233Z',
} as const;
