"""The landscape between the town and the sea: heights and colours of the ground. Coordinates are in metres: x points right, z
to the back. The map shows it from 30 degrees above the horizon. One metre in x is one unit of the scene."""
import math

import numpy
from PIL import Image

WIDE, TALL = 40, 14  # size of the map in units
ACROSS, DEEP = 46, 36
SAMPLES = 20  # heights per metre
PAINTED = 64  # pixels of colour per metre
MIDDLE = (TALL / 2 + 1.6) / 0.5  # z of the ground at sea level that is in the middle of the map

# The car's stops: x, z and height. The car drives straight from one to the next, so the road and the ground are straight there
# too.
ROAD = [(17.6, 8.4, 0.3), (13.8, 11.2, 0.4), (10.2, 8.6, 0.7), (6.8, 11.4, 1.4), (3.2, 9.0, 2.1),
        (-0.4, 11.8, 3.1), (-4.0, 9.2, 2.4), (-7.6, 11.6, 1.6), (-11.0, 8.6, 0.9), (-14.4, 9.8, 0.3)]
ROAD_HALF = 0.52
BASKETS = 2, 5, 9  # each basket is halfway between this stop and the one before
BESIDE = -1.9  # z from the middle of the road to the pictures of milestones and baskets, which are in front of it
OUT_OF_TOWN = [(24, 7.9, 0.3), *ROAD]
GORGE = [(-2.9, 16.5), (-2.5, 13), (-2.2, 10.5), (-2.6, 8), (-1.7, 5), (-2.4, 2.5), (-2.2, -1)]
HILLS = [(9.5, 18, 3.2, 2.6), (5.4, 19, 3.4, 4.2), (0.6, 20.5, 4.4, 6.1), (-4.4, 18.6, 3.2, 3.7), (-9, 19, 3.2, 2.5), (13.4, 20, 3, 1.9),
         (-13, 21, 3, 1.6), (8, 15.6, 1.7, 1.3), (17, 22, 4, 1.4), (8, 25, 5, 3), (-3, 26, 6, 4), (-12, 26, 5, 2.4),
         (4.9, 4.6, 2.1, 1.1), (1, 4.6, 2.2, 1.2), (-6.4, 4.4, 2, 0.7)]
# x, z, colour, half width and half depth
FIELDS = [(15.2, 14.6, "#e9d24f", 0.95, 0.55), (17.3, 14.2, "#b9d65a", 0.95, 0.5), (19.4, 15.2, "#e7a24c", 0.9, 0.6), (12.4, 15, "#c7d95e", 0.9, 0.5),
          (16.2, 16.2, "#d8c65a", 1, 0.5), (13.6, 6.2, "#e9d24f", 1, 0.6), (15.8, 4.4, "#b9d65a", 1.1, 0.6), (18.4, 3.6, "#e7a24c", 1.1, 0.6),
          (-9.6, 14.4, "#a8dc70", 1, 0.7), (-11.9, 14.2, "#8fd08a", 1, 0.7), (-8.4, 5.4, "#8fd08a", 1.1, 0.6), (-10.9, 4.8, "#a8dc70", 1.1, 0.7)]


def on_map(x, z, high=0.0):
    """Converts a position to units of the scene, relative to the middle of the map."""
    return x, 0.5 * (z - MIDDLE) + math.cos(math.radians(30)) * high


def ramp(value, start, end):
    t = numpy.clip((value - start) / (end - start), 0, 1)
    return t * t * (3 - 2 * t)


def rgb_parts(colour):
    return numpy.array([int(colour[i:i + 2], 16) for i in (1, 3, 5)], "float32")


def _distances(line, x, z):
    """Returns the distance to each section of a line, and the position along that section from 0 to 1."""
    for (x0, z0, *_), (x1, z1, *_) in zip(line, line[1:]):
        share = numpy.clip(((x - x0) * (x1 - x0) + (z - z0) * (z1 - z0)) / ((x1 - x0) ** 2 + (z1 - z0) ** 2), 0, 1)
        yield numpy.hypot(x - x0 - share * (x1 - x0), z - z0 - share * (z1 - z0)), share


