"""bake.py FOLDER: the map of the road trip."""
import pathlib
import sys

from trip import clouds, effects, ground, scene, things

folder = pathlib.Path(sys.argv[1])
for part in (ground, clouds, things, effects, scene):
    part.make(folder)
