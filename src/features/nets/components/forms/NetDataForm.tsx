/*
 * Shows the data of a net and makes editable the parts this person may change. The form keeps no
 * draft of its own: it reads editable values from `draft`, reports partial changes through
 * `change`, and takes the remaining facts from the stored net. For some kinds of net, one text
 * field packs several values, which the smaller components below unpack and show as separate rows.
 */
import { StyleSheet, Text, View } from 'react-native';
import { HTMLRender } from '@/components/editor/html/HTMLRender';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { Icon } from '@/components/ui/icons/Icon';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { AppColors } from '@/components/ui/theme';
import { useMe } from '@/core/store/hooks';
import { sameId } from '@/core/utils/sameId';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getTemplatesFormByUser } from '../../actions/formTemplates';
import * as NetUtils from '../../NetUtils';
import { readPoll, readRegisterFormat, readSenderAccount } from '../../packedTexts';
import type { NetRecord } from '../../records';
import { ColumnWrapper, Fact, SectionWrapper } from './formParts';
import { DocumentationLinks, LinkRow } from './NetLinks';
import { directionName, directions, type FormProps, type NetDraft } from './netDraft';

type OfNet = { net: NetRecord };

/** The data of any net but a mail net. */
export function NetDataForm({ net, draft, change, canEdit }: FormProps<NetDraft> & OfNet) {
  const user = useMe();
  const isPoll = NetUtils.esRedEncuesta(net);
  // For these kinds the description holds the settings of the sending account, so SenderAccount is
  // shown in place of the description.
  const sendsMail = NetUtils.esRedMailings(net) || NetUtils.esRedVisitas(net) || NetUtils.esRedBuzonDeDenuncias(net);
  // Narrower than canEdit: it governs the name, the description and the direction, while the
  // status needs canEdit alone. An environment's net and one's own personal net can thus change
  // status here but not name.
  const canRename = canEdit && !NetUtils.esRedEntorno(net) && !NetUtils.esMiRedPersonal(net, user);
  // `idPropietario` is compared with a kind of owner, not with a person's id. Both tests must hold
  // before the creator is shown as well as the owner.
  const isOwnedByMe =
    NetUtils.isNetOwner({ net, user }) && sameId(net.propietario?.idPropietario, NetUtils.ownerKinds.person);
  const descriptionLabel = t(isPoll ? 'MSG_descripcion_de_la_encuesta' : 'MSG_descripcion_de_la_red');

  async function chooseStatus() {
    // Only id and name are passed on, so other fields of a status entry don't reach the sheet.
    const chosen = await chooseOption(NetUtils.netStatus.map(({ id, name }) => ({ id, name })));
    // Tests the entry and not its id, so a status with id 0 can be chosen. The id is later used as
    // an index into netStatus, so the order of that list must match its ids.
    if (chosen) change({ status: chosen.id });
  }

  async function chooseDirection() {
    const chosen = await chooseOption(directions());
    if (!chosen) return;
    // The draft changes at once; the notice that may follow doesn't ask for consent.
    change({ oneWay: chosen.oneWay });
    // Compares with the stored net, not with the previous draft. If the net is two-way, choosing
    // one-way brings the notice, and going back to two-way doesn't.
    if (chosen.oneWay !== NetUtils.esRedUnidireccional(net)) void showAlert('', t('MSG_avisoCambioDireccionalidadRed'));
  }

  // Editing works on the draft's text, while reading renders the stored description as HTML. In a
  // poll the readable text is only one part of the packed description, so it is unpacked first.
  const description = canRename ? (
    <InputForm
      id="description"
      label={descriptionLabel}
      placeholder={descriptionLabel}
      value={draft.descripcion}
      onChangeText={(_, descripcion) => change({ descripcion })}
      multiline
      autoGrow
    />
  ) : (
    <ItemForm label={descriptionLabel} reading>
      <View style={styles.description}>
        <HTMLRender text={isPoll ? readPoll(net.descripcion).descripcionEncuesta : net.descripcion} />
      </View>
    </ItemForm>
  );

  // The direction has three outcomes: a selector for who can rename, a plain fact for others, and
  // nothing for others when the net is a poll. The value comes from the draft in both visible
  // cases.
  return (
    <ColumnWrapper>
      {NetUtils.esRedDocumentacion(net) && <DocumentationLinks net={net} />}
      <InputForm
        id="name"
        label={requiredLabel(t('MSG_nombre_de_la_red'))}
        placeholder={t('MSG_nombre_de_la_red')}
        value={draft.nombre}
        onChangeText={(_, nombre) => change({ nombre })}
        reading={!canRename}
      />
      {!sendsMail && description}
      {canEdit ? (
        <SelectForm
          id="netStatus"
          label={t('MSG_estado_de_la_red')}
          selectedItemValue={NetUtils.netStatus[draft.status]?.name}
          handleOpenSelect={chooseStatus}
        />
      ) : (
        <Fact label="MSG_estado_de_la_red" value={NetUtils.getNetStatus(net).name} />
      )}
      <Fact label="MSG_organizacion" value={net.entorno?.nombre} />
      <Fact label="MSG_tipo" value={NetUtils.netTypeName(net.tipoRed)} />
      {NetUtils.esRedBuzonDeDenuncias(net) && (
        <LinkRow
          label={t('MSG_url_del_buzon_de_denuncias')}
          url={net.urlBuzonDenuncias}
          openText="MSG_ir_a_la_url_del_buzon_de_denuncias"
        />
      )}
      {sendsMail && <SenderAccount net={net} />}
      {NetUtils.esRedAbierta(net) && (
        <Fact
          label="necesitaAutenticacion"
          value={NetUtils.typeNetAuthentication.find(({ id }) => id === net.necesitaAutenticacion)?.name}
        />
      )}
      {isPoll && <PollData net={net} />}
      <Fact label="MSG_propietario" value={NetUtils.getNombrePropietario({ net, user })} />
      {isOwnedByMe && <Fact label="MSG_creador" value={bestUserName(net.creador)} />}
      {canRename ? (
        <SelectForm
          id="unidireccional"
          label={t('MSG_unidireccionalidad')}
          selectedItemValue={directionName(draft.oneWay)}
          handleOpenSelect={chooseDirection}
        />
      ) : (
        !isPoll && <Fact label="MSG_unidireccionalidad" value={directionName(draft.oneWay)} />
      )}
      {NetUtils.esRedRegistro(net) && <RegisterFormat net={net} />}
    </ColumnWrapper>
  );
}

