export { __awaiter, __decorate, __metadata, __param, __rest } from 'tslib';
