"""Clouds of cotton wool over what is not reached yet, and a mask that tells to which of the four zones each puff belongs."""
import random

import numpy
from PIL import Image, ImageFilter

from baking import write
from house.render import png
from trip import light
from trip.land import MIDDLE, TALL, WIDE, Land

PIXELS = 50  # a unit; soft things need no more
ZONES = [(11.9, 4.9), (4.9, -2.2), (-2.2, -9.4), (-9.4, -21)]  # from right to left
COTTON = "texture { pigment { rgb 1 } finish { diffuse 0.56 emission 0.16 } }"
PLAIN = "texture { pigment { rgb <%d, %d, %d> } finish { emission 1 diffuse 0 ambient 0 } }"


def puffs(land):
    """Those of each zone; the small ones sit on the large ones."""
    dice, zones = random.Random(3), []
    for right, left in ZONES:
        zones.append([])
        for _ in range(int((right - left) * 30)):
            x, z, size = dice.uniform(left, right), dice.uniform(-3, 27), dice.uniform(0.5, 1.05)
            high = max(land.at(land.heights, x, max(z, 0)), 0) * 0.55 + 2.6
            zones[-1] += [f"sphere {{ 0, 1 scale <{wide * 1.2:.2f},{wide * 0.72:.2f},{wide:.2f}> translate <{x + right_of:.2f},{high + above:.2f},{z:.2f}> }}"
                          for wide, right_of, above in ((size, 0, 0), (size * 0.6, size * dice.uniform(-0.8, 0.8), size * 0.35))]
    return zones


def picture(zones):
    """On the ground's sky, in the ground's light."""
    scene = light.RADIOSITY + light.DAYLIGHT + "union { " + "\n".join(puff for zone in zones for puff in zone) + COTTON + " }"
    return light.by_day(light.trace(scene, (0, 0.5 * MIDDLE), (WIDE, TALL), PIXELS, "+UA", "+A0.2", "+AM2", "+R2"), 0.45)


def mask(zones):
    """The first three zones are its colours, and the fourth is what these leave: pictures are multiplied by their alpha on the way to the screen."""
    scene = "\n".join("union { " + "\n".join(zone) + PLAIN % tuple(int(number == one) for one in range(3)) + " }" for number, zone in enumerate(zones))
    flat = numpy.asarray(light.trace(scene, (0, 0.5 * MIDDLE), (WIDE, TALL), PIXELS, "+UA", "-A"), "float32") / 255
    covered = flat[..., 3]
    weights = numpy.stack([*(flat[..., i] * covered for i in range(3)), covered * (1 - flat[..., :3].sum(2))], 2)
    result = numpy.zeros_like(weights[..., :3])
    missing = numpy.ones(covered.shape, bool)
    for reach in (1.2, 6, 40):  # edges take the zone of the puff that they belong to
        near = numpy.stack([_blurred(weights[..., i], reach) for i in range(4)], 2)
        total = near.sum(2)
        known = missing & (total > 0.02)
        result[known] = (near[..., :3] / numpy.maximum(total, 1e-6)[..., None])[known]
        missing &= ~known
    return Image.fromarray((result * 255 + 0.5).clip(0, 255).astype("uint8"))


def _blurred(field, reach):
    return numpy.asarray(Image.fromarray((field * 255).astype("uint8")).filter(ImageFilter.GaussianBlur(reach)), "float32") / 255


def make(folder):
    zones = puffs(Land())
    write(folder / "Resources/Pictures/Trip/Clouds.png", png(picture(zones)))
    write(folder / "Resources/Pictures/Trip/CloudZones.png", png(mask(zones)))
