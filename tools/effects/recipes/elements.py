"""Effects of blockers, covers and what they throw."""
from functools import partial

from effects.kit import *

effect = partial(effect, ready=4)  # one blast rarely hits more than 4 pieces of the same kind

WOOD, STONE, CORN, WATER = ("wood", "wood light"), ("steel deep", "steel light"), ("cream light", "yellow light"), ("blue", "blue light")


def bubbles(count, **words):
    return particles("Pictures/Board:Bubble2", count=count, size=(0.2, 0.45), life=(0.4, 0.7), speed=(1.5, 3.5), radius=0.3, slows=True,
                     gravity=-2, **words)


def popcorn(count, **words):
    return shards(amount=count, picture="Pictures/Board:Popcorn", size=(0.25, 0.45), **words)


def confetti(count):
    return [shards((colour, lighter(colour)), count, picture="Star", speed=(3, 6.5), gravity=12) for colour in ("pink", "yellow", "turquoise")]


effect("FX_Plank", shards(WOOD, 8, height=(0.1, 0.18), size=(0.35, 0.7)), smoke("cream", 3))
effect("FX_Cake", shards(WOOD, 10, height=(0.12, 0.22), size=(0.4, 0.8)), smoke("cream"), twinkles("pink light"), ready=8)
effect("FX_Ribbon", shards(("yellow", "yellow light"), 6, picture="Leaf"), twinkles(amount=3))
effect("FX_Gift", flash("teal light"), shards(("teal", "teal light"), 6), confetti(3))
effect("FX_Nut", shards(WOOD, 6), smoke("cream", 2), ready=14)
effect("FX_Rock", shards(STONE, 8), smoke("steel light", 4), ready=6)
effect("FX_Biscuit", shards(("wood light", "yellow light"), 12, size=(0.14, 0.36)), smoke("cream", 3), ready=8)
# The boulder's view is at its lower left cell, so its effects are moved to the middle.
effect("FX_Boulder", group("Middle", shards(STONE, 9, radius=0.6), shards("turquoise", 4), smoke("steel light", 5, radius=0.6), at=(0.5, 0.5)))
effect("FX_BoulderGone", group("Middle", flash("turquoise light", 3.5), shockwave("cream", 3.4), shards(STONE, 18, radius=0.6, size=(0.35, 0.75)),
                               smoke("steel light", 12, radius=0.6, size=(0.7, 1.1)), twinkles("turquoise light", 9), at=(0.5, 0.5)))
effect("FX_MusicBox_breaklock", shards(STONE, 6), sparks("yellow light", 6))
effect("FX_ColorRocket", flash("white", 0.9), sparks("yellow light", 7))
effect("FX_Bulb", flash("yellow light", 1.4), twinkles("yellow light", 4), ready=6)
effect("FX_Flower_04", flash("yellow", 2.4), shockwave("orange light", 2.2), sparks("yellow light", 12), shards(("red", "red light"), 6), twinkles(amount=6), ready=12)
effect("FX_WallPaper", shards(("cream", "pink light"), 9, gravity=9, size=(0.3, 0.55)))

effect("FX_Bubble", smoke("white", 4, arc=70, at=(0, 0.35)), bubbles(3), ready=6)
effect("FX_Bubble01_pp", shockwave("blue light", 1.5), drops(WATER, 6), bubbles(3), ready=8)
effect("FX_WaterDrop", drops(("turquoise", "turquoise light"), 9), shockwave("turquoise light", 1.5), ready=8)
effect("FX_Foam_Animation", drops(("orange light", "yellow"), 11, size=(0.25, 0.45)), ready=12)
effect("FoamFX", group("Flow", id="flow", rect=[0, 0], SkeletonImage={"data": "Puzzle/Skeletons/HoneyFlow", "material": "Puzzle/Board", "takesPointer": False}),
       GamePuzzleNodeFoamFX={"skeletonAni": "#flow"})

effect("FX_MagicBox", shards(("purple", "purple light"), 7), confetti(3))
effect("FX_MagicBox_Hit", flash("pink light"), twinkles("pink light", 6), ready=6)
effect("FX_MagicBox_Hit2", flash("yellow light", 2.2), shockwave("yellow", 1.7), twinkles("yellow light", 8))

effect("FX_popcornBomb", flash("yellow light", 3.4), popcorn(18, radius=0.5, speed=(4, 8)), smoke("cream", 9, radius=0.6, size=(0.6, 1)))
effect("FX_popcorn", shards(CORN, 6), twinkles(amount=3))
for side, turn in ("h", 0), ("v", 90):
    halves = [(way * 0.5 * (not turn), way * 0.5 * bool(turn)) for way in (-1, 1)]
    effect(f"FX_popcornbox_{side}_01", *(shards(("green", "green light"), 5, picture="Leaf", at=at) for at in halves))
    effect(f"FX_popcornbox_{side}_02", *([popcorn(5, at=at), smoke("cream", 4, at=at)] for at in halves))

for value, colour in PIECES.items():
    both = colour, lighter(colour)
    effect("FX_TargetBucket_" + value, flash(lighter(colour), 1.5), drops(both, 10, arc=360, gravity=8), ready=8)
    effect("FX_PuzzleBroke_" + value, shards(both, 5), twinkles(amount=3))
    effect("FX_DiscolorBall_" + value, shockwave(lighter(colour), 1.5, delay=0.25),
           group("Shimmer", id="shimmer", rect=[0.8 * CELL, 0.8 * CELL], RawImage={"texture": "Pictures/Shimmer", "colour": rgba(lighter(colour)), "takesPointer": False},
                 ScrollingTexture={"speed": [2.6, 2.6]}, DiscolorBallEfcUVOffsetReset={"UVAnimation": "#shimmer"}))
