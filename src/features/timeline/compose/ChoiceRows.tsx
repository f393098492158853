/*
 * Lets the writer fill in where and how to publish, one row for each choice. The choices live in
 * the configuration that is passed in; this component keeps just which picker is open. Net, group
 * and person open a modal list through pick, identity and form use an action sheet, and templates
 * have a screen of their own. What is picked goes back through setChoices or chooseNet, and the
 * next render decides from the new choices which rows remain.
 */
import { useState } from 'react';
import { typeEntities } from '@/components/ui/EntitiesUtils';
import { SelectForm2 } from '@/components/ui/form/SelectForm2';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { NetGroupSelect } from '@/containers/NetGroupSelect';
import { UsersSelector } from '@/containers/UsersSelector';
import { push } from '@/core/navigation/navigation';
import { normalizeQuelvaUrlImage } from '@/core/utils/imageUrl';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { pictureOf } from '../cards/UserInfo';
import { type Choices, canCreatePrivateThread, chooseGroup, getIdentities, offersTemplates } from './choices';
import type { Configuration } from './useConfiguration';

/** Net, group, identity, private thread and templates: each row shows only where it can be chosen. */
export function ChoiceRows({ configuration }: { configuration: Configuration }) {
  const { choices, setChoices, writer, formTemplates } = configuration;
  const { selectedNet: net, selectedGroup: group, selectedIdentity: identity, selectedUserNewThread: person } = choices;
  // An activity here means that a comment is being written on it; without one a new thread is. The
  // labels and the template request depend on that.
  const { user, activity } = writer;
  // One value for three lists, so two pickers can't be open together. configuration.nets() is
  // called just while the net picker is open.
  const [picking, setPicking] = useState<'net' | 'group' | 'person'>();
  // Each row passes its own id as the list to open. If unread has a function under that name, it
  // is called instead and picking stays as it was; otherwise the picker opens.
  const pick = (list: 'net' | 'group' | 'person') => (configuration.unread[list] || setPicking)(list);
  const stopPicking = () => setPicking(undefined);
  // Merges into the choices as they are at the time of the call. That matters for the template
  // screen, which holds on to this function and may call it after other choices have changed.
  const change = (changes: Choices) => setChoices((before) => ({ ...before, ...changes }));
  // None hides the identity row, a single one shows it disabled, and two or more open the chooser.
  const identities = getIdentities(choices, writer);
  // An identity with an id of 0 or less stands for publishing as oneself: the row then shows the
  // user's own name and avatar, and the template request sends 0.
  const isReal = !!identity && identity.idIdentidad > 0;

  // The sheet is given the identities with an id of their own added, and the option it returns is
  // stored as the identity. The person for a private thread is cleared along with it, since that
  // choice was made under the identity before. Closing the sheet without a choice changes nothing.
  async function chooseIdentity() {
    const chosen = await chooseOption(identities.map((one) => ({ ...one, id: one.idIdentidad, esIdentidad: true })));
    if (chosen) change({ selectedIdentity: chosen, selectedUserNewThread: undefined });
  }

  // Templates have neither id nor name under the keys the sheet is given, so both are added from
  // idFormularioPlantilla and nombre. The stored choice keeps the template's own fields.
  async function chooseForm() {
    const chosen = await chooseOption(
      formTemplates.map((one) => ({ ...one, id: one.idFormularioPlantilla, name: one.nombre })),
    );
    if (chosen) change({ selectedFormTemplate: chosen });
  }

  // Passes the place, the identity and any form of the activity, so that the screen can ask for
  // templates that fit them. The result comes back through change, not through a return value.
  // Without a net, group or activity the matching ids are undefined.
  const goToTemplates = () =>
    push('templates', {
      idPlantilla: choices.template?.idPlantilla,
      isComment: !!activity,
      handleSelectedTemplate: change,
      requestParams: {
        idEntidad: typeEntities.actividad,
        idRed: net?.idRed,
        idGrupo: group?.idGrupo,
        idIdentidad: isReal ? identity.idIdentidad : 0,
        idActividad: activity?.idActividad,
        idActividadFormulario: activity?.formulario?.idActividadFormulario,
        idFormularioPlantillaOrNot: activity?.formulario?.plantillaFormulario?.idFormularioPlantilla,
      },
    });

  return (
    <>
      <SelectForm2
        id="net"
        label={t(activity ? 'MSG_red' : 'MSG_seleccionar_red')}
        placeholder={t('MSG_seleccionar_red')}
        selectedItemValue={net?.nombre}
        imageValue={net?.urlImagen ? { url: normalizeQuelvaUrlImage(net.urlImagen) } : undefined}
        iconValue={{ type: 'glyphicons', name: 'cluster', color: AppColors.primary }}
        disabled={!!configuration.givenNet}
        handleOpenSelect={pick}
      />
      <SelectForm2
        id="group"
        label={t(activity ? 'MSG_grupo' : 'MSG_seleccionar_grupo')}
        placeholder={t('MSG_seleccionar_grupo')}
        selectedItemValue={group?.nombre}
        iconValue={{ type: 'glyphicons', name: 'record', color: AppColors.primary }}
        disabled={!net || !!configuration.givenGroup}
        handleOpenSelect={pick}
      />
      {identities.length > 0 && (
        <SelectForm2
          id="identity"
          label={t('MSG_publicar_como')}
          placeholder={t('MSG_publicar_como')}
          selectedItemValue={identity && (isReal ? identity.nombre : bestUserName(user))}
          imageValue={identity && !isReal ? { type: 'avatar', url: pictureOf(user ?? undefined) } : undefined}
          iconValue={{ type: 'identity', urlImageIdentity: identity?.imagen }}
          disabled={identities.length < 2}
          handleOpenSelect={chooseIdentity}
        />
      )}
      {canCreatePrivateThread(choices, writer) && (
        <SelectForm2
          id="person"
          label={t('MSG_hilo_privado_con')}
          placeholder={t('MSG_hilo_privado_con')}
          selectedItemValue={person && bestUserName(person)}
          imageValue={person && { type: 'avatar', url: pictureOf(person) }}
          iconValue={{ type: 'FontAwesome', name: 'memo' }}
          handleOpenSelect={pick}
        />
      )}
      {formTemplates.length > 0 && (
        <SelectForm2
          id="form"
          label={t('MSG_seleccione_plantilla_de_formulario')}
          placeholder={t('MVL_seleccione_un_formulario')}
          selectedItemValue={choices.selectedFormTemplate?.nombre}
          handleOpenSelect={chooseForm}
        />
      )}
      {offersTemplates(choices, writer) && (
        <SelectForm2
          id="template"
          label={t(activity ? 'MVL_usar_plantilla_para_comentario' : 'MVL_usar_plantilla_para_actividad')}
          placeholder={t('MVL_seleccionar_plantilla')}
          selectedItemValue={choices.template?.nombre}
          handleOpenSelect={goToTemplates}
        />
      )}

      <NetGroupSelect
        modalVisible={picking === 'net'}
        title={t('MSG_seleccionar_red')}
        keyData="idRed"
        data={picking === 'net' ? configuration.nets() : undefined}
        onCloseModal={stopPicking}
        onSelectItem={({ data }) => {
          stopPicking();
          // Choosing a net is left to the configuration instead of being merged by change, which
          // would keep the group and identity of the net before.
          configuration.chooseNet(data);
        }}
      />
      <NetGroupSelect
        modalVisible={picking === 'group'}
        title={t('MSG_seleccionar_grupo')}
        keyData="idGrupo"
        data={configuration.groups}
        onCloseModal={stopPicking}
        onSelectItem={({ data }) => {
          stopPicking();
          // chooseGroup works from the net, the new group and the writer and isn't given the
          // current choices. Use it rather than change, so that what depends on the group is
          // settled anew.
          setChoices(chooseGroup(net, data, writer));
        }}
      />
      <UsersSelector
        modalVisible={picking === 'person'}
        title={t('MSG_hilo_privado_con')}
        data={configuration.candidates}
        onCloseModal={stopPicking}
        onSelectItem={({ data }) => {
          stopPicking();
          // Changes the person alone; net, group and identity stay as they are.
          change({ selectedUserNewThread: data });
        }}
      />
    </>
  );
}
