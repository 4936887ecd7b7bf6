#!/usr/bin/env python3
"""describe.py [--list] PROJECT OUT: describes the classes in all headers of the project, as C++ sources in the folder OUT.
With --list it only prints the names of those sources."""
import sys
import zlib
from pathlib import Path

from cache import Cache
from names import Names
from tables import Tables, program

# Each program lists the classes of the headers below these folders; includes are relative to them.
PROGRAMS = {'tessel': ('src',), 'tests': ('src', 'tests'), 'benchmarks': ('src', 'bench')}
ROOTS = ('src', 'tests', 'bench')


def paths(project, root, ending):
    return sorted(str(path.relative_to(project / root)) for path in (project / root).rglob('*.' + ending)
                  if path.name != 'pch.h')


def groups(project, root):
    """Which headers share a source: some ten classes. A group begins where the name of its first header says so, and a
    new header leaves the other groups as they are."""
    found, folder, name = {}, None, None
    for path in paths(project, root, 'h'):
        around = path.rpartition('/')[0]
        if around != folder or zlib.crc32(path.encode()) % 6 == 0:
            folder, name = around, f'{root}_{path.removesuffix(".h").replace("/", "_")}'
        found.setdefault(name, []).append(path)
    return found


def write(place, text):
    """Only what is new: everything that depends on an old file stays built."""
    if not place.exists() or place.read_text() != text:
        place.parent.mkdir(parents=True, exist_ok=True)
        place.write_text(text)


def main(arguments):
    project, out = Path(arguments[-2]), Path(arguments[-1])
    found = {root: groups(project, root) for root in ROOTS}
    if arguments[0] == '--list':
        names = [f'{root}/{name}' for root in ROOTS for name in found[root]] + list(PROGRAMS)
        return print(';'.join(f'{out}/{name}.cpp' for name in names), end='')

    cache = Cache(out / 'cache')
    files = {root: cache.read(project, root, [path for group in found[root].values() for path in group]) for root in ROOTS}
    sources = {root: cache.read(project, root, paths(project, root, 'cpp')) for root in ROOTS}
    cache.write()
    problems = [problem for root in ROOTS for file in files[root].values() for problem in file.problems]
    if problems:
        sys.exit('\n'.join(problems))

    left_out = []
    for root in ROOTS:
        seen = dict.fromkeys(('src', root))
        tables = Tables(Names([file for r in seen for file in files[r].values()],
                              [file for r in seen for file in sources[r].values()]))
        for name, members in found[root].items():
            write(out / root / f'{name}.cpp', tables.group(name, [files[root][path] for path in members]))
        left_out += (f'{root}/{line}\n' for line in tables.left_out)
    for name, roots in PROGRAMS.items():
        write(out / f'{name}.cpp', program([group for root in roots for group in found[root]]))
    write(out / 'left-out.txt', ''.join(left_out))


if __name__ == '__main__':
    main(sys.argv[1:])
