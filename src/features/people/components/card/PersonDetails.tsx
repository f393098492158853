/*
 * Lists a person's contact and work data, and adds a second group of yes-or-no rows when the
 * viewer is a manager. Nested data such as the occupation may be missing: the row then stays with
 * its title alone, since UserInfoOption leaves out an empty value. The telephone extension shows a
 * dash instead.
 */
import { RowGroup } from '@/components/ui/screen/RowGroup';
import type { Flag, PersonRecord } from '@/core/records';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import { getUserTypeString } from '@/core/utils/UserUtils';
import { t } from '@/i18n';
import { UserInfoOption } from './UserInfoOption';

/**
 * A missing flag reads as no, just like a false one.
 */
const yesOrNo = (flag?: Flag) => t(flag ? 'MSG_si' : 'MSG_no');

/**
 * The viewer is the person looking at the card, not its subject. With null the manager's group
 * stays hidden, and the user type is still worked out with that null.
 */
export function PersonDetails({ person, viewer }: { person: PersonRecord; viewer: PersonRecord | null }) {
  const { email, extensionTelefonica, ocupacion, entorno } = person;
  return (
    <>
      <RowGroup>
        <UserInfoOption iconName="envelope" title={t('MSG_email')} value={getTextWithoutHTML(email)} />
        <UserInfoOption iconName="phone" title={t('MSG_extension_telefonica')} value={extensionTelefonica || '-'} />
        <UserInfoOption iconName="building" title={t('MSG_centro_trabajo')} value={ocupacion?.centroTrabajo} />
        <UserInfoOption iconName="sitemap" title={t('MSG_organizacion')} value={entorno?.nombre} />
        <UserInfoOption iconName="user" title={t('MSG_tipo_de_usuario')} value={getUserTypeString(person, viewer)} />
        <UserInfoOption iconName="users" title={t('MSG_departamento')} value={ocupacion?.departamento} />
        <UserInfoOption iconName="id-card-clip" title={t('MSG_cargo')} value={ocupacion?.cargo} />
      </RowGroup>
      {!!viewer?.gestor && (
        <RowGroup>
          <UserInfoOption
            iconName="circle-info"
            title={t('MSG_permite_subir_su_nomina_a_quelva')}
            value={yesOrNo(person.subirNomina)}
          />
          <UserInfoOption iconName="circle-info" title={t('MSG_usuario_bloqueado')} value={yesOrNo(person.bloqueada)} />
        </RowGroup>
      )}
    </>
  );
}
