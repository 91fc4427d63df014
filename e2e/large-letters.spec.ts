/*
 * Visits the program's pages on a small phone with letters of twice the size, and reports what no
 * longer fits. Tables of stops say where to go, what to press and which words prove that the data
 * has come; one function walks a stop and another measures the page inside the browser. A separate
 * test compares the tables with the route files, so a new page cannot be left out unnoticed. Stops
 * for signed-in citizens are grouped into one test per theme, and those for visitors run without a
 * session. The last test looks at the menu on a wide screen.
 */
import { readdirSync, readFileSync } from 'node:fs';
import type { Locator, Page } from '@playwright/test';
import { findChromium } from '../tools/chromium.mjs';
import { demoPassword, expect, test } from './support/test';

/** As the browser's own text setting at 200 % does. */
test.use({
  locale: 'fr-CA',
  viewport: { width: 375, height: 667 },
  launchOptions: { executablePath: findChromium(), args: ['--blink-settings=defaultFontSize=32'] },
});

/**
 * One view to measure. The buttons in press are pressed in their order after the page at from has
 * opened, and the words in shows have to appear afterwards.
 */
interface Stop {
  /**
   * Written exactly as in the route files, because it is compared with them. It also serves as the
   * pattern for the final address.
   */
  route: string;
  /** Where it begins, if not at the route itself. */
  from?: string;
  /** What is pressed there, by its name. */
  press?: string[];
  /** Words that show once the data is there. */
  shows: string;
  /**
   * LORIMONT if left out. A town that differs from the stop before costs a new sign-in, so stops
   * of one town belong together.
   */
  town?: string;
}

const poolPlans = 'subscriptions/category/select/:category';

