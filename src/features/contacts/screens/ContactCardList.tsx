/*
 * Lists the contact cards and opens a menu on each one to show, edit, rename, delete or activate
 * it. The rows come from the store and not from the result of the load, so a change made there by
 * an action shows up by itself. The list is also refreshed on return to this screen. The floating
 * button opens the design screen without a card, which starts a new one.
 */
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { CircleIcon } from '@/components/ui/badges/CircleIcon';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import type { GlyphName } from '@/components/ui/icons/glyphs';
import { Icon } from '@/components/ui/icons/Icon';
import { FloatingActionButton } from '@/components/ui/layout/FloatingActionButton';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { formatDate } from '@/core/utils/dates';
import { bestUserName } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { activeContactCard, deleteContactCard, getContactCards, renameContactCard } from '../cards/actions';
import type { ContactCardRecord } from '../cards/contactCardsSlice';
import { askCardName } from '../cards/ModalContactCardName';

/**
 * The date is left out when there is none. The `!!` before `fecha` and `activa` turns an empty
 * string or a 0 into false, which React skips instead of trying to draw it as text.
 */
function CardRow({ card, onMenu }: { card: ContactCardRecord; onMenu: () => void }) {
  const { nombre = '', persona, fecha, activa } = card;
  const detail = (name: GlyphName, text: string) => (
    <View style={styles.detail}>
      <Icon name={name} size={14} color={AppColors.textSecondary} />
      <ListItemTitle subtitle>{text}</ListItemTitle>
    </View>
  );
  return (
    <ListRow
      title={nombre}
      subtitle={
        <>
          {detail('user', bestUserName(persona, { alias: false }))}
          {!!fecha && detail('clock', formatDate(fecha, 'DD/MM/YYYY HH:mm'))}
        </>
      }
      right={
        !!activa && (
          <CircleIcon
            name="check"
            label={t('MVL_tarjeta_activa')}
            size={28}
            color={AppColors.white}
            backgroundColor={AppColors.success}
          />
        )
      }
      accessory={<OptionsButton of={nombre} onPress={onMenu} />}
      style={styles.row}
    />
  );
}

export function ContactCardList() {
  const load = useLoad(getContactCards);
  // Cards are added and edited on another screen, so the list is fetched again when the person
  // comes back.
  useOnReturn(load.refresh);
  const cards = useAppSelector(({ contactCards }) => contactCards.contactCards);
  const { busy, submit } = useSubmit();

  async function openMenu(contactCard: ContactCardRecord) {
    // Unlike the naming of a new card, this passes an `accept` that sends the name from within the
    // dialog.
    const rename = () =>
      askCardName({
        currentName: contactCard.nombre,
        canShowCancelBtn: true,
        // The dialog gets true only if the rename went through. `submit` can also give undefined,
        // hence the `?.`, and that counts as not accepted.
        accept: async (name) => !!(await submit(renameContactCard(contactCard, name)))?.ok,
      });
    // Nothing is sent unless the deletion is confirmed. The active card can be deleted too; if
    // others remain, none of them is active and the header shows its warning.
    const remove = async () => {
      if (await confirmDeletion(t('MSG_atencion'), t('MVL_quiere_eliminar_la_tarjeta_de_contacto_PREGUNTA')))
        await submit(deleteContactCard(contactCard));
    };
    // The active card gets no entry for activation, and no entry switches a card off: the mark
    // moves when another card is activated.
    await offer([
      option('show', t('MSG_mostrar'), 'id-card', () => push('contactCard', { contactCard })),
      option('edit', t('MSG_editar'), 'pen-to-square', () => push('contactCardConfiguration', { contactCard })),
      option('editName', t('MSG_cambiar_nombre'), 'pen-to-square', rename),
      option('delete', t('MSG_eliminar'), 'trash-can', remove),
      !contactCard.activa &&
        option('active', t('MVL_activar_tarjeta_de_contacto'), 'square-check', () =>
          submit(activeContactCard(contactCard)),
        ),
    ]);
  }

  // A failure takes over the screen only while there are no cards. When a later refresh fails, the
  // cards already in the store stay in view. Hooks must stay above this early return, since React
  // needs them to run in the same order on each render.
  if (load.loading || (load.failure && cards.length === 0)) {
    return <NotLoaded load={load} icon="id-card" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  }
  // The warning needs at least one card. An empty list has no active card either, but there the
  // large icon is shown instead. The `alert` role lets screen readers announce the warning.
  const header = (
    <>
      <InfoTextBox
        title={t('MVL_listado_de_tarjetas_de_contacto')}
        message={t('MVL_crea_configura_y_activa_tarjetas')}
        style={styles.info}
      />
      {cards.length > 0 && !cards.some(({ activa }) => activa) && (
        <View role="alert" style={styles.warning}>
          <Icon name="triangle-exclamation" size={20} color={AppColors.secondary} />
          <Text style={styles.warningText}>{t('MVL_no_hay_ninguna_tarjeta_de_contacto')}</Text>
        </View>
      )}
    </>
  );
  // List keys must be strings, hence the conversion of the id. The id stays the same through a
  // rename, so the row keeps its identity.
  return (
    <>
      <List
        data={cards}
        keyExtractor={({ idTarjetaContacto }) => String(idTarjetaContacto)}
        renderItem={({ item }) => <CardRow card={item} onMenu={() => openMenu(item)} />}
        ListHeaderComponent={header}
        ListEmptyComponent={<Icon name="id-card" light size={250} color={AppColors.highlight} style={styles.empty} />}
        ListFooterComponent={ListFinalMark}
        contentContainerStyle={styles.roomForButton}
      />
      <FloatingActionButton onPress={() => push('contactCardConfiguration')} />
      {busy && <BusyCover />}
    </>
  );
}

/**
 * `roomForButton` leaves space below the last row, so that it can be scrolled clear of the
 * floating button.
 */
const styles = StyleSheet.create({
  info: { marginBottom: 10 },
  warning: {
    flexDirection: 'row',
    alignItems: 'center',
    justifyContent: 'center',
    gap: 10,
    padding: 12,
    backgroundColor: AppColors.warning,
  },
  warningText: { flexShrink: 1, fontSize: 15, fontWeight: '500', color: AppColors.secondary },
  row: { paddingRight: 4, borderBottomWidth: 1, borderBottomColor: AppColors.lightGray },
  detail: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  empty: { alignSelf: 'center', marginTop: 40 },
  roomForButton: { paddingBottom: 48 },
});
