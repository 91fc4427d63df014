/*
 * Puts mails and text messages into a mailbox kept in memory, newest first. sendLink wraps the
 * kind of link, the person and an expiry in a token, and builds from it the address of the page
 * that handles that kind. The mailbox also remembers the tokens already used. Its first letters
 * are written by the same sendLink and need personByEmail, so the people must be seeded before the
 * mailbox; importing people.ts here sees to that order.
 */
import { webUrl } from '../settings';
import { newId } from '../values/ids';
import { personByEmail } from './people';
import { keepState } from './state';
import { text, type Language, type Text } from '../values/text';
import { writeToken } from './tokens';
import type { Person } from '../data/person';

export type LinkKind = 'confirmAccount' | 'confirmEmail' | 'resetPassword' | 'passwordAndConfirm' | 'invited';

/** A mail, or a text message when it has a `code`. */
export interface Mail {
  id: string;
  kind: LinkKind | 'phoneCode';
  to: string;
  subject: string;
  link?: string;
  code?: string;
  sentAt: string;
}

/** What the token of an e-mailed link says; the link works once. */
export interface LinkToken {
  jti: string;
  kind: LinkKind;
  sub: string;
  /** The address that a confirmation is about. */
  email?: string;
}

/**
 * Each kind of link leads to its own page under webUrl; takesLanguage adds the language to the
 * query as lang.
 */
const pages: Record<LinkKind, { path: string; subject: Text; takesLanguage?: boolean }> = {
  confirmAccount: {
    path: 'confirm-account',
    subject: text('Confirm your account', 'Confirmez votre compte'),
  },
  confirmEmail: { path: 'confirm-email', subject: text('Confirm your email', 'Confirmez votre courriel') },
  resetPassword: {
    path: 'change-password',
    subject: text('Choose a new password', 'Choisissez un nouveau mot de passe'),
    takesLanguage: true,
  },
  passwordAndConfirm: {
    path: 'change-password-confirm-account',
    subject: text(
      'Choose your password to confirm your account',
      'Choisissez votre mot de passe pour confirmer votre compte',
    ),
  },
  invited: {
    path: 'import-user-create-password',
    subject: text('Your town invites you to nuvik+', 'Votre ville vous invite à nuvik+'),
    takesLanguage: true,
  },
};

interface Post {
  mails: Mail[];
  /**
   * Holds the jti of tokens, not the tokens themselves.
   */
  usedTokens: Set<string>;
}

const halfHour = 30 * 60;

interface Sending {
  language: Language;
  email?: string;
  /** Seconds the link is good for. */
  lifetime?: number;
  note?: string;
}

/**
 * Seeding has to pass its own mailbox as the last argument. At the start post does not exist yet
 * and reading it would throw; at a reset it still holds the old lists, which are about to be
 * replaced.
 */
export function sendLink(
  person: Person,
  kind: LinkKind,
  { language, email, lifetime = halfHour, note }: Sending,
  to = post,
) {
  const page = pages[kind];
  // The jti is also the mail's id, so a letter and its entry in usedTokens can be matched.
  const content: LinkToken = { jti: newId(), kind, sub: person.profile._id, email };
  // The expiry is in whole seconds, not milliseconds: with the default lifetime it lies 1800 after
  // the current second.
  const token = writeToken({ ...content, exp: Math.floor(Date.now() / 1000) + lifetime });
  const link = new URL(page.path, webUrl);
  link.searchParams.set('token', token);
  if (page.takesLanguage) link.searchParams.set('lang', language);
  // An email that is passed in is also the recipient, so the confirmation of a new address goes to
  // that address and not to the one in the profile.
  to.mails.unshift({
    id: content.jti,
    kind,
    to: email ?? person.profile.email,
    subject: page.subject[language] + (note ? ` (${note})` : ''),
    link: link.href,
    sentAt: new Date().toISOString(),
  });
  return content;
}

export function sendPhoneCode(phoneNumber: string, code: string) {
  const id = newId();
  post.mails.unshift({
    id,
    kind: 'phoneCode',
    to: phoneNumber,
    subject: `Code ${code}`,
    code,
    sentAt: new Date().toISOString(),
  });
}

/** Letters that wait in the mailbox from the start, one for each way a link can end. */
function seedMails(sent: Post) {
  // An unknown address yields undefined and no letter. The spread comes last, so a letter can
  // override the French text and the lifetime of a week.
  const send = (email: string, kind: LinkKind, sending: Partial<Sending> = {}) => {
    const person = personByEmail(email);
    return person && sendLink(person, kind, { language: 'fr', lifetime: 7 * 24 * 3600, ...sending }, sent);
  };
  const used = send('camille.gagnon@example.com', 'resetPassword', { note: 'used' });
  // Marks the first letter's link as spent, as if somebody had followed it.
  if (used) sent.usedTokens.add(used.jti);
  // A negative lifetime puts the expiry a minute into the past, so the link has run out from the
  // start.
  send('camille.gagnon@example.com', 'resetPassword', { lifetime: -60, note: 'expired' });
  send('camille.gagnon@example.com', 'resetPassword');
  send('camille.gagnon@example.com', 'confirmEmail', {
    email: 'camille@nouvelle.example.com',
    lifetime: -60,
    note: 'expired',
  });
  send('camille.gagnon@example.com', 'confirmEmail', { email: 'camille@nouvelle.example.com' });
  send('alex.nonverifie@example.com', 'passwordAndConfirm');
  send('alex.nonverifie@example.com', 'confirmAccount', { lifetime: -60, note: 'expired' });
  send('alex.nonverifie@example.com', 'confirmAccount');
  send('ines.invitee@example.com', 'invited');
  return sent;
}

/** All letters and text messages, and the tokens of links that have done their work. */
export const post: Post = keepState(
  () => seedMails({ mails: [], usedTokens: new Set() }),
  ({ mails }) => ({ mails }),
);
