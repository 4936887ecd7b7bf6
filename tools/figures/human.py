"""The rig that all people share, its poses, and the body that wears the clothes."""
import numpy as np

from faces import Head
from rig import CHEST, HEAD, PELVIS, ROOT, SIDES, Body, Pose, spine
from solids import ball, rope, rotation, swing, turned, vector

SKULL = Head((0, 1.235, 0.01), (0.29, 0.262, 0.262))
ANKLE, HIP, DEPTH = 0.075, 0.54, 0.82
EYES_UP, MOUTH_UP = -3, -25

RIG = spine((0, HIP, 0), (0, 0.68, 0), (0, 0.98, 0), (0, 1.0, 0))
SKULL.add_eye_bones(RIG, EYES_UP)
RIG.chain(PELVIS, ("Skirt", (0, HIP, 0)))
for _bone in ("Smile", "Pout", "Mouth"):
    RIG.chain(HEAD, (_bone, SKULL.at(0, MOUTH_UP)))
for _side, _x in SIDES:
    RIG.chain(HEAD, (f"Brow{_side}", SKULL.at(_x * 22, 14)))
    RIG.chain(CHEST, (f"Arm{_side}", (_x * 0.175, 0.9, 0)), (f"Forearm{_side}", (_x * 0.235, 0.725, 0)), (f"Hand{_side}", (_x * 0.3, 0.535, 0)))
    RIG.chain(PELVIS, (f"Thigh{_side}", (_x * 0.088, HIP, 0)), (f"Calf{_side}", (_x * 0.088, 0.305, 0)), (f"Foot{_side}", (_x * 0.088, ANKLE, 0)))

REST = dict(
    root=(0, -0.006, 0), yaw=0, hips=(0, 0, 0), chest=(0, 0, 0), head=(0, 0, 0),
    handL=(-0.27, 0.54, 0.04), handR=(0.27, 0.54, 0.04),  # relative to the chest in its rest pose
    footL=(-0.095, 0, 0, 0, -7), footR=(0.095, 0, 0, 0, 7),  # position, pitch and yaw
    grip=(0, 0, 0),  # rotation of the prop in the right hand
    both=0,  # 1: the bone link_L is between the hands
    partner=0,  # metres ahead at which the bone link01 is placed, facing back
    eyes=1, glad=0, mouth=0, pout=0, brows=0, worry=0)


def posed(values):
    pose = Pose(RIG)
    pose.shifts[ROOT], pose.turns[ROOT] = vector(*values["root"]), rotation(y=values["yaw"])
    pose.turns[PELVIS], pose.turns[CHEST] = rotation(*values["hips"]), rotation(*values["chest"])
    pose.turns[HEAD] = rotation(*values["head"]) @ rotation(x=-12)  # looks up a little, because the camera looks down
    for side, x in SIDES:
        _limbs(pose, side, x, values["hand" + side], values["foot" + side])
    knees = sum(pose.turns["Thigh" + side] @ vector(0, -1, 0) for side, _ in SIDES)
    pose.turns["Skirt"] = swing(vector(0, -1, 0), knees + (0, -0.3, 0))
    _face(pose, values)
    _links(pose, values)
    return pose


def _limbs(pose, side, x, hand, foot):
    pose.reach("Arm" + side, "Forearm" + side, "Hand" + side, pose.carried(CHEST, hand), pose.world(CHEST)[0] @ vector(x * 0.7, -0.6, -0.5))
    turn = rotation(foot[3], foot[4])
    pose.reach("Thigh" + side, "Calf" + side, "Foot" + side, vector(*foot[:3]) + (0, ANKLE, 0), rotation(y=foot[4]) @ vector(0, 0.3, 1))
    pose.aim("Foot" + side, turn)


def _face(pose, values):
    SKULL.set_eyes(pose, values["eyes"], values["glad"])
    speaks = min(values["mouth"] * 3, 1)
    pose.scales["Mouth"] = vector(1 - 0.4 * values["pout"], max(values["mouth"], 0.3), 1)
    SKULL.show(pose, "Mouth", speaks)
    SKULL.show(pose, "Smile", (1 - speaks) * (1 - values["pout"]))
    SKULL.show(pose, "Pout", (1 - speaks) * values["pout"])
    for side, x in SIDES:
        pose.shifts["Brow" + side] = vector(0, 0.02, -0.006) * values["brows"]
        pose.turns["Brow" + side] = SKULL.facing(x * 22, 14, -x * 20 * values["worry"]) @ SKULL.facing(x * 22, 14).T


def _links(pose, values):
    ahead = pose.world(ROOT)[0]
    left, right = (pose.world("Hand" + side)[1] for side, _ in SIDES)
    between = (left + right) / 2
    pose.put("link_R", right, ahead @ rotation(*values["grip"]))
    pose.put("link_L", left + (between - left) * values["both"], ahead)
    if values["partner"]:
        pose.put("link01", vector(0, 0, values["partner"]), rotation(y=180))
    else:
        pose.put("link01", between, ahead)


