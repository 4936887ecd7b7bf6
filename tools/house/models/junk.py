"""Models of what has been left lying about in twenty years, and of the furniture in locked rooms."""
from house.models.small import *

SHEET = dapple("#ece6dc", "#d8d0c8", 0.35)


def _draped(w, h, d, z=0.0):
    """Returns a block under a cloth with folds."""
    hem = ([(x, side * d / 2) for x in spread(round(w * 5), w - 0.2) for side in (-1, 1)]
           + [(side * w / 2, a) for a in spread(round(d * 5), d - 0.2) for side in (-1, 1)])
    return put([box((0, 0, 0), (w, h, d), SHEET, 0.16),
                [rod((x * 1.02 + math.sin(i * 5) * 0.04, 0, a * 1.02), (x * 0.86, h - 0.1, a * 0.8),
                     0.07 + i % 3 * 0.02, SHEET, 0.04) for i, (x, a) in enumerate(hem)]], (0, 0, z))


def sheeted(s, w, d):
    return [_draped(w - 0.15, 0.55, d - 0.15),
            _draped(w - 0.25, 1.1, 0.42, 0.27),
            [ball((x, 0.58, -0.02), (0.42, 0.5, d - 0.15), SHEET) for x in spread(2, w - 0.5)]]


def sheeted_tall(s, w, d):
    return [_draped(w - 0.15, 1.35, d - 0.15),
            ball((0, 1.35, 0), (0.55, 0.6, 0.5), SHEET),
            box((0, 0.8, 0), (w - 0.06, 0.035, d - 0.08), "#b08a58", 0.017)]


def _carton(at, size, turn):
    return put([box((0, 0, 0), size, dapple("#dcae74", "#cf9c60", 0.3), 0.02),
                box((0, size[1] * 0.6, 0), (0.11, size[1] * 0.4 + 0.004, size[2] + 0.008), "#f0dcb0", 0),
                box((size[0] * 0.28, size[1] * 0.2, -size[2] / 2), (0.15, 0.11, 0.006), IVORY, 0)], at, turn)


def boxes(s, w, d):
    return [_carton((-0.25, 0, 0.2), (0.7, 0.55, 0.6), 5),
            _carton((0.35, 0, -0.25), (0.5, 0.4, 0.5), -18),
            _carton((-0.2, 0.55, 0.2), (0.52, 0.42, 0.46), 28),
            aged([book_pile((0.35, 0.4, -0.25), 2), rod((0.35, 0, 0.3), (0.22, 1.15, 0.38), 0.1, weave(0.25))], 0.3)]


def crates(s, w, d):
    crate = [box((0, 0.02, 0), (0.5, 0.42, 0.5), SOIL, 0),
             [box((0, y, 0), (0.55, 0.12, 0.55), WOOD, 0.01) for y in (0.01, 0.17, 0.33)],
             [box((x, 0, z), (0.07, 0.47, 0.07), OAK, 0.01) for x, z in four_corners(0.52, 0.52)]]
    return aged([put(crate, (-0.3, 0, 0), 4),
                 put(crate, (0.32, 0, 0), -9),
                 put(crate, (-0.15, 0.47, 0), 20, 0.85),
                 vase((0.42, 0.45, -0.05), 0.4, GLAZE)], 0.25)


def litter(s, w, d):
    dice = random.Random(4)
    papers = [put([box((0, 0, 0), (0.34, 0.008, 0.26), CREAM, 0),
                   [box((0, 0.008, z), (0.26, 0.002, 0.018), SLATE, 0) for z in spread(4, 0.16)]],
                  (dice.uniform(-0.8, 0.8), i * 0.004, dice.uniform(-0.5, 0.5)), dice.uniform(0, 180))
              for i in range(4)]
    return [papers,
            aged([rubble((0, 0, 0), 0.85, 6, SAND),
                  rubble((0.3, 0, 0.1), 0.5, 2, seed=8),
                  put(vase((0, 0, 0), 0.3, paint(SAGE, 0.7)), (-0.6, 0.1, 0.4), (90, 60, 0))], 0.2),
            leaves(s, w, d, 14)]


