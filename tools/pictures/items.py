"""Draws everything that a player can own, for rewards, shops and the buttons of a level."""
import courtyard
import level
import panels
import pieces
from studio import PALETTE, body, box, circle, ellipse, path, picture, ring, rounded, shine

SIZE = 224  # pixels; the drawing commands use a grid of 112 x 112 units, like those of the pieces


def icon(*content):
    return picture(SIZE, SIZE, f'<g transform="scale({SIZE / 112})">', *content, "</g>")


def solid(shape, colour, scale=0.8, shadow=True):
    return body(shape, colour, scale=scale, shadow=shadow)[0]


def placed(drawer, x, y, scale, turn=0, grid=112):
    """Draws another picture with its middle at this point."""
    return f'<g transform="translate({x},{y}) rotate({turn}) scale({scale}) translate({-grid / 2},{-grid / 2})">{drawer()}</g>'


def stroke(d, width, colour="#fff", edge="#24123f"):
    line = f'<path d="{d}" fill="none" stroke-linecap="round" stroke-linejoin="round"'
    return f'{line} stroke="{edge}" stroke-width="{width + 5}"/>{line} stroke="{colour}" stroke-width="{width}"/>'


def hammer(head, band, *more):
    return icon('<g transform="translate(-5,4) rotate(35 56 58)">', solid(box(49, 38, 14, 66, 7), "wood"), solid(box(26, 16, 60, 34, 10), head),
                solid(box(21, 13, 13, 40, 6), band, 0.6, False), solid(box(78, 13, 13, 40, 6), band, 0.6, False),
                shine(46, 23, 8, 2.6, 0), *more, "</g>")


def super_hammer():
    return hammer("purple", "yellow", solid(path(rounded(ring(56, 35, 5, 12, 6), 3)), "yellow", 0.45, False))


def glove():
    hand = ("M38 84C30 76 20 66 17 57C15 50 23 46 28 52L35 60L32 27C31 18 43 17 44 26L46 46L47 18C47 9 59 9 59 18L60 45"
            "L64 22C66 13 77 15 76 24L73 49L79 35C82 27 92 31 89 39C85 54 84 72 75 84Z")
    return icon(solid(path(hand), "white"), stroke("M50 60V72M60 59V72M69 61L68 72", 0.1, "#c3cfe2", "#c3cfe2"),
                solid(box(32, 82, 49, 18, 8), "teal", 0.7))


def endless_life():
    loop = "M56 52C48 38 33 42 33 52C33 62 48 66 56 52C64 38 79 42 79 52C79 62 64 66 56 52Z"
    return icon(placed(panels.life, 56, 56, 1.16, grid=96), stroke(loop, 6.5, edge=PALETTE["red"][3]))


def flower():
    petals = [f'<g transform="rotate({72 * at} 56 56)">{solid(ellipse(56, 32, 17, 22), "pink", 0.7, False)}</g>' for at in range(5)]
    return icon(*petals, solid(circle(56, 56, 13), "yellow", 0.6), shine(52, 51, 3.6, 2.2))


def coconut_heart():
    return icon(placed(panels.life, 54, 58, 1.08, grid=96), placed(flower, 84, 30, 0.2, grid=SIZE))


ICONS = {
    "Hammer": lambda: hammer("red", "steel"), "SuperHammer": super_hammer, "Glove": glove,
    "Gold": lambda: icon(placed(panels.coin, 56, 56, 1.2, grid=96)),
    "Star": lambda: icon(placed(panels.star, 56, 56, 1.16, grid=96)),
    "Life": lambda: icon(placed(panels.life, 56, 56, 1.16, grid=96)),
    "EndlessLife": endless_life, "IslandLife": coconut_heart, "IslandStyle": flower,
    "Pomegranate": lambda: icon(placed(courtyard.pomegranate, 56, 54, 0.7, grid=160)),
    "PlusFive": level.medal("blue"),  # the panel adds the number, with the digits of the player's language
    "Plane": lambda: icon(pieces.plane()), "Rocket": lambda: icon(pieces.rocket(0)), "Bomb": lambda: icon(pieces.bomb()),
    "Toolbox": lambda: icon(placed(panels.gift, 56, 56, 1.16, grid=96)),
    "Rainbow": lambda: icon(pieces.rainbow()),
    "RocketAndBomb": lambda: icon(placed(lambda: pieces.rocket(0), 74, 48, 0.8, 28), placed(pieces.bomb, 42, 68, 0.72)),
    "DoublePlane": lambda: icon(placed(pieces.plane, 42, 42, 0.68), placed(pieces.plane, 68, 70, 0.74)),
}
SINGLES = {f"UIIcons/Items/{name}": drawer for name, drawer in ICONS.items()}
