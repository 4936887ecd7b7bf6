"""bake.py FOLDER: makes the assets of all drawn levels, and their catalogue."""
import json
import pathlib
import sys

from baking import SOURCES, TRIALS, source_files, write
from levels import lessons
from levels.reader import read_level

MAIN = SOURCES / "levels/main"


def record(kind, fields):
    return json.dumps({"type": kind, "fields": fields}, ensure_ascii=False)


def level_files(folder):
    return source_files(folder, "*.level")


def only_once(names, what):
    for name in {name for name in names if names.count(name) > 1}:
        sys.exit(f"two levels have the {what} '{name}'")


def main(resources):
    mains, trials = level_files(MAIN), level_files(TRIALS / "levels") if TRIALS else []
    events = [path for folder in sorted(MAIN.parent.iterdir()) if folder.is_dir() and folder != MAIN for path in level_files(folder)]
    only_once([path.stem for path in mains + events + trials], "name")
    entries, taught = {}, lessons.cells_by_level()
    for number, path in enumerate(mains + events + trials, 1):
        asset, entries[path] = read_level(path, checked=path not in trials)
        for cell in taught[number]:
            asset["Boards"][0]["PuzzleBlocks"][cell]["IsBoosterSkip"] = True
        write(resources / "PuzzleLevels" / f"{path.stem}.asset", record("GameData", asset))
    for path in events:  # live events refer to their levels by alias
        entries[path].setdefault("LevelAliasName", path.stem)
    only_once([entries[path]["LevelAliasName"] for path in events], "alias")
    catalogue = {"Datas": [entries[path] for path in mains], "ExtraLevels": [entries[path] for path in events + trials]}
    write(resources / "Puzzle/Config/LevelArrangeData.asset", record("LevelArrangeData", catalogue))


main(pathlib.Path(sys.argv[1]) / "Resources")
