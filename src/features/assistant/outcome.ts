import { AppColors } from '@/components/ui/theme';
import { getRandomInt } from '@/core/utils/numbers';
import { getTextWithoutHTML } from '@/core/utils/textWithoutHtml';
import type { DecodedLinkRecord } from '@/features/links/records';
import { t } from '@/i18n';

export interface AssistantReplyRecord {
  /** "texto", "accion", or anything else for a phrase that was not understood. */
  tipo?: string;
  data?: {
    /** It may be spoken, and fits in the conversation. */ reproducible?: unknown;
    texto?: string;
    textoPlano?: string;
  };
  enrutador?: DecodedLinkRecord;
}

/** What an answer does. `message` joins the conversation at once; the rest follows. */
type ReplyOutcome = { message?: string; speak?: string; show?: string; carryOut?: DecodedLinkRecord };

const ON_MY_WAY = t('MVL_frases_al_abrir').split('|');

export function outcomeOf({ tipo, data, enrutador }: AssistantReplyRecord): ReplyOutcome {
  if (tipo === 'texto' && data?.texto) {
    const { reproducible, texto, textoPlano } = data;
    return reproducible ? { message: texto, speak: textoPlano || getTextWithoutHTML(texto) } : { show: texto };
  }
  if (tipo !== 'accion') return { message: t('MSG_no_te_he_entendido'), speak: t('MSG_no_te_he_entendido') };
  if (enrutador?.operacion === 'abrir' || enrutador?.operacion === 'nuevo') {
    return { message: ON_MY_WAY[getRandomInt(0, ON_MY_WAY.length - 1)], carryOut: enrutador };
  }
  return { speak: t('MVL_esta_accion_todavia_no_esta_disponible_en_a_aplicacion') };
}

export const withColoredHeadings = (html: string) =>
  html
    .replaceAll('    ', ' ')
    .replace(
      /<h([23])(?=[\s>])/gi,
      (tag, level) => `${tag} style="color: ${level === '2' ? AppColors.secondary : AppColors.primary}"`,
    );
