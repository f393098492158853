/*
 * Offers one form with two uses: turning an address into a short one, or creating a desktop
 * shortcut to it. `use` picks the button text, the extra fields and the request sent, while `form`
 * is shared, so the typed text survives a change of use. `confirm` checks the address first, then
 * hands the request to `submit`; a short address comes back into `result`, whereas a shortcut ends
 * in `tellAndClose`.
 */
import { useState } from 'react';
import { idAccion, linksTypes, typeEntities } from '@/components/ui/EntitiesUtils';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { FormPage } from '@/components/ui/screen/FormPage';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { isURL2 } from '@/core/utils/addresses';
import { t } from '@/i18n';
import { createLink, shortenLink } from '../actions';
import { CopyField } from '../components/CopyField';
import { tellAndClose } from '../tellAndClose';

const USES = {
  urlShortener: { name: 'MSG_acortador_enlace_accion', button: 'MSG_acortador_enlace_accion' },
  desktopIcon: { name: 'MSG_crear_iconoEscritorio_accion', button: 'MSG_crear_un_acceso_directo_en_el_escritorio' },
} as const;

const EMPTY = { link: '', name: '', description: '' };

function createShortcut({ link, name, description }: typeof EMPTY) {
  const host = (link.split('://')[1]?.split('/')[0] ?? '').replace(/www\.|w3\./g, '');
  return createLink({
    idTipoEnlace: linksTypes.desktopIcon,
    idEntidad: typeEntities.url,
    idAccion: idAccion.abrir,
    nombre: name || host,
    descripcion: description || `${t('MSG_ir_a')} '${host}'`,
    params: JSON.stringify({ URL: link }),
  });
}

/** Shortens any web address, or puts a shortcut to it on the desktop. */
export function ManageLinks() {
  const { busy, submit } = useSubmit();
  const [use, setUse] = useState<keyof typeof USES>('urlShortener');
  const [form, setForm] = useState(EMPTY);
  // Holds either an error or a short address. `url` remembers which link was shortened: if the
  // field is edited while the request runs, the late answer no longer equals `form.link` and the
  // copy field stays hidden.
  const [result, setResult] = useState<{ url?: string; urlShort?: string; error?: string }>({});

  // Clears the result on any edit, so that neither an error nor a short address stays beside text
  // it was not made for.
  function change(field: keyof typeof EMPTY, value: string) {
    setResult({});
    setForm((before) => ({ ...before, [field]: value }));
  }

  async function chooseUse() {
    const ids = ['urlShortener', 'desktopIcon'] as const;
    const chosen = await chooseOption(ids.map((id) => ({ id, name: t(USES[id].name) })));
    // No choice leaves the use and the last result as they were.
    if (!chosen) return;
    setResult({});
    setUse(chosen.id);
  }

  function confirm() {
    if (!isURL2(form.link)) setResult({ error: t('MVL_la_url_no_es_valida') });
    else if (use === 'urlShortener')
      void submit(shortenLink(form.link), (urlShort) => setResult({ url: form.link, urlShort }));
    else void submit(createShortcut(form), () => tellAndClose(t('MVL_acceso_directo_creado_correctamente')));
  }

  // The props shared by the inputs. The link input sets its own `placeholder` after spreading
  // these, and must keep that order, since the later prop wins.
  const field = (id: keyof typeof EMPTY, label: string) => ({
    id,
    label,
    placeholder: label,
    value: form[id],
    onChangeText: change,
  });

  return (
    <FormPage
      footer={
        <FooterScreen
          confirmBtnText={t(USES[use].button)}
          confirmBtnAction={confirm}
          confirmBtnDisabled={!form.link}
          confirmBtnBusy={busy}
        />
      }
    >
      <SelectForm
        id="linkType"
        label={t('MSG_acciones')}
        selectedItemValue={t(USES[use].name)}
        handleOpenSelect={chooseUse}
      />
      <InputForm
        {...field('link', t('MSG_enlace'))}
        placeholder={t('MSG_acortador_enlace_input_placeholder').replaceAll('\\', '')}
        inputMode="url"
        autoCapitalize="none"
        autoCorrect={false}
        errorMessage={result.error}
      />
      {use === 'desktopIcon' && (
        <>
          <InputForm {...field('name', t('MSG_nombre_del_acceso_directo'))} />
          <InputForm {...field('description', t('MSG_descripcion_del_acceso_directo'))} />
        </>
      )}
      {!!result.urlShort && result.url === form.link && <CopyField text={result.urlShort} />}
    </FormPage>
  );
}
