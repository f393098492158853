/*
 * Checks the text helpers against tables of inputs and expected outputs. The first group follows
 * mentions from typed text or editor HTML to the server's tags, and through a draft and back. The
 * second covers HTML clean-up, the "read more" decision with its abstract, and pictures. The last
 * covers folding, file names, capitals, base64 and cropping. Table rows are positional: their
 * order must match the callback's parameters.
 */
import { describe, expect, test } from 'vitest';
import { accentFold } from './accentFold';
import * as text from './TextUtils';
import { getAbstractActivity, prepareTextQuelva } from './textAbstract';

describe('mentions', () => {
  // Ana Ruiz carries two environments, 9 on the record and 7 in the nested `entorno`; the expected
  // key `2:7` shows that the nested one wins. José has none, and his name holds a `+`, which is
  // special in a pattern.
  const users = [
    { idPersona: 'all', nombre: 'Todos' },
    { idPersona: 1, nombreCompleto: 'Ana', idEntorno: 9 },
    { idPersona: 2, nombreCompleto: 'Ana Ruiz', idEntorno: 9, entorno: { idEntorno: 7 } },
    { idPersona: 3, nombreCompleto: 'José P+' },
  ];

  test.each([
    ['@Ana y @Ana_Ruiz, @Ana.', '<mencion>1</mencion> y <mencion>2</mencion>, <mencion>1</mencion>.', ['1:9', '2:7']],
    ['@Ana_Ruiz@Ana', '<mencion>2</mencion><mencion>1</mencion>', ['2:7', '1:9']],
    ['@Ana @Anabel @Anañ', '<mencion>1</mencion> @Anabel @Anañ', ['1:9']],
    ['@ÁNA_RUIZ', '@ÁNA_RUIZ', ['2:7']],
    ['@Jose_P+ @Todos @ eva@Ana.org', '@Jose_P+ @Todos @ eva@Ana.org', []],
  ])('%s is sent as %s', (content, result, mentions) => {
    expect(text.parseContentToGetMentions({ content, users })).toEqual({ result, mentions });
  });

  const span = '<span class="quelva_mencion" contenteditable="false">@Ana_Ruiz</span>';
  const content = `<p>\u200c${span} <a href="/x">web</a> ${span}</p>`;

  test("the editor's spans become the server's mentions", () => {
    expect(text.parseContentHtmlToGetMentions({ content, users })).toEqual({
      result: '<p><mencion>2</mencion> <a href="/x">web</a> <mencion>2</mencion></p>',
      mentions: ['2:7'],
    });
  });

  test('a draft keeps its mentions as anchors and gives them back to the editor', () => {
    const draft = text.prepareContentHtmlToDraff({ content, users, keyMencionPermitida: 'act:5::0' });
    // The nested environment 7 is used here too, and `keyMencionPermitida` is copied into its own
    // data attribute.
    expect(draft).toContain(
      '<a class="mencion mencionQuelva mencionPersona" contenteditable="false" href="#" data-idpersona="2" data-identornopersona="7" data-mce-href="#" data-mencion-permitida="act:5::0">@Ana_Ruiz</a>',
    );
    // The round trip loses nothing but the invisible character.
    expect(text.prepareContentHtmlToEdit(draft)).toBe(content.replace('\u200c', ''));
    // `<abbr>` also starts with an "a" but is no anchor. A tag in capitals is recognised, and the
    // handle is normalised on the way: the accent is folded and the brackets go.
    expect(text.prepareContentHtmlToEdit('<abbr>a</abbr><A class="mencionQuelva">@Aña_(Ruiz)</A>')).toBe(
      `<abbr>a</abbr>${span}`,
    );
  });

  // The key is taken literally, though `+` is a quantifier in a pattern. A bare key counts as a
  // token, and no match gives `undefined`, not an empty list.
  test.each([
    ['hola @José-2 y @', '@', ['@Jose-2', '@']],
    ['a+b', '+', ['+b']],
    ['nadie', '@', undefined],
  ])('the tokens of %j with %s', (typed, key, tokens) => {
    expect(text.matchKeyword(typed, key)).toEqual(tokens);
  });
});

