/** Where all tabs keep the sign-in record. */
export const signInKey = 'nuvik-auth';
