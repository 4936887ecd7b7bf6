"""The style "Wind", which the wind tower gives. Each function has the name of the model that it draws in this style."""
from house.models.shell import casement
from house.models.small import *

PAPERS = RUBY, SAFFRON, TURQUOISE, LAPIS, ORANGE, PINK
PLASTER = dapple("#f2cf9c", "#e8bd84", 0.3)


def _pinwheel(at, radius, one=RUBY, other=SAFFRON, turn=0):
    sail = [(0, 0), (1, 0), (0.72, 0.5)]
    return put([[put(slab((0, 0, 0), sail, 0.05, (one, other)[i % 2]), turn=(0, 0, turn + 60 * i)) for i in range(6)],
                ball((0, 0, -0.06), 0.22, BRASS)], at, 0, radius)


def _potted_pinwheel(at, look):
    return put([pot((0, 0, 0), 0.08, 0.12, look),
                rod((0, 0, 0), (0, 0.38, 0), 0.014, OAK),
                _pinwheel((0, 0.38, -0.03), 0.2)], at)


def _kite(at, size, one, other, turn):
    left, right, top, low, heart = (-0.62, 0.25), (0.62, 0.25), (0, 1), (0, -1), (0, 0.25)
    bows = [(0.05 * math.sin(i * 2), -1 - 0.28 * i) for i in range(5)]
    sides = ((top, left), one), ((left, low), other), ((low, right), one), ((right, top), other)
    return put([[slab((0, 0, 0), [heart, *ends], 0.05, look) for ends, look in sides],
                [rod((*a, -0.06), (*b, -0.06), 0.025, OAK) for a, b in ((low, top), (left, right))],
                tube(smooth([(x, y, -0.03) for x, y in bows]), 0.009, IVORY),
                [ball((x + side * 0.05, y, -0.03), (0.1, 0.07, 0.03), (one, other)[i % 2], (0, 0, side * 25))
                 for i, (x, y) in enumerate(bows[1:]) for side in (-1, 1)]], at, (0, 0, turn), size)


def sofa(w, d):
    """Returns the wooden bed of a tea house."""
    cloth, rim = (TURQUOISE, SAFFRON, LAPIS), d / 2 - 0.05
    return [[baluster((x, 0, z), 0.32, OAK, 0.08) for x, z in four_corners(w - 0.2, d - 0.2)],
            box((0, 0.28, 0), (w, 0.12, d), OAK),
            box((0, 0.39, -0.02), (w - 0.16, 0.08, d - 0.12), weave(0.46, True, cloth), 0.035),
            [box((x, 0.12, -d / 2 + 0.01), (0.42, 0.3, 0.03), weave(0.42, False, cloth), 0.01)
             for x in spread(5, w - 0.6)],
            [baluster((x, 0.4, rim), 0.46, OAK, 0.035) for x in spread(15, w - 0.12)],
            tube([(x, 0.88, rim) for x in spread(2, w - 0.12)], 0.045, OAK),
            [[rod((x, 0.4, rim), (x, 1.25, rim), 0.035, OAK), _pinwheel((x, 1.3, rim - 0.05), 0.24, one, other, 15)]
             for x, one, other in ((-w / 2 + 0.08, RUBY, SAFFRON), (w / 2 - 0.08, LAPIS, SKY))],
            [cushion((x, 0.48, 0.28), look, size=0.48)
             for x, look in zip(spread(4, w - 0.75), (RUBY, SAFFRON, LAPIS, ORANGE))],
            [bolster((x, 0.47, 0), 0.6, RUBY, 90) for x in spread(2, w - 0.42)],
            tea_tray((0, 0.47, -0.1))]


