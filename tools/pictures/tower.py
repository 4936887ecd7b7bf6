"""Draws small things of the wind tower, and what passes by while the player climbs it. This live event is inactive, so only
tests use it."""
import itertools
import math
import random

from baking import TRIALS
from lanterns import lantern, line, solid
from panels import cartouche, plate, tile_star
from scenery import cloud
from studio import PALETTE, blur, body, box, circle, ellipse, glow, gradient, path, picture, ring, rounded, shine

CLOVERS = "yellow", "steel", "copper", "green"


def clover(colour):
    """Returns a drawer of a four-leaf clover with its stem."""
    def draw():
        light, base, deep, rim = PALETTE[colour]
        heart = "M90 88C58 82 44 60 50 42C56 26 78 24 90 44C102 24 124 26 130 42C136 60 122 82 90 88Z"
        leaves = "".join(f'<g transform="rotate({turn} 90 90)">{solid(path(heart), colour, scale=0.8)}{line("M90 82V56", deep, 3.4, opacity=0.6)}</g>'
                         for turn in (0, 90, 180, 270))
        soft_def, soft = blur(4)
        return picture(180, 190, f"<defs>{soft_def}</defs>", ellipse(90, 102, 66, 62)(fill="#2a1440", opacity=0.25, filter=soft),
                       line("M94 98Q104 148 138 172", rim, 15) + line("M94 98Q104 148 138 172", base, 8),
                       leaves, circle(90, 90, 9)(fill=light, stroke=rim, stroke_width=3), shine(70, 46, 9, 5))
    return draw


def gift(colour, ribbon):
    """Returns a drawer of a box that is wrapped in cloth."""
    def draw():
        light, base, deep, rim = PALETTE[ribbon]
        whole, clip, _ = body(path("M20 58Q18 50 28 50H122Q132 50 130 58L122 128Q120 138 110 138H40Q30 138 28 128Z"), colour, scale=0.9)
        band = f'<g clip-path="url(#{clip})">{box(62, 46, 26, 100, 2)(fill=base)}{box(62, 46, 6, 100, 2)(fill=light, opacity=0.6)}{tile_star(44, 98, 12, light)}{tile_star(106, 98, 12, light)}</g>'
        lid = solid(box(12, 42, 126, 26, 10), colour, scale=0.8) + box(61, 42, 28, 26, 3)(fill=base, stroke=rim, stroke_width=2.4)
        bow = "".join(solid(path(f"M75 42C{75 + s * 12} 12 {75 + s * 48} 6 {75 + s * 50} 24C{75 + s * 50} 40 {75 + s * 20} 46 75 42Z"), ribbon, scale=0.6)
                      for s in (-1, 1)) + solid(circle(75, 40, 11), ribbon, scale=0.6)
        return picture(150, 150, whole, band, lid, bow, shine(30, 54, 8, 4))
    return draw


def brick():
    marks = "".join(circle(x, y, 2.6)(fill="#b0603a", opacity=0.5) for x, y in ((34, 42), (52, 52), (66, 40), (44, 58), (74, 54)))
    top = path("M18 30L34 14H94L80 30Z")(fill="#f6bd92", stroke="#8a4426", stroke_width=3, stroke_linejoin="round")
    side = path("M80 30L94 14V48L80 66Z")(fill="#b5653c", stroke="#8a4426", stroke_width=3, stroke_linejoin="round")
    return picture(108, 82, box(16, 34, 70, 38, 4)(fill="#2a1440", opacity=0.25), box(14, 29, 68, 38, 4)(fill="#e08a58", stroke="#8a4426", stroke_width=3.4), marks, top,
                   side, shine(30, 38, 7, 3, -8, 0.6))


def windtower():
    """Draws the wind tower's icon."""
    slits = "".join(path(f"M{x} 92V52Q{x} 42 {x + 7} 38Q{x + 14} 42 {x + 14} 52V92Z")(fill="#5a3a6a") for x in (46, 68, 90))
    dome = solid(path("M46 30C46 12 62 8 75 0C88 8 104 12 104 30Z"), "turquoise", scale=0.8) + circle(75, 3, 5)(fill="#ffcd2e", stroke="#955a06", stroke_width=2)
    bricks = "".join(line(f"M{x} {y}h14", "#d9a06a", 3) for x, y in ((50, 106), (82, 110), (60, 122), (90, 126)))
    breeze = "".join(line(d, "#ffffff", 6, opacity=0.95) for d in ("M4 62Q20 50 34 62", "M116 52Q130 40 146 52", "M114 76Q130 64 144 76"))
    return picture(150, 150, solid(path("M42 96H108L114 142H36Z"), "cream", scale=0.9), solid(box(36, 32, 78, 66, 6), "cream", scale=0.9), slits,
                   solid(box(30, 26, 90, 13, 5), "teal", scale=0.7), solid(box(32, 92, 86, 11, 4), "teal", scale=0.7), dome, bricks, breeze)


