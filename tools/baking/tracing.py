"""Solids become pictures by POV-Ray."""
import contextlib
import os
import pathlib
import subprocess
import tempfile

from baking import kept

SMOOTH = "+A0.3", "+AM2", "+R2"  # a tenth instead of 0.3 takes a third longer, and looks the same
TRIES = 3  # on a crowded machine its threads may start too late, and it gives up


@contextlib.contextmanager
def turn():
    """Tools that bake at the same time trace no more pictures at once than there are cores: run.py has put a byte for each
    into a pipe. It counts the bytes in its lock, one for each picture."""
    ends = [int(end) for end in os.environ.get("BAKING_TURNS", "").split()]
    taken = ends and os.read(ends[0], 1)
    try:
        yield
    finally:
        if taken:
            os.write(ends[1], taken)
            os.write(ends[2], taken)


def traced(scene, options, files=None, recipe=""):
    """The picture's file. Files: others beside the scene, by name; recipe tells them apart, if the scene does not.
    Options should have +WT1: with more threads the indirect light falls differently each time."""
    command = ["povray", "+Ia.pov", *options]

    def run():
        with turn(), tempfile.TemporaryDirectory() as name:
            folder = pathlib.Path(name)
            for file, content in {"a.pov": scene.encode(), **(files or {})}.items():
                (folder / file).write_bytes(content)
            for left in reversed(range(TRIES)):
                done = subprocess.run(command, cwd=folder, capture_output=True, text=True)
                if not done.returncode:
                    return (folder / "a.png").read_bytes()
                if not left or "Timed out waiting for worker thread" not in done.stderr:
                    raise RuntimeError(done.stderr[-900:])
    return kept(scene + " ".join(options) + recipe, run)
