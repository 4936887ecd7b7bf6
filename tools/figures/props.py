"""Props that characters hold. The origin of each is the point where it is held."""
from rig import Body
from solids import ball, hoop, rope, rotation, turned


def thing(*solids):
    body = Body()
    body.add(None, *solids)
    return body


def block(at, size, colour, turn=rotation()):
    return ball(at, size, colour, turn, 0.85)


def box():
    return thing(block((0, -0.01, 0.03), (0.185, 0.14, 0.15), "wood light"), block((0, 0.115, 0.03), (0.195, 0.032, 0.16), "wood"),
                 block((0, 0.002, 0.03), (0.032, 0.152, 0.166), "cream"))


def letter():
    return thing(block((-0.06, 0.08, 0.03), (0.12, 0.082, 0.01), "cream light"), ball((-0.06, 0.08, 0.03), (0.024, 0.024, 0.018), "red"))


def photo():
    return thing(block((-0.06, 0.11, 0.03), (0.105, 0.125, 0.012), "yellow deep"), block((-0.06, 0.11, 0.03), (0.08, 0.1, 0.017), "cream deep"),
                 ball((-0.06, 0.14, 0.03), (0.03, 0.03, 0.022), "wood deep"), ball((-0.06, 0.07, 0.03), (0.05, 0.04, 0.022), "wood deep"))


def scrap():
    """The scrap hangs from the dog's mouth."""
    askew = rotation(z=14)
    return thing(block((0.03, -0.1, 0.03), (0.125, 0.1, 0.008), "white", askew), block((0.03, -0.1, 0.03), (0.1, 0.078, 0.013), "wood light", askew),
                 ball((0.03, -0.085, 0.03), (0.032, 0.032, 0.018), "wood deep"), ball((0.04, -0.145, 0.03), (0.052, 0.03, 0.018), "wood deep"))


def pencil():
    return thing(rope([(x, 0, 0) for x in (-0.19, -0.15, -0.145, 0.13, 0.135, 0.2)], (0.02, 0.02, 0.02, 0.02, 0.02, 0.004),
                      ["red", "red", "yellow", "yellow", "cream", "night line"]))


def slipper():
    return thing(ball((0, 0.15, 0), (0.075, 0.18, 0.022), "red deep", square=0.4), ball((0, 0.23, 0.025), (0.078, 0.085, 0.05), "red"),
                 ball((0, 0.22, 0.075), 0.03, "yellow"))


def tea():
    glass = [(0.036, 0.06), (0.046, 0.085), (0.034, 0.125), (0.042, 0.16, "yellow light"), (0.047, 0.178), (0.039, 0.178, "orange line"), (0.02, 0.17)]
    return thing(turned(glass, "orange deep"), turned([(0.04, 0.045), (0.088, 0.06), (0.09, 0.07, "white"), (0.04, 0.06)], "teal"))


def hammer():
    return thing(rope([(0, -0.06, 0), (0, 0.24, 0)], 0.019, "wood"), ball((0, 0.25, 0.01), (0.04, 0.04, 0.09), "steel deep", square=0.6))


def broom():
    return thing(rope([(0, 0.36, 0), (0, -0.36, 0)], 0.018, "wood"),
                 turned([(0.025, -0.36), (0.05, -0.39, "red"), (0.056, -0.42, "yellow"), (0.11, -0.52), (0.15, -0.68), (0.1, -0.7)], "yellow", (0, 0.05, 0), 0.5))


def bone():
    return thing(rope([(-0.13, 0, 0), (0.13, 0, 0)], 0.024, "cream light"), *[ball((x, 0, z), 0.034, "cream light") for x in (-0.15, 0.15) for z in (-0.024, 0.024)])


def key():
    return thing(hoop((0, -0.03, 0), 0.036, 0.011, "yellow", rotation(x=90)), rope([(0, -0.07, 0), (0, -0.19, 0)], 0.012, "yellow"),
                 block((0.025, -0.165, 0), (0.024, 0.02, 0.009), "yellow"))


_HOLD = ["zhanli:hold"]
_CARRY = ["zhanli:carry", "zoulu:tixiangzizoulu", "hand_over:hand_over_box", "zuozhuan_blend:zuozhuan_blend_box", "youzhuan_blend:youzhuan_blend_box"]
PROPS = {  # name: (function that draws it, bone that holds it, clips to replace while it is held: "usual:replacement")
    "box": (box, "link_L", _CARRY), "letter": (letter, "link_R", _HOLD), "photo": (photo, "link_R", _HOLD), "tea": (tea, "link_R", _HOLD),
    "hammer": (hammer, "link_R", []), "broom": (broom, "link_R", _HOLD), "bone": (bone, "link_R", []), "key": (key, "link_R", []),
    "scrap": (scrap, "link_R", []), "pencil": (pencil, "link_R", []), "slipper": (slipper, "link_R", _HOLD),
}

ROTORS = [(x, 0.2, z) for x in (-0.42, 0.42) for z in (-0.36, 0.36)]
OVER_PARCEL = 0.78  # metres from the parcel's bottom to the drone


def drone():
    return thing(ball((0, 0.06, 0), (0.3, 0.17, 0.27), "white"), ball((0, 0.14, 0), (0.2, 0.13, 0.18), "teal"), ball((0, 0.05, 0.17), (0.19, 0.085, 0.115), "night deep"),
                 *[ball((x, 0.06, 0.272), (0.028, 0.04, 0.016), "teal light") for x in (-0.07, 0.07)],
                 *[rope([(x * 0.4, 0.06, z * 0.4), (x, 0.1, z), (x, y, z)], 0.036, "teal deep") for x, y, z in ROTORS],
                 rope([(0, -0.08, 0), (0, -0.34, 0)], 0.012, "cream line"))


def parcel():
    return thing(block((0, 0.22, 0), (0.27, 0.22, 0.24), "red"),
                 block((0, 0.22, 0), (0.045, 0.228, 0.248), "yellow"), block((0, 0.22, 0), (0.278, 0.228, 0.045), "yellow"),
                 *[ball((x * 0.07, 0.48, 0), (0.08, 0.04, 0.045), "yellow", rotation(z=x * 28)) for x in (-1, 1)])


def rotor():
    return thing(ball((0, 0.03, 0), (0.26, 0.014, 0.05), "orange"), ball((0, 0.04, 0), 0.04, "yellow"))
