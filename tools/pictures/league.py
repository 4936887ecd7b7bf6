"""Draws the firework league's icon, and the handcart at the gate. This live event is inactive, so only tests use it."""
import math

from baking import TRIALS
from stall import line, solid, wheel
from studio import PALETTE, blur, box, circle, ellipse, path, picture, ring, rounded

COLOURS = ("red", "yellow", "blue", "purple", "teal")


def rocket(x, y, turn, colour, scale=1.0):
    """Draws a rocket with its stick. The stick's end is at (x, y); `turn` is its angle in degrees."""
    cone = rounded([(-13, -66), (0, -98), (13, -66)], 4)
    return (f'<g transform="translate({x} {y}) rotate({turn}) scale({scale})">' + line("M0 0V-40", PALETTE["wood"][3], 7) + line("M0 0V-40", PALETTE["wood"][0], 3.5)
            + solid(box(-10, -68, 20, 44, 5), colour, 0.7, False) + path("M-10 -52L10 -60M-10 -38L10 -46")(stroke="#fffdf4", stroke_width=5)
            + solid(path(cone), "cream" if colour == "yellow" else "yellow", 0.6, False) + "</g>")


def burst(x, y, r, colour, rays=10):
    """Draws sparks that fly apart."""
    out = []
    for ray in range(rays):
        a = math.tau * ray / rays
        near, far = r * 0.42, r * (1 if ray % 2 else 0.8)
        points = [x + near * math.cos(a), y + near * math.sin(a), x + far * math.cos(a), y + far * math.sin(a)]
        out.append(line("M{:.1f} {:.1f}L{:.1f} {:.1f}".format(*points), PALETTE[colour][1], r * 0.09) + circle(*points[2:], r * 0.08)(fill=PALETTE[colour][0]))
    return "".join(out) + path(rounded(ring(x, y, 5, r * 0.3, r * 0.14), 2))(fill="#fffdf4")


def icon():
    return picture(240, 240, '<g transform="scale(1.5)">', burst(110, 54, 45, "yellow", 12), burst(40, 46, 26, "red", 8), rocket(34, 152, 32, "purple", 1.25), "</g>")


def cart():
    """Draws a handcart on the ground, seen from slightly above."""
    soft_def, soft = blur(5)
    return picture(420, 330, f"<defs>{soft_def}</defs>", ellipse(196, 302, 170, 17)(fill="#2a1440", opacity=0.32, filter=soft), '<g transform="translate(0 30) scale(2)">',
                   line("M160 82L198 66", PALETTE["wood"][3], 10), line("M160 82L198 66", PALETTE["wood"][1], 5.5), solid(box(20, 74, 150, 38, 9), "red", 0.9),
                   "".join(path(rounded(ring(x, 93, 5, 11, 5), 1.5))(fill="#ffe08a") for x in (44, 77, 111, 145)), wheel(55, 112, 23), wheel(134, 112, 23), "</g>")


def goods():
    """Draws the rockets in the handcart."""
    places = [(36, -10), (58, -4), (82, 3), (106, -3), (130, 6), (152, 12)]
    return picture(420, 250, '<g transform="scale(2)">', *(rocket(x, 122, turn, COLOURS[at % 5], 1.12 - 0.09 * (at % 2)) for at, (x, turn) in enumerate(places)), "</g>")


def cover():
    cloth = "M12 96C18 58 34 40 62 34C84 22 112 24 132 36C160 42 172 64 178 96L168 106L156 97L142 107L128 98L112 108L96 98L80 108L64 98L48 107L34 97L22 106Z"
    return picture(420, 250, '<g transform="scale(2)">', solid(path(cloth), "night", 1),
                   line("M58 46C50 62 46 76 46 92M96 32C94 52 96 74 96 90M134 46C142 62 146 76 146 92", PALETTE["night"][3], 3, 0.55),
                   line("M14 84Q96 102 176 84", PALETTE["wood"][3], 6), line("M14 84Q96 102 176 84", PALETTE["wood"][0], 3), "</g>")


ATLASES = {"Pictures/League": {"Icon": icon, "Cart": cart, "Goods": goods, "Cover": cover}} if TRIALS else {}
