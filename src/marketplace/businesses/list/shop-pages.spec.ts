/*
 * Drives the paged reader by hand: a Subject stands for the wish for more, a queue of prepared
 * answers for the server, and each page number asked for is noted. A test fills the queue before
 * it starts the reader, as the first page is read on subscription.
 */
import type { Business } from '@models';
import { type Observable, of, Subject, throwError } from 'rxjs';
import { readShopPages, type ShopPages } from './shop-pages';

/**
 * One shop per letter: 'abc' gives three shops with the ids a, b and c.
 */
const shops = (ids: string) => [...ids].map((_id) => ({ _id }) as Business);

describe('a list of shops', () => {
  let more: Subject<void>;
  let answers: Observable<Business[]>[];
  let asked: number[];
  let latest: ShopPages | undefined;

  const start = (isWanted?: (shop: Business) => boolean) =>
    readShopPages(
      (page) => {
        asked.push(page);
        // With the queue used up, an empty page comes back, which the reader takes as the end.
        return answers.shift() ?? of([]);
      },
      more,
      isWanted,
    ).subscribe({ next: (pages) => (latest = pages), error: () => (latest = undefined) });
  const shown = () => latest?.shops.map(({ _id }) => _id).join('');

  beforeEach(() => {
    [more, asked, latest] = [new Subject(), [], undefined];
  });

  it('grows by what is new, and ends when a page brings nothing new', () => {
    answers = [of(shops('abc')), of(shops('cd')), of(shops('dc'))];
    start();
    more.next();
    expect([shown(), latest?.isComplete]).toEqual(['abcd', false]);
    more.next();
    // Page 3 brought only known ids, so this wish leads to no fourth read.
    more.next();
    expect([shown(), latest?.isComplete, asked]).toEqual(['abcd', true, [1, 2, 3]]);
  });

  it('goes on past a page without a favourite', () => {
    answers = [of(shops('ab')), of(shops('cd')), of(shops('e'))];
    start(({ _id }) => _id === 'e');
    more.next();
    // The ids of 'ab' were new though none was wanted, and newness alone decides whether the list
    // goes on.
    expect([shown(), latest?.isComplete]).toEqual(['', false]);
    more.next();
    expect(shown()).toBe('e');
  });

  it('asks again for the page that failed, and for one page at a time', () => {
    const slow = new Subject<Business[]>();
    answers = [of(shops('a')), throwError(() => new Error('down')), slow];
    start();
    more.next();
    expect([shown(), latest?.hasFailed]).toEqual(['a', true]);
    more.next();
    // Dropped, since `slow` has not answered yet; page 2 is therefore noted twice, not three
    // times.
    more.next();
    expect(latest).toMatchObject({ isLoading: true, hasFailed: false });
    slow.next(shops('b'));
    slow.complete();
    expect([shown(), asked]).toEqual(['ab', [1, 2, 2]]);
  });
});
