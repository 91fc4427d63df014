export { type ProfileForm, ProfileFieldsComponent } from './fields/profile-fields.component';
