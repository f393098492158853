/*
 * Lays out the screen of a form from what the form engine gives it. While the form loads or has
 * failed it shows NotLoaded; after that come the fields, the footer with its button and the notice
 * to be accepted. The one piece of state kept here is whether that notice has been answered.
 */
import { useState } from 'react';
import { BusyCover } from '@/components/ui/BusyCover';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { goBack } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import type { FormComponentRecord } from '../records';
import { FieldList } from './FieldList';
import { DraftGuard, type Host } from './formDraft';
import { ModalInfoMessage, RgpdModal } from './formModals';
import type { FormEngine } from './useForm';

type Props = {
  form: FormEngine;
  sign: (signature: FormComponentRecord) => void;
  onFinished?: Host['onFinished'];
  /** Names the step that is running. */
  progress?: string | false;
};

export function FormBody({ form, sign, onFinished, progress }: Props) {
  const { load, header, place, components, draft, pictures, register } = form;
  const [noticeAnswered, setNoticeAnswered] = useState(false);
  const { mostrarBotonGuardar, mostrarBotonFacturaE } = header?.botones ?? {};
  // Either the notice itself or a value that draws nothing: it is dropped once answered, and also
  // when rgpd is missing or has no keys.
  const notice = !noticeAnswered && Object.keys(header?.rgpd ?? {}).length > 0 && header?.rgpd;

  // Marking the notice as answered takes its modal away, so that it is not left over the screen
  // while going back.
  function refuseNotice() {
    setNoticeAnswered(true);
    goBack();
  }

  // DraftGuard stands outside the choice between loading and fields, so it stays mounted through
  // both. A progress message takes the place of the busy cover, and the two are not shown
  // together.
  return (
    <>
      <DraftGuard draft={draft} sending={!!pictures.sending} />
      {load.loading || load.failure ? (
        <NotLoaded load={load} icon="clipboard-list" failureText={t('MVL_no_se_ha_podido_cargar_el_formulario')} />
      ) : (
        <>
          <FieldList
            ref={form.list}
            host={{ draft, components, onFinished, form: { place, pictures, register, sign } }}
          />
          {!!(mostrarBotonGuardar || mostrarBotonFacturaE) && (
            <FooterScreen
              confirmBtnText={mostrarBotonGuardar ? t('MSG_guardar') : undefined}
              confirmBtnAction={form.saveAndLeave}
            />
          )}
          {notice && <RgpdModal rgpd={notice} acceptRgpd={() => setNoticeAnswered(true)} cancelRgpd={refuseNotice} />}
        </>
      )}
      {progress ? <ModalInfoMessage message={progress} /> : form.busy && <BusyCover />}
    </>
  );
}
