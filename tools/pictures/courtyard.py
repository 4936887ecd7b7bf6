"""Draws the event of the longest night: patchwork on dark blue, and the pomegranates that are its currency."""
import math

import curtain
from panels import gold, sliced, stretchable
from studio import PALETTE, body, box, circle, ellipse, glow, gradient, path, picture, shine

PATCHES = "red", "yellow", "teal", "orange", "pink", "turquoise", "purple", "green"


def line(d, colour, width, **more):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", **more)


def patch(x, y, side, number):
    """Draws a patch of cloth with a flower or stripes."""
    light, base, deep, _ = PALETTE[PATCHES[number % len(PATCHES)]]
    middle = x + side / 2, y + side / 2
    if number % 3 == 0:
        print_ = "".join(circle(middle[0] + side * 0.2 * math.cos(a), middle[1] + side * 0.2 * math.sin(a), side * 0.11)(fill=light) for a in (0.3, 1.56, 2.81, 4.07, 5.33))
        print_ += circle(*middle, side * 0.09)(fill=deep)
    elif number % 3 == 1:
        print_ = "".join(line(f"M{x + side * s} {y + 5}V{y + side - 5}", light, side * 0.08, opacity=0.8) for s in (0.25, 0.5, 0.75))
    else:
        print_ = "".join(circle(x + side * a, y + side * b, side * 0.07)(fill=light) for a, b in ((0.28, 0.28), (0.72, 0.28), (0.5, 0.5), (0.28, 0.72), (0.72, 0.72)))
    seam = box(x + 3.5, y + 3.5, side - 7, side - 7, 4)(fill="none", stroke="#fff6dc", stroke_width=1.8, stroke_dasharray="5 4", opacity=0.85)
    return box(x, y, side, side, 5)(fill=base) + print_ + seam


def quilt():
    """Draws a sheet of paper on a quilt. Only plain cloth and its seams are in the part that is stretched."""
    cloth_def, cloth = stretchable("#3d4796", "#2b3378", "#1c2256")
    paper_def, paper = stretchable("#fffdf4", "#fff3de", "#f8e4bf")
    side, edge = 40, (12, 52, 92)
    places = [(x, 10) for x in edge] + [(10, y) for y in edge[1:]]
    corners = "".join(patch(x if right == 0 else 320 - x - side, y if low == 0 else 314 - y - side, side, at + 3 * right + 2 * low)
                      for right in (0, 1) for low in (0, 1) for at, (x, y) in enumerate(places))
    seams = "".join(line(d.format(at), "#8f9ae0", 2.4, opacity=0.6) for d, places in (("M140 {}H180", (20, 46, 278, 304)), ("M{} 140V180", (20, 46, 274, 300))) for at in places)
    return sliced(320, 320, 142, f"<defs>{cloth_def}{paper_def}</defs>", box(6, 10, 308, 308, 26)(fill="#0d1034", opacity=0.5), box(4, 2, 312, 314, 26)(fill="#141842"),
                  box(8, 6, 304, 304, 22)(fill=cloth), corners, seams, box(52, 50, 216, 218, 24)(fill="#141842"), box(55, 53, 210, 210, 22)(fill=paper, stroke="#d9901c", stroke_width=3))


def card(top, middle, bottom, seam):
    def draw():
        face_def, face = stretchable(top, middle, bottom)
        return sliced(160, 160, 56, f"<defs>{face_def}</defs>", box(6, 9, 148, 148, 28)(fill="#120826", opacity=0.35), box(5, 4, 150, 148, 28)(fill=seam), box(9, 8, 142, 139, 25)(fill=face),
                      box(17, 16, 126, 123, 19)(fill="none", stroke=seam, stroke_width=3, stroke_dasharray="9 6", opacity=0.7))
    return draw


def fruit(x, y, r):
    """Draws a ripe pomegranate whose skin has split open."""
    split = path(f"M{x - r * 0.22} {y + r * 0.5}Q{x - r * 0.02} {y - r * 0.14} {x + r * 0.66} {y - r * 0.22}Q{x + r * 0.62} {y + r * 0.52} {x - r * 0.22} {y + r * 0.5}Z")
    seeds = "".join(ellipse(x + a * r, y + b * r, r * 0.13, r * 0.11)(fill="#d8173c", stroke="#ff9a94", stroke_width=r * 0.035)
                    for a, b in ((0.02, 0.34), (0.26, 0.36), (0.16, 0.12), (0.4, 0.12), (0.46, -0.08)))
    return curtain.fruit(x, y, r) + split(fill="#ffe9b0", stroke="#7c0f28", stroke_width=r * 0.05, stroke_linejoin="round") + seeds


def pomegranate():
    return picture(160, 160, fruit(80, 92, 60))


def bowl():
    """Draws a turquoise bowl full of pomegranates, one of them cut open."""
    rim_def, rim = gold()
    glaze_def, glaze = gradient([(0, "#6fe3d2"), (0.5, "#30b4aa"), (1, "#157a80")], 0.5, 0, 0.5, 1)
    heap = "".join(fruit(*one) for one in ((150, 128, 50), (350, 128, 50), (250, 96, 54), (200, 166, 52), (304, 166, 52)))
    seeds = "".join(ellipse(398 + 17 * math.cos(a) * k, 196 + 17 * math.sin(a) * k, 7, 5.5)(fill="#d61f3f", stroke="#ff8f8a", stroke_width=1.6) for k in (1, 1.9) for a in (0.2, 1.25, 2.3, 3.35, 4.4, 5.45))
    half = circle(398, 196, 46)(fill="#9c1230") + circle(398, 196, 40)(fill="#ffe9b0") + seeds
    dish = path("M70 190H430Q424 296 318 312H182Q76 296 70 190Z")
    stars = "".join(circle(x, 246, 11)(fill="#fff3b8") + circle(x, 246, 5)(fill="#d6456f") for x in (130, 190, 250, 310, 370))
    return picture(500, 330, f"<defs>{rim_def}{glaze_def}</defs>", ellipse(250, 312, 180, 14)(fill="#120826", opacity=0.35), heap, half, dish(fill=glaze, stroke="#0b4f56", stroke_width=5), stars,
                   box(58, 180, 384, 22, 11)(fill=rim, stroke="#8f5a10", stroke_width=3))


def night():
    """Draws stars over the courtyard's wall, as the background of the notice about double days."""
    sky_def, sky = gradient([(0, "#141a4a"), (1, "#4b3f90")], 0.5, 0, 0.5, 1)
    halo_def, halo = glow([(0, "#fff6c8", 0.8), (1, "#fff6c8", 0)])
    stars = "".join(circle(20 + (i * 97) % 560, 16 + (i * 53) % 200, 1.5 + i % 3)(fill="#fff", opacity=0.6 + i % 4 * 0.1) for i in range(34))
    return picture(600, 260, f"<defs>{sky_def}{halo_def}</defs>", box(3, 3, 594, 254, 34)(fill=sky, stroke="#ffcd4a", stroke_width=6), stars, circle(300, 130, 128)(fill=halo),
                   fruit(214, 152, 62), fruit(386, 152, 62))


ATLASES = {"Pictures/Courtyard": {
    "Quilt": quilt, "Cell": card("#fffdf4", "#ffeccb", "#f5cf94", "#b9772a"), "CellBought": card("#e6fff0", "#bdeccb", "#86cfa4", "#2b8a56"), "Pomegranate": pomegranate, "Bowl": bowl, "Night": night}}
SINGLES = {"DecSourceIcon/source_Act_Construct_LunarFestival_2020": pomegranate}
