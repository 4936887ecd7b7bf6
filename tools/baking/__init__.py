"""What the tools that make assets have in common. assets/README.md tells how one joins the build."""
import fcntl
import hashlib
import os
import pathlib
import re

PROJECT = pathlib.Path(__file__).resolve().parents[2]
SOURCES = PROJECT / "assets/Sources"
# What only trials need is made from here, and not at all for a release.
TRIALS = None if os.environ.get("TESSEL_RELEASE") else PROJECT / "tests/assets/Sources"
CACHE = pathlib.Path(os.environ.get("XDG_CACHE_HOME") or pathlib.Path.home() / ".cache") / "tessel"


def kept(recipe, make):
    """The bytes that make() gives, made once for all builds of this user: whoever wants them meanwhile waits. Recipe: a text
    with all that they depend on."""
    digest = hashlib.sha256(recipe.encode()).hexdigest()
    place = CACHE / digest[:2] / digest[2:]

    def is_there():  # when a machine's power fails, a new file may be left empty
        return place.exists() and place.stat().st_size > 0
    if is_there():
        return place.read_bytes()
    place.parent.mkdir(parents=True, exist_ok=True)
    with open(place.with_suffix(".lock"), "w") as lock:
        fcntl.flock(lock, fcntl.LOCK_EX)
        if not is_there():
            draft = place.with_suffix(".new")  # a build that dies leaves no half
            draft.write_bytes(make())
            draft.replace(place)
        pathlib.Path(lock.name).unlink(missing_ok=True)
    return place.read_bytes()


def by_name(paths):
    """As people count: "Level100" comes behind "Level99"."""
    return sorted(paths, key=lambda path: [int(part) if part.isdigit() else part for part in re.split(r"(\d+)", path.name)])


def write(path, content):
    """A text or bytes, with the folders that it needs. A full disk leaves what was there: it may be somebody's work."""
    path.parent.mkdir(parents=True, exist_ok=True)
    draft = path.with_name(f".{path.name}~")  # which no package takes along, and no editor keeps the last version in
    draft.write_bytes(content.encode() if isinstance(content, str) else content)
    draft.replace(path)
