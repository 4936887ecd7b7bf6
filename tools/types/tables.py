"""The generated tables: a description of every class and enumeration, in C++."""
import re

from source import join, split, words

GROUP = '''// Written by tools/types.
#include "engine/core/Members.h"
{includes}
namespace engine::describe {{
{sole}}}

namespace engine::tables {{
using namespace describe;

{fillers}
void {name}() {{
{entries}}}

}}  // namespace engine::tables
'''
LIST = '''// Written by tools/types.
#include "engine/core/RegisterTypes.h"

namespace engine {{

namespace tables {{
{declarations}}}

void {name}() {{
{calls}}}

}}  // namespace engine
'''
FORWARD = 'std::forward<decltype(a)>(a)...'


class Tables:
    def __init__(self, names, bodies):
        self.names, self.bodies = names, bodies
        self.left_out = []  # what the tables cannot hold, for the report
        self._instances = set()

    def group(self, name, files):
        """The source for the classes of some headers."""
        self._needed = {file.path for file in files if file.classes}
        fillers, entries = [], []
        for file in files:
            for one in file.classes:
                if one.template or one.path.startswith(('engine::describe::', 'engine::script::')):
                    continue
                if not self.bodies.finished(one.path):
                    self.left_out.append(f'{file.path}:{one.line}: {one.name} is unfinished')
                    continue
                if one.key == 'enum':
                    entries.append(self._enumeration(one))
                elif one.key != 'union':
                    for path, filler in [*self._instances_below(one, {}), ('::' + one.path, self._class(one, '::' + one.path, {}))]:
                        fillers.append(filler)
                        entries.append(f'  AddClass<{path}>("{_dotted(path)}", &{_plain(path)});\n')
        includes = ''.join(f'#include "{path}"\n' for path in sorted(self._needed))
        return GROUP.format(includes=includes, sole=self._sole(), fillers='\n'.join(fillers), name=name, entries=''.join(entries))

    def _sole(self):
        """What only claims to be copyable, among all that this source sees."""
        lines = ''
        for path, one in self.names.classes.items():
            if self.names.homes[path] in self._needed and not one.template and self.names.sole(path):
                lines += f'template <>\ninline constexpr bool Copyable<::{path}> = false;\n'
                if one.destructor:
                    lines += f'template <>\ninline constexpr bool Movable<::{path}> = false;\n'
        return lines

    @staticmethod
    def _enumeration(one):
        path = '::' + one.path
        members = ', '.join(f'{{"{name}", int64_t({path}::{name})}}' for name in one.enumerators)
        return (f'  AddEnum(typeid({path}), "{_dotted(path)}", TypeOf<std::underlying_type_t<{path}>>(),\n'
                f'          {{{members}}});\n')

    def _instances_below(self, one, parameters):
        """The classes that its bases make from templates."""
        for base in one.bases:
            text, _ = self._type(base, one.path.rpartition('::')[0], parameters)
            name, _, arguments = (text or '').partition('<')
            template = self.names.classes.get(name.removeprefix('::'))
            if not template or not template.template or text in self._instances:
                continue
            self._instances.add(text)
            values = [join(part) for part in split(words(arguments[:-1]))]
            meaning = dict(zip(template.template, values), **{template.name: text})
            yield from self._instances_below(template, meaning)
            yield text, self._class(template, text, meaning)

    def _class(self, one, path, parameters):
        lines = [f'static void {_plain(path)}(ClassInfo& info) {{', f'  using C_ = {path};',
                 '  Members<C_> members(info);']
        for base in one.bases:
            text, known = self._type(base, one.path.rpartition('::')[0], parameters)
            if known:
                lines.append(f'  members.Base<{text}>();')
        lines += filter(None, (self._field(one, field, parameters) for field in one.fields))
        for operation in one.operations:
            lines += self._operation(one, operation, parameters)
        for constructor in one.constructors:
            lines += self._constructor(one, constructor, parameters)
        return '\n'.join(lines) + '\n}\n'

    def _type(self, text, scope, parameters):
        """A type with full names, and whether any of them is ours. None when it names something without a body."""
        tokens, paths = self.names.resolve(text, scope, parameters)
        if any(path in self.names.announced or not self.bodies.finished(path) for path in paths):
            return None, False
        self._need(paths)
        return join(tokens), bool(paths)

    def _need(self, paths):
        for path in paths:
            home = self.names.homes[path]
            self._needed.add(home)
            if path in self.names.aliases:
                self._need(p for p in self.names.resolve(self.names.aliases[path], path)[1] if p in self.names.homes)

    def _leave_out(self, one, member, why):
        self.left_out.append(f'{self.names.homes[one.path]}:{member.line}: {one.name}.{member.name} {why}')

    def _field(self, one, field, parameters):
        text, _ = self._type(field.type, one.path, parameters)
        if not text:
            return self._leave_out(one, field, 'is of a type without a body')
        marks = [] if not (field.public or 'AUTHORED' in field.marks) or 'static' in field.marks else ['Authored']
        constant = 'static' in field.marks and 'const' in field.type.split() and not field.marks & {'constexpr', 'inline'}
        if constant or text.endswith('&') or 'thread_local' in field.marks:
            marks += ['Static'] if 'static' in field.marks else []
            marks += ['Constant'] if constant else []
            place = f'C_::{field.name}' if 'static' in field.marks else f'As<C_>(self).{field.name}'
            body = f'static auto copy = {place}; return Address(copy);' if constant else f'return Address({place});'
            return (f'  members.Field<decltype(C_::{field.name})>("{field.name}", []([[maybe_unused]] void* self) '
                    f'{{ {body} }}, {_marks(marks)});')
        return f'  members.Field<&C_::{field.name}>("{field.name}"{", Authored" if marks else ""});'

    def _operation(self, one, operation, parameters):
        if operation.marks & {'template', 'delete', '&&'}:
            return
        if 'noexcept' in operation.marks:
            return self._leave_out(one, operation, 'is noexcept: an error of a script would end the program')
        if not self.bodies.has_body(one, operation):
            return self._leave_out(one, operation, 'has no body')
        types = self._types(one, operation, parameters)
        result, _ = self._type(operation.result, one.path, parameters)
        if types is None or result is None:
            return self._leave_out(one, operation, 'names a type without a body')
        static, virtual = 'static' in operation.marks, operation.marks & {'virtual', 'override'}
        pointer = self.names.pointer(one, operation, 'C_', parameters)
        marks = [mark for mark, here in (('Static', static), ('Property', 'PROPERTY' in operation.marks),
                                         ('Pure', '0' in operation.marks)) if here]
        exact = f', {_way(operation, static, True)}' if virtual and 'Pure' not in marks else ''
        kind = 'Replaceable' if self.bodies.has_slot(one, operation) else 'Operation'
        yield (f'  members.{kind}<{pointer}>({_head(operation, len(types))}'
               f'{", " + _marks(marks) if marks or exact else ""}{exact});')
        for count in range(len(types) - 1, -1, -1):
            if not operation.parameters[count].default:
                break
            yield (f'  members.Fewer<{pointer}, {count}>({_head(operation, count)}, {_marks(marks)}, '
                   f'{_way(operation, static, False)}{exact});')

    def _constructor(self, one, constructor, parameters):
        if constructor.marks & {'template', 'delete'}:
            return
        types = self._types(one, constructor, parameters)
        if types is None:
            return self._leave_out(one, constructor, 'names a type without a body')
        for count in range(len(types), -1, -1):
            if count < len(types) and not constructor.parameters[count].default:
                break
            signature, names = _texts(constructor, count)
            kind = 'ReplaceableConstructor' if count == len(types) and self.bodies.has_slot(one, constructor) else 'Constructor'
            yield f'  members.{kind}<{", ".join(types[:count])}>("{signature}", "{names}");'

    def _types(self, one, operation, parameters):
        types = [self._type(parameter.type, one.path, parameters)[0] for parameter in operation.parameters]
        return None if None in types else types


