"""The tenants of the tower who aren't in the main story."""
from cast import FAIR, TAN, WARM, buttons, hair, hat, jacket, lock, scarf
from human import SKULL, Human
from rig import CHEST, HEAD, PELVIS
from solids import ball, hoop, rope, rotation, shell, turned

LINE = "#463a48"


def moustache(colour, wide=34, thick=0.034):
    return [rope([SKULL.at(x * right * wide / 34, up, 0.014) for right, up in ((3, -17), (14, -21), (25, -18), (34, -9))], (thick * 0.8, thick, thick * 0.7, 0.008),
                 colour) for x in (-1, 1)]


def spectacles(colour, size=0.078):
    return [*[hoop(SKULL.at(x * 21, -3, 0.024), size, 0.009, colour, SKULL.facing(x * 16, -3) @ rotation(x=90)) for x in (-1, 1)],
            SKULL.arc(0, -1, 4, 1.5, 0.009, colour, out=0.03)]


def teaman():
    """The man who makes tea in his samovar all day."""
    body = Human(TAN, LINE, 1.32)
    felt = [(0.255, 0.12), (0.266, 0.15), (0.258, 0.24, "wood deep"), (0.2, 0.32), (0.08, 0.345)]
    body.add(HEAD, hair(LINE, 46, 94, 122, 0.02), *moustache(LINE, 42, 0.046), *hat(turned(felt, "wood"), back=18))
    body.trunk("white", "night deep")
    jacket(body, "red deep", (26, 24, 22, 28, 40, 50))
    body.wear(hoop((0, 0.64, 0), (0.245, 0.205), 0.026, "yellow"))
    body.arms("white", "cream", bare=True)
    body.legs("night deep", "wood deep")
    glass = body.rig.places["HandR"] + (0.02, 0.03, 0.09)
    body.add("ForearmR", turned([(0.085, 0), (0.09, 0.012), (0.03, 0.014), (0.045, 0.02, "orange deep"), (0.03, 0.06), (0.05, 0.11), (0.045, 0.112)], "yellow", glass))
    return body


def mender():
    """The woman who mends carpets, and adds a flower to each."""
    body = Human(WARM, LINE, 1.06)
    size = SKULL.size + 0.04
    body.add(HEAD, hair(LINE, 46, 90), shell(SKULL.centre, size, lambda a: 44 + min(abs(a), 70) * 1.35, "teal", 0.045),
             *[SKULL.paint(right, up, 0.034, 0.034, "yellow light", 0.04)
               for right, up in ((0, 66), (60, 50), (-60, 50), (115, 44), (-115, 44), (180, 34), (150, 0), (-150, 0))],
             *[ball(SKULL.at(52, 34, 0.05) + SKULL.facing(52, 34) @ (x, y, 0), 0.03, "pink") for x, y in ((0.04, 0), (-0.04, 0), (0, 0.04), (0, -0.04))],
             ball(SKULL.at(52, 34, 0.08), 0.024, "yellow"))
    body.trunk("red", "red")
    skirt = [(0.19, 0.68), (0.226, 0.56), (0.25, 0.42), (0.268, 0.31, "yellow"), (0.272, 0.285, "red deep"), (0.262, 0.25), (0.2, 0.24)]
    body.add_between(PELVIS, "Skirt", 0.6, 0.34, turned(skirt, "red", depth=0.88))
    jacket(body, "teal deep", (16, 14, 14, 24, 36, 48))
    body.wear(hoop((0, 0.67, 0), (0.205, 0.175), 0.02, "yellow"))
    body.arms("cream light", "yellow")
    body.legs("cream", "wood deep", 0.78)
    needle = body.rig.places["HandR"] + (0, 0, 0.05)
    body.add("ForearmR", rope([needle, needle + (0.05, 0.2, 0.02)], 0.007, "steel light"),
             rope([needle + (0.05, 0.2, 0.02), needle + (0.12, 0.1, 0.02), needle + (0.1, -0.1, 0.02)], 0.006, "pink"))
    return body


def clockmaker():
    """The clockmaker. His clocks all show different times."""
    body = Human(FAIR, "steel", 0.98)
    body.add(HEAD, hair("steel light", 28, 96, 124, 0.03), *[lock(x * 74, 14, (0.07, 0.09, 0.07), "steel light", x * 20, 0.03) for x in (-1, 1)],
             *spectacles("yellow deep", 0.086), *moustache("steel light", 22, 0.026),
             hoop(SKULL.at(21, 28, 0.05), 0.05, 0.02, "night deep", SKULL.facing(21, 30) @ rotation(x=90)))
    body.trunk("cream light", "wood deep")
    jacket(body, "green deep", (24, 20, 18, 26, 38, 50))
    buttons(body, "yellow", (0.62, 0.7, 0.78), 22, 0.016)
    body.wear(rope([body.front(22, 0.7, 0.03), body.front(6, 0.655, 0.035), body.front(-14, 0.69, 0.03)], 0.01, "yellow"),
              ball(body.front(-16, 0.67, 0.035), (0.045, 0.045, 0.02), "yellow"))
    body.add(CHEST, *[ball(body.front(x * 14, 0.91, 0.015), (0.04, 0.028, 0.018), "orange") for x in (-1, 1)])
    body.arms("green deep", "cream light")
    body.legs("wood deep", LINE)
    return body


