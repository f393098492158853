/*
 * Reacts to the socket messages about files, one method for each event under 'Fichero'. A
 * signature rereads the activity concerned, an infected file raises an alert, and a finished
 * analysis updates the files in the store and offers to open its result.
 */
import { confirm } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { navigate } from '@/core/navigation/navigation';
import { rereadActivity } from '@/features/activities/actions/reads';
import { filesSlice } from '@/features/files/filesSlice';
import { t } from '@/i18n';
import { defineHandler } from '@/service/socket/defineHandler';
import type { SocketMessage } from '@/service/socket/records';

export const manageFileMessages = defineHandler('Fichero', {
  firmado({ data }: SocketMessage<{ idActividad?: number }>, _, dispatch) {
    // Without an activity id there is nothing to reread, and the message is passed over.
    if (data?.idActividad) void dispatch(rereadActivity(data.idActividad));
  },

  antivirus_infected({ data }: SocketMessage<{ fileName?: string }>) {
    const warning = t(
      'MSG_quelva_ha_encontrado_codigo_potencialmente_malicioso_y_no_permitira_la_descarga_del_siguiente_archivo_DOSPUNTOS',
    );
    void showAlert(t('MSG_atencion'), `${warning}\n ${data?.fileName ?? ''}`);
  },

  quirbeado({ data: { idFichero, nombre } }: SocketMessage<{ idFichero: number; nombre: string }>, _, dispatch) {
    // Dispatched before the question is put, so the store learns of the analysis whatever the user
    // answers. Navigation happens only on acceptance.
    dispatch(filesSlice.actions.FILES_ANALYSED({ idFichero }));
    const news = t('MVL_el_fichero_ha_sido_analizado', { nombre });
    void confirm(t('MSG_atencion'), news, { acceptText: t('MVL_abrir_quirbo'), cancelable: false }).then(
      (wanted) => wanted && navigate('quirbo', { ficheroAnalizado: { nombre, idFichero } }),
    );
  },
});
