"""The letters of drawn levels. assets/Sources/levels/README.md explains them to people who draw levels. They are written as
keyword arguments, because Python rejects a duplicate argument, but silently accepts a duplicate key."""

COLOURS = dict(b="Blue", c="Cyan", g="Green", p="Purple", r="Red", y="Yellow")

HOLE, GENERATOR = "#", "="

PIECES = {".": "Normal", "*": "Preset", "-": "H1", "|": "V1", "@": "Area3", "%": "All", "+": "Cross"} | dict(
    _="None", B="PropBlocker", C="Cherry", D="DropCollect", E="EmptyCherry", F="Foam", G="Gift",
    H="HardFoam", J="JigsawPiece", K="LockedNone", L="Launcher", M="MusicBox", m="MusicBoxEmpty",
    N="Nut", O="DiscolorBall", P="Paint", Q="SubBoulder", R="DogRock", S="SurpriseBox",
    T="ColorRocket", U="Jupiter", W="Launcher2", X="Cracker", Y="SubPCornBox", Z="SubSnowMan")
USUAL_HIT_POINTS = {"Launcher": 3}  # for letters without a number; all other pieces have one hit point
GROUPED_BY_TOUCH = {"Preset", "Cracker", "SubBoulder", "SubPCornBox", "SubSnowMan"}
NEED_A_SET = {"ColorRocket", "SurpriseBox", "Jupiter"}

LAYERS = dict(
    c="Chain", d="WaterDrop", D="WaterDrop2", f="FoodBag", g="Grass", h="Hidden", i="Ice",
    j="Jelly", n="NoHidden", s="SpreadingIce", w="WallPaper", z="JigsawBoard")
WALLS = {"_": 1, "[": 2}  # bits of the layer "Brick"

ARROWS = {"v": (0, -1), "^": (0, 1), "<": (-1, 0), ">": (1, 0)}
DIRECTIONS = {
    (0, -1): "Down", (-1, 0): "Left", (0, 1): "Up", (1, 0): "Right",
    (-1, -1): "DownLeft", (1, -1): "DownRight", (-1, 1): "UpLeft", (1, 1): "UpRight",
}
FLAGS = {"x": ("CanDropCollect", True), "k": ("CanShuffle", False), "b": ("IsBoosterSkip", True),
         "p": ("CanBecomePCorn", False)}
WIND = {"w": 0, "g": 1, "e": 2}

# key: kind of a piece or layer, value: its letter in level files
LETTERS = {kind: letter for letter, kind in [*PIECES.items(), *LAYERS.items()]}

# Fails if a letter has two meanings in the same grid.
dict(**COLOURS, **PIECES), dict(**LAYERS, **WALLS), dict(**ARROWS, **FLAGS, **WIND)
