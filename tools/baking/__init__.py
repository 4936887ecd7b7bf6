"""Functions that all tools for making assets share. assets/README.md explains how to add such a tool to the build."""
import fcntl
import hashlib
import os
import pathlib
import re

PROJECT = pathlib.Path(__file__).resolve().parents[2]
SOURCES = PROJECT / "assets/Sources"
# Assets that only tests need are made from this folder. Releases don't contain them.
TRIALS = None if os.environ.get("TESSEL_RELEASE") else PROJECT / "tests/assets/Sources"
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME") or pathlib.Path.home() / ".cache") / "tessel"


def cached(recipe, make):
    """Returns the bytes that make() returns, from a cache that all builds of this user share. If another build is making
    them now, waits for it. `recipe` is a text with everything that the bytes depend on."""
    digest = hashlib.sha256(recipe.encode()).hexdigest()
    place = CACHE / digest[:2] / digest[2:]

    def is_there():  # checks the size too, because a new file may be empty after a power failure
        return place.exists() and place.stat().st_size > 0
    if is_there():
        return place.read_bytes()
    place.parent.mkdir(parents=True, exist_ok=True)
    with open(place.with_suffix(".lock"), "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        if not is_there():
            draft = place.with_suffix(".new")  # renamed at the end, so that a killed build leaves no incomplete file
            draft.write_bytes(make())
            draft.replace(place)
        pathlib.Path(lock.name).unlink(missing_ok=True)
    return place.read_bytes()


def source_files(folder, pattern):
    """Returns the files that fit the pattern, sorted by the numbers in their names: "Level99" is before "Level100". Leaves out
    hidden files, because a Mac creates some beside the files of a shared folder."""
    files = [path for path in folder.glob(pattern) if path.is_file() and not path.name.startswith(".")]
    return sorted(files, key=lambda path: [int(part) if part.isdigit() else part for part in re.split(r"(\d+)", path.name)])


def write(path, content):
    """Writes a text or bytes, and creates missing folders. The file is replaced atomically, so it isn't damaged if the disk
    is full."""
    path.parent.mkdir(parents=True, exist_ok=True)
    # A name for the unfinished file. The build ignores such names, and no editor uses this one for its backups.
    draft = path.with_name(f".{path.name}~")
    draft.write_bytes(content.encode() if isinstance(content, str) else content)
    draft.replace(path)
