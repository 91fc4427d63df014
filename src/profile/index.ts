export { ProfileFieldsComponent } from './fields/profile-fields.component';
export { createProfileForm, markSaved, profileValues } from './fields/profile-form';
