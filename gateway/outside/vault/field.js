const parameters = new URLSearchParams(location.search);
const name = parameters.get('name');
const owner = parameters.get('origin');
const input = document.querySelector('input');

input.setAttribute('aria-label', parameters.get('label'));
input.autocomplete = name === 'number' ? 'cc-number' : 'cc-csc';
input.maxLength = name === 'number' ? 23 : 4;

/** What the other field of the vault reads; pages of other origins cannot. */
window.vaultField = { name, value: () => input.value.replaceAll(' ', '') };

const tell = (event, ...details) => parent.postMessage({ vault: true, event, details }, owner);

function siblingValue(wanted) {
  for (let index = 0; index < parent.frames.length; index += 1) {
    try {
      const field = parent.frames[index].vaultField;
      if (field?.name === wanted) return field.value();
    } catch {
      // A frame of another origin: not one of ours.
    }
  }
  return '';
}

async function ask(path, details) {
  const card = { number: siblingValue('number'), cvv: siblingValue('cvv') };
  const answer = await fetch(`/vault/${path}`, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json' },
    body: JSON.stringify({ ...details, ...card }),
  });
  return answer.json();
}

let format = 'plainFormat';

const commands = {
  type: (type) => (input.type = type),
  style: (style) => (input.style.cssText += `;${style}`),
  placeholder: (text) => (input.placeholder = text),
  format: (value) => (format = value),
  validate: async () => tell('validation', await ask('check')),
  tokenize: async (details) => {
    const { token, paymentMethod, errors } = await ask('payment-methods', details);
    if (token) tell('paymentMethod', token, paymentMethod);
    else if (errors) tell('errors', errors);
  },
};

input.addEventListener('input', () => {
  if (name !== 'number' || format !== 'prettyFormat' || input.selectionStart !== input.value.length) return;
  const digits = input.value.replace(/\D/g, '');
  const groups = /^3[47]/.test(digits) ? /^(\d{4})(\d{1,6})?(\d+)?/ : /(\d{4})(?=\d)/g;
  input.value = /^3[47]/.test(digits)
    ? digits.replace(groups, (_, ...parts) => parts.slice(0, 3).filter(Boolean).join(' '))
    : digits.replace(groups, '$1 ');
});

for (const type of ['focus', 'blur', 'input']) {
  input.addEventListener(type, () => tell('fieldEvent', name, type, name, {}));
}

addEventListener('message', ({ data, source, origin }) => {
  if (source === parent && origin === owner && data?.vault) commands[data.command]?.(data.value);
});

tell('ready');
