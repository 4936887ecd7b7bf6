"""Draws Rilla's copper safebox, in parts for its skeleton, and the background against which it is sold."""
import random

from panels import coin, enlarged, gold, tile_star
from studio import PALETTE, body, box, circle, ellipse, glow, gradient, name, path, picture, shine

LIGHT, COPPER, DEEP, RIM = PALETTE["copper"]


def hammered(left, top, right, bottom, seed):
    """Draws dents of a hammer. Each reflects light at its lower edge."""
    rng, marks = random.Random(seed), []
    for row, y in enumerate(range(top, bottom, 24)):
        for x in range(left + row % 2 * 15, right, 30):
            cx, cy, r = x + rng.uniform(-4, 4), y + rng.uniform(-3, 3), rng.uniform(9, 13)
            marks.append(ellipse(cx, cy, r, r * 0.8)(fill=DEEP, opacity=0.17) + ellipse(cx + 1.5, cy + 3, r * 0.8, r * 0.55)(fill=LIGHT, opacity=0.22))
    return "".join(marks)


def band(shape):
    """Draws a brass band on the copper."""
    trim_def, trim = gold()
    return f"<defs>{trim_def}</defs>" + shape(fill=trim, stroke="#7d4708", stroke_width=3.4)


def studs(*places):
    return "".join(circle(x, y + 1.5, 6.5)(fill="#7d4708") + circle(x, y, 5.6)(fill="#ffe08a") + circle(x - 1.6, y - 1.8, 1.9)(fill="#fff") for x, y in places)


def chest():
    """Draws the box with its feet. The lid's clasp covers the lock."""
    shape = path("M38 14H442Q456 14 454 30L434 214Q430 238 406 238H74Q50 238 46 214L26 30Q24 14 38 14Z")
    feet = "".join(body(path(f"M{x} 226H{x + 62}L{x + 54} 254Q{x + 52} 260 {x + 45} 260H{x + 17}Q{x + 10} 260 {x + 8} 254Z"), "copper", shadow=False, scale=0.8)[0] for x in (62, 356))
    whole, clip, _ = body(shape, "copper", shadow=False, scale=1.6)
    sides = band(path("M70 14H116L124 238H88Z")) + band(path("M364 14H410L392 238H356Z"))
    nails = studs(*((96 + i * 2.6, 44 + 38 * i) for i in range(5)), *((384 - i * 2.6, 44 + 38 * i) for i in range(5)))
    rim = band(box(20, 8, 440, 30, 13))
    lock = band(path("M196 62H284V116Q284 152 240 166Q196 152 196 116Z")) + circle(240, 104, 13)(fill="#3b1a0c") + path("M233 108H247L252 138H228Z")(fill="#3b1a0c")
    return picture(480, 264, feet, whole, f'<g clip-path="url(#{clip})">{hammered(30, 56, 460, 240, 3)}{sides}</g>', nails, rim, lock, shine(62, 66, 7, 22, 4, 0.55))


def lid():
    shape = path("M30 132Q22 14 170 10H322Q470 14 462 132Q462 146 448 146H44Q30 146 30 132Z")
    whole, clip, _ = body(shape, "copper", shadow=False, scale=1.6)
    sides = band(path("M78 150Q74 30 122 8H166Q122 40 124 150Z")) + band(path("M414 150Q418 30 370 8H326Q370 40 368 150Z"))
    nails = studs((104, 116), (108, 76), (126, 40), (388, 116), (384, 76), (366, 40))
    edge = band(box(22, 124, 448, 30, 13))
    clasp = band(path("M216 118H276V176Q276 200 246 200Q216 200 216 176Z")) + tile_star(246, 148, 17, "#b81f3c", "#ffe08a") + circle(246, 182, 7)(fill="#7d4708")
    return picture(492, 206, whole, f'<g clip-path="url(#{clip})">{hammered(40, 30, 460, 130, 5)}{sides}</g>', nails, edge, clasp, shine(196, 34, 26, 7, -4, 0.6))


def mouth():
    """Draws the opening that is visible below the raised lid."""
    dark_def, dark = gradient([(0, "#1c0d18"), (1, "#5a2a1c")], 0.5, 0, 0.5, 1)
    return picture(400, 120, f"<defs>{dark_def}</defs>", box(4, 2, 392, 140, 40)(fill=dark, stroke=RIM, stroke_width=5))


def coin_at(x, y, size, turn):
    svg = coin()
    return f'<g transform="translate({x:.1f} {y:.1f}) rotate({turn:.0f}) scale({size}) translate(-48 -48)">{svg}</g>'


