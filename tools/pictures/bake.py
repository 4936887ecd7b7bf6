#!/usr/bin/env python3
"""bake.py FOLDER: draws every picture of the game below FOLDER, as atlases with a list of their sprites beside them."""
import json
import pathlib
import subprocess
import sys

import cat
import panels
import pieces
import scenery
import words

ATLASES = {
    "Pictures/Pieces": pieces.PICTURES, "Pictures/Panels": panels.PICTURES, "Pictures/Cat": cat.PICTURES,
    **{f"AssetsMultilingual/Multilingual_{language}": words.pictures(language) for language in words.WORDS},
}
GAP = 3  # between neighbours, so that none bleeds into another
WIDTH = 1024


def size(svg):
    head = svg[:200].split('"')
    return int(head[3]), int(head[5])


def shelves(pictures):
    """Places pictures in rows, the tallest first: (name, x, y, width, height, border), and the height of all."""
    x = y = GAP
    row = 0
    places = []
    for name, svg, border in sorted(pictures, key=lambda p: -size(p[1])[1]):
        width, height = size(svg)
        if x + width + GAP > WIDTH:
            x, y, row = GAP, y + row + GAP, 0
        places.append((name, x, y, width, height, border))
        x, row = x + width + GAP, max(row, height)
    return places, y + row + GAP


def render(svg, target):
    subprocess.run(["rsvg-convert", "--unlimited", "-o", target], input=svg.encode(), check=True)


def atlas(name, drawers, folder):
    drawn = [drawer() for drawer in drawers.values()]
    pictures = [(key, *(made if isinstance(made, tuple) else (made, None))) for key, made in zip(drawers, drawn)]
    places, height = shelves(pictures)
    svgs = {key: svg for key, svg, _ in pictures}
    inside = "".join(svgs[key].replace("<svg ", f'<svg x="{x}" y="{y}" ', 1) for key, x, y, *_ in places)
    render(f'<svg xmlns="http://www.w3.org/2000/svg" width="{WIDTH}" height="{height}">{inside}</svg>', folder / f"{name}.png")
    order = list(drawers)
    sprites = [{"name": key, "rect": [x, height - y - h, w, h], **({"border": list(border)} if border else {})}
               for key, x, y, w, h, border in sorted(places, key=lambda place: order.index(place[0]))]
    lines = ",\n  ".join(json.dumps(sprite) for sprite in sprites)
    (folder / f"{name}.json").write_text('{ "sprites": [\n  ' + lines + " ] }\n")


def main():
    folder = pathlib.Path(sys.argv[1])
    for inside in ("Pictures", "AssetsMultilingual"):
        (folder / inside).mkdir(parents=True, exist_ok=True)
    for name, drawers in ATLASES.items():
        atlas(name, drawers, folder)
    for name, drawer in scenery.BACKGROUNDS.items():
        render(drawer(), folder / "Pictures" / f"{name}.png")


main()