describe('HTML', () => {
  // Removal works from the inside out: without `<b></b>` the paragraph is empty too and goes.
  // Table cells stay, as the columns would shift without them. A space or a `<br>` counts as
  // content.
  test.each([
    ['<p><b></b></p>', ''],
    ['<tr><td class="a"><b></b></td><td>a&nbsp;b</td></tr>', '<tr><td class="a"></td><td>a b</td></tr>'],
    ['<p> </p><p><br></p><P></p><pre></p>', '<p> </p><p><br></p><P></p><pre></p>'],
  ])('%s without its empty elements is %j', (html, rest) => {
    expect(text.removeEmptyHTMLTags(html)).toBe(rest);
  });

  // 150 characters still fit and 151 do not. Three line breaks are enough whatever the length, in
  // either spelling, and so is a drawing.
  test.each([
    ['<p>Hola <a href="/x">mundo</a>…</p>', false],
    [`<p>${'a'.repeat(150)}</p>`, false],
    [`<p>${'a'.repeat(151)}</p>`, true],
    ['uno</br>dos</br>tres</br>cuatro', true],
    ['uno<br>dos<br>tres<br>4', true],
    ['<p>a</p><svg><text>dibujo</text></svg>', true],
    [`</b>${'mal cerrado '.repeat(30)}`, true],
  ])('%s needs "read more": %s', (html, needed) => {
    expect(getAbstractActivity(html).showReadMore).toBe(needed);
  });

  test('the abstract is clipped, closed and free of empty elements', () => {
    const { abstractText } = prepareTextQuelva(`<p></p><p><b>${'palabra '.repeat(40)}</b></p>`);
    // Eighteen words of 8 characters make 144; a nineteenth would end at 151, one past the limit
    // in the table above.
    expect(abstractText).toMatch(/^<p><b>(palabra ){18}…<\/b><\/p>$/);
  });

  test('only uploaded pictures become server images', () => {
    const image = (id: string) =>
      `<img src="data:idimage" style="a" data-customstyle="width: 5px;" data-idimage="${id}">`;
    // In a replacement string `$&` would insert the matched text, so this name shows that file
    // names go in literally, with `&` escaped. B2 has no file and keeps its whole tag.
    const files = [{ idImage: 'A1', serverFileName: '$&.png' }];
    expect(text.replaceImagesInTextEditor({ text: `${image('A1')}${image('B2')}<img src=x>`, files })).toBe(
      `<imagen-quelva style="width: 5px;">$&amp;.png</imagen-quelva>${image('B2')}<img src=x>`,
    );
  });
});

describe('letters', () => {
  const folds = { ...text, accentFold };
  // `accentFold` lowers accented capitals but leaves plain ones, and skips what one character
  // can't replace, while the search form spells `Œ` as two letters. In file names a leading dot
  // becomes `_`, also when it only leads once a combining mark is gone.
  test.each([
    ['accentFold', 'Árbol Ñandú Ana', 'arbol nandu Ana'],
    ['accentFold', 'ＡＢｃ１２ Ĺßa', 'ABc12 lsa'],
    ['accentFold', 'Æe\u0301😀', 'Æe\u0301😀'],
    ['sanitizeTextToSearch', 'AÇÃO Œuvre Привет', 'acao oeuvre привет'],
    ['normalizeFileName', 'Año de Søren.v2.pdf', 'Ano_de_Soren.v2.pdf'],
    ['normalizeFileName', '../a\\b\n\u0000c', '_._a_b__c'],
    ['normalizeFileName', '\u0301.oculto', '_oculto'],
    ['capitalizeName', 'ana maría  lópez élan', 'Ana María  López élan'],
    ['btoa_encoded', 'ñ€😀', 'w7Higqzwn5iA'],
  ] as const)('%s of %j is %j', (name, given, result) => {
    expect(folds[name](given)).toBe(result);
  });

  // The ending counts towards the limit: 6 with a one-character ending keeps five. A limit below
  // the ending's length still keeps that many letters. Cropping by words ignores a space at the
  // very start, and half an emoji is dropped.
  test.each<[Parameters<typeof text.cropText>, string]>([
    [['a'.repeat(27)], 'a'.repeat(27)],
    [['a'.repeat(28)], `${'a'.repeat(27)}...`],
    [['abcdef', 2], 'ab...'],
    [['uno dos tres', 11, '…', true], 'uno dos…'],
    [[' unodostres', 6, '…', true], ' unod…'],
    [['ab😀cd', 4, '…'], 'ab…'],
  ])('cropping %j gives %j', (args, cropped) => {
    expect(text.cropText(...args)).toBe(cropped);
  });
});
