/** The address of a page of the bank's own; nothing for any other page, which could pass for the bank inside the login. */
export function ownPage(address: string): string | undefined {
  const page = /^(\/|https?:)/.test(address) && URL.canParse(address, location.href) ? new URL(address, location.href) : undefined;
  return page?.origin === location.origin ? page.href : undefined;
}
