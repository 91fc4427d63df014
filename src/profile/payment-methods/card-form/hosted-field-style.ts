/** The look of the kit's text fields, for frames that this program's style sheets do not reach. */
const baseStyle =
  'box-sizing: border-box; width: 100%; height: 100%; padding: 8px 16px; border-radius: 15px; ' +
  "color: #363e41; font: 500 0.9375rem Montserrat, system-ui, 'Segoe UI', sans-serif; outline-offset: -2px;";

/** iPhones zoom into smaller letters. */
const touchStyle = 'font-size: max(16px, 0.9375rem);';

const borders = { true: '#66c40b', false: '#f03a47', undefined: '#8a94a6' };

export const hostedFieldStyle = (isValid: boolean | undefined, isBusy: boolean): string =>
  `${baseStyle} ${matchMedia('(pointer: coarse)').matches ? touchStyle : ''} ` +
  `border: 1px solid ${borders[`${isValid}`]}; background-color: ${isBusy ? 'rgba(239, 239, 239, 0.3)' : 'white'};`;
