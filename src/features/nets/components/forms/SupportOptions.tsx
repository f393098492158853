/*
 * Edits the part of a group form that concerns support: which scores are notified, and the net and
 * group that receive them. The form itself belongs to the parent; each choice goes out through
 * change, and only the open picker is local state. The lists come from the store, and the group
 * list depends on the net chosen first. Choosing a net clears the group, so the two fields can't
 * be left pointing at different nets.
 */
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { Icon } from '@/components/ui/icons/Icon';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { NetGroupSelect } from '@/containers/NetGroupSelect';
import { useAppSelector } from '@/core/store/hooks';
import { flipped } from '@/core/utils/flipped';
import { sameId } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { getGroupsByNet } from '../../actions/groups';
import { getNets } from '../../actions/nets';
import { supportGroupRating } from '../../GroupUtils';
import { isNetBlocked } from '../../NetUtils';
import type { GroupForm, missingIn } from './groupForm';

/**
 * missing holds one part at a time or undefined, so at most one of the three fields shows an
 * error.
 */
type Props = { form: GroupForm; change: (fields: Partial<GroupForm>) => void; missing: ReturnType<typeof missingIn> };

/** The scores that a support group's activities may get, and where they are notified. */
export function SupportOptions({ form: { scores, supportNet = 0, supportGroup }, change, missing }: Props) {
  const nets = useAppSelector((state) => state.nets.nets);
  // Groups are stored by net id, so this list changes as soon as another net is chosen. With no
  // net chosen, supportNet is 0 and the group field is disabled.
  const groups = useAppSelector((state) => state.groups.groups?.[supportNet]);
  // The nets are requested only when the store has none. The groups are requested for any chosen
  // net, even if the store already holds a list for it.
  const netsLoad = useLoad(nets ? undefined : getNets);
  const groupsLoad = useLoad(supportNet ? getGroupsByNet : undefined, { idRed: supportNet });
  // One value for both pickers, so they can't be open together. The ids of the two SelectForm
  // fields must match these names, since setPicking is their open handler.
  const [picking, setPicking] = useState<'supportNet' | 'supportGroup'>();
  // Gives false for the parts that aren't missing, which leaves their error message off.
  const errorOf = (part: Props['missing']) => missing === part && t('MVL_campo_requerido');

  // Each choice is reported before the picker closes. The net picker passes supportGroup as
  // undefined on purpose: leaving the field out would keep the old group.
  function pick(fields: Partial<GroupForm>) {
    change(fields);
    setPicking(undefined);
  }

  // The first entry of supportGroupRating is skipped and gets no checkbox. Blocked nets are left
  // out of the picker only; the field looks its name up in the whole list, so a net chosen earlier
  // and blocked since still shows its name.
  return (
    <View style={styles.block}>
      <ItemForm label={requiredLabel(t('MSG_notificar_puntuacion'))} errorMessage={errorOf('scores')}>
        <View style={styles.scores}>
          {supportGroupRating.slice(1).map(({ id, iconName, color }) => (
            <Touchable
              key={id}
              role="checkbox"
              aria-checked={scores.has(id)}
              label={`${t('MSG_notificar_puntuacion')} ${id}`}
              onPress={() => change({ scores: flipped(scores, id) })}
              style={styles.score}
            >
              <Icon font="quelva" name={iconName} size={25} color={color} />
              <Icon name={scores.has(id) ? 'check-square' : 'square'} size={22} color={AppColors.secondary} />
            </Touchable>
          ))}
        </View>
      </ItemForm>
      <SelectForm
        id="supportNet"
        label={requiredLabel(t('MSG_red_de_notificacion'))}
        selectedItemValue={nets?.find(({ idRed }) => sameId(idRed, supportNet))?.nombre}
        errorMessage={errorOf('supportNet')}
        handleOpenSelect={setPicking}
      />
      <SelectForm
        id="supportGroup"
        label={requiredLabel(t('MSG_grupo_de_notificacion'))}
        selectedItemValue={groups?.find(({ idGrupo }) => sameId(idGrupo, supportGroup))?.nombre}
        errorMessage={errorOf('supportGroup')}
        disabled={!supportNet}
        handleOpenSelect={setPicking}
      />
      <LoadHint loads={[netsLoad, groupsLoad]} />
      <NetGroupSelect
        modalVisible={picking === 'supportNet'}
        title={t('MSG_seleccionar_red')}
        keyData="idRed"
        data={nets?.filter((net) => !isNetBlocked(net))}
        onSelectItem={({ data }) => pick({ supportNet: data.idRed, supportGroup: undefined })}
        onCloseModal={() => setPicking(undefined)}
      />
      <NetGroupSelect
        modalVisible={picking === 'supportGroup'}
        title={t('MSG_seleccionar_grupo')}
        keyData="idGrupo"
        data={groups}
        // A group's id means nothing in another net, which a colleague may have chosen meanwhile.
        onSelectItem={({ data }) => pick({ supportNet, supportGroup: data.idGrupo })}
        onCloseModal={() => setPicking(undefined)}
      />
    </View>
  );
}

const styles = StyleSheet.create({
  block: { marginLeft: 16 },
  scores: { alignSelf: 'stretch', flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'space-between' },
  score: { flexDirection: 'row', gap: 3 },
});
