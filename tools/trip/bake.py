"""bake.py FOLDER: the map of the road trip."""
import pathlib
import sys

from trip import clouds, effects, ground, panels, scene, things, views

folder = pathlib.Path(sys.argv[1])
for part in (ground, clouds, things, effects, views, panels, scene):
    part.make(folder)
