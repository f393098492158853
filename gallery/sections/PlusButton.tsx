/*
 * Shows one layout under several sets of props and counts how often the layout calls `addForm`.
 * The name picked with the radio boxes is looked up in a table, and the entry found is spread into
 * the layout, which also wraps the boxes themselves. The form count is kept when the screen
 * changes.
 */
import { useState } from 'react';
import { CheckBox } from '@/components/ui/controls/CheckBox';
import { ListRow } from '@/components/ui/screen/ListRow';
import type { PlusButtonProps } from '@/features/plusButton/choosePlusButton';
import { Layout } from '@/features/plusButton/components/Layout';
import { Specimen } from '../Specimen';

/**
 * Each key is at once the label of a radio box and a possible value of `screen`.
 */
const screens: Record<string, PlusButtonProps> = {
  Home: { canCreateMessages: true, canCreateTask: true, canCreateNotebookPages: true, canCreateCalendarEvents: true },
  Chats: {
    currentRoute: 'chat',
    canCreateChats: true,
    canCreateDifussionChats: true,
    canCreateChatsWithPeopleNotOnQuelva: true,
  },
  Timeline: { currentRoute: 'timeline' },
  Group: { currentRoute: 'timeline', group: { idGrupo: 2, idFormularioPlantilla: 7, idsFormulariosPlantillas: [8] } },
  Messages: { currentRoute: 'timelineMessages', canCreateMessages: true },
};

export default function PlusButton() {
  // Has to be a key of `screens`, or no box is checked.
  const [screen, setScreen] = useState('Home');
  const [forms, setForms] = useState(0);
  return (
    <Layout {...screens[screen]} addForm={() => setForms(forms + 1)}>
      <Specimen title="Screen" row>
        {Object.keys(screens).map((name) => (
          <CheckBox key={name} radio label={name} checked={name === screen} onChange={() => setScreen(name)} />
        ))}
      </Specimen>
      <ListRow title={`Forms: ${forms}`} />
    </Layout>
  );
}
