"""Reads the message classes that the build generates from the schemas in proto/, as if a header declared them."""
from scan import Class, File
from source import Source


def read(folder):
    """Returns the files by the names of their generated headers."""
    found = {}
    for path in sorted(folder.glob('*.proto')):
        header = f'{path.stem}.pb.h'
        source = Source(path.read_text())
        words = source.words
        package = words.index('package') if 'package' in words else None
        space = ''.join(words[package + 1:words.index(';', package)]).replace('.', '::') if package is not None else ''
        found[header] = File(header)
        _add(found[header], source, space, None, 0, len(words))
    return found


def _add(file, source, space, outer, at, end):
    """Adds a type. Types inside a message have two names: Outer_Inner and Outer::Inner."""
    words = source.words
    while at < end:
        if words[at] in ('message', 'enum') and words[at + 2] == '{':
            name, close = words[at + 1], source.close(at + 2)
            plain = f'{outer}_{name}' if outer else name
            path = f'{space}::{plain}' if space else plain
            made = Class(plain, path, space, source.line(at), words[at], [], [])
            file.classes.append(made)
            if outer:
                file.aliases[f'{space}::{outer}::{name}' if space else f'{outer}::{name}'] = f'::{path}'
            if words[at] == 'enum':
                made.values = '::' + path.removesuffix('_' + name) if outer else ''
                made.enumerators = [words[i - 1] for i in range(at + 4, close)
                                    if words[i] == '=' and words[i - 2] in (';', '{')]
            else:
                _add(file, source, space, plain, at + 3, close)
            at = close
        at += 1
