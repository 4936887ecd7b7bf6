"""Functions for writing recipes. Lengths are in cells, times in seconds. Angles are in degrees: 0 points right, 90 up. A pair
in place of a number is a range from which each particle gets its own value; a pair of colours is a range too."""
from pictures.studio import PALETTE

CELL = 112
ON_BOARD = "Puzzle/Board"  # material of the board's own pictures
BELOW_PIECES, BELOW_FIGURES, ON_TOP = 1, 165, 180  # sorting orders; figures are drawn on the effect's canvas, which has 170
ABOVE_ALL = {"Canvas": {"ownSorting": True, "sortingOrder": ON_TOP + 5}}  # for a figure in front of all particles
PIECES = {"Cyan": "teal", "Yellow": "yellow", "Green": "green", "Blue": "blue", "Red": "red", "Purple": "purple"}
DIRECTIONS = {"Right": 0, "Up": 90, "Left": 180, "Down": 270}

# Curves over a particle's life, as pairs (share of its life, value).
BURST = [(0, 0.2), (0.25, 0.8), (1, 1)]
SHRINK = [(0, 1), (0.5, 0.85), (1, 0)]
SWELL = [(0, 0), (0.3, 1), (1, 0)]
CLOSE_IN = [(0, 1), (1, 0.1)]
PULSE = [(0, 0.85), (0.5, 1), (1, 0.85)]
FADE = [(0, 1), (0.4, 1), (1, 0)]
COME_AND_GO = [(0, 0), (0.2, 1), (0.75, 1), (1, 0)]

TEMPLATES = {}  # key: name, value: (object, number of objects to create at once)
FILES = {}  # key: path below Resources, value: JSON


def effect(name, *parts, ready=0, **members):
    """Creates a pooled template "Puzzle/Effects/NAME". `parts` are child objects, or lists of them. `members` are added to the
    root, for example components. `ready` objects are created at once, others when they are first needed."""
    if name in TEMPLATES:
        raise ValueError(f"there are two recipes for {name}")
    TEMPLATES[name] = group(name, *parts, **members), ready


def group(name, *parts, at=None, turn=0, **members):
    children = [child for part in parts for child in (part if isinstance(part, list) else [part])]
    return {"name": name, **({"position": [at[0] * CELL, at[1] * CELL]} if at else {}), **({"angles": [0, 0, turn]} if turn else {}),
            **members, **({"children": children} if children else {})}


def rgba(colour, alpha=1):
    """Converts a colour: "#rrggbb", or a name in the palette, optionally with a shade ("red light", "red deep")."""
    name, _, shade = colour.partition(" ")
    text = name if name.startswith("#") else PALETTE[name][("light", "", "deep", "line").index(shade)]
    return [round(int(text[at:at + 2], 16) / 255, 3) for at in (1, 3, 5)] + [alpha]


def lighter(colour):
    return colour + " light" if colour in PALETTE else colour


def sprite(picture):
    return picture if "/" in picture else "Pictures/Effects:" + picture


def number(value, unit=1):
    return ["TwoConstants", value[0] * unit, value[1] * unit] if isinstance(value, tuple) else ["Constant", value * unit]


def curve(keys):
    """Returns a curve with straight lines between the keys."""
    slopes = [0] + [round((b[1] - a[1]) / (b[0] - a[0]), 3) for a, b in zip(keys, keys[1:])] + [0]
    return {"mode": "Curve", "curve": [[time, value, slopes[at], slopes[at + 1]] for at, (time, value) in enumerate(keys)]}


