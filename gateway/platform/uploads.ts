import type { MultipartFile } from '@fastify/multipart';
import type { FastifyInstance, FastifyRequest } from 'fastify';
import { gatewayUrl } from '../settings';
import { notFound, Refusal } from './errors';
import { newId } from '../values/ids';
import { keepState } from './state';
import { text } from '../values/text';

interface Upload {
  type: string;
  bytes: Buffer;
}

/** Files by the end of their address. */
export const uploads = keepState(() => ({ files: new Map<string, Upload>() }));

const typesByName: Record<string, string> = {
  pdf: 'application/pdf',
  doc: 'application/msword',
  docx: 'application/vnd.openxmlformats-officedocument.wordprocessingml.document',
  xls: 'application/vnd.ms-excel',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
};

/** Some devices do not know the type of a document; its name then tells. */
const typeOf = ({ filename, mimetype }: MultipartFile) =>
  mimetype === 'application/octet-stream'
    ? (typesByName[filename.split('.').at(-1)?.toLowerCase() ?? ''] ?? mimetype)
    : mimetype;

/** Takes the one file of an upload form and answers the address that shows it. */
export async function keepUpload(request: FastifyRequest, accepted: RegExp) {
  const file = request.isMultipart() ? await request.file() : undefined;
  if (file?.fieldname !== 'file')
    throw new Refusal(400, text('Required field: file', 'Champ obligatoire : file'));
  const type = typeOf(file);
  if (!accepted.test(type)) {
    throw new Refusal(
      415,
      text('This type of file is not accepted.', 'Ce type de fichier n’est pas accepté.'),
    );
  }
  const id = `${newId()}-${file.filename.replace(/[^\w.-]/g, '_')}`;
  uploads.files.set(id, { type, bytes: await file.toBuffer() });
  return `${gatewayUrl}/uploads/${id}`;
}

export const isUpload = (url: string) =>
  url.startsWith(`${gatewayUrl}/uploads/`) && uploads.files.has(url.slice(`${gatewayUrl}/uploads/`.length));

export const pictures = /^image\/(png|jpe?g|gif|webp|heic)$/;
export const documents = /^(image\/.+|application\/(pdf|msword|vnd\..+)|text\/plain)$/;

/** Pages show uploads as plain pictures and links, without any header of the client. */
export function uploadRoutes(app: FastifyInstance) {
  app.get<{ Params: { '*': string } }>('/uploads/*', async (request, reply) => {
    const upload = uploads.files.get(request.params['*']);
    if (!upload) throw notFound();
    return reply.type(upload.type).header('X-Content-Type-Options', 'nosniff').send(upload.bytes);
  });
}
