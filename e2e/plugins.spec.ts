/*
 * Answers the requests for the plug-in list and for two plug-in files itself, then opens plug-ins
 * by their key in the address. The sample shows a heading built by its dependency from values that
 * the program injects, so the right text proves loading, dependency and injection together. The
 * other two cases end in an alert: a script from a foreign address, and a key that is not in the
 * list.
 */
import { expect, test } from './support/test';

/** As the framework's compiler leaves it, in the module format that the program reads. */
const sample = `
define(['exports', 'ng.core', 'rxjs', 'greetings'], (exports, core, rxjs, greetings) => {
  class SampleComponent {
    constructor() {
      this.city = core.signal('');
      this.http = core.inject('HTTP_CLIENT');
      this.label = core.inject('ENVIRONMENT').label;
      core.inject('NUVIK_CONTEXT_SERVICE')
        .getOrganisationObs()
        .pipe(rxjs.filter(({ name }) => name))
        .subscribe(({ name }) => this.city.set(name));
    }
  }
  SampleComponent.ɵfac = () => new SampleComponent();
  SampleComponent.ɵcmp = core.ɵɵdefineComponent({
    type: SampleComponent,
    selectors: [['sample-plugin']],
    decls: 2,
    vars: 1,
    template: (mode, page) => {
      if (mode & 1) {
        core.ɵɵelementStart(0, 'h1');
        core.ɵɵtext(1);
        core.ɵɵelementEnd();
      }
      if (mode & 2) {
        core.ɵɵadvance();
        core.ɵɵtextInterpolate(greetings.default(page.city(), page.label, typeof page.http.get));
      }
    },
  });
  exports.default = SampleComponent;
});`;

/**
 * Receives the type of http.get rather than the client, so the heading ends in "(function)" only
 * if a usable client was injected.
 */
const greetings = `
define(['exports'], (exports) => {
  exports.default = (city, label, http) => 'Hello from ' + city + ' on ' + label + ' (' + http + ')';
});`;

test('a plug-in runs in the program, with its dependency, and foreign scripts do not', async ({
  page,
  platform,
  signIn,
}) => {
  // Collects the address of each script requested from here on; the handler keeps this array, so
  // it is emptied later, not replaced.
  const scripts: string[] = [];
  page.on('request', (request) => {
    if (request.resourceType() === 'script') scripts.push(request.url());
  });
  const javascript = (body: string) => ({ contentType: 'text/javascript', body });
  await page.route('**/user-plugins-config.json', (route) =>
    route.fulfill({
      headers: { 'Access-Control-Allow-Origin': '*' },
      json: {
        sample: { name: 'Sample', path: '/assets/plugins/sample.js', deps: ['greetings'] },
        greetings: { name: 'Greetings', path: `${platform.outside}/plugins/greetings.js` },
        foreign: { name: 'Foreign', path: 'https://elsewhere.example/foreign.js', deps: ['greetings'] },
      },
    }),
  );
  await page.route('**/plugins/sample.js', (route) => route.fulfill(javascript(sample)));
  await page.route('**/plugins/greetings.js', (route) => route.fulfill(javascript(greetings)));

  await signIn('/plugin/sample');
  await expect(page.getByRole('heading')).toHaveText('Hello from Lorimont on localhost (function)');

  // Drops what the first plug-in loaded, so that only requests made for the foreign one are
  // judged.
  scripts.length = 0;
  await page.goto('/plugin/foreign');
  await expect(page.getByRole('alert')).toContainText('https://elsewhere.example/foreign.js');
  // Not even the dependency may be fetched: greetings lies at the outside address and would show
  // up here.
  expect(scripts.filter((url) => !url.startsWith(platform.web))).toEqual([]);

  await page.goto('/plugin/missing');
  await expect(page.getByRole('alert')).toContainText("Can't find appropriate plugin: missing");
});
