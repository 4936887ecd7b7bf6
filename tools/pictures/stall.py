"""Draws Fenn's handcart and what he sells: bags of coins, and goods wrapped in cloth."""
import math
import zlib

import items
import panels
from panels import gold, tile_star
from shop import stall
from studio import PALETTE, blur, body, box, circle, ellipse, path, picture, polygon, ring, rounded, shine

GRID, SIZE = 160, 320


def solid(shape, colour, scale=0.8, shadow=True, **more):
    return body(shape, colour, scale=scale, shadow=shadow, **more)[0]


def line(d, colour, width, opacity=1):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round", opacity=opacity)


def ware(*content):
    return picture(SIZE, SIZE, f'<g transform="scale({SIZE / GRID})">', *content, "</g>")


def ground(width, y=146):
    soft_def, soft = blur(3)
    return f"<defs>{soft_def}</defs>" + ellipse(80, y, width, 7)(fill="#2a1440", opacity=0.3, filter=soft)


# ---- Coins

def coin(x, y, scale, turn=0):
    return items.placed(panels.coin, x, y, scale, turn, grid=96)


def pile(x, y, rows, step=21, scale=0.46):
    """Draws a heap of coins. `rows`: number of coins in each row, from below."""
    heap = []
    for row, count in enumerate(rows):
        for at in range(count):
            across = (at - (count - 1) / 2) * step + (row % 2) * 3
            heap.append(coin(x + across, y - row * step * 0.62, scale, (at * 37 + row * 53) % 50 - 25))
    return "".join(reversed(heap[:rows[0]])) + "".join(heap[rows[0]:])


def few():
    return ware(ground(52, 124), coin(54, 88, 0.78, -14), coin(106, 84, 0.78, 12), coin(80, 102, 0.9))


def handful():
    return ware(ground(62, 134), pile(80, 116, (4, 3, 2), 28, 0.62))


def pouch(*more):
    sack = "M56 66C30 82 20 104 24 124C28 144 52 148 80 148C108 148 132 144 136 124C140 104 130 82 104 66Z"
    mouth = "M52 40C60 50 66 46 72 40C78 48 84 48 90 40C96 46 102 50 110 40L104 66H56Z"
    return (solid(path(sack), "red", 1) + line("M66 74C56 92 52 112 56 134M94 74C104 92 108 112 104 134", PALETTE["red"][2], 3, 0.6)
            + solid(path(mouth), "red", 0.7, False) + solid(box(50, 60, 60, 12, 6), "yellow", 0.5, False)
            + line("M60 66C46 78 44 88 40 94M62 68C56 82 56 90 54 98", PALETTE["yellow"][2], 4) + tile_star(82, 110, 20, "#fff0a0", "#f2474f")
            + "".join(more))


def purse():
    return ware(ground(66), pile(80, 42, (3,), 22, 0.5), pouch(), pile(110, 134, (2,), 22, 0.48))


def jug():
    clay = "M52 62C26 76 22 104 32 124C40 142 58 148 80 148C102 148 120 142 128 124C138 104 134 76 108 62Z"
    handle = "M112 74C146 66 148 104 124 112"
    band = "".join(tile_star(x, 104, 8, "#fff0a0") for x in range(40, 124, 20))
    return ware(ground(66), line(handle, PALETTE["orange"][3], 15), line(handle, PALETTE["orange"][1], 9), pile(80, 52, (4, 3, 1), 20, 0.5),
                solid(path(clay), "orange", 1), line("M32 92Q80 102 128 92M33 116Q80 126 127 116", PALETTE["orange"][2], 3.5), band,
                solid(box(46, 54, 68, 15, 7), "orange", 0.6, False), shine(50, 82, 5, 11, 24), pile(44, 134, (2,), 22, 0.48))


