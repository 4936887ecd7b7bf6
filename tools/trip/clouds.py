"""Makes the clouds that cover places which the player hasn't reached yet, and a mask with the zone (one of four) of each
cloud."""
import random

import numpy
from PIL import Image, ImageFilter

from baking import write
from house.render import png
from trip import light
from trip.land import TALL, WIDE
from trip.places import CLOUD_PIXELS as PIXELS

# The four cloudy zones of the map: x of the right and of the left edge.
ZONES = [(11.9, 4.9), (4.9, -2.2), (-2.2, -9.4), (-9.4, -21)]
SUN = numpy.array([0.42, 0.72, 0.55], "float32")  # direction of the light: right, up, and towards the camera
SHADES = numpy.array([(142, 160, 218), (184, 199, 240), (226, 234, 253), (250, 251, 255), (255, 255, 252)], "float32")
BRIGHTNESS = 0, 0.3, 0.58, 0.82, 1  # brightness at which each shade is used
SHADOW = numpy.array([96, 110, 170], "float32")


def heap(dice, half):
    """Returns the balls that form a cloud, as (x, y, radius): a row of them, and a few on top."""
    count, balls = dice.randint(4, 6), []
    for number in range(count):
        aside = (number + dice.uniform(0.3, 0.7)) / count * 2 - 1
        radius = half * (0.27 + 0.2 * (1 - aside * aside)) * dice.uniform(0.85, 1.15)
        balls.append((aside * half * 0.82, radius * 0.5 - half * (0.02 + 0.1 * abs(aside)), radius))
    for aside in (-0.42, 0, 0.42):
        balls.append(((aside + dice.uniform(-0.12, 0.12)) * half, half * (0.42 - 0.3 * abs(aside) + dice.uniform(-0.04, 0.12)), half * dice.uniform(0.26, 0.4)))
    return balls


def sky():
    """Returns the zone, middle, half width and balls of each cloud. Later zones are drawn over earlier ones, so they stay
    complete when the earlier ones disappear."""
    dice = random.Random(5)
    for number, (right, left) in enumerate(ZONES):
        row = []
        for step in range(16):
            x = right - dice.uniform(0.5, 2.3)
            while x > left - 0.3:
                row.append((number, x, 8.2 - 1.05 * step + dice.uniform(-0.3, 0.3), dice.uniform(1.3, 2.1)))
                x -= dice.uniform(1.7, 2.6)
        yield from ((*cloud, heap(dice, cloud[3])) for cloud in sorted(row, key=lambda cloud: -cloud[2]))


def relief(balls, half, x, y):
    """Returns how far the cloud extends towards the camera; below 0 is outside. The balls blend into each other, and the lower
    edge is flat."""
    melting = 17 / half
    heights = (radius - ((x - right) ** 2 + 1.25 * (y - up) ** 2) / radius for right, up, radius in balls)
    together = numpy.log(sum(numpy.exp(melting * numpy.maximum(height, -3 * half)) for height in heights)) / melting
    return numpy.minimum(together, 1.6 * (y + 0.36 * half))


def brightness(high, half, y):
    up, right = numpy.gradient(high, 1 / PIXELS)
    lit = (up * SUN[1] - right * SUN[0] + SUN[2]) / numpy.sqrt(right**2 + up**2 + 1) / numpy.linalg.norm(SUN)
    return 0.62 * numpy.clip(0.8 * lit + 0.2, 0, 1) + 0.38 * numpy.clip((y + 0.36 * half) / half, 0, 1) ** 0.7


def paint():
    """Returns the colours, the opacity and the zone of each pixel."""
    wide, tall = WIDE * PIXELS, TALL * PIXELS
    colours, cover, zones = numpy.zeros((tall, wide, 3), "float32"), numpy.zeros((tall, wide), "float32"), numpy.zeros((tall, wide), "uint8")
    for zone, right, up, half, balls in sky():
        columns = slice(*(round(min(max((right + side * half + WIDE / 2) * PIXELS, 0), wide)) for side in (-1.45, 1.45)))
        rows = slice(*(round(min(max((TALL / 2 - up - side * half) * PIXELS, 0), tall)) for side in (1.05, -0.62)))
        if columns.stop - columns.start < 2 or rows.stop - rows.start < 2:
            continue
        x = ((numpy.arange(columns.start, columns.stop, dtype="float32") + 0.5) / PIXELS - WIDE / 2 - right)[None, :]
        y = (TALL / 2 - up - (numpy.arange(rows.start, rows.stop, dtype="float32") + 0.5) / PIXELS)[:, None]
        high = relief(balls, half, x, y)
        light_here = brightness(high, half, y)
        own = numpy.clip(high * PIXELS / 2 + 0.5, 0, 1)[..., None]
        behind = 0.5 * numpy.exp(-numpy.maximum(-high, 0) / (0.2 * half))[..., None]  # each cloud shades those behind it

        area = rows, columns
        shades = numpy.stack([numpy.interp(light_here, BRIGHTNESS, SHADES[:, channel]) for channel in range(3)], 2)
        colours[area] *= 1 - behind * numpy.array([0.38, 0.31, 0.1], "float32")
        colours[area] += (shades - colours[area]) * own
        cover[area] += (1 - cover[area]) * own[..., 0]
        zones[area][own[..., 0] > 0.5] = zone
    return colours, cover, zones


def picture(colours, cover):
    """Returns the clouds with their shadows on the ground, in the same light as the ground."""
    shadow = 0.34 * _blurred(numpy.roll(cover, round(0.3 * PIXELS), 0), 0.14 * PIXELS) * (1 - cover)
    whole = cover + shadow
    mixed = (colours + SHADOW * shadow[..., None]) / numpy.maximum(whole, 0.004)[..., None]
    return light.by_day(Image.fromarray(numpy.dstack([mixed, whole * 255]).clip(0, 255).astype("uint8")), 0.45)


def mask(cover, zones):
    """Returns the mask. Red, green and blue are the first three zones; the fourth zone is the rest. The alpha channel can't be
    used, because the game multiplies colours by it."""
    cover, zones = cover[::2, ::2], zones[::2, ::2]
    weights = [((zones == number) & (cover > 0.5)).astype("float32") for number in range(4)]
    result = numpy.zeros((*cover.shape, 3), "float32")
    missing = numpy.ones(cover.shape, bool)
    for reach in (1, 6, 40):  # pixels at the edges get the zone of the nearest cloud
        near = numpy.stack([_blurred(weight, reach) for weight in weights], 2)
        total = near.sum(2)
        known = missing & (total > 0.02)
        result[known] = (near[..., :3] / numpy.maximum(total, 1e-6)[..., None])[known]
        missing &= ~known
    return Image.fromarray((result * 255 + 0.5).clip(0, 255).astype("uint8"))


def _blurred(field, reach):
    return numpy.asarray(Image.fromarray((field * 255).astype("uint8")).filter(ImageFilter.GaussianBlur(reach)), "float32") / 255


def make(folder):
    colours, cover, zones = paint()
    write(folder / "Resources/Pictures/Trip/Clouds.png", png(picture(colours, cover)))
    write(folder / "Resources/Pictures/Trip/CloudZones.png", png(mask(cover, zones)))
