"""run.py FOLDER: runs every tools/NAME/bake.py whose inputs have changed, and leaves what it makes in FOLDER/NAME.
run.py FOLDER NAME: runs that one. Its inputs are its own folder and whatever else of the project it is seen to read."""
import fcntl
import hashlib
import json
import os
import pathlib
import runpy
import shutil
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor

TOOLS = pathlib.Path(__file__).resolve().parents[1]
PROJECT = TOOLS.parent


def state(path):
    """What tells whether a file, or the list of a folder, has changed."""
    if path.is_dir():
        return " ".join(sorted(set(os.listdir(path)) - {"__pycache__"}))
    return hashlib.sha1(path.read_bytes()).hexdigest() if path.exists() else None


def is_fresh(folder, name):
    try:
        inputs = json.loads((folder / f"{name}.inputs").read_text())
    except (OSError, ValueError):
        return False
    return (folder / name).is_dir() and all(state(PROJECT / path) == before for path, before in inputs.items())


def watch():
    """The paths that are opened or listed from now on."""
    seen = set()

    def note(event, arguments):
        if event in ("open", "os.listdir", "os.scandir") and isinstance(arguments[0], (str, os.PathLike)):
            seen.add(os.path.abspath(arguments[0]))
    sys.addaudithook(note)
    return seen


def take_over(fresh, out):
    """Files that are as they were keep their dates, so that they are not packed again."""
    for old in [path for path in out.rglob("*") if path.is_file()]:
        new = fresh / old.relative_to(out)
        if new.is_file() and new.read_bytes() == old.read_bytes():
            old.replace(new)
    shutil.rmtree(out, ignore_errors=True)
    fresh.rename(out)


def bake(folder, name):
    home, fresh, inputs = TOOLS / name, folder / f"{name}.new", folder / f"{name}.inputs"
    shutil.rmtree(fresh, ignore_errors=True)
    fresh.mkdir(parents=True)
    inputs.unlink(missing_ok=True)
    sys.argv, sys.path[0] = [str(home / "bake.py"), str(fresh)], str(home)
    sys.path.append(str(TOOLS))
    seen = watch()
    try:
        runpy.run_path(sys.argv[0], run_name="__main__")
    except SystemExit as end:
        if end.code:
            raise
    modules = [getattr(module, "__file__", None) for module in list(sys.modules.values())]
    paths = {home, *home.rglob("*"), *map(pathlib.Path, filter(None, [*seen, *modules]))}
    own = [path for path in paths if "__pycache__" not in path.parts and not path.is_relative_to(folder)
           and any(path.is_relative_to(PROJECT / room) for room in ("tools", "assets", "src", "tests"))]
    take_over(fresh, folder / name)
    inputs.write_text(json.dumps({str(path.relative_to(PROJECT)): state(path) for path in sorted(own)}))


def main(folder, name=None):
    folder = pathlib.Path(folder).resolve()
    if name:
        return bake(folder, name)
    folder.mkdir(parents=True, exist_ok=True)
    one_at_a_time = open(folder / "lock", "w")  # who comes second finds everything done
    fcntl.flock(one_at_a_time, fcntl.LOCK_EX)
    due = [tool.parent.name for tool in sorted(TOOLS.glob("*/bake.py")) if not is_fresh(folder, tool.parent.name)]
    ends, turns = os.pipe(), bytes(2 * os.cpu_count())  # POV-Ray sleeps for half of a small picture's time
    os.write(ends[1], turns)
    surroundings = {**os.environ, "BAKING_TURNS": "{} {}".format(*ends)}

    def has_failed(name):
        status = subprocess.run([sys.executable, __file__, folder, name], env=surroundings, pass_fds=ends).returncode
        if status:
            os.write(ends[1], turns)  # it may have taken some with it, for which the others would wait for ever
        return status
    with ThreadPoolExecutor(len(due) + 1) as pool:
        failed = [f"tools/{name}/bake.py has failed" for name, status in zip(due, pool.map(has_failed, due)) if status]
    sys.exit("\n".join(failed) or 0)


if __name__ == "__main__":
    main(*sys.argv[1:])
