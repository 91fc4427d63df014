export { emailMatchValidator, emailPattern } from './form-rules';
