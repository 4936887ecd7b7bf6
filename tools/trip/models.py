"""Models of what is built along the road. Their parts appear one after another. Lengths are in metres, and the origin is where
the object stands. Fronts face -z."""
import math

from house.models.small import tea_glass, teapot
from house.solids import ball, box, dial, disc, lathe, paint, put, rgb, ring, rod, slab, spread, tube
from trip import scenery

BRICK, EDGE, BLUE, WOOD, PLANK, CREAM, RED = "#f0c88c", "#fff3d6", "#35c2bc", "#96592f", "#c98a55", "#fbeed3", "#e8404f"
BRASS, STEEL = paint("#f5b62a", 0.9), paint("#c3cfe2", 0.8)


def _niche(x, y, high, wide, colour, z):
    """Returns a pointed recess in a wall."""
    half = wide / 2
    return slab((x, y, z), [(-half, 0), (half, 0), (half, high * 0.62), (half * 0.6, high * 0.86), (0, high), (-half * 0.6, high * 0.86), (-half, high * 0.62)],
                0.03, colour)


# ---- The town's gate

def gate():
    towers = [[rod((x, -0.1, 0), (x, 1.35, 0), 0.27, BRICK, 0.24), disc((x, 0.95, 0), 0.265, 0.07, BLUE), disc((x, 1.33, 0), 0.3, 0.07, EDGE),
               ball((x, 1.42, 0), (0.44, 0.5, 0.44), paint(BLUE, 0.6)), rod((x, 1.6, 0), (x, 1.78, 0), 0.02, BRASS)] for x in (-0.86, 0.86)]
    front = [box((0, -0.1, 0), (1.5, 1.45, 0.34), BRICK), box((0, 1.33, 0), (1.56, 0.08, 0.42), EDGE, 0.02), _niche(0, 0, 1.2, 0.96, BLUE, -0.17),
             _niche(0, 0, 1.08, 0.8, "#7a4a3a", -0.19)]
    return [towers, front, [box((x, 1.41, 0), (0.12, 0.12, 0.3), BRICK, 0.02) for x in spread(5, 1.2)]]


def bowl():
    """Returns a bowl. Its origin is the bottom, where it is held."""
    return lathe((0, 0, 0), [(0.05, 0), (0.06, 0.02), (0.13, 0.07), (0.16, 0.13), (0.14, 0.13), (0.1, 0.07), (0, 0.06)], BRASS)


def splash():
    drops = [ball((-0.1 - 0.11 * i, 0.05 * math.sin(i * 2.3) - 0.012 * i * i, 0), 0.15 - 0.012 * i, paint("#7fdcff", 0.9, 0.4)) for i in range(6)]
    return [drops, ball((-0.05, 0.02, 0), (0.28, 0.09, 0.1), paint("#b8f0ff", 0.9, 0.4))]


# ---- The caravanserai, an inn for travellers

def caravanserai():
    wings = [[box((x, -0.1, 0), (0.98, 0.72, 0.9), BRICK), box((x, 0.6, 0), (1.04, 0.06, 0.96), EDGE, 0.02),
              [[_niche(x + far, 0.06, 0.44, 0.24, BLUE, -0.45), _niche(x + far, 0.06, 0.39, 0.18, "#a8683c", -0.47)] for far in (-0.3, 0, 0.3)]] for x in (-0.9, 0.9)]
    portal = [box((0, -0.1, -0.08), (0.86, 1.2, 0.9), BRICK), box((0, 1.08, -0.08), (0.94, 0.08, 0.98), EDGE, 0.02), _niche(0, 0, 0.98, 0.68, BLUE, -0.53),
              _niche(0, 0, 0.9, 0.56, "#5a3424", -0.55)]
    domes = [ball((x, 0.63, 0.1), (0.46, 0.4, 0.46), paint(BLUE, 0.6)) for x in (-0.95, 0.95)]
    return [wings, portal, domes]


def door_wing(side):
    """Returns one wing of the door. Its origin is the lower end of its hinge."""
    return [box((0.125 * side, 0, 0), (0.25, 0.58, 0.04), WOOD, 0.01), [box((0.125 * side, y, -0.02), (0.25, 0.03, 0.03), BRASS, 0.01) for y in (0.12, 0.42)]]


