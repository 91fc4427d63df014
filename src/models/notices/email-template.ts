/**
 * Tags telling apart the templates of account and address e-mails.
 */
export enum EmailTemplateTag {
  CONFIRM_ACCOUNT = 'confirm_account',
  CHANGE_PASSWORD_CONFIRM_ACCOUNT = 'change_password_confirm_account',
  VALIDATE_EMAIL = 'validate_email',
  EMAIL_CHANGE = 'email_change',
}