def leaves(s, w, d, count=110):
    dice = random.Random(2)
    return [ball((dice.gauss(0, w / 5), 0.02 + dice.random() * 0.05, dice.gauss(0, d / 5)), (0.2, 0.02, 0.11),
                 dice.choice(("#d98a30", "#b8642a", "#e0b040", "#9a6a34")),
                 (dice.uniform(-20, 20), dice.uniform(0, 180), 0)) for _ in range(count)]


def weeds(s, w, d):
    return [[blades((x, 0, z), 12, tall, 0.07, ("#8a9a40", "#6f8438", "#b0a850"), 55)
             for x, z, tall in ((0, 0.1, 0.95), (-0.35, -0.2, 0.6), (0.38, -0.15, 0.7), (0.1, -0.4, 0.4))],
            [[rod((x / 2, 0, 0), (x, y, 0), 0.012, "#6f8438"),
              ball((x, y, 0), 0.11, "#8a9a40"),
              ball((x, y + 0.06, 0), 0.1, LILAC)] for x, y in ((-0.3, 0.85), (0.1, 1.05), (0.35, 0.8))]]


def _doors(count, width, y, tall, z, look):
    return [[box((x, y, z), (width / count - 0.07, tall, 0.05), look, 0.02, (0, 0, 7 * (i == 1))),
             ball((x + 0.15, y + tall * 0.75, z - 0.04), 0.06, BRASS)]
            for i, x in enumerate(spread(count, width * (count - 1) / count))]


def _plates(at, count):
    return [disc((at[0] + i % 2 * 0.015, at[1] + i * 0.035, at[2]), 0.17, 0.03, (IVORY, SKY)[i % 2])
            for i in range(count)]


def counter(s, w, d):
    return aged([box((0, 0, 0), (w, 0.85, d - 0.08), SAGE),
                 _doors(5, w - 0.1, 0.12, 0.65, -d / 2 + 0.04, MINT),
                 box((0, 0.85, 0), (w + 0.08, 0.07, d), IVORY),
                 box((-0.2, 0.9, 0), (0.9, 0.04, 0.55), STEEL),
                 box((-0.2, 0.92, 0), (0.76, 0.025, 0.42), SLATE),
                 tube(smooth([(-0.2, 0.9, 0.3), (-0.2, 1.35, 0.3), (-0.2, 1.35, 0.05), (-0.2, 1.2, 0.05)]), 0.025,
                      BRASS),
                 _plates((0.65, 0.92, 0), 7),
                 _plates((-1, 0.92, -0.05), 3),
                 [vase((x, 0.92, 0.1), tall, look)
                  for x, tall, look in ((-1.65, 0.5, CLAY), (1.3, 0.35, GLAZE), (1.65, 0.45, SAFFRON))]], 0.2)


def fridge(s, w, d):
    return aged([box((0, 0.05, 0), (w - 0.05, 1.85, d), SKY, 0.14),
                 [box((0, y, -d / 2), (w - 0.14, tall, 0.1), SKY, 0.049) for y, tall in ((0.15, 1.1), (1.29, 0.5))],
                 [rod((-0.3, y, -d / 2 - 0.09), (-0.3, y + 0.25, -d / 2 - 0.09), 0.025, STEEL) for y in (0.9, 1.38)],
                 box((0.12, 0.8, -d / 2 - 0.05), (0.22, 0.28, 0.01), BUTTER, 0, (0, 0, 9)),
                 bowl((0, 1.9, 0), DRY[0])], 0.2)


def stove(s, w, d):
    return aged([legs(w - 0.3, d - 0.3, 0.2, IRON, 0.07),
                 box((0, 0.15, 0), (w - 0.1, 0.72, d - 0.1), RUBY, 0.07),
                 box((0, 0.85, 0), (w, 0.06, d), IRON),
                 _doors(2, w - 0.3, 0.25, 0.42, -d / 2 + 0.05, CREAM),
                 [dial((x, 0.76, -d / 2 + 0.05), 0.04, 0.04, BRASS) for x in spread(5, 1)],
                 tube([(0.45, 0.9, 0.25), (0.45, 2.3, 0.25), (0.3, 2.7, 0.3), (0.3, 2.75, 0.45)], 0.11, IRON),
                 disc((-0.35, 0.91, 0), 0.27, 0.3, COPPER, 0.06),
                 ball((-0.35, 1.21, 0), (0.52, 0.14, 0.52), COPPER),
                 ball((-0.35, 1.3, 0), 0.08, IRON),
                 teapot((0.25, 0.91, -0.15), STEEL, 1.2)], 0.2)


