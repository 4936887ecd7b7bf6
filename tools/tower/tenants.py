"""Makes the tower's tenants: characters in parts, which a skeleton moves."""
import io

import cast
import moves
import numpy as np
import people
import portraits
from picture import Atlas, write_json
from PIL import Image, ImageDraw, ImageFilter, ImageOps
from rig import HEAD, Body
from solids import rotation

CAST = {"Fenn": cast.fenn, "Wanda": cast.wanda, "Teaman": people.teaman, "Mender": people.mender, "Clockmaker": people.clockmaker, "Musician": people.musician,
        "Painter": people.painter, "Stargazer": people.stargazer}  # config sheets contain the index of a resident in this order
METRE = 156  # pixels per metre; a little more than for the rooms, so that the residents look like toy figures
VIEW, MIDDLE = 2.1, 0.92
FACES = {"Head": {}, "Talking": dict(mouth=0.9, brows=0.6), "Blinking": dict(eyes=0.08), "Startled": dict(eyes=1.25, mouth=1, pout=1, brows=1.5)}
LIMBS = {f"{limb}{side}": [f"{bone}{side}" for bone in bones] for side in "LR"
         for limb, bones in (("Arm", ("Arm", "Forearm", "Hand")), ("Leg", ("Thigh", "Calf", "Foot")))}


def _limb_of(rig, bone):
    for limb, bones in LIMBS.items():
        if bone in bones:
            return limb
    while bone and bone != HEAD:
        bone = rig.parents[bone]
    return "Head" if bone else "Trunk"


def _render(body, pose):
    """Renders a character who looks to the right. The middle of the picture is the character's middle."""
    picture = portraits.render(portraits.scene(body, pose, MIDDLE, VIEW), round(VIEW * METRE))
    return ImageOps.mirror(Image.open(io.BytesIO(picture)).convert("RGBA"))


def _on_canvas(body, point):
    """Returns a position in pixels from the lower left corner, and the distance from the camera."""
    centre = np.array([0, MIDDLE, body.rig.places[HEAD][2] * 0.6])
    x, y, z = (rotation(x=-10) @ rotation(y=198)) @ (point - centre)
    return (VIEW / 2 - x) * METRE, (VIEW / 2 + y) * METRE, z


def _parts(body, atlas):
    """Returns the pictures of the skeleton's parts, positioned at their joints."""
    joints = {"Trunk": body.rig.places["Bip001 Pelvis"], "Head": body.rig.places["Bip001 Neck"], **{f"Arm{side}": body.rig.places[f"Arm{side}"] for side in "LR"},
              **{f"Leg{side}": body.rig.places[f"Thigh{side}"] for side in "LR"}}
    at = {part: _on_canvas(body, place) for part, place in joints.items()}
    pictures = {}
    for part in joints:
        alone = Body(body.rig)
        alone.parts = [one for one in body.parts if _limb_of(body.rig, one[1]) == part]
        for face, mood in (FACES if part == "Head" else {part: {}}).items():
            atlas.add(face, _render(alone, moves.HUMAN.pose(mood)))
            pictures[face] = atlas.joined(face, at[part][0], at[part][1])
    return at, pictures


def _shadow():
    picture = Image.new("RGBA", (128, 32), (42, 20, 64, 0))
    mask = Image.new("L", picture.size)
    ImageDraw.Draw(mask).ellipse((12, 7, 116, 25), 105)
    picture.putalpha(mask.filter(ImageFilter.GaussianBlur(4)))
    return picture


def keys(length, *values):
    return [[round(length * i / (len(values) - 1), 3), *(value if isinstance(value, tuple) else (value,))] for i, value in enumerate(values)]


def _face(*changes):
    return {"head": {"picture": [list(change) for change in changes]}}


