"""Renders 3D scenes to pictures with POV-Ray."""
import contextlib
import os
import pathlib
import subprocess
import tempfile

from baking import cached

SMOOTH = "+A0.3", "+AM2", "+R2"  # anti-aliasing; +A0.1 takes a third longer and looks the same
TRIES = 3  # POV-Ray sometimes fails to start its threads in time if the machine is busy


@contextlib.contextmanager
def rendering_slot():
    """Waits until a picture may be rendered. Tools that run at the same time share one limit, two pictures for each core:
    run.py puts a byte for each into a pipe. For the progress display, a byte is added to run.py's lock for each finished
    picture."""
    ends = [int(end) for end in os.environ.get("BAKING_TURNS", "").split()]
    taken = ends and os.read(ends[0], 1)
    try:
        yield
    finally:
        if taken:
            os.write(ends[1], taken)
            os.write(ends[2], taken)


def traced(scene, options, files=None, recipe=""):
    """Returns the content of the rendered picture's file. `files`: other files that the scene needs, by name. The result is
    cached by the scene's text, the options and `recipe`, so `recipe` must change if only `files` change. `options` should
    contain +WT1: with more threads, indirect light differs from run to run."""
    command = ["povray", "+Ia.pov", *options]

    def run():
        with rendering_slot(), tempfile.TemporaryDirectory() as name:
            folder = pathlib.Path(name)
            for file, content in {"a.pov": scene.encode(), **(files or {})}.items():
                (folder / file).write_bytes(content)
            for left in reversed(range(TRIES)):
                done = subprocess.run(command, cwd=folder, capture_output=True, text=True)
                if not done.returncode:
                    return (folder / "a.png").read_bytes()
                if not left or "Timed out waiting for worker thread" not in done.stderr:
                    raise RuntimeError(done.stderr[-900:])
    return cached(scene + " ".join(options) + recipe, run)
