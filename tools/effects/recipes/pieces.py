"""The special pieces, their combinations, and the flying plane."""
from effects.kit import *

ROCKET, BOMB, BALL, PLANE = ("Pictures/Board:" + name for name in ("RocketVertical", "Bomb", "Rainbow", "Plane"))
NOSE = 45  # degrees; direction in which the plane's picture points


def square(name, *parts, **members):
    return group(name, *parts, rect=[CELL, CELL], **members)


def piece(name, view, fields, *parts, ready=1, **members):
    """Creates a special piece. Code moves "Presentation" and scales "Wrapped"; the piece's own clips animate "Idle"."""
    effect("PuzzleNodeItem" + name, square("Presentation", square("Wrapped", square("Idle", *parts, **members), id="wrapped"), id="presentation"),
           rect=[CELL, CELL], ready=ready, **{view: {"_presentationObj": "#presentation", "ScalingNode": "#wrapped",
                                                    "UsedMaterials": [ON_BOARD], **fields}})


def stirring(name, tracks):
    FILES[f"Puzzle/Effects/Clips/{name}.controller"] = {"states": [{"name": "idle", "clip": clip(name + "Idle", tracks, loop=True)}]}
    return {"Animator": {"controller": "Puzzle/Effects/Clips/" + name}}


def skeleton(name, animations):
    """Creates a skeleton with one picture on one bone. Returns a function that creates an object with it."""
    path = "Puzzle/Effects/Skeletons/" + name
    FILES[path + ".skeleton"] = {"atlas": "Pictures/Board", "bones": [{"name": "body"}], "pictures": {"body": {"sprite": name}},
                                 "slots": [{"bone": "body", "picture": "body"}], "animations": animations}
    return lambda ident, **members: square("Skeleton", id=ident, SkeletonImage={"data": path, "material": ON_BOARD, "takesPointer": False}, **members)


def motion(length, loop=False, colour=None, **tracks):
    return {"length": length, "loop": loop, "bones": {"body": tracks}, **({"slots": {"body": {"colour": colour}}} if colour else {})}


def shiver(length, angle, beats):
    return [[0, 0], *([length * at / beats, angle * (-1) ** at] for at in range(1, beats)), [length, 0]]


HOT = [1, 0.62, 0.5, 1]
bomb = skeleton("Bomb", {
    "animation": motion(0.5, turn=shiver(0.4, 9, 7), scale=[[0, 1, 1], [0.07, 1.1, 0.88], [0.3, 1.45, 1.45], [0.5, 1, 1]],
                        colour=[[0, 1, 1, 1, 1], [0.3, *HOT], [0.5, 1, 1, 1, 1]]),
    "merged": motion(0.8, turn=shiver(0.8, 8, 14), colour=[[0, 1, 1, 1, 1], [0.8, *HOT]],
                     scale=[[0, 1.1, 1.1], [0.2, 2, 1.9], [0.32, 1.7, 1.75], [0.52, 2.5, 2.4], [0.62, 2.2, 2.25], [0.8, 3.2, 3.2]])})
glider = skeleton("Plane", {
    "yubei": motion(0.3, move=[[0, 0, 0], [0.2, -16, -16], [0.3, 0, 0, "corner"]], turn=shiver(0.3, 7, 5),
                    scale=[[0, 1, 1], [0.12, 1.25, 1.25], [0.3, 1, 1]]),
    "fei": motion(0.3, loop=True, turn=[[0, -5], [0.15, 5], [0.3, -5]])})


def plane(ident, **members):
    return square("Plane", figure("Picture", PLANE, id=ident + "Picture"), glider(ident + "Skeleton"), id=ident,
                  GamePlane={"_planeImage": f"#{ident}Picture", "SkeletonAni": f"#{ident}Skeleton"}, **members)


# The flying plane: its picture points up and contains the skeleton.
effect("Plane", figure("Picture", PLANE, id="picture", children=[glider("skeleton", turn=90 - NOSE)]), rect=[CELL, CELL],
       GamePlane={"_planeImage": "#picture", "SkeletonAni": "#skeleton"}, ready=22)

piece("Line1", "GamePuzzleNodeItemLine1", {"H": "#across", "V": "#upright", "_CanvasGroup": "#idle"},
      figure("H", "Pictures/Board:RocketHorizontal", id="across"), figure("V", ROCKET, id="upright"), id="idle", CanvasGroup={}, ready=32,
      **stirring("Rocket", {"H:position": [[0, -0.02, 0], [0.7, 0.03, 0], [1.4, -0.02, 0]],
                            "V:position": [[0, 0, -0.02], [0.7, 0, 0.03], [1.4, 0, -0.02]]}))
