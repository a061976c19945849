/** A plain page of the bank, as its servers send them. */
export const page = (language: string, title: string, content: string): string => `<!doctype html>
<html lang="${language.slice(0, 2)}" dir="${language === 'ar_SA' ? 'rtl' : 'ltr'}"><meta charset="utf-8">
  <meta name="viewport" content="width=device-width"><title>${title}</title>
  <body style="margin:24px;font:16px/1.6 system-ui,sans-serif"><h1 style="font-size:22px">${title}</h1>${content}</body></html>`;
