"""Plays levels with tests/runs/Agent.lua. Each call starts its own game."""
import concurrent.futures
import dataclasses
import re
import subprocess
import sys
import tempfile

from baking import PROJECT

BEGINNING = {9: 97, 10: 80}  # win rates of the hasty player in percent: 97 in the levels 1 to 9, 80 in level 10
RESULT = re.compile(r"^(won|lost) with (-?\d+) of (\d+) moves left, (\d+) steps, (\d+) matches", re.M)


@dataclasses.dataclass
class Play:
    won: bool
    left: int
    limit: int
    steps: int
    matches: int


def level_file(name):
    """Returns the file in which the level with this number or name is drawn."""
    file = f"Level{int(name):02}" if name.isdigit() else name
    found = next((path for folder in ("assets", "tests/assets") for path in (PROJECT / folder).rglob(f"{file}.level")), None)
    return found or sys.exit(f"unknown level {name}: there is no {file}.level below assets or tests/assets")


class Pool(concurrent.futures.ThreadPoolExecutor):
    """Stops when it is interrupted: running games receive the signal too, and no others are started."""

    def __exit__(self, kind, *_):
        self.shutdown(cancel_futures=kind is not None)
        if kind is KeyboardInterrupt:
            sys.exit(130)


def run(program, level, seeds, words):
    """Returns the plays and the errors. Skips a play that ends the game, and continues with the next one."""
    plays, faults = [], []
    while seeds:
        with tempfile.TemporaryDirectory() as data:
            done = subprocess.run([program, "--offscreen", "--no-draw", "--offline", "--data", data, "--run",
                                   "tests/runs/Agent.lua", "--", f"levels={level}", "seeds=" + ",".join(map(str, seeds)), *words],
                                  cwd=PROJECT, stdout=subprocess.PIPE, stderr=subprocess.STDOUT, text=True, errors="replace")
        found = RESULT.findall(done.stdout)
        plays += [Play(result == "won", *map(int, numbers)) for result, *numbers in found]
        if done.returncode:
            unfinished = len(found) < len(seeds)
            where = f"seed {seeds[len(found)]}" if unfinished else f"seeds {seeds[0]} to {seeds[-1]}"
            told = done.stdout[done.stdout.rfind("\nplay ") + 1:] if unfinished else "errors at a border: run it with log"
            faults.append(f"level {level}, {where}:\n{told[-3000:]}")
        # Continues after a play that has ended the program with an error. Stops after three errors.
        seeds = seeds[len(found) + 1:] if done.returncode and len(faults) < 3 else []
    return plays, faults
