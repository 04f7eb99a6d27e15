// An answer is worth its type only when somebody holds the server to it. As Vue does with the props of a
// component, the build turns the type that a call names into a plain description, by which
// `utils/request/settle` settles the answer: `request.get<T>(…)` becomes `settled(request.get<T>(…), …)`.
import { readFileSync } from 'node:fs'
import { dirname, resolve } from 'node:path'
import ts from 'typescript'
import { normalizePath, type Plugin } from 'vite'
import { LIST, MAYBE, NOTHING, NUMBER, RECORD, type Shape, TEXT, YES_NO } from '../src/utils/request/shape.ts'

// Module ids have forward slashes on every system.
const ROOT = normalizePath(resolve(import.meta.dirname, '..'))
const API = `${ROOT}/src/api/`
const isApi = (id: string) => id.startsWith(API) && id.endsWith('.ts') && !id.endsWith('.test.ts')

function readProgram() {
  const file = `${ROOT}/tsconfig.json`
  const { config } = ts.readConfigFile(file, path => readFileSync(path, 'utf8'))
  const { options } = ts.parseJsonConfigFileContent(config, ts.sys, dirname(file))
  const files = ts.sys.readDirectory(API, ['.ts'], ['**/*.test.ts'])
  // The types of the browser and of packages say nothing about answers.
  return ts.createProgram(files, { ...options, types: [], lib: ['lib.es2023.d.ts'] })
}

/** Describes types; records that name themselves (a comment and its replies) stand once, in `records`. */
class Describer {
  readonly records: Record<string, Shape>[] = []
  private readonly places = new Map<ts.Type, number>()

  constructor(private readonly checker: ts.TypeChecker) {}

  /** What several types allow together: the shared field of a union may be any of them. */
  describe(...types: ts.Type[]): Shape {
    const bounds = types.map(type => this.checker.getBaseConstraintOfType(type) ?? type)
    const members = [...new Set(bounds.flatMap(type => (type.isUnion() ? type.types : [type])))]
    if (members.some(member => this.checker.getPropertyOfType(member, 'asItCame'))) return 0
    const items: ts.Type[] = []
    const records: ts.Type[] = []
    let kinds = 0
    for (const member of members) {
      const { flags } = member
      if (flags & ts.TypeFlags.NumberLike) kinds |= NUMBER
      else if (flags & ts.TypeFlags.StringLike) kinds |= TEXT
      else if (flags & ts.TypeFlags.BooleanLike) kinds |= YES_NO
      else if (flags & ts.TypeFlags.Undefined) kinds |= MAYBE
      else if (flags & ts.TypeFlags.Null) kinds |= NOTHING
      else if (this.checker.isTupleType(member) || this.checker.isArrayType(member)) {
        kinds |= LIST
        items.push(...this.checker.getTypeArguments(member as ts.TypeReference))
      } else if (flags & (ts.TypeFlags.Object | ts.TypeFlags.Intersection)) {
        kinds |= RECORD
        records.push(member)
      } else return 0
    }
    if (!(kinds & (LIST | RECORD))) return kinds
    return [kinds, items.length ? this.describe(...items) : 0, this.describeRecords(records)]
  }

  private describeRecords([type, ...others]: ts.Type[]): number | Shape[] {
    if (!type) return -1
    const each = others.length ? undefined : this.checker.getIndexTypeOfType(type, ts.IndexKind.String)
    if (each) return [this.describe(each)]
    const known = this.places.get(type)
    if (known !== undefined && !others.length) return known
    const fields: Record<string, Shape> = {}
    const place = this.records.push(fields) - 1
    if (!others.length) this.places.set(type, place)
    const all = [type, ...others]
    const names = new Set(
      all.flatMap(member => this.checker.getPropertiesOfType(member).map(({ name }) => name)),
    )
    // The compiler's own order changes from build to build, and with it the names of most files.
    for (const name of [...names].sort()) {
      const found = all.flatMap(member => this.checker.getPropertyOfType(member, name) ?? [])
      const shape = this.describe(...found.map(field => this.checker.getTypeOfSymbol(field)))
      if (shape) fields[name] = found.length === all.length ? shape : optional(shape)
    }
    return place
  }
}

const optional = (shape: Shape): Shape =>
  typeof shape === 'number' ? shape | MAYBE : [shape[0] | MAYBE, shape[1], shape[2]]

function isAnswer(node: ts.Node): node is ts.CallExpression {
  return (
    ts.isCallExpression(node) &&
    Boolean(node.typeArguments?.length) &&
    /^request\.(get|post)$/.test(node.expression.getText())
  )
}

export function answerShapes(): Plugin {
  let program: ts.Program | undefined
  let isAnySettled = false
  return {
    name: 'velnora-answer-shapes',
    enforce: 'pre',
    watchChange: id => {
      if (isApi(id)) program = undefined
    },
    transform(code, id) {
      if (!isApi(id) || !code.includes('request.')) return
      program ??= readProgram()
      const source = program.getSourceFile(id)
      if (!source) return
      const checker = program.getTypeChecker()
      const describer = new Describer(checker)
      const inserted: { at: number; text: string }[] = []
      const visit = (node: ts.Node) => {
        const [type] = isAnswer(node) ? (node.typeArguments ?? []) : []
        if (type) {
          const shape = describer.describe(checker.getTypeFromTypeNode(type))
          inserted.push({ at: node.getStart(), text: 'settled(' })
          inserted.push({ at: node.end, text: `, ${JSON.stringify(shape)}, $shapes)` })
        }
        ts.forEachChild(node, visit)
      }
      visit(source)
      if (!inserted.length) return
      isAnySettled = true
      // Types that stand in other files describe these answers too.
      for (const { fileName } of program.getSourceFiles()) if (isApi(fileName)) this.addWatchFile(fileName)
      let out = source.text
      for (const { at, text } of inserted.sort((one, other) => other.at - one.at))
        out = out.slice(0, at) + text + out.slice(at)
      const head = `import { settled } from '@/utils/request/settle';`
      return { code: `${head}${out}\nconst $shapes = ${JSON.stringify(describer.records)}\n`, map: null }
    },
    generateBundle() {
      if (!isAnySettled) this.error('No answer of the server is settled')
    },
  }
}
