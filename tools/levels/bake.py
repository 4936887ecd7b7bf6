"""bake.py FOLDER: makes the level assets and their catalogue of the drawn levels."""
import json
import pathlib
import sys

from baking import SOURCES, TRIALS, write
from levels.reader import read_level


def record(kind, fields):
    return json.dumps({"type": kind, "fields": fields}, ensure_ascii=False)


def main(resources):
    catalogue = {"Datas": [], "ExtraLevels": []}
    for name, folder in (("Datas", SOURCES / "levels/main"), ("ExtraLevels", TRIALS and TRIALS / "levels")):
        for path in sorted(folder.glob("*.level")) if folder else ():
            asset, entry = read_level(path, checked=name == "Datas")
            write(resources / "PuzzleLevels" / f"{path.stem}.asset", record("GameData", asset))
            catalogue[name].append(entry)
    write(resources / "Puzzle/Config/LevelArrangeData.asset", record("LevelArrangeData", catalogue))


main(pathlib.Path(sys.argv[1]) / "Resources")
