"""Draws Wanda's flower box in four stages, from bare earth to full bloom."""
import math

from panels import tile_star
from studio import PALETTE, body, box, circle, ellipse, path, picture, shine

WIDTH, HEIGHT, EARTH = 320, 300, 196


def solid(shape, colour, **more):
    return body(shape, colour, **{"shadow": False, "scale": 0.6, **more})[0]


def line(d, colour, width):
    return path(d)(fill="none", stroke=colour, stroke_width=width, stroke_linecap="round", stroke_linejoin="round")


def at(x, y, content, turn=0, size=1.0):
    return f'<g transform="translate({x} {y}) rotate({turn}) scale({size})">{content}</g>'


def stem(x, y, lean=0):
    """Draws a stem from the earth to the flower, with a leaf on each side."""
    foot = x - lean
    leaves = "".join(solid(path(f"M{foot} {EARTH + 4}Q{foot + side * 6} {y + 64} {foot + side * 30} {y + 50}Q{foot + side * 28} {EARTH - 14} {foot} {EARTH + 4}Z"), "green", scale=0.45)
                     for side in (-1, 1))
    return line(f"M{foot} {EARTH + 6}Q{foot} {(y + EARTH) / 2} {x} {y}", "#2b8a36", 8) + leaves


def tulip(colour):
    cup = "M-27 -30Q-15 -22 -13 -8Q-10 -30 0 -44Q10 -30 13 -8Q15 -22 27 -30Q34 14 0 22Q-34 14 -27 -30Z"
    return solid(path(cup), colour, scale=0.8) + line("M-13 -8Q-12 6 -7 16M13 -8Q12 6 7 16", PALETTE[colour][2], 3)


def rose(colour):
    light, _, deep, _ = PALETTE[colour]
    petals = "".join(solid(circle(25 * math.cos(math.radians(a)), 22 * math.sin(math.radians(a)), 19), colour, scale=0.5) for a in range(20, 380, 72))
    heart = line("M-3 -2Q-9 -8 -1 -11Q10 -12 10 -1Q9 12 -4 12Q-18 10 -17 -5Q-13 -22 4 -21", deep, 4.4) + line("M14 -15Q24 -6 20 8", light, 3.6)
    return petals + solid(circle(0, 0, 23), colour, scale=0.5) + heart


def geranium(colour):
    """Draws a geranium: a ball of small flowers."""
    def bloom(x, y, r):
        petals = "".join(circle(x + r * 0.62 * math.cos(a * math.tau / 5), y + r * 0.62 * math.sin(a * math.tau / 5), r * 0.52)(
            fill=PALETTE[colour][1], stroke=PALETTE[colour][2], stroke_width=1.6) for a in range(5))
        return petals + circle(x, y, r * 0.3)(fill="#fff0a0")
    return solid(circle(0, 0, 30), colour) + "".join(bloom(x, y, 15) for x, y in ((0, 0), (-20, -8), (19, -11), (-14, 16), (15, 14), (1, -24)))


def daisy():
    petals = "".join(at(0, 0, ellipse(0, -17, 7, 13)(fill="#fff", stroke="#c3cfe2", stroke_width=1.6), a) for a in range(0, 360, 45))
    return petals + solid(circle(0, 0, 9.5), "yellow", scale=0.35)


def butterfly():
    wings = "".join(f'<g transform="scale({side} 1)">{solid(path("M2 0Q12 -32 33 -24Q40 -4 2 4Z"), "turquoise", scale=0.45)}{solid(path("M2 2Q28 2 24 20Q10 28 2 6Z"), "blue", scale=0.45)}</g>' for side in (-1, 1))
    return wings + box(-2.5, -10, 5, 26, 2.5)(fill="#2b3166") + line("M-1 -10Q-4 -20 -10 -22M1 -10Q4 -20 10 -22", "#2b3166", 2.4)


def trough():
    """Returns the earth, and the clay box that is drawn in front of the plants."""
    earth = solid(path(f"M30 {EARTH + 16}Q44 {EARTH - 14} 96 {EARTH - 8}Q160 {EARTH - 24} 226 {EARTH - 8}Q276 {EARTH - 14} 290 {EARTH + 16}Z"), "wood", scale=0.8)
    clods = "".join(ellipse(x, EARTH + y, 8, 4)(fill="#5f341a", opacity=0.55) for x, y in ((82, 0), (128, -6), (186, -4), (238, 1)))
    case = solid(path("M30 218H290L274 284Q272 290 264 290H56Q48 290 46 284Z"), "teal", scale=1.2, shadow=True)
    stars = "".join(tile_star(x, 254, 16, "#fffdf4", "#ff8e2b") for x in (84, 135, 185, 236))
    return earth + clods, case + stars + solid(box(18, 202, 284, 27, 12), "turquoise", scale=0.8) + shine(64, 211, 22, 4, 0)


def flower_box(*flowers, over=""):
    """Returns a drawer of the box with flowers. Each flower is (x, y, lean, head); those at the back come first."""
    def draw():
        earth, case = trough()
        grown = "".join(stem(x, y, lean) for x, y, lean, _ in flowers) + "".join(at(x, y, head, lean * 0.7) for x, y, lean, head in flowers)
        return picture(WIDTH, HEIGHT, earth, grown, case, over)
    return draw


def sprout():
    leaf = solid(path("M0 0Q-4 -22 -26 -22Q-24 -2 0 0ZM0 0Q4 -26 28 -28Q26 -4 0 0Z"), "green", scale=0.45)
    return at(160, EARTH - 12, line("M0 14V0", "#2b8a36", 6) + leaf)


TULIPS = (68, 118, -8, tulip("red")), (252, 118, 8, tulip("yellow")), (130, 92, -4, tulip("yellow")), (194, 92, 4, tulip("red"))
ROSES = (60, 122, -10, rose("pink")), (260, 122, 10, rose("pink")), (114, 74, -6, rose("red")), (206, 74, 6, rose("red")), (160, 126, 0, rose("pink"))
BLOOM = ((112, 56, -8, tulip("yellow")), (210, 56, 8, tulip("yellow")), (52, 108, -12, rose("pink")), (268, 108, 12, rose("pink")), (161, 76, 0, rose("red")),
         (96, 128, -6, geranium("red")), (224, 128, 6, geranium("purple")), (160, 150, 0, geranium("orange")))
HANGING = "".join(line(f"M{x} 220Q{x + turn} 246 {x + turn * 0.4} 262", "#2b8a36", 6) + at(x + turn * 0.4, 264, daisy(), 0, 0.86) for x, turn in ((40, -10), (280, 10)))

PICTURES = {"Earth": flower_box(over=sprout()), "Tulips": flower_box(*TULIPS), "Roses": flower_box(*ROSES),
            "Bloom": flower_box(*BLOOM, over=HANGING + at(272, 42, butterfly(), 18, 0.9))}
ATLASES = {"Pictures/Flowers": PICTURES}
