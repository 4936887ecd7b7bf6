"""bake.py FOLDER: draws the pictures of every module here. A drawer gives an SVG, or that and the border of a sliced sprite,
or those and how many pixels around the picture lie outside its sprite.
A module names what it draws in ATLASES = {path: {sprite: drawer}}, where several modules may fill one atlas, and in
SINGLES = {path: drawer}. Paths lie below Resources, unless they begin with Packs/ or Patches/."""
import base64
import importlib
import json
import os
import pathlib
import re
import subprocess
import sys
from concurrent.futures import ThreadPoolExecutor

from baking import kept, write

HERE = pathlib.Path(__file__).parent
GAP = 3  # between neighbours, so that none bleeds into another
WIDTHS = 1024, 2048, 4096


def size(svg):
    head = svg[:200].split('"')
    return int(head[3]), int(head[5])


def shelves(sizes, room):
    """Places pictures in rows, the tallest first: the corner of each, and the height of all."""
    x = y = GAP
    row = 0
    corners = {}
    for name, (width, height) in sorted(sizes.items(), key=lambda one: -one[1][1]):
        if x + width + GAP > room:
            x, y, row = GAP, y + row + GAP, 0
        corners[name] = x, y
        x, row = x + width + GAP, max(row, height)
    return corners, y + row + GAP


def render(svg):
    """Names of gradients and clips count up through all modules; counted anew, the same picture is the same text."""
    names = {}
    svg = re.sub(r'(?:(?<=id=")|(?<=#))n\d+\b', lambda found: names.setdefault(found[0], f"n{len(names)}"), svg)
    return kept(svg, lambda: subprocess.run(["rsvg-convert", "--unlimited"], input=svg.encode(), stdout=subprocess.PIPE,
                                            check=True).stdout)


def sprite(svg, border=None, bleed=0):
    return svg, border, bleed


def atlas(drawers, pool):
    """The picture, and the list of its sprites."""
    drawn = {name: sprite(*made) if isinstance(made := drawer(), tuple) else sprite(made) for name, drawer in drawers.items()}
    sizes = {name: size(svg) for name, (svg, *_) in drawn.items()}
    widest = max(width for width, _ in sizes.values()) + 2 * GAP
    room = next((room for room in WIDTHS if room >= widest and shelves(sizes, room)[1] <= 2 * room), WIDTHS[-1])
    corners, height = shelves(sizes, room)
    images, sprites = [], []
    for (name, (_, border, bleed)), png in zip(drawn.items(), pool.map(render, [svg for svg, *_ in drawn.values()])):
        (x, y), (w, h) = corners[name], sizes[name]
        images.append(f'<image x="{x}" y="{y}" width="{w}" height="{h}" href="data:image/png;base64,{base64.b64encode(png).decode()}"/>')
        rect = [x + bleed, height - y - h + bleed, w - 2 * bleed, h - 2 * bleed]
        sprites.append(json.dumps({"name": name, "rect": rect, **({"border": list(border)} if border else {})}))
    return (render(f'<svg xmlns="http://www.w3.org/2000/svg" width="{room}" height="{height}">{"".join(images)}</svg>'),
            '{ "sprites": [\n  ' + ",\n  ".join(sprites) + " ] }\n")


def gather():
    atlases, singles = {}, {}
    for file in sorted(set(HERE.rglob("*.py")) - {HERE / "bake.py"}):
        module = importlib.import_module(".".join(file.relative_to(HERE).with_suffix("").parts))
        lists = [(atlases.setdefault(path, {}), drawers) for path, drawers in getattr(module, "ATLASES", {}).items()]
        for known, more in [*lists, (singles, getattr(module, "SINGLES", {}))]:
            if twice := known.keys() & more.keys():
                sys.exit(f"{file}: another module draws {', '.join(sorted(twice))} too")
            known.update(more)
    return atlases, singles


def main(folder):
    def place(path, ending):
        return folder / ("" if path.startswith(("Packs/", "Patches/")) else "Resources") / (path + ending)
    atlases, singles = gather()
    with ThreadPoolExecutor(os.cpu_count()) as pool:
        pictures = pool.map(render, [drawer() for drawer in singles.values()])
        for path, drawers in atlases.items():
            png, sprites = atlas(drawers, pool)
            write(place(path, ".png"), png)
            write(place(path, ".json"), sprites)
        for path, png in zip(singles, pictures):
            write(place(path, ".png"), png)


main(pathlib.Path(sys.argv[1]))
