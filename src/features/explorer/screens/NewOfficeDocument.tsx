/*
 * Lets the user create an office document by choosing a net and a kind of document. Choosing a net
 * loads its groups, and the group that will hold the document is worked out from those groups and
 * the chosen kind; the user never picks it. Only when such a group exists can the form be
 * confirmed. Creation then runs through useSubmit, and the editor screen takes the place of this
 * one.
 */
import { useState } from 'react';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm2 } from '@/components/ui/form/SelectForm2';
import { Icon } from '@/components/ui/icons/Icon';
import { FailureNotice } from '@/components/ui/screen/FailureNotice';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { NetGroupSelect } from '@/containers/NetGroupSelect';
import { goBack, replace } from '@/core/navigation/navigation';
import { useAppSelector, useMe } from '@/core/store/hooks';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { getGroupsByNet } from '@/features/nets/actions/groups';
import { getNets } from '@/features/nets/actions/nets';
import { groupType, officeIdsGroups } from '@/features/nets/GroupUtils';
import { esRedOfimatica, isNetBlocked, sortNets } from '@/features/nets/NetUtils';
import type { NetRecord } from '@/features/nets/records';
import { t } from '@/i18n';
import { createOfficeFile, type OfficeKind } from '../actions';

/**
 * Each id serves three ends: it marks the chosen card, looks up the group type in officeIdsGroups
 * and is sent to the server as tipo. The const assertion keeps the ids as literals, so that
 * setTipo accepts them as an OfficeKind and t accepts the names as text keys.
 */
const KINDS = [
  { id: 'documento_word', name: 'MSG_documento_de_texto', icon: 'file-word', color: AppColors.fileText },
  { id: 'hoja_de_calculo', name: 'MSG_hoja_de_calculo', icon: 'file-excel', color: AppColors.fileExcel },
  { id: 'presentacion', name: 'MSG_presentacion', icon: 'file-powerpoint', color: AppColors.filePresentation },
] as const;

export function NewOfficeDocument() {
  const [net, setNet] = useState<NetRecord>();
  const [tipo, setTipo] = useState<OfficeKind>();
  const [isChoosing, setIsChoosing] = useState(false);
  const user = useMe();
  const nets = useAppSelector((state) => state.nets.nets);
  const netsLoad = useLoad(getNets, { simplificado: 0 });
  // Until a net is chosen the first argument is undefined, so there is no action to run and the 0
  // is a mere filler for the parameter's type. Choosing a net supplies both the action and its
  // real idRed.
  const groupsLoad = useLoad(net && getGroupsByNet, { idRed: net?.idRed ?? 0 });
  const { busy, submit } = useSubmit();

  // Derived at each render instead of being kept in state, so it follows a change of net or of
  // kind by itself. With 'hoja_de_calculo' chosen, it is the first loaded group whose type equals
  // officeIdsGroups.hoja_de_calculo. It is undefined while no kind is chosen, while the groups are
  // not there, or when the net has no such group.
  const group = tipo && groupsLoad.data?.find((one) => groupType(one) === officeIdsGroups[tipo]);

  function create() {
    // The confirm button is already disabled without a group; this check also narrows the three
    // values for the compiler before their fields are read.
    if (!net || !group || !tipo) return;
    // With replace, going back from the editor does not land on this finished form. The answer may
    // lack its collabora part, in which case the address is passed as undefined.
    void submit(createOfficeFile({ idRed: net.idRed, idGrupo: group.idGrupo, tipo }), (office) =>
      replace('collabora', { urlCollabora: office?.collabora?.urlCollabora }),
    );
  }

  // The notice needs all three conditions: a kind chosen, groups loaded and no match among them.
  // Without the second it would flash while the groups are still on their way. The cover at the
  // end hides the form for the nets only when the store has none yet, but for the groups at every
  // load, since the match depends on them.
  return (
    <View style={AppStyles.container}>
      <LoadHint loads={[netsLoad, groupsLoad]} />
      <FailureNotice text={!!tipo && !!groupsLoad.data && !group && t('MVL_la_red_no_admite_este_tipo_de_documento')} />
      <ScrollView contentContainerStyle={styles.form}>
        <SelectForm2
          id="net"
          label={t('MSG_red')}
          placeholder={t('MSG_seleccionar_red')}
          selectedItemValue={net?.nombre}
          imageValue={net?.urlImagen ? { url: normalizeQuelvaUrlImage(net.urlImagen) } : undefined}
          iconValue={{ type: 'glyphicons', name: 'cluster', color: AppColors.primary }}
          handleOpenSelect={() => setIsChoosing(true)}
        />
        <ItemForm label={t('MSG_seleccionar_tipo_documento')}>
          <View role="radiogroup" aria-label={t('MSG_seleccionar_tipo_documento')} style={styles.kinds}>
            {KINDS.map(({ id, name, icon, color }) => {
              // Icon and name share this colour: a chosen card shows its own, the others the
              // secondary text colour.
              const ink = id === tipo ? color : AppColors.textSecondary;
              return (
                <Touchable
                  key={id}
                  role="radio"
                  aria-checked={id === tipo}
                  label={t(name)}
                  onPress={() => setTipo(id)}
                  style={[styles.kind, id === tipo && { borderColor: color }]}
                >
                  <Icon name={icon} light size={52} color={ink} />
                  <Text style={[styles.kindName, { color: ink }]}>{t(name)}</Text>
                </Touchable>
              );
            })}
          </View>
        </ItemForm>
      </ScrollView>
      <FooterScreen
        cancelBtnText={t('MSG_cancelar')}
        cancelBtnAction={goBack}
        confirmBtnText={t('MSG_continuar')}
        confirmBtnDisabled={!group}
        confirmBtnBusy={busy}
        confirmBtnAction={create}
      />
      <NetGroupSelect
        modalVisible={isChoosing}
        title={t('MSG_seleccionar_red')}
        keyData="idRed"
        data={sortNets(
          nets?.filter((one) => esRedOfimatica(one) && !isNetBlocked(one)),
          { user },
        )}
        onCloseModal={() => setIsChoosing(false)}
        onSelectItem={({ data }) => {
          // The chosen kind is kept when the net changes, so the group is looked for again among
          // the new net's groups and the notice may appear without another press.
          setNet(data);
          setIsChoosing(false);
        }}
      />
      {((netsLoad.loading && !nets) || groupsLoad.loading) && <BusyCover />}
    </View>
  );
}

/**
 * Every card has the same border width and the chosen one changes just its colour, so choosing
 * does not shift the layout. The equal flex gives the three cards the same share of the row.
 */
const styles = StyleSheet.create({
  form: { paddingVertical: 16, paddingHorizontal: 6 },
  kinds: { alignSelf: 'stretch', flexDirection: 'row', gap: 10, paddingVertical: 12 },
  kind: {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'flex-start',
    gap: 8,
    padding: 10,
    borderWidth: 2,
    borderRadius: 10,
    borderColor: AppColors.lightGray,
  },
  kindName: { fontSize: 14, textAlign: 'center' },
});
