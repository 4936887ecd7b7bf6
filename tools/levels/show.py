#!/usr/bin/python3 -B
"""show.py FILE [--unchecked]: prints a drawn level as its entry in the catalogue and its asset. Tests play the result."""
import json
import pathlib
import sys

sys.path.insert(0, str(pathlib.Path(__file__).resolve().parents[1]))
from levels.reader import read_level

asset, entry = read_level(pathlib.Path(sys.argv[1]), checked="--unchecked" not in sys.argv)
print(json.dumps({"entry": entry, "asset": asset}))
