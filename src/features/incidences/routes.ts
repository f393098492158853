/*
 * Declares what the screens for tickets and scopes take as parameters, and provides the action
 * that reads a ticket before opening it.
 */
import { showAlert } from '@/components/ui/overlays/showAlert';
import { push } from '@/core/navigation/navigation';
import type { Id } from '@/core/utils/sameId';
import { t } from '@/i18n';
import { type ServerAction, toldIfFails } from '@/service/callServer';
import { getIncidenceById, NO_ACCESS } from './actions/tickets';
import type { IncidenceRecord, IncidenceScopeRecord } from './records';

/**
 * Merges into the shared interface, so navigation knows these names and their types. A parameter
 * type that includes undefined marks a screen that can be opened with none.
 */
declare module '@/core/navigation/params' {
  interface DeclaredParams {
    /** `fromList`: the record may be old, so the screen reads it again. */
    incidence: { ticket: IncidenceRecord; canAutoAssignIncidence?: boolean; fromList?: boolean };
    newIncidence: { text?: string; supervisorMode?: boolean } | undefined;
    incidencesManageScopes: { handleRefreshIncidences?: () => void } | undefined;
    newScopeIncidences: { scope?: IncidenceScopeRecord } | undefined;
    incidencesManageScopeSections: { scope: IncidenceScopeRecord };
    incidencesManageScopeUsers: { scope: IncidenceScopeRecord };
  }
}

/** Reads a ticket and opens it, or says why it can't. */
export const openIncidence =
  (idTicket: Id): ServerAction =>
  async (dispatch) => {
    const outcome = await dispatch(toldIfFails(getIncidenceById({ idTicket })));
    // The record goes along without `fromList`, so a full one isn't read a second time by the
    // screen.
    if (outcome.ok) push('incidence', { ticket: outcome.data });
    else if (outcome.failure.text === NO_ACCESS) void showAlert(t('MSG_atencion'), NO_ACCESS);
    // Returned on success and on failure alike, so the caller can still act on the outcome.
    return outcome;
  };
