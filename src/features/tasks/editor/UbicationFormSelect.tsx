/*
 * Lets the person pick a net and then one of its groups, and reports the two together through
 * onChosen. Choosing a net only changes local state, which in turn selects and loads the groups of
 * that net; choosing a group completes the pair and ends the flow. Both lists are read from the
 * store, with a cover while a missing one is loading.
 */
import { useState } from 'react';
import { StyleSheet, Text } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { SelectForm2 } from '@/components/ui/form/SelectForm2';
import { FormPage } from '@/components/ui/screen/FormPage';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import { NetGroupSelect } from '@/containers/NetGroupSelect';
import { useAppSelector } from '@/core/store/hooks';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNets } from '@/features/nets/actions/nets';
import { canCreateAutomaticTasks, isNetBlocked } from '@/features/nets/NetUtils';
import { t } from '@/i18n';
import type { TaskPlace } from '../routes';

type Props = { net?: TaskPlace['red']; onChosen: (place: TaskPlace) => void };

export function UbicationFormSelect({ net: given, onChosen }: Props) {
  // The given net is only the starting value; a later change of the prop does not replace what has
  // been picked here.
  const [net, setNet] = useState(given);
  const [picking, setPicking] = useState<'nets' | 'groups'>();
  const nets = useAppSelector((state) => state.nets.nets);
  const groups = useAppSelector((state) => net && state.groups.groups?.[net.idRed]);
  // Without a net no action is handed over, so the 0 merely fills the argument. Once a net is set,
  // its id drives the load.
  const loads = { nets: useLoad(getNets), groups: useLoad(net && getGroupsByNet, { idRed: net?.idRed ?? 0 }) };
  // Covers the screen only when a list is both missing and loading; a reload behind a list already
  // in the store does not block the person.
  const waits = (!nets && loads.nets.loading) || (!groups && loads.groups.loading);
  const close = () => setPicking(undefined);
  // The argument names the list, its load and the modal to open. If the list is missing, the press
  // retries its load and no modal opens.
  function open(list: 'nets' | 'groups') {
    if (!{ nets, groups }[list]) return loads[list].retry();
    setPicking(list);
  }

  return (
    <>
      <FormPage>
        <Text role="heading" style={styles.heading}>
          {t('MSG_seleccionar_red_y_grupo')}
        </Text>
        {!waits && <LoadHint loads={[loads.nets, loads.groups]} />}
        <SelectForm2
          id="nets"
          label={t('MSG_red')}
          placeholder={t('MSG_seleccionar_red')}
          selectedItemValue={net?.nombre}
          handleOpenSelect={open}
        />
        <SelectForm2
          id="groups"
          label={t('MSG_grupo')}
          placeholder={t('MSG_seleccionar_grupo')}
          disabled={!net}
          handleOpenSelect={open}
        />
      </FormPage>
      <NetGroupSelect
        modalVisible={picking === 'nets'}
        keyData="idRed"
        title={t('MSG_seleccionar_red')}
        data={nets?.filter((one) => !isNetBlocked(one) && canCreateAutomaticTasks(one))}
        onSelectItem={({ data }) => {
          // The groups are looked up by this net's id, so from the next render the second select
          // offers the groups of the new net.
          setNet(data);
          close();
        }}
        onCloseModal={close}
      />
      <NetGroupSelect
        modalVisible={picking === 'groups'}
        keyData="idGrupo"
        title={t('MSG_seleccionar_grupo')}
        data={groups}
        onSelectItem={({ data }) => net && onChosen({ red: net, grupo: data })}
        onCloseModal={close}
      />
      {waits && <BusyCover />}
    </>
  );
}

const styles = StyleSheet.create({
  heading: { paddingBottom: 24, fontSize: 18, fontWeight: 'bold', textAlign: 'center', color: AppColors.primary },
});
