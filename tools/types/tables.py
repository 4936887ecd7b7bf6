"""Makes the generated sources that describe every class and enum."""
import re

from source import join, split, words

SOURCE = '''// Written by tools/types.
#include "engine/core/types/Members.h"
{includes}
namespace engine {{

{elsewhere}}}  // namespace engine

namespace engine::describe {{

{here}{sole}{fillers}
void {name}() {{
{entries}}}

}}  // namespace engine::describe
'''
LIST = '''// Written by tools/types.
#include "engine/core/types/RegisterTypes.h"

namespace engine {{

namespace describe {{
{declarations}}}

void {name}() {{
{calls}}}

}}  // namespace engine
'''
STAND_IN = '''struct {name} : StandIn<{path}> {{
  using StandIn::StandIn;
{operations}}};

'''
COMPARISON = '''OperationEntry{{"{0}", "", "other", 0, Parameters<const C_&>, &TypeOf<bool>, [](void* a, void* const* b, void* result) {{
        new (result) bool(As<C_>(a) {1} As<C_>(*b));
      }}, nullptr}}'''
INTERNAL = 'engine::describe::', 'engine::script::'  # internal namespaces, which scripts and content can't use
OPAQUE = re.compile(r'std::(?:(?:unordered_)?(?:set|map)|queue|deque|stack|list|tuple|variant|function|span|weak_ptr)\b')
FORWARD = 'std::forward<decltype(a)>(a)...'


def sources(names, bodies, groups):
    """Returns the source for each group of headers, messages about members that were left out, and messages about members that
    must not be left out."""
    homes = {file.path: name for name, files in groups.items() for file in files}
    made = {name: Group(names, bodies, homes, files) for name, files in groups.items()}
    instances = set()
    for group in made.values():
        group.describe(instances)
    # The description of a type such as list<X> is put into the generated source that describes X. The other sources
    # then don't need the complete class X.
    wanted = {name: set() for name in groups}
    for name, group in made.items():
        group.elsewhere = {text for text, path in group.types.items() if homes[names.homes[path]] != name}
        for text in group.elsewhere:
            wanted[homes[names.homes[group.types[text]]]].add(text)
    texts = {name: group.text(name, wanted[name]) for name, group in made.items()}
    return texts, *([line for group in made.values() for line in lines(group)]
                    for lines in (lambda group: group.left_out, lambda group: group.gaps))


def listing(name, parts, inside=''):
    """Returns the source of a function that calls the functions of all parts."""
    declared = [*parts, name] if inside else parts
    return LIST.format(name=inside + name, declarations=''.join(f'void {part}();\n' for part in declared),
                       calls=''.join(f'  describe::{part}();\n' for part in parts))


