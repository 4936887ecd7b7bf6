"""What earlier runs have read, by the content of each file and of the scanner itself."""
import hashlib
import pickle
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import scan

MANY = 200  # from so many files on, processes side by side are worth their start


class Cache:
    def __init__(self, place):
        self.place = place
        self.scanner = hashlib.sha1(b''.join(path.read_bytes() for path in sorted(Path(__file__).parent.glob('*.py')))).digest()
        try:
            self.known = pickle.loads(place.read_bytes())
        except Exception:  # it is made anew, whatever is wrong with it
            self.known = {}
        self.used = {}

    def read(self, project, root, paths):
        """What each file declares."""
        texts = [(project / root / path).read_text() for path in paths]
        keys = [hashlib.sha1(f'{root}/{path}\n{text}'.encode() + self.scanner).digest() for path, text in zip(paths, texts)]
        missing = [(key, path, text) for key, path, text in zip(keys, paths, texts) if key not in self.known]
        if missing:
            new, changed, content = zip(*missing)
            self.known.update(zip(new, self._scan(root, changed, content)))
        self.used.update((key, self.known[key]) for key in keys)
        return {path: self.known[key] for path, key in zip(paths, keys)}

    @staticmethod
    def _scan(root, paths, texts):
        roots = [root] * len(paths)
        if len(paths) < MANY:
            return list(map(scan.read, roots, paths, texts))
        with ProcessPoolExecutor() as pool:
            return list(pool.map(scan.read, roots, paths, texts, chunksize=20))

    def write(self):
        if self.used.keys() != self.known.keys() or not self.place.exists():
            self.place.parent.mkdir(parents=True, exist_ok=True)
            self.place.write_bytes(pickle.dumps(self.used, pickle.HIGHEST_PROTOCOL))
