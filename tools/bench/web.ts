export { AppRequest } from '../../src/net/AppRequest'
