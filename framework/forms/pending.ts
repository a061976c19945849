import { FormManager, type FormManagerConfig } from './manager';

/** A form's configuration that is kept until someone opens it. */
export type PendingForm = FormManagerConfig & { isMockFm: true };

export const pendingForm = (config: FormManagerConfig): PendingForm => Object.assign(config, { isMockFm: true as const });

/** Whatever opens forms takes pending ones too. */
export const toFormManager = (form: FormManager | PendingForm): FormManager => (form instanceof FormManager ? form : new FormManager(form));
