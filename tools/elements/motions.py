"""The skeletons of blockers. Most have one picture for each number of hit points, and differ only in their idle animation."""
from board.motions import shown, swing, wobble

SKINS = {"orange": "Cyan", "yellow": "Yellow", "green": "Green", "blue": "Blue", "red": "Red", "purple": "Purple"}

STILL = {}
BREATHING = {"scale": swing(3, (1, 1), (1.025, 0.975))}
FIDGETING = {"turn": [[0, 0], [2.3, 0], [2.42, 5], [2.56, -5], [2.7, 3], [2.84, -1], [3, 0]]}
TREMBLING = {"turn": swing(3, 0, *(1.3, -1.3) * 9)}
NUDGED = {"turn": swing(0.4, 0, 6, -5, 3, -1)}


def skeleton(sprites, animations, **more):
    """Creates a skeleton with one picture on one bone."""
    return {"atlas": "Pictures/Board", "bones": [{"name": "root"}], "slots": [{"name": "body", "bone": "root"}],
            "pictures": {name: {"sprite": name} for name in sprites}, "animations": animations, **more}


def motion(seconds, picture, root, fade_from=None, **more):
    slots = shown(body=picture)
    if fade_from is not None:
        slots["body"]["colour"] = [[fade_from, 1, 1, 1, 1], [seconds, 1, 1, 1, 0]]
    return {"length": seconds, "slots": slots, **({"bones": {"root": root}} if root else {}), **more}


def idle(picture, stir):
    return motion(3, picture, stir, loop=True)


def jolt(picture, size=0.16):
    return motion(0.45, picture, wobble(0.45, size))


def bursting(seconds, picture, size=1.25):
    """The picture ducks, swells and disappears."""
    keys = [[0, 1, 1], [seconds * 0.3, 1.08, 0.86], [seconds * 0.65, size * 0.92, size], [seconds, size, size]]
    return motion(seconds, picture, {"scale": keys}, fade_from=seconds * 0.6)


def staged(name, most, stir=STILL, last=None, size=0.16, sprites=(), **more):
    """Creates a blocker with `most` hit points. `last`: another idle animation for the last hit point."""
    animations = {}
    for left in range(1, most + 1):
        picture = f"{name}{left}"
        animations |= {f"idle{left}": idle(picture, last if last and left == 1 else stir), f"hurt{left}": jolt(picture, size),
                       f"click{left}": motion(0.4, picture, NUDGED if size > 0.1 else wobble(0.4, 0.03))}
    return skeleton([f"{name}{left}" for left in range(1, most + 1)] + list(sprites), animations | more)


def music_box(opened):
    figure = staged("MusicBox", 3, last=BREATHING, pop=motion(0.5, "MusicBox1", {
        "turn": swing(0.5, 0, -10, 10, -8, 6), "scale": [[0, 1, 1], [0.12, 1.15, 0.85], [0.3, 1.15, 1.25], [0.5, 1.1, 1.1]]}))
    figure["pictures"]["MusicBox1"] = {"sprite": opened}
    return figure


def cracker():
    animations = {f"idle{lit}": idle(f"Cracker{lit}", BREATHING if lit == 4 else STILL) for lit in range(1, 5)}
    animations |= {f"change{lit - 1}_{lit}": jolt(f"Cracker{lit}") for lit in (2, 3, 4)}
    animations["over"] = motion(0.4, "Cracker4", {"scale": [[0, 1, 1], [0.4, 1.3, 1.3]], "turn": swing(0.4, 0, *(7, -7) * 3)})
    return skeleton([f"Cracker{lit}" for lit in range(1, 5)], animations)


def paint():
    tipping = {"turn": [[0, 0], [0.1, 14], [0.3, -70], [0.45, -80]], "move": [[0, 0, 0], [0.25, 0, 22], [0.45, 0, 10]]}
    return skeleton(["Bucket"], {"idle1": idle("Bucket", STILL), "idle2": idle("Bucket", FIDGETING), "bom1": jolt("Bucket", 0.22),
                                 "bom2": motion(0.45, "Bucket", tipping, fade_from=0.3)},
                    skins=[{"name": "default"}, *({"name": skin, "sprites": {"Bucket": "Bucket" + value}} for skin, value in SKINS.items())])