def title():
    stars = "".join(tile_star(x, 60, 12, "#ffe08a", "#1b8a82") for x in (58, 302))
    return picture(360, 124, plate(cartouche(80, 12, 280, 108, 58), "night"), stars), (112, 0, 112, 0)


def bubble():
    """Draws a speech bubble. Its tail points down."""
    paper_def, paper = gradient([(0, "#fffefa"), (1, "#fff1d8")], 0.5, 0, 0.5, 1)
    shape = "M40 8H120Q152 8 152 40V52Q152 84 120 84H94L80 106L66 84H40Q8 84 8 52V40Q8 8 40 8Z"
    return picture(160, 112, f"<defs>{paper_def}</defs>", path(shape)(fill="#1a0e30", opacity=0.25, transform="translate(0 4)"),
                   path(shape)(fill=paper, stroke="#8a5230", stroke_width=4, stroke_linejoin="round")), (44, 40, 44, 40)


def preview():
    """Draws the bubble that shows what a gift contains."""
    paper_def, paper = gradient([(0, "#ffffff"), (1, "#fff1d8")], 0.5, 0, 0.5, 1)
    shape = "M40 8H180Q212 8 212 40V176Q212 208 180 208H132L110 236L88 208H40Q8 208 8 176V40Q8 8 40 8Z"
    return picture(220, 244, f"<defs>{paper_def}</defs>", path(shape)(fill="#1a0e30", opacity=0.3, transform="translate(0 5)"),
                   path(shape)(fill=paper, stroke="#d9901c", stroke_width=6, stroke_linejoin="round"))


def tarp():
    """Draws the carpet below a gift."""
    fringe = "".join(line(f"M{x} {y}v8", "#fff6dc", 3) for x in range(18, 196, 9) for y in (44,))
    return picture(210, 60, ellipse(105, 42, 96, 12)(fill="#2a1440", opacity=0.25), fringe,
                   path("M26 14H184L202 46H8Z")(fill="#b81f3c", stroke="#7d1230", stroke_width=3, stroke_linejoin="round"),
                   path("M36 20H174L186 40H24Z")(fill="none", stroke="#ffcd2e", stroke_width=3),
                   "".join(tile_star(x, 30, 8, "#4fe8dc", "#ffcd2e") for x in (65, 105, 145)))


def tip(*content):
    return lambda: picture(300, 220, f'<defs>{(ground := glow([(0, "#fff6c8", 0.95), (0.7, "#ffe6a8", 0.5), (1, "#ffe6a8", 0)]))[0]}</defs>',
                           ellipse(150, 112, 148, 106)(fill=ground[1]), *[part() if callable(part) else part for part in content])


def laid(drawer, x, y, size=1.0, turn=0):
    def draw():
        made = drawer()
        return f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">{made[0] if isinstance(made, tuple) else made}</g>'
    return draw


def pile(x, y, rows, size=0.62):
    return [laid(brick, x + (column - (count - 1) / 2) * 52, y - row * 27, size) for row, count in enumerate(rows) for column in range(count)]


CLOTHS = ("red", "yellow"), ("teal", "orange"), ("purple", "pink"), ("night", "yellow")
THINGS = {
    **{f"Clover{at}": clover(colour) for at, colour in enumerate(CLOVERS)}, **{f"Gift{at}": gift(*colours) for at, colours in enumerate(CLOTHS)},
    "Brick": brick, "Icon": windtower, "Title": title, "Bubble": bubble, "Preview": preview, "Tarp": tarp,
    "Tip1": tip(*pile(94, 150, (4, 3, 2)), laid(windtower, 170, 42, 0.85)),
    "Tip2": tip(laid(clover("yellow"), 20, 30, 0.86), laid(clover("steel"), 150, 64, 0.5), laid(clover("green"), 216, 92, 0.4), *pile(118, 172, (2, 1), 0.5)),
    "Tip3": tip(laid(tarp, 44, 150), laid(gift("red", "yellow"), 76, 32))}


