const port = (name: string, standard: number) => Number(process.env[name] ?? standard);

export const ports = {
  gateway: port('NUVIK_GATEWAY_PORT', 8081),
  outside: port('NUVIK_OUTSIDE_PORT', 8082),
  web: port('NUVIK_WEB_PORT', 8080),
};

/** The built client to serve on the web port; without it that port is left to the dev server. */
export const webRoot = process.env['NUVIK_WEB_ROOT'];

export const gatewayUrl = `http://localhost:${ports.gateway}`;
export const outsideUrl = `http://localhost:${ports.outside}`;
export const webUrl = `http://localhost:${ports.web}`;

/** The program's own credentials at the parking vendor. */
export const vendorToken = '6f1d2c1e-0b7a-4c55-9d0e-2f4f6a1c8b90';

export const townUrl = (subdomain: string) => `http://${subdomain}.nuvik.localhost:${ports.web}`;

export const isWebOrigin = (origin: string) =>
  origin === webUrl || new RegExp(`^http://[a-z0-9-]+\\.nuvik\\.localhost:${ports.web}$`).test(origin);
