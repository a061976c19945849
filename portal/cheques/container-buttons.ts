import { defineButtons, runSteps, type Steps } from '../shell/form';

const actionsOf = new Map<string, Record<string, Steps>>();

/** Defines buttons for a form that shares its container with another. Each form keeps its own, whichever was loaded last. */
export function defineButtonsOf(formId: string, container: string, actions: Record<string, Steps>): void {
  actionsOf.set(formId, actions);
  defineButtons({
    [container]: Object.fromEntries(
      Object.keys(actions).map((action) => [action, [(fm, button) => runSteps(actionsOf.get(fm.formId)?.[action] ?? [], button)] as Steps]),
    ),
  });
}
