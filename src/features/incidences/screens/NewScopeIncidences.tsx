/*
 * Creates a scope, or edits the one in the route, in two steps: the details first, then the names
 * of its classifications. The state of both steps is kept here, so moving between them loses
 * nothing. When editing, save reads the scope again and lays the person's changes over the newest
 * version rather than over the one the screen opened with. For a new scope there is nothing to
 * read, and the same saveOver builds the fields from the form alone.
 */
import { useState } from 'react';
import { shallowEqual } from 'react-redux';
import { Button } from '@/components/ui/controls/Button';
import { useEdits } from '@/components/ui/form/useEdits';
import { useHeader } from '@/components/ui/headers/useHeader';
import { confirm } from '@/components/ui/overlays/confirm';
import { mayDiscard } from '@/components/ui/overlays/mayDiscard';
import { TabbedPages } from '@/components/ui/pager/TabbedPages';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { useLeaveGuard } from '@/core/navigation/useLeaveGuard';
import { mergeLists } from '@/core/utils/mergeLists';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { t } from '@/i18n';
import type { ServerAction } from '@/service/callServer';
import { overNewest } from '@/service/overNewest';
import { addScope, getScopeById, updateScope } from '../actions/scopes';
import { ClassificationForm } from '../components/scopes/ClassificationForm';
import { detailsOf, ScopeDetailsForm } from '../components/scopes/ScopeDetailsForm';
import type { IncidenceScopeRecord } from '../records';
import { writeClassifications } from '../scopeEditing';

/** The most severe first. */
const namesOf = (scope?: IncidenceScopeRecord) =>
  sortByKeys(scope?.gravedades ?? [], ({ valor }) => -valor).map(({ nombre }) => nombre);

export function NewScopeIncidences({ navigation, route }: ScreenProps<'newScopeIncidences'>) {
  const scope = route.params?.scope;
  // Fixed at opening, as it is the base both for noticing changes and for merging them with names
  // that have come in since.
  const [namesAtFirst] = useState(() => namesOf(scope));
  const { values: details, edits, isEdited, change } = useEdits(detailsOf(scope));
  const [names, setNames] = useState(namesAtFirst);
  const [typed, setTyped] = useState('');
  const [view, setView] = useState<'details' | 'classification'>('details');
  const { busy, submit } = useSubmit();
  // Compares item by item and in order, so moving a name counts as a change, while adding one at
  // the end and removing it again does not.
  const hasNewNames = !shallowEqual(names, namesAtFirst);
  const allowLeaving = useLeaveGuard(isEdited || hasNewNames, mayDiscard);
  useHeader({ title: t(scope ? 'MSG_editar_ambito' : 'MSG_nuevo_ambito') });
  const isNamed = !!(details.nombre.trim() && details.resumen.trim());

  // A name typed but not yet added would be lost, so this asks first. Refusing leaves everything
  // as it is; accepting clears the field and goes on.
  async function save() {
    if (typed) {
      const buttons = { cancelText: t('MSG_volver'), acceptText: t('MVL_ignorar_elemento'), cancelable: false };
      if (!(await confirm(t('MSG_atencion'), t('MVL_no_ha_anadido_el_elemento'), buttons))) return;
      setTyped('');
    }
    // The default steps in when undefined is passed, so an answer with no scope in it falls back
    // to the one from the route.
    const saveOver = (newest = scope) => {
      const now = namesOf(newest);
      // If the person changed no names, the newest ones are taken whole. Otherwise mergeLists gets
      // the edited names, those at opening and the newest.
      const kept = hasNewNames ? mergeLists(names, namesAtFirst, now, String) : now;
      const gravedades = writeClassifications(kept, newest?.gravedades);
      // The order matters: edits lie over the newest details, and gravedades over both.
      const fields = { ...detailsOf(newest), ...edits, gravedades };
      return scope ? updateScope({ ...fields, idAmbito: scope.idAmbito }) : addScope(fields);
    };
    const saving: ServerAction<unknown> = scope
      ? overNewest(getScopeById(scope), (read) => saveOver(read?.arrayAmbitos?.[0]))
      : saveOver();
    await submit(saving, () => {
      allowLeaving();
      navigation.goBack();
    });
  }

  const footer =
    view === 'details' ? (
      <FooterScreen
        confirmBtnText={t('MSG_siguiente')}
        confirmBtnDisabled={!isNamed}
        confirmBtnAction={() => setView('classification')}
      />
    ) : (
      <FooterScreen
        leftComponent={<Button type="clear" title={t('MSG_volver')} onPress={() => setView('details')} />}
        confirmBtnText={t(scope ? 'MSG_guardar_cambios' : 'MSG_crear_ambito')}
        confirmBtnDisabled={names.length === 0}
        confirmBtnBusy={busy}
        confirmBtnAction={save}
      />
    );

  return (
    <TabbedPages
      locked
      activeView={view}
      onChangeView={(asked) => isNamed && setView(asked)}
      footer={footer}
      pages={[
        {
          id: 'details',
          text: t('MSG_tab_detalles_tarea__TAREAS'),
          content: <ScopeDetailsForm details={details} onChange={change} isNew={!scope} />,
        },
        {
          id: 'classification',
          text: t('MSG_clasificacion__INCIDENCIAS'),
          content: <ClassificationForm names={names} onChange={setNames} typed={typed} onType={setTyped} />,
        },
      ]}
    />
  );
}
