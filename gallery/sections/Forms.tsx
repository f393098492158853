/*
 * Builds two lists of form elements from state and draws them through renderFormElement, followed
 * by selects that are written directly as JSX. Inputs share one record of texts keyed by element
 * name, and the town select writes its choice into the same record. Both lists are rebuilt on each
 * render, which is how new values and error messages reach the rows.
 */
import { useState } from 'react';
import { Text } from 'react-native';
import type { FormIcon } from '@/components/ui/form/IconItemForm';
import { type FormElement, renderFormElement } from '@/components/ui/form/renderFormElement';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SelectForm2 } from '@/components/ui/form/SelectForm2';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { manyOptions, samplePicture } from '../manyEntries';
import { Specimen } from '../Specimen';

const icon = (name: FormIcon['name']): FormIcon => ({ name, color: AppColors.highlight });
const long = 'A value that is far too long for the one line that its row can give it on a phone';

export default function Forms() {
  // Names left out here, such as title and town, have no text until something is written under
  // them.
  const [texts, setTexts] = useState<Record<string, string>>({
    password: 'correct horse',
    file: 'a/b.pdf',
    notes: `${long}. ${long}.`,
  });
  const [allDay, setAllDay] = useState(true);
  // The update starts from the latest record, so two writes made before the next render both
  // survive, and texts under other names are kept.
  const write = (name: string, text: string) => setTexts((before) => ({ ...before, [name]: text }));
  // The action is write itself, so an element has to call it with its name and then the new text.
  // An absent entry becomes '', which keeps the value a string. The const assertion keeps 'input'
  // as a literal type, needed for the spread to fit FormElement.
  const input = (name: string) => ({ type: 'input', name, value: texts[name] ?? '', action: write }) as const;
  // A falsy answer from the sheet leaves the earlier town in place; otherwise only the name of the
  // chosen option is stored.
  const chooseTown = async (name: string) => {
    const town = await chooseOption(manyOptions(5));
    if (town) write(name, town.name);
  };

  // Properties after the spread win over those from input(), so Owner shows its fixed value
  // whatever texts holds. The file error follows the text: 'a/b.pdf' contains a slash and starts
  // with the message, while 'ab.pdf' makes the expression false.
  const inputs: FormElement[] = [
    { ...input('title'), label: 'Title', required: true, placeholder: 'What is it about?', icon: icon('pen') },
    { ...input('acronym'), label: 'Acronym', maxLength: 2, icon: icon('tag') },
    { ...input('password'), label: 'Password', secureTextEntry: true, canShowPassword: true, icon: icon('lock') },
    { ...input('file'), label: 'File name', errorMessage: texts.file?.includes('/') && 'A name cannot hold "/"' },
    { ...input('notes'), label: 'Notes', multiline: true, autoGrow: true },
    { ...input('owner'), label: 'Owner', value: 'Lucía Ortega', canEdit: false },
    { ...input('secret'), label: 'Hidden', hidden: true },
  ];
  // These elements differ in which of canEdit, action and value they carry. Town has no value
  // until one is chosen, since texts.town starts undefined.
  const others: FormElement[] = [
    {
      type: 'switch',
      name: 'allDay',
      label: 'All day',
      value: allDay,
      canEdit: true,
      horizontal: true,
      icon: icon('clock'),
      // The first argument is the element's name, unused here because this switch has a state of
      // its own instead of an entry in texts.
      action: (_, on) => setAllDay(on),
    },
    {
      type: 'select',
      name: 'start',
      label: 'Start',
      value: '26/12/2026 10:30',
      canEdit: true,
      horizontal: true,
      reserveIconSize: true,
    },
    {
      type: 'switch',
      name: 'locked',
      label: 'Only those who manage the net may publish in this group',
      horizontal: true,
      icon: icon('lock'),
    },
    {
      type: 'select',
      name: 'town',
      label: 'Town',
      required: true,
      value: texts.town,
      canEdit: true,
      action: chooseTown,
      icon: icon('map-marker-alt'),
    },
    {
      type: 'select',
      name: 'state',
      label: 'State',
      value: long,
      canEdit: true,
      iconValue: { name: 'check-circle', color: AppColors.success, solid: true, size: 24 },
    },
    { type: 'select', name: 'colour', label: 'Colour', value: '#44ADA1', isColorSelector: true, canEdit: true },
    { type: 'select', name: 'kind', label: 'Kind', value: 'Meeting' },
    { type: 'default', name: 'zone', label: 'Time zone', icon: icon('globe'), children: <Text>Europe/Madrid</Text> },
  ];

  // map also passes the index and the array to renderFormElement, so a second parameter added to
  // that function would receive the index.
  return (
    <>
      <Specimen title="Inputs">{inputs.map(renderFormElement)}</Specimen>
      <Specimen title="Switches, selects and a frame">
        {others.map(renderFormElement)}
        <SelectForm id="group" label="Group" errorMessage="Choose a group" />
      </Specimen>
      <Specimen title="Selects with a picture">
        <SelectForm2 id="net" label="Net" selectedItemValue={long} imageValue={{ url: samplePicture('#44ADA1') }} />
        <SelectForm2
          id="group"
          label="Group"
          iconValue={{ type: 'glyphicons', name: 'record', color: AppColors.primary }}
        />
        <SelectForm2 id="identity" label="Identity" selectedItemValue="Dirección" iconValue={{ type: 'identity' }} />
        <SelectForm2
          id="person"
          label="Private thread"
          selectedItemValue="Lucía Ortega"
          imageValue={{ type: 'avatar', url: samplePicture('#e8387c') }}
        />
        <SelectForm2
          id="form"
          label="Form"
          selectedItemValue="Holiday request"
          iconValue={{ name: 'memo', color: AppColors.primary }}
          disabled
        />
      </Specimen>
    </>
  );
}
