"""Effects of the rainbow ball: its rotation, its rays and the pieces that they hit."""
from effects.kit import *

BALL = "Pictures/Board:Rainbow"
SWITCH_TIME = 1.4  # seconds; same as ALLALLSwitchTime


def confetti(count, **words):
    return [shards(colour, count, picture="Star", arc=360, **words) for colour in PIECES.values()]


effect("FX_FivePop_qiu_Start",
       rays("yellow light", 3.4, life=3, loop=True, spin=120, turn=0, grow=[(0, 0.3), (0.1, 1), (1, 1)], fade=None, order=BELOW_FIGURES),
       sparks(rate=40, life=0.2, radius=1.4, speed=-5, slows=False, fade=COME_AND_GO),
       figure("Ball", BALL, **ABOVE_ALL,
              **playing("RainbowGrows", {"scale": [[0, 1], [0.1, 0.85], [0.35, 1.45], [0.5, 1.35]],
                                                       "rotation.z": [[0, 0], [0.5, -300], [8, -7000, "corner"]]})), ready=2)
effect("FX_FivePop_qiu_End", rays(size=4), shockwave(size=4), confetti(3, speed=(3, 7)), ready=2)
effect("FX_FivePop_sx_guangbo", sparks(amount=3, aim=0, arc=24, radius=0.5, speed=(7, 10)), ready=16)

for value, colour in PIECES.items():
    beam = [figure(name, picture, (64 / CELL, 448 / CELL), at=(0, 224 / CELL), colour=tint)
            for name, picture, tint in (("Haze", "BoltHaze", colour), ("Core", "Bolt", "white"))]
    effect("FX_LightingBolt_" + value, group("Beam", beam, id="beam", rect=[0, 0], CanvasGroup={}),
           LightningBoltEx={"_beam": "#beam"}, ready=22)
for value, colour in {**PIECES, "Puzzlebroke": "cream"}.items():
    effect("FX_AllTriggeredPop_" + value, flash(colour, 1.6, life=0.2), halo(colour, 2, life=0.3, order=BELOW_PIECES),
           twinkles(rate=6, radius=0.35, speed=1), ready=22 if value in PIECES else 0)

# Shown in place of the new special piece until that explodes.
for kind, picture in {"H1": "RocketHorizontal", "V1": "RocketVertical", "Area3": "Bomb", "Cross": "Plane"}.items():
    effect("FX_FiveAndItem_GuangQuan_" + kind, halo("yellow", 1.8, alpha=0.8, life=0.4, order=BELOW_PIECES),
           figure("Piece", "Pictures/Board:" + picture, **playing("Charged", {"scale": [[0, 1.02], [0.15, 1.14], [0.3, 1.02]]}, loop=True)),
           ready=22)

TINTED = {"ring": shockwave(size=1.8), "stars": shards(amount=6, picture="Star", arc=360)}
effect("FX_FivePOP_Item_Pop", flash(size=1.3, life=0.2, alpha=0.6), [{**part, "id": name} for name, part in TINTED.items()], ready=28,
       FivePopItemPopEffect={"configs": [
           {"value": value, "configs": [{"obj": "#" + name, "color": rgba(lighter(colour)), "gradient": {"alphas": FADE}} for name in TINTED]}
           for value, colour in PIECES.items()]})


def orbit(start):
    """Two balls swing apart, then circle each other faster and faster until they meet."""
    def ball(name, side):
        return figure(name, BALL, at=(side / 2, 0))
    tracks = {"rotation.z": [[0, start], [0.5, start + 150], [1, start + 600], [SWITCH_TIME, start + 1260, "corner"]]}
    for name, side in ("One", 1), ("Other", -1):
        tracks[name + ":position"] = [[0, side / 2, 0], [0.45, side * 1.2, 0], [SWITCH_TIME, 0, 0]]
        tracks[name + ":scale"] = [[0, 1], [0.45, 1.5], [SWITCH_TIME, 1.3]]
    return group("Orbit", ball("One", 1), ball("Other", -1), **playing(f"Orbit{start}", tracks))


for name, turn in DIRECTIONS.items():
    middle = (0, -0.5) if turn % 180 else (0.5, 0)  # the effect is played on the upper or left cell
    effect("FX_FiveFive_SwitchAnim_" + name,
           group("Middle", orbit(turn % 180), rays(size=6, life=SWITCH_TIME, spin=200, grow=[(0, 0.2), (1, 1)], fade=None, order=BELOW_FIGURES),
                 sparks(rate=60, life=0.3, radius=3.5, speed=-10, slows=False, fade=COME_AND_GO), at=middle), ready=1)

# The game plays this effect one cell to the left of the middle, when the two balls begin to circle. So the effect is
# moved one cell to the right.
effect("FX_FivePOP_FivePOP_guangxiao",
       group("Middle", flash(size=14, life=0.6, delay=SWITCH_TIME), rays(size=16, life=0.9, delay=SWITCH_TIME),
             [shockwave(lighter(colour), 24, life=1, delay=SWITCH_TIME + at * 0.06, grow=[(0, 0.03), (1, 1)], alpha=0.8)
              for at, colour in enumerate(("red", "orange", "yellow", "green", "blue", "purple"))],
             confetti(9, speed=(4, 15), size=(0.3, 0.6), life=(0.9, 1.5), gravity=9, delay=SWITCH_TIME), at=(1, 0)), ready=1)
