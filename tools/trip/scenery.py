"""Models of plants and buildings on the map. Lengths are in metres. Fronts face -z, towards the camera."""
import math

from house.solids import ball, box, disc, lathe, paint, put, rod, slab

TRUNK = "#8a5a38"


def trunk(high=0.3, thick=0.045):
    return rod((0, -0.1, 0), (0, high, 0), thick, TRUNK, thick * 0.8)


def pine(colour="#2f9a62", snow=False):
    tops = [rod((0, low, 0), (0, high, 0), wide, colour, narrow) for low, high, wide,
            narrow in ((0.12, 0.62, 0.34, 0.06), (0.38, 0.85, 0.27, 0.04), (0.62, 1.1, 0.19, 0.005))]
    cap = [rod((0, low, 0), (0, high, 0), wide, "#f4f8ff", narrow) for low, high, wide,
           narrow in ((0.47, 0.64, 0.16, 0.05), (0.7, 0.87, 0.12, 0.035), (0.88, 1.12, 0.1, 0.004))]
    return [trunk(), tops, cap if snow else []]


def leafy(colour="#5cc644", light="#7bd858"):
    return [trunk(), ball((0, 0.5, 0), 0.6, colour), ball((0.17, 0.64, 0.05), 0.4, colour), ball((-0.14, 0.68, -0.08), 0.4, light)]


def poplar():
    return [trunk(), ball((0, 0.8, 0), (0.3, 1.25, 0.3), "#8ccf4e")]


def cypress():
    return [trunk(), rod((0, 0.12, 0), (0, 0.55, 0), 0.15, "#3f9a58", 0.17), rod((0, 0.55, 0), (0, 1.35, 0), 0.17, "#3f9a58", 0.01)]


def bush(colour="#9cc65a"):
    return [ball((0, 0.08, 0), 0.32, colour), ball((0.13, 0.07, 0.05), 0.24, colour)]


def flowers(colour):
    spots = ((0, 0), (0.13, 0.08), (-0.12, 0.05), (0.05, -0.12), (-0.07, -0.1))
    return [ball((0, 0.02, 0), (0.36, 0.1, 0.32), "#7ab54a"), [ball((x, 0.08, z), 0.075, colour) for x, z in spots]]


def rock(colour="#b9a596"):
    return [ball((0, 0.08, 0), (0.42, 0.36, 0.34), colour, (0, 20, 12)), ball((0.2, 0.04, -0.06), (0.24, 0.2, 0.22), colour, (0, 50, 0))]


def dome_house(wall="#f7dfb6", dome="#35c2bc", door="#1f62b8"):
    return [box((0, -0.1, 0), (0.84, 0.52, 0.68), wall), box((0, 0.4, 0), (0.92, 0.05, 0.76), "#fff3d6", 0.02),
            ball((0, 0.44, 0), (0.56, 0.46, 0.56), paint(dome, 0.6)), rod((0, 0.62, 0), (0, 0.78, 0), 0.02, "#f5b62a"),
            box((-0.12, 0, -0.35), (0.17, 0.27, 0.04), door), ball((-0.12, 0.27, -0.35), (0.17, 0.14, 0.04), door),
            box((0.2, 0.15, -0.35), (0.13, 0.13, 0.04), "#6fb8d8")]


def wind_tower():
    slits = [box((x, 1.02, -0.2), (0.05, 0.3, 0.04), "#8a5a38", 0) for x in (-0.1, 0, 0.1)]
    return [box((0, -0.1, 0), (0.38, 1.5, 0.38), "#f0cf9a"), slits, box((0, 1.38, 0), (0.46, 0.07, 0.46), "#fff3d6", 0.02)]


def minaret():
    return [rod((0, -0.1, 0), (0, 1.6, 0), 0.13, "#f0cf9a", 0.1), disc((0, 1.3, 0), 0.19, 0.07, "#35c2bc"), disc((0, 0.8, 0), 0.125, 0.05, "#35c2bc"),
            ball((0, 1.66, 0), (0.24, 0.3, 0.24), paint("#35c2bc", 0.6))]


def gable_house(roof="#e8804f", wall="#fffaf0"):
    return [box((0, -0.1, 0), (0.84, 0.52, 0.6), wall), put(slab((0, 0, 0), [(-0.42, 0), (0.42, 0), (0, 0.36)], 1.0, roof), (0.5, 0.4, 0), 90),
            box((0.12, 0, -0.31), (0.15, 0.27, 0.04), "#96592f"), box((-0.18, 0.13, -0.31), (0.17, 0.15, 0.04), "#6fb8d8"),
            box((0.26, 0.5, 0.08), (0.1, 0.26, 0.1), "#b8664a", 0.02)]


def haystack():
    return [lathe((0, 0, 0), [(0, 0.42), (0.12, 0.38), (0.24, 0.2), (0.25, 0), (0, 0)], "#f0c850")]


def boat(colour="#e8404f", sail="#fffaf0"):
    hull = [ball((0, 0.04, 0), (0.9, 0.3, 0.34), colour), ball((0, 0.12, 0), (0.76, 0.2, 0.24), "#f3d9a4")]
    return [hull, rod((0.05, 0.1, 0), (0.05, 0.95, 0), 0.02, TRUNK), slab((0.08, 0.24, 0.01), [(0, 0), (0.42, 0.04), (0, 0.66)], 0.02, sail)] if sail else hull


def wall(length):
    """Returns a town wall with battlements."""
    teeth = [box((-length / 2 + 0.09 + 0.18 * i, 0.36, 0), (0.09, 0.1, 0.12), "#f0cf9a", 0.02) for i in range(round(length / 0.18))]
    return [box((0, -0.2, 0), (length, 0.58, 0.12), "#f0cf9a"), teeth]


def reeds():
    return [rod((0.05 * math.cos(i * 2.4), 0, 0.05 * math.sin(i * 2.4)), (0.16 * math.cos(i * 2.4), 0.34 + 0.03 * (i % 3), 0.16 * math.sin(i * 2.4)), 0.014,
                "#b9c35c", 0.004)
            for i in range(9)]
