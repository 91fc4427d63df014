/** The build joins the texts of a language in one file. */
export const textFolders = [''];