def _animations(near, far):
    """Returns the animations. `near` and `far`: the arm that is closer to the camera, and the other one."""
    breath = {"trunk": {"scale": keys(2.4, (1, 1), (1.01, 1.018), (1, 1))}, "head": {"move": keys(2.4, (0, 0), (0, 2), (0, 0))}}
    walk, legs = 0.72, (f"leg{near}", f"leg{far}")
    return {
            "Idle0": {"length": 2.4, "loop": True, "slots": _face([0, "Head"], [1.5, "Blinking"], [1.62, "Head"]),
                      "bones": {**breath, f"arm{near}": {"turn": keys(2.4, 0, 3, 0)}, f"arm{far}": {"turn": keys(2.4, 0, -3, 0)}}},
            "Idle1": {"length": 3, "loop": True, "slots": _face([0, "Head"], [0.9, "Blinking"], [1.0, "Head"], [2.3, "Blinking"], [2.4, "Head"]),
                      "bones": {"head": {"turn": [[0, 0], [0.5, 7], [1.3, 7], [1.8, -8], [2.6, -8], [3, 0]]},
                                "body": {"turn": [[0, 0], [0.5, -1.5], [1.3, -1.5], [1.8, 2], [2.6, 2], [3, 0]]},
                                f"arm{far}": {"turn": [[0, 0], [0.5, 62], [0.8, 50], [1.1, 62], [1.5, 0], [3, 0]]}}},
            "Speak": {"length": 1.8, "loop": True, "slots": _face(*[[round(i * 0.15, 2), "Talking" if i % 2 == 0 and i != 6 else "Head"] for i in range(12)]),
                      "bones": {"head": {"turn": keys(1.8, 0, 4, -3, 5, 0), "move": keys(1.8, (0, 0), (0, 3), (0, 0), (0, 3), (0, 0))},
                                "body": {"turn": keys(1.8, 0, -2, 1, 0)},
                                f"arm{far}": {"turn": keys(1.8, 10, 66, 34, 74, 10)}, f"arm{near}": {"turn": keys(1.8, 0, -14, 20, 0)}}},
            "Walk": {"length": walk, "loop": True, "slots": _face([0, "Head"]),
                     "bones": {legs[0]: {"turn": keys(walk, 0, 24, 0, -24, 0), "move": keys(walk, (0, 0), (0, 0), (0, 0), (0, 5), (0, 0))},
                               legs[1]: {"turn": keys(walk, 0, -24, 0, 24, 0), "move": keys(walk, (0, 0), (0, 5), (0, 0), (0, 0), (0, 0))},
                               f"arm{near}": {"turn": keys(walk, 0, -20, 0, 20, 0)}, f"arm{far}": {"turn": keys(walk, 0, 20, 0, -20, 0)},
                               "body": {"move": keys(walk, (0, 3), (0, -1), (0, 3), (0, -1), (0, 3)), "turn": keys(walk, -2, -3, -2)},
                               "head": {"turn": keys(walk, 1, -1, 1)}}},
            "Hit": {"length": 0.75, "slots": _face([0, "Startled"], [0.62, "Head"]),
                    "bones": {"root": {"scale": [[0, 1, 1], [0.08, 1.08, 0.9], [0.24, 0.95, 1.07], [0.46, 1.07, 0.93], [0.6, 1, 1]],
                                       "move": [[0.06, 0, 0], [0.26, 0, 34], [0.44, 0, 0]]},
                              "shadow": {"scale": [[0.06, 1, 1], [0.26, 0.7, 0.7], [0.44, 1, 1]]},
                              f"arm{near}": {"turn": [[0.05, 0], [0.22, -105], [0.5, -70], [0.75, 0]]},
                              f"arm{far}": {"turn": [[0.05, 0], [0.22, 105], [0.5, 70], [0.75, 0]]}}}}


def write_tenant(out, name, body):
    atlas = Atlas(f"Texture/Tower/Tenants/{name}")
    atlas.add("Shadow", _shadow(), True)
    at, pictures = _parts(body, atlas)
    foot = _on_canvas(body, np.array([0, 0, 0.03]))
    near, far = ("L", "R") if at["ArmL"][2] < at["ArmR"][2] else ("R", "L")

    def bone(part, parent, base):
        return {"name": part[0].lower() + part[1:], "parent": parent, "at": [round(at[part][i] - base[i], 1) for i in (0, 1)]}
    bones = [{"name": "shadow"}, {"name": "root"}, {"name": "body", "parent": "root"}, bone("LegL", "root", foot), bone("LegR", "root", foot),
             bone("Trunk", "body", foot),
             *[bone(part, "trunk", at["Trunk"]) for part in ("Head", "ArmL", "ArmR")]]
    slots = [{"name": "shadow", "bone": "shadow", "picture": "Shadow"}]
    slots += [{"name": part[0].lower() + part[1:], "bone": part[0].lower() + part[1:], "picture": part}
              for part in (f"Arm{far}", f"Leg{far}", f"Leg{near}", "Trunk", f"Arm{near}", "Head")]
    write_json(out / f"Prefabs/PocketBuilding/Dummies/{name}.skeleton",
               {"atlas": atlas.path, "mix": 0.15, "bones": bones, "slots": slots, "pictures": {"Shadow": {"sprite": "Shadow"}, **pictures},
                "animations": _animations(near, far)})
    atlas.write(out)


def works(out):
    """Returns the jobs that can run in parallel."""
    for name, make in CAST.items():
        yield write_tenant, out, name, make()
