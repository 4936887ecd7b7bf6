"""Bones, the solids that are attached to them, and poses."""
import dataclasses
import math
import typing

import numpy as np

from solids import swing, unit, vector

ROOT, PELVIS, SPINE, CHEST, NECK, HEAD = (f"Bip001{end}" for end in ("", " Pelvis", " Spine", " Spine1", " Neck", " Head"))
LINKS = ("link_R", "link_L", "link01")
LIDS = "Lids"  # the game moves the eyelids itself, so no clip does
SIDES = (("L", -1), ("R", 1))
RATE = 30  # frames per second


class Rig:
    """The bones of a body. At rest, no bone is rotated."""

    def __init__(self):
        self.parents, self.places = {}, {}

    def chain(self, parent, *bones):
        """Adds bones as (name, position). Each is the parent of the next."""
        for name, place in bones:
            self.parents[name], self.places[name] = parent, vector(*place)
            parent = name

    def path(self, bone):
        return f"{self.path(self.parents[bone])}/{bone}" if self.parents[bone] else bone

    def offset(self, bone):
        return self.places[bone] - self.places.get(self.parents[bone], 0)


def spine(pelvis, chest, neck, head):
    """Returns a rig with the bones that the game expects in every character."""
    rig = Rig()
    rig.chain(None, (ROOT, pelvis), (PELVIS, pelvis), (SPINE, pelvis), (CHEST, chest), (NECK, neck), (HEAD, head))
    for link in LINKS:
        rig.chain(None, (link, (0, 0, 0)))
    return rig


class Pose:
    """The rotation, offset and scale of each bone, relative to its parent."""

    def __init__(self, rig):
        self.rig = rig
        self.turns = {bone: np.eye(3) for bone in rig.parents}
        self.shifts = {bone: np.zeros(3) for bone in rig.parents}
        self.scales = {bone: np.ones(3) for bone in rig.parents}

    def world(self, bone):
        if bone is None:
            return np.eye(3), np.zeros(3)
        turn, place = self.world(self.rig.parents[bone])
        return turn @ self.turns[bone] * self.scales[bone], place + turn @ (self.rig.offset(bone) + self.shifts[bone])

    def carried(self, bone, points):
        """Returns the positions to which the bone moves these points of the resting body."""
        turn, place = self.world(bone)
        return (np.array(points) - self.rig.places[bone]) @ turn.T + place

    def aim(self, bone, turn):
        self.turns[bone] = self.world(self.rig.parents[bone])[0].T @ turn

    def reach(self, upper, lower, end, target, bend):
        """Moves the end of a limb as close to the target as possible. Its joint bends towards `bend`."""
        turn, start = self.world(self.rig.parents[upper])[0], self.world(upper)[1]
        first, second = np.linalg.norm(self.rig.offset(lower)), np.linalg.norm(self.rig.offset(end))
        way, far = unit(target - start), min(np.linalg.norm(target - start), (first + second) * 0.999)
        along = (first ** 2 - second ** 2 + far ** 2) / (2 * far)
        joint = way * along + unit(bend - way * (bend @ way)) * math.sqrt(max(first ** 2 - along ** 2, 0))
        self.turns[upper] = swing(self.rig.offset(lower), turn.T @ joint)
        self.turns[lower] = swing(self.rig.offset(end), self.world(upper)[0].T @ (way * far - joint))

    def put(self, link, place, turn):
        self.shifts[link], self.turns[link] = place, turn


class Body:
    def __init__(self, rig=None):
        self.rig, self.parts = rig, []

    def add(self, bone, *solids):
        self.parts += [(solid, bone, bone, np.zeros(len(solid.points))) for solid in solids]

    def add_between(self, upper, lower, top, bottom, *solids, most=1.0):
        """Adds solids that follow both bones: the upper bone above the height `top`, the lower one below `bottom`, and a
        mix in between."""
        for solid in solids:
            share = np.clip((top - solid.points[:, 1]) / (top - bottom), 0, 1)
            self.parts.append((solid, upper, lower, ease(share) * most))


def ease(share):
    return share * share * (3 - 2 * share)


def wave(share, times=1, late=0.0):
    return math.sin(2 * math.pi * (share * times - late))


def keyed(rest, *keys):
    """Returns a motion through pairs (share of the time, values). It begins and ends at rest unless a key says
    otherwise."""
    stops = sorted({0: {}, 1: {}, **dict(keys)}.items())

    def at(share):
        (start, before), (end, after) = next(pair for pair in zip(stops, stops[1:]) if share <= pair[1][0])
        part = ease((share - start) / (end - start))
        return {name: np.array(before.get(name, rest[name])) * (1 - part) + np.array(after.get(name, rest[name])) * part
                for name in rest}
    return at


def step(share, stride, planted, lift):
    """Returns (height, distance ahead) of a foot. `planted` is the share of the cycle in which it is on the ground. In one
    cycle, the body moves by `stride`."""
    share %= 1
    half = stride * planted / 2
    if share < planted:
        return 0, half - stride * share
    part = (share - planted) / (1 - planted)
    return lift * math.sin(math.pi * part ** 0.8), half * (2 * ease(part) - 1) - 0.25 * half * wave(part)


@dataclasses.dataclass
class Move:
    frames: int
    values: typing.Callable  # argument: progress of the clip, from 0 to 1; returns the values for the Pose
    loops: bool = False
    keys: tuple = ()  # (frame, event, parameter)
    lead_in: str = ""
    then: str = ""


@dataclasses.dataclass
class Kind:
    """A kind of character, with the rig and clips that all of them share."""
    name: str
    rig: Rig
    rest: dict
    posed: typing.Callable  # argument: values; returns the Pose
    moves: dict
    turns: dict  # key: end of the clip's name; value: function that returns a Move, argument: degrees

    def pose(self, values):
        return self.posed({**self.rest, **values})
