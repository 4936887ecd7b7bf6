"""bake.py FOLDER: makes the map of the road trip."""
import pathlib
import sys
from concurrent.futures import ThreadPoolExecutor

from trip import clouds, effects, ground, panels, scene, things, views

folder = pathlib.Path(sys.argv[1])
with ThreadPoolExecutor(1) as pool:
    ground_drawn = pool.submit(ground.draw)  # takes longest
    for part in (clouds, things, effects):
        part.make(folder)
    ground_drawn.result()
for part in (ground, views, panels, scene):
    part.make(folder)
