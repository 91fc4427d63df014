interface Typed {
  email: string;
  password: string;
}

/** Whether a phone's password store filled the form, to judge by one change of it; typing never looks so. */
export const isAutofill = (platform: string, before: Typed, now: Typed): boolean => {
  const emailWasEmpty = !before.email;
  const passwordWasEmpty = !before.password;
  if (!emailWasEmpty && !passwordWasEmpty) return false;
  if (platform === 'ios') return !(passwordWasEmpty && now.password.length === 1);
  return (
    (emailWasEmpty && passwordWasEmpty && !!now.email && !!now.password) ||
    (emailWasEmpty && now.email.length > 3) ||
    (passwordWasEmpty && now.password.length > 3)
  );
};
