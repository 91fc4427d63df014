/** The parts of an address, if it is one. Phones that ended at iOS 16 lack `URL.canParse`. */
export const parseAddress = (address: string, base?: string): URL | undefined => {
  try {
    return new URL(address, base);
  } catch {
    return undefined;
  }
};

/** For the address of a site as organisations write it, with or without its beginning. */
export const siteAddress = (site: string | undefined): string | undefined =>
  site && !/^https?:\/\//i.test(site) ? `https://${site}` : site;
