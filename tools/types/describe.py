#!/usr/bin/env python3
"""describe.py PROJECT OUT: from the headers of a project, writes C++ sources that describe all classes, and copies of the
game's own sources that let scripts replace operations, into the folder OUT.
describe.py --list PROJECT OUT: prints their names.
describe.py --check OUT: fails with the problems that were found, if any. Their own step tells them without the names of all
that the first one writes."""
import gc
import sys
import zlib
from pathlib import Path

import messages
from bodies import Bodies
from cache import Cache
from names import Names
from tables import listing, sources as describe
from weave import weave

# Each program has the classes of the headers below these folders; includes are relative to them.
PROGRAMS = {'tessel': ('src',), 'tests': ('src', 'tests'), 'benchmarks': ('src', 'bench')}
ROOTS = ('src', 'tests', 'bench')


class Layout:
    """The files below one of the roots, relative to it."""

    def __init__(self, project, root):
        def find(ending):
            return sorted(str(path.relative_to(project / root)) for path in (project / root).rglob('*.' + ending))
        self.root = root
        self.headers = [path for path in find('h') if path != 'pch.h']
        self.sources = find('cpp')
        self.schemas = [f'{path.stem}.pb.h' for path in sorted((project / 'proto').glob('*.proto'))] if root == 'src' else []
        self.groups = self._groups()
        self.woven = set(filter(self._is_woven, self.sources))

    def _groups(self):
        """Which headers share a generated source: some ten classes. A group begins where the name of its first header says
        so, so that a new header leaves the other groups as they are."""
        found, folder, name = {}, None, None
        for path in self.headers:
            around = path.rpartition('/')[0]
            if around != folder or zlib.crc32(path.encode()) % 6 == 0:
                folder, name = around, f'{self.root}_{path.removesuffix(".h").replace("/", "_")}'
            found.setdefault(name, []).append(path)
        for schema in self.schemas:
            found[f'src_proto_{schema.removesuffix(".pb.h")}'] = [schema]
        return found

    def is_game(self, path):
        """The game's own rooms; among the tests, those with classes like the game's."""
        if self.root == 'src':
            return not path.startswith(('engine/', 'app/'))
        return not path.startswith('engine/') or path.startswith(('engine/script/', 'engine/types/'))

    def _is_woven(self, source):
        return self.is_game(source) and (self.root == 'src' or source.removesuffix('cpp') + 'h' in self.headers)


def write(place, text):
    """Only what is new: everything that depends on an old file stays built."""
    if not place.exists() or place.read_text() != text:
        place.parent.mkdir(parents=True, exist_ok=True)
        place.write_text(text)


def outputs(layouts, out):
    names = [f'{root}/{name}.cpp' for root in ROOTS for name in [*layouts[root].groups, root]]
    names += [f'woven/{root}/{path}' for root in ROOTS for path in sorted(layouts[root].woven)]
    return [f'{out}/{name}' for name in [*names, *(f'{program}.cpp' for program in PROGRAMS), 'problems.txt']]


def write_all(project, layouts, out):
    cache = Cache(out / 'cache')
    headers = {root: cache.read(project, root, layouts[root].headers) for root in ROOTS}
    headers['src'] |= messages.read(project / 'proto')
    sources = {root: cache.read(project, root, layouts[root].sources) for root in ROOTS}
    cache.write()
    problems = [problem for files in headers.values() for file in files.values() for problem in file.problems]
    left_out = []
    for root, layout in layouts.items():
        seen = dict.fromkeys(('src', root))
        names = Names([file for r in seen for file in headers[r].values()])
        definitions = {f'{r}/{path}': file for r in seen for path, file in [*headers[r].items(), *sources[r].items()]}
        bodies = Bodies(names, definitions, {f'{r}/{path}' for r in seen for path in layouts[r].woven})
        files = {name: [headers[root][path] for path in paths] for name, paths in layout.groups.items()}
        texts, missing, gaps = describe(names, bodies, files)
        for name, text in texts.items():
            write(out / root / f'{name}.cpp', text)
        left_out += (f'{root}/{line}\n' for line in missing)
        problems += (f'{root}/{line}' for line in gaps)
        for path in layout.woven:
            text = (project / root / path).read_text()
            try:
                write(out / 'woven' / root / path, weave(f'{root}/{path}', text, sources[root][path], bodies))
            except LookupError as problem:
                problems.append(str(problem))
        write(out / root / f'{root}.cpp', listing(root, layout.groups, 'describe::'))
    for name, roots in PROGRAMS.items():
        write(out / f'{name}.cpp', listing('RegisterTypes', roots))
    write(out / 'left-out.txt', ''.join(left_out))
    write(out / 'without-slots.txt', ''.join(
        f'src/{path}:{operation.line}: {one.name}.{operation.name}\n' for path, file in headers['src'].items()
        if layouts['src'].is_game(path) for one in file.classes for operation in one.constructors + one.operations
        if operation.body))
    write(out / 'problems.txt', '\n'.join(problems))


def main(options, out):
    if '--check' in options:
        sys.exit((out / 'problems.txt').read_text() or 0)
    project = Path(options[-1])
    layouts = {root: Layout(project, root) for root in ROOTS}
    if '--list' in options:
        print(';'.join(outputs(layouts, out)), end='')
    else:
        write_all(project, layouts, out)


if __name__ == '__main__':
    gc.disable()  # it runs for a moment, and most of what it makes stays
    main(sys.argv[1:-1], Path(sys.argv[-1]))