def desk(w, d):
    """Returns a sorting desk for lost letters."""
    front, dice = -d / 2 + 0.05, random.Random(3)
    holes = [(x, y) for x in spread(7, w - 0.55) for y in (0.16, 0.4, 0.64)]
    letters = [[box((x + dice.uniform(-0.06, 0.06), y, front), (0.16, 0.13, 0.03), colour, 0.005,
                    (0, 0, dice.uniform(-14, 14))),
                ball((x, y + 0.07, front - 0.02), (0.05, 0.05, 0.02), RUBY)]
               for x, y in holes for colour in [dice.choice((WHITE, BUTTER, SKY, ROSE, None))] if colour]
    plane = [[plate((0, 0, 0), [(0, -0.3), (side * 0.2, 0.2), (0, 0.12)], 0.012, look, (0, 0, -side * 14))
              for side, look in ((-1, WHITE), (1, MIST))],
             slab((0, 0, 0.15), [(-0.012, 0), (0.012, 0), (0, -0.1)], 0.4, SKY)]
    bell = [disc((0, 0, 0), 0.1, 0.025, SOOT), ball((0, 0.03, 0), 0.17, BRASS), ball((0, 0.13, 0), 0.04, BRASS)]
    return [box((0, 0, 0.03), (w - 0.12, 0.86, d - 0.2), TEAL),
            box((0, 0, 0), (w - 0.05, 0.1, d - 0.05), OAK),
            box((0, 0.84, 0), (w, 0.08, d), OAK),
            [box((x, y - 0.03, front + 0.05), (0.25, 0.21, 0.05), "#0f5f5c", 0.02) for x, y in holes],
            letters,
            [box((0.25, 0.92 + i * 0.03, -0.1), (0.3, 0.028, 0.2), (WHITE, BUTTER, SKY)[i % 3], 0.006,
                 (0, i * 47 % 50 - 25, 0)) for i in range(6)],
            put(bell, (-0.45, 0.92, -0.2)),
            disc((0.75, 0.92, 0), 0.09, 0.03, BRASS),
            rod((0.75, 0.92, 0), (0.75, 1.48, 0), 0.012, BRASS),
            put(plane, (0.75, 1.5, 0), (16, 40, 0), 1.25),
            _potted_pinwheel((-0.95, 0.92, 0.08), GLAZE)]


def rug(w, d):
    """Returns a carpet that is sewn together from others."""
    patches = ((RUBY, SAFFRON, DEEP), (TURQUOISE, IVORY, LAPIS), (ORANGE, CREAM, WINE), (LAPIS, SKY, RUBY),
               (SAFFRON, RUBY, TEAL), (TEAL, BUTTER, ORANGE))
    wide, deep = (w - 0.3) / 5, (d - 0.1) / 4
    return [[box((x, 0.005, z), (wide, 0.025, deep),
                 weave(0.5 + i % 2 * 0.2, True, patches[(i * 2 + k * 3 + i * k) % 6]), 0.01)
             for i, x in enumerate(spread(5, wide * 4)) for k, z in enumerate(spread(4, deep * 3))],
            [box((x, 0.03, z), (0.07, 0.008, 0.02), IVORY, 0) for x in spread(4, wide * 3)
             for z in spread(28, d - 0.3)],
            [box((x, 0.03, z), (0.02, 0.008, 0.07), IVORY, 0) for x in spread(36, w - 0.5)
             for z in spread(3, deep * 2)],
            [box((x, 0, z), (0.17, 0.015, 0.05), PAPERS[i % 3], 0) for x in spread(2, w - 0.14)
             for i, z in enumerate(spread(round(d * 11), d - 0.2))]]


def clock(w, d):
    """Returns a clock that the wind winds up."""
    return [box((0, 0, 0), (0.64, 0.12, 0.44), OAK),
            lathe((0, 0.1, 0), [(0.27, 0), (0.22, 0.3), (0.2, 0.9), (0.27, 1.2), (0.3, 1.25), (0, 1.25)], TURQUOISE),
            [ring((0, y, 0), r, 0.025, BRASS) for y, r in ((0.45, 0.235), (1.02, 0.225))],
            dial((0, 1.68, 0.12), 0.4, 0.3, OAK),
            dial((0, 1.68, -0.17), 0.34, 0.04, IVORY),
            ring((0, 1.68, -0.2), 0.35, 0.03, BRASS, (90, 0, 0)),
            [ball((x, 1.68 + y, -0.22), (0.06, 0.04, 0.04)[i % 3], (RUBY, LAPIS, LAPIS)[i % 3])
             for i, (x, y) in enumerate(circle(12, 0.27))],
            tube([(-0.13, 1.76, -0.23), (0, 1.68, -0.23), (0.06, 1.9, -0.23)], 0.016, SOOT),
            ball((0, 1.68, -0.24), 0.06, BRASS),
            rod((0, 2.05, 0.05), (0, 2.42, 0.05), 0.025, BRASS),
            _pinwheel((0, 2.45, 0), 0.32, turn=10)]


