"""Which operations have a body, and which of them a slot for a script's replacement."""
from fnmatch import fnmatch
from pathlib import Path


class Bodies:
    def __init__(self, names, files, woven):
        """Files: all of them by their paths; woven: the paths of those that are compiled with guards."""
        self.names = names
        self.woven = woven
        self.homes = {}  # of the definitions outside of classes
        for path, file in files.items():
            for definition in file.definitions:
                owner = self.owner(definition)
                if owner:
                    self.homes.setdefault(_key(owner, definition.operation), set()).add(path)
        lines = (line.partition('#')[0].strip() for line in (Path(__file__).parent / 'no-slots.txt').read_text().splitlines())
        self._without = [line for line in lines if line]
        self._excepted, self._missing, self._finished = {}, {}, {}

    def owner(self, definition):
        """The path of the class that a definition belongs to; None when no header has it."""
        scope, _, name = definition.owner.rpartition('::')
        return self.names.find(name, scope)

    def is_woven(self, one, operation):
        """Whether its body stands in a source that is compiled with guards."""
        return not operation.body and bool(self.woven & self.homes.get(_key(one.path, operation), set()))

    def has_slot(self, one, operation):
        """Whether it has a guard there."""
        return bool(self.is_woven(one, operation)
                    and not one.template and not operation.marks & {'default', 'delete', '0', 'template', 'noexcept'}
                    and not self._is_excepted(one))

    def _is_excepted(self, one):
        if one.path not in self._excepted:
            home = self.names.homes[one.path]
            self._excepted[one.path] = any(fnmatch(home if '/' in pattern else one.name, pattern) for pattern in self._without)
        return self._excepted[one.path]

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
                    or _key(one.path, operation) in self.homes)

    def finished(self, path):
        """Whether everything that the compiler needs to make and know an object has a body."""
        if path not in self._finished:
            self._finished[path] = True  # for those that lead back here
            one = self.names.classes.get(path)
            self._finished[path] = not one or (
                all(self._has_own_body(one, operation) for operation in
                    [*one.constructors, *filter(None, [one.destructor]),
                     *(o for o in one.operations if o.marks & {'virtual', 'override'})])
                and all(map(self.finished, self.names.parts(one))))
        return self._finished[path]


def _key(owner, operation):
    return owner, operation.name, len(operation.parameters)
