"""The skeletons of simple layers. Idle animations are never restarted, so every other animation ends in the idle pose."""
ATLAS = "Pictures/Board"


def swing(seconds, rest, *peaks):
    """Returns keys that start at the resting value, go through the peaks and return."""
    values = [rest, *peaks, rest]
    return [[round(seconds * i / (len(values) - 1), 3), *(v if isinstance(v, tuple) else (v,))] for i, v in enumerate(values)]


def wobble(seconds, size):
    return {"scale": swing(seconds, (1, 1), *((1 + size * s, 1 - size * s) for s in (1, -0.7, 0.4, -0.2)))}


def shown(**pictures):
    return {slot: {"picture": [[0, picture]]} for slot, picture in pictures.items()}


def skeleton(bones, slots, sprites, animations):
    return {"atlas": ATLAS, "bones": bones, "slots": slots, "pictures": {name: {"sprite": name} for name in sprites},
            "animations": animations}


def chain():
    """Returns the skeleton: one chain, two crossed chains, or two with a padlock, for 1 to 3 hit points."""
    animations = {}
    for life in (1, 2, 3):
        slots = shown(second="Chain" if life > 1 else None, lock="Padlock" if life > 2 else None)
        animations[f"idle{life}"] = {"length": 1, "slots": slots}
        animations[f"click{life}"] = {"length": 0.4, "slots": slots, "bones": {"root": {"turn": swing(0.4, 0, 7, -6, 4, -2)}}}
        animations[f"pop{life}"] = {"length": 0.45, "slots": slots, "bones": {"root": wobble(0.45, 0.14)}}
    bones = [{"name": "root"}, {"name": "first", "parent": "root", "turn": 45}, {"name": "second", "parent": "root", "turn": -45},
             {"name": "lock", "parent": "root", "at": [0, -8]}]
    slots = [{"name": "first", "bone": "first", "picture": "Chain"}, {"name": "second", "bone": "second"}, {"name": "lock", "bone": "lock"}]
    return skeleton(bones, slots, ["Chain", "Padlock"], animations)


def jelly():
    lives = (1, 2, 3, 4)
    animations = {f"{name}{life}": {"length": 0.6, "slots": shown(body=f"Jelly{life}"), "bones": {"root": wobble(0.6, size)}}
                  for life in lives for name, size in (("idle", 0.13), ("pop", 0.05))}
    return skeleton([{"name": "root"}], [{"name": "body", "bone": "root"}], [f"Jelly{life}" for life in lives], animations)


def wall():
    """Returns the skeleton of a horizontal wall. A vertical wall is the same one, rotated."""
    breaking = {"length": 0.22, "bones": {"root": {"scale": [[0, 1, 1], [0.07, 1.05, 1.5], [0.22, 0.7, 0.2]]}},
                "slots": {"Wall": {"colour": [[0.07, 1, 1, 1, 1], [0.22, 1, 1, 1, 0]]}}}
    animations = {"idle1": {"length": 1}, "idle2": {"length": 1}, "bom1": breaking, "bom2": breaking}
    for side, way in (("d", -1), ("u", 1), ("l", 1), ("r", -1)):
        animations[f"change_{side}"] = {"length": 0.3, "bones": {"root": {"move": swing(0.3, (0, 0), (0, 7 * way), (0, -3 * way))}}}
    return skeleton([{"name": "root"}], [{"bone": "root", "picture": "Wall"}], ["Wall"], animations)


def food_bag():
    falling = {"length": 0.4, "bones": {"root": {"move": [[0, 0, 0], [0.1, 0, 6], [0.4, 0, -36]], "scale": [[0, 1, 1], [0.4, 1.3, 0.8]]}},
               "slots": {"body": {"picture": [[0, "Bag1"]], "colour": [[0.1, 1, 1, 1, 1], [0.4, 1, 1, 1, 0]]}}}
    animations = {"idle1": {"length": 1, "slots": shown(body="Bag1")}, "idle2": {"length": 1, "slots": shown(body="Bag2")},
                  "bom1": falling, "bom2": {"length": 0.45, "slots": shown(body="Bag1"), "bones": {"root": wobble(0.45, 0.16)}}}
    return skeleton([{"name": "root"}], [{"name": "body", "bone": "root"}], ["Bag1", "Bag2"], animations)


SKELETONS = {"Chain": chain, "Jelly": jelly, "Wall": wall, "FoodBag": food_bag}
