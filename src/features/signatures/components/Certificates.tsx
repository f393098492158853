/*
 * Shows the certificates held in the store, with ways to add, inspect and delete them.
 * `getCertificates` does the loading, but the rows are read from the store and not from the load's
 * result, so whatever changes the slice changes the screen. Uploading is left to `FilesUploader`,
 * which the footer button opens through a ref and which asks for another load when an upload ends.
 * Deleting goes through a question first, then through `submit`, which drives the busy cover.
 */
import { useRef } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { BusyCover } from '@/components/ui/BusyCover';
import { Button } from '@/components/ui/controls/Button';
import { OptionsButton } from '@/components/ui/controls/IconButton';
import { Icon } from '@/components/ui/icons/Icon';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { InfoTextBox } from '@/components/ui/screen/InfoTextBox';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListItemTitle } from '@/components/ui/screen/ListItemTitle';
import { ListRow } from '@/components/ui/screen/ListRow';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { SeparatorItem } from '@/components/ui/screen/SeparatorItem';
import { useLoad } from '@/components/ui/screen/useLoad';
import { useOnReturn } from '@/components/ui/screen/useOnReturn';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { offer, option } from '@/components/ui/sheet/menuEntries';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import { useAppSelector } from '@/core/store/hooks';
import { FilesUploader, type FilesUploaderHandle } from '@/features/files/attach/FilesUploader';
import { typeFiles } from '@/features/files/FilesUtils';
import { t } from '@/i18n';
import { deleteCertificate, getCertificates } from '../actions';
import type { CertificateRecord } from '../records';

/**
 * Both name PKCS #12 archives, the kind of file that ends in .pfx or .p12. The `x-` form is the
 * older, unregistered name, and a file may be labelled with either.
 */
const CERTIFICATE_TYPES = ['application/x-pkcs12', 'application/pkcs12'];

export function Certificates() {
  const load = useLoad(getCertificates);
  useOnReturn(load.refresh);
  // Null and an empty array mean different things here: not read yet, and read but without
  // entries.
  const certificates = useAppSelector((state) => state.certificates.certificates);
  const uploader = useRef<FilesUploaderHandle>(null);
  const { busy, submit } = useSubmit();

  async function remove(certificate: CertificateRecord) {
    // A refusal ends here with nothing sent. The question comes before `submit`, so the busy cover
    // is not up while the person is still deciding.
    if (await confirmDeletion(t('MSG_desea_eliminar_el_certificado_PREGUNTA')))
      await submit(deleteCertificate(certificate));
  }

  // Built for the row that was pressed, so both entries act on that record. The information screen
  // gets the whole record and needs no lookup by id.
  const openOptions = (certificate: CertificateRecord) =>
    offer([
      option('info', t('MSG_ver_informacion'), 'info-circle', () => push('infoCertificate', { certificate })),
      option('delete', t('MSG_eliminar'), 'trash-alt', () => remove(certificate)),
    ]);

  // An empty array is truthy and passes this test, so a person without certificates still gets the
  // header, the empty state and the upload button. Only null ends up here. The hooks above must
  // stay before this return, since React needs them in the same order on each render. The uploader
  // is not mounted in this case, which is why its ref is read with `?.`.
  if (!certificates)
    return <NotLoaded load={load} icon="certificate" failureText={t('MVL_no_se_ha_podido_cargar_la_lista')} />;
  // `BusyCover` comes last because later siblings are painted over earlier ones.
  return (
    <View style={AppStyles.container}>
      <List
        data={certificates}
        keyExtractor={({ idCertificado }) => String(idCertificado)}
        ItemSeparatorComponent={SeparatorItem}
        ListHeaderComponent={
          <>
            <InfoTextBox message={t('MVL_los_certificados_digitales_se_pondran')} />
            <Button
              title={t('MSG_crear_certificado_en_quelva')}
              onPress={() => push('newCertificate')}
              style={styles.create}
            />
          </>
        }
        ListEmptyComponent={<EmptyState icon="certificate" title={t('MVL_no_hay_certificados')} />}
        ListFooterComponent={ListFinalMark}
        renderItem={({ item }) => (
          <ListRow
            left={<Icon name="certificate" solid size={28} color={AppColors.primary} />}
            title={item.nombre ?? ''}
            subtitle={
              <>
                <Detail label={t('MSG_tipo')} value={item.tipo} />
                <Detail label={t('MSG_subido')} value={item.fecha} />
              </>
            }
            accessory={<OptionsButton of={item.nombre} onPress={() => openOptions(item)} />}
          />
        )}
      />
      <FilesUploader
        ref={uploader}
        typeFile={typeFiles.certificate}
        uploadOnlyDocuments
        availablesTypes={CERTIFICATE_TYPES}
        showNumFilesUploaded={false}
        // After a failure too: one that got no answer may be there.
        handleNotifyUploadingFile={({ isUploading }) => !isUploading && load.refresh()}
      />
      <FooterScreen>
        <Button
          type="clear"
          icon="cloud-upload"
          title={`${t('MSG_subir_un_nuevo_certificado')} (PFX, P12)`}
          onPress={() => uploader.current?.openSelectTypeFile()}
        />
      </FooterScreen>
      {busy && <BusyCover />}
    </View>
  );
}

/**
 * A missing `value` leaves the label and its colon with nothing after them, so rows keep the same
 * two lines whatever the record holds.
 */
function Detail({ label, value }: { label: string; value?: string }) {
  return (
    <ListItemTitle subtitle numberOfLines={1}>
      <Text style={styles.label}>{label}: </Text>
      {value}
    </ListItemTitle>
  );
}

const styles = StyleSheet.create({ create: { alignSelf: 'center', marginBottom: 16 }, label: { fontWeight: 'bold' } });
