"""bake.py FOLDER: makes the level assets and their catalogue of the drawn levels."""
import json
import pathlib
import sys

from baking import SOURCES, TRIALS, write
from levels import lessons
from levels.reader import read_level


def record(kind, fields):
    return json.dumps({"type": kind, "fields": fields}, ensure_ascii=False)


def main(resources):
    catalogue = {"Datas": [], "ExtraLevels": []}
    taught = lessons.cells_by_level()
    for name, folder in (("Datas", SOURCES / "levels/main"), ("ExtraLevels", TRIALS and TRIALS / "levels")):
        for number, path in enumerate(sorted(folder.glob("*.level")) if folder else (), 1):
            asset, entry = read_level(path, checked=name == "Datas")
            for cell in taught[number] if name == "Datas" else ():
                asset["Boards"][0]["PuzzleBlocks"][cell]["IsBoosterSkip"] = True
            write(resources / "PuzzleLevels" / f"{path.stem}.asset", record("GameData", asset))
            catalogue[name].append(entry)
    write(resources / "Puzzle/Config/LevelArrangeData.asset", record("LevelArrangeData", catalogue))


main(pathlib.Path(sys.argv[1]) / "Resources")
