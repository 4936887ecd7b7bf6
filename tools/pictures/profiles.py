"""Draws the animals that players can choose as their profile picture. Each has a front (the head), a back (the tile) and a
portrait with both."""
from studio import PALETTE, body, box, circle, ellipse, path, picture, rounded, shine

SIZE = 224  # pixels; the drawing commands use a grid of 112 x 112 units
SMALL = 112  # pixels; small copies for panels, and for the home scene, which keeps all of them in memory
INK = "#3a1c2c"


def solid(shape, colour):
    return body(shape, colour, scale=0.6, shadow=False)[0]


def both(half):
    """Draws the left half and its mirror image."""
    return f'{half}<g transform="translate(112,0) scale(-1,1)">{half}</g>'


def head(colour, rx=33, ry=29):
    return body(ellipse(56, 64, rx, ry), colour, scale=0.7)[0]


def eyes(x=43, y=60, r=4.6):
    return "".join(circle(at, y, r)(fill=INK) + circle(at - r / 3, y - r / 3, r / 2.8)(fill="#fff") for at in (x, 112 - x))


def line(d, colour=INK, width=2):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round")


CHEEKS = both(ellipse(34, 72, 5.5, 3.6)(fill="#ff6f91", opacity=0.45))
MUZZLE = ellipse(56, 69, 4.2, 3)(fill=INK) + both(line("M56 71Q55 78 48 76"))


def pointed_ears(colour, inside):
    return both(solid(path(rounded([(24, 56), (24, 17), (54, 39)], 7)), colour) + path(rounded([(30, 45), (29, 27), (43, 38)], 3))(fill=inside))


def beak(y, width=7):
    return solid(path(rounded([(56 - width, y), (56 + width, y), (56, y + 12)], 3)), "orange")


def cat():
    stripes = line("M56 37V46M48 39L49 45M64 39L63 45", PALETTE["orange"][2], 3)
    return pointed_ears("orange", "#ffc4dc") + head("orange") + stripes + eyes() + MUZZLE + both(line("M33 68L19 65M33 73L20 76", "#fff", 1.6))


def dog():
    ears = both(f'<g transform="rotate(18 26 58)">{solid(ellipse(26, 58, 10, 21), "wood")}</g>')
    return head("cream", 31) + ellipse(69, 58, 9, 10)(fill="#e9b98a") + ears + eyes() + ellipse(56, 80, 4.4, 5.5)(fill="#ff6f91") + MUZZLE


def rabbit():
    ears = both(f'<g transform="rotate(-10 43 40)">{solid(ellipse(43, 29, 9, 20), "white")}{ellipse(43, 29, 4, 13)(fill="#ffc4dc")}</g>')
    return ears + head("white", 31, 27) + eyes(y=62) + CHEEKS + MUZZLE


def bear():
    ears = both(solid(circle(30, 38, 12), "wood") + circle(30, 38, 6)(fill="#fbeed3"))
    return ears + head("wood") + ellipse(56, 74, 14, 11)(fill="#fbeed3") + eyes(y=58) + MUZZLE


def fox():
    cheeks = both(path("M25 67Q44 60 56 76V91Q32 90 25 67Z")(fill="#fffdf4"))
    return pointed_ears("red", "#7d1230") + head("red") + cheeks + eyes(y=58) + ellipse(56, 77, 4.6, 3.4)(fill=INK) + both(line("M56 79Q55 85 49 83"))


def owl():
    return pointed_ears("purple", "#6b2fae") + head("purple", 33, 31) + both(circle(42, 60, 13.5)(fill="#fffdf4")) + eyes(43, 60, 6.4) + beak(68, 5)


def chick():
    tuft = "".join(f'<g transform="rotate({turn} 56 42)">{solid(ellipse(56, 30, 4.5, 11), "yellow")}</g>' for turn in (-32, 32, 0))
    return tuft + head("yellow", 31, 30) + eyes() + CHEEKS + beak(66)


def frog():
    bumps = both(solid(circle(38, 41, 14), "green"))
    return bumps + head("green", 36, 26) + both(circle(38, 41, 9)(fill="#fff")) + eyes(39, 42, 5.2) + CHEEKS + line("M41 68Q56 83 71 68", width=2.6)


ANIMALS = {"Cat": (cat, "teal"), "Dog": (dog, "blue"), "Rabbit": (rabbit, "pink"), "Bear": (bear, "green"),
           "Fox": (fox, "yellow"), "Owl": (owl, "orange"), "Chick": (chick, "purple"), "Frog": (frog, "cream")}


def tile(colour):
    return body(box(5, 4, 102, 101, 22), colour, scale=0.7, shadow=False)[0] + circle(56, 57, 43)(fill="#fff", opacity=0.3) + shine(19, 17, 6, 3, -42)


def drawn(*layers, size=SIZE):
    return lambda: picture(size, size, f'<g transform="scale({size / 112})">', *(layer() for layer in layers), "</g>")


def pictures(name, animal, colour):
    back = lambda: tile(colour)
    return {f"{name}Front": drawn(animal), f"{name}Back": drawn(back, size=SMALL), name: drawn(back, animal, size=SMALL)}


ATLASES = {"UIIcons/ProfileIcon/ProfileIcons": {
    sprite: drawer for name, look in ANIMALS.items() for sprite, drawer in pictures(name, *look).items()}}