def tea_table():
    return [box((0, 0.16, 0), (0.66, 0.05, 0.42), PLANK), [rod((x, 0, z), (x, 0.18, z), 0.025, WOOD) for x in (-0.27, 0.27) for z in (-0.15, 0.15)],
            put(samovar(), (-0.08, 0.2, 0.02), 0, 0.62), [put(tea_glass((0, 0, 0)), (x, 0.21, z), 0, 0.9) for x, z in ((0.16, -0.1), (0.25, 0.05))]]


def samovar():
    return [lathe((0, 0, 0), [(0.2, 0), (0.18, 0.05), (0.05, 0.12), (0.22, 0.22), (0.31, 0.52), (0.12, 0.62), (0.12, 0.72), (0, 0.72)], BRASS),
            [ring((x, 0.45, 0), 0.08, 0.025, BRASS, (90, 0, 0)) for x in (-0.3, 0.3)], put(teapot((0, 0, 0), paint("#ff85b2", 0.7)), (0, 0.7, 0), 0, 1.1)]


# ---- The orchard

def blossom_tree(colour, light):
    return [rod((0, -0.05, 0), (0, 0.5, 0), 0.075, "#7a4a34", 0.055), rod((0, 0.35, 0), (0.2, 0.7, 0), 0.045, "#7a4a34", 0.03),
            ball((0, 0.9, 0), (0.86, 0.7, 0.78), colour),
            ball((0.3, 0.78, -0.08), (0.52, 0.42, 0.5), light), ball((-0.3, 0.8, -0.05), (0.5, 0.42, 0.5), colour),
            ball((0.05, 1.15, -0.04), (0.52, 0.4, 0.5), light),
            [ball((0.42 * math.cos(i * 2.4) * (0.5 + 0.5 * (i % 3) / 2), 0.9 + 0.32 * math.sin(i * 2.4), -0.36 + 0.05 * (i % 3)), 0.07,
                  "#ffffff") for i in range(16)],
            [ball((0.5 * math.cos(i * 1.9), 0.0, 0.34 * math.sin(i * 1.9)), (0.07, 0.02, 0.05), light) for i in range(11)]]


# ---- The spring

def spring_rocks():
    stones = [((-0.55, 0.2, 0.28), (0.7, 0.85, 0.5), 10), ((0.1, 0.38, 0.38), (0.85, 1.2, 0.55), 0), ((0.62, 0.16, 0.25), (0.6, 0.75, 0.5), -14),
              ((-0.9, 0, 0), (0.42, 0.4, 0.4), 30),
              ((0.95, 0, -0.02), (0.42, 0.36, 0.4), 10), ((0.75, 0, -0.4), (0.3, 0.24, 0.28), 0), ((-0.7, 0, -0.42), (0.34, 0.26, 0.3), 60)]
    moss = [ball((0.1, 0.93, 0.36), (0.52, 0.16, 0.4), "#79c64d"), ball((-0.55, 0.58, 0.26), (0.44, 0.13, 0.34), "#8ecb52"),
            ball((0.64, 0.5, 0.23), (0.36, 0.11, 0.3), "#79c64d")]
    return [[ball(at, size, "#b3a396", (0, turn, turn / 2)) for at, size, turn in stones], moss, put(scenery.flowers("#ffffff"), (-0.98, 0.16, -0.1), 0, 0.7)]


def spring_pool():
    water = paint("#3fc0ee", 0.9, 0.1)
    return [ball((0, 0, -0.2), (1.44, 0.07, 0.82), "#d8cbb8"), ball((0, 0.02, -0.2), (1.3, 0.07, 0.7), water),
            ring((0.08, 0.05, -0.06), 0.16, 0.012, "#e8fbff"), ring((0.08, 0.05, -0.06), 0.27, 0.01, "#c9f3ff"),
            tube([(0.08, 0.78, 0.05), (0.08, 0.68, -0.02), (0.08, 0.36, -0.05), (0.08, 0.03, -0.06)], 0.085, paint("#8fe4ff", 0.9, 0.3), 0.11)]