def jar():
    glaze = "M50 56C12 74 14 116 38 138C50 148 110 148 122 138C146 116 148 74 110 56Z"
    flowers = "".join(tile_star(x, y, r, "#fffdf4", "#2fa4f0") for x, y, r in ((44, 100, 12), (80, 108, 17), (116, 100, 12)))
    return ware(ground(74), pile(80, 52, (5, 4, 2), 19, 0.5), solid(path(glaze), "turquoise", 1.1),
                line("M24 80Q80 96 136 80M30 126Q80 140 130 126", "#fffdf4", 4), flowers, solid(box(42, 48, 76, 16, 8), "teal", 0.7, False),
                shine(42, 76, 5, 12, 26), pile(80, 135, (5,), 26, 0.46))


def chest():
    """Draws a treasure chest for the most expensive pack of coins."""
    gold_def, trim = gold()
    straps = "".join(box(x, 92, 13, 54, 3)(fill=trim, stroke="#955a06", stroke_width=1.5) for x in (28, 119))
    lid = "M22 62C22 22 46 10 80 10C114 10 138 22 138 62Z"
    gems = "".join(solid(path(rounded(polygon(x, y, 6, 8), 1)), colour, 0.4, False) for x, y, colour in ((48, 66, "red"), (112, 70, "turquoise"), (84, 52, "purple"), (22, 142, "green")))
    rays = "".join(path(f"M80 60L{80 + 92 * math.cos(a - 0.07):.1f} {60 + 92 * math.sin(a - 0.07):.1f}L{80 + 92 * math.cos(a + 0.07):.1f} {60 + 92 * math.sin(a + 0.07):.1f}Z")(
        fill="#ffe88a", opacity=0.5) for a in (math.pi * (1.06 + step * 0.11) for step in range(9)))
    return ware(f"<defs>{gold_def}</defs>", ground(78), rays, solid(path(lid), "wood", 1), path("M30 60C30 30 50 20 80 20C110 20 130 30 130 60Z")(fill="#5f1a2c"),
                line("M22 62C22 22 46 10 80 10C114 10 138 22 138 62", trim, 5), pile(80, 88, (6, 6, 5, 3, 1), 19, 0.5), gems,
                solid(box(14, 88, 132, 58, 8), "wood", 1), line("M18 108H142M18 127H142", PALETTE["wood"][2], 2.5), straps,
                box(12, 84, 136, 11, 4)(fill=trim, stroke="#955a06", stroke_width=1.5), solid(box(68, 90, 24, 28, 6), "yellow", 0.6, False),
                circle(80, 101, 4)(fill="#5f341a"), path("M78 102H82L83 112H77Z")(fill="#5f341a"), pile(26, 138, (2,), 18, 0.4), pile(132, 138, (2,), 18, 0.4))


PURSES = {"coins_small": few, "coins_handful": handful, "coins_purse": purse, "coins_jug": jug, "coins_jar": jar, "coins_chest": chest}

# ---- Goods that are wrapped in a cloth

CLOTHS = (("red", "#ffe08a"), ("teal", "#fffdf4"), ("purple", "#ffc4dc"), ("orange", "#fff6d8"), ("blue", "#fff0a0"), ("pink", "#fffdf4"), ("green", "#fff0a0"))


def dots(ink):
    return "".join(circle(x + 9 * (row % 2), 70 + row * 15, 3.6)(fill=ink) for row in range(6) for x in range(12, 160, 18))


def stripes(ink):
    return "".join(line(f"M80 58Q{x * 0.7 + 24} 100 {x} 160", ink, 5) for x in range(-8, 176, 23))


def checks(ink):
    return "".join(line(f"M{x} 40V160M0 {x}H160", ink, 4, 0.75) for x in range(8, 160, 19))


def stars(ink):
    return "".join(tile_star(x + 14 * (row % 2), 78 + row * 22, 8, ink) for row in range(4) for x in range(10, 160, 28))