def shelf(w, d):
    """Returns a shelf with pickles."""
    def jar(at, brine, lid, size):
        return put([lathe((0, 0, 0), [(0.02, 0), (0.11, 0), (0.12, 0.05), (0.12, 0.2), (0.08, 0.25), (0, 0.27)],
                          paint(brine, 0.9, 0.12)),
                    lathe((0, 0.25, 0), [(0.13, 0), (0.09, 0.04), (0.085, 0.06), (0, 0.07)], checked(lid)),
                    ring((0, 0.28, 0), 0.09, 0.01, IVORY)], at, 0, size)
    brines = "#7fb83c", "#d8453a", "#f2b63a", "#a04a8a", "#e8823a"
    lids = (RUBY, 1.15), (TURQUOISE, 0.98), (ORANGE, 1.05)
    return [[box((x, 0, 0), (0.07, 0.92, d - 0.08), OAK) for x in spread(2, w - 0.1)],
            box((0, 0.03, 0.19), (w - 0.1, 0.86, 0.03), TEAL, 0),
            [box((0, y, 0), (w - 0.1, 0.05, d - 0.08), OAK) for y in (0.04, 0.46)],
            box((0, 0.9, 0), (w + 0.05, 0.06, d), OAK),
            [jar((x, y, -0.06), brines[(i * 3 + row) % 5], *lids[(i + row) % 3])
             for row, (y, count, length) in enumerate(((0.09, 7, w - 0.45), (0.51, 7, w - 0.45), (0.96, 5, w - 0.8)))
             for i, x in enumerate(spread(count, length))]]


def plant(w, d):
    """Returns a small scarecrow in a pot."""
    coat = checked(RUBY, False)
    hat = [disc((0, 0, 0), 0.31, 0.025, SAFFRON),
           disc((0, 0, 0), 0.17, 0.17, SAFFRON, 0.07),
           ring((0, 0.04, 0), 0.17, 0.02, RUBY),
           _pinwheel((0.1, 0.13, -0.17), 0.11, TURQUOISE, IVORY)]
    figure = [rod((0, 0.3, 0), (0, 1.3, 0), 0.035, WOOD),
              lathe((0, 0.6, 0), [(0.23, 0), (0.17, 0.25), (0.13, 0.46), (0, 0.5)], coat),
              [[rod((side * 0.08, 1.03, 0), (side * 0.36, 1.04, 0), 0.09, coat, 0.075),
                [rod((side * 0.36, 1.04, 0), (side * 0.47, 1.04 + y, z), 0.012, SAFFRON) for y, z in circle(6, 0.05)]]
               for side in (-1, 1)],
              box((0.07, 0.74, -0.17), (0.11, 0.11, 0.03), SAFFRON, 0.01, (0, 0, 10)),
              ball((0, 1.28, 0), (0.31, 0.33, 0.3), SAND),
              [ball((x, 1.31, -0.14), 0.045, SOOT) for x in (-0.065, 0.065)],
              rod((0, 1.26, -0.14), (0, 1.25, -0.24), 0.03, ORANGE, 0.005),
              tube(smooth([(-0.07, 1.2, -0.13), (0, 1.17, -0.15), (0.07, 1.2, -0.13)]), 0.009, SOOT),
              put(hat, (0, 1.42, 0.03), (16, 0, -8)),
              put(dove(), (0.4, 1.12, 0), -20, 0.8)]
    return [pot((0, 0, 0), 0.27, 0.36, CLAY), blades((0, 0.34, 0), 13, 0.3, 0.07, lean=45), put(figure, turn=35)]


