/* Runs while the program itself is still on its way, and asks for what its first page will want beside it. */
(() => {
  const { startPage } = document.currentScript.dataset;
  const ask = (link) => document.head.append(Object.assign(document.createElement('link'), link));

  const language = localStorage.getItem('nuvik-language') ?? navigator.language.slice(0, 2).toLowerCase();
  const texts = `./assets/i18n/${language === 'fr' ? 'fr' : 'en'}.json`;
  ask({ rel: 'preload', as: 'fetch', crossOrigin: 'anonymous', href: texts });

  if (startPage && localStorage.getItem('nuvik-auth')) ask({ rel: 'modulepreload', href: startPage });
})();
