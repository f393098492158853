/*
 * Opens option sheets in two ways and reports what comes back. `show` awaits `chooseOption` and
 * tells the outcome; the option list is instead a mounted `DefaultSelect` that is driven by state.
 * Both take some of the same option arrays, and both report through `tell`, whose output is
 * rendered as `answers`. A row of identity icons stands apart from this flow.
 */
import { useState } from 'react';
import { Button } from '@/components/ui/controls/Button';
import { DefaultSelect } from '@/components/ui/select/DefaultSelect';
import { IdentityIcon } from '@/components/ui/sheet/IdentityIcon';
import { menuIcon } from '@/components/ui/sheet/menuEntries';
import { REACTIONS_ID, type SheetOption } from '@/components/ui/sheet/SheetOption';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useAnswers } from '../Answers';
import { manyOptions, samplePicture } from '../manyEntries';
import { Specimen } from '../Specimen';

/**
 * Kept apart from `menu` because `show` also searches here: a reaction is nested in one entry of
 * the menu and is no member of that array itself.
 */
const reacciones = [
  { id: 'reactions-me-gusta', icon: menuIcon('heart', { color: AppColors.reactionLike }) },
  { id: 'reactions-hecho', icon: menuIcon('square-check', { color: AppColors.reactionDone }) },
  { id: 'reactions-voto-positivo', icon: menuIcon('thumbs-up', { color: AppColors.reactionPositiveVote }) },
  { id: 'reactions-voto-negativo', icon: menuIcon('thumbs-down', { color: AppColors.reactionNegativeVote }) },
  { id: 'reactions-risa', icon: menuIcon('face-smile', { color: AppColors.reactionSmile }) },
  { id: 'reactions-sorpresa', icon: menuIcon('face-surprise', { color: AppColors.reactionSurprise }) },
  { id: 'reactions-caca', icon: menuIcon('poo', { color: AppColors.reactionPoo }) },
  { id: 'reactions-ninguna', icon: menuIcon('times-square') },
];
/**
 * Mixes the kinds of entry that a sheet can hold: the nested reactions, plain options, a name too
 * long for one line, a separator and an option in the error colour.
 */
const menu: SheetOption[] = [
  { id: REACTIONS_ID, reacciones },
  { id: 'reply', name: 'Reply', icon: menuIcon('reply') },
  { id: 'colour', name: 'Colour', icon: menuIcon('palette') },
  {
    id: 'long',
    name: 'Forward to everybody who took part in this conversation during the last twelve months or so',
    icon: menuIcon('share'),
  },
  { id: '_separator-1', separator: true },
  { id: 'delete', name: 'Delete', icon: menuIcon('trash', { color: AppColors.error }) },
];
/**
 * The colour is its own id, so the report names it directly, as in 'given #ed1c24'.
 */
const colours = ['#ed1c24', '#ffde17', '#00aeef', '#ffffff'].map((color) => ({ id: color, color }));
/**
 * The first has neither name nor picture, the second has both, and the third has only a name.
 */
const identities = [
  { esIdentidad: true, idIdentidad: 0 },
  { esIdentidad: true, idIdentidad: 5, nombre: 'Recursos Humanos', imagen: samplePicture('#44ADA1') },
  { esIdentidad: true, idIdentidad: 6, nombre: 'Dirección' },
];
/**
 * The two added at the end each lack one field: the first has `Valor` but no `name`, the second
 * has `name` but no `Valor`.
 */
const towns = [...manyOptions(2000), { id: 'nameless', Valor: 'x' }, { id: 'valueless', name: 'Cádiz 1997 bis' }];

export default function Sheet() {
  const { tell, answers } = useAnswers();

  // Undefined means closed: `open` and `options` of the select both come from this one value, so
  // they cannot disagree.
  const [select, setSelect] = useState<SheetOption[]>();

  async function show(options: SheetOption[], isFormSelect?: boolean) {
    const chosen = await chooseOption(options, { isFormSelect });
    // Told before the result is looked at, so a sheet dismissed without a choice still reports its
    // closing.
    tell('closed');
    if (!chosen) return;
    // `includes` compares objects by identity. 'given' therefore means that the very object passed
    // in came back, and 'copied' that another object with the same content did. Picking Reply
    // tells 'given reply' in the first case and 'copied reply' in the second.
    tell(`${[...options, ...reacciones].includes(chosen) ? 'given' : 'copied'} ${chosen.id}`);
    // The second sheet opens only after the first has given its answer. No entry of `colours` has
    // the id 'colour', so this goes one level deep and ends.
    if (chosen.id === 'colour') await show(colours);
  }

  return (
    <>
      <Specimen title="Action sheet" row>
        <Button title="Menu" onPress={() => show(menu)} />
        <Button title="Colours" onPress={() => show(colours)} />
        <Button title="Identities" onPress={() => show(identities)} />
        <Button title="Ten" onPress={() => show(manyOptions(10), true)} />
        <Button title="Two thousand" onPress={() => show(towns, true)} />
      </Specimen>
      <Specimen title="Option list" row>
        <Button title="Short list" onPress={() => setSelect(menu)} />
        <Button title="Long list" onPress={() => setSelect(manyOptions(30))} />
      </Specimen>
      <Specimen title="Identity: none, its picture, on a person" row>
        <IdentityIcon />
        <IdentityIcon urlImageIdentity={samplePicture('#44ADA1')} />
        <IdentityIcon userHasIdentity urlImage={samplePicture('#e8387c')} />
        <IdentityIcon userHasIdentity urlImage={samplePicture('#e8387c')} urlImageIdentity={samplePicture('#44ADA1')} />
        <IdentityIcon size={26} />
      </Specimen>
      {answers}
      <DefaultSelect
        open={!!select}
        options={select}
        handleClose={() => setSelect(undefined)}
        handleOption={(chosen) => {
          tell(chosen.id);
          // The list is open as long as `select` is set, so a choice has to clear it here.
          setSelect(undefined);
        }}
      />
    </>
  );
}
