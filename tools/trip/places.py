"""Where everything on the road trip's map stands, in units of its scene: (0, 0) is the middle of the picture, y points up."""
import math

WIDE, TALL = 40, 14
PIXELS = 100  # a unit
TILE = 10, 7  # of the ground, in units

# The stages on the ground: x, z and height in metres, from the town on the right to the sea on the left. The car goes
# straight from one to the next, and so does the road.
ROAD = [(17.6, 8.4, 0.3), (13.8, 11.2, 0.4), (10.2, 8.6, 0.7), (6.8, 11.4, 1.4), (3.2, 9.0, 2.1),
        (-0.4, 11.8, 3.1), (-4.0, 9.2, 2.4), (-7.6, 11.6, 1.6), (-11.0, 8.6, 0.9), (-14.4, 9.8, 0.3)]


def seen(x, z, height):
    """The camera looks down by 30 degrees."""
    return round(x, 2), round(height * math.cos(math.radians(30)) + z / 2 - TALL / 2 - 1.6, 2)


STOPS = [seen(*place) for place in ROAD]
BASKETS = [tuple(round((a + b) / 2, 2) for a, b in zip(STOPS[stage - 1], STOPS[stage])) for stage in (2, 5, 9)]
BASKET_SKINS = ["TripBasket", "TripBasket", "TripBasketLarge"]

ZONES = [(8.4, -1.5), (1.4, -0.5), (-5.8, -0.8), (-13, -2)]  # where a gust comes up when the clouds lift


def element(name, x, y, sound, size=(2.4, 1.8), effects=()):
    """Tapped within `size` around its lower middle; its sounds are HawaiiTrip_SOUNDBuild and HawaiiTrip_SOUNDHit, and
    its effects are templates in Effects/Trip."""
    return {"name": name, "at": (x, y), "sound": sound, "size": size, "effects": effects}


# As ElementIDs in HawaiiTripStageInfo counts them.
ELEMENTS = [
    element("Gate", 19.1, -3.56, "Path"),
    element("Caravanserai", 13.6, -1.61, "Path"),
    element("Orchard", 10.2, -2.18, "Forest"),
    element("Spring", 6.7, 0.06, "Spring"),
    element("Flock", 3.4, -1.29, "Horde"),
    element("Volcano", -0.1, 1.62, "Voccano"),
    element("Bridge", -2.2, -0.97, "Path"),
    element("Forest", -8.0, -0.04, "Forest"),
    element("Stork", -5.3, -0.83, "Horde"),
    element("Village", -11.0, -2.39, "Beach"),
    element("Parasols", -15.5, -2.82, "Beach"),
]

FRONT = []  # what the car passes behind: (sprite of Pictures/Trip/Things, x, y), by the picture's foot
