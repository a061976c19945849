import { html } from 'hono/html';
import { type Applications, knownLicences } from './applications';

/** For people who try the app without a phone: the codes that were "sent", and what there is to try. */
export const codesPage = ({ all }: Applications) =>
  html`<!doctype html>
    <html lang="en">
      <head>
        <meta charset="utf-8" />
        <meta name="viewport" content="width=device-width" />
        <meta http-equiv="refresh" content="3" />
        <title>Codes of the sandbox</title>
        <style>
          body {
            font: 1rem/1.5 system-ui;
            max-width: 60rem;
            margin: 2rem auto;
            padding: 0 1rem;
          }
          table {
            border-collapse: collapse;
            width: 100%;
          }
          th,
          td {
            text-align: start;
            padding: 0.5rem;
            border-bottom: 1px solid #ccc;
          }
          code {
            font-size: 1.5rem;
          }
        </style>
      </head>
      <body>
        <h1>Codes of the sandbox</h1>
        <p>
          To resume an application, choose “Resume” in the onboarding app, give a mobile or reference number from this table, and enter the
          code that appears here. A code lasts three minutes; after three wrong ones the application is closed for fifteen.
        </p>
        <table>
          <tr>
            <th>Reference</th>
            <th>Mobile</th>
            <th>Company</th>
            <th>Code</th>
            <th>Sent to</th>
          </tr>
          ${[...all].reverse().map(({ reference, records, code }) => {
            const { mobile, companyName } = records.corpcustbasicdtls;
            return html`<tr data-reference="${reference}">
              <td>${reference}</td>
              <td>${mobile}</td>
              <td>${companyName}</td>
              <td><code>${code?.value ?? ''}</code></td>
              <td>${code?.to ?? ''}</td>
            </tr>`;
          })}
        </table>
        <h2>More to try</h2>
        <ul>
          ${Object.entries(knownLicences).map(([licence, context]) => html`<li>Trade licence ${licence}: ${context}</li>`)}
          <li>Once registered for online banking, a new customer logs in to the portal with the demo users’ password and answer.</li>
          <li>A company with “blocked” in its name does not pass the name screening.</li>
          <li>A file with “refused” in its name is refused for a business reason.</li>
        </ul>
      </body>
    </html>`;