/**
 * Read-only for everyone, even for who can edit the net. The password row is given no value, and
 * the password isn't taken from the unpacked account.
 */
function SenderAccount({ net }: OfNet) {
  const { email, user, smtp, port, ssl } = readSenderAccount(net.descripcion);
  return (
    <SectionWrapper title={t('MSG_configuracion_del_correo')}>
      <Fact label="MSG_direccion_email" value={email} />
      <Fact label="MSG_usuario" value={user} />
      <Fact label="MSG_contrasena" />
      <Fact label="MSG_SMTP" value={smtp} />
      <Fact label="MSG_SMTP_port" value={port} />
      <SwitchForm id="smtpSslAccount" label={t('MSG_SMTP_SSL_TLS')} horizontal reading disabled value={ssl} />
    </SectionWrapper>
  );
}

/**
 * The net stores only the id of its form template, so the name has to be found among the loaded
 * templates. Until they arrive, or if this one isn't among them, the name is undefined, while the
 * dates show regardless.
 */
function PollData({ net }: OfNet) {
  const { fechaInicio, fechaFin, idFormularioPlantilla } = readPoll(net.descripcion);
  // A failed load isn't reported here; the row simply gets no name.
  const templates = useLoad(getTemplatesFormByUser).data?.templates;
  return (
    <>
      <Fact
        label="MSG_formulario_para_encuesta"
        value={templates?.find(({ _id }) => sameId(_id, idFormularioPlantilla))?.nombre}
      />
      <Fact label="MSG_fecha_de_inicio" value={fechaInicio} />
      <Fact label="MSG_fecha_de_fin" value={fechaFin} />
    </>
  );
}

function RegisterFormat({ net }: OfNet) {
  // A part that matches no known format is taken as literal text and shown as it stands, with a
  // pencil. The place serves as key because a part may occur twice: in a, -, a the two equal parts
  // get places 0 and 2.
  const parts = readRegisterFormat(net.formatoRegistro).map((part, place) => ({
    place,
    ...(NetUtils.getFormatosDeRegistro().find(({ id }) => id === part) ?? { icon: 'pencil-alt' as const, name: part }),
  }));
  // The next value is made a string after the fallback, so a missing number shows as "0".
  return (
    <>
      <ItemForm label={t('MSG_formato_del_registro')} reading>
        {parts.map(({ place, icon, name }) => (
          <View key={place} style={styles.part}>
            <Icon name={icon} size={16} color={AppColors.darkGray} />
            <Text style={styles.partName}>{name}</Text>
          </View>
        ))}
      </ItemForm>
      <Fact label="MSG_siguiente_valor_incremental" value={String(net.incrementalSiguiente || 0)} />
    </>
  );
}

const styles = StyleSheet.create({
  description: { alignSelf: 'stretch', paddingVertical: 10 },
  part: { flexDirection: 'row', alignItems: 'center', gap: 10, paddingVertical: 6 },
  partName: { fontSize: 14, color: AppColors.textPrimary },
});