/** Every page of the program, and those of its steps and dialogs that a page alone does not show. */
const signedIn: Record<string, Stop[]> = {
  'home, profile and notices': [
    { route: '', shows: 'Découvrir ma ville' },
    { route: '', press: ['Ouvrir le menu'], shows: 'Services municipaux' },
    { route: '', press: ['Logo ville'], shows: 'Université de Tessaloup, QC' },
    { route: 'profile', shows: 'Adresse principale' },
    { route: 'profile/payment-management', shows: 'Carte du quotidien' },
    { route: 'payments', shows: 'Transaction échouée' },
    { route: 'payments', press: ['Stationnement'], shows: 'Reçu de stationnement' },
    { route: 'news', shows: 'Une passerelle' },
    { route: 'news/:id', from: '/news', press: ['Une passerelle'], shows: 'Le conseil a approuvé' },
    { route: 'alerts-notifications', shows: 'Séance du conseil mardi' },
    {
      route: 'alerts-notifications/:id',
      from: '/alerts-notifications',
      press: ['Avis d’ébullition'],
      shows: 'Une conduite s’est rompue',
    },
    { route: 'profile/settings', shows: 'Canaux de notification' },
    { route: 'profile/settings', from: '/profile/settings?tab=notifications', shows: 'Déneigement' },
    { route: 'profile/settings', press: ['Rappels'], shows: 'Rappelez-moi avant que ma carte expire' },
    { route: 'preferences', shows: 'Tessaloup' },
    { route: 'error', shows: 'Recharger' },
  ],
  purchases: [
    { route: 'subscriptions', shows: 'Expire bientôt' },
    { route: 'subscriptions/category', shows: 'Bibliothèque' },
    { route: poolPlans, from: '/subscriptions/category/select/POOL', shows: '120,00' },
    {
      route: poolPlans,
      from: '/subscriptions/category/select/POOL',
      press: ['Individuel'],
      shows: '60,00',
    },
    { route: 'subscriptions/cart', from: '/subscriptions', press: ['Renouveler'], shows: 'Payer maintenant' },
    { route: 'donations', shows: 'Les Amis de la rivière' },
    { route: 'donations/category', shows: 'Des livres pour tous' },
    {
      route: 'donations/amount/:organisationId',
      from: '/donations/category',
      press: ['Ajouter Des livres pour tous'],
      shows: 'Montant personnalisé',
    },
    {
      route: 'donations/cart',
      from: '/donations/category',
      press: ['Ajouter Des livres pour tous', '50$', 'Ajouter', 'Aller au panier'],
      shows: 'Payer maintenant',
    },
    { route: 'tickets', shows: 'Musée de la Drave' },
    { route: 'tickets', press: ['Croisières des Brumes'], shows: 'Quantité' },
    { route: 'tickets/category', shows: 'Galerie du Collège' },
    {
      route: 'tickets/amount/:categoryId',
      from: '/tickets/category',
      press: ['Ajouter Croisières des Brumes'],
      shows: 'Croisière sur la rivière',
    },
    {
      route: 'tickets/cart',
      from: '/tickets/category',
      press: ['Ajouter Croisières des Brumes', 'Un de plus', 'Suivant'],
      shows: 'Payer maintenant',
    },
  ],
  'family, parking and the city': [
    { route: 'family', shows: 'Marc Tremblay' },
    { route: 'card', shows: 'LOR-204518' },
    { route: 'vehicles', shows: 'Toyota RAV4' },
    { route: 'parking', shows: '12,50 $' },
    {
      route: 'parking',
      press: ['Zone de stationnement', 'Centre-ville', 'Réserver', 'Durée du stationnement', '2 heures'],
      shows: '6,52 $',
    },
    {
      route: 'parking',
      press: [
        'Zone de stationnement',
        'Hauteurs-du-Moulin',
        'Réserver',
        'Je comprends',
        'Réserver mon stationnement',
        'Réserver',
      ],
      shows: 'Expire à 21:00',
    },
    { route: 'parking-permit', shows: 'sur votre ordinateur' },
    { route: 'businesses', shows: 'Boulangerie Le Moulin à Pain' },
    {
      route: 'business/:id',
      from: '/businesses',
      press: ['Boulangerie Le Moulin à Pain'],
      shows: 'Boulangerie Le Moulin à Pain',
    },
    { route: 'services', shows: 'Centre aquatique' },
    { route: 'resources', shows: 'Catalogue de la bibliothèque' },
    { route: 'events', shows: 'Fête des lumières' },
    { route: 'events', press: ['Filtrer par type'], shows: 'Appliquer les filtres' },
    { route: 'collections', shows: 'Encombrants' },
    { route: 'requests-v2', shows: 'Créer une nouvelle requête' },
    {
      route: 'requests-v2',
      press: ['Créer une nouvelle requête', 'Éclairage public', 'Suivant'],
      shows: 'Lampadaire éteint',
    },
  ],
  'other towns and small pages': [
    { route: 'calendar', shows: 'Calendrier' },
    { route: 'consultations', shows: 'Consultations' },
    { route: 'store-wallet', shows: 'Camille Gagnon' },
    { route: 'kit', shows: 'UI kit' },
    { route: 'checkout', shows: 'Payments' },
    { route: 'family-dialogs', shows: 'In one step' },
    { route: 'plugin/:id', from: '/plugin/missing', shows: "Can't find" },
    { route: '**', from: '/nowhere', shows: 'Page inexistante' },
    { route: 'profile/linked-accounts', shows: 'Associer', town: 'QORA' },
    { route: 'requests', shows: 'Nid-de-poule', town: 'KESTRIN' },
    { route: 'pgpermit', shows: 'Conditions d’utilisation', town: 'ORLAC' },
    { route: 'ostravel/calendar', shows: 'Calendrier', town: 'OSTRAVEL' },
  ],
};

/**
 * Has the shape of a JSON Web Token with its first and last parts left empty. The expiry of 4e9
 * seconds after 1970 falls in the year 2096, so the token does not count as expired.
 */
const token = `.${btoa(JSON.stringify({ exp: 4e9 }))}.`;
const visitors: Stop[] = [
  { route: 'login', shows: 'Créer un nouveau compte' },
  { route: 'reset-password', shows: 'Soumettre' },
  {
    route: 'change-password',
    from: `/change-password?lang=fr&token=${token}`,
    shows: 'Nouveau mot de passe',
  },
  { route: 'change-password-confirm-account', shows: 'Changer le mot de passe' },
  { route: 'import-user-create-password', shows: 'Au moins 8 caractères' },
  { route: 'registration', shows: 'Choisissez une ville' },
  { route: 'confirm-account', shows: 'M’envoyer un nouveau lien' },
  { route: 'tos', shows: 'Acceptation des conditions' },
];

/** These lead elsewhere before there is anything to see. */
const passages = [
  'accesse11requetes',
  'confirm-email',
  'home',
  'logout',
  'redirect',
  'redirect/:path',
  'sso',
  'tovanta',
];

