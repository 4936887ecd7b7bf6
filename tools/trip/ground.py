"""Makes the ground of the map, with everything on it that never changes."""
import functools
import random

from PIL import Image

from baking import write
from house.render import png
from house.solids import put
from trip import light, scenery
from trip.land import ACROSS, BASKETS, BESIDE, DEEP, MIDDLE, ROAD, ROAD_HALF, TALL, WIDE, Land

PIXELS = 100
TILES = 4, 2
PEAK = 7
KINDS = {
    "Pine": scenery.pine(), "DarkPine": scenery.pine("#26845a"), "SnowPine": scenery.pine(snow=True), "Leafy": scenery.leafy(),
    "Dark": scenery.leafy("#46ad46", "#5cc644"), "Poplar": scenery.poplar(), "Cypress": scenery.cypress(), "Bush": scenery.bush(),
    "Moss": scenery.bush("#4fa548"),
    "Poppies": scenery.flowers("#f2474f"), "Daisies": scenery.flowers("#ffffff"), "Crocus": scenery.flowers("#a45be6"), "Rock": scenery.rock(),
    "Dome": scenery.dome_house(), "BlueDome": scenery.dome_house("#fbe8c8", "#2f8fd0", "#e8804f"), "Tower": scenery.wind_tower(), "Minaret": scenery.minaret(),
    "Gable": scenery.gable_house(), "RedGable": scenery.gable_house("#d9534a"), "Hay": scenery.haystack(), "Boat": scenery.boat(),
    "BlueBoat": scenery.boat("#2fa4f0", "#ffe2a0"), "Reeds": scenery.reeds(), "Blossom": scenery.leafy("#f7a8c4", "#ffc9da")}
TALLNESS = {name: put(solids).hull[:, 1].max() for name, solids in KINDS.items()}
PLACED = {
    "Dome": [(19.5, 10.8), (16.5, 11.2), (19.9, 12.9), (17.8, 12.6), (15.4, 6.2), (19.2, 5.6), (20.6, 5.2), (12, 18), (18, 18.6)],
    "BlueDome": [(20.8, 11.6), (15.4, 12.4), (21.4, 6), (16.6, 5), (18.9, 14), (11.2, 18.7)], "Tower": [(18.9, 12.0), (15.9, 5.7), (12.8, 18.9)],
    "Minaret": [(20.4, 9.8)],
    "Gable": [(-13.4, 13.4), (-11.6, 5.9), (-9.4, 6.9), (1.4, 7), (8.4, 6.9), (-13.9, 5.4)], "RedGable": [(-14.2, 3.6), (5.2, 7.2)],
    "Hay": [(14.6, 15.4), (14.9, 6.4), (12.2, 5.8), (3.9, 13.5)], "Reeds": [(-1.3, 6.2), (-3.3, 6.8), (-1.1, 3.4), (-3.2, 3.2), (-3.4, 12.2), (-1.6, 8.5)]}
AFLOAT = {"Boat": [(-18.6, 14.2), (-17.9, 21)], "BlueBoat": [(-19.2, 5.4)]}
SEA = """plane { y, -0.04 pigment { gradient x color_map { [0 srgb <0.08, 0.5, 0.85>] [0.55 srgb <0.14, 0.66, 0.93>] [1 srgb <0.46, 0.9, 0.98>] } scale 8 translate -23.4 * x }
  normal { bumps 0.1 scale <0.6, 0.3, 0.2> } finish { diffuse 0.78 specular 0.5 roughness 0.02 } }"""


class Scenery:
    def __init__(self, land, kept_free):
        self.land, self.free, self.things, self._dice = land, kept_free, [], random.Random(3)

    def stand(self, kind, x, z, scale=1.0, turn=0, high=None):
        high = self.land.at(self.land.heights, x, z) - 0.03 if high is None else high
        self.things.append(f"object {{ {kind} rotate {turn} * y scale {scale:.2f} translate <{x:.2f},{high:.2f},{z:.2f}> }}")

    def hides_road(self, kind, x, z, scale):
        """True if something of this height would cover the road behind it. The car is always drawn on top, so it would seem to
        drive over it."""
        reach = TALLNESS[kind] * scale * 1.73  # length of ground that it covers in the picture
        return any(self.land.at(self.land.off_road, x, z + reach * share) < ROAD_HALF + 0.15 for share in (0.25, 0.5, 0.75, 1))

    def scatter(self, count, left, right, kinds, room=1.0, size=(0.75, 1.25), heights=(0.08, 3.1)):
        land = self.land
        for _ in range(count):
            x, z = self._dice.uniform(left, right), self._dice.uniform(1, 22)
            if (land.at(land.off_road, x, z) > room and land.at(land.off_water, x, z) > 0.9 and land.at(land.fine, x, z) > -0.35
                    and heights[0] < land.at(land.heights, x, z) < heights[1] and all(abs(x - at[0]) > at[2] or abs(z - at[1]) > at[3] for at in self.free)):
                kind, scale = self._dice.choice(kinds), self._dice.uniform(*size)
                if not self.hides_road(kind, x, z, scale):
                    self.stand(kind, x, z, scale, self._dice.randrange(360))

    def rows(self, kind, left, right, front, back):
        for i in range(int((right - left) / 0.85) + 1):
            for j in range(int((back - front) / 0.95) + 1):
                x, z = left + 0.85 * i + 0.3 * j, front + 0.95 * j
                if self.land.at(self.land.off_road, x, z) > 1:
                    self.stand(kind, x, z, self._dice.uniform(0.8, 1), self._dice.randrange(360))


