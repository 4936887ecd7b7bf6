"""Effects of rockets, bombs and planes. The delays match the pop times in EliminateConfiguration."""
from effects.kit import *

FIRE = "yellow", "orange"


def missile(name, size, colours, *head, ready):
    """Creates a missile that flies to the left."""
    tail = 0.2 * size, 0
    effect(name,
           particles("Puff", ("#ffffff", "cream"), size=(0.3 * size, 0.5 * size), life=(0.25, 0.4), trail=4, at=tail, radius=0.06,
                     turn=ANY_WAY, grow=SHRINK, alpha=0.8, order=BELOW_FIGURES - 1, important=False),
           particles("Glow", colours, size=0.75 * size, life=0.16, trail=6, at=tail, alpha=0.8, grow=SHRINK, order=BELOW_FIGURES),
           twinkles("yellow light", trail=1.5, speed=(0.5, 2)), *head,
           GamePuzzleLineFX={"startMinSpeed": 30}, ready=ready)


def rocket(size):
    return figure("Rocket", "Pictures/Board:RocketVertical", size, at=(-0.25, 0), turn=90, **ABOVE_ALL)


missile("FX_Line_daodan", 1, FIRE, rocket(1), ready=44)
missile("FX_LineMerge_daodan", 1.2, ("pink", "orange"), rocket(1.2), ready=12)
missile("FX_SuperHammer_trail", 1.2, ("blue light", "blue"), halo(size=1.5), figure("Star", "Star", 0.8, colour="yellow", **ABOVE_ALL), ready=0)


def beams(*turns, size=1, delay=0):
    return [particles("Beam", "yellow light", size=size, height=7, turn=turn, life=0.35, delay=delay, light=True, grow=BURST,
                      order=BELOW_FIGURES) for turn in turns]


def gathering(colour, size, life):
    """Returns light that contracts before an explosion."""
    return [shockwave(colour, size, life=life, grow=CLOSE_IN, fade=COME_AND_GO),
            sparks(colour, rate=50, lasts=life * 0.6, life=0.2, radius=size / 2, speed=-size * 2, slows=False, fade=COME_AND_GO)]


def explosion(reach, delay=0):
    """Returns an explosion over the cells that it clears; `reach` is its radius in cells."""
    return [flash("orange", reach * 2.6, life=0.35, delay=delay), rays("yellow", reach * 2.4, life=0.3, delay=delay),
            shockwave("orange light", reach * 2.3, life=0.4, delay=delay),
            smoke(("orange", "red light"), int(reach * 5), size=(0.45 * reach, 0.6 * reach), speed=(reach * 2.5, reach * 4), life=(0.35, 0.5),
                  order=ON_TOP + 1, delay=delay),
            smoke(("yellow", "yellow light"), 6, size=(0.45 * reach, 0.6 * reach), speed=(reach * 0.8, reach * 2.2), life=(0.28, 0.4),
                  order=ON_TOP + 2, delay=delay),
            smoke(("cream", "steel"), int(reach * 4), size=(0.25 * reach, 0.4 * reach), speed=(reach * 2.5, reach * 3.6), life=(0.45, 0.7),
                  alpha=0.8, order=ON_TOP - 2, delay=delay, important=False),
            sparks("yellow light", int(reach * 7), speed=(reach * 4, reach * 7), size=0.22, height=(0.6, 1), life=(0.3, 0.55), delay=delay)]


effect("FX_LinePop_guang", flash("yellow light", 2), shockwave("cream", 1.8), smoke(amount=5), ready=18)
effect("FX_Line_daodan_hit", flash("orange light"), sparks(FIRE), smoke(), ready=8)
effect("FX_LineLine_guang", gathering("yellow light", 3, 0.35), flash("yellow light", 3.5, delay=0.33), shockwave("cream", 4, delay=0.35),
       beams(0, 90, delay=0.35), ready=1)
for name, turn in ("sx", 0), ("zy", 90):
    effect("FX_BomLine_jiaohuan_" + name, gathering("orange light", 3, 0.3),
           particles("Beam", "orange light", size=1.2, height=3, turn=turn, light=True, grow=SWELL, order=BELOW_PIECES), ready=1)
effect("FX_BomLine_guangxiao", explosion(1.4, 0.08), beams(90, size=3, delay=0.1), beams(0, size=3, delay=0.6),
       flash("yellow light", 3.5, delay=0.58), shockwave("cream", 4, delay=0.6), ready=1)
effect("FX_Area_Pop", explosion(2.1), ready=20)
effect("FX_AreaArea_Pop", gathering("orange light", 6, 0.8), explosion(3.6, 0.8), shockwave("orange light", 10, life=0.55, delay=0.9), ready=1)

effect("FX_PlaneLaunch", shockwave("teal light", 2.2), flash("teal light", 1.6), ready=12)
for name, aim in DIRECTIONS.items():
    effect("FX_PlaneLaunch_" + name.lower(), smoke(("#ffffff", "teal light"), 3, aim=aim, arc=24, speed=(4, 6.5)), ready=16)
effect("FX_PlaneLaunch_zuhe", shockwave("teal light", 4), flash("teal light", 3),
       particles("Swirl", "teal light", size=3.6, life=0.55, spin=600, light=True, grow=BURST), smoke(amount=12, speed=(4, 7)), ready=1)
effect("FX_Planeweuowei", particles("Dot", size=0.16, life=0.45, rate=45, left=True, grow=SHRINK, order=150),
       twinkles("teal light", rate=14, left=True, speed=(0.3, 1), order=150), ready=22)
effect("FX_PlaneHit", flash("teal light"), shockwave("cream", 2), shards(("teal", "cream"), 9), twinkles(), ready=20)
effect("FX_Plane_Glow", particles("Sight", "yellow light", size=1.1, life=1, spin=120, fade=COME_AND_GO, order=150,
                                  grow=[(0, 1.7), (0.2, 1), (0.55, 1.1), (1, 0.9)]),
       flash("yellow", life=1, alpha=0.5, grow=PULSE, fade=COME_AND_GO, order=BELOW_PIECES), ready=22)
effect("FX_Plane_Animation",
       *(group(name, figure("Plane", "Pictures/Board:Plane", 2.2, turn=-30),
               particles("Dot", size=0.25, life=0.6, rate=50, lasts=1.7, left=True, grow=SHRINK, order=BELOW_FIGURES),
               **playing("DoublePlane" + name, {"position": [[0, -14, y - 3], [0.7, -1.5 + y, y], [1.2, 0.5 + y, y + 0.3], [1.9, 15, y + 4]]}))
         for name, y in (("Upper", 1), ("Lower", -1))),
       EffectLength={"Seconds": 2.3})  # by then the planes have left the widest screen, and their trails are gone

effect("FX_SuperGunBomb", flash("blue light", 4), shockwave("blue light", 5), drops(("blue", "blue light"), 20, speed=(4, 9)))
effect("FX_SuperGunSmoke", smoke("blue light", rate=12))
effect("FX_SuperGunBubble", particles("Ring", "blue light", size=0.7, life=1, fade=None, grow=BURST))
for name, aim in DIRECTIONS.items():
    effect("FX_SuperGunWaterShot_" + name, drops(("blue", "blue light"), rate=40, aim=aim, arc=14, speed=(7, 10), gravity=0))
