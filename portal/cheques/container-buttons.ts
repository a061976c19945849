import { defineButtons, runSteps, type Steps } from '../shell/form';

const actionsOf = new Map<string, Record<string, Steps>>();

/** Two forms may stand in one container: each keeps its own buttons, whichever was loaded last. */
export function defineButtonsOf(formId: string, container: string, actions: Record<string, Steps>): void {
  actionsOf.set(formId, actions);
  defineButtons({
    [container]: Object.fromEntries(
      Object.keys(actions).map((action) => [action, [(fm, button) => runSteps(actionsOf.get(fm.formId)?.[action] ?? [], button)] as Steps]),
    ),
  });
}
