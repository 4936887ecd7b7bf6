"""What a name means where it stands."""
from source import words

SHARING = ('Ref', 'Asset', 'Shared', 'std::shared_ptr', 'std::weak_ptr', 'Callback', 'std::function')


class Names:
    """All types of the scanned headers by their paths. The sources tell which operations have bodies."""

    def __init__(self, headers, sources):
        files = [*headers, *sources]
        self.classes, self.aliases, self.homes, self.announced = {}, {}, {}, set()
        for file in headers:
            for one in file.classes:
                self.classes[one.path] = one
                self.homes[one.path] = file.path
            for path, target in file.aliases.items():
                self.aliases[path] = target
                self.homes[path] = file.path
            self.announced |= file.announced
        self.announced -= self.homes.keys()
        self._found, self._sole, self._finished, self._missing = {}, {}, {}, {}
        self.bodies = {self._body(operation) for file in files for operation in file.operations}

    def _body(self, operation):
        scope, _, owner = operation.owner.rpartition('::')
        return self.find(owner, scope), operation.name, len(operation.parameters)

    def find(self, name, scope):
        """The path of the type that a name, perhaps with some of its scopes, means inside of a scope; or None."""
        key = name, scope
        if key not in self._found:
            self._found[key] = self._search(name, scope)
        return self._found[key]

    def _known(self, path):
        return path in self.homes or path in self.announced

    def _search(self, name, scope):
        while True:
            path = f'{scope}::{name}' if scope else name
            if self._known(path):
                return path
            if scope in self.classes:
                for base in self.classes[scope].bases:
                    found = self.find(base.split('<')[0], scope.rpartition('::')[0])
                    inherited = found and found != scope and self._inherited(name, found)
                    if inherited:
                        return inherited
            if not scope:
                return self._platform(name)
            scope = scope.rpartition('::')[0]

    def _inherited(self, name, base):
        path = f'{base}::{name}'
        if self._known(path):
            return path
        for further in self.classes[base].bases if base in self.classes else ():
            found = self.find(further.split('<')[0], base.rpartition('::')[0])
            inherited = found and self._inherited(name, found)
            if inherited:
                return inherited
        return None

    def _platform(self, name):
        """The game sees the platform's names as its own."""
        path = f'engine::{name}'
        return path if self._known(path) else None

    def resolve(self, text, scope, parameters=None):
        """The same type with full names, and the paths that it mentions. Parameters: what stands for those of a template."""
        tokens = words(text)
        out, paths, at = [], [], 0
        while at < len(tokens):
            if not (tokens[at].isidentifier() or tokens[at] == '::'):
                out.append(tokens[at])
                at += 1
                continue
            end = at + 1
            while end < len(tokens) and (tokens[end] == '::' or tokens[end].isidentifier() and tokens[end - 1] == '::'):
                end += 1
            name = ''.join(tokens[at:end])
            if parameters and name in parameters:
                out.append(parameters[name])
            else:
                found = self.find(name.removeprefix('::'), '' if name.startswith('::') else scope)
                if found:
                    paths.append(found)
                out.append('::' + found if found else name)
            at = end
        return out, paths

    def _parts(self, one):
        """The classes of its bases and of the values that lie in it."""
        for text in one.bases + [field.type for field in one.fields if 'static' not in field.marks]:
            tokens = words(text)
            if not ('*' in tokens or '&' in tokens or text.startswith(SHARING)):
                yield from self.resolve(text, one.path)[1]

    def sole(self, path):
        """Whether a class owns something in a way that forbids copies, though C++ may take it for copyable."""
        if path not in self._sole:
            self._sole[path] = False  # for those that lead back here
            one = self.classes.get(path)
            self._sole[path] = bool(one) and (
                any('unique_ptr' in field.type for field in one.fields if not field.type.startswith(SHARING))
                or any(map(self.sole, self._parts(one))))
        return self._sole[path]

    def has_body(self, one, operation):
        """Also that of whatever its own class does for it."""
        if one.path not in self._missing:
            missing = {other.name for other in one.operations if not self._has_own_body(one, other)}
            while more := {other.name for other in one.operations if missing & other.uses} - missing:
                missing |= more
            self._missing[one.path] = missing
        return operation.name not in self._missing[one.path]

    def _has_own_body(self, one, operation):
        return bool(operation.body or operation.marks & {'default', 'delete', '0'} or one.template
                    or (one.path, operation.name, len(operation.parameters)) in self.bodies)

    def finished(self, path):
        """Whether everything that the compiler needs to make and know an object has a body."""
        if path not in self._finished:
            self._finished[path] = True  # for those that lead back here
            one = self.classes.get(path)
            self._finished[path] = not one or (
                all(self._has_own_body(one, operation) for operation in
                    [*one.constructors, *filter(None, [one.destructor]),
                     *(o for o in one.operations if o.marks & {'virtual', 'override'})])
                and all(map(self.finished, self._parts(one))))
        return self._finished[path]
