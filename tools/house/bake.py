"""bake.py FOLDER: the house of assets/Sources/house, as pictures, templates, records and sheets."""
import io
import itertools
import json
import pathlib
import sys
import zipfile

from baking import SOURCES, kept
from house import atlases, regions, sprites


def make():
    drawn, archive = sprites.draw_all(sprites.all_rooms()), io.BytesIO()
    with zipfile.ZipFile(archive, "w") as files:
        for path, content in itertools.chain(atlases.atlases(drawn), atlases.icons(drawn), atlases.views(drawn), regions.regions(drawn), regions.sheets()):
            files.writestr(f"Resources/{path}", json.dumps(content) if isinstance(content, dict) else content)
    return archive.getvalue()


# Kept as a whole too: even with every picture in the cache, putting them together takes half a minute.
sources = sorted([*pathlib.Path(__file__).parent.rglob("*.py"), *(SOURCES / "house").glob("*.room")])
zipfile.ZipFile(io.BytesIO(kept("".join(file.read_text() for file in sources), make))).extractall(sys.argv[1])
