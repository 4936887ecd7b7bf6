"""The people of the story. Each can be recognised from far away by outline and colour."""
import numpy as np

from human import DEPTH, SKULL, Human
from rig import CHEST, HEAD, PELVIS
from solids import ball, hoop, patch, rope, rotation, shell, turned

FAIR, TAN, WARM = "#ffd6b3", "#f5c296", "#ffd0a8"


def hair(colour, front=56, side=92, back=128, puff=0.028):
    return shell(SKULL.centre, SKULL.size + puff, lambda a: np.interp(abs(a), (0, 35, 62, 92, 120, 180), (front, front + 4, side, side, back - 8, back)), colour)


def lock(right, up, size, colour, roll=0, out=0.02):
    return SKULL.spot(right, up, size, colour, out, roll)


def buttons(body, colour, heights, right=0, out=0.008):
    body.wear(*[ball(body.front(right, y, out), 0.016, colour) for y in heights])


def jacket(body, colour, gap=(10, 10, 12, 26, 40, 50)):
    """Puts on an open jacket. `gap`: half the opening in degrees, at several heights from the hem up."""
    rows = zip((0.56, 0.62, 0.72, 0.84, 0.92, 0.97), gap)
    body.wear(patch(body.cloth(*[(y, open_by, 360 - open_by) for y, open_by in rows]), colour, DEPTH))


def scarf(body, colour, tail, thickness=0.042):
    body.add(CHEST, hoop((0, 0.965, 0.005), (0.108, 0.098), thickness, colour, rotation(x=10)),
             ball(body.front(-22, 0.92 - tail * 0.8, 0.022), (0.042, tail, 0.022), colour, rotation(-14, -20, -10)))


def hat(*solids, back=16):
    """Returns a hat that is pushed back, so that its brim doesn't hide the eyes."""
    return [solid.placed(SKULL.centre, rotation(x=-back)) for solid in solids]


def _ansel():
    brown = "#7d4a2e"
    body = Human(WARM, brown)
    body.add(HEAD, hair(brown), lock(-8, 42, (0.15, 0.075, 0.075), brown, 14), lock(30, 40, (0.1, 0.06, 0.06), brown, -28),
             lock(-42, 33, (0.085, 0.05, 0.05), brown, 48))
    return body, brown


def ansel():
    body, brown = _ansel()
    body.add(HEAD, lock(4, 60, (0.16, 0.09, 0.085), brown, 20, 0.025),
             *[lock(right, up, (0.115, 0.1, 0.06), brown, out=0.005) for right, up in ((80, 44), (-80, 44), (180, 68), (140, 30), (-140, 30), (180, 22))],
             *[lock(right, -8, (0.09, 0.12, 0.05), brown, out=0) for right in (128, 162, -162, -128)])
    body.trunk("cream light", "night")
    jacket(body, "teal")
    buttons(body, "yellow", (0.63, 0.71), 18, 0.016)
    scarf(body, "orange", 0.06, 0.036)
    body.arms("cream light", "cream", bare=True)
    body.legs("night", "wood deep", turn_up="night light")
    return body


def ansel_in_winter():
    body, _ = _ansel()
    body.add(HEAD, *hat(shell((0, 0, 0), SKULL.size + (0.045, 0.075, 0.05), lambda a: 64, "orange"),
                        hoop((0, 0.14, 0), (0.285, 0.265), 0.045, "orange light"), ball((0, 0.38, 0), 0.07, "orange light"), back=24))
    body.stout = 1.12
    body.trunk("teal", "night", 0.52)
    buttons(body, "yellow", (0.6, 0.7, 0.8))
    scarf(body, "orange", 0.12, 0.052)
    body.arms("teal", "cream light", "red")
    body.legs("night", "wood deep", turn_up="cream light")
    return body


