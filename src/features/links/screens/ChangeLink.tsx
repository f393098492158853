/*
 * Shows a link's address, and for a public one its password and limits, and saves what the person
 * changes. State holds the form's current values, while two refs hold those last saved. `save`
 * compares them, sends only the differences and moves each ref on when its request succeeds, so a
 * second press after a partial failure repeats only what is still unsaved.
 */
import { useRef, useState } from 'react';
import { linksTypes, typeEntities } from '@/components/ui/EntitiesUtils';
import { InputForm } from '@/components/ui/form/InputForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { useHeader } from '@/components/ui/headers/useHeader';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import type { ScreenProps } from '@/core/navigation/params';
import { t } from '@/i18n';
import { DONE, type ServerAction } from '@/service/callServer';
import { changeLinks, getTypeLinks, type LinkLimits, updateLinks } from '../actions';
import { CopyField } from '../components/CopyField';
import { ExpirationSelect } from '../components/ExpirationSelect';
import type { ExpirationRecord, LinkRecord, LinkTypeRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /**
     * `newPublicLink` only changes the title. Without `typeLinks` the screen loads the lifetimes
     * itself.
     */
    changeLink: { link: LinkRecord; newPublicLink?: boolean; typeLinks?: LinkTypeRecord[] };
  }
}

const NO_LIMIT = -1;

/** An empty `numDownloads` is no limit. */
type Limits = { numDownloads: string; filterIp: boolean };

/**
 * The limit becomes text so that it can be compared with the input: 5 gives "5", while -1 or a
 * missing value gives an empty field.
 */
const limitsOf = ({ numeroDescargas, filtrarIP }: LinkRecord): Limits => ({
  numDownloads: numeroDescargas === undefined || Number(numeroDescargas) === NO_LIMIT ? '' : String(numeroDescargas),
  filterIp: !!filtrarIP,
});

/**
 * Builds only the fields that differ; spreading `false` adds nothing. From a limit of "5" without
 * the filter to an empty field with it, the result is `numeroDescargas` -1 and `addFiltrarIP`
 * true. The filter has one flag for switching on and another for switching off.
 */
const changesBetween = (saved: Limits, { numDownloads, filterIp }: Limits): LinkLimits => ({
  ...(numDownloads !== saved.numDownloads && { numeroDescargas: numDownloads || NO_LIMIT }),
  ...(filterIp !== saved.filterIp && (filterIp ? { addFiltrarIP: true } : { delFiltrarIP: true })),
});

export function ChangeLink({ route }: ScreenProps<'changeLink'>) {
  const { link, newPublicLink, typeLinks } = route.params;
  const { idLink, entidad, params } = link;
  useHeader({ title: t(newPublicLink ? 'MSG_nuevo_enlace' : 'MSG_editar_enlace') });
  const kinds = useLoad(typeLinks?.length ? undefined : getTypeLinks, {
    ...params,
    idEntidad: entidad?.idEntidad ?? typeEntities.actividad,
  });
  const { busy, submit } = useSubmit();
  const [limits, setLimits] = useState(() => limitsOf(link));
  // `useRef` keeps its first argument, so this stays at the link's own limits until a save moves
  // it on.
  const saved = useRef(limits);
  const [expiration, setExpiration] = useState<ExpirationRecord>();
  const savedExpiration = useRef(expiration);
  // A link just created has its kind in `linkType`, one from the list in `tipoEnlace`.
  const isPublic = Number(link.linkType ?? link.tipoEnlace?.idTipoEnlace) === linksTypes.public;

  function save() {
    const changes = changesBetween(saved.current, limits);
    const hasChanges = Object.keys(changes).length > 0;
    // Compared by identity, not by content. `onChange` copies the chosen record, so picking the
    // same lifetime again still counts as a renewal, while the object already saved does not.
    const renewal = expiration !== savedExpiration.current && expiration;
    if (!hasChanges && !renewal) return;
    // The limits go first: a link must not reopen without them.
    const action: ServerAction = async (dispatch) => {
      const updated = hasChanges ? await dispatch(updateLinks({ idLink, ...changes })) : DONE;
      if (!updated.ok) return updated;
      // Recorded before the renewal is tried: if that fails, the next press sends the lifetime
      // alone. `limits` is the value from when `save` was called, so an edit made during the
      // request still counts as unsaved.
      saved.current = limits;
      if (!renewal) return updated;
      const renewed = await dispatch(changeLinks({ idLink, caducidad: renewal.numHoras }));
      if (renewed.ok) savedExpiration.current = renewal;
      return renewed;
    };
    void submit(action, () => showAlert(t('MSG_enlace_actualizado')));
  }

  return (
    <FormPage
      footer={
        <FooterScreen confirmBtnText={t('MVL_actualizar_enlace')} confirmBtnAction={save} confirmBtnBusy={busy} />
      }
    >
      <CopyField text={link.urlShort ?? link.URLShort} />
      {isPublic && <CopyField text={link.password} isPassword />}
      <ExpirationSelect
        typeLinks={kinds.data ?? typeLinks}
        value={expiration}
        placeholder={t(kinds.failure ? 'MVL_volver_a_intentar' : 'MVL_seleccione_un_valor')}
        // The same lifetime, chosen anew, renews the link.
        onChange={(chosen) => setExpiration({ ...chosen })}
        onPress={kinds.failure && kinds.retry}
      />
      {isPublic && (
        <>
          <InputForm
            id="numDownloads"
            label={t('MSG_limite_de_descargas')}
            placeholder={t('MSG_infinito__TAREAS')}
            inputMode="numeric"
            value={limits.numDownloads}
            onChangeText={(_, numDownloads) => setLimits({ ...limits, numDownloads })}
          />
          <SwitchForm
            id="filterIp"
            label={t('MSG_filtrar_ip')}
            value={limits.filterIp}
            onValueChange={(_, filterIp) => setLimits({ ...limits, filterIp })}
          />
        </>
      )}
    </FormPage>
  );
}