# ---- Around the tower.
def moon():
    halo_def, halo = glow([(0, "#fff6d0", 0.65), (0.4, "#fff0c0", 0.25), (1, "#fff0c0", 0)])
    face_def, face = glow([(0, "#fffdf0"), (0.7, "#ffeeb4"), (1, "#f2d184")], 0.4, 0.4, 0.7)
    return picture(420, 420, f"<defs>{halo_def}{face_def}</defs>", circle(210, 210, 208)(fill=halo), circle(210, 210, 84)(fill=face),
                   *[circle(x, y, r)(fill="#e8c67c", opacity=0.5) for x, y, r in ((186, 184, 15), (236, 226, 20), (192, 246, 9), (240, 172, 8))])


def stars():
    dice = random.Random(11)
    small = [circle(round(dice.uniform(6, 694)), round(dice.uniform(6, 494)), round(dice.uniform(1.4, 3.4), 1))(fill="#fffdf0",
                                                                                                                opacity=round(dice.uniform(0.4, 1), 2))
             for _ in range(80)]
    large = [path(rounded(ring(dice.uniform(20, 680), dice.uniform(20, 480), 4, size := dice.uniform(8, 15), size * 0.24), 1))(fill="#fff6c8") for _ in range(12)]
    return picture(700, 500, *small, *large)


def mountains():
    def ridge(points, top, bottom, snow=False):
        fill_def, fill = gradient([(0, top), (1, bottom)], 0.5, 0, 0.5, 1)
        caps = "".join(path(f"M{x} {y}L{x + 44} {y + 42}L{x + 20} {y + 36}L{x + 4} {y + 52}L{x - 18} {y + 35}L{x - 42} {y + 44}Z")(fill="#fffaf4", opacity=0.9)
                       for x, y in points[1::2] if snow and y < 130)
        outline = f"M-20 460L-20 {points[0][1]}" + "".join(f"L{x} {y}" for x, y in points) + f"L1420 {points[-1][1]}V460Z"
        return f"<defs>{fill_def}</defs>" + path(outline)(fill=fill, stroke=top, stroke_width=10, stroke_linejoin="round") + caps
    far = (0, 190), (150, 92), (270, 176), (430, 40), (590, 170), (760, 96), (880, 168), (1040, 30), (1200, 150), (1300, 104), (1400, 170)
    near = (0, 236), (210, 170), (400, 250), (640, 186), (820, 262), (1120, 170), (1400, 250)
    return picture(1400, 420, ridge(far, "#b9aedc", "#d8c6de", True), ridge(near, "#a8a2d2", "#dcc0cc"))


def skyline():
    """Draws the town: domes, wind towers and courtyards."""
    dice, parts = random.Random(5), []
    sand_def, sand = gradient([(0, "#f4d6aa"), (1, "#e6c096")], 0.5, 0, 0.5, 1)
    plain_def, plain = gradient([(0, "#ecc9a0"), (0.3, "#ecc9a0"), (1, "#ecc9a0", 0)], 0.5, 0, 0.5, 1)
    tile_def, tile = gradient([(0, "#9be4d6"), (1, "#5cb8b0")], 0.3, 0, 0.7, 1)
    x, kinds = -20, itertools.cycle("hdhthhdht")
    while x < 1400:
        kind, wide = next(kinds), dice.randint(74, 128)
        top = dice.randint(150, 196)
        if kind == "t":
            parts += [box(x + 20, 62, 52, 260, 3)(fill=sand), box(x + 14, 54, 64, 12, 4)(fill="#d2a47e"),
                      *[box(x + 27 + 15 * i, 74, 8, 46, 4)(fill="#bd8c6c") for i in range(3)]]
            wide = 92
        if kind == "d":
            parts += [path(f"M{x + 8} {top}C{x + 8} {top - wide * 0.62} {x + wide / 2 - 8} {top - wide * 0.6} {x + wide / 2} {top - wide * 0.8}C{x + wide / 2 + 8} {top - wide * 0.6} {x + wide - 8} {top - wide * 0.62} {x + wide - 8} {top}Z")(fill=tile, stroke="#4aa09c", stroke_width=2.4)]
        parts += [box(x, top, wide, 336 - top, 3)(fill=sand), box(x - 4, top - 6, wide + 8, 10, 4)(fill="#d2a47e"),
                  *[path(f"M{wx} {top + 62}V{top + 36}Q{wx} {top + 24} {wx + 10} {top + 20}Q{wx + 20} {top + 24} {wx + 20} {top + 36}V{top + 62}Z")(fill="#c89c7c") for wx in (x + wide * 0.22, x + wide * 0.6)]]
        x += wide + dice.randint(-16, -4)
    return picture(1400, 520, f"<defs>{sand_def}{tile_def}{plain_def}</defs>", box(-10, 214, 1420, 100, 0)(fill="#e6c096"), *parts,
                   box(-10, 318, 1420, 210, 0)(fill=plain), box(-10, 312, 1420, 10, 0)(fill="#d2a47e"))


