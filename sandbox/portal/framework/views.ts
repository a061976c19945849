/*
 * Answers the requests by which users save, change and delete their own views of a list. Each
 * reply looks the view up through `ownViews`, changes the shared ledger in place and returns a
 * short confirmation, or a refusal before anything has changed. `settle` runs after a save, once
 * the view is in the ledger.
 */
import type { Ledger, User } from '../ledger';
import { refuse } from '../refusals';
import type { Answer, Share } from '../share';
import type { Fields } from '../transactions';

/** A view that a user has shaped from one of the bank's. */
export interface OwnView {
  id: string;
  owner: string;
  widget: string;
  name: string;
  isDefault: boolean;
  settings: Fields;
}

/**
 * The array is new but the views in it are the ledger's own objects, so changing one changes the
 * ledger.
 */
export const ownViews = ({ views }: Ledger, user: User, widget?: string): OwnView[] =>
  views.filter((view) => view.owner === user.id && view.widget === widget);

const done = (PREF_ACTION: string, { name }: OwnView) => ({ SUCCESS: 'Y', PREF_ACTION, VIEW_DISPLAY_NM: name });

/**
 * Keeps at most one default for each user and widget. If a view stops being the default, no other
 * takes its place.
 */
const settle = ({ ledger, user }: Parameters<Answer>[0], view: OwnView): void => {
  if (view.isDefault) for (const other of ownViews(ledger, user, view.widget)) other.isDefault = other === view;
};

const replies: Record<string, Answer> = {
  PREF_SAVE_NEW_ACTION(call) {
    const { ledger, user, params, data } = call;
    const name = String(data.VIEW_NAME ?? '').trim();
    // Case doesn't count, so "Cash" and "cash" clash, but only among one user's views of the same
    // widget.
    const isTaken = ownViews(ledger, user, params.WIDGET_ID).some((view) => view.name.toLowerCase() === name.toLowerCase());
    if (!name || isTaken) return refuse('VIEW_NAME');
    const view = {
      id: `${params.PARENT_VIEW_ID}_${Date.now()}`,
      owner: user.id,
      widget: params.WIDGET_ID,
      name,
      isDefault: data.IS_DEFAULT_VIEW === 'Y',
      settings: data,
    };
    ledger.views.push(view);
    settle(call, view);
    return done('PREF_SAVE_NEW_ACTION', view);
  },
  PREF_SAVE_ACTION(call) {
    const { ledger, user, params, data } = call;
    const view = ownViews(ledger, user, params.WIDGET_ID).find(({ id }) => id === params.VIEW_ID);
    if (!view) return refuse('NOT_ENTITLED');
    // Replaces the settings as a whole and keeps the id, owner and name.
    Object.assign(view, { settings: data, isDefault: data.IS_DEFAULT_VIEW === 'Y' });
    settle(call, view);
    return done('PREF_SAVE_ACTION', view);
  },
  PREF_DELETE_ACTION({ ledger, user, params }) {
    // The search covers only the user's own views, so someone else's id is refused just like an
    // unknown one.
    const view = ownViews(ledger, user, params.WIDGET_ID).find(({ id }) => id === params.VIEW_ID);
    if (!view) return refuse('NOT_ENTITLED');
    ledger.views.splice(ledger.views.indexOf(view), 1);
    return done('PREF_DELETE_ACTION', view);
  },
};

/**
 * Requests are matched by action and a second code, so "PREF_SAVE_ACTION" is listed as
 * "PREF_SAVE_ACTION VSBLTY".
 */
const savedViews: Share[] = [
  { replies: Object.fromEntries(Object.entries(replies).map(([action, answer]) => [`${action} VSBLTY`, answer])) },
];
export default savedViews;