def trout():
    """Returns a trout that jumps to the left."""
    return [ball((0, 0, 0), (0.46, 0.17, 0.13), paint("#f59a6a", 0.7)), ball((0, -0.025, -0.012), (0.4, 0.12, 0.12), paint("#ffe2c4", 0.6)),
            [ball((x, 0.045, -0.05), 0.03, RED) for x in (-0.08, 0, 0.08, 0.14)],
            slab((0.2, 0, 0.01), [(0, 0), (0.15, 0.11), (0.11, 0), (0.15, -0.11)], 0.02, "#e8804f"),
            slab((-0.02, 0.06, 0.01), [(-0.06, 0), (0.1, 0), (0.06, 0.08)], 0.02, "#e8804f"), ball((-0.15, 0.025, -0.05), 0.035, "#2a1440")]


# ---- The flock

def sheep(wool="#fffaf0", face="#4a3a48"):
    """Returns a sheep that looks to the left."""
    curls = [ball((0.2 * math.cos(a) * (0.9 + 0.1 * (i % 2)), 0.33 + 0.12 * math.sin(a), 0.07 * ((i % 3) - 1) - 0.05), 0.24, wool) for i,
             a in enumerate([j * math.tau / 9 for j in range(9)])]
    return [[rod((x, 0, z), (x, 0.2, z), 0.03, face) for x in (-0.13, 0.13) for z in (-0.07, 0.07)], ball((0, 0.33, 0), (0.56, 0.42, 0.36), wool), curls,
            ball((-0.3, 0.42, -0.03), (0.2, 0.18, 0.16), face), ball((-0.26, 0.52, -0.03), (0.18, 0.12, 0.17), wool),
            [ball((-0.24, 0.44, z), (0.05, 0.05, 0.13), face) for z in (-0.14, 0.08)],
            ball((-0.335, 0.45, -0.105), 0.045, "#ffffff"), ball((-0.35, 0.45, -0.122), 0.026, "#1a1020")]


# ---- The mountain pass

def volcano():
    """Returns a volcano with snow on its top. The noise gives the snow an irregular edge."""
    slope = [(1.55, 0), (1.2, 0.25), (0.85, 0.72), (0.55, 1.3), (0.42, 1.66), (0.36, 1.72), (0.26, 1.62), (0, 1.5)]
    look = (f"texture {{ pigment {{ gradient y color_map {{ [0.58 {rgb('#b9a39c')}] [0.59 {rgb('#f4f8ff')}] }}"
            " warp { turbulence <0, 0.28, 0> octaves 2 omega 0.3 } scale <0.3, 1.9, 0.3> translate -0.3 * y } finish { diffuse 0.8 } }")
    return [lathe((0, -0.1, 0), slope, look), ball((0, 1.5, 0), (0.56, 0.1, 0.56), paint("#ff8e2b", 0.2, 0.9))]


def puff_ring():
    return [ball((0.34 * math.cos(a), 0, 0.34 * math.sin(a)), 0.25, paint("#ffffff", 0, 0.35)) for a in [i * math.tau / 12 for i in range(12)]]


# ---- The bridge. It is built along x, then rotated into the direction of the road.

BRIDGE, BRIDGE_TURN = 2.5, -35.8


def _along_road(solids):
    return put(solids, (0, 0, 0), BRIDGE_TURN)


def bridge_beams():
    return _along_road([[box((0, -0.16, z), (BRIDGE, 0.12, 0.1), WOOD, 0.02) for z in (-0.42, 0.42)],
                        [rod((x, -1, z), (x, -0.1, z), 0.06, WOOD) for x in (-0.5, 0.5) for z in (-0.42, 0.42)],
                        [rod((x - 0.3, -0.8, -0.42), (x + 0.3, -0.2, -0.42), 0.035, PLANK) for x in (-0.8, 0, 0.8)]])


def bridge_planks(part):
    """Returns one third of the planks."""
    third = BRIDGE / 3
    return _along_road([box(((part - 1) * third + x, -0.05, 0), (0.125, 0.06, 1.12), (PLANK, "#d69a64", "#bd7d48")[i % 3], 0.015,
                            (0, (i * 7 % 5 - 2) * 1.2, 0)) for i, x in enumerate(spread(6, third - 0.14))])


def bridge_rail():
    posts = spread(5, BRIDGE - 0.1)
    return _along_road([[[rod((x, -0.1, z), (x, 0.34, z), 0.035, WOOD), ball((x, 0.36, z), 0.09, "#e9b98a")] for x in posts for z in (0.52,)],
                        tube([(x, 0.27 - 0.05 * (i % 2), 0.52) for i, x in enumerate(spread(9, BRIDGE - 0.1))], 0.02, "#f3d9a4")])


