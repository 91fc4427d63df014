/** To the cent, as the number is stored: 1.005 lies a little lower and gives 1.00. */
export const toCents = (amount: number): number => Number(amount.toFixed(2));
