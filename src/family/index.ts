export { FamilyMemberButtonComponent } from './member-button/family-member-button.component';
export { openAddFamilyMember } from './add-member/open-add-member';
