"""bake.py FOLDER: the persons' templates, their agents, and the named points of the house."""
import json
import math
import pathlib
import sys

from baking import write
from house import layout

OUT = pathlib.Path(sys.argv[1]) / "Resources"
BIRD = -1372625422
FORESHORTENED = 0.445  # what is left of a figure's step up the screen
START_SPOTS = "centre", "left", "right"
SHAPES = {"Person": (2.3, 1.0), "PersonPet": (1.1, 0.95), "PersonBird": (2.3, 0.45)}  # height, and size of the shadow
AIR_CELL, AIR_MARGIN = 0.5, 2  # the air has no details, and loses a cell or two at its edges
BUBBLE_LIFT = 1  # a bubble stands that much above the talk point
GLOW = [255, 226, 170, 150]  # by night, so that he who speaks has a face


def write_json(path, value):
    write(OUT / path, json.dumps(value))


def straight(*points):
    slopes = [0, *[round((y1 - y0) / (x1 - x0), 5) for (x0, y0), (x1, y1) in zip(points, points[1:])], 0]
    return {"keys": [[x, round(y, 4), slopes[at], slopes[at + 1]] for at, (x, y) in enumerate(points)]}


def share_at(degrees):
    """Of the speed across the screen, so that the speed on the ground is the same in every direction."""
    return 1 / math.hypot(math.cos(math.radians(degrees)), math.sin(math.radians(degrees)) / FORESHORTENED)


def glow(height, shadow):
    """Comes and goes with the shadow that carries it."""
    return {"name": "Glow", "layer": "RegionNight", "position": [0, height * 0.6 / shadow, 0], "scale": [height * 1.2 / shadow, height * 1.3 / shadow, 1],
            "SpriteDrawing": {"sprite": "Pictures/Weather:LampLight", "colour": [each / 255 for each in GLOW]}}


def person(name, height, shadow):
    return {"id": "person", "name": name, "BoxCollider": {"size": [1.4, height], "offset": [0, height / 2]},
            "Tessel.Construct.Person": {
                "TransShadow": "#shadow", "SpriteShadow": "#shadow", "TransTalkPoint": "#talk", "SoundSourceGo": "#person",
                "RotationDampCurve": straight((0, 1), (540, 0.7)),
                "AngleSpeedCurve": straight(*[(degrees, share_at(degrees)) for degrees in range(0, 181, 10)]),
                # What is slower only on the screen keeps the full pace.
                "SpeedAnimCurve": straight((0, 0), (FORESHORTENED, 1), (1, 1), (3, 3))},
            "children": [{"id": "shadow", "name": "Shadow", "scale": [shadow, shadow, 1],
                          "SpriteDrawing": {"sprite": "Pictures/Construct/Shadow", "sortingOrder": layout.ORDERS["back"] - 1},
                          "children": [glow(height, shadow)] if name == "Person" else []},
                         {"id": "talk", "name": "TalkPoint", "position": [0, height + 0.45 - BUBBLE_LIFT, 0]}]}


def bake_agents():
    write_json("Prefabs/NavMeshAgent.prefab", {"name": "NavMeshAgent", "NavAgent": {"avoidsOthers": True}})
    write_json("Prefabs/NavMeshAgentBird.prefab", {"name": "NavMeshAgentBird", "NavAgent": {"agentType": BIRD}})
    # The regions bring the ground; this is the air over all of them, without furniture and doors.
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
