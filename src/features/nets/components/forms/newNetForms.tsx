/*
 * Renders the two pages on which a new net is drafted: type, name and description first, then
 * direction, visible owner, identities and, for conversation nets, manager access and encryption.
 * Neither form keeps field values of its own. Each shows what is in the draft and hands partial
 * updates to change, so the parent owns the data. Pickers open an option sheet and write to the
 * draft only when something was chosen.
 */
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { getTypesOwners } from '@/features/entities/actions';
import type { NetTypeRecord } from '@/features/entities/records';
import { PasswordField } from '@/features/session/password/PasswordField';
import { t } from '@/i18n';
import { passwordRules } from '../../gate/askPassword';
import { idTipoRed, netTypeName } from '../../NetUtils';
import { ColumnWrapper } from './formParts';
import { IdentityInput, IdentityRows } from './identityForms';
import { advancedDefaults, directionName, directions, type FormProps, type NewNetDraft } from './netDraft';

type Props = FormProps<NewNetDraft>;

/** Conversation, signature and office nets share their second page. */
const pageOf = (type?: number) => (type === idTipoRed.email || type === idTipoRed.documentacion ? type : undefined);

/**
 * The ids of the type records go through Number both when the options are built and when the
 * current type is looked up. The draft can therefore hold a plain number and be compared with ===.
 * With no type chosen, find gives undefined and netTypeName receives that.
 */
export function NetForm({ draft, change, types }: Props & { types: NetTypeRecord[] }) {
  async function chooseType() {
    const chosen = await chooseOption(types.map((type) => ({ id: Number(type.idTipoRed), name: netTypeName(type) })));
    // The advanced fields are reset only when the new type has a different second page. From email
    // to documentacion the two pageOf values differ, so the defaults are written. Between two
    // types that both map to undefined, the entries on that page survive. When the comparison is
    // false, spreading it adds nothing. The chosen id comes last, so no default can override it.
    if (chosen)
      change({ ...(pageOf(chosen.id) !== pageOf(draft.idTipoRed) && advancedDefaults()), idTipoRed: chosen.id });
  }

  return (
    <ColumnWrapper>
      <SelectForm
        id="typeNet"
        label={t('MSG_tipo_de_red')}
        placeholder={t('MSG_tipo_de_red')}
        selectedItemValue={netTypeName(types.find((type) => Number(type.idTipoRed) === draft.idTipoRed))}
        handleOpenSelect={chooseType}
      />
      <InputForm
        id="netName"
        label={requiredLabel(t('MSG_nombre_para_la_nueva_red'))}
        placeholder={t('MSG_nombre_para_la_nueva_red')}
        value={draft.nombre}
        onChangeText={(_, nombre) => change({ nombre })}
      />
      <InputForm
        id="netDescription"
        label={t('MSG_descripcion_de_la_red')}
        placeholder={t('MSG_descripcion_de_la_red')}
        value={draft.descripcion}
        onChangeText={(_, descripcion) => change({ descripcion })}
        multiline
        autoGrow
      />
    </ColumnWrapper>
  );
}

export function AdvancedNetForm({ draft, change }: Props) {
  const owners = useAppSelector(({ entities }) => entities.typesOfOwners);
  // The loader is passed only while the owner list is missing or empty; once the store has owners,
  // useLoad gets undefined instead. LoadHint below the owner field receives the resulting load.
  const ownersLoad = useLoad(owners?.length ? undefined : getTypesOwners);
  // Turns the (id, value) callbacks of the switches and the password field into a change of one
  // field. The id of such a control must therefore equal the draft's field name: id "encrypted"
  // with true becomes { encrypted: true }. Renaming an id here redirects what is stored.
  const set = (field: string, value: string | boolean) => change({ [field]: value });

  async function chooseDirection() {
    const chosen = await chooseOption(directions());
    // The test is on the option object, not on its oneWay value, so choosing a direction whose
    // oneWay is false is still written.
    if (chosen) change({ oneWay: chosen.oneWay });
  }

  async function chooseOwner() {
    // The record's idPropietario becomes the option id, and that same id goes back into the draft,
    // where the field above finds the owner's name by strict equality.
    const chosen = await chooseOption(owners?.map((owner) => ({ id: owner.idPropietario, name: owner.nombre })));
    if (chosen) change({ idPropietario: chosen.id });
  }

  // Adding an identity yields a new array with the added one at the end, leaving the draft's own
  // array untouched. The password field is mounted only while encrypted is on, whereas the
  // password rules stay visible for a conversation net either way.
  return (
    <ColumnWrapper>
      <SelectForm
        id="unidireccional"
        label={t('MSG_unidireccionalidad')}
        selectedItemValue={directionName(draft.oneWay)}
        handleOpenSelect={chooseDirection}
      />
      <SelectForm
        id="owner"
        label={t('MSG_nombre_visible_del_propietario')}
        placeholder={t('MSG_nombre_visible_del_propietario')}
        selectedItemValue={owners?.find(({ idPropietario }) => idPropietario === draft.idPropietario)?.nombre}
        handleOpenSelect={chooseOwner}
      />
      <LoadHint loads={[ownersLoad]} />
      <IdentityInput draft={draft} change={change} onAdd={(added) => ({ identities: [...draft.identities, added] })} />
      <IdentityRows draft={draft} change={change} canEdit />
      {draft.idTipoRed === idTipoRed.conversacion && (
        <View style={styles.conversation}>
          <SwitchForm
            id="administradaPorGestor"
            label={t('MSG_permitir_al_gestor_incluir_esta_red_en_el_organigrama_del_entorno')}
            horizontal
            value={draft.administradaPorGestor}
            onValueChange={set}
          />
          <View style={styles.note}>
            <HTMLRender text={`* ${t('MSG_permitir_gestionar_red_grupo_a_gestor_EXPLICACION')}`} selectable={false} />
          </View>
          <SwitchForm
            id="encrypted"
            label={t('MSG_cifrar_la_informacion_con_una_contrasena')}
            horizontal
            value={draft.encrypted}
            onValueChange={set}
          />
          {draft.encrypted && (
            <PasswordField
              id="password"
              label={t('MSG_contrasena')}
              placeholder={t('MSG_contrasena')}
              autoComplete="new-password"
              value={draft.password}
              onChangeText={set}
            />
          )}
          <View style={styles.note}>
            <Text style={styles.rules}>{passwordRules()}</Text>
          </View>
        </View>
      )}
    </ColumnWrapper>
  );
}

const styles = StyleSheet.create({
  conversation: { marginTop: 12 },
  note: { marginHorizontal: 10, marginBottom: 20, padding: 12, borderRadius: 8, backgroundColor: AppColors.lightGray },
  rules: { fontSize: 14, lineHeight: 21, color: AppColors.error },
});
