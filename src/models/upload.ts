import { int, Model, text } from './Model'

/** Temporary credentials for uploads to the object store. */
export class UploadModel extends Model('UploadModel', {
  secret_id: text,
  secret_key: text,
  token: text,
  cdn_host: text,
  endpoint: text,
  region: text,
  bucket: text,
  path_prefix: text,
  start_timestamp: int,
  expire_timestamp: int,
}) {}
