/*
 * Opens the real dialog through `MatDialog` and clicks its rendered buttons, to pin down what it
 * reports to its opener. `open` records each emitted answer, so a test can compare the order of
 * clicks with the order of answers.
 */
import { TestBed } from '@angular/core/testing';
import { MatDialog, MatDialogState } from '@angular/material/dialog';
import { provideTranslateService } from '@ngx-translate/core';
import { ConfirmDialogComponent, type ConfirmDialogData } from './confirm-dialog.component';

const open = (buttons: ConfirmDialogData['buttons']) => {
  const ref = TestBed.inject(MatDialog).open<ConfirmDialogComponent, ConfirmDialogData>(
    ConfirmDialogComponent,
    {
      data: { title: 'Delete', body: 'Delete <b>this card</b>?', buttons },
    },
  );
  const answers: boolean[] = [];
  ref.componentInstance.onSubmit.subscribe((answer) => answers.push(answer));
  // The buttons exist in the page only after change detection, so this has to come before the
  // query.
  TestBed.tick();
  const element = document.querySelector('confirm-dialog') as HTMLElement;
  // The classes given in `buttons` double as selectors here.
  const click = (name: string) => (element.querySelector(name) as HTMLElement).click();
  return { ref, answers, element, click };
};

const buttons = { cancel: { text: 'No', class: 'no' }, confirm: { text: 'Yes', class: 'yes' } };

describe('ConfirmDialogComponent', () => {
  beforeEach(() => TestBed.configureTestingModule({ providers: [provideTranslateService()] }));
  // `open` takes the first `confirm-dialog` in the document, so one left over from an earlier test
  // would be clicked instead.
  afterEach(() => TestBed.inject(MatDialog).closeAll());

  it('reports each answer and stays open', () => {
    const { ref, answers, click } = open(buttons);
    click('.yes');
    click('.no');
    click('app-dialog-title button');
    expect(answers).toEqual([true, false, false]);
    expect(ref.getState()).toBe(MatDialogState.OPEN);
  });

  it('takes only the close button while its opener works', () => {
    const { ref, answers, element, click } = open(buttons);
    ref.componentInstance.loading.set(true);
    // The signal alone does not change the page; the buttons react to `loading` after this tick.
    TestBed.tick();
    click('.yes');
    click('.no');
    expect(answers).toEqual([]);
    expect(element.querySelector('.yes mat-spinner')).not.toBeNull();
    click('app-dialog-title button');
    expect(answers).toEqual([false]);
  });

  it('draws only the buttons that it is given', () => {
    const { element } = open({ confirm: buttons.confirm });
    expect(element.querySelector('.yes')).not.toBeNull();
    expect(element.querySelector('.no')).toBeNull();
  });
});
