"""bake.py FOLDER: makes those templates of the board that come in families, and their pool set "Pool/Board"."""
import json
import pathlib
import sys

from baking import write
from board.motions import SKELETONS

CELL = [112, 112]
CORNER = [56, -56, *CELL]  # a tile lies on the lower right corner of its cell
MATERIAL = "Puzzle/Board"
COLOURS = "Red", "Yellow", "Green", "Blue", "Purple", "Cyan"

# Templates that only lend their sprite: to a target's icon, and to a generator's box.
PICTURES = {
    **{f"Target{colour}": f"Pieces:{colour}" for colour in COLOURS},
    "TargetDropCollect": "Pieces:Spice", "TargetItemHV": "Pieces:RocketHorizontal", "TargetItemArea": "Pieces:Bomb",
    "TargetItemAll": "Pieces:Rainbow", "TargetItemCross": "Pieces:Plane", "TargetItemAnyItem": "Pieces:Bomb",
    "TargetClearIce": "Board:IceIcon", "TargetClearGrass": "Board:GrassIcon", "TargetJelly": "Board:JellyIcon",
    "PuzzleNodeSpice_g": "Pieces:Spice", "PuzzleNodeItemLine_g": "Pieces:RocketHorizontal", "PuzzleNodeItemArea3_g": "Pieces:Bomb",
    "PuzzleNodeItemAll_g": "Pieces:Rainbow", "PuzzleNodeItemCross_g": "Pieces:Plane",
    "PuzzleNodeItemFoodBag1_g": "Board:Bag1", "PuzzleNodeItemFoodBag2_g": "Board:Bag2",
}


def image(sprite=None):
    return {"material": MATERIAL, "takesPointer": False, **({"sprite": f"Pictures/{sprite}"} if sprite else {})}


def view(kind, fields, *children):
    return {"id": "view", "layer": "UI", "rect": CELL, kind: {**fields, "UsedMaterials": [MATERIAL]}, "children": list(children)}


def piece(sprite, kind="GamePuzzleNodeNormal"):
    return view(kind, {"presentationObj": "#view/Body", "ImageForAni": "#view/Body/Picture", "ScalingNode": "#view/Body/Picture",
                       "ScalingSize": [0.8, 0.8, 1], "ScalingOffset": [0, 10, 0]},
                {"name": "Body", "rect": CELL, "children": [{"name": "Picture", "rect": CELL, "MorphImage": image(f"Pieces:{sprite}")}]})


def tile_sprites(name, shades=True):
    return [f"Pictures/Board:{name}{index if shades else index & 15}" if index & 15 else None for index in range(32)]


def tile(kind, sprites, rect=CORNER):
    return view(kind, {"image": "#view/Tile", "PanSpriteList": sprites}, {"name": "Tile", "rect": rect, "Image": image()})


def figure(name, skeleton, **place):
    return {"name": name, "rect": CELL, "SkeletonImage": {"data": f"Puzzle/Skeletons/{skeleton}", **image()}, **place}


def names(prefix, lives):
    return [f"{prefix}{life}" for life in range(1, lives + 1)]


# Name: how many are made at once, and the template.
POOLED = {
    **{f"PuzzleNodeNormal{colour}": (28, piece(colour)) for colour in COLOURS},
    "PuzzleNodeSpice": (3, piece("Spice", "GamePuzzleNodeSpice")),
    "PuzzlePanBlock": (0, view("GamePuzzlePanBlock",
                               {"Edge": "#view/Tile", "spliceList": tile_sprites("Floor"), "highlightTemplate": "Puzzle/CellHighlight"},
                               {"name": "Tile", "rect": CORNER, "Image": image()})),
    "Grass": (0, tile("GameStateGrass", tile_sprites("Grass"))),
    "JellyPan": (0, tile("GamePuzzleJellyPan", tile_sprites("JellyPan", shades=False))),
    "IcePan": (0, tile("GamePuzzleIcePan", ["Pictures/Board:IceJoint0", "Pictures/Board:IceJoint1"], [56, -56, 32, 32])),
    "Ice": (0, view("GameStateIce", {"image": "#view/Pane", "ShowImage": names("Pictures/Board:Ice", 3)},
                    {"name": "Pane", "rect": CELL, "Image": image()})),
    "Jelly": (0, view("GameStateJelly", {"SkeletonAni": "#view/Jelly", "IdleAniName": names("idle", 4), "PopAniName": names("pop", 4),
                                         "IdleAniNameForCherry": names("idle", 4), "PopAniNameForCherry": names("pop", 4)},
                      figure("Jelly", "Jelly"))),
    "Chain": (0, view("GameStateChain", {"skeletonAni": "#view/Chain", "idleAniName": names("idle", 3),
                                         "clickAniName": names("click", 3), "popAniName": names("pop", 3)}, figure("Chain", "Chain"))),
    "Brick": (0, view("GameStateBrick", {"ShowImages": ["#view/Lower", "#view/Left"]},
                      figure("Lower", "Wall", rect=[0, -56, *CELL]), figure("Left", "Wall", rect=[-56, 0, *CELL], angles=[0, 0, 90]))),
    "FoodBag": (0, view("GameStateFoodBag", {"Anim": "#view/Bag", "PopSounds": ["FoodBagPop1", "FoodBagPop2"]}, figure("Bag", "FoodBag"))),
}
MOST = 600  # of a kind that come back to the pool: more than any level shows


def main(resources):
    def save(path, content):
        write(resources / path, json.dumps(content))

    for name, sprite in PICTURES.items():
        save(f"Puzzle/{name}.prefab", {"name": name, "layer": "UI", "rect": CELL, "Image": {"sprite": f"Pictures/{sprite}"}})
    for name, make in SKELETONS.items():
        save(f"Puzzle/Skeletons/{name}.skeleton", make())
    for name, (_, template) in POOLED.items():
        save(f"Puzzle/{name}.prefab", {"name": name, **template})
    items = [{"prefabTransform": f"Puzzle/{name}", "instancesToPreload": count, "itemHardLimit": MOST, "allowInstantiateMore": True}
             for name, (count, _) in POOLED.items()]
    save("Pool/Board.prefab", {"name": "Board", "PoolBossEx": {"tag": "Board", "poolItems": items}})


main(pathlib.Path(sys.argv[1]) / "Resources")