# ---- The forest, with a stork's nest

def old_tree():
    return [rod((0, -0.1, 0), (0, 0.7, 0), 0.12, "#6f4a34", 0.08), ball((0, 1.1, 0), (1.1, 0.9, 0.95), "#3f9a4a"),
            ball((0.34, 0.92, -0.12), (0.64, 0.52, 0.6), "#4fae52"), ball((-0.34, 0.98, -0.1), (0.62, 0.5, 0.6), "#46a34c"),
            ball((0.04, 1.42, -0.05), (0.64, 0.48, 0.6), "#5cb95a"), [ball((0.16 * i - 0.2, 0.04, -0.18 - 0.03 * i), (0.11, 0.09, 0.11), RED) for i in (0, 2)],
            [rod((0.16 * i - 0.2, -0.03, -0.18 - 0.03 * i), (0.16 * i - 0.2, 0.05, -0.18 - 0.03 * i), 0.02, EDGE) for i in (0, 2)]]


def tall_pine():
    return put(scenery.pine("#26845a"), (0, 0, 0), 0, 1.45)


def nest():
    twigs = [rod((0.32 * math.cos(i * 0.7), 1.42 + 0.03 * (i % 4), 0.32 * math.sin(i * 0.7)),
                 (0.3 * math.cos(i * 0.7 + 1.3), 1.46 + 0.03 * (i % 3), 0.3 * math.sin(i * 0.7 + 1.3)), 0.025,
                 ("#a9743e", "#8a5a38", "#c99a5a")[i % 3]) for i in range(27)]
    return [rod((0, -0.1, 0), (0, 1.4, 0), 0.065, "#8a5a38", 0.05), disc((0, 1.36, 0), 0.34, 0.07, PLANK), twigs,
            ball((0, 1.45, 0), (0.56, 0.1, 0.56), "#8a5a38")]


def stork():
    """Returns a standing stork that looks to the left."""
    return [[rod((x, 0, 0), (x, 0.24, 0), 0.014, RED) for x in (-0.03, 0.05)], ball((0.03, 0.34, 0), (0.38, 0.22, 0.2), "#ffffff", (0, 0, -14)),
            ball((0.17, 0.31, -0.02), (0.24, 0.15, 0.2), "#3a3040", (0, 0, -20)),
            tube([(-0.1, 0.4, 0), (-0.15, 0.52, 0), (-0.14, 0.62, 0)], 0.04, "#ffffff"), ball((-0.15, 0.65, 0), 0.12, "#ffffff"),
            rod((-0.2, 0.65, 0), (-0.42, 0.6, 0), 0.024, RED, 0.004), ball((-0.18, 0.67, -0.05), 0.026, "#1a1020")]


# ---- The fishing village

def fisher_house(roof, wall):
    return [[rod((x, -0.1, z), (x, 0.2, z), 0.035, WOOD) for x in (-0.42, 0, 0.42) for z in (-0.3, 0.3)], box((0, 0.14, 0), (1.05, 0.06, 0.84), PLANK),
            put(scenery.gable_house(roof, wall), (0, 0.28, 0.06), 0, 1.05),
            [rod((x, 0.18, -0.38), (x, 0.36, -0.38), 0.018, EDGE) for x in spread(6, 0.96)], rod((-0.48, 0.36, -0.38), (0.48, 0.36, -0.38), 0.02, EDGE)]


def lantern_poles():
    """Returns two poles with a wire. The lanterns on it are a separate part."""
    return [[rod((x, -0.05, 0), (x, 1.02, 0), 0.03, WOOD) for x in (-1.15, 1.15)],
            tube([(x, 1.0 - 0.2 * (1 - (x / 1.15) ** 2), 0) for x in spread(13, 2.3)], 0.01, "#5f341a")]


