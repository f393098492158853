/*
 * Lists the help entries: two open pages of the public site through openOutside, and the third
 * pushes the aboutApp screen inside the app.
 */
import { openOutside } from '@/components/ui/outside/openOutside';
import { GroupedPage, RowGroup } from '@/components/ui/screen/RowGroup';
import { AppConfig } from '@/core/AppConfig';
import { push } from '@/core/navigation/navigation';
import { t } from '@/i18n';
import { Option } from '../components/Option';

/**
 * The path is appended as it is, so each caller brings the leading slash.
 */
const openPublicPage = (path: string) => openOutside(AppConfig.publicSiteUrl + path);

export function Help() {
  return (
    <GroupedPage>
      <RowGroup>
        <Option name={t('MSG_preguntas_frecuentes')} icon="circle-question" action={() => openPublicPage('/faq')} />
        <Option
          name={t('MSG_aviso_legal__privacidad')}
          icon="file-lines"
          action={() => openPublicPage('/politicas/aviso-legal')}
        />
        <Option name={t('MSG_informacion_de_la_aplicacion')} icon="circle-info" action={() => push('aboutApp')} />
      </RowGroup>
    </GroupedPage>
  );
}