def heap(height, seed):
    """Returns a drawer of a heap of coins behind the edge of the box, highest in the middle."""
    def draw():
        rng, coins = random.Random(seed), []
        for row in range(height, -1, -26):
            half = 160 * (1 - (row / (height + 34)) ** 2) ** 0.5
            count = max(2, round(half * 2 / 46))
            coins += [coin_at(200 - half + 2 * half * i / (count - 1) + rng.uniform(-7, 7), 62 + height - row + rng.uniform(-6, 6), 0.84, rng.uniform(-50, 50)) for i in range(count)]
        return picture(400, 100 + height, *coins)
    return draw


def shadow():
    dark_def, dark = glow([(0, "#2a1440", 0.5), (0.6, "#2a1440", 0.3), (1, "#2a1440", 0)])
    return picture(500, 70, f"<defs>{dark_def}</defs>", ellipse(250, 35, 248, 34)(fill=dark))


def whole():
    """Draws the complete safebox, for icons."""
    inner = chest()
    top = lid()
    return picture(480, 400, f'<g transform="translate(0 136)">{inner}</g><g transform="translate(-6 0)">{top}</g>')


def workshop():
    """Draws a corner of Rilla's workshop: tools on the wall, and a free place for the safebox in front."""
    wall_def, wall = gradient([(0, "#2f6d78"), (1, "#4fa39a")], 0.5, 0, 0.5, 1)
    top_def, top = gradient([(0, "#d89b62"), (1, "#96592f")], 0.5, 0, 0.5, 1)
    lamp_def, lamp = glow([(0, "#fff3c0", 0.75), (1, "#fff3c0", 0)])
    planks = "".join(path(f"M{x} 10V330")(stroke="#2a5f68", stroke_width=3, opacity=0.5, fill="none") for x in range(90, 900, 90))
    steel, wood = PALETTE["steel"], PALETTE["wood"]
    def tool(x, y, *parts, turn=0):
        return f'<g transform="translate({x} {y}) rotate({turn})">{circle(0, -6, 6)(fill="#1d4a52")}{"".join(parts)}</g>'
    hammer = tool(110, 70, box(-7, 0, 14, 108, 6)(fill=wood[1], stroke=wood[3], stroke_width=3), box(-34, 92, 68, 30, 8)(fill=steel[2], stroke=steel[3], stroke_width=3))
    saw = tool(214, 66, box(-16, -2, 36, 40, 12)(fill=wood[1], stroke=wood[3], stroke_width=3), path("M-13 36H17L8 150H-4Z")(fill=steel[1], stroke=steel[3], stroke_width=3))
    tongs = tool(694, 64, path("M-10 0Q-30 60 0 96Q30 60 10 0")(fill="none", stroke=steel[2], stroke_width=10, stroke_linecap="round"), path("M0 92L-15 142M0 92L15 142")(stroke=steel[3], stroke_width=10, stroke_linecap="round"))
    mallet = tool(798, 70, box(-7, 0, 14, 92, 6)(fill=wood[2], stroke=wood[3], stroke_width=3), box(-38, 78, 76, 44, 16)(fill=wood[0], stroke=wood[3], stroke_width=3))
    bench = box(0, 300, 900, 140, 0)(fill=top) + box(0, 300, 900, 10, 0)(fill="#f0c08a", opacity=0.7) + "".join(path(f"M{x} {y}q80 -8 170 0")(stroke="#7a4522", stroke_width=2.5, opacity=0.4, fill="none") for x, y in ((40, 340), (330, 372), (610, 346), (150, 402), (700, 408)))
    clip = name()
    return picture(900, 440, f'<defs>{wall_def}{top_def}{lamp_def}<clipPath id="{clip}">{box(4, 4, 892, 432, 40)()}</clipPath></defs><g clip-path="url(#{clip})">', box(0, 0, 900, 310, 0)(fill=wall), planks,
                   circle(450, 150, 300)(fill=lamp), hammer, saw, tongs, mallet, bench, "</g>", box(4, 4, 892, 432, 40)(fill="none", stroke="#b9772a", stroke_width=6))


ATLASES = {"Pictures/Coffer": {"Chest": chest, "Lid": lid, "Mouth": mouth, "HeapSmall": heap(26, 1), "HeapLarge": heap(78, 2), "Coin": enlarged(coin, 0.8), "Shadow": shadow, "Whole": whole}}
SINGLES = {"Pictures/Workshop": workshop}
