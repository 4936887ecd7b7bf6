"""bake.py FOLDER: the story of assets/Sources/story, as sheets and texts."""
import pathlib
import sys

from baking import write
from story import sheets

made = sheets.Sheets()
sheets.add_story(made)
for path, content in made.files():
    write(pathlib.Path(sys.argv[1]) / "Resources" / path, content)
