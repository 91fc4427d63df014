export enum Roles {
  SUPERADMIN = 'superadmin',
  ADMIN = 'admin',
  USER = 'user',
  GUEST = 'guest',
}

/** The role an external account gives its holder. */
export enum ExternalAccountRole {
  Student = 'Student',
  Employee = 'Employee',
  User = 'User',
  Admin = 'Admin',
}

export enum LinkedAccountState {
  Linked = 'Linked',
  Expired = 'Expired',
  Unlinked = 'Unlinked',
}