def gate(w, d):
    """Returns a gate with chimes."""
    posts = spread(2, w - 0.5)
    return [[[box((x, 0, 0), (0.5, 0.35, 0.5), tiles(0.25)),
              rod((x, 0.3, 0), (x, 2.75, 0), 0.11, stripes(IVORY, TURQUOISE, 0.14, "y")),
              disc((x, 2.7, 0), 0.17, 0.08, BRASS),
              rod((x, 2.8, 0), (x, 3.25, 0), 0.02, OAK),
              _pinwheel((x, 3.3, -0.05), 0.36, *papers, turn),
              slab((x, 1.9, -0.13), [(0, 0), (0, 0.5), (side * 0.45, 0.25)], 0.02, papers[0])]
             for x, side, papers, turn in zip(posts, (-1, 1), ((RUBY, SAFFRON), (LAPIS, SKY)), (0, 25))],
            tube([(x, 2.75 + 0.3 * math.cos(x * 1.2), 0) for x in spread(13, w + 0.1)], 0.06, OAK),
            [[rod((x, 2.95, 0), (x, 2.62, 0), 0.008, SOOT),
              rod((x, 2.64, 0), (x, 2.13 + abs(x) * 0.33, 0), 0.035, look)]
             for x, look in zip(spread(9, 1.7), (BRASS, COPPER, STEEL) * 3)]]


def dog_bed(w, d):
    """Returns the palette of a painter, with a cushion."""
    colours = RUBY, ORANGE, SAFFRON, GREENS[0], TURQUOISE, LAPIS, LILAC, PINK
    rim = [(x * w / 2, z * d / 2 + 0.05 * math.cos(i * math.tau / 20)) for i, (x, z) in enumerate(circle(40, 1))]
    brush = [rod((0, 0, 0), (0, 0.5, 0), 0.018, OAK),
             rod((0, 0.5, 0), (0, 0.58, 0), 0.025, STEEL),
             ball((0, 0.63, 0), (0.05, 0.13, 0.05), SAFFRON)]
    return [[ball((x, 0.04, z), 0.09, WALNUT) for x, z in four_corners(0.8, 0.5)],
            plate((0, 0.05, 0), rim, 0.1, OAK),
            ball((0, 0.16, 0), (0.86, 0.2, 0.62), flowery(IVORY, TURQUOISE, 0.4, True)),
            [ball((x * 0.52, 0.15, z * 0.39), (0.17, 0.06, 0.13), paint(colour, 0.6))
             for (x, z), colour in zip(circle(9, 1, 0.9), colours)],
            [[disc((x, 0, z), 0.09, 0.17, STEEL), disc((x, 0.165, z), 0.075, 0.012, paint(colour, 0.7))]
             for x, z, colour in ((0.52, -0.5, RUBY), (0.3, -0.58, LAPIS))],
            put(brush, (0.52, 0.1, -0.5), (0, 0, -18))]


def bird_cage(w, d):
    """Returns a school for pigeons."""
    return [disc((0, 0, 0), 0.26, 0.06, WALNUT),
            baluster((0, 0.04, 0), 0.8, WALNUT, 0.06),
            disc((0, 0.84, 0), 0.34, 0.05, OAK),
            [rod((x, 0.85, 0.12), (x, 1.72, 0.12), 0.022, OAK) for x in (-0.28, 0.28)],
            box((0, 1.16, 0.12), (0.62, 0.44, 0.04), OAK, 0.015),
            box((0, 1.2, 0.1), (0.54, 0.36, 0.03), "#2c5a4a", 0.01),
            [ball((x, 1.58 - count * 0.1, 0.075), 0.035, WHITE) for count in (1, 2, 3)
             for x in spread(count, 0.08 * (count - 1))],
            slab((0, 1.68, 0.2), [(-0.46, 0), (0.46, 0), (0, 0.34)], 0.26, TURQUOISE),
            rod((0, 1.68, -0.08), (0, 1.62, -0.08), 0.01, SOOT),
            lathe((0, 1.5, -0.08), [(0.08, 0), (0.055, 0.05), (0.04, 0.11), (0, 0.13)], BRASS),
            put(dove(), (-0.15, 0.89, -0.08), 50, 1.1),
            put(dove(), (0.16, 0.89, -0.12), 10, 0.85)]


