"""Caches what the scanner has read. The keys are the contents of each file and of the scanner itself."""
import hashlib
import pickle
from concurrent.futures import ProcessPoolExecutor
from pathlib import Path

import scan

MANY = 200  # number of files from which parallel processes are faster


class Cache:
    """Has one file for each folder of the project. It is rewritten if something in the folder has changed."""

    def __init__(self, place):
        self.place = place
        self.scanner = hashlib.sha1(b''.join(path.read_bytes() for path in sorted(Path(__file__).parent.glob('*.*')))).digest()
        place.mkdir(parents=True, exist_ok=True)

    def read(self, root, texts):
        """Returns the declarations of each file. `texts`: contents by path."""
        known, missing = {}, []
        folders = {}
        for path in texts:
            folders.setdefault(path.rpartition('/')[0], []).append(path)
        for folder, paths in folders.items():
            before = self._load(root, folder)
            for path in paths:
                key = hashlib.sha1(self.scanner + texts[path].encode()).digest()
                known[path] = before.get((path, key)), key
                if not known[path][0]:
                    missing.append(path)
        for path, file in zip(missing, self._scan(root, missing, [texts[path] for path in missing])):
            known[path] = file, known[path][1]
        for folder in {path.rpartition('/')[0] for path in missing}:
            content = {(path, known[path][1]): known[path][0] for path in folders[folder]}
            self._at(root, folder).write_bytes(pickle.dumps(content, pickle.HIGHEST_PROTOCOL))
        return {path: file for path, (file, _) in known.items()}

    def _at(self, root, folder):
        return self.place / f'{root}/{folder}'.replace('/', '_')

    def _load(self, root, folder):
        try:
            return pickle.loads(self._at(root, folder).read_bytes())
        except Exception:  # any damaged cache file is replaced
            return {}

    @staticmethod
    def _scan(root, paths, texts):
        roots = [root] * len(paths)
        if len(paths) < MANY:
            return map(scan.read, roots, paths, texts)
        with ProcessPoolExecutor() as pool:
            return list(pool.map(scan.read, roots, paths, texts, chunksize=20))
