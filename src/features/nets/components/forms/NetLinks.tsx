/*
 * Shows a net's addresses as rows whose menu can copy, share or open them. The documentation
 * section begins as a single button; pressing it submits a request for the net's links, and the
 * answer goes into local state, which swaps the button for two rows. Nothing here writes the links
 * to the store, so a newly mounted section begins with the button again.
 */
import { useState } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { Button } from '@/components/ui/controls/Button';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { ItemForm } from '@/components/ui/form/ItemForm';
import { copyText } from '@/components/ui/outside/copyText';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors } from '@/components/ui/theme';
import { useAppDispatch } from '@/core/store/hooks';
import { openLink } from '@/features/links/openLink';
import { type TextKey, t } from '@/i18n';
import { shareText } from '@/platform/share';
import { getLinksDocumentationNet, type DocumentationLinks as Links } from '../../actions/netServices';
import type { NetRecord } from '../../records';
import { SectionWrapper } from './formParts';

type Props = { label: string; url?: string; openText?: TextKey; canShare?: boolean };

/** A public address of a net, to copy, share or open. */
export function LinkRow({ label, url, openText = 'MSG_abrir_enlace', canShare }: Props) {
  const dispatch = useAppDispatch();

  // The address is a parameter because the caller has already checked that the optional url is
  // there. Without canShare the second entry is a falsy value in the list and not an option.
  async function offerOptions(address: string) {
    await offer([
      option('copy', t('MSG_copiar_enlace'), 'copy', () =>
        copyText(address, t('MSG_enlace_copiado_en_el_portapapeles')),
      ),
      canShare && option('share', t('MSG_compartir'), 'share-nodes', () => shareText(address)),
      option('open', t(openText), 'square-arrow-up-right', () => dispatch(openLink(address))),
    ]);
  }

  // The options button is drawn only for a non-empty url, so a net that lacks one of its addresses
  // still shows the label, with no menu to act on nothing.
  return (
    <ItemForm label={label} reading>
      <View style={styles.row}>
        <Text selectable style={styles.url}>
          {url}
        </Text>
        {!!url && <OptionsButton of={label} onPress={() => offerOptions(url)} />}
      </View>
    </ItemForm>
  );
}

export function DocumentationLinks({ net: { idRed } }: { net: NetRecord }) {
  const [links, setLinks] = useState<Links>();
  // The setter is handed to submit together with the request, so links stays undefined, and the
  // button stays in place, until submit passes a result on.
  const { busy, submit } = useSubmit();
  return (
    <SectionWrapper title={t('MVL_urls_de_red')}>
      {links ? (
        <>
          <LinkRow label="URL" url={links.url} canShare />
          <LinkRow label={t('MVL_url_beta')} url={links.urlBeta} canShare />
        </>
      ) : (
        <Button
          title={t('MVL_obtener_urls')}
          busy={busy}
          onPress={() => submit(getLinksDocumentationNet({ idRed }), setLinks)}
          style={styles.button}
        />
      )}
    </SectionWrapper>
  );
}

const styles = StyleSheet.create({
  row: { alignSelf: 'stretch', flexDirection: 'row', alignItems: 'center' },
  url: { flex: 1, fontSize: 14, color: AppColors.link },
  button: { alignSelf: 'center', marginBottom: 20 },
});
