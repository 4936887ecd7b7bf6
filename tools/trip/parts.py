"""Builds things on the map from pictures on bones, with animations for appearing, for standing there and for a tap."""
import dataclasses

from trip.draw import PIXELS
from trip.land import MIDDLE, on_map

REST = 3.0  # seconds of the idle animation
JOLT = 0.5


@dataclasses.dataclass
class Part:
    """A picture, at a position in metres (x, z, height) relative to the thing's middle. Parts at the back come first."""
    picture: str
    at: tuple = (0, 0, 0)
    after: float = 0  # seconds until the part appears
    come: str = "pop"  # how the part appears: "pop", "drop", "appear", or "slide X Y" from this many units away
    rest: dict = dataclasses.field(default_factory=dict)  # tracks of its bone in the idle animation
    colour: list = None  # colour keys of its picture in the idle animation
    turned: float = 0
    scale: float = 1
    name: str = ""

    @property
    def slot(self):
        return self.name or self.picture

    @property
    def place(self):
        x, y = on_map(self.at[0], self.at[1] + MIDDLE, self.at[2])
        return [round(x * PIXELS, 1), round(y * PIXELS, 1)]


def swing(seconds, rest, *peaks):
    """Returns keys that start at the resting value, go through the peaks and return."""
    values = [rest, *peaks, rest]
    return [[round(seconds * i / (len(values) - 1), 3), *(one if isinstance(one, (tuple, list)) else (one,))] for i, one in enumerate(values)]


def sway(degrees):
    return {"turn": swing(REST, 0, degrees, 0, -degrees)}


def breathe(size=0.03):
    return {"scale": swing(REST, (1, 1), (1 - size, 1 + size), (1, 1), (1 - size, 1 + size))}


ARRIVAL = 0.45


def _later(start, keys):
    return [[round(start + key[0], 3), *key[1:]] for key in keys]


def arrival(part):
    """Returns the tracks of its bone while it appears."""
    start = part.after
    if part.come == "appear":
        return {}
    if part.come == "drop":
        return {"move": _later(start, [[0, 0, 130], [0.22, 0, 0, "corner"], [0.32, 0, 14], [0.42, 0, 0]]),
                "scale": _later(start, [[0, 0.9, 1.1], [0.2, 0.95, 1.08], [0.27, 1.12, 0.86], [0.45, 1, 1]])}
    if part.come.startswith("slide"):
        x, y = (float(word) * PIXELS for word in part.come.split()[1:])
        hops = [[0.1 * i, x * (1 - i / 10), y * (1 - i / 10) + (12 if i % 2 else 0)] for i in range(11)]
        return {"move": _later(start, hops)}
    return {"scale": _later(start, [[0, 0.05, 0.05], [0.16, 1.1, 1.28], [0.27, 0.95, 0.9], [0.37, 1.03, 1.04], [ARRIVAL, 1, 1]])}


def arrival_end(part):
    return part.after + (1.0 if part.come.startswith("slide") else ARRIVAL)


def hidden(parts):
    return {part.slot: {"picture": [[0, None]]} for part in parts}


def coming(parts):
    length = max(map(arrival_end, parts))
    return {"length": round(length, 2), "bones": {part.slot: tracks for part in parts if (tracks := arrival(part))},
            "slots": {part.slot: {"picture": [[0, None], [part.after, part.picture]] if part.after else [[0, part.picture]], **first_colour(part)} for part in parts}}


def first_colour(part):
    return {"colour": [[0, *part.colour[0][1:]]]} if part.colour else {}


def shown(parts):
    return {part.slot: {"picture": [[0, part.picture]], **first_colour(part)} for part in parts}


def resting(parts):
    return {"length": REST, "loop": True, "bones": {part.slot: part.rest for part in parts if part.rest},
            "slots": {part.slot: {"picture": [[0, part.picture]], **({"colour": part.colour} if part.colour else {})} for part in parts}}


def tapped(parts, size=0.07):
    """Returns the animation for a tap: the parts wobble one after the other."""
    bones = {part.slot: {"scale": _later(0.04 * i, swing(JOLT - 0.2, (1, 1), (1 + size, 1 - size), (1 - size, 1 + size), (1 + size / 2, 1 - size / 2)))} for i,
             part in enumerate(parts[:5])}
    return {"length": JOLT, "bones": bones, "slots": shown(parts)}


def skeleton(parts, animations, more=()):
    """Returns a skeleton. `more`: pictures that only some animations show."""
    bones = [{"name": "root"}, *({"name": part.slot, "parent": "root", "at": part.place, **({"turn": part.turned} if part.turned else {}),
                                  **({"scale": [part.scale, part.scale]} if part.scale != 1 else {})} for part in parts)]
    return {"bones": bones, "slots": [{"name": part.slot, "bone": part.slot} for part in parts], "pictures": sorted({part.picture for part in parts} | set(more)),
            "animations": animations}


def built(parts):
    """Returns the skeleton of something that is built: hidden, appearing, standing there, and wobbling after a tap."""
    return skeleton(parts, {"idle1": {"length": 1, "slots": hidden(parts)}, "idle1_2": coming(parts), "idle2": resting(parts), "hit": tapped(parts)})
