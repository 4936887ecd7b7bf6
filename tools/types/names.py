"""Finds out which types the names in the program's declarations refer to."""
from functools import cached_property

from source import join, words

# Pointer and function templates. Their element type may be incomplete.
SHARING = {'Ref', 'Link', 'Always', 'Asset', 'Shared', 'shared_ptr', 'weak_ptr', 'Callback', 'function'}


# Types that mean the same in every scope.
PLAIN = {'const', 'void', 'bool', 'int', 'float', 'double', 'std::string', 'const std::string&', 'std::vector<int>',
         'std::vector<std::string>', 'const std::vector<int>&', 'const std::vector<std::string>&'}


class Names:
    """All types of the scanned headers, by path."""

    def __init__(self, headers):
        self.classes, self.aliases, self.homes, self.announced = {}, {}, {}, set()
        self.usings, self.hashes = {}, {}
        for file in headers:
            for one in file.classes:
                self.classes[one.path] = one
                self.homes[one.path] = file.path
            for path, target in file.aliases.items():
                self.aliases[path] = target
                self.homes[path] = file.path
            self.announced |= file.announced
            for scope, space in file.usings:
                self.usings.setdefault(scope, []).append(space)
        self.announced -= self.homes.keys()
        self._found, self._resolved, self._sole, self._fixed = {}, {}, {}, {}
        for file in headers:
            for scope, text in file.hashes:
                self.hashes.update(dict.fromkeys(self.resolve(text, scope)[1], file.path))

    def find(self, name, scope):
        """Returns the path of the type that a name refers to in this scope. The name may include some of its own scopes. None
        if there is no such type."""
        key = name, scope
        if key not in self._found:
            self._found[key] = self._search(name, scope)
        return self._found[key]

    def _search(self, name, scope):
        while True:
            for seen in scope, *self.usings.get(scope, ()):
                if found := self._member(name, seen):
                    return found
            if not scope:  # the game can use the engine's names without the namespace
                return self._member(name, 'engine')
            scope = scope.rpartition('::')[0]

    def _member(self, name, scope):
        """Returns a type that is declared in this class or namespace, or inherited from a base class."""
        path = f'{scope}::{name}' if scope else name
        if path in self.homes or path in self.announced:
            return path
        for base in self.classes[scope].bases if scope in self.classes else ():
            above = self.find(base.split('<')[0], scope.rpartition('::')[0])
            found = above and above != scope and self._member(name, above)
            if found:
                return found
        return None

    def resolve(self, text, scope, parameters=None):
        """Returns a type with full names, the paths of all types in it, and the paths of those that must be complete.
        `parameters`: arguments for the parameters of a template."""
        if parameters:
            return self._resolve(text, scope, parameters)
        if text in PLAIN:
            return text, (), ()
        key = text, scope
        if key not in self._resolved:
            self._resolved[key] = self._resolve(text, scope, {})
        return self._resolved[key]

    def _resolve(self, text, scope, parameters):
        tokens = words(text)
        out, paths, contained, at = [], [], [], 0
        sharing = []  # for each open angle bracket: True if its content may be incomplete
        while at < len(tokens):
            end = at + 1
            if tokens[at].isidentifier() and tokens[at] != 'const' or tokens[at] == '::':
                while end < len(tokens) and (tokens[end] == '::' or tokens[end].isidentifier() and tokens[end - 1] == '::'):
                    end += 1
            name = ''.join(tokens[at:end])
            found = None
            if name in parameters:
                name, mentioned, held = self.resolve(parameters[name], '')
                paths += mentioned
                if not any(sharing) and tokens[end:end + 1] != ['*']:
                    contained += held
            elif (name[0].isidentifier() or end > at + 1) and not name.startswith('std::') and name not in PLAIN:
                found = self.find(name.removeprefix('::'), '' if name.startswith('::') else scope)
            elif name == '<':
                sharing.append(tokens[at - 1] in SHARING)
            elif name == '>':
                sharing.pop()
            if found:
                paths.append(found)
                if not any(sharing) and tokens[end:end + 1] != ['*']:
                    contained.append(found)
            out.append('::' + found if found else name)
            at = end
        return join(out), paths, contained

    def pointer(self, one, operation, owner, parameters=None):
        """Returns the C++ expression for a pointer to an operation. `owner`: name of the class in that expression."""
        plain = f'&{owner}::{operation.name}'
        if sum(other.name == operation.name for other in one.operations) == 1 and operation.name not in one.borrowed:
            return plain
        result, *types = (self.resolve(text, one.path, parameters)[0]
                          for text in [operation.result, *(parameter.type for parameter in operation.parameters)])
        scope = '' if 'static' in operation.marks else f'{owner}::'
        tail = ' const' if 'const' in operation.marks else ''
        return f'static_cast<{result} ({scope}*)({", ".join(types)}){tail}>({plain})'

    def parts(self, one):
        """Returns the classes of its bases and of its members."""
        for text in one.bases + [field.type for field in one.fields if 'static' not in field.marks]:
            if not text.endswith('&'):
                yield from self.resolve(text, one.path)[2]

    def is_move_only(self, path):
        """True if the class has a member that can't be copied, although C++ may report the class as copyable."""
        if path not in self._sole:
            self._sole[path] = False  # ends the recursion if classes contain each other
            one = self.classes.get(path)
            self._sole[path] = bool(one) and not _copies(one) and (any('unique_ptr' in field.type or 'Owned<' in field.type for field in one.fields)
                                                                   or any(map(self.is_move_only, self.parts(one))))
        return self._sole[path]

    def is_unassignable(self, path):
        """True if the class has a constant member, so that it can't be assigned, although C++ may report it as assignable."""
        if path not in self._fixed:
            self._fixed[path] = False
            one = self.classes.get(path)
            self._fixed[path] = bool(one) and (any(_is_fixed(field) for field in one.fields) or any(map(self.is_unassignable, self.parts(one))))
        return self._fixed[path]

    def lineage(self, path):
        """Returns a class and all its bases."""
        if one := self.classes.get(path):
            yield one
            for base in one.bases:
                above = self.find(base.split('<')[0].removeprefix('::'), path.rpartition('::')[0])
                if above != path:
                    yield from self.lineage(above)

    def is_untracked(self, path):
        """True if a class can't be copied as a value and isn't Tracked either, so that a script can't know when the object is
        destroyed. False for interfaces, because the object behind one may be Tracked."""
        line = list(self.lineage(path))
        if not line or any(one.path == 'engine::Tracked' or any('Tracked' in base for base in one.bases) for one in line):
            return False
        if not any('static' not in field.marks for one in line for field in one.fields):
            return False
        return self.is_move_only(path) or any('virtual' in operation.marks or operation.name == one.name and 'delete' in operation.marks
                                      for one in line for operation in [*one.operations, *one.constructors])

    @cached_property
    def unassignable_types(self):
        return [path for path, one in self.classes.items() if not one.template and self.is_unassignable(path)]

    @cached_property
    def move_only_types(self):
        return [path for path, one in self.classes.items() if not one.template and self.is_move_only(path)]


def _copies(one):
    """True if the class declares its own copy constructor."""
    return any([parameter.type for parameter in made.parameters] == [f'const {one.name}&'] and 'delete' not in made.marks
               for made in one.constructors)


def _is_fixed(field):
    constant = field.type.endswith(('&', 'const')) or field.type.startswith('const ') and not field.type.endswith('*')
    return constant and 'static' not in field.marks
