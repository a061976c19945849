/*
 * Lists the alerts that are due, newest first, with one entry for each channel outside the portal;
 * an alert for the portal alone yields none.
 */
import type { Ledger } from '../ledger';
import type { Servlet } from '../portal-env';
import { titleFor } from './alerts';
import { announceAll } from './events';

/** What has left the bank for phones and mailboxes: the device panel has them all. */
export const sentMessages =
  (ledger: Ledger): Servlet =>
  (c) => {
    // Has to run before the alerts are read, so that what it announces is included.
    announceAll(ledger);
    const sent = ledger.messages.alerts
      .filter(({ on }) => on <= new Date())
      .flatMap((alert) => {
        const { id, to, event, on, channels } = alert;
        // Relies on each alert belonging to a user of the ledger.
        const user = ledger.users.find((each) => each.id === to)!;
        const message = {
          to: user.name.in('en_US'),
          text: titleFor(user, alert),
          on,
          eqs_w: id,
          rdt_v: event === 'TO_APPROVE' ? 'APPROVE' : 'READ',
        };
        return channels.filter((channel) => channel !== 'PORTAL').map((channel) => ({ ...message, channel }));
      });
    return c.json(sent.toSorted((one, other) => +other.on - +one.on));
  };
