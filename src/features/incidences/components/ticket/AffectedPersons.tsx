/*
 * Shows the people who also reported a ticket in two ways: as a one-line strip of portraits, and
 * as a full list in a modal opened from the strip. The strip owns the state, which is whether the
 * list is open and whether a clone is being sent. The modal keeps none: it hands the chosen person
 * up through onClone, and the strip asks for confirmation, closes the modal and sends the request.
 * The portrait defined here is also used by the ticket's footer and comments.
 */
import { useState } from 'react';
import { StyleSheet, Text, useWindowDimensions, View } from 'react-native';
import { PersonPicture } from '@/components/ui/avatar/PersonPicture';
import { Button } from '@/components/ui/controls/Button';
import { HeaderModal } from '@/components/ui/headers/HeaderModal';
import { AppModal } from '@/components/ui/overlays/AppModal';
import { confirm } from '@/components/ui/overlays/confirm';
import { List } from '@/components/ui/screen/List';
import { ListFinalMark } from '@/components/ui/screen/ListFinalMark';
import { ListRow } from '@/components/ui/screen/ListRow';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { Touchable } from '@/components/ui/Touchable';
import { AppColors } from '@/components/ui/theme';
import { decodeEntities } from '@/core/utils/textWithoutHtml';
import { t } from '@/i18n';
import { cloneIncidence } from '../../actions/tickets';
import type { AffectedPersonRecord, IncidenceRecord } from '../../records';

const SIZE = 35;

export const Portrait = ({ person }: { person?: { urlImagen?: string } }) => (
  <PersonPicture size={SIZE} person={person} />
);

/** Who else has reported the ticket. A supervisor can give any of them a ticket of their own. */
export function AffectedPersons({ ticket: { idTicket, personasHanVotado: persons } }: { ticket: IncidenceRecord }) {
  const [listed, setListed] = useState(false);
  const { busy, submit } = useSubmit();
  // Rounding up gives at least as many portraits as a line can hold: at a width of 390, 390 / 35
  // is 11.1, so 12 are drawn and the overflow is clipped. However long the list of reporters, the
  // strip loads no more pictures than that.
  const mostInStrip = Math.ceil(useWindowDimensions().width / SIZE);
  // React needs the same hooks on each render, so the exit for a ticket without reporters has to
  // stay below them.
  if (!persons?.length) return null;
  const title = t('MSG_resto_de_personas_afectadas__INCIDENCIAS');

  async function clone({ idPersona }: AffectedPersonRecord) {
    const options = { acceptText: t('MSG_nuevo_ticket__INCIDENCIAS'), cancelable: false };
    if (!(await confirm(t('MSG_duplicar_incidencia_para_este_usuario__INCIDENCIAS'), undefined, options))) return;
    // Closed before sending because the busy state shows on the strip's button, not in the list. A
    // declined question has already returned above, which leaves the list open for another choice.
    setListed(false);
    await submit(cloneIncidence({ idTicket, idPersonaClonar: idPersona }));
  }

  return (
    <View style={styles.strip}>
      <Text style={styles.name}>{title}</Text>
      <Touchable label={title} onPress={() => setListed(true)} style={styles.portraits}>
        {persons.slice(0, mostInStrip).map((person) => (
          <Portrait key={person.idPersona} person={person} />
        ))}
      </Touchable>
      <Button
        type="outline"
        icon="chevron-right"
        title={t('MSG_ver_detalles')}
        busy={busy}
        onPress={() => setListed(true)}
        style={styles.details}
      />
      {listed && <ModalUsersVoted title={title} persons={persons} onClone={clone} onClose={() => setListed(false)} />}
    </View>
  );
}

type ModalProps = {
  title: string;
  persons: AffectedPersonRecord[];
  onClone: (person: AffectedPersonRecord) => void;
  onClose: () => void;
};

function ModalUsersVoted({ title, persons, onClone, onClose }: ModalProps) {
  return (
    <AppModal label={title} onClose={onClose}>
      <HeaderModal title={title} onCloseModal={onClose} />
      <List
        data={persons}
        keyExtractor={({ idPersona }) => String(idPersona)}
        ListFooterComponent={<ListFinalMark />}
        renderItem={({ item }) => (
          <ListRow
            left={<Portrait person={item} />}
            title={decodeEntities(item.nombreCompleto)}
            subtitle={decodeEntities(item.email)}
            numberOfLines={1}
            accessory={<Button type="clear" title={t('MSG_nuevo_ticket__INCIDENCIAS')} onPress={() => onClone(item)} />}
          />
        )}
      />
    </AppModal>
  );
}

/**
 * The rowGap of portraits must push the wrapped line past the clipped height: a first line of 35
 * plus a gap of 44 starts the second at 79, beyond the height of 44. With a gap of 5 it would
 * start at 40 and its top edge would show.
 */
const styles = StyleSheet.create({
  strip: { gap: 4 },
  name: { fontSize: 12, color: AppColors.closeIconColor },
  // Those that don't fit begin a second line, which is out of sight.
  portraits: {
    flexDirection: 'row',
    flexWrap: 'wrap',
    alignItems: 'center',
    justifyContent: 'flex-start',
    rowGap: 44,
    height: 44,
    overflow: 'hidden',
  },
  details: { alignSelf: 'flex-start', marginTop: 4 },
});