def dresser(s, w, d):
    return aged([box((0, 0, 0), (w, 0.85, d), WOOD),
                 _doors(3, w - 0.1, 0.1, 0.65, -d / 2, OAK),
                 box((0, 0.85, 0.25), (w, 1.35, 0.08), TEAL),
                 [box((x, 0.85, 0.12), (0.06, 1.35, 0.34), WOOD) for x in spread(2, w - 0.06)],
                 [box((0, y, 0.12), (w + 0.04, 0.05, 0.36), WOOD) for y in (1.3, 1.75, 2.2)],
                 [wall_plate((x, y, 0.12), 0.17, LAPIS)
                  for x, y in ((-0.55, 1.52), (-0.1, 1.52), (0.5, 1.97), (-0.45, 1.97))],
                 vase((0.5, 1.35, 0.08), 0.3, CLAY),
                 _plates((0.3, 0.85, -0.1), 4)], 0.2)


def _chair(look):
    return [legs(0.4, 0.4, 0.45, look, 0.035),
            box((0, 0.43, 0), (0.5, 0.06, 0.5), look),
            [rod((x, 0.45, 0.21), (x, 1, 0.26), 0.022, look) for x in spread(4, 0.4)],
            box((0, 0.94, 0.26), (0.5, 0.12, 0.05), look)]


def dining_table(s, w, d):
    return aged([legs(1.6, 0.8, 0.72, WOOD, 0.07),
                 box((0, 0.7, 0), (1.9, 0.08, 1.05), WOOD),
                 box((0, 0.6, 0), (1.1, 0.19, 1.08), checked(RUBY), 0.02),
                 [put(_chair(SAGE), (x, 0, 0.8), x * 20) for x in (-0.45, 0.45)],
                 put(_chair(SAGE), (0.2, 0.27, -0.75), (-85, 30, 0)),
                 bowl((0.1, 0.79, 0), DRY[0]),
                 candle((-0.6, 0.78, 0.1), 0.1),
                 _plates((0.7, 0.78, -0.1), 2)], 0.2)


def sacks(s, w, d):
    sack = lathe((0, 0, 0), [(0, 0), (0.36, 0), (0.36, 0.4), (0.2, 0.62), (0.05, 0.68), (0.17, 0.82), (0, 0.78)],
                 dapple(SAND, "#d2b07c", 0.1))
    return aged([put(sack, (-0.3, 0, 0.1)),
                 put(sack, (0.3, 0, 0.15), (0, 0, -12), 0.85),
                 ball((0.1, 0, -0.3), (0.6, 0.16, 0.4), IVORY),
                 [ball((x - 0.4, 0.07, z - 0.35), 0.15, CLAY) for x, z in circle(3, 0.1)]], 0.15)


def wall_bars(s, w, d):
    return aged([[box((x, 0, 0), (0.08, 2.7, 0.2), WOOD) for x in spread(2, w)],
                 [rod((-w / 2, 0.25 + i * 0.26, -0.04), (w / 2, 0.25 + i * 0.26 - 0.22 * (i == 4), -0.04), 0.03, OAK)
                  for i in range(10) if i != 6],
                 box((0.3, 0.9, -0.08), (0.45, 0.7, 0.06), stripes(RUBY, IVORY, 0.08, "y"))], 0.2)