def leaves(ink):
    """Draws the curved almond of paisley patterns."""
    leaf = "M0 10C-9 8 -10 -4 -2 -9C2 -12 8 -12 9 -7C5 -8 3 -5 6 0C9 6 6 11 0 10Z"
    return "".join(f'<path d="{leaf}" fill="{ink}" transform="translate({x + 15 * (row % 2)},{78 + row * 22}) rotate({20 * (-1) ** row})"/>'
                   for row in range(4) for x in range(10, 160, 30))


def waves(ink):
    return "".join(line(f"M0 {y}" + "".join(f"q10 -9 20 0t20 0" for _ in range(4)), ink, 4) for y in range(72, 160, 16))


PATTERNS = dots, stripes, checks, stars, leaves, waves


def peeping(goods):
    """Draws what is visible of a bundle's contents: at most three things, with coins in the middle."""
    names = sorted((name for name in goods if name != "Gold"), key=lambda name: -stall.worths()[name] * goods[name])
    drawers = [items.ICONS["EndlessLife" if name == stall.ENDLESS else name] for name in names]
    places = ((44, 46, -20), (116, 46, 20), (80, 30, 0)) if "Gold" not in goods else ((42, 46, -20), (118, 46, 20))
    return (pile(80, 42, (3, 2), 18, 0.46) if "Gold" in goods else "") + "".join(
        items.placed(drawer, x, y, 0.29, turn, grid=items.SIZE) for drawer, (x, y, turn) in reversed(list(zip(drawers, places))))


def cloth(goods, number):
    """Returns a drawer of a bundle. Neighbours in the shop have different colours and patterns."""
    def draw():
        (colour, ink), pattern = CLOTHS[number % len(CLOTHS)], PATTERNS[number % len(PATTERNS)]
        deep = PALETTE[colour][2]
        sack = "M20 112C16 84 44 66 80 66C116 66 144 84 140 112C137 138 116 148 80 148C44 148 23 138 20 112Z"
        whole, clip, _ = body(path(sack), colour, scale=1)
        ears = [f"M80 72C{80 - s * 12} 56 {80 - s * 34} 46 {80 - s * 58} 52C{80 - s * 54} 70 {80 - s * 30} 82 80 76Z" for s in (1, -1)]
        tails = [f"M80 72C{80 - s * 6} 88 {80 - s * 20} 98 {80 - s * 36} 98C{80 - s * 34} 84 {80 - s * 18} 72 80 70Z" for s in (1, -1)]
        folds = line("M70 78C54 92 44 112 46 136M80 80V140M90 78C106 92 116 112 114 136", deep, 3, 0.45)
        return ware(ground(70), peeping(goods), whole, f'<g clip-path="url(#{clip})" opacity="0.85">{pattern(ink)}</g>', folds,
                    *(solid(path(d), colour, 0.6, False) for d in ears + tails), *(line(f"M{80 - s * 10} 68Q{80 - s * 30} 62 {80 - s * 46} 56", ink, 2.6, 0.8) for s in (1, -1)),
                    solid(ellipse(80, 73, 14, 11), colour, 0.6, False), shine(75, 69, 4, 2.2))
    return draw


# Pattern of each cloth. It only depends on the section's name and the pack's number there, so it stays the same in
# later versions. Players recognise their pack, and updates need not download a changed picture.
WARES = {pack.name: PURSES.get(pack.name) or cloth(pack.goods, zlib.crc32(section.words[0].encode()) + at)
         for section in stall.sections() if section.kind != "former" for at, pack in enumerate(section.packs)}

# ---- The cart

def wheel(x, y, r):
    spokes = "".join(f'<path d="M{x} {y}V{y - r + 4}" stroke="{PALETTE["wood"][2]}" stroke-width="5" transform="rotate({turn} {x} {y})"/>' for turn in range(0, 360, 45))
    return (spokes + circle(x, y, r)(fill="none", stroke=PALETTE["wood"][3], stroke_width=11) + circle(x, y, r)(fill="none", stroke=PALETTE["wood"][1], stroke_width=6)
            + solid(circle(x, y, 8), "yellow", 0.5, False))