def lanterns(lit):
    glow = 0.85 if lit else 0.0
    colours = ("#ffd25a", "#ff9a5a", "#ffe08a", "#ff8a8a", "#ffd25a") if lit else ("#c9b48a", "#b89a80", "#c9bd9a", "#b8908a", "#c9b48a")
    return [[ball((x, 0.86 - 0.2 * (1 - (x / 1.15) ** 2), 0), (0.2, 0.22, 0.2), paint(colour, 0.2, glow)),
             disc((x, 0.95 - 0.2 * (1 - (x / 1.15) ** 2), 0), 0.06, 0.025, WOOD)] for x, colour in zip(spread(5, 1.84), colours)]


def dinghy():
    oar = [rod((-0.5, 0, 0), (0.4, 0, 0), 0.018, PLANK), ball((0.46, 0, 0), (0.22, 0.03, 0.12), PLANK)]
    return [put(scenery.boat("#2fa4f0", None), (0, 0.02, 0), 20, 1.1), put(oar, (0.05, 0.2, 0), 35)]


# ---- The sea

def parasol(one, other):
    stripes = f"texture {{ pigment {{ radial frequency 5 color_map {{ [0.5 {rgb(one)}] [0.5 {rgb(other)}] }} }} finish {{ diffuse 0.8 specular 0.1 }} }}"
    return put([rod((0, -0.05, 0), (0, 1.2, 0), 0.025, EDGE), rod((0, 0.92, 0), (0, 1.2, 0), 0.62, stripes, 0.03), ball((0, 1.22, 0), 0.07, other)], (0, 0, 0),
               (8, 0, -9))


def towel():
    return [box((0, 0, 0), (0.78, 0.03, 0.4), "#ff85b2", 0.012, (0, 12, 0)),
            [box((x, 0.005, 0.2 * 0), (0.08, 0.032, 0.41), "#fffaf0", 0.012, (0, 12, 0)) for x in (-0.2, 0.2)], ball((0.62, 0.09, -0.16), 0.22, "#ffcd2e"),
            ball((0.62, 0.1, -0.17), (0.1, 0.225, 0.226), RED)]


def pedal_boat():
    """Returns a pedal boat in the shape of a swan that looks to the left."""
    white = paint("#ffffff", 0.5)
    return [ball((0, 0.08, 0), (1.15, 0.32, 0.62), white), ball((0, 0.2, 0), (0.8, 0.16, 0.42), "#8fdcff"),
            [box((0.1, 0.16, z), (0.1, 0.24, 0.18), RED, 0.03) for z in (-0.11, 0.11)],
            tube([(-0.46, 0.12, 0), (-0.6, 0.4, 0), (-0.52, 0.66, 0), (-0.56, 0.78, 0)], 0.085, white, 0.07), ball((-0.6, 0.82, 0), (0.24, 0.17, 0.17), white),
            rod((-0.7, 0.8, 0), (-0.86, 0.75, 0), 0.045, "#ff8e2b", 0.01),
            ball((-0.63, 0.86, -0.07), 0.035, "#1a1020"), ball((0.5, 0.28, 0), (0.3, 0.36, 0.3), white, (0, 0, -30))]


def gull_wing(side):
    """Returns a wing of a gull that flies to the left. The far wing includes the body."""
    tip = [ball((0.07, 0, 0.3 * side), (0.09, 0.02, 0.12), "#5a5468")]
    body = [ball((0, 0, 0), (0.3, 0.09, 0.1), "#ffffff"), ball((-0.14, 0.03, 0), 0.09, "#ffffff"),
            rod((-0.18, 0.03, 0), (-0.25, 0.01, 0), 0.02, "#ff8e2b", 0.004)] if side > 0 else []
    return [ball((0.02, 0.01, 0.15 * side), (0.15, 0.03, 0.32), "#f4f8ff", (0, 12 * side, 0)), tip, body]


# ---- Milestones and baskets

def milestone():
    """Returns a wooden signpost that points in the direction of the trip."""
    def board(y, high, long, grow, z, colour):
        tip, end, low, top = -long / 2 - grow, long / 2 + grow, -grow, high + grow
        return slab((0.02, y, z), [(tip, high / 2), (tip + high * 0.6, top), (end, top), (end, low), (tip + high * 0.6, low)], 0.05, colour)
    boards = [[board(y, high, long, 0.025, -0.05, WOOD), board(y, high, long, 0, -0.08, colour)] for y, high, long, colour in ((0.56, 0.22, 0.78, "#f0bd7c"), (0.32, 0.16, 0.56, BLUE))]
    return [rod((0, -0.08, 0), (0, 0.88, 0), 0.045, WOOD, 0.035), ball((0, 0.9, 0), 0.11, BRASS), boards,
            put(scenery.bush(), (-0.2, -0.04, -0.04), 0, 0.5), put(scenery.flowers("#ffcd2e"), (0.18, -0.02, -0.14), 0, 0.55)]