def poplars():
    def tree(x, base, tall, wide, colour):
        light = PALETTE["green"][0]
        crown = f"M{x} {base - tall}C{x + wide} {base - tall * 0.72} {x + wide * 1.1} {base - tall * 0.3} {x + wide * 0.5} {base - 34}H{x - wide * 0.5}C{x - wide * 1.1} {base - tall * 0.3} {x - wide} {base - tall * 0.72} {x} {base - tall}Z"
        tufts = "".join(ellipse(x + math.sin(i * 2.4) * wide * 0.42, base - tall * (0.2 + i * 0.055), wide * 0.2, wide * 0.34)(fill=light, opacity=0.42)
                        for i in range(11))
        return line(f"M{x} {base}V{base - 60}", "#7d4a2c", 12) + path(crown)(fill=colour) + tufts
    return picture(300, 600, tree(70, 596, 500, 46, "#3f9c56"), tree(226, 598, 470, 44, "#358c50"), tree(150, 600, 590, 54, "#4cae5c"))


def clouds(size, opacity=0.96):
    return lambda: picture(460, 190, cloud(224, 92, size, opacity))


def hung(wide, sag, *things):
    """Draws a string from edge to edge with things on it. Each is (picture, width, place); the picture's origin is its upper
    left corner."""
    def height(x):
        share = x / wide
        return 14 + 4 * sag * share * (1 - share)
    way = f"M0 14Q{wide / 2} {14 + 2 * sag} {wide} 14"
    parts = []
    for content, width, x in things:
        turn = math.degrees(math.atan2(height(x + width) - height(x), width)) if width else 0
        parts.append(f'<g transform="translate({x} {height(x):.1f}) rotate({turn:.1f})">{content}</g>')
    return line(way, "#5f341a", 6) + line(way, "#f0d6a0", 2.6) + "".join(parts)


def pegged(content, *places):
    return content + "".join(box(x - 3, -8, 7, 20, 3)(fill="#e9b98a", stroke="#5f341a", stroke_width=1.6) for x in places)


def washing():
    """Draws washing on a line from the tower's wall over the lane: socks, an apron, a shirt and a slipper."""
    def sock(colour, stripe):
        return pegged(solid(path("M0 4H30V50Q30 62 42 68Q56 76 44 86H18Q0 84 0 64Z"), colour, scale=0.6) + box(1, 14, 28, 9, 2)(fill=stripe), 15)
    apron = pegged(solid(path("M0 2H84V20L98 108Q42 124 -14 108L0 20Z"), "cream",
                         scale=0.7) + "".join(circle(x, y, 6)(fill="#ff85b2") for x, y in ((18, 44), (44, 56), (70, 42), (28, 80), (60, 86))), 8, 76)
    shirt = pegged(solid(path("M18 4H82L112 40L92 52L84 38V100H16V38L8 52L-12 40Z"), "blue", scale=0.7) + box(18, 58, 64, 10, 2)(fill="#fff", opacity=0.7), 24, 76)
    trousers = pegged(solid(path("M0 2H78L88 132H54L40 44L26 132H-8Z"), "orange", scale=0.7) + line("M2 14H76", "#8f3608", 5), 8, 70)
    lost = pegged(solid(path("M0 0Q-14 34 -4 62Q4 82 22 82Q42 82 46 60Q52 34 36 0Z"), "blue", scale=0.6) + ellipse(18, 20, 14, 17)(fill="#fffdf4") + circle(21, 58,
                                                                                                                                                            9)(fill="#ffcd2e"), 18)
    return picture(770, 230, hung(770, 52, (sock("red", "#fff"), 30, 48), (sock("green", "#ffcd2e"), 30, 112), (apron, 84, 196), (shirt, 100, 330), (trousers, 78, 486),
                                  (lost, 36, 640)))


