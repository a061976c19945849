import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { announceAll } from './events';

/** What has left the bank for phones and mailboxes: the device panel has them all. */
export const sentMessages =
  (ledger: Ledger): Servlet =>
  (c) => {
    announceAll(ledger);
    const sent = ledger.messages.alerts
      .filter(({ on }) => on <= new Date())
      .flatMap(({ id, to, event, title, on, channels }) => {
        const user = ledger.users.find((each) => each.id === to)!;
        const message = {
          to: user.name.in('en_US'),
          text: title.in(user.language),
          on,
          eqs_w: id,
          rdt_v: event === 'TO_APPROVE' ? 'APPROVE' : 'READ',
        };
        return channels.filter((channel) => channel !== 'PORTAL').map((channel) => ({ ...message, channel }));
      });
    return c.json(sent.toSorted((one, other) => +other.on - +one.on));
  };
