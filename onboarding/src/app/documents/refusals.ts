import { ButtonsType, PopupMessageImage, type PopupRecord } from '../core/models';

const refusal = (name: string): PopupRecord => ({
  title: `Refusal.${name}.TITLE`,
  message: `Refusal.${name}.MESSAGE`,
  button: [ButtonsType.OK],
  image: PopupMessageImage.oops,
});

/** Why a file is not taken, beside its type. */
export const Refusal = { noPicture: refusal('noPicture'), unreadable: refusal('unreadable') } as const;