def lantern(w, d):
    """Returns a star on a mast."""
    glow, middle = paint("#ffd25a", glow=0.8), 1.62
    return [disc((0, 0, 0), 0.19, 0.08, STONE),
            rod((0, 0.05, 0), (0, 1.55, 0), 0.04, LAPIS, 0.028),
            [ring((0, y, 0), 0.045, 0.018, BRASS) for y in (0.3, 1.2)],
            ball((0, middle, 0), 0.27, glow),
            [rod((0, middle, 0), (x * long, middle + y * long, z * long), 0.085, glow, 0.004)
             for i, (x, y, z) in enumerate(dome(22, 0, -1)) for long in [(0.25, 0.36)[i % 2]]],
            [[tube(smooth([(0, y + 0.15, -0.03), (x, y + 0.1, -0.05), (x, y + 0.02, -0.05)]), 0.008, BRASS),
              slab((x, y, -0.06), star(5, 0.07, 0.03), 0.02, paint(SAFFRON, glow=0.5))]
             for x, y in ((0.13, 0.95), (-0.12, 0.7))]]


def window(w, d):
    """Returns a window with kites in place of curtains."""
    line = [(x, 2.97 - 0.12 * (1 - (2 * x / w) ** 2), -0.14) for x in spread(15, w)]
    return [casement(2, OAK, 3, 2),
            tube(line, 0.014, IVORY),
            [ball((x, 2.97, -0.14), 0.13, BRASS) for x in spread(2, w)],
            [slab((x, y - 0.01, -0.13), [(-0.09, 0), (0.09, 0), (0, -0.2)], 0.015, PAPERS[i % 6])
             for i, (x, y, _) in enumerate(line[1:-1])],
            _kite((-w / 2 + 0.18, 2.22, -0.16), 0.46, RUBY, SAFFRON, 8),
            _kite((w / 2 - 0.18, 2.2, -0.16), 0.46, LAPIS, SKY, -8)]


def fireplace(w, d):
    """Returns a fireplace with a wind tower as its chimney."""
    front = -d / 2 + 0.12
    tower = [box((0, 1.2, 0.08), (1.05, 1.15, d - 0.16), PLASTER, 0.05),
             [rod((x, 1.95, front + 0.1), (x, 1.95, front - 0.1), 0.03, WALNUT) for x in spread(4, 0.8)],
             box((0, 2.3, 0.06), (1.2, 0.1, d - 0.08), tiles(0.2)),
             box((0, 2.38, 0.08), (1.1, 0.75, d - 0.16), PLASTER, 0.04),
             [slab((x, 2.45, front + 0.05), arch(0.17, 0.6), 0.03, SOOT) for x in spread(4, 0.78)],
             box((0, 3.1, 0.06), (1.24, 0.1, d - 0.06), GLAZE)]
    return [box((0, 0, 0), (w, 0.1, d + 0.1), STONE),
            box((0, 0, 0.06), (w - 0.2, 1.15, d - 0.12), PLASTER, 0.08),
            slab((0, 0.1, front), arch(1.16, 1.02), 0.04, tiles(0.2)),
            slab((0, 0.1, front - 0.03), arch(0.94, 0.88), 0.03, SOOT),
            flames((0, 0.1, front - 0.12), 1.05),
            box((0, 1.13, 0.03), (w, 0.1, d), OAK),
            tower,
            teapot((-0.75, 1.23, -0.05), GLAZE, 1.1),
            _potted_pinwheel((0.76, 1.23, 0.03), LAPIS)]