def wanda():
    grey = "#eceaf4"
    body = Human(FAIR, "steel deep", 1.18)
    body.add(HEAD, *[lock(x * 26, 36, (0.135, 0.062, 0.05), grey, -x * 26, 0.005) for x in (-1, 1)],
             *[lock(x * 56, 14, (0.045, 0.08, 0.04), grey, x * 14, 0.005) for x in (-1, 1)])
    size = SKULL.size + 0.045
    body.add(HEAD, shell(SKULL.centre, size, lambda a: np.interp(abs(a), (0, 30, 55, 68, 82, 180), (42, 48, 72, 118, 146, 150)), "pink", 0.05))
    dots = [(0, 66), (55, 52), (-55, 52), (180, 66), (115, 45), (-115, 45), (180, 30), (88, 14), (-88, 14), (138, 8), (-138, 8), (180, -14), (108, -22), (-108, -22)]
    body.add(HEAD, *[SKULL.paint(right, up, 0.03, 0.03, "cream light", 0.044) for right, up in dots])
    for x in (-1, 1):
        body.add(HEAD, hoop(SKULL.at(x * 21, -3, 0.024), 0.078, 0.008, "yellow deep", SKULL.facing(x * 16, -3) @ rotation(x=90)))
        body.add(CHEST, ball(body.front(x * 20, 0.9, 0.03), (0.034, 0.065, 0.024), "pink", rotation(-24, 0, x * 38)))
    body.add(HEAD, SKULL.arc(0, -1, 4, 1.5, 0.008, "yellow deep", out=0.03))
    body.add(CHEST, ball(body.front(0, 0.945, 0.04), 0.036, "pink deep"))
    body.trunk("purple", "purple")
    skirt = [(0.2, 0.68), (0.232, 0.56), (0.256, 0.42), (0.272, 0.31, "yellow"), (0.276, 0.28, "purple deep"), (0.27, 0.25), (0.2, 0.24)]
    apron = [(0.264, 0.36, -30, 30), (0.256, 0.42, -40, 40), (0.232, 0.56, -40, 40), (0.214, 0.66, -36, 36)]
    body.add_between(PELVIS, "Skirt", 0.6, 0.34, turned(skirt, "purple", depth=0.88), patch(apron, "cream light", 0.88))
    body.wear(hoop((0, 0.67, 0), (0.218, 0.186), 0.017, "cream light"))
    body.arms("purple", "cream light")
    body.legs("cream", "red deep", 0.78)
    return body


def rilla():
    auburn = "#b8532a"
    body = Human(TAN, "wood line", 0.96)
    body.add(HEAD, hair(auburn, 54, 96), lock(-20, 35, (0.14, 0.06, 0.05), auburn, 22), lock(36, 32, (0.09, 0.05, 0.045), auburn, -40),
             lock(180, 62, (0.125, 0.12, 0.115), auburn, 0, 0.1),
             *[rope([SKULL.at(x * 64, up, 0.012) for up in (18, -4, -24)], (0.036, 0.03, 0.012), auburn) for x in (-1, 1)],
             *hat(hoop((0, 0.14, 0), (0.275, 0.252), 0.03, "red"), *[ball((0.12 + x * 0.05, 0.19, 0.25), (0.06, 0.032, 0.026), "red", rotation(0, 24, x * 32)) for x in (-1, 1)], back=30))
    bun = SKULL.at(180, 62, 0.13)
    body.add(HEAD, rope([bun + (x, x * 0.4, 0) for x in (-0.19, 0.15, 0.155, 0.21)], (0.016, 0.016, 0.016, 0.004), ["yellow", "yellow", "cream", "night line"]))
    body.trunk("yellow", "blue", 0.68)
    body.wear(patch(body.cloth((0.66, -42, 42), (0.76, -36, 36), (0.85, -33, 33)), "blue", DEPTH), hoop((0, 0.6, 0), (0.184, 0.152), 0.024, "wood deep"))
    for x in (-1, 1):
        over = [(27, 0.84), (34, 0.92), (60, 0.965), (125, 0.96), (152, 0.9), (160, 0.8), (166, 0.68)]
        body.wear(rope([body.front(x * right, y, 0.004) for right, y in over], 0.019, "blue"), ball(body.front(x * 26, 0.835, 0.024), 0.017, "steel light"))
    body.add(PELVIS, ball(body.front(-48, 0.545, 0.022), (0.055, 0.058, 0.03), "wood", rotation(y=-48), 0.5))
    body.arms("yellow", "yellow light", bare=True)
    body.legs("blue", "orange deep", 1.04, "blue light")
    return body


