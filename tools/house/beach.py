"""The beach with the hut, which is the background of some levels."""
import math

from house import layout, render
from house.models import garden
from house.models.small import *

SIZE, WIDE = (1400, 600), 17.0  # pixels, and metres of the picture's width
BREEZE = [i * 0.35 - 12 for i in range(70)]


def _at(right, back, height=0.0):
    """Converts distances to the right and to the back, as the camera sees them."""
    return (right + back) / math.sqrt(2), height, (back - right) / math.sqrt(2)


def _ground(points):
    return [(x, z) for x, _, z in (_at(*point) for point in points)]


def _shore(right, out):
    return 6.1 + out + 0.5 * math.sin(right * 0.55 + 0.6) + 0.16 * math.sin(right * 1.5 + out * 1.4) + right * 0.07


def _water(out, height, look):
    """Returns the water beyond this line."""
    return plate((0, 0, 0), _ground([*((right, _shore(right, out)) for right in BREEZE), (13, 24), (-13, 24)]), height,
                 look)


def _crest(out, start, end):
    points = [_at(right, _shore(right, out) + 0.1 * math.sin(right * 4), 0.06) for right in BREEZE
              if start < right < end]
    return tube(points, 0.035, WHITE)


def _sea():
    return [_water(-0.55, 0.01, dapple("#dcb577", "#d2a868", 0.5)),
            _water(0, 0.025, paint("#ffffff", 0.3)),
            _water(0.16, 0.03, dapple("#8ff0e0", "#7be6dc", 0.5, shine=0.5)),
            _water(1.1, 0.035, dapple("#56d8da", "#6be2de", 0.6, shine=0.5)),
            _water(2.6, 0.04, dapple("#2fbcd4", "#41c9da", 0.8, shine=0.5)),
            _water(4.8, 0.045, dapple("#1f9cc8", "#2aaad0", 0.9, shine=0.5)),
            [_crest(*one) for one in ((0.75, -8, -4.2), (0.9, -1.5, 2.8), (1.9, -5.6, -1), (2.1, 3.4, 7.6),
                                      (3.6, -8, -5), (3.9, -0.6, 2.4), (5.6, -4, -1.4))]]


def _thatch(at, radius, high=0.55):
    return put([[rod((0, high - i * 0.12, 0), (x, -i * 0.04, z), 0.03, ("#e8c070", "#d2a050", "#f3d690")[j % 3], 0.07)
                 for j, (x, z) in enumerate(circle(44, radius * share))] for i, share in enumerate((0.65, 1))], at)


def _hut():
    cane = [rod((x, 0, z), (x, 1.55, z), 0.075, WICKER) for x, z in circle(40, 1.12)
            if not (z < -0.9 and abs(x) < 0.45)]
    return [disc((0, 0, 0), 1.5, 0.12, WOOD),
            cane,
            disc((0, 0.12, 0), 1, 1.4, SOOT),
            [box((x, 0.1, -1.06), (0.09, 1.5, 0.09), WOOD) for x in (-0.47, 0.47)],
            box((0, 1.5, -1.08), (1.2, 0.1, 0.1), WOOD),
            _thatch((0, 1.5, 0), 1.85, 1.35),
            _thatch((0, 2.3, 0), 1.0, 0.95),
            ring((0.75, 0.75, -1), 0.22, 0.06, RUBY, (65, 0, 35)),
            garden.garland([(x, 1.42 - 0.12 * (1 - (x / 0.6) ** 2), -1.2) for x in spread(7, 1.2)])]


def _palm(lean, tall):
    return [tube(smooth([(0, 0, 0), (lean * 0.3, tall * 0.5, 0), (lean, tall, 0)]), 0.16, WICKER, 0.09),
            put(fronds((0, 0, 0), 11, 1.35), (lean, tall - 0.05, 0), 0, (1.2, 0.7, 1.2)),
            [ball((lean + x, tall - 0.12, z), 0.24, "#8a5a34") for x, z in circle(3, 0.16)]]


def _boat():
    hull = [(0.85 * math.cos(a) * (1.25 if math.cos(a) > 0 else 1), 0.42 * math.sin(a))
            for a in [i * math.tau / 24 for i in range(24)]]
    return [plate((0, 0, 0), hull, 0.3, RUBY),
            plate((0, 0.3, 0), [(x * 1.05, z * 1.08) for x, z in hull], 0.06, WHITE),
            plate((0, 0.33, 0), [(x * 0.88, z * 0.8) for x, z in hull], 0.04, WOOD),
            rod((0.2, 0.3, 0), (0.2, 2.1, 0), 0.035, WOOD),
            slab((0.16, 0.55, 0), [(0, 0), (0, 1.45), (-0.95, 0)], 0.02, IVORY),
            slab((0.26, 0.55, 0), [(0, 0), (0, 1.15), (0.6, 0)], 0.02, SAFFRON)]


