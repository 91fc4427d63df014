/*
 * Writes a shop as a few lines of text and hands them to the share sheet or the clipboard. The
 * address line and the map link both rest on the formatted address, so an empty one drops both.
 */
import { privateSettings } from '@environments';
import type { Business } from '@models';
import { type DayHours, formatTimeAmPm } from './opening-hours';

/** On one line; what is missing leaves no gap. */
export const formatBusinessAddress = (address: Business['address']): string => {
  if (!address) return '';
  const { unit, number, street, city, province, postCode } = address;
  // Empty strings go as well as undefined, so an inner join that found nothing leaves no separator
  // in the outer one.
  const join = (parts: (string | undefined)[], separator: string) => parts.filter(Boolean).join(separator);
  // Unit 5, number 12, Main St, Ottawa, ON, K1A give "5-12 Main St, Ottawa, ON K1A"; without the
  // unit it starts "12 Main St".
  return join([join([join([unit, number], '-'), street], ' '), city, join([province, postCode], ' ')], ', ');
};

export const googleMapsSearchUrl = (text: string): string =>
  privateSettings.mapSearchUrl + encodeURIComponent(text);

/** In English, whatever the language of the program; without an address there is no map either. */
export const shareText = ({ name, address }: Business, today?: DayHours): string => {
  const place = formatBusinessAddress(address);
  const hours = today?.from ? `${formatTimeAmPm(today.from)} - ${formatTimeAmPm(today.to)}` : 'Closed today';
  // Without a place both names stay undefined and are filtered out below.
  const [where, map] = place ? [`Address: ${place}`, `Map Link: ${googleMapsSearchUrl(place)}`] : [];
  return [name, where, `Hours: ${hours}`, map].filter(Boolean).join('\n');
};

const copyToClipboard = async (text: string): Promise<void> => {
  // A failed copy is logged and not passed on, so sharing does not reject because of it.
  try {
    await navigator.clipboard.writeText(text);
  } catch (error) {
    console.error('Could not copy text: ', error);
  }
};

/** Hands the shop to the device's share sheet, else to the clipboard. */
export const shareBusiness = async (business: Business, today?: DayHours): Promise<void> => {
  const text = shareText(business, today);
  try {
    // Loaded only when something is shared; a failed import ends in the catch below and so still
    // leads to the clipboard.
    const { Share } = await import('@capacitor/share');
    const { value: canShare } = await Share.canShare();
    if (canShare) {
      const place = formatBusinessAddress(business.address);
      const url = place ? googleMapsSearchUrl(place) : undefined;
      await Share.share({ title: business.name, text, url });
      return;
    }
  } catch (error) {
    console.error('Error sharing:', error);
  }
  await copyToClipboard(text);
};