def scene(land):
    # Areas that stay free, because something is built there later, or so that nothing hides the houses: x, z, half width and
    # half depth.
    free = [(x, z, 1.35, 1.5) for x, z in PLACES]
    baskets = [[(a + b) / 2 for a, b in zip(ROAD[stop - 1], ROAD[stop])] for stop in BASKETS]
    free += [(x, z + BESIDE, 0.5, 0.6) for x, z, _ in [*baskets, *ROAD]]
    free += [(x, z - 0.35, 0.65, 1.1) for kind, places in PLACED.items() if kind != "Reeds" for x, z in places]
    one = Scenery(land, free)
    for kind, places in PLACED.items():
        for i, (x, z) in enumerate(places):
            one.stand(kind, x, z, 1.2, i * 37 % 50 - 25)
    for kind, places in AFLOAT.items():
        for i, (x, z) in enumerate(places):
            one.stand(kind, x, z, 1.1, i * 150 + 10, -0.05)
    one.rows("Leafy", 8.2, 12.2, 4.2, 6.6)
    one.scatter(150, 10, 21, ["Poplar", "Cypress", "Bush", "Bush", "Leafy"])
    one.scatter(90, 9, 21, ["Poppies", "Daisies", "Bush"], 0.75, (0.6, 0.9))
    one.scatter(270, -1, 11, ["Pine", "DarkPine", "Pine", "Bush"])
    one.scatter(60, -4, 8, ["SnowPine"], 0.9, heights=(2.6, 4.2))
    one.scatter(70, -6, 11, ["Rock", "Rock", "Daisies", "Crocus"], 0.75, (0.6, 1.2), (0.5, 4))
    one.scatter(680, -14.3, -1, ["Pine", "Leafy", "Leafy", "Dark", "Dark", "Moss"])
    one.scatter(60, -15.4, -3, ["Daisies", "Crocus", "Poppies", "Moss"], 0.75, (0.6, 0.9))
    one.scatter(26, -15.9, -14, ["Reeds", "Rock", "Bush"], 0.8, (0.6, 1))
    declared = "\n".join(f"#declare {name} = {put(solids).text}" for name, solids in KINDS.items())
    field = f"""height_field {{ png "heights.png" smooth pigment {{ image_map {{ png "paint.png" interpolate 2 }} rotate 90 * x }} finish {{ diffuse 0.8 }}
  scale <{ACROSS}, {PEAK + 1}, {DEEP}> translate <{-ACROSS / 2}, -1, 0> }}"""
    return "\n".join([light.RADIOSITY, light.DAYLIGHT, declared, field, SEA, *one.things])


# x and z of everything that is built during the trip. Milestones and baskets are beside the road.
PLACES = [(19.4, 8.4), (13.6, 13.8), (10.2, 11.8), (6.6, 14), (3.4, 11.8), (-0.2, 15.6), (-2.2, 10.5), (-7.8, 14.2), (-5.4, 12.4), (-11, 11), (-15.4, 12),
          (-15.4, 7)]


@functools.cache
def draw(pixels=PIXELS, *options):
    """Renders the whole map. Use fewer pixels for a quick test."""
    land = Land()
    heights = Image.fromarray(((land.heights + 1) / (PEAK + 1) * 65535).clip(0, 65535).astype("uint16")[::-1])
    ground = light.trace(scene(land), (0, 0.5 * MIDDLE), (WIDE, TALL), pixels, *(options or ("+A0.15", "+AM1", "+R2")),
                         files={"heights.png": heights, "paint.png": land.paint()})
    return light.by_day(ground).convert("RGB")


def make(folder):
    ground, (columns, rows) = draw(), TILES
    wide, high = ground.width // columns, ground.height // rows
    for column in range(columns):
        for row in range(rows):
            tile = ground.crop((column * wide, row * high, (column + 1) * wide, (row + 1) * high))
            write(folder / f"Resources/Pictures/Trip/Ground_{column}_{row}.png", png(tile))
