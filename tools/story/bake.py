"""bake.py FOLDER: converts the story in assets/Sources/story to sheets, texts and screenplays."""
import pathlib
import sys

from baking import write
from story import screenplays, sheets

made = sheets.Sheets()
sheets.add_story(made)
for path, content in screenplays.files(made):
    write(pathlib.Path(sys.argv[1]) / "AssetConstruct/Resources" / path, content)
for path, content in made.files():
    write(pathlib.Path(sys.argv[1]) / "Resources" / path, content)