def fenn():
    black = "#463a48"
    body = Human(WARM, black, 1.24)
    body.add(HEAD, hair(black, 48, 94, 122, 0.018), SKULL.spot(0, -10, (0.048, 0.04, 0.044), "#f7b08c"),
             *[rope([SKULL.at(x * right, up, 0.012) for right, up in ((4, -18), (13, -21), (22, -20), (29, -14))], (0.022, 0.028, 0.02, 0.008), black) for x in (-1, 1)])
    crown = [(0.255, 0.13), (0.262, 0.14), (0.258, 0.19, "blue deep"), (0.27, 0.22), (0.305, 0.27), (0.3, 0.3), (0.24, 0.325), (0.1, 0.335)]
    body.add(HEAD, *hat(turned(crown, "yellow"), ball((0, 0.135, 0.21), (0.2, 0.02, 0.14), "night deep", rotation(x=8)),
                        ball((0, 0.245, 0.285), (0.042, 0.036, 0.016), "yellow", rotation(x=18)), back=14))
    body.trunk("blue deep", "night deep", 0.54)
    buttons(body, "yellow", (0.6, 0.68, 0.86))
    body.add(CHEST, hoop((0, 0.965, 0.005), (0.1, 0.092), 0.03, "blue light", rotation(x=10)))
    strap = [(80, 0.6), (45, 0.67), (10, 0.77), (-25, 0.88), (-60, 0.96), (-120, 0.96), (-155, 0.88), (-190, 0.77), (-225, 0.67), (-260, 0.6)]
    body.wear(rope([body.front(right, y, 0.004) for right, y in strap], 0.02, "wood"))
    bag, turn = body.front(128, 0.54, 0.045), rotation(y=128)
    body.add(PELVIS, ball(bag, (0.13, 0.1, 0.055), "wood", turn, 0.55), ball(bag + turn @ (0, 0.04, 0.016), (0.135, 0.062, 0.05), "wood deep", turn, 0.55),
             ball(bag + turn @ (0.02, 0.11, 0), (0.07, 0.05, 0.008), "white", turn @ rotation(z=16), 0.8))
    body.arms("blue deep", "yellow")
    body.legs("night deep", black)
    return body


def bram():
    grey = "#d9cfc4"
    body = Human(TAN, grey, 1.1)
    body.add(HEAD, hair(grey, 46, 96, 122, 0.02), lock(0, -50, (0.13, 0.085, 0.07), grey, 0, 0),
             *[rope([SKULL.at(x * right, up, -0.012) for right, up in ((72, -4), (64, -26), (44, -42), (16, -48))], (0.03, 0.045, 0.056, 0.056), grey) for x in (-1, 1)],
             *[lock(x * 10, -19, (0.052, 0.021, 0.022), grey, -x * 14, 0.006) for x in (-1, 1)])
    straw = [(0.24, 0.14), (0.38, 0.15), (0.4, 0.17), (0.38, 0.182), (0.25, 0.175, "red"), (0.243, 0.19), (0.236, 0.235, "yellow light"), (0.22, 0.32), (0.18, 0.355), (0.08, 0.36)]
    body.add(HEAD, *hat(turned(straw, "yellow light"), back=20))
    body.trunk("white", "wood deep")
    jacket(body, "green deep", (22, 18, 16, 24, 36, 48))
    body.add(CHEST, *[ball(body.front(x * 14, 0.9, 0.015), (0.04, 0.028, 0.018), "red") for x in (-1, 1)])
    body.arms("green deep", "white")
    body.legs("wood deep", "wood line")
    return body


def grandfather():
    """The grandfather only appears in the photograph."""
    black = "#463a48"
    body = Human(TAN, black, 1.16)
    body.add(HEAD, hair("steel", 40, 96, 122, 0.02), *[lock(x * 13, -18, (0.075, 0.028, 0.026), black, -x * 12, 0.008) for x in (-1, 1)],
             *hat(turned([(0.262, 0.13), (0.268, 0.16), (0.255, 0.25), (0.2, 0.33), (0.08, 0.36)], "wood line"), back=20))
    body.trunk("white", "night deep")
    jacket(body, "wood line")
    buttons(body, "yellow", (0.63, 0.71), 18, 0.016)
    body.arms("white", "cream")
    body.legs("night deep", black)
    return body


def little_ansel():
    body = ansel()
    body.add(HEAD, *[SKULL.paint(right, up, size, size * 0.7, "red deep", 0.004) for right, up, size in ((38, -24, 0.04), (46, -14, 0.02))])
    return body


PEOPLE = {"Ansel": ansel, "Ansel_winter": ansel_in_winter, "Wanda": wanda, "Rilla": rilla, "Fenn": fenn, "Bram": bram}
