// Requests to the bank's library of beneficiaries, for forms that register a payee or pay one who isn't registered.
import { preferences } from '../../../../framework/core/preferences';
import { ask, orVerdict } from '../../../shell/ask';
import { beneficiaries } from '../codes';
import type { Params, Row } from '../../../../framework/binding';
import type { ControllerReply } from '../../../../framework/core/request';

/** `mode` says what the request is for. */
export const askLibrary = <Reply extends object = ControllerReply>(mode: string, more: Params = {}): Promise<Reply> =>
  orVerdict(
    ask<Reply>(beneficiaries, 'VIEW_INIT_ACTION', { INPUT_MODE: mode, INPUT_LANGUAGE_ID: preferences.getPrimaryLang(), ...more }),
    'HOST_RESP',
  );

/** What the bank answers to a check. It may stand in a list. */
export const verdictIn = ({ HOST_RESP }: ControllerReply): string => String([HOST_RESP].flat()[0] ?? '');

interface AccountReply extends ControllerReply {
  /** What the bank knows of an account of its own. */
  Flag?: Row;
}
export const askAccount = (account: string, country: string): Promise<AccountReply> =>
  askLibrary('VALIDATE_ACCNO_THIRD', { BENE_CNTY: country, INPUT_REFERENCE_NO: account });
export const isAccountRight = async (account: string, country: string): Promise<boolean> =>
  verdictIn(await askAccount(account, country)) === 'SUCCESS';
