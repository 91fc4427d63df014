/* Finds what the code names texts by. */
import { CombinedRecursiveAstVisitor, parseTemplate } from '@angular/compiler';
import ts from 'typescript';

/**
 * `isTranslated`: a translation takes this literal, so it is a key for sure.
 * `isStart`: the rest of the text is computed.
 * @typedef {{ text: string, offset: number, isTranslated: boolean, isStart: boolean }} Literal
 */

class TemplateLiterals extends CombinedRecursiveAstVisitor {
  literals = [];
  translated = new Set();

  visitPipe(pipe, context) {
    if (pipe.name === 'translate') this.mark(pipe.exp);
    super.visitPipe(pipe, context);
  }

  visitLiteralPrimitive(node) {
    if (typeof node.value === 'string') this.add(node, node.value);
  }

  visitTemplateLiteral(node, context) {
    this.add(node, node.elements[0].text, node.expressions.length > 0);
    node.expressions.forEach((expression) => this.visit(expression, context));
  }

  visitTextAttribute({ name, value, sourceSpan }) {
    this.literals.push({
      text: value,
      offset: sourceSpan.start.offset,
      isTranslated: name === 'translate' && !!value,
      isStart: false,
    });
  }

  add(node, text, isStart = false) {
    const isTranslated = this.translated.has(node);
    this.literals.push({ text, offset: node.sourceSpan.start, isTranslated, isStart });
  }

  /** Whatever the expression may result in. */
  mark(node) {
    this.translated.add(node);
    if ('trueExp' in node) [node.trueExp, node.falseExp].forEach((result) => this.mark(result));
    else if ('expression' in node) this.mark(node.expression);
    else if (['??', '||'].includes(node.operation))
      [node.left, node.right].forEach((part) => this.mark(part));
  }
}

/** @returns {Literal[]} */
const readTemplate = (source, file) => {
  const visitor = new TemplateLiterals();
  const { nodes } = parseTemplate(source, file, { preserveWhitespaces: true });
  nodes.forEach((node) => visitor.visit(node));
  return visitor.literals;
};

const translations = new Set(['get', 'getStreamOnTranslationChange', 'instant', 'stream']);

/** @returns {Literal[]} */
const readProgram = (source, file) => {
  const tree = ts.createSourceFile(file, source, ts.ScriptTarget.Latest, true);
  const literals = [];
  const translated = new Set();
  const mark = (node) => {
    if (!node) return;
    translated.add(node);
    if (ts.isConditionalExpression(node)) [node.whenTrue, node.whenFalse].forEach(mark);
    else if (ts.isArrayLiteralExpression(node)) node.elements.forEach(mark);
    else if (ts.isParenthesizedExpression(node)) mark(node.expression);
    else if (ts.isBinaryExpression(node) && ['??', '||'].includes(node.operatorToken.getText()))
      [node.left, node.right].forEach(mark);
  };
  const visit = (node) => {
    if (ts.isImportDeclaration(node) || ts.isExportDeclaration(node) || ts.isTypeNode(node)) return;
    if (ts.isPropertyAssignment(node) && node.name.getText() === 'template') {
      const template = node.initializer;
      if (ts.isStringLiteralLike(template)) {
        const start = template.getStart() + 1;
        for (const literal of readTemplate(template.text, file))
          literals.push({ ...literal, offset: start + literal.offset });
        return;
      }
    }
    if (ts.isCallExpression(node) && ts.isPropertyAccessExpression(node.expression)) {
      const { expression, name } = node.expression;
      if (translations.has(name.text) && /translate(Service)?(\))?$/i.test(expression.getText()))
        mark(node.arguments[0]);
    }
    const text = ts.isTemplateExpression(node) ? node.head.text : ts.isStringLiteralLike(node) && node.text;
    if (typeof text === 'string')
      literals.push({
        text,
        offset: node.getStart(),
        isTranslated: translated.has(node),
        isStart: ts.isTemplateExpression(node),
      });
    ts.forEachChild(node, visit);
  };
  visit(tree);
  return literals;
};

const fileName = /\.(csv|html|ics|jpe?g|json|pdf|png|svg|webp)$/;

/**
 * The keys of a program or template file that no text belongs to, each with its line. A literal counts as a key
 * where it is translated, and wherever it begins like the existing keys do.
 * @param {string} source
 * @param {string} file
 * @param {Iterable<string>} texts
 */
export const findUnknownKeys = (source, file, texts) => {
  const known = new Set(texts);
  for (const path of texts)
    for (let end = path.indexOf('.'); end > 0; end = path.indexOf('.', end + 1))
      known.add(path.slice(0, end));

  const isUnknown = ({ text, isTranslated, isStart }) => {
    if (isStart ? !/^[\w-]+\.[\w.-]*$/.test(text) : !text) return false;
    const key = isStart ? text.slice(0, text.lastIndexOf('.')) : text;
    const looksLikeKey = isStart || (/^[\w-]+(\.[\w-]+)+$/.test(text) && !fileName.test(text));
    return !known.has(key) && (isTranslated || (looksLikeKey && known.has(text.split('.')[0])));
  };
  return (file.endsWith('.html') ? readTemplate : readProgram)(source, file)
    .filter(isUnknown)
    .map(({ text, offset }) => ({ key: text, line: source.slice(0, offset).split('\n').length }));
};
