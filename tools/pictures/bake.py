"""bake.py FOLDER: draws the pictures of all modules in this folder. A drawer is a function that returns an SVG; or a tuple
of the SVG and the border of a sliced sprite; or these two and the number of pixels around the sprite that the picture also
contains. Each module lists its drawers in ATLASES = {path: {sprite: drawer}} and SINGLES = {path: drawer}. Several modules
may add to the same atlas. Paths are relative to Resources, unless they begin with Packs/."""
import importlib
import io
import json
import os
import pathlib
import re
import sys
from concurrent.futures import ThreadPoolExecutor

from PIL import Image

from baking import cached, write
from baking.drawing import render_svg, png, size
from baking.packing import LONGEST, packed

HERE = pathlib.Path(__file__).parent
GAP = 3  # pixels between sprites, so that filtering doesn't mix them


def counted(svg):
    """Renumbers the ids of gradients and clips from 0. They are counted through all modules, but the cache needs the same
    text for the same picture."""
    names = {}
    return re.sub(r'(?:(?<=id=")|(?<=#))n\d+\b', lambda found: names.setdefault(found[0], f"n{len(names)}"), svg)


def fitting(path, svg):
    """Ends the program if the picture is larger than the largest texture that all devices support."""
    if max(size(svg)) > LONGEST:
        sys.exit(f"{path}: this picture has {' × '.join(map(str, size(svg)))} pixels. The longest side can have {LONGEST}")
    return svg


def sprite(svg, border=None, bleed=0):
    return svg, border, bleed


def sheet(svgs, corners, area):
    """Renders the SVGs into one picture."""
    whole = Image.new("RGBA", area)
    for svg, corner in zip(svgs, corners):
        whole.paste(Image.open(io.BytesIO(render_svg(svg))), corner)
    return png(whole)


def atlas(path, drawers):
    """Returns the function that makes the atlas's picture, and the list of its sprites."""
    made = {name: sprite(*one) if isinstance(one := drawer(), tuple) else sprite(one) for name, drawer in drawers.items()}
    sizes = {name: size(fitting(f"{path}:{name}", svg)) for name, (svg, *_) in made.items()}
    corners, area = packed(sizes, GAP)
    sprites = []
    for name, (_, border, bleed) in made.items():
        (x, y), (w, h) = corners[name], sizes[name]
        rect = [x + bleed, area[1] - y - h + bleed, w - 2 * bleed, h - 2 * bleed]
        sprites.append(json.dumps({"name": name, "rect": rect, **({"border": list(border)} if border else {})}))
    svgs, places = [counted(svg) for svg, *_ in made.values()], [corners[name] for name in made]
    return (lambda: cached(f"{places} {area}" + "".join(svgs), lambda: sheet(svgs, places, area)),
            '{ "sprites": [\n  ' + ",\n  ".join(sprites) + " ] }\n")


def gather():
    atlases, singles = {}, {}
    for file in sorted(set(HERE.rglob("*.py")) - {HERE / "bake.py"}):
        module = importlib.import_module(".".join(file.relative_to(HERE).with_suffix("").parts))
        lists = [(atlases.setdefault(path, {}), drawers) for path, drawers in getattr(module, "ATLASES", {}).items()]
        for known, more in [*lists, (singles, getattr(module, "SINGLES", {}))]:
            if lone := [name for name, drawer in more.items() if not callable(drawer)]:
                sys.exit(f"{file}: no function draws {', '.join(lone)}")
            if twice := known.keys() & more.keys():
                sys.exit(f"{file}: another module also draws {', '.join(sorted(twice))}")
            known.update(more)
    return atlases, singles


def main(folder):
    def place(path, ending):
        return folder / ("" if path.startswith("Packs/") else "Resources") / (path + ending)
    atlases, singles = gather()
    makers = {path: lambda svg=counted(fitting(path, drawer())): render_svg(svg) for path, drawer in singles.items()}
    for path, drawers in atlases.items():
        makers[path], sprites = atlas(path, drawers)
        write(place(path, ".json"), sprites)
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        for path, png_ in zip(makers, pool.map(lambda make: make(), makers.values())):
            write(place(path, ".png"), png_)


main(pathlib.Path(sys.argv[1]))