def clubs(s, w, d):
    def club(x, tall, colour):
        return put([lathe((0, 0, 0), [(0, 0), (0.17, 0), (0.17, 0.25), (0.11, 0.68), (0.025, 0.74), (0.025, 0.95),
                                      (0.06, 1), (0, 1.02)], WOOD),
                    [ring((0, y, 0), r, 0.018, colour) for y, r in ((0.2, 0.16), (0.5, 0.13))]], (x, 0.1, 0), 0, tall)
    return aged([box((0, 0, 0), (w, 0.1, d), WALNUT),
                 [club(x, 1.25 - i // 2 * 0.2, (RUBY, TEAL, LAPIS)[i // 2]) for i, x in enumerate(spread(6, w - 0.4))]],
                0.15)


def pit(s, w, d):
    return aged([plate((0, 0, 0), circle(8, w / 2, math.pi / 8), 0.06, tiles(0.45, True)),
                 plate((0, 0, 0), circle(8, w / 2 - 0.35, math.pi / 8), 0.065, CLAY),
                 plate((0, 0, 0), star(8, 0.7, 0.5), 0.07, CREAM),
                 ball((0.7, 0.26, -0.5), 0.42, stripes(IVORY, RUBY, 0.1))], 0.25)


def weights(s, w, d):
    return aged([legs(0.3, 0.8, 0.4, IRON),
                 box((0, 0.38, 0), (0.45, 0.12, 1.1), RUBY, 0.05),
                 [rod((x, 0, 0.4), (x, 1, 0.4), 0.035, IRON) for x in (-0.4, 0.4)],
                 rod((-0.9, 1.02, 0.4), (0.9, 1.02, 0.4), 0.025, STEEL),
                 [disc((x + 0.04, 1.02, 0.4), r, 0.08, NIGHT, turn=(0, 0, 90))
                  for x, r in ((-0.62, 0.28), (-0.72, 0.2), (0.62, 0.28), (0.72, 0.2))],
                 ball((0.65, 0.15, -0.3), 0.32, IRON),
                 ring((0.65, 0.33, -0.3), 0.09, 0.025, IRON, (90, 0, 0))], 0.2)


def drum(s, w, d):
    return aged([lathe((0, 0, 0), [(0.26, 0), (0.12, 0.2), (0.12, 0.42), (0.38, 0.55), (0.38, 0.9)], WALNUT),
                 disc((0, 0.86, 0), 0.39, 0.07, CREAM),
                 ring((0, 0.68, 0), 0.37, 0.025, TURQUOISE)], 0.15)


def piano(s, w, d):
    case = paint("#6a3a58", 0.5)
    return aged([box((0, 0, 0.22), (w, 1.4, 0.5), case),
                 box((0, 1.38, 0.2), (w + 0.08, 0.06, 0.58), case),
                 box((0, 0.65, -0.15), (w, 0.13, 0.45), case),
                 [baluster((x, 0, -0.28), 0.66, case) for x in spread(2, w - 0.2)],
                 [box((x, 0.77, -0.22), (0.072, 0.035, 0.26), IVORY, 0.008) for i, x in enumerate(spread(21, w - 0.3))
                  if i not in (5, 14)],
                 [box((x + 0.04, 0.8, -0.16), (0.04, 0.035, 0.15), SOOT, 0) for i, x in enumerate(spread(21, w - 0.3))
                  if i % 7 not in (2, 6)],
                 box((0, 0.95, -0.07), (0.5, 0.34, 0.02), CREAM, 0, (12, 0, 4)),
                 candle((-0.65, 1.44, 0.2)),
                 vase((0.6, 1.44, 0.2), 0.4, GLAZE),
                 put([legs(0.3, 0.3, 0.42, case), disc((0, 0.4, 0), 0.27, 0.12, RUBY, 0.05)], (0.1, 0, -0.85))], 0.2)


def bookcase(s, w, d):
    return aged([box((0, 0, 0.2), (w, 2.4, 0.06), WALNUT),
                 [box((x, 0, 0), (0.07, 2.4, d), WOOD) for x in spread(3, w)],
                 [box((0, 0.05 + i * 0.46, 0), (w + 0.05, 0.06, d), WOOD) for i in range(6)],
                 [books((x + (i * 3 + j) % 3 * 0.08 - 0.08, 0.11 + i * 0.46, -0.1), 0.85 - (i + j * 2) % 3 * 0.22,
                        i * 2 + j) for i in range(5) for j, x in enumerate(spread(2, w / 2))],
                 book_pile((0.4, 0, -0.55), 4)], 0.2)


def game_table(s, w, d):
    points = [plate((x, 0.7, side * 0.3), [(-0.035, 0), (0.035, 0), (0, -side * 0.25)], 0.015, (RUBY, DEEP)[i % 2])
              for i, x in enumerate(spread(10, 0.7)) for side in (-1, 1)]
    return aged([legs(0.8, 0.6, 0.65, WALNUT, 0.06),
                 box((0, 0.62, 0), (1, 0.08, 0.8), WALNUT),
                 box((0, 0.66, 0), (0.84, 0.05, 0.64), CREAM, 0),
                 points,
                 put(_chair(WOOD), (-0.9, 0, 0), -80),
                 put(_chair(WOOD), (0.9, 0, 0.05), 105)], 0.2)