def kite(one, other):
    def draw():
        light, base, deep, rim = PALETTE[one]
        tail = "M110 236Q150 276 110 306Q70 336 116 384"
        bows = "".join(f'<g transform="translate({x} {y}) rotate({turn})">{path("M0 0L-17 -10V10ZM0 0L17 -10V10Z")(fill=PALETTE[other][1], stroke=PALETTE[other][3], stroke_width=2.4, stroke_linejoin="round")}</g>' for x, y, turn in ((128, 262, 40), (108, 308, -40), (92, 344, 60), (114, 382, 20)))
        return picture(220, 400, line(tail, rim, 4), bows, solid(path("M110 14L190 120L110 236L30 120Z"), one, scale=0.9),
                       path("M110 14L190 120H110Z")(fill=PALETTE[other][1]), path("M110 236L30 120H110Z")(fill=PALETTE[other][1]), line("M110 16V234M32 120H188", rim, 4),
                       circle(84, 96, 7)(fill=rim), circle(136, 96, 7)(fill=rim), line("M88 150Q110 168 132 150", rim, 6), shine(92, 60, 9, 4, -50))
    return draw


def branch():
    """Draws a branch that comes from the left edge of the picture."""
    dice = random.Random(3)

    def leaf(x, y, turn, size):
        return f'<g transform="translate({x:.0f} {y:.0f}) rotate({turn:.0f}) scale({size:.2f})">{path("M0 0Q22 -20 58 0Q22 20 0 0Z")(fill=dice.choice(("#3fae4e", "#5cc644", "#2b8a36")), stroke="#1d6a30", stroke_width=2)}{line("M4 0H50", "#b5f08a", 2, opacity=0.6)}</g>'
    limbs = "M0 70Q150 60 270 130T470 190", "M150 84Q230 50 330 62", "M250 122Q270 190 350 232"
    leaves = [leaf(x, y, turn + dice.uniform(-20, 20), dice.uniform(0.8, 1.3))
              for x, y, turn in [(20 + i * 26, 66 + max(0, i - 4) * 9.5, (-55, 50)[i % 2]) for i in range(17)] + [(170 + i * 26, 78 - i * 5, (-50, 40)[i % 2])
                                                                                                                  for i in range(7)] + [(262 + i * 18, 140 + i * 19,
                                                                                                                                         (-30, 80)[i % 2]) for i in range(5)]]

    def fruit(x, y, r):
        crown = path(f"M{x - 11} {y + r - 3}L{x - 14} {y + r + 17}L{x - 4} {y + r + 8}L{x} {y + r + 19}L{x + 4} {y + r + 8}L{x + 14} {y + r + 17}L{x + 11} {y + r - 3}Z")(fill="#d64a2c", stroke="#7d1230", stroke_width=3, stroke_linejoin="round")
        return line(f"M{x} {y - r - 22}V{y - r}", "#7d4a2c", 5) + crown + solid(circle(x, y, r), "red", scale=0.9) + shine(x - r * 0.4, y - r * 0.45, r * 0.24, r * 0.13)
    return picture(520, 340, *[line(d, "#5f341a", 13) + line(d, "#96592f", 7) for d in limbs], *leaves, fruit(224, 196, 42), fruit(366, 284, 36), fruit(446, 250, 34))


def lamps():
    """Draws lanterns on a string, like those of the lane."""
    return picture(770, 330, hung(770, 60,
                                  *((laid(lantern(colour, True), -90 * size, -6, size)(), 0, x)
                                    for colour, x, size in (("red", 120, 0.9), ("yellow", 300, 1.05), ("purple", 480, 0.9), ("pink", 650, 1.0)))))


AROUND = {"Moon": moon, "Stars": stars, "Mountains": mountains, "Skyline": skyline, "Poplars": poplars, "Cloud": clouds(74), "Cloudlet": clouds(44, 0.9),
          "Washing": washing, "KiteRed": kite("red", "yellow"),
          "KiteBlue": kite("blue", "pink"), "Branch": branch, "Lamps": lamps}
ATLASES = {"Texture/Tower/Things": THINGS, "Texture/Tower/Around": AROUND} if TRIALS else {}
SINGLES = {"DecSourceIcon/source_Act_PocketBuilding": windtower} if TRIALS else {}
