/*
 * Draws the mail account fields for a new mail net and for an existing one. Tables of rows name
 * the fields, and one drawing function turns each into a switch or a text input by the type of its
 * value in the draft. For a new net the chosen provider decides which server settings must be
 * typed; an existing net shows them all. Edits go straight to the draft through change.
 */
import type { KeyboardTypeOptions } from 'react-native';
import { requiredLabel } from '@/components/ui/form/FormLabel';
import { InputForm } from '@/components/ui/form/InputForm';
import { SelectForm } from '@/components/ui/form/SelectForm';
import { SwitchForm } from '@/components/ui/form/SwitchForm';
import { LoadHint } from '@/components/ui/screen/LoadHint';
import { useLoad } from '@/components/ui/screen/useLoad';
import { chooseOption } from '@/components/ui/sheet/showActionSheet';
import { useAppSelector } from '@/core/store/hooks';
import { type TextKey, t } from '@/i18n';
import { getNetServiceProviders } from '../../actions/netServices';
import { netTypeName } from '../../NetUtils';
import type { MailAccount } from '../../packedTexts';
import type { NetRecord } from '../../records';
import { ColumnWrapper, Fact, FormHeading } from './formParts';
import { type FormProps, type NetDraft, type NewNetDraft, typesServer } from './netDraft';

/**
 * field is both the key in the draft and the id of the control, which is how an edit finds its way
 * back. The keyboard is left out for switches and plain text.
 */
type Row = [field: keyof MailAccount, label: TextKey, keyboard?: KeyboardTypeOptions];

/**
 * The order here is the order on screen. A field added to a table needs a value in the draft,
 * since that value decides which control is drawn.
 */
const ACCOUNT: Row[] = [
  ['email', 'MSG_introduzca_un_email', 'email-address'],
  ['emailUser', 'MSG_usuario_del_email'],
  ['emailPassword', 'MSG_contrasena_del_email'],
  ['synEmail', 'MSG_sincronizacion_con_el_correo_activado'],
];
const INCOMING: Row[] = [
  ['imapEmail', 'MSG_IMAP', 'email-address'],
  ['imapPort', 'MSG_IMAP_port', 'numeric'],
  ['imapTlsEmail', 'MSG_IMAP_SSL_TLS'],
];
const OUTGOING: Row[] = [
  ['smtpEmail', 'MSG_SMTP', 'email-address'],
  ['smtpPort', 'MSG_SMTP_port', 'numeric'],
  ['smtpSslEmail', 'MSG_SMTP_SSL_TLS'],
];

/**
 * Both server blocks are shown unless the caller turns one off, as the form for a new net does
 * when the provider names that server itself.
 */
function AccountRows({
  incoming = true,
  outgoing = true,
  draft,
  change,
  canEdit,
}: FormProps<MailAccount> & { incoming?: boolean; outgoing?: boolean }) {
  // The controls call this with their id first, so one function serves all rows: typing in the
  // port field sends { imapPort: '993' }.
  const set = (field: string, value: string | boolean) => change({ [field]: value });

  function drawRow([field, text, keyboardType]: Row) {
    const value = draft[field];
    // An account value of true or false gets a switch, such as synEmail; anything else, ports
    // included, is edited as text.
    if (typeof value === 'boolean') {
      return (
        <SwitchForm
          key={field}
          id={field}
          label={t(text)}
          horizontal
          value={value}
          disabled={!canEdit}
          onValueChange={set}
        />
      );
    }
    // Only the password is hidden, and it can be revealed only by someone who may edit.
    const isPassword = field === 'emailPassword';
    return (
      <InputForm
        key={field}
        id={field}
        label={requiredLabel(t(text))}
        placeholder={t(text)}
        value={value}
        onChangeText={set}
        reading={!canEdit}
        // Several lines would show a hidden text.
        multiline={false}
        keyboardType={keyboardType}
        autoCapitalize="none"
        autoCorrect={false}
        secureTextEntry={isPassword}
        canShowPassword={isPassword && canEdit}
      />
    );
  }

  return (
    <>
      {ACCOUNT.map(drawRow)}
      {incoming && <FormHeading text={t('MSG_configuracion_de_entrada')} />}
      {incoming && INCOMING.map(drawRow)}
      {outgoing && <FormHeading text={t('MSG_configuracion_de_salida')} />}
      {outgoing && OUTGOING.map(drawRow)}
    </>
  );
}

/** The provider and account of a new mail net. */
export function EmailNetForm({ draft, change }: FormProps<NewNetDraft>) {
  const providers = useAppSelector(({ nets }) => nets.providers);
  // An empty provider list counts as not loaded and is requested again.
  const load = useLoad(providers?.length ? undefined : getNetServiceProviders);
  const { provider } = draft;

  async function chooseProvider() {
    // Providers are offered by their position in the list as id, and each option carries its whole
    // entry, so the choice needs no second lookup. Closing the sheet without choosing leaves the
    // draft as it was.
    const chosen = await chooseOption(providers?.map((entry, id) => ({ id, name: entry.nombre, entry })));
    if (chosen) change({ provider: chosen.entry });
  }

  // The account rows wait for a provider, because it decides which servers are asked for. Changing
  // the provider keeps what was typed, as those values stay in the draft.
  return (
    <ColumnWrapper>
      <SelectForm
        id="providers"
        label={t('MSG_proveedor_de_correo')}
        placeholder={t('MSG_proveedor_de_correo')}
        selectedItemValue={provider?.nombre}
        handleOpenSelect={chooseProvider}
      />
      <LoadHint loads={[load]} />
      {provider && (
        <AccountRows
          draft={draft}
          change={change}
          canEdit
          incoming={typesServer(provider, 'imapEmail')}
          outgoing={typesServer(provider, 'smtpEmail')}
        />
      )}
    </ColumnWrapper>
  );
}

/** The data of an existing one. */
export function EmailNetDataForm({ net, ...form }: FormProps<NetDraft> & { net: NetRecord }) {
  // The organisation and the type are plain facts of the net and can't be edited here. Leaving out
  // incoming and outgoing shows both server blocks.
  return (
    <ColumnWrapper>
      <InputForm
        id="netName"
        label={t('MSG_nombre_de_la_red')}
        placeholder={t('MSG_nombre_de_la_red')}
        value={form.draft.nombre}
        onChangeText={(_, nombre) => form.change({ nombre })}
        reading={!form.canEdit}
      />
      <Fact label="MSG_organizacion" value={net.entorno?.nombre} />
      <Fact label="MSG_tipo" value={netTypeName(net.tipoRed)} />
      <AccountRows {...form} />
    </ColumnWrapper>
  );
}
