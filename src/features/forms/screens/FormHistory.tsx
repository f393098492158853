/*
 * Lists the recorded changes of one form, each with a person, a description and a date. The load
 * is keyed by the form id in the route, and its result decides what is drawn: rows once there is a
 * list, otherwise the state of the load itself. The footer stands outside that choice, so the way
 * back is there while loading and after a failure.
 */
import { StyleSheet, Text, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { BoldText } from '@/components/ui/BoldText';
import { EmptyState } from '@/components/ui/screen/EmptyState';
import { FooterScreen } from '@/components/ui/screen/FooterScreen';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { NotLoaded } from '@/components/ui/screen/NotLoaded';
import { useLoad } from '@/components/ui/screen/useLoad';
import { AppColors } from '@/components/ui/theme';
import type { ScreenProps } from '@/core/navigation/params';
import type { Id } from '@/core/utils/sameId';
import { getUserPersonalStatus } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { getFormHistory } from '../actions/forms';
import type { FormChangeRecord } from '../records';

declare module '@/core/navigation/params' {
  interface DeclaredParams {
    formHistory: { _idActividadFormulario: Id };
  }
}

export function FormHistory({ navigation, route }: ScreenProps<'formHistory'>) {
  const load = useLoad(getFormHistory, { _idActividadFormulario: route.params._idActividadFormulario });
  // Undefined until data arrives, and also when the answer has no `arrayCambios`; both cases draw
  // `NotLoaded`. An empty array is truthy, so `[]` goes on to the list and shows its empty state
  // instead.
  const changes = load.data?.arrayCambios;
  return (
    <>
      {changes ? (
        <List
          data={changes}
          keyExtractor={(_, place) => String(place)}
          renderItem={({ item }) => <Change {...item} />}
          contentContainerStyle={styles.list}
          ListEmptyComponent={<EmptyState icon="history" title={t('MSG_no_hay_elementos')} />}
          ListFooterComponent={ListFinalMark}
        />
      ) : (
        <NotLoaded load={load} icon="history" failureText={t('MSG_se_ha_producido_un_error')} />
      )}
      <FooterScreen confirmBtnText={t('MSG_volver')} confirmBtnAction={navigation.goBack} />
    </>
  );
}

/**
 * A change can come without a person, hence the optional read of the mood; the picture and the
 * status helper are then handed undefined. A missing description becomes an empty string.
 */
function Change({ persona, descripcion = '', fechaStr }: FormChangeRecord) {
  return (
    <View style={styles.row}>
      <PersonPicture
        size={35}
        person={persona}
        userMood={persona?.estadoAnimo}
        currentUserStatus={getUserPersonalStatus(persona)}
      />
      <View style={styles.texts}>
        <BoldText text={descripcion} style={styles.change} />
        <Text style={styles.date}>{fechaStr}</Text>
      </View>
    </View>
  );
}

const styles = StyleSheet.create({
  list: { flexGrow: 1 },
  row: {
    flexDirection: 'row',
    gap: 14,
    padding: 14,
    borderBottomWidth: 1,
    borderBottomColor: AppColors.sidebarHeaderSection,
  },
  texts: { flex: 1, gap: 4 },
  change: { fontSize: 15, color: AppColors.textPrimary },
  date: { fontSize: 13, color: AppColors.darkGray },
});