def _castle():
    sand = dapple("#e8bd78", "#dcae68", 0.1)
    return [disc((0, 0, 0), 0.6, 0.14, sand),
            [[disc((x, 0.1, z), 0.15, 0.42, sand), rod((x, 0.52, z), (x, 0.72, z), 0.17, sand, 0.01)]
             for x, z in circle(5, 0.42)],
            disc((0, 0.1, 0), 0.24, 0.62, sand),
            rod((0, 0.72, 0), (0, 1, 0), 0.27, sand, 0.01),
            rod((0, 1, 0), (0, 1.32, 0), 0.012, WOOD),
            slab((0, 1.16, 0), [(0, 0), (0, 0.15), (0.24, 0.075)], 0.01, RUBY)]


def _bucket():
    return [rod((0, 0, 0), (0, 0.3, 0), 0.13, SKY, 0.18),
            ring((0, 0.3, 0), 0.18, 0.02, WHITE),
            rod((0.35, 0.03, -0.1), (0.7, 0.03, 0.1), 0.02, SAFFRON),
            ball((0.8, 0.03, 0.16), (0.24, 0.04, 0.17), SAFFRON, (0, -30, 0))]


def _parasol(one, other):
    return [rod((0, 0, 0), (0.25, 2.1, 0), 0.035, WHITE),
            put([[rod((0, 0.42, 0), (x, 0, z), 0.04, (one, other)[i % 2], 0.16)
                  for i, (x, z) in enumerate(circle(26, 1.1))],
                 ball((0, 0.46, 0), 0.14, one)], (0.22, 1.75, 0), (0, 0, -7))]


def _towel(colour):
    return box((0, 0.01, 0), (0.85, 0.035, 1.7), stripes(colour, WHITE, 0.12, "z"), 0.015)


def _starfish(colour):
    return [ball((x * 0.5, 0.03, z * 0.5), (0.3, 0.07, 0.1), colour, (0, -math.degrees(math.atan2(z, x)), 0))
            for x, z in circle(5, 0.22)]


def _jetty():
    return [[plank((0, 0.3, z), 1, (0, i % 3 - 1, 0)) for i, z in enumerate(spread(17, 3.8))],
            [rod((x, -0.3, z), (x, 0.55, z), 0.06, WOOD) for x in (-0.5, 0.5) for z in spread(4, 3.6)]]


def _things():
    """Returns each thing with its place and its rotation away from the camera, in degrees."""
    dice = random.Random(5)
    yield from ((_hut(), -5.6, 4.3, -12), (_palm(-0.7, 3), -7.5, 5.5, 0), (_palm(0.6, 2.5), -3.6, 5.5, -20),
                (garden.swing("Hawaii", 2.8, 1.3), 5.2, 3.2, 10), (_jetty(), 0.4, 7.6, 8), (_boat(), 2.6, 8.7, 14),
                (garden.lighthouse(), 6.6, 8.9, 0), (_parasol(RUBY, WHITE), -1.2, 3.2, 0),
                (_towel(TURQUOISE), -0.9, 2.4, 24), (_towel(PINK), 0.4, 2.7, 34), (_castle(), 2.2, 3.9, 0),
                (_bucket(), 3, 3, 0), (_starfish(ORANGE), 1.8, 1.2, 10), (_starfish(PINK), -3, 2.1, 40),
                (_palm(0.5, 2.2), 8.2, 2.2, 0))
    yield from (([ball((0, 0.02, 0), (dice.uniform(0.08, 0.2), 0.08, 0.12),
                       dice.choice((IVORY, ROSE, "#f0cf9a", STONE)))], dice.uniform(-8, 8), dice.uniform(0.3, 5),
                 dice.uniform(0, 180)) for _ in range(40))


def picture():
    sand = box((0, -0.5, 0), (60, 0.5, 60), dapple("#f8dc9e", "#f2d08c", 0.7), 0)
    high = WIDE * SIZE[1] / SIZE[0]
    frame = -WIDE / 2, 0.1, WIDE, high
    return render.view([sand,
                        _sea(),
                        [put(solids, _at(right, back), turn + 45) for solids, right, back, turn in _things()]], frame,
                       SIZE[0] / WIDE)