def canopy(left, right, top, depth, count):
    """Draws a red and cream-coloured awning with a scalloped edge."""
    step = (right - left) / count
    strips = [path(f"M{left + at * step:.1f} {top}H{left + (at + 1) * step:.1f}V{top + depth}a{step / 2:.1f} {step / 2.4:.1f} 0 0 1 {-step:.1f} 0Z")(
        fill=("#f2474f", "#fffdf4")[at % 2], stroke="#7d1230", stroke_width=1.6) for at in range(count)]
    return "".join(strips) + box(left - 4, top - 6, right - left + 8, 12, 6)(fill="#c98a55", stroke="#5f341a", stroke_width=2)


# The cart always shows these goods, independent of what is for sale.
LOAD = ((cloth({"Gold": 1000, "Rainbow": 3, "Endless": 60}, 14), 58, 76, 0.17), (cloth({"Gold": 900, "Hammer": 3, "RocketAndBomb": 3, "Endless": 60}, 17), 108, 76, 0.17),
        (purse, 83, 74, 0.18))


def cart():
    posts = line("M34 34V96M132 34V96", PALETTE["wood"][3], 8) + line("M34 34V96M132 34V96", PALETTE["wood"][1], 4)
    return ware(ground(68, 150), posts, *(items.placed(ware, x, y, scale, grid=SIZE) for ware, x, y, scale in LOAD),
                line("M134 98L156 88", PALETTE["wood"][3], 9), line("M134 98L156 88", PALETTE["wood"][1], 5), solid(box(22, 92, 120, 30, 8), "teal", 0.9),
                "".join(tile_star(x, 107, 8, "#ffe08a", "#14a8b0") for x in (42, 66, 90, 114)), wheel(52, 130, 19), wheel(112, 130, 19), canopy(20, 146, 20, 20, 7))


def awning():
    """Draws the awning above the goods in the shop."""
    soft_def, soft = blur(5)
    return picture(1560, 130, f"<defs>{soft_def}</defs>", box(20, 24, 1520, 88, 20)(fill="#120826", opacity=0.35, filter=soft), canopy(14, 1546, 14, 62, 17))


def stamp():
    """Draws a stamp for the discount. Its colour is also visible on the awning's red stripes."""
    ink = "#7c3fd0"
    teeth = "".join(circle(60 + 50 * math.cos(a), 60 + 50 * math.sin(a), 7.5)(fill=ink) for a in (math.tau * step / 18 for step in range(18)))
    return picture(240, 240, '<g transform="scale(2)">', circle(60, 64, 55)(fill="#120826", opacity=0.25), teeth, circle(60, 60, 50)(fill=ink),
                   circle(60, 60, 45)(fill="none", stroke="#eadcff", stroke_width=2.5, stroke_dasharray="5 4"), ellipse(60, 34, 30, 13)(fill="#fff", opacity=0.13), "</g>")


def seal():
    """Draws a wax seal for the best offer."""
    rim = "".join(f"{'M' if step == 0 else 'L'}{60 + r * math.cos(a):.1f} {60 + r * math.sin(a):.1f}" for step in range(24)
                  for a, r in [(math.tau * step / 24, (52, 47, 50, 45)[step % 4])])
    return picture(240, 240, '<g transform="scale(2)">', solid(path(rim + "Z"), "purple", 1), circle(60, 60, 36)(fill="none", stroke="#431a78", stroke_width=3, opacity=0.6),
                   shine(38, 34, 10, 5, -40, 0.5), "</g>")


SINGLES = {**{f"UIIcons/Shop/{name}": drawer for name, drawer in WARES.items()}, "UIIcons/Shop/Cart": cart}
ATLASES = {"Pictures/Stall": {"Awning": awning, "Stamp": stamp, "Seal": seal}}
