/*
 * Turns the options of an `ElementsProps` into rows that a list can draw without knowing what they
 * hold. `elementRows` chooses by `typeElement`: calls go through `callRow`, both kinds of files
 * are built in place, and persons are sorted and go through `personRow`. Each row carries its key
 * and name at once, while title, icon, subtitle and press handler wait in `draw`. Pressing a file
 * or a person opens another screen through `push`; calls, and the persons of a task, have no press
 * handler.
 */
import type { ComponentProps } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { PersonAvatar } from '@/components/ui/avatar/PersonAvatar';
import { Icon } from '@/components/ui/icons/Icon';
import type { ListRow } from '@/components/ui/screen/ListRow';
import { AppColors } from '@/components/ui/theme';
import { push } from '@/core/navigation/navigation';
import type { PersonRecord } from '@/core/records';
import { readDate } from '@/core/utils/dates';
import { parseMillisecondsIntoReadableTime } from '@/core/utils/durations';
import type { Id } from '@/core/utils/sameId';
import { sortByKeys } from '@/core/utils/sortByKeys';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { bestUserName } from '@/core/utils/UserUtils';
import { FileIconList } from '@/features/files/components/FileIconList';
import { typeFiles } from '@/features/files/FilesUtils';
import type { FileRecord } from '@/features/files/records';
import { getColorIconSignature } from '@/features/files/signatureState';
import { t } from '@/i18n';
import type { CallHistoryRecord } from '../records';
import type { ElementsProps } from './elements';

/**
 * `draw` is a function so that a long list builds elements only for the rows it renders.
 */
export type ElementRow = { key: Id; name?: string; tinted?: boolean; draw: () => ComponentProps<typeof ListRow> };

/**
 * Gives false for empty or absent text, which React draws as nothing, so a missing email leaves no
 * blank line.
 */
const line = (text?: string) =>
  !!text && (
    <Text numberOfLines={1} style={styles.line}>
      {text}
    </Text>
  );

function personRow(person: PersonRecord, opens: boolean): ElementRow {
  const name = bestUserName(person, { format: 'completo' });
  // The name in `entorno` comes before the person's own `nombre`. With neither, the text begins
  // with the space before the bracket, which `trim` takes off below.
  const kind = `${person.entorno?.nombre ?? person.nombre ?? ''} (${t(person.interno ? 'MSG_interno' : 'MSG_externo')})`;
  return {
    key: person.idPersona ?? name,
    name,
    draw: () => ({
      title: name,
      left: <PersonAvatar person={person} size={35} statusSize={8} />,
      subtitle: (
        <>
          {line(decodeEntities(person.email ?? ''))}
          {line(kind.trim())}
        </>
      ),
      onPress: opens ? () => push('userInfo', { currentUser: person }) : undefined,
    }),
  };
}

const isFormFile = (file: FileRecord) => Number(file.tipoArchivo) === typeFiles.fileForm;

/**
 * The marks are independent and can stand side by side; `encrypt` alone draws two, the shield and
 * the lock. A path of folders A and B reads `/ A / B`.
 */
function FileDetails({ file }: { file: FileRecord }) {
  const { encrypt, firma, puedenEditarTodos, estaQuirbeado, rutaCarpeta } = file;
  return (
    <>
      <View style={styles.marks}>
        <Text style={[styles.line, styles.date]}>{file.fecha_str}</Text>
        {!!encrypt && <Icon name="shield-alt" size={15} color={AppColors.success} />}
        {!!encrypt && <Icon name="lock" size={15} color={AppColors.error} />}
        {firma && firma.estado !== 'GRAFOMÉTRICA' && (
          <Icon name="certificate" size={15} color={getColorIconSignature(firma)} />
        )}
        {!!puedenEditarTodos && <Icon name="users" size={15} color="#376469" />}
        {!!estaQuirbeado && <Icon name="robot" size={15} color={AppColors.primary} />}
      </View>
      {!!rutaCarpeta?.length && (
        <Text numberOfLines={1} style={styles.line}>
          <Icon name="folder" size={13} color={AppColors.textSecondary} /> /{' '}
          {rutaCarpeta.map(({ nombre }) => nombre).join(' / ')}
        </Text>
      )}
      {isFormFile(file) && line(`* ${t('MSG_archivo_de_formulario')}`)}
    </>
  );
}

function callRow({
  idHistorialLlamada,
  persona,
  numeroTelefono,
  fecha_str,
  inicioStr,
  inicio,
  fin,
}: CallHistoryRecord): ElementRow {
  const name = `${bestUserName(persona)} -> ${numeroTelefono ?? ''}`;
  // In milliseconds: from 10:00:00 to 10:01:30 gives 90000. A call that lacks either end gets 0,
  // and both 0 and a negative length leave the duration blank below.
  const length = inicio && fin ? readDate(fin).diff(readDate(inicio)) : 0;
  const timed = !!inicioStr && (
    <Text style={styles.line}>
      {inicioStr} | <Text style={styles.length}>{length > 0 ? parseMillisecondsIntoReadableTime(length) : ''}</Text>
    </Text>
  );
  return {
    key: idHistorialLlamada,
    name,
    // `fecha_str` wins as the subtitle; the start and duration appear only where it is empty or
    // absent.
    draw: () => ({
      title: name,
      left: <Icon name="phone" size={26} color={AppColors.primary} style={styles.phone} />,
      subtitle: fecha_str || timed,
    }),
  };
}

/** Persons go by their names; files and calls stay as they were given. */
export function elementRows(props: ElementsProps): ElementRow[] {
  switch (props.typeElement) {
    case 'calls':
      return (props.options ?? []).map(callRow);
    case 'files':
    case 'filesForm': {
      const { options: files, activity, comment } = props;
      const detailed = props.typeElement === 'files';
      return (files ?? []).map((file, initialIndexFile) => ({
        key: file.idFichero,
        name: file.nombre,
        tinted: detailed && isFormFile(file),
        draw: () => ({
          title: file.nombre ?? '',
          left: <FileIconList file={file} />,
          subtitle: detailed ? <FileDetails file={file} /> : file.fecha_str,
          // The carousel gets the whole list and a position in it, so the rows must keep the order
          // of `files`; sorting only the rows would open the wrong file.
          onPress: () => push('carouselFiles', { files, initialIndexFile, activity, comment }),
        }),
      }));
    }
    default:
      // The lower-cased key keeps capitals from affecting the order, and the email stands in for a
      // person without a full name.
      return sortByKeys(props.options ?? [], ({ nombreCompleto, email }) =>
        (nombreCompleto || email || '').toLowerCase(),
      ).map((person) => personRow(person, props.typeElement !== 'usersTask'));
  }
}

const styles = StyleSheet.create({
  line: { fontSize: 13, color: AppColors.textSecondary },
  marks: { flexDirection: 'row', alignItems: 'center', gap: 6 },
  date: { flex: 1 },
  length: { fontWeight: 'bold', color: AppColors.favorite },
  phone: { padding: 7 },
});
