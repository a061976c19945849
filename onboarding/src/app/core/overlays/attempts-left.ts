import type { Failure } from '../services/network-service';

/** How often the service will still look at a code of this applicant, where its refusal says so. */
export const attemptsLeft = ({ error }: Partial<Failure>): number | undefined =>
  (error as { attemptsLeft?: number } | null | undefined)?.attemptsLeft;

/** No code is expected any more: it was taken once, or came too late. */
export const isUsedUp = ({ error }: Partial<Failure>): boolean => !!(error as { expired?: boolean } | null | undefined)?.expired;
