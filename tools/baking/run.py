"""run.py FOLDER [NAME]: runs every tools/NAME/bake.py whose inputs have changed, or only the one that is named. The results
are in FOLDER/NAME. The inputs of a tool are its own folder and all other files of the project that it reads."""
import fcntl
import hashlib
import json
import os
import pathlib
import runpy
import shutil
import signal
import subprocess
import sys
import threading
import time
import traceback
from concurrent.futures import ThreadPoolExecutor

# Processors with AVX-512 calculate sines and powers a little differently. Without AVX-512, all PCs make the same files.
# Otherwise an update from another machine would contain pictures and sounds that players already have.
SAME_NUMBERS = {"NPY_DISABLE_CPU_FEATURES": "AVX512F AVX512_SKX", "PYTHONWARNINGS": "ignore:During parsing environment"}
TOOLS = pathlib.Path(__file__).resolve().parents[1]
PROJECT = TOOLS.parent


def content_digest(path):
    """Returns a text that changes with the content of a file, or with the list of files in a folder."""
    if path.is_dir():
        return " ".join(sorted(set(os.listdir(path)) - {"__pycache__"}))
    return hashlib.sha1(path.read_bytes()).hexdigest() if path.exists() else None


def is_fresh(folder, name):
    try:
        inputs = json.loads((folder / f"{name}.inputs").read_text())
    except (OSError, ValueError):
        return False
    # checks the sizes too, because files may be empty after a power failure
    made = [path for path in (folder / name).rglob("*") if path.is_file()]
    return bool(made) and all(path.stat().st_size for path in made) \
        and all(content_digest(PROJECT / path) == before for path, before in inputs.items())


def is_input(path, folder):
    return "__pycache__" not in path.parts and path != TOOLS and not path.is_relative_to(folder) \
        and any(path.is_relative_to(PROJECT / room) for room in ("tools", "assets", "src", "tests"))


def record_inputs(folder):
    """Returns a dict that records every file or folder that is opened from now on, with its state at that time. If one changes
    while the tool runs, the tool runs again next time."""
    seen = {}

    def note(event, arguments):
        if event in ("open", "os.listdir", "os.scandir") and isinstance(arguments[0], (str, os.PathLike)):
            path = pathlib.Path(os.path.abspath(arguments[0]))
            if path not in seen and is_input(path, folder):
                seen[path] = None  # set first, because content_digest() opens the file and calls note() again
                seen[path] = content_digest(path)
    sys.addaudithook(note)
    return seen


def replace_results(fresh, out):
    """Replaces the old results by the new ones. Unchanged files keep their dates, so they are not packed again."""
    for old in [path for path in out.rglob("*") if path.is_file()]:
        new = fresh / old.relative_to(out)
        if new.is_file() and new.read_bytes() == old.read_bytes():
            old.replace(new)
    shutil.rmtree(out, ignore_errors=True)
    fresh.rename(out)


def error_message(fault):
    """Returns the message of an error. It begins with the innermost line of tools/ that was running, and ends with the calls
    that led there."""
    way = [f"{frame.filename}:{frame.lineno}" for frame in traceback.extract_tb(fault.__traceback__)
           if pathlib.Path(frame.filename).is_relative_to(TOOLS) and frame.filename != __file__]
    if isinstance(fault, SyntaxError):
        way.append(f"{fault.filename}:{fault.lineno}")
    return f"{way.pop()}: {traceback.format_exception_only(fault)[-1].strip()}" + "".join(f"\n    reached from {place}" for place in reversed(way))


def bake(folder, name):
    home, fresh, inputs = TOOLS / name, folder / f"{name}.new", folder / f"{name}.inputs"
    shutil.rmtree(fresh, ignore_errors=True)
    fresh.mkdir(parents=True)
    inputs.unlink(missing_ok=True)
    tools = {path: content_digest(path) for path in TOOLS.rglob("*") if is_input(path, folder)}
    sys.argv, sys.path[0] = [str(home / "bake.py"), str(fresh)], str(home)
    sys.path.append(str(TOOLS))
    seen = record_inputs(folder)
    try:
        runpy.run_path(sys.argv[0], run_name="__main__")
    except SystemExit as end:
        if end.code:
            raise
    except Exception as fault:
        sys.exit(error_message(fault))
    modules = {getattr(module, "__file__", None) for module in list(sys.modules.values())}
    own = {path: before for path, before in tools.items() if path.is_relative_to(home) or str(path) in modules}
    replace_results(fresh, folder / name)
    inputs.write_text(json.dumps({str(path.relative_to(PROJECT)): before for path, before in sorted((own | seen).items())}))


def print_progress(lock):
    """Prints the number of rendered pictures every second. Also counts those of another run that this one waits for."""
    while True:
        time.sleep(1)
        if count := os.fstat(lock.fileno()).st_size:
            print(f"\rPictures rendered: {count}", end="", flush=True)


def main(folder, name=None):
    folder = pathlib.Path(folder).resolve()
    if "BAKING_TURNS" in os.environ:
        return bake(folder, name)
    folder.mkdir(parents=True, exist_ok=True)
    one_at_a_time = open(folder / "lock", "a")  # a second run waits here, and then finds everything finished
    if sys.stdout.isatty():
        threading.Thread(target=print_progress, args=[one_at_a_time], daemon=True).start()
    fcntl.flock(one_at_a_time, fcntl.LOCK_EX)
    one_at_a_time.truncate(0)
    due = [name] if name else [tool.parent.name for tool in sorted(TOOLS.glob("*/bake.py")) if not is_fresh(folder, tool.parent.name)]
    # One byte in this pipe allows one picture to be rendered, see tracing.rendering_slot(). There are two for each core, because
    # POV-Ray is idle for half of a small picture's time.
    ends, turns = os.pipe(), bytes(2 * os.cpu_count())
    os.write(ends[1], turns)
    handed = *ends, one_at_a_time.fileno()  # child processes that outlive this one keep the lock
    surroundings = {**os.environ, **SAME_NUMBERS, "BAKING_TURNS": "{} {} {}".format(*handed)}

    told = []

    def has_failed(name):
        tool = subprocess.run([sys.executable, __file__, folder, name], env=surroundings, pass_fds=handed, stderr=subprocess.PIPE)
        if tool.stderr not in told:  # prints each error only once, although several tools may report it
            told.append(tool.stderr)
            sys.stderr.buffer.write(tool.stderr)
        if tool.returncode:
            # The failed tool may have taken bytes from the pipe without returning them. Add new bytes; otherwise the
            # other tools would wait forever.
            os.write(ends[1], turns)
        if tool.returncode and not tool.stderr:  # the tool was killed
            print(f"tools/{name}/bake.py has failed", file=sys.stderr)
        return tool.returncode
    with ThreadPoolExecutor(len(due) + 1) as pool:
        failed = [*pool.map(has_failed, due)]
    sys.exit(any(failed))


if __name__ == "__main__":
    signal.signal(signal.SIGINT, signal.SIG_DFL)  # shells start background jobs with SIGINT ignored
    main(*sys.argv[1:])