class Group:
    """Headers whose classes are described in one source."""

    def __init__(self, names, bodies, homes, files):
        """`homes`: names of the sources for all headers of this root."""
        self.names, self.bodies, self.homes, self.files = names, bodies, homes, files
        self.needed = {file.path for file in files if file.classes}
        self.types = {}  # key: type whose description is needed; value: the last class that its name contains
        self.fillers, self.entries = [], []
        self.left_out, self.gaps = [], []

    def describe(self, instances):
        """Creates the descriptions. `instances`: classes that other groups have already created from templates."""
        for file in self.files:
            for one in file.classes:
                if one.path.startswith(INTERNAL) or one.key in ('union', 'message'):
                    continue
                if one.template:
                    self.left_out.append(f'{file.path}:{one.line}: {one.name} is a template: scripts reach it only as a base')
                    continue
                if one.key == 'enum':
                    self._enumeration(one)
                elif not self.bodies.why_unusable(one.path):
                    self._instances_below(one, {}, instances)
                    self._class(one, '::' + one.path, {})
                else:
                    self.left_out.append(f'{file.path}:{one.line}: {one.name} is unfinished: {self.bodies.why_unusable(one.path)}')
            self._add_aliases(file)

    def text(self, name, wanted):
        for text in wanted:
            self._include_headers_of(self.names.resolve(text, '')[1])
        includes = ''.join(f'#include "{path}"\n' for path in sorted(self.needed))
        elsewhere = ''.join(f'extern template const TypeInfo& TypeOf<{text}>();\n' for text in sorted(self.elsewhere))
        here = ',\n    '.join(f'&TypeOf<{text}>' for text in sorted(wanted))
        here = f'[[gnu::used]] static const TypeGetter here[] = {{\n    {here}}};\n\n' if here else ''
        sole = ''
        for path in self.names.move_only_types:
            if self.names.homes[path] in self.needed:
                for claim in ('Copyable', 'Movable') if self.names.classes[path].destructor else ('Copyable',):
                    sole += f'template <>\ninline constexpr bool {claim}<::{path}> = false;\n'
        sole += ''.join(f'template <>\ninline constexpr bool Assignable<::{path}> = false;\n' for path in self.names.unassignable_types
                        if self.names.homes[path] in self.needed)
        return SOURCE.format(includes=includes, elsewhere=elsewhere, here=here, sole=sole, fillers='\n'.join(self.fillers),
                             name=name, entries=''.join(self.entries))

    def _enumeration(self, one):
        path = '::' + one.path
        members = ', '.join(f'{{"{name}", int64_t({one.values or path}::{name})}}' for name in one.enumerators)
        self.entries.append(f'  AddEnum(typeid({path}), "{_dotted(path)}", TypeOf<std::underlying_type_t<{path}>>(),\n'
                            f'          {{{members}}});\n')

    def _add_aliases(self, file):
        """Adds names that a class declares for types from elsewhere."""
        for path, target in file.aliases.items():
            scope = path.rpartition('::')[0]
            owner = self.names.classes.get(scope)
            if not owner or owner.key == 'message' or owner.template or path.startswith(INTERNAL):
                continue
            meant = self.names.classes.get(self.names.find(target.removeprefix('::'), '' if target.startswith('::') else scope))
            if meant and not meant.template and not self.bodies.why_unusable(meant.path):
                self._include_headers_of([meant.path])
                name = _dotted(path).removeprefix('engine.')
                self.needed.add('engine/core/types/RegisterTypes.h')
                self.entries.append(f'  AddTypeName(typeid(::{meant.path}), "{name}");\n')

    def _instances_below(self, one, parameters, instances):
        """Adds the template instances from which this class is derived."""
        for base in one.bases:
            text = self._type(base, one.path.rpartition('::')[0], parameters) or ''
            name, _, arguments = text.partition('<')
            template = self.names.classes.get(name.removeprefix('::'))
            if not template or not template.template or text in instances:
                continue
            instances.add(text)
            values = [join(part) for part in split(words(arguments[:-1]))]
            meaning = dict(zip(template.template, values), **{template.name: text})
            self._instances_below(template, meaning, instances)
            self._class(template, text, meaning)

    def _class(self, one, path, parameters):
        scope = one.path.rpartition('::')[0]
        bases = [f'Base<C_, {self._type(base, scope, parameters)}>' for base in one.bases
                 if self.names.resolve(base, scope, parameters)[1] and self._type(base, scope, parameters)]
        fields = filter(None, (self._field(one, field, parameters) for field in one.fields))
        operations = [entry for operation in one.operations for entry in self._operation(one, operation, parameters)]
        operations += (COMPARISON.format(*names) for names in (('__lt', '<'), ('__le', '<=')) if one.ordered)
        constructors = (entry for made in one.constructors for entry in self._constructor(one, made, parameters))
        plain = re.sub(r'\W+', '_', path).strip('_')
        lines, members = [f'static void {plain}(ClassInfo& info) {{', f'  using C_ = {path};'], []
        for kind, name, entries in (('BaseInfo', 'bases', bases), ('FieldInfo', 'fields', fields),
                                    ('OperationEntry', 'operations', operations),
                                    ('OperationEntry', 'constructors', constructors)):
            entries = [f'\n      {entry}' for entry in entries]
            members.append(f'{{{name}, {len(entries)}}}' if entries else '{}')
            if entries:
                lines.append(f'  static constexpr {kind} {name}[] = {{{",".join(entries)}}};')
        lines += ['  Facts<C_>::Fill(info);', f'  AddMembers(info, {", ".join(members)});']
        if self._is_interface(one) and not parameters and self._can_stand_in(one):
            self.fillers.append(self._stand_in(one, path, f'{plain}_StandIn'))
            lines.append(f'  info.standIn = &MakeStandIn<{plain}_StandIn>;')
        self.fillers.append('\n'.join(lines) + '\n}\n')
        self.entries.append(f'  AddClass<{path}>("{_dotted(path)}", &{plain});\n')

    def _type(self, text, scope, parameters, complete=True):
        """Returns a type with full names, or None if it refers to an incomplete type. `complete`: if true, its classes must be
        known."""
        full, paths, contained = self.names.resolve(text, scope, parameters)
        if self._lack(paths):
            return None
        self.needed.update(self.names.hashes[path] for path in paths if path in self.names.hashes)
        if any(path in self.names.aliases for path in paths) or paths and self.names.homes[paths[-1]] not in self.homes:
            self._include_headers_of(paths)
        elif paths:
            if complete:
                self._include_headers_of(contained)
            if '(*' not in full and not (full.endswith('&') and complete):
                self.types[full.rstrip('&').removeprefix('const ' if '*' not in full else '')] = paths[-1]
        return full

    def _lack(self, paths):
        for path in paths:
            if why := self.bodies.why_unusable(path):
                return why
            if path in self.names.aliases:
                if why := self._lack(other for other in self.names.resolve(self.names.aliases[path], path)[1] if other != path):
                    return why
        return None

    def _left_out_for_types(self, one, member, texts, parameters):
        """True if scripts can't use a member because of its types. Adds the reason to the list of what is left out."""
        why = self._lack(path for text in texts for path in self.names.resolve(text, one.path, parameters)[1])
        if why:
            self._leave_out(one, member, f'is left out: {why}')
        elif opaque := OPAQUE.search(' '.join(texts)):
            self._leave_out(one, member, f'has a {opaque.group()}, which scripts can only pass on')
        return bool(why)

    def _check_pointers(self, one, member, text, parameters):
        """Checks plain pointers that scripts can get. Scripts may keep them, so the object must be a value, or tell when it is
        destroyed."""
        if '*' not in text or self.names.homes[one.path].startswith('engine/') or 'Callback<' in text:
            return
        for path in re.findall(r'::([\w:]+)\*', self.names.resolve(text, one.path, parameters)[0]):
            if self.names.is_untracked(path):
                self._leave_out(one, member, f'points to a {path}, which is no value: derive that from Tracked', gap=True)

    def _include_headers_of(self, paths):
        for path in paths:
            self.needed.add(self.names.homes[path])
            if path in self.names.hashes:
                self.needed.add(self.names.hashes[path])
            if path in self.names.aliases:
                self._include_headers_of(p for p in self.names.resolve(self.names.aliases[path], path)[1] if p in self.names.homes)

    def _leave_out(self, one, member, why, gap=False):
        """Adds a message about a member. A gap is an error: scripts would miss the member in the game's own classes."""
        lines = self.gaps if gap else self.left_out
        lines.append(f'{self.names.homes[one.path]}:{member.line}: {one.name}.{member.name} {why}')

    def _field(self, one, field, parameters):
        if self._left_out_for_types(one, field, [field.type], parameters):
            return None
        if field.public:
            self._check_pointers(one, field, field.type, parameters)
        text = self._type(field.type, one.path, parameters)
        static = 'static' in field.marks
        marks = ['Authored'] if (field.public or 'AUTHORED' in field.marks) and not static else []
        constant = static and 'const' in field.type.split() and not field.marks & {'constexpr', 'inline'} and not field.array
        # scripts see this as a text, not as a pointer to one character
        if static and text.replace(' ', '') == 'constchar*' and not field.array:
            return (f'Field<const std::string>("{field.name}", [](void*) '
                    f'{{ static const std::string copy = C_::{field.name}; return Address(&copy); }}, Static)')
        if constant or text.endswith('&') or 'thread_local' in field.marks:
            marks += ['Static'] if static else []
            marks += ['Constant'] if constant else []
            place = f'C_::{field.name}' if static else f'As<C_>(self).{field.name}'
            body = f'static auto copy = {place}; return Address(&copy);' if constant else f'return Address(&{place});'
            return (f'Field<decltype(C_::{field.name})>("{field.name}", []([[maybe_unused]] void* self) '
                    f'{{ {body} }}, {_marks(marks)})')
        return f'Field<&C_::{field.name}>("{field.name}"{", Authored" if marks else ""})'

    def _operation(self, one, operation, parameters):
        if 'template' in operation.marks:
            return self._leave_out(one, operation, 'is a template')
        if operation.marks & {'delete', '&&'}:
            return
        if 'noexcept' in operation.marks:
            return self._leave_out(one, operation, 'is noexcept: an error of a script would end the program',
                                   self.bodies.is_woven(one, operation))
        if not self.bodies.has_body(one, operation):
            return self._leave_out(one, operation, 'has no body')
        if self._left_out_for_types(one, operation, _written(operation), parameters):
            return
        if 'public' in operation.marks:
            self._check_pointers(one, operation, operation.result, parameters)
        types = self._types(one, operation, parameters)
        self._type(operation.result, one.path, parameters)
        static, virtual = 'static' in operation.marks, operation.marks & {'virtual', 'override'}
        pointer = self.names.pointer(one, operation, 'C_', parameters)
        marks = [mark for mark, here in (('Static', static), ('Property', 'PROPERTY' in operation.marks)) if here]
        marks = ', ' + _marks(marks) if marks else ''
        exact = 'void' if '0' in operation.marks else _call_type(operation, static, True) if virtual else 'Direct'
        kind = 'Overridable' if self.bodies.has_guard(one, operation) else 'Operation'
        yield f'{kind}<{pointer}{"" if exact == "Direct" else ", " + exact}>({_head(operation, len(types))}{marks})'
        for count in range(len(types) - 1, -1, -1):
            if not operation.parameters[count].default:
                break
            call = _call_type(operation, static, False)
            yield (f'Operation<{pointer}, {call if exact == "Direct" else exact}, {call}, std::make_index_sequence<{count}>>'
                   f'({_head(operation, count)}{marks})')

    def _constructor(self, one, constructor, parameters):
        if constructor.marks & {'template', 'delete'}:
            return
        if self._left_out_for_types(one, constructor, _written(constructor), parameters):
            return
        if 'public' not in constructor.marks:  # scripts can't call it, but the class still needs an entry for its constructor
            yield 'OperationEntry{"", "", "", 0, nullptr, &TypeOf<C_>, nullptr, nullptr}'
            return
        types = self._types(one, constructor, parameters)
        for count in range(len(types), -1, -1):
            if count < len(types) and not constructor.parameters[count].default:
                break
            signature, names = _texts(constructor, count)
            kind = 'OverridableConstructor' if count == len(types) and self.bodies.has_guard(one, constructor) else 'Constructor'
            yield f'{kind}<{", ".join(["C_", *types[:count]])}>("{signature}", "{names}")'

    def _types(self, one, operation, parameters):
        return [self._type(parameter.type, one.path, parameters, complete=not parameter.type.endswith('&'))
                for parameter in operation.parameters]

    def _is_interface(self, one):
        """True if the class only has pure virtual functions, so that a script's table can implement it."""
        return (bool(one.operations) and not one.template and not one.constructors
                and all('static' in field.marks for field in one.fields)
                and all('0' in operation.marks for operation in one.operations)
                and all(base and self._is_interface(base) for base in self._bases(one)))

    def _can_stand_in(self, one):
        return not any(owner.template or self._lack(self.names.resolve(text, owner.path)[1])
                       for owner in self.names.lineage(one.path) for operation in owner.operations for text in _written(operation))

    def _bases(self, one):
        for base in one.bases:
            for path in self.names.resolve(base, one.path.rpartition('::')[0])[1]:
                yield self.names.classes.get(path)

    def _stand_in(self, one, path, name):
        operations = ''
        todo = [one]
        for owner in todo:
            todo += self._bases(owner)
            for operation in owner.operations:
                types = self._types(owner, operation, {})
                parameters = ', '.join(f'{type_} a{i}' for i, type_ in enumerate(types))
                tail = 'const override' if 'const' in operation.marks else 'override'
                result = self._type(operation.result, owner.path, {})
                arguments = ''.join(f', a{i}' for i in range(len(types)))
                signature, _ = _texts(operation, len(types))
                operations += (f'  {result} {operation.name}({parameters}) {tail} {{\n'
                               f'    static const OperationInfo& own = OperationOf(TypeOf<::{owner.path}>(), "{operation.name}", '
                               f'"{signature}");\n    return CallScript<{result}>(own{arguments});\n  }}\n')
        return STAND_IN.format(name=name, path=path, operations=operations)


def _dotted(path):
    return path.removeprefix('::').replace('<::', '<').replace(',::', ',').replace('::', '.')


def _written(operation):
    return [text for text in (operation.result, *(parameter.type for parameter in operation.parameters)) if text]


def _marks(marks):
    return ' | '.join(marks) or '0'


def _texts(operation, count):
    """Returns the signature that distinguishes overloads, and the names of the parameters."""
    shown = operation.parameters[:count]
    types = ','.join(p.type.replace('const ', '').rstrip('&') for p in shown)
    return f'({types})', ','.join((p.name or '_') + '=' * p.default for p in shown)


def _head(operation, count):
    signature, names = _texts(operation, count)
    return f'"{operation.name}", "{signature}", "{names}"'


def _call_type(operation, static, exact):
    """Returns the type of a lambda that calls the operation by name. `exact`: calls this class's version, not that of a
    derived class."""
    if static:
        return f'decltype([](auto&&... a) -> decltype(auto) {{ return C_::{operation.name}({FORWARD}); }})'
    name = f'C_::{operation.name}' if exact else operation.name
    return f'decltype([](C_& self, auto&&... a) -> decltype(auto) {{ return self.{name}({FORWARD}); }})'
