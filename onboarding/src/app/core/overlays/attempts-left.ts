import type { Failure } from '../services/network-service';

/** How often the service will still look at a code of this applicant, where its refusal says so. */
export const attemptsLeft = ({ error }: Partial<Failure>): number | undefined =>
  (error as { attemptsLeft?: number } | null | undefined)?.attemptsLeft;