def particles(picture, colour="white", count=1, size=1, life=0.4, *, alpha=1, light=False, delay=0, at=None, order=ON_TOP,
              height=None, turn=0, spin=0, grow=None, fade=FADE,
              speed=0, radius=0, arc=360, aim=90, slows=False, gravity=0, pointed=False,
              rate=0, lasts=None, loop=False, trail=0, left=False, important=True):
    """Creates one particle system, in one of three modes: `count` particles at once, repeated if `loop` is true; `rate`
    particles per second for `lasts` seconds, or without end; or a `trail` of so many particles for each cell that the object
    moves. Particles of a trail, and all if `left` is true, stay where they were created. They start at distance `radius`,
    within `arc` degrees around the direction `aim`. If `pointed` is true, their pictures point in the direction of flight. If
    `light` is true, they brighten what is below. If `important` is false, slow devices leave them out."""
    steady = bool(rate or trail)
    tint = ["TwoColours", *(rgba(one, alpha) for one in colour)] if isinstance(colour, tuple) else ["Colour", rgba(colour, alpha)]
    main = {"duration": lasts or (life if loop else 1 if steady else 0.05), "loop": loop or (steady and not lasts),
            "startDelay": number(delay), "startLifetime": number(life), "startSpeed": number(speed, CELL),
            "startSize": number(size, CELL), "startRotation": number(turn), "startColor": tint,
            "gravityModifier": number(gravity, CELL / 9.81), "scalingMode": "Tree", "simulationSpace": "World" if trail or left else "Local"}
    if height:
        main |= {"startSize3D": True, "startSizeX": number(size, CELL), "startSizeY": number(height, CELL)}
    records = {
        "MainConfig": main,
        "Emssion": {"rateOverTime": number(rate), "rateOverDistance": number(trail), "bursts": [] if steady else [[0, count, 1, 0]]},
        "Shape": (speed or radius or at) and {"radius": radius * CELL, "radiusThickness": 0, "arc": arc, "arcMode": "Spread",
                                        "rotation": [0, 0, aim - arc / 2], "position": [one * CELL for one in at or (0, 0)]},
        "VelocityOverLifeTime": slows and {"speedModifier": curve([(0, 1), (0.4, 0.3), (1, 0)])},
        "colorOverLifetime": fade and {"color": {"mode": "Gradient", "gradiant": {"alphas": fade}}},
        "sizeOverLifetime": grow and {"x": curve(grow)},
        "rotationOverLifetime": spin and {"z": number(spin)},
        "renderer": {"picture": sprite(picture), "sortingOrder": order, "alignment": "Local",
                     "renderMode": "Stretched" if pointed else "Facing", **({"material": "Effects/Glow"} if light else {})}}
    return group(picture.split(":")[-1], CompactParticleSystem={"IsImportant": important},
                 **{"CompactParticleSystem_" + kind: fields for kind, fields in records.items() if fields})


def preset(picture, **usual):
    """Returns a function that creates particles with these defaults. Its arguments are colour, then count or size, then any
    keyword of particles()."""
    first = "count" if "count" in usual else "size"
    def make(colour="white", amount=usual[first], **words):
        return particles(**{"picture": picture, "colour": colour, **usual, first: amount, **words})
    return make


ANY_WAY = (0, 360)
flash = preset("Glow", size=1.8, life=0.3, light=True, grow=BURST)
shockwave = preset("Ring", size=1.8, life=0.35, grow=BURST, fade=[(0, 1), (0.25, 0.9), (1, 0)])
rays = preset("Rays", size=2.2, life=0.4, light=True, grow=BURST, turn=ANY_WAY, spin=60)
halo = preset("Glow", size=1.7, life=0.6, light=True, loop=True, grow=PULSE, fade=None)
sparks = preset("Streak", count=8, size=0.16, height=(0.35, 0.6), life=(0.25, 0.4), speed=(5, 8), radius=0.2, slows=True,
                pointed=True, grow=SHRINK)
twinkles = preset("Sparkle", count=5, size=(0.25, 0.5), life=(0.35, 0.6), speed=(1.5, 4), radius=0.2, slows=True, grow=SWELL,
                  fade=None, important=False)
shards = preset("Shard", count=7, size=(0.22, 0.42), life=(0.45, 0.7), speed=(2.5, 5), radius=0.2, arc=220, gravity=17,
                turn=ANY_WAY, spin=(-500, 500), grow=SHRINK, fade=None)
drops = preset("Drop", count=8, size=(0.2, 0.36), life=(0.4, 0.6), speed=(2.5, 5), radius=0.25, arc=240, gravity=16, pointed=True,
               grow=SHRINK, fade=None)
smoke = preset("Puff", count=6, size=(0.4, 0.7), life=(0.35, 0.55), speed=(1.5, 3), radius=0.2, slows=True, turn=ANY_WAY,
               spin=(-90, 90), grow=[(0, 0.5), (0.3, 1), (1, 0.3)], order=ON_TOP - 1)


def clip(name, tracks, loop=False):
    """Creates a clip and returns its path. `tracks` is {"value" or "path:value": keys}; keys of a scale have one number for
    both axes."""
    def track(target, keys):
        path, _, value = target.rpartition(":")
        if value == "scale":
            keys = [[key[0], key[1], key[1], 1] for key in keys]
        if value == "position":
            keys = [[time, x * CELL, y * CELL, 0] for time, x, y in keys]
        return {"path": path, "value": value, "keys": keys}
    FILES[f"Puzzle/Effects/Clips/{name}.clip"] = {"loop": loop, "tracks": [track(*one) for one in tracks.items()]}
    return "Puzzle/Effects/Clips/" + name


def playing(name, tracks, loop=False):
    """Returns a component that plays this clip whenever the object is enabled."""
    return {"ClipPlayer": {"clips": [clip(name, tracks, loop)]}}


def figure(name, picture, size=1, at=(0, 0), colour="white", alpha=1, **members):
    """Creates a single picture on the canvas, which a clip or code can move."""
    width, height = size if isinstance(size, tuple) else (size, size)
    return group(name, rect=[at[0] * CELL, at[1] * CELL, width * CELL, height * CELL],
                 Image={"sprite": sprite(picture), "colour": rgba(colour, alpha), "takesPointer": False,
                        **({"material": ON_BOARD} if picture.startswith("Pictures/Board:") else {})}, **members)
