"""The moves of people. Values that a move doesn't set are those of human.REST."""
import math

import human
from rig import RATE, Kind, Move, ease, keyed, step, wave
from solids import rotation, vector

WALK, RUN = 2.0, 3.6  # metres per second; at these speeds the feet don't slide
PARTNER = 0.8  # metres between two characters when one hands something to the other


def hands(x, y, z):
    return dict(handL=(-x, y, z), handR=(x, y, z))


def through(*keys):
    return keyed(human.REST, *keys)


def over(base, motion):
    return lambda s: {**motion(s), **base}


def hold_pose(values, extra=lambda s: {}, come=0.2, go=0.8):
    """Returns a motion into a pose and back. `extra` adds movement within the pose."""
    return lambda s: through((come, {**values, **extra(s)}), (go, {**values, **extra(s)}))(s)


def idle(s):
    breath = wave(s)
    return dict(root=(0, -0.01 + 0.005 * breath, 0), chest=(-1.2 * breath, 0, 0), head=(1.5 * wave(s, late=0.15), 0, 0),
                **hands(0.275 + 0.006 * breath, 0.54, 0.04))


def gait(frames, speed, planted, lift, lean, swing, elbows):
    def values(s):
        feet = {}
        for name, x, late in (("footL", -0.085, 0), ("footR", 0.085, 0.5)):
            height, ahead = step(s + late, speed * frames / RATE, planted, lift)
            feet[name] = (x, height, ahead, -height * ahead * 1300, 0)
        arm = wave(s, late=-0.25)
        return dict(feet, root=(-0.008 * wave(s), -0.04 + 0.018 * wave(s, 2, planted - 0.25), 0), hips=(lean / 2, 7 * arm, 0),
                    chest=(lean / 2, -15 * arm, 1.5 * wave(s)), head=(-lean * 0.7 + 1.5 * wave(s, 2, 0.3), 7 * arm, 0),
                    handL=(-0.26, elbows - 0.03 * arm, 0.05 - swing * arm), handR=(0.26, elbows + 0.03 * arm, 0.05 + swing * arm))
    steps = tuple((frame, "PlayStepAudio", "Play_Footstep") for frame in (1, frames // 2 + 1))
    return Move(frames, values, True, steps)


def turn(degrees, base={}):
    """Returns a turn. The inner foot moves first."""
    def values(s):
        feet = {}
        for name, x in (("footL", -1), ("footR", 1)):
            part = min(max((s - (0 if x * degrees > 0 else 0.3)) / 0.7, 0), 1)
            yaw = degrees * ease(part)
            place = rotation(y=yaw) @ vector(x * 0.095, 0.05 * math.sin(math.pi * part) * min(abs(degrees) / 90, 1), 0)
            feet[name] = (*place, 0, yaw + x * 7)
        ahead = math.sin(math.pi * s)
        return dict(feet, yaw=degrees * ease(s), head=(0, degrees * 0.16 * ahead, 0), root=(0, -0.01 - 0.012 * ahead, 0), **base)
    return Move(12, values)


def talk(s):
    return dict(mouth=0.4 + 0.4 * wave(s, 6) * (0.7 + 0.3 * wave(s, 2)), head=(3 * wave(s, 3), 5 * wave(s), 3 * wave(s, late=0.2)), brows=0.5 + 0.5 * wave(s, 2),
                chest=(1, 4 * wave(s), 0), handR=(0.29 + 0.04 * wave(s), 0.74 + 0.04 * wave(s, 3), 0.24), handL=(-0.29, 0.62 + 0.05 * wave(s, late=0.4), 0.14))


def greeting(side):
    hand = "handR" if side > 0 else "handL"
    return hold_pose(dict(head=(-6, side * 22, -side * 7), chest=(0, side * 12, side * 4), glad=1, mouth=0.8, brows=1),
                lambda s: {hand: (side * (0.41 + 0.07 * wave(s, 4)), 1.16, 0.14)}, 0.16, 0.84)


def cheer(s):
    jump = abs(wave(min(max((s - 0.16) / 0.6, 0), 1)))
    return dict(root=(0, 0.2 * jump - 0.05, 0), footL=(-0.095, 0.2 * jump ** 1.5, 0, 25 * jump, -7), footR=(0.095, 0.2 * jump ** 1.5, 0, 25 * jump, 7),
                **hands(0.42, 1.05 + 0.14 * jump, 0.1))


def hammer(s):
    raised = ease(s / 0.7) if s < 0.7 else 1 - ((s - 0.7) / 0.3) ** 2
    return dict(handR=(0.2 + 0.14 * raised, 0.8 + 0.26 * raised, 0.32 - 0.12 * raised), grip=(70 - 95 * raised, -15, 0), handL=(-0.1, 0.8, 0.32),
                chest=(10 - 10 * raised, 12 * raised - 4, 0), head=(8, 0, 0), worry=-0.4, footL=(-0.11, 0, 0.07, 0, -7), root=(0, -0.02, 0))


def sweep(s):
    swish = wave(s)
    return dict(handR=(0.04, 0.68, 0.25), handL=(-0.07, 0.84, 0.19), grip=(-24, 22 * swish, 26 + 14 * swish), chest=(10, 22 * swish, 0), head=(10, -8 * swish, 0),
                root=(0.015 * swish, -0.02, 0), footL=(-0.13, 0, 0, 0, -12), footR=(0.13, 0, 0, 0, 12))


CARRY = dict(hands(0.215, 0.73, 0.31), both=1, chest=(-4, 0, 0))
HOLD = dict(handR=(0.2, 0.76, 0.26))
HANG = dict(hands(0.16, 1.22, 0.24), root=(0, 0.03, 0.04), footL=(-0.095, 0.03, 0, 22, -7), footR=(0.095, 0.03, 0, 22, 7), head=(-14, 0, 0))
STOOP = dict(hands(0.215, 0.6, 0.26), both=1, root=(0, -0.25, -0.06), hips=(22, 0, 0), chest=(14, 0, 0), head=(-14, 0, 0))
OFFER = dict(handR=(0.03, 0.84, 0.33), chest=(9, 0, 0), head=(-8, 0, 0), brows=1)
OFFER_BOX = dict(CARRY, chest=(9, 0, 0), head=(-8, 0, 0), **hands(0.215, 0.82, 0.36))
# Seats are higher than the characters' knees, so they jump onto them, and their legs dangle.
SEATED = dict(hands(0.17, 0.64, 0.17), root=(0, 0.05, -0.52), hips=(-5, 0, 0), chest=(4, 0, 0), footL=(-0.1, 0.3, -0.22, -12, -7), footR=(0.1, 0.3, -0.22, -12, 7))
CROUCH = dict(hands(0.27, 0.58, -0.12), root=(0, -0.11, -0.05), hips=(14, 0, 0), head=(-8, 0, 0))
HOP = dict(hands(0.36, 0.74, 0.05), root=(0, 0.17, -0.32), footL=(-0.1, 0.3, -0.12, 10, -7), footR=(0.1, 0.3, -0.12, 10, 7))
THINK = dict(handR=(0.09, 0.95, 0.24), handL=(0.02, 0.72, 0.2), head=(-5, -8, 9), pout=1, brows=0.7, worry=0.3)
SURPRISE = dict(hands(0.3, 0.98, 0.2), eyes=1.25, mouth=1, pout=1, brows=1.5, chest=(-7, 0, 0))
SAD = dict(hands(0.2, 0.54, 0.1), pout=1, worry=1, brows=0.4, eyes=0.85, head=(12, 0, 5), chest=(6, 0, 0))
CROSS = dict(hands(0.23, 0.64, 0.03), pout=1, worry=-1, brows=-0.5, eyes=0.75, chest=(4, 0, 0))
JOY = dict(glad=1, mouth=1, brows=1)
MEETING = dict(partner=PARTNER)
HANDING = ((5, "TriggerRecieveAnimation", ""), (21, "PassLinkObject", ""))


def dangling(s):
    return dict(SEATED, head=(1.5 * wave(s), 0, 2 * wave(s)), footL=(-0.1, 0.3 + 0.012 * wave(s), -0.22 + 0.04 * wave(s), -12, -7),
                footR=(0.1, 0.3 - 0.012 * wave(s), -0.22 - 0.04 * wave(s), -12, 7))


def sip(base):
    return through((0, {**base, **HOLD}), (1, {**base, **HOLD}),
                   *[(s, dict(base, handR=(0.04, 1.0, 0.31), grip=(-30, 0, 0), head=(-4, 0, 0), glad=1)) for s in (0.35, 0.7)])


_walk = gait(16, WALK, 0.42, 0.1, 5, 0.15, 0.58)
MOVES = {
    "zhanli": Move(42, idle, True),
    "zoulu": _walk,
    "paobu": gait(14, RUN, 0.27, 0.19, 14, 0.17, 0.72),
    "tixiangzizoulu": Move(16, over(dict(CARRY, hips=(0, 0, 0), head=(0, 0, 0)), _walk.values), True, _walk.keys),
    "jingtou_R": Move(48, greeting(1)),
    "jingtou_L": Move(48, greeting(-1)),
    "wave": Move(48, over(dict(head=(-4, 0, -6)), greeting(1))),
    "talk": Move(54, talk, True),
    "nod": Move(30, hold_pose(dict(glad=1), lambda s: dict(head=(5 + 10 * wave(s, 2.5, 0.3), 0, 0)))),
    "shake": Move(33, hold_pose(dict(pout=1, worry=0.6), lambda s: dict(head=(3, 20 * wave(s, 3), 0)))),
    "shrug": Move(39, hold_pose(dict(hands(0.43, 0.84, 0.16), head=(0, 0, 10), brows=1.3, worry=0.7, pout=1), come=0.3, go=0.7)),
    "point": Move(42, hold_pose(dict(handR=(0.24, 1.0, 0.38), chest=(3, -14, 0), head=(0, 12, 0), brows=1, mouth=0.6))),
    "think": Move(60, hold_pose(THINK, lambda s: dict(head=(-5, -8 + 6 * wave(s), 9)))),
    "look": Move(66, hold_pose(dict(brows=1), lambda s: dict(head=(-6, 34 * wave(s), 0), chest=(0, 14 * wave(s, late=0.04), 0)), 0.1, 0.9)),
    "surprised": Move(39, through((0.14, dict(SURPRISE, root=(0, 0.07, -0.03), footL=(-0.1, 0.08, 0, 20, -7), footR=(0.1, 0.08, 0, 20, 7))), (0.28, SURPRISE), (0.75, SURPRISE))),
    "laugh": Move(48, hold_pose(dict(JOY, **hands(0.15, 0.68, 0.19)), lambda s: dict(chest=(-6 + 3 * wave(s, 6), 0, 0), head=(-8 + 3 * wave(s, 6, 0.2), 0, 4)), 0.15, 0.85)),
    "cheer": Move(42, hold_pose(JOY, cheer, 0.14, 0.8)),
    "clap": Move(45, hold_pose(JOY, lambda s: hands(0.1 + 0.05 * wave(s, 5), 0.86, 0.28), 0.15, 0.85)),
    "sad": Move(60, hold_pose(SAD, come=0.25)),
    "cross": Move(54, hold_pose(CROSS, lambda s: dict(footR=(0.12, 0.012 + 0.012 * wave(s, 5), 0.05, -12 - 12 * wave(s, 5), 18)))),
    "hammer": Move(15, hammer, True),
    "sweep": Move(33, sweep, True),
    "hold": Move(42, over(HOLD, idle), True),
    "read": Move(48, over(dict(handR=(0.11, 0.82, 0.3), handL=(-0.08, 0.82, 0.3), grip=(40, 0, 25)), lambda s: dict(head=(16, 6 * wave(s), 0), brows=0.6)), True),
    "drink": Move(54, sip({})),
    "carry": Move(42, over(CARRY, idle), True),
    "pick_up": Move(36, through((0.4, STOOP), (0.52, STOOP), (1, CARRY)), keys=((14, "BindFacility", ""), (14, "ShowLinkObj", "box"))),  # the furniture replaces the box
    "put_down": Move(36, through((0, CARRY), (0.48, STOOP), (0.6, STOOP)), keys=((19, "HideLinkObj", ""),)),
    "hang_up": Move(30, through((0, HOLD), (0.7, HANG), (1, HANG)), keys=((28, "HideLinkObj", ""),)),
    "hand_over": Move(39, over(MEETING, through((0, HOLD), (0.42, OFFER), (0.62, OFFER))), keys=HANDING),
    "receive": Move(33, through((0.4, OFFER), (0.56, OFFER), (1, HOLD))),
    "hand_over_box": Move(39, over(MEETING, through((0, CARRY), (0.42, OFFER_BOX), (0.62, OFFER_BOX))), keys=HANDING),
    "receive_box": Move(33, through((0.4, OFFER_BOX), (0.56, OFFER_BOX), (1, CARRY))),
    "sit_down": Move(24, through((0.3, CROUCH), (0.62, HOP), (0.84, dict(SEATED, root=(0, 0.025, -0.52))), (1, SEATED)), lead_in="sit_down", then="sit"),
    "sit": Move(48, dangling, True, lead_in="sit_down", then="sit"),
    "sit_talk": Move(54, lambda s: {**dangling(s), **talk(s), "handL": SEATED["handL"]}, True, lead_in="sit_down", then="sit"),
    "sit_drink": Move(54, sip(SEATED), lead_in="sit_down", then="sit"),
}

HUMAN = Kind("Ansel", human.RIG, human.REST, human.posed, MOVES, {"": turn, "_box": lambda degrees: turn(degrees, CARRY)})

MOODS = {
    "": dict(head=(0, 0, 3)),
    "_happy": dict(JOY, head=(-3, 0, -6), handR=(0.42, 1.12, 0.16)),
    "_surprised": SURPRISE,
    "_sad": dict(SAD, head=(7, 0, 6)),
    "_thinking": THINK,
    "_cross": CROSS,
}