/**
 * Lets a stop name what it presses without saying what kind of control it is. The locators for
 * five roles are joined with one for the label of a checkbox, and the first match in the order of
 * the page wins. Names match in part, so "Une passerelle" finds a longer headline.
 */
const control = (page: Page, name: string): Locator =>
  (['button', 'link', 'tab', 'combobox', 'option'] as const)
    .map((role) => page.getByRole(role, { name }))
    .reduce((found, next) => found.or(next), page.locator('label:has([type=checkbox])', { hasText: name }))
    .first();

/** What is wider than its place, cut off or split on the page as it stands. */
const findFaults = (page: Page): Promise<string[]> =>
  page.evaluate(() => {
    // Everything in this function runs in the browser and can use nothing from the rest of the
    // module. The set keeps a fault found through several ancestors from being listed twice, and
    // it is turned into a plain list to travel back to the test.
    const faults = new Set<string>();
    const report = (fault: string, { tagName, className, textContent }: Element) =>
      faults.add(`${fault}: ${tagName} ${String(className)} "${textContent.trim().slice(0, 40)}"`);
    // What slides or is moved by hand shows a part of itself at a time; some words are only listened to.
    const apart =
      '.skip-link, .visually-hidden, .cdk-visually-hidden, .leaflet-container, app-carousel, app-drag-carousel';
    const shown = [...document.querySelectorAll('body *')].filter(
      (element) => element.checkVisibility({ visibilityProperty: true }) && !element.closest(apart),
    );

    for (const element of shown) {
      const style = getComputedStyle(element);
      // Concerns places that could be scrolled sideways. The spare pixel here and below allows for
      // rounding, since scrollWidth is a whole number while boxes may have fractions.
      if (/auto|scroll/.test(style.overflowX) && element.scrollWidth > element.clientWidth + 1)
        report('wider than its place', element);
      if (!element.matches('a, button, input, select, textarea, [role=tab], [role=option]')) continue;
      const box = element.getBoundingClientRect();
      // A control this narrow is not meant to be seen, such as an input that stands hidden behind
      // its drawn replacement.
      if (box.width <= 1) continue;
      if (box.left < -1 || box.right > innerWidth + 1) report('outside the page', element);
      // Climbs from the control through what surrounds it and compares the edges, because any
      // ancestor that hides its overflow can cut it.
      for (let around = element.parentElement; around; around = around.parentElement) {
        const place = around.getBoundingClientRect();
        const { display, overflowX, overflowY } = getComputedStyle(around);
        // Overflow has no effect on inline elements, and display: contents leaves no box to
        // compare with.
        if (display === 'inline' || display === 'contents') continue;
        if (/hidden|clip/.test(overflowX) && (box.left < place.left - 1 || box.right > place.right + 1))
          report('cut at its side', element);
        // Of a long name two lines are enough to press.
        const height = Math.min(box.bottom, place.bottom) - Math.max(box.top, place.top);
        // Of a button 60 pixels high, 23 have to remain visible: the smaller of 60 and 24, less
        // one. With 40 in sight it passes, with 20 it is reported.
        if (/hidden|clip/.test(overflowY) && height < Math.min(box.height, 24) - 1)
          report('cut below', element);
        // What lies beyond a place that scrolls up and down can be brought into view, so its
        // ancestors no longer matter. A fixed element is placed by the window and usually not cut
        // by those around it.
        if (/auto|scroll/.test(overflowY) || getComputedStyle(around).position === 'fixed') break;
      }
    }

    const range = document.createRange();
    for (const element of shown)
      for (const text of element.childNodes)
        if (text instanceof Text)
          for (const { index, 0: word } of text.data.matchAll(
            /(?<![\p{L}@.])\p{L}{2,14}(?![\p{L}@]|\.\p{L})/gu,
          )) {
            range.setStart(text, index);
            range.setEnd(text, index + word.length);
            // A range has one rectangle per line it touches. Two different tops therefore mean
            // that the word begins on one line and ends on another.
            if (new Set([...range.getClientRects()].map(({ top }) => Math.round(top))).size > 1)
              report(`"${word}" is split`, element);
          }

    // A notice that stands alone may not hide any of its text, while with several in the banner
    // that is not asked. In both cases a quarter of the window is the limit, about 167 pixels of
    // 667.
    const notice = document.querySelector('app-notification-banner:not(.is-list)');
    const isCut = notice?.childElementCount === 1 && notice.scrollHeight > notice.clientHeight;
    if (notice && (isCut || notice.clientHeight > innerHeight / 4 + 1)) report('too high', notice);
    return [...faults];
  });