def flying(picture, turn):
    return motion(0.5, picture, {"scale": [[0, 0.3, 0.3], [0.25, 1.2, 1.2], [0.5, 1, 1]], "turn": [[0, turn], [0.5, 0]]})


def star_burst():
    def burst(size):
        return motion(0.4, "ItemSpark", {"scale": [[0, 0.3, 0.3], [0.4, size, size]], "move": [[0, 0, 20], [0.4, 0, 50]], "turn": [[0, 0], [0.4, 90]]},
                      fade_from=0.15)
    return skeleton(["ItemSpark"], {"hit1": burst(2), **{f"hurt{left}": burst(0.9) for left in (1, 2, 3)}})


def honey_flow():
    sides = {"left": (-1, 0), "right": (1, 0), "up": (0, -1), "down": (0, 1)}  # direction from which the honey comes
    return skeleton(["HoneyFlow"], {name: motion(0.22, "HoneyFlow", {
        "move": [[0, 56 * x, 56 * y], [0.22, 0, 0]], "scale": [[0, 0.1 if x else 0.7, 0.1 if y else 0.7], [0.22, 1, 1]]}) for name, (x, y) in sides.items()})


SKELETONS = {
    "Cake": lambda: staged("Cake", 5, size=0.11, sprites=["CakeAlone"], free=motion(0.3, "CakeAlone", wobble(0.3, 0.15))),
    "Gift": lambda: staged("Gift", 3),
    "Nut": lambda: staged("Nut", 3, last=FIDGETING),
    "Biscuit": lambda: staged("Biscuit", 2),
    "Rock": lambda: staged("Rock", 3, last=FIDGETING, sprites=["Puppy"], idle4=motion(0.5, "Puppy", {
        "move": swing(0.5, (0, 0), (0, 26), (0, 0), (0, 12)), "turn": swing(0.5, 0, 12, -12, 6), "scale": [[0, 0.9, 0.9], [0.2, 1.2, 1.2]]})),
    "Boulder": lambda: staged("Boulder", 5, size=0.05),
    "Samovar": lambda: staged("Samovar", 3, last=TREMBLING, throw=motion(0.6, "Samovar3", {
        "scale": swing(0.6, (1, 1), (1.2, 0.78), (0.85, 1.25), (1.08, 0.94), (0.98, 1.02))})),
    "SurpriseBox": lambda: staged("SurpriseBox", 3, last=FIDGETING, hit1=bursting(0.4, "SurpriseBox1")),
    "StarBurst": star_burst,
    "Jupiter": lambda: staged("Jupiter", 3, BREATHING),
    "MusicBox": lambda: music_box("MusicBox1"),
    "MusicBoxEmpty": lambda: music_box("MusicBoxEmpty"),
    "Cracker": cracker,
    "Paint": paint,
    "HoneyPot": lambda: skeleton(["HoneyPot"], {"idle": idle("HoneyPot", STILL), "hit": jolt("HoneyPot", 0.2)}),
    "HoneyFlow": honey_flow,
    "PCornBox": lambda: staged("PopcornBox", 4, size=0.06, pop=bursting(0.45, "PopcornBox1", 1.15)),
    "PCornBar": lambda: staged("CornCob", 2, size=0.09, pop=bursting(0.35, "CornCob1", 1.15), fly=flying("CornCob2", 180), land=jolt("CornCob2", 0.1)),
    "PCornPiece": lambda: skeleton(["Popcorn"], {"idle": idle("Popcorn", BREATHING), "fly": flying("Popcorn", 270), "land": jolt("Popcorn")}),
    "Roll": lambda: skeleton(["Roll"], {"roll": motion(1.2, "Roll", {"scale": [[0, 1, 0.3], [0.15, 1, 0.75], [1.2, 1, 1.25]]})}),
}
