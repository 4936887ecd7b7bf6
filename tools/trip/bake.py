"""bake.py FOLDER: the map of the road trip."""
import pathlib
import sys

from trip import scene

folder = pathlib.Path(sys.argv[1])
for part in (scene,):
    part.make(folder)