/**
 * The checks for words and faults are soft: they mark the test as failed but let the remaining
 * stops run, so one run lists the faults of a whole group. A wrong address ends the test, as the
 * page measured would be another one.
 */
const visit = async (page: Page, { route, from = `/${route}`, press = [], shows }: Stop): Promise<void> => {
  await test.step([from, ...press].join(' > '), async () => {
    await page.goto(from);
    for (const name of press) await control(page, name).click();
    await expect
      .configure({ soft: true })(page.getByText(shows).filter({ visible: true }).first())
      .toBeVisible();
    // Turns the route into a pattern for the path: "news/:id" becomes ^/news/[^/]+$ and "**"
    // accepts anything. The query is not part of the path, so a stop may begin at an address with
    // a tab in it.
    const address = new RegExp(`^/${route.replace('**', '.*').replace(/:\w+/g, '[^/]+')}$`);
    expect(new URL(page.url()).pathname).toMatch(address);
    // Asks again for up to three seconds, so that pictures, fonts and movements can settle before
    // a fault counts.
    await expect
      .configure({ soft: true })
      .poll(() => findFaults(page), { timeout: 3000 })
      .toEqual([]);
  });
};

test('no page of the route table is forgotten', () => {
  const files = readdirSync('src', { recursive: true, encoding: 'utf8' }).filter((file) =>
    /\.routes\.ts$/.test(file),
  );
  // Reads the routes from the source text: whatever stands in single quotes after "path: " or
  // "Page(". A route written in another way would not be seen here.
  const routes = files.flatMap((file) =>
    [...readFileSync(`src/${file}`, 'utf8').matchAll(/(?:\bpath: |Page\()'([^']*)'/g)].map(
      ([, path]) => path,
    ),
  );
  const visited = [...Object.values(signedIn).flat(), ...visitors].map(({ route }) => route);
  // Compares both ways: a route without a stop fails, and so does a stop whose route is gone.
  // Repeated routes count once. The address select-city is added by hand because the sign-in test
  // below visits it outside the tables.
  expect([...new Set([...visited, ...passages, 'select-city'])].sort()).toEqual([...new Set(routes)].sort());
});

for (const [part, stops] of Object.entries(signedIn))
  test(`letters of twice the size fit on a phone: ${part}`, async ({ page, signIn }) => {
    test.setTimeout(120_000);
    // Starts empty so that the first stop signs in. After that a sign-in happens when the town
    // changes: the group of other towns begins in LORIMONT and signs in four more times.
    let town = '';
    for (const stop of stops) {
      if (town !== (stop.town ?? 'LORIMONT')) {
        town = stop.town ?? 'LORIMONT';
        await signIn('/store-wallet', { town });
      }
      await visit(page, stop);
    }
  });

test('letters of twice the size fit on a phone: before the sign-in', async ({ page }) => {
  test.setTimeout(120_000);
  for (const stop of visitors) await visit(page, stop);
  // The choice of a town comes after a login without one, so the form is filled in by hand here
  // and no stop could describe it.
  await page.goto('/login');
  await page.getByLabel('Courriel').fill('camille.gagnon@example.com');
  await page.getByLabel('Mot de passe', { exact: true }).fill(demoPassword);
  await page.keyboard.press('Enter');
  await expect(page).toHaveURL('/select-city');
  await expect(page.getByRole('heading').first()).toBeVisible();
  await expect.poll(() => findFaults(page)).toEqual([]);
});

test('the menu beside a page shows its longest words whole, in letters of twice the size', async ({
  page,
  signIn,
}) => {
  await page.setViewportSize({ width: 1280, height: 800 });
  await signIn('/payments');
  const menu = page.getByRole('menubar');
  await expect(menu).toContainText('Permis de stationnement');
  // Measured once without polling, because the menu's text was awaited just before.
  expect(await findFaults(page)).toEqual([]);
  // Zero means that no entry is wider than the menu, so nothing in it has to be scrolled sideways
  // to be read.
  expect(await menu.evaluate(({ scrollWidth, clientWidth }) => scrollWidth - clientWidth)).toBe(0);
});
