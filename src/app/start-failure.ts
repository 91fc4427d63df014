/** Says in both languages that the program could not start: nothing of it can be relied on here. */
export const showStartFailure = (document: Document): void => {
  const section = (lang: string, text: string, reload: string) => {
    const part = document.createElement('section');
    part.lang = lang;
    const message = document.createElement('p');
    message.textContent = text;
    const link = document.createElement('a');
    link.href = document.location.href;
    link.textContent = reload;
    link.className = 'nuvik-button';
    part.append(message, link);
    return part;
  };
  const page = document.createElement('main');
  page.className = 'start-failure';
  page.setAttribute('role', 'alert');
  page.append(
    section('fr', "nuvik+ n'a pas pu démarrer. Vérifiez votre connexion, puis réessayez.", 'Recharger'),
    section('en', 'nuvik+ could not start. Check your connection, then try again.', 'Reload'),
  );
  document.body.replaceChildren(page);
};
