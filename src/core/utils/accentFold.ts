/**
 * Turns accented Latin letters into plain lower-case ones and full-width letters and digits into
 * ASCII, whose case is kept. The table is written by plain letter for easy reading and turned
 * round once at load, so that `accentFold` needs a single lookup per character.
 */
const LETTERS = {
  a: 'ẚÁáÀàĂăẮắẰằẴẵẲẳÂâẤấẦầẪẫẨẩǍǎÅåǺǻÄäǞǟÃãȦȧǠǡĄąĀāẢảȀȁȂȃẠạẶặẬậḀḁȺⱥǼǽǢǣ',
  b: 'ḂḃḄḅḆḇɃƀᵬƁɓƂƃ',
  c: 'ĆćĈĉČčĊċÇçḈḉȻȼƇƈɕ',
  d: 'ĎďḊḋḐḑḌḍḒḓḎḏĐđᵭƉɖƊɗƋƌȡð',
  e: 'ÉƏƎǝéÈèĔĕÊêẾếỀềỄễỂểĚěËëẼẽĖėȨȩḜḝĘęĒēḖḗḔḕẺẻȄȅȆȇẸẹỆệḘḙḚḛɆɇɚɝ',
  f: 'ḞḟᵮƑƒ',
  g: 'ǴǵĞğĜĝǦǧĠġĢģḠḡǤǥƓɠ',
  h: 'ĤĥȞȟḦḧḢḣḨḩḤḥḪḫẖĦħⱧⱨ',
  i: 'ÍíÌìĬĭÎîǏǐÏïḮḯĨĩİĮįĪīỈỉȈȉȊȋỊịḬḭıƗɨ',
  j: 'ĴĵǰȷɈɉʝɟʄ',
  k: 'ḰḱǨǩĶķḲḳḴḵƘƙⱩⱪ',
  l: 'ĹĺĽľĻļḶḷḸḹḼḽḺḻŁłĿŀȽƚⱠⱡⱢɫɬɭȴ',
  m: 'ḾḿṀṁṂṃɱ',
  n: 'ŃńǸǹŇňÑñṄṅŅņṆṇṊṋṈṉƝɲȠƞɳȵ',
  o: 'ÓóÒòŎŏÔôỐốỒồỖỗỔổǑǒÖöȪȫŐőÕõṌṍṎṏȬȭȮȯȰȱØøǾǿǪǫǬǭŌōṒṓṐṑỎỏȌȍȎȏƠơỚớỜờỠỡỞởỢợỌọỘộƟɵ',
  p: 'ṔṕṖṗⱣƤƥ',
  q: 'ʠɊɋ',
  r: 'ŔŕŘřṘṙŖŗȐȑȒȓṚṛṜṝṞṟɌɍᵲɼⱤɽɾᵳ',
  s: 'ßŚśṤṥŜŝŠšṦṧṠṡẛŞşṢṣṨṩȘșʂ',
  t: 'ÞþŤťẗṪṫŢţṬṭȚțṰṱṮṯŦŧȾⱦᵵƫƬƭƮʈȶ',
  u: 'ÚúÙùŬŭÛûǓǔŮůÜüǗǘǛǜǙǚǕǖŰűŨũṸṹŲųŪūṺṻỦủȔȕȖȗƯưỨứỪừỮữỬửỰựỤụṲṳṶṷṴṵɄʉ',
  v: 'ṼṽṾṿƲʋ',
  w: 'ẂẃẀẁŴŵẘẄẅẆẇẈẉ',
  x: 'ẌẍẊẋ',
  y: 'ÝýỲỳŶŷẙŸÿỸỹẎẏȲȳỶỷỴỵʏɎɏƳƴ',
  z: 'ŹźẐẑŽžŻżẒẓẔẕƵƶȤȥʐʑⱫⱬǮǯƺ',
};

/**
 * Maps each listed letter to its plain one, such as `ñ` to `n`. If a letter were listed twice, the
 * later entry would win.
 */
const FOLDED = new Map(
  Object.entries(LETTERS).flatMap(([plain, letters]) => [...letters].map((letter) => [letter, plain] as const)),
);

const FULL_WIDTH = /[０-９Ａ-Ｚａ-ｚ]/g;
/**
 * `Ａ` is 0xff21, and less 0xfee0 that is 0x41, `A`.
 */
const FULL_WIDTH_OFFSET = 0xfee0;

/** Folds accented and full-width characters one for one, so that a position in the result is that of the text. */
export function accentFold(text: string | null | undefined): string {
  // Without the `u` flag an emoji is visited as two halves; neither is in the table, so both stay.
  return (text ?? '')
    .replace(/[^ -~]/g, (character) => FOLDED.get(character) ?? character)
    .replace(FULL_WIDTH, (character) => String.fromCharCode(character.charCodeAt(0) - FULL_WIDTH_OFFSET));
}
