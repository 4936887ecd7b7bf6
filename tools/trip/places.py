"""Positions of everything on the road trip's map, in units of its scene. (0, 0) is the middle of the picture, and y points
up."""
from trip import land

WIDE, TALL = land.WIDE, land.TALL
PIXELS = 100  # pixels per unit
CLOUD_PIXELS = 80  # pixels per unit; clouds are soft and need fewer
TILE = 10, 7  # size of a tile of the ground, in units


def seen(x, z, height):
    return tuple(round(one, 2) for one in land.on_map(x, z, height))


STOPS = [seen(*place) for place in land.ROAD]
BASKETS = [tuple(round((a + b) / 2, 2) for a, b in zip(STOPS[stage - 1], STOPS[stage])) for stage in land.BASKETS]
_, BESIDE = seen(0, land.MIDDLE + land.BESIDE, 0)  # y from a point on the road to the lower end of the pictures beside it
BASKET_SKINS = ["TripBasket", "TripBasket", "TripBasketLarge"]

ZONES = [(8.4, -1.5), (1.4, -0.5), (-5.8, -0.8), (-13, -2)]  # position of the gust of wind that removes each zone's clouds


def element(name, x, y, sound, size=(2.4, 1.8), effects=(), tapped=None):
    """Defines an element. It reacts to taps in an area of `size`, measured from its lower middle. Its sounds are
    HawaiiTrip_SOUNDBuild and HawaiiTrip_SOUNDHit; `tapped` takes the second one from another element. `effects` are templates
    in Effects/Trip."""
    return {"name": name, "at": (x, y), "sound": sound, "tapped": tapped or sound, "size": size, "effects": effects}


# In the order of ElementIDs in HawaiiTripStageInfo.
ELEMENTS = [
    element("Gate", 19.1, -3.56, "Path", (2.4, 2), tapped="Forest"),
    element("Caravanserai", 13.6, -1.61, "Path", (2.9, 1.6), ["Steam"], "Forest"),
    element("Orchard", 10.2, -2.18, "Forest", (3.2, 1.9), ["Petals"]),
    element("Spring", 6.7, 0.06, "Spring", (2.4, 1.6), ["Spray"]),
    element("Flock", 3.4, -1.29, "Horde", (2.5, 1)),
    element("Volcano", -0.1, 1.62, "Voccano", (3, 1.9), ["Snow"]),
    element("Bridge", -2.2, -0.97, "Path", (2.5, 1), tapped="Spring"),
    element("Forest", -8, -0.04, "Forest", (2.9, 1.9), ["Drizzle"]),
    element("Stork", -5.3, -0.83, "Horde", (1, 2)),
    element("Village", -11, -2.39, "Beach", (2.9, 1.6), ["Smoke"]),
    element("Parasols", -15.5, -2.82, "Beach", (2.6, 1.7), ["Gulls"]),
]

# Sprites of Pictures/Trip/Things in front of the car, with the point where they stand.
FRONT = [("FrontPoplar", 16.1, -4.35), ("FrontRock", 14.9, -3.95), ("FrontTree", 12.5, -4), ("FrontRock", 8.4, -3.25), ("FrontPine", 5.6, -2.75),
         ("FrontPine", 5.1, -2.95),
         ("FrontRock", 1.7, -2.55), ("FrontTree", -5.7, -2.95), ("FrontPine", -9.1, -3.15), ("FrontTree", -9.6, -3.45), ("FrontBush", -12.9, -4.45)]