def musician():
    """The musician, who practises a single note."""
    body = Human(WARM, "wood line", 0.94)
    curl = "wood line"
    body.add(HEAD, hair(curl, 50, 100, 138, 0.04),
             *[lock(right, up, (0.095, 0.08, 0.07), curl, right, 0.03)
               for right, up in ((-34, 44), (0, 52), (34, 44), (68, 26), (-68, 26), (100, 0), (-100, 0), (180, 30), (140, 20), (-140, 20), (88, 50), (-88, 50))],
             lock(0, -46, (0.05, 0.05, 0.045), curl))
    body.trunk("orange", "purple deep", 0.56)
    scarf(body, "purple light", 0.12, 0.05)
    body.arms("orange", "orange deep")
    body.legs("purple deep", "wood")
    neck = body.rig.places["HandR"] + (0.03, 0.0, 0.07)
    body.add("ForearmR", ball(neck + (0, -0.14, 0), (0.1, 0.13, 0.06), "wood"), ball(neck + (0, -0.14, 0.035), (0.08, 0.11, 0.04), "wood light"),
             rope([neck + (0, -0.05, 0.02), neck + (0, 0.4, 0.02)], 0.018, "wood deep"),
             *[ball(neck + (x, 0.38 - abs(x), 0.02), 0.02, "cream light") for x in (-0.04, 0.04)])
    return body


def painter():
    """The painter. She paints a view that she has never seen."""
    body = Human(FAIR, "#7d4a2e", 1.02)
    body.add(HEAD, hair("orange", 52, 106, 150), lock(-20, 36, (0.13, 0.06, 0.05), "orange", 20), lock(34, 34, (0.09, 0.05, 0.045), "orange", -34),
             *hat(ball((0.04, 0.19, 0), (0.34, 0.085, 0.32), "night", rotation(z=-10)), ball((0.06, 0.28, 0), (0.025, 0.05, 0.025), "night deep"), back=18))
    body.trunk("cream light", "cream light")
    smock = [(0.2, 0.7), (0.23, 0.58), (0.245, 0.48), (0.25, 0.4), (0.24, 0.38), (0.18, 0.37)]
    body.add_between(PELVIS, "Skirt", 0.6, 0.34, turned(smock, "cream light", depth=0.88))
    body.wear(*[ball(body.front(right, y, 0.012), (0.03, 0.024, 0.012), colour, rotation(y=right))
                for right, y, colour in ((-26, 0.66, "red"), (10, 0.72, "blue"), (30, 0.62, "yellow"), (-6, 0.82, "green"), (-34, 0.78, "purple"))])
    scarf(body, "red", 0.05, 0.036)
    body.arms("cream light", "blue light")
    body.legs("night", "red deep")
    brush = body.rig.places["HandR"] + (0, 0.0, 0.06)
    body.add("ForearmR", rope([brush + (-0.02, -0.08, 0), brush + (0.05, 0.2, 0)], 0.011, "wood light"), ball(brush + (0.058, 0.235, 0), (0.022, 0.045, 0.022), "red"))
    return body


def stargazer():
    """The stargazer. He trains pigeons by day."""
    body = Human(TAN, "white", 1.12)
    body.add(HEAD, hair("white deep", 44, 96, 122, 0.02), lock(0, -52, (0.11, 0.13, 0.07), "white deep"), *moustache("white deep", 26, 0.03), *spectacles("night deep"),
             *hat(turned([(0.26, 0.13), (0.275, 0.16, "yellow"), (0.27, 0.19, "night"), (0.2, 0.32), (0.11, 0.46), (0.02, 0.58)], "yellow"),
                  ball((0, 0.59, 0), 0.04, "yellow"), *[ball((0.23 * x, 0.27 + 0.05 * i, 0.2 - 0.04 * i), 0.025, "yellow light") for i, x in enumerate((-0.5, 0.35))],
                  back=16))
    robe = [(0.21, 0.7), (0.24, 0.56), (0.262, 0.4), (0.275, 0.26), (0.28, 0.2, "yellow"), (0.282, 0.175, "night deep"), (0.2, 0.165)]
    body.trunk("night", "night")
    body.add_between(PELVIS, "Skirt", 0.6, 0.3, turned(robe, "night", depth=0.88))
    body.wear(hoop((0, 0.67, 0), (0.215, 0.185), 0.024, "yellow"))
    body.wear(*[ball(body.front(right, y, 0.014), (0.022, 0.022, 0.01), "yellow light", rotation(y=right)) for right, y in ((-24, 0.78), (14, 0.84), (30, 0.74))])
    body.arms("night", "yellow")
    body.legs("night deep", "wood")
    return body