piece("Area3", "GamePuzzleNodeItemArea", {"IsSpineNode": True, "ImageForAni": "#picture", "SpineAniObj": "#boom", "_spineAni": "#boom"},
      figure("Picture", BOMB, id="picture"), bomb("boom"), ready=22, **stirring("Bomb", {"scale": [[0, 1], [0.6, 1.06], [1.2, 1]]}))
piece("Cross", "GamePuzzleNodeItemCross", {"ImageForAni": "#planePicture", "items": ["#plane"]}, plane("plane"), ready=22,
      **stirring("Plane", {"rotation.z": [[0, 0], [0.5, 5], [1.5, -5], [2, 0]]}))

FILES["Puzzle/Effects/BoardLight.material"] = {"shader": "Particles/Light"}  # shines in proportion to the board's alpha


def sparkling(ident, picture, rate, size, colours):
    """Creates a normal particle system. A compact one can't be used, because the piece's view refers to it before it is
    built."""
    return group(ident, id=ident, ParticleSystem={
        "main": {"lifetime": number((0.5, 0.8)), "speed": number(0.25, CELL), "size": number(size, CELL), "scaling": "Tree",
                 "colour": ["TwoColours", *map(rgba, colours)], "playsByItself": False},
        "emission": {"rateOverTime": number(rate)}, "shape": {"kind": "Circle", "radius": 0.38 * CELL, "radiusThickness": 0.5},
        "size": {"on": True, "x": {"mode": "Curve", "lowCurve": SWELL}}},
        ParticleDrawing={"materials": ["Puzzle/Effects/BoardLight"], "sortingOrder": 2, "look": {"picture": sprite(picture)}})


piece("All", "GamePuzzleNodeItemAll", {"ImageForAni": "#picture", "EffectNormal": "#plain", "EffectComplex": "#rich", "Probability": 35},
      figure("Picture", BALL, id="picture"), sparkling("plain", "Sparkle", 3, (0.25, 0.4), ("white", "cream")),
      sparkling("rich", "Sparkle", 14, (0.3, 0.55), ("yellow light", "pink light")), ready=4,
      **stirring("Rainbow", {"rotation.z": [[0, 0], [1, 14], [3, -14], [4, 0]]}))

# Combined pieces explode at once. Each picture disappears before its explosion begins.
piece("HV", "GamePuzzleNodeItemMergeHV", {}, [figure(name, ROCKET, turn=turn - 90, at=at) for name, turn, at in
                                              (("Right", 0, (0.3, 0)), ("Up", 90, (0, 0.3)), ("Left", 180, (-0.3, 0)), ("Down", 270, (0, -0.3)))],
      **playing("CrossedRockets", {"rotation.z": [[0, 180, "corner"], [0.3, 0]], "scale": [[0, 0.7], [0.22, 1.35], [0.34, 1.1], [0.36, 0]]}))
piece("LineArea", "GamePuzzleNodeItemMergeLineArea", {}, figure("Bomb", BOMB, 1.2), figure("Rocket", ROCKET, 1.1),
      **playing("LoadedRocket", {"Rocket:rotation.z": [[0, -90], [0.2, -90], [0.45, 0]],
                                 "scale": [[0, 1], [0.1, 1.7], [0.25, 1.3], [0.42, 1.9], [0.47, 0]]}))
piece("AA", "GamePuzzleNodeItemMergeAA", {"SkeletonAni": "#boom", "hideDelay": 0.8}, bomb("boom"))
# Two rainbow balls: the balls are gone after the explosion, but their cell stays occupied. A whirl of light fills it until the
# pieces above fall.
BURNS = 1.15
piece("AllAll", "GamePuzzleNodeItemMergeAll", {},
      rays("yellow light", 4.5, life=BURNS, spin=260, grow=[(0, 1), (0.9, 0.4), (1, 0)], fade=None),
      flash("cream", 2.4, life=BURNS, grow=SHRINK, fade=None),
      twinkles(("yellow light", "pink light"), rate=10, lasts=BURNS - 0.4))
for name, view, load in ("LineCross", "MergedLineCross", ROCKET), ("AreaCross", "MergedAreaCross", BOMB):
    piece(name, "GamePuzzleNodeItem" + view, {"items": ["#plane"]}, figure("Load", load, 0.8, at=(0.15, -0.2), turn=NOSE - 90), plane("plane"))
piece("CrossCross", "GamePuzzleNodeItemMergedCrossCross", {"items": [f"#plane{at}" for at in range(3)]},
      [plane(f"plane{at}", turn=at * 90) for at in range(3)])
