export { UserInfoModel } from '../../src/models/user'