def _soft(field, share):
    """Smooths the creases between two sections of the road."""
    high, wide = field.shape
    smooth = Image.fromarray(field.astype("float32")).resize((wide // 14, high // 14), Image.BOX).resize((wide, high), Image.BICUBIC)
    return field + (numpy.asarray(smooth) - field) * share


class Land:
    """The landscape as grids of numbers. The first row is the nearest one."""

    def __init__(self):
        self._chance = numpy.random.default_rng(5)
        self.x, self.z = self._grid(SAMPLES)
        self.coast = self.x + self._noise(3, 0.5)
        self.fine = self._noise(0.45, 0.3)
        to_road = list(_distances(OUT_OF_TOWN, self.x, self.z))
        self.off_road = numpy.minimum.reduce([away for away, _ in to_road])
        self.off_water = numpy.minimum.reduce([away for away, _ in _distances(GORGE, self.x + self._noise(0.9, 0.12), self.z)])
        self.heights = self._heights(to_road)

    @staticmethod
    def _grid(samples):
        return numpy.meshgrid(numpy.linspace(-ACROSS / 2, ACROSS / 2, ACROSS * samples, dtype="float32"),
                              numpy.linspace(0, DEEP, DEEP * samples, dtype="float32"))

    def _noise(self, size, amount):
        few = self._chance.normal(size=(int(DEEP / size) + 3, int(ACROSS / size) + 3)).astype("float32")
        return numpy.asarray(Image.fromarray(few).resize((ACROSS * SAMPLES, DEEP * SAMPLES), Image.BICUBIC)) * amount

    def _heights(self, to_road):
        x, z, ground = self.x, self.z, ramp(self.coast, -17.4, -15.2)
        mountains = ramp(x, 14, 5) * ramp(x, -15, -4)
        high = 0.2 + mountains * (1.1 + ramp(z, 9, 19) * 2.4)
        for hill_x, hill_z, radius, top in HILLS:
            cone = numpy.clip(1 - numpy.hypot(x - hill_x, z - hill_z) / radius / 1.25, 0, 1) ** 1.15 * 1.12
            high = numpy.maximum(high, high * 0.5 + top * cone)
        high += self._noise(1.4, 0.06) + mountains * self._noise(0.7, 0.11) * ramp(high, 1.6, 3)
        # the ground between two sections of the road follows the nearer one
        weights = [1 / (away ** 4 + 0.001) for away, _ in to_road]
        levels = [one[2] + share * (two[2] - one[2]) for (_, share), one, two in zip(to_road, OUT_OF_TOWN, OUT_OF_TOWN[1:])]
        level, wild = sum(weight * one for weight, one in zip(weights, levels)) / sum(weights), ramp(self.off_road, 0.8, 2.8)
        high = _soft(level * (1 - wild) + high * wild, ramp(self.off_road, 0.6, 1.4) * ramp(self.off_road, 3.8, 2.8))
        high -= 1.25 * ramp(self.off_water, 0.95, 0.35) * ramp(z, 17, 14)
        return high * ground - 0.5 * (1 - ground)

    def at(self, field, x, z):
        row, column = int(z * SAMPLES), int((x + ACROSS / 2) * SAMPLES)
        return float(field[min(max(row, 0), field.shape[0] - 1), min(max(column, 0), field.shape[1] - 1)])

    def stand(self, x, z):
        """Returns the position on the map of something that stands at x, z."""
        return on_map(x, z, self.at(self.heights, x, z))

    def paint(self):
        """Paints the ground as seen from above."""
        x, z = self._grid(PAINTED)

        def large(field):
            return numpy.asarray(Image.fromarray(field.astype("float32")).resize(x.shape[::-1], Image.BICUBIC))

        heights, coast, fine, broad = large(self.heights), large(self.coast), large(self.fine), large(self._noise(1.3, 0.35))
        grain = numpy.asarray(Image.fromarray(self._chance.normal(size=(DEEP * 9, ACROSS * 9)).astype("float32")).resize(x.shape[::-1], Image.BICUBIC))
        steep = large(numpy.hypot(*numpy.gradient(self.heights, 1 / SAMPLES)))
        to_road = numpy.stack([away for away, _ in _distances(OUT_OF_TOWN, x, z)])
        off_road, stretch = to_road.min(0), to_road.argmin(0)
        off_water = large(self.off_water)
        paint = numpy.zeros((*x.shape, 3), "float32") + rgb_parts("#f3d092")

        def lay(colour, share, top=0, left=0):
            """Paints a colour. `share`: its opacity; only the part where it isn't 0 is calculated. `top` and `left`: position
            of `share` in the picture."""
            rows, columns = (numpy.flatnonzero((share > 0).any(axis)) for axis in (1, 0))
            if len(rows):
                own = numpy.s_[rows[0]:rows[-1] + 1, columns[0]:columns[-1] + 1]
                spot = numpy.s_[top + rows[0]:top + rows[-1] + 1, left + columns[0]:left + columns[-1] + 1]
                paint[spot] += (rgb_parts(colour) - paint[spot]) * numpy.clip(share[own], 0, 1)[..., None]

        lay("#e2bb72", broad + 0.35)
        lay("#b7cf62", ramp(x + broad * 4, 13, 7))
        lay("#8ecb52", ramp(x + broad * 4, 5, -2))
        lay("#5cb956", ramp(x + broad * 5, -1, -8) * (fine + 0.65))
        lay("#ffffff", ramp(grain, 0.9, 1.6) * 0.13)
        lay("#3c6a3a", ramp(grain, -0.9, -1.7) * 0.13 * ramp(x, 14, 6))
        for field_x, field_z, colour, wide, deep in FIELDS:
            corner = round((field_z - 1.5) * PAINTED), round((field_x - 2 + ACROSS / 2) * PAINTED)
            near = numpy.s_[corner[0]:corner[0] + 3 * PAINTED, corner[1]:corner[1] + 4 * PAINTED]
            across, along = x[near] - field_x - (z[near] - field_z) * 0.3, z[near] - field_z
            inside = ramp(numpy.maximum(abs(across) / wide, abs(along) / deep), 1.04, 0.98)
            lay("#8a7440", ramp(numpy.maximum(abs(across) / (wide + 0.08), abs(along) / (deep + 0.08)), 1.03, 0.99) * 0.35, *corner)
            lay(colour, inside * (0.86 + 0.14 * numpy.sin(along * 34)), *corner)
            lay("#6f8a3c", inside * ramp(numpy.sin(along * 34), 0.55, 0.9) * 0.4, *corner)
        lay("#c7ae9c", ramp(steep + fine * 0.5, 0.75, 1.2) * ramp(heights, 1.1, 2.2) * ramp(off_road, 2, 4))
        lay("#f4f8ff", ramp(heights + fine * 1.3 + broad, 3.45, 3.65))
        lay("#fbe6b4", ramp(coast, -13.9, -15.2))
        lay("#e6c68c", ramp(heights, 0.12, 0.02) * (x < -13))
        lay("#ffffff", ramp(abs(heights - 0.0 - fine * 0.06), 0.05, 0.02) * (x < -13))
        lay("#b89a86", ramp(off_water, 0.95, 0.75) * ramp(z, 17, 16))
        lay("#56c7e6", ramp(off_water, 0.5, 0.42) * ramp(z, 17, 16))
        lay("#e8fbff", ramp(off_water, 0.5, 0.45) * ramp(off_water, 0.36, 0.42) * ramp(z, 17, 16) * 0.8)
        lay("#e8fbff", ramp(numpy.sin(z * 6 + numpy.sin(x * 6) * 0.8 + fine * 3), 0.93, 1) * ramp(off_water, 0.4, 0.3) * ramp(z, 17, 16) * 0.7)
        bridge = ramp(off_water, 0.74, 0.8)  # the road ends where the bridge begins
        lay("#8c6f52", ramp(off_road, ROAD_HALF + 0.24, ROAD_HALF + 0.1) * 0.25 * bridge)
        lay("#fff3d6", ramp(off_road, ROAD_HALF + 0.12, ROAD_HALF + 0.09) * bridge)
        lay("#a8968f", ramp(off_road, ROAD_HALF + 0.03, ROAD_HALF) * bridge)
        lay("#968680", ramp(abs(off_road - 0.26), 0.12, 0.03) * 0.4 * bridge)  # traces of wheels
        ahead = numpy.array([(x1 - x0, z1 - z0) for (x0, z0, _), (x1, z1, _) in zip(OUT_OF_TOWN, OUT_OF_TOWN[1:])])
        ahead /= numpy.hypot(*ahead.T)[:, None]
        along = x * ahead[stretch, 0] + z * ahead[stretch, 1]
        lay("#fff3d6", ramp(off_road, 0.045, 0.025) * ramp(numpy.sin(along * 8), 0.1, 0.3) * bridge)
        lay("#cfe6f4", ramp(z, 18, 32) * 0.7)  # distant ground is hazy
        return Image.fromarray(paint.clip(0, 255).astype("uint8")[::-1])
