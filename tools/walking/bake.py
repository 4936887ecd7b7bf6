"""bake.py FOLDER: makes the characters' templates, their navigation agents, and the named points of the home."""
import json
import math
import pathlib
import sys

from baking import write
from house import layout

OUT = pathlib.Path(sys.argv[1]) / "Resources"
BIRD = -1372625422
FORESHORTENED = 0.445  # length on the screen of one unit that a character walks to the back
START_SPOTS = "centre", "left", "right"
SHAPES = {"Person": (2.3, 1.0), "PersonPet": (1.1, 0.95), "PersonBird": (2.3, 0.45)}  # height, and size of the shadow
AIR_CELL, AIR_MARGIN = 0.5, 2  # the air needs no details, but loses up to two cells at its edges
BUBBLE_LIFT = 1  # speech bubbles are shown this far above the talk point
GLOW = [255, 226, 170, 150]  # light around characters at night, so that their faces are visible


def write_json(path, value):
    write(OUT / path, json.dumps(value))


def straight(*points):
    slopes = [0, *[round((y1 - y0) / (x1 - x0), 5) for (x0, y0), (x1, y1) in zip(points, points[1:])], 0]
    return {"keys": [[x, round(y, 4), slopes[at], slopes[at + 1]] for at, (x, y) in enumerate(points)]}


def share_at(degrees):
    """Returns the speed on the screen in this direction, relative to horizontal movement. So the speed on the ground is the
    same in all directions."""
    return 1 / math.hypot(math.cos(math.radians(degrees)), math.sin(math.radians(degrees)) / FORESHORTENED)


def glow(height, shadow):
    """Returns the light around a character at night. It is a child of the shadow, so both appear and disappear together."""
    return {"name": "Glow", "layer": "RegionNight", "position": [0, height * 0.6 / shadow, 0], "scale": [height * 1.2 / shadow, height * 1.3 / shadow, 1],
            "SpriteDrawing": {"sprite": "Pictures/Weather:LampLight", "colour": [each / 255 for each in GLOW]}}


def person(name, height, shadow):
    return {"id": "person", "name": name, "BoxCollider": {"size": [1.4, height], "offset": [0, height / 2]},
            "Tessel.Construct.Person": {
                "TransShadow": "#shadow", "SpriteShadow": "#shadow", "TransTalkPoint": "#talk", "SoundSourceGo": "#person",
                "RotationDampCurve": straight((0, 1), (540, 0.7)),
                "AngleSpeedCurve": straight(*[(degrees, share_at(degrees)) for degrees in range(0, 181, 10)]),
                # The walking animation keeps its full speed if a character only seems slower because of the perspective.
                "SpeedAnimCurve": straight((0, 0), (FORESHORTENED, 1), (1, 1), (3, 3))},
            "children": [{"id": "shadow", "name": "Shadow", "scale": [shadow, shadow, 1],
                          "SpriteDrawing": {"sprite": "Pictures/Construct/Shadow", "sortingOrder": layout.ORDERS["back"] - 1},
                          "children": [glow(height, shadow)] if name == "Person" else []},
                         {"id": "talk", "name": "TalkPoint", "position": [0, height + 0.45 - BUBBLE_LIFT, 0]}]}


def bake_agents():
    write_json("Prefabs/NavMeshAgent.prefab", {"name": "NavMeshAgent", "NavAgent": {"avoidsOthers": True}})
    write_json("Prefabs/NavMeshAgentBird.prefab", {"name": "NavMeshAgentBird", "NavAgent": {"agentType": BIRD}})
    # The regions have their own ground. This is the air above all of them, for birds, without furniture and doors.
    xs, ys = zip(*[corner for room in layout.rooms() for floor in room.floors for corner in floor])
    left, right, bottom, top = min(xs) - AIR_MARGIN, max(xs) + AIR_MARGIN, min(ys) - AIR_MARGIN, max(ys) + AIR_MARGIN
    air = [[left, bottom], [right, bottom], [right, top], [left, top]]
    write_json("Prefabs/NavMesh.prefab", {"name": "NavMesh", "NavSurface": {"agentTypes": [BIRD], "cellSize": AIR_CELL}, "NavFloor": {"outline": air}})


def bake_points():
    points = [f"point {room.id}:{name} {' '.join(map(str, spot.position))}" for room in layout.rooms() for name, spot in room.spots.items()]
    write(OUT / "ConfigX/UserPathData.bytes", "\n".join(["graph", *points, ""]))
    starts = [{"RegionGUID": room.id, "StartPointList": [f"{room.id}:{name}" for name in START_SPOTS if name in room.spots]} for room in layout.rooms()]
    write_json("Configure/path_gameplay.asset", {"type": "GamePathData", "fields": {"RegionStartPointList": starts}})


for template, shape in SHAPES.items():
    write_json(f"Prefab/{template}.prefab", person(template, *shape))
bake_agents()
bake_points()