class Human(Body):
    """A person's body. `stout` scales the width of the trunk."""

    def __init__(self, skin, brows, stout=1.0):
        super().__init__(RIG)
        self.skin, self.stout = skin, stout
        self._head(brows)

    def girth(self, height):
        """Returns the trunk's radius at this height."""
        slim = np.interp(height, (0.46, 0.5, 0.58, 0.7, 0.84, 0.92, 0.97, 0.99), (0.1, 0.165, 0.188, 0.186, 0.174, 0.15, 0.1, 0.06))
        return slim * (1 + (self.stout - 1) * np.interp(height, (0.46, 0.62, 0.75, 0.97), (0.4, 1, 1, 0)))

    def front(self, right, height, out=0.0):
        """Returns a point on the trunk, `right` degrees from the middle of the chest."""
        return rotation(y=right)[:, 2] * (self.girth(height) + out) * (1, 1, DEPTH) + (0, height, 0)

    def wear(self, *solids):
        self.add_between(CHEST, PELVIS, 0.8, 0.58, *solids)

    def cloth(self, *rows):
        """Returns the rows for patch(), for a piece of cloth on the trunk. `rows`: (height, from, to)."""
        return [(self.girth(height), height, start, end) for height, start, end in rows]

    def trunk(self, top, bottom, waist=0.6):
        heights = sorted({0.46, 0.5, 0.58, 0.7, 0.84, 0.92, 0.97, 0.99, waist})
        self.wear(turned([(self.girth(y), y, *[top] * (y == waist)) for y in heights], bottom, depth=DEPTH))

    def arms(self, sleeve, cuff, hands=None, bare=False):
        for side, x in SIDES:
            shoulder, elbow, hand = (RIG.places[bone + side] for bone in ("Arm", "Forearm", "Hand"))
            way = [shoulder + (hand - shoulder) * share for share in (0, 0.3, 0.48, 0.62, 0.8)]
            rolled = way[2] if bare else way[4]
            along = (hand - shoulder) * 0.03
            self.add_between("Arm" + side, "Forearm" + side, elbow[1] + 0.06, elbow[1] - 0.06,
                        rope(way, (0.06, 0.057, 0.052, 0.047, 0.044), [sleeve] * 3 + [self.skin if bare else sleeve] * 2),
                        ball(rolled + along, (0.06, 0.03, 0.06), cuff, rotation(z=x * 19)))
            self.add("Forearm" + side, ball(hand, (0.054, 0.06, 0.057), hands or self.skin),
                     ball(hand + (-x * 0.018, 0.012, 0.046), 0.024, hands or self.skin))

    def legs(self, colour, shoes, width=1.0, turn_up=None):
        for side, x in SIDES:
            way = [(x * 0.088, y, 0) for y in (0.52, 0.38, 0.305, 0.23, 0.13)]
            self.add_between("Thigh" + side, "Calf" + side, 0.38, 0.23, rope(way, np.array((0.086, 0.075, 0.07, 0.066, 0.06)) * width, colour))
            if turn_up:
                self.add("Calf" + side, ball((x * 0.088, 0.135, 0), (0.074, 0.032, 0.074), turn_up))
            self.add("Foot" + side, ball((x * 0.088, 0.058, 0.04), (0.072, 0.06, 0.118), shoes, square=0.18))

    def _head(self, brows):
        self.add(HEAD, ball(SKULL.centre, SKULL.size, self.skin), SKULL.spot(0, -12, (0.033, 0.026, 0.028), self.skin, -0.004))
        SKULL.add_eyes(self, 22, EYES_UP, 0.05)
        for side, x in SIDES:
            self.add(HEAD, SKULL.spot(x * 88, -10, (0.035, 0.052, 0.04), self.skin), SKULL.paint(x * 37, -18, 0.046, 0.031, "#ffa694"))
            self.add("Brow" + side, SKULL.arc(x * 22, 14, 7, 2, 0.0115, brows, -x))
        self.add("Smile", SKULL.arc(0, MOUTH_UP + 2, 11, -5, 0.0095, "red line"))
        self.add("Pout", SKULL.arc(0, MOUTH_UP - 3, 7, 3, 0.0095, "red line"))
        mouth = SKULL.spot(0, MOUTH_UP - 1, (0.058, 0.052, 0.018), "red line", -0.004)
        mouth.points[:, 1] = np.minimum(mouth.points[:, 1], SKULL.at(0, MOUTH_UP + 3)[1])
        self.add("Mouth", mouth, SKULL.spot(0, MOUTH_UP - 7, (0.031, 0.017, 0.01), "red light", 0.004))
