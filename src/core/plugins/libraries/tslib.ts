export { __assign, __awaiter, __decorate, __extends, __metadata, __param, __rest, __spreadArray } from 'tslib';
