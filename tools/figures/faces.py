"""Eyes and other parts of a round head. Parts that a mood doesn't show are moved into the head."""
import math

import numpy as np

from rig import HEAD, LIDS
from solids import ball, rope, rotation, shares, vector

DARK = "#3a2233"


class Head:
    def __init__(self, centre, size):
        self.centre, self.size = vector(*centre), vector(*size)

    def at(self, right, up, out=0.0):
        """Returns a point on the head. Its direction is in degrees from the tip of the nose."""
        return self.centre + self.facing(right, up)[:, 2] * (self.size + out)

    def facing(self, right, up, roll=0):
        return rotation(-up, right, roll)

    def spot(self, right, up, size, colour, out=0.0, roll=0):
        return ball(self.at(right, up, out), size, colour, self.facing(right, up, roll))

    def paint(self, right, up, wide, high, colour, out=0.0):
        """Returns a flat spot. It is shaded like the head around it."""
        spot = self.spot(right, up, (wide, high, 0.008), colour, out - 0.002)
        spot.lit_from = self.centre
        return spot

    def arc(self, right, up, wide, bow, radius, colour, slant=0.0, out=0.0):
        """Returns a curved line. Its middle is `bow` degrees above its ends."""
        parts = shares(6, -1, 1)
        return rope([self.at(right + wide * s, up + bow * (1 - s * s) + slant * s, out) for s in parts],
                    [radius * (1 - 0.3 * s * s) for s in parts], colour)

    def add_eye_bones(self, rig, up):
        place = self.at(0, up)
        rig.chain(HEAD, ("Eyes", place), (LIDS, place))
        rig.chain(HEAD, ("Glad", place))

    def add_eyes(self, body, apart, up, size):
        for side in (-1, 1):
            centre, turn = self.at(side * apart, up, -size * 0.12), self.facing(side * apart, up)
            body.add(LIDS, ball(centre, (size * 0.74, size, size * 0.42), DARK, turn),
                     ball(centre + turn @ vector(0.22, 0.38, 0.33) * size, (size * 0.27, size * 0.3, size * 0.12), "white", turn))
            wide = math.degrees(size * 0.85 / self.size[0])
            body.add("Glad", self.arc(side * apart, up - wide * 0.3, wide, wide * 0.8, size * 0.24, DARK))

    def show(self, pose, bone, shown):
        pose.shifts[bone] = pose.shifts[bone] + vector(0, 0, -self.size[2] * 0.2 * np.clip(2 - 2 * shown * 1.6, 0, 1))

    def set_eyes(self, pose, wide, glad):
        pose.scales["Eyes"] = vector(1, wide, 1)
        self.show(pose, "Eyes", 1 - glad)
        self.show(pose, "Glad", glad)