def milestone_lantern():
    """Returns a lantern. Its origin is the ring from which it hangs."""
    return [ring((0, -0.03, 0), 0.035, 0.01, WOOD, (90, 0, 0)), rod((0, -0.12, 0), (0, -0.05, 0), 0.1, RED, 0.02),
            rod((0, -0.34, 0), (0, -0.12, 0), 0.085, paint("#ffd84a", 0.3, 0.9)), disc((0, -0.37, 0), 0.105, 0.04, RED),
            [rod((x, -0.34, z), (x, -0.12, z), 0.012, RED) for x in (-0.075, 0.075) for z in (-0.045, 0.045)]]


def lantern_hook():
    return tube([(0, 0, 0), (0, 0.72, 0), (0.05, 0.81, 0), (0.18, 0.84, 0), (0.26, 0.79, 0)], 0.022, WOOD)


def ribbon():
    bow = [ball((x, 0.02, 0), (0.2, 0.15, 0.07), paint(RED, 0.5), (0, 0, x * 120)) for x in (-0.12, 0.12)]
    tails = [slab((x * 0.5, -0.05, 0), [(-0.04, 0), (0.04, 0), (0.05 + x, -0.24), (x, -0.19), (-0.05 + x, -0.24)], 0.03, RED) for x in (-0.09, 0.09)]
    return [bow, ball((0, 0, -0.02), 0.1, paint("#ff8f8a", 0.5)), tails, box((0, -0.02, 0.05), (0.12, 0.07, 0.03), RED, 0.01)]


def _weave(wide, high, deep):
    return [box((0, 0, 0), (wide, high, deep), "#d69a4e", 0.05), [box((0, y, 0), (wide + 0.03, high * 0.16, deep + 0.03), "#e9b66a",
                                                                      0.02) for y in (high * 0.08, high * 0.42, high * 0.76)],
            [[rod((x, 0.02, z), (x, high, z), 0.016, "#b87a34") for x in spread(6, wide - 0.08)] for z in (-deep / 2 - 0.012,)]]


def basket(wide):
    return _weave(wide, 0.32, wide * 0.66)


def basket_lid(wide):
    """Returns the lid of a basket. Its origin is the hinge at the back."""
    cloth = [box((x, 0.01, 0), (wide / 6, 0.03, wide * 0.72), RED if i % 2 else "#fffaf0", 0.01) for i, x in enumerate(spread(6, wide * 5 / 6 + 0.02))]
    return [cloth, tube([(-wide * 0.4, 0.02, 0), (-wide * 0.3, 0.2, 0), (0, 0.27, 0), (wide * 0.3, 0.2, 0), (wide * 0.4, 0.02, 0)], 0.03, "#b87a34")]


def picnic(wide):
    """Returns the food that is visible in an open basket."""
    return [ball((-wide * 0.22, 0.06, 0), (wide * 0.42, 0.2, 0.2), "#e9a84e", (0, 20, 24)), ball((wide * 0.18, 0.05, 0.03), wide * 0.36, "#3f9a48"),
            ball((wide * 0.22, 0.07, -0.09), wide * 0.17, RED),
            rod((0.02, 0, 0.05), (0.04, 0.24, 0.05), 0.05, "#7fc24e"), rod((0.04, 0.24, 0.05), (0.045, 0.34, 0.05), 0.022, EDGE)]


# ---- The car. It faces left. The passengers' heads are between its far and its near half.

CAR, ROOF = paint("#f2574f", 0.7), paint("#fff6e0", 0.6)
AXLES = -0.62, 0.62


def car_far():
    return [box((0.16, 0.56, 0.36), (1.16, 0.08, 0.06), CAR, 0.02), [box((x, 0.56, 0.36), (0.06, 0.72, 0.05), ROOF, 0.02, (0, 0, lean)) for x,
                                                                     lean in ((-0.42, -12), (0.2, 0), (0.76, 8))],
            box((0.16, 0.2, 0.3), (1.2, 0.5, 0.06), "#8a3a44", 0.03), [box((x, 0.4, 0.05), (0.12, 0.42, 0.5), "#c98a55", 0.05, (0, 0, -8)) for x in (0.14, 0.68)]]


