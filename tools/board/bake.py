"""bake.py FOLDER: makes the templates of the board that come in several variants, and their pool set "Pool/Board"."""
import pathlib
import sys

from board.kit import *
from board.motions import SKELETONS
from pictures.targets import TARGETS

# Templates that are only used for their sprite: for a target's icon, and for a generator's box.
PICTURES = {
    **{f"Target{kind}": f"Pieces:{sprite}" for kind, sprite in TARGETS.items()},
    "PuzzleNodeSpice_g": "Board:Spice", "PuzzleNodeItemLine_g": "Board:RocketHorizontal", "PuzzleNodeItemArea3_g": "Board:Bomb",
    "PuzzleNodeItemAll_g": "Board:Rainbow", "PuzzleNodeItemCross_g": "Board:Plane",
    "PuzzleNodeItemFoodBag1_g": "Board:Bag1", "PuzzleNodeItemFoodBag2_g": "Board:Bag2",
}

# key: name, value: (number of objects to create at once, template)
POOLED = {
    **{f"PuzzleNodeNormal{colour}": (28, piece(colour)) for colour in COLOURS},
    "PuzzleNodeSpice": (3, piece("Spice", "GamePuzzleNodeSpice")),
    "PuzzlePanBlock": (0, view("GamePuzzlePanBlock",
                               {"Edge": "#view/Tile", "spliceList": tile_sprites("Floor"), "highlightTemplate": "Puzzle/CellHighlight"},
                               {"name": "Tile", "rect": CORNER, "Image": image()})),
    "Grass": (0, tile("GameStateGrass", tile_sprites("Grass"))),
    "JellyPan": (0, tile("GamePuzzleJellyPan", tile_sprites("JellyPan", shades=False))),
    "PowerMaskPan": (0, tile("GamePuzzleNoMaskPan", tile_sprites("Power", shades=False, atlas="Frames"))),
    "PuzzleHighLightPan": (0, tile("GamePuzzleNoMaskPan", tile_sprites("Lesson", shades=False, atlas="Frames"))),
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
READY = {**{f"PuzzleNodeNormal{colour}": 40 for colour in COLOURS}, "Grass": 100}

bake(pathlib.Path(sys.argv[1]) / "Resources", "Board", PICTURES, SKELETONS, POOLED, READY)