def listing(name, parts, inside=''):
    """The source of a function that calls those of the parts."""
    declared = [*parts, name] if inside else parts
    return LIST.format(name=inside + name, declarations=''.join(f'void {part}();\n' for part in declared),
                       calls=''.join(f'  tables::{part}();\n' for part in parts))


def _plain(path):
    return re.sub(r'\W+', '_', path).strip('_')


def _dotted(path):
    return path.removeprefix('::').replace('<::', '<').replace(',::', ',').replace('::', '.')


def _marks(marks):
    return ' | '.join(marks) or '0'


def _texts(operation, count):
    """The signature that tells overloads apart, and the parameters' names."""
    shown = operation.parameters[:count]
    types = ','.join(p.type.replace('const ', '').rstrip('&') for p in shown)
    return f'({types})', ','.join(p.name or '_' for p in shown)


def _head(operation, count):
    signature, names = _texts(operation, count)
    return f'"{operation.name}", "{signature}", "{names}"'


def _way(operation, static, exact):
    """A closure that calls the operation by its name: exactly this class's version, or one with defaults."""
    if static:
        return f'[](auto&&... a) -> decltype(auto) {{ return C_::{operation.name}({FORWARD}); }}'
    name = f'C_::{operation.name}' if exact else operation.name
    return f'[](C_& self, auto&&... a) -> decltype(auto) {{ return self.{name}({FORWARD}); }}'