def car_near():
    shell = [box((0, 0.2, 0), (2.1, 0.36, 0.84), CAR, 0.13), box((0.16, 0.5, -0.37), (1.24, 0.14, 0.08), CAR, 0.03),
             box((-0.74, 0.46, 0), (0.58, 0.14, 0.78), CAR, 0.06), box((0.92, 0.46, 0), (0.26, 0.14, 0.78), CAR, 0.06)]
    trim = [box((0, 0.36, -0.42), (2.0, 0.05, 0.03), ROOF, 0.012), box((-1.06, 0.2, 0), (0.08, 0.1, 0.82), STEEL, 0.03),
            box((1.06, 0.2, 0), (0.08, 0.1, 0.82), STEEL, 0.03), dial((-1.03, 0.42, -0.25), 0.09, 0.03, paint("#fff3b0", 0.9, 0.5)),
            ball((-1.04, 0.42, -0.28), 0.16, paint("#fff3b0", 0.9, 0.5)), box((1.05, 0.4, -0.28), (0.05, 0.1, 0.16), RED, 0.02),
            box((0.3, 0.44, -0.43), (0.13, 0.03, 0.03), STEEL, 0.01)]
    arches = [dial((x, 0.22, -0.41), 0.225, 0.025, "#7a2c3a") for x in AXLES]
    top = [box((0.2, 1.26, 0), (1.28, 0.08, 0.74), ROOF, 0.035), [box((x, 0.58, -0.39), (0.055, 0.72, 0.05), ROOF, 0.02, (0, 0, lean)) for x,
                                                                  lean in ((-0.48, -12), (0.2, 0), (0.84, 8))]]
    return [shell, trim, arches, top]


def luggage():
    """Returns the luggage on the roof. The samovar is a separate part, because it is animated."""
    rack = [[box((x, 0, 0), (0.04, 0.05, 0.72), WOOD, 0.01) for x in (-0.42, 0, 0.42)],
            [rod((-0.5, 0.06, z), (0.5, 0.06, z), 0.02, WOOD) for z in (-0.32, 0.32)]]
    return [rack, box((-0.28, 0.07, 0.02), (0.42, 0.26, 0.5), "#c98a55", 0.04),
            [box((x, 0.065, 0.02), (0.05, 0.275, 0.52), "#7a4a34", 0.012) for x in (-0.38, -0.18)],
            rod((0.36, 0.16, -0.33), (0.36, 0.16, 0.33), 0.1, paint("#a45be6", 0.1)),
            [rod((0.36, 0.16, z), (0.36, 0.16, z + 0.05), 0.106, "#ffcd2e") for z in (-0.28, 0.2)]]


def wheel():
    """Returns a wheel that faces the camera, so that it can be rotated."""
    return put([dial((0, 0, 0), 0.21, 0.05, "#3a2c3a"), dial((0, 0, -0.05), 0.125, 0.015, STEEL),
                [box((0.065 * math.cos(a), 0.065 * math.sin(a) - 0.01, -0.07), (0.1, 0.02, 0.012), "#8796b4", 0.004,
                     (0, 0, math.degrees(a))) for a in (0.3, 2.4, 4.5)],
            ball((0, 0, -0.075), 0.06, RED)], (0, 0, 0), (30, 0, 0))


def scarf():
    """Returns Wanda's scarf, which flies to the right."""
    return [slab((0, 0, 0), [(0, 0.05), (0.14, 0.07), (0.28, 0.02), (0.44, 0.06), (0.42, -0.05), (0.28, -0.08), (0.14, -0.03), (0, -0.05)], 0.03,
                 paint("#4fe8dc", 0.3))]


# ---- Objects in front of the road

def boulder():
    return [ball((0, 0.14, 0), (0.74, 0.56, 0.5), "#b9a596", (0, 20, 8)), ball((0.34, 0.06, -0.05), (0.4, 0.34, 0.36), "#a99588"),
            ball((-0.04, 0.36, -0.02), (0.4, 0.12, 0.3), "#8ecb52")]
