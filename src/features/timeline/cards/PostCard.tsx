/*
 * Puts together the whole card of an activity or a comment and holds the handlers its parts call.
 * It reads the post, the thread's rights and the like from the store, and passes one chosen
 * version to the user line, the text and the footer so that they agree. Likes are dispatched
 * directly, while deleting and unlocking go through submit, whose hook also gives the busy flag
 * that draws the loading layer.
 */
import { StyleSheet, View } from 'react-native';
import { shallowEqual } from 'react-redux';
import { Loading } from '@/components/ui/Loading';
import { confirmDeletion } from '@/components/ui/overlays/confirm';
import { showAlert } from '@/components/ui/overlays/showAlert';
import { useSubmit } from '@/components/ui/screen/useSubmit';
import { AppColors, AppStyles } from '@/components/ui/theme';
import { useAppSelector } from '@/core/store/hooks';
import { gustaAlUsuario, hasAcuseDeRecibo, isEncrypted } from '@/features/activities/ActivityUtils';
import { setLikeMe, setRead } from '@/features/activities/actions/marks';
import { getActividad } from '@/features/activities/actions/reads';
import { deleteActivityComment } from '@/features/activities/actions/writes';
import { findActivity, findPost } from '@/features/activities/activitiesSlice';
import type { PostId } from '@/features/activities/records';
import { VisitButtonActions } from '@/features/contacts/visits/VisitButtonActions';
import { showVisitOptions } from '@/features/contacts/visits/VisitsUtils';
import { hasOnlyForm } from '@/features/nets/GroupUtils';
import { askNetPassword } from '@/features/nets/gate/askPassword';
import { t } from '@/i18n';
import { toldIfFails } from '@/service/callServer';
import { openFormOptions } from '../list/formOptions';
import { ActivityContent, FormBlock, SeeButton, useVersion } from './ActivityContent';
import { Footer, threadRights } from './Footer';
import { Header } from './Header';
import { useListTools } from './ListTools';
import { UserInfo } from './UserInfo';

type Props = PostId & {
  /** A comment's place in its thread, from 1. */
  position?: number;
  /** The thread can be answered and closed from its last comment too. */
  last?: boolean;
};

/** The card of an activity, or of one of its comments. */
export function PostCard({ idActividad, idComentario, position, last }: Props) {
  // An activity's id leaves the idComentario key out altogether instead of carrying it as
  // undefined.
  const id = idComentario ? { idActividad, idComentario } : { idActividad };
  const tools = useListTools();
  const post = useAppSelector((state) => findPost(state, id));
  // A comment's card follows only these few values of its activity, so that a change to one redraws no other.
  const activity = useAppSelector((state) => (idComentario ? undefined : findActivity(state, idActividad)));
  // threadRights builds a new object at each call, so without shallowEqual the card would redraw
  // after every change in the store.
  const thread = useAppSelector((state) => threadRights(findActivity(state, idActividad)), shallowEqual);
  const likeMe = useAppSelector(({ user }) => gustaAlUsuario(post, user.user));
  const versions = useVersion(id, post);
  const { busy, submit } = useSubmit();
  // This return must stay below all the hooks, since React needs them to run in the same order at
  // each render, also when the post is gone.
  if (!post) return null;

  // Sends the opposite of the state on show. The heart and the double tap share this handler, so a
  // double tap on a liked post takes the like back.
  const handleLike = () => void tools.dispatch(setLikeMe({ ...id, like: !likeMe }));

  function handleRead() {
    // An encrypted activity can't be marked as read, so the press ends in an explanation and
    // nothing is sent.
    if (isEncrypted(activity)) {
      return showAlert(t('MSG_atencion'), t('MSG_no_se_puede_dar_por_leida_una_actividad_mientras_esta_cifrada'));
    }
    // The optional access is needed because the check above doesn't narrow the type inside a
    // function declaration.
    const read = setRead({ ...id, markAsReaded: !post?.isReaded });
    // A post with an acknowledgement of receipt is marked through submit; any other is dispatched
    // without touching the busy state.
    return hasAcuseDeRecibo(post) ? submit(read) : tools.dispatch(read);
  }

  async function handleDelete() {
    const [title, warning] = idComentario
      ? [t('MSG_eliminar_comentario'), t('MSG_eliminar_comentario_DESC')]
      : [t('MSG_eliminar_actividad'), t('MSG_eliminar_actividad_DESC')];
    // Nothing is sent unless the user confirms.
    if (await confirmDeletion(title, warning)) await submit(deleteActivityComment(id));
  }

  async function unlock() {
    const infoText = t(
      'MSG_esta_actividad_esta_protegida_con_contrasena_debe_introducirla_para_descrifrar_la_informacion',
    );
    const idRed = activity?.red?.idRed;
    // The order matters: the password is asked for first, and the activity is read again only
    // after a truthy answer. A comment's card has no activity and so no idRed, which ends the
    // function here.
    if (idRed && (await askNetPassword({ idRed, idActividad, infoText })))
      await submit(toldIfFails(getActividad({ idActividad })));
  }

  // Having an activity is what sets the two kinds of card apart: with it come the header and the
  // visit buttons, without it the indent and the top line of a comment. When the group has only
  // forms, the form block replaces the text, but the user line and the footer stay.
  return (
    <View
      testID={idComentario ? `comment-${idComentario}` : `activity-${idActividad}`}
      style={!activity && styles.comment}
    >
      {activity && <Header activity={activity} />}
      <UserInfo
        id={id}
        post={post}
        version={versions.version}
        activity={activity}
        numComment={position}
        userHasIdentity={thread.hasIdentity}
        handleRead={handleRead}
      />
      {activity?.formulario && hasOnlyForm(activity.grupo) ? (
        <FormBlock form={activity.formulario} onPress={() => openFormOptions(tools, activity)} />
      ) : (
        <ActivityContent id={id} post={post} versions={versions} handleLike={handleLike} />
      )}
      {isEncrypted(activity) && <SeeButton title={t('MSG_ver_actividad')} onPress={unlock} />}
      {activity && showVisitOptions(activity) && <VisitButtonActions activity={activity} />}
      <Footer
        id={id}
        post={post}
        version={versions.version}
        activity={activity}
        thread={thread}
        endsThread={!!activity || !!last}
        likeMe={likeMe}
        handleLike={handleLike}
        handleDelete={handleDelete}
      />
      {busy && <Loading styleWrapper={AppStyles.loadingWrapper} />}
    </View>
  );
}

const styles = StyleSheet.create({ comment: { paddingLeft: 15, borderTopWidth: 1, borderTopColor: AppColors.gray } });
