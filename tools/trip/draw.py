"""Renders objects of the map to sprites with their shadows."""
import dataclasses

import numpy
from PIL import Image, ImageFilter

from baking.tracing import SMOOTH
from house.solids import put, vector
from trip.light import DAYLIGHT, RADIOSITY, trace
from trip.land import on_map, MIDDLE

PIXELS = 100  # pixels per unit
SUN = 1500, 2000, -700
SHADOW = 46, 34, 70
SHADOW_PIXELS = 30  # pixels per unit; shadows have no details
SUNLIGHT = f"light_source {{ {vector(SUN)} rgb 0.8 area_light 420 * x, 420 * z, 4, 4 adaptive 0 circular orient jitter }}"


@dataclasses.dataclass
class Sprite:
    picture: Image.Image
    joint: tuple  # the point of the picture that touches the ground, in pixels from the lower left corner


def _frame(points, margin, pixels):
    right, up = on_map(points[:, 0], points[:, 2] + MIDDLE, points[:, 1])
    low = numpy.floor(numpy.array([right.min() - margin, up.min() - margin]) * pixels) / pixels
    high = numpy.ceil(numpy.array([right.max() + margin, up.max() + margin]) * pixels) / pixels
    return low, high - low


def _shadow(solid, low, size):
    """Returns how much light an object takes from a white ground: from the sun, and from a wide sky, which darkens the ground
    close to the object."""
    scene = f"""{SUNLIGHT}
light_source {{ 2200 * y rgb 0.7 area_light 6000 * x, 6000 * z, 5, 5 adaptive 1 jitter circular }}
object {{ {solid.text} no_image }}
plane {{ y, 0 pigment {{ rgb 0.6 }} finish {{ diffuse 1 }} }}"""
    light = numpy.asarray(trace(scene, low + size / 2, size, SHADOW_PIXELS, "-A").convert("L").filter(ImageFilter.GaussianBlur(1)), float)
    lit = numpy.percentile(light, 97)
    dark = numpy.clip((lit - 7 - light) / lit * 1.4, 0, 0.42)
    rows, columns = (numpy.clip(numpy.minimum(numpy.arange(n), numpy.arange(n)[::-1]) / 5, 0, 1) for n in dark.shape)
    return Image.fromarray((dark * rows[:, None] * columns * 255).astype("uint8"))


def sprite(solids, shadow=True, pixels=PIXELS):
    solid = put(solids)
    points = solid.hull
    if shadow:
        points = numpy.concatenate([points, points - numpy.outer(points[:, 1] / SUN[1], SUN)])
    low, size = _frame(points, 0.25 if shadow else 0.05, pixels)
    ground = "plane { y, -0.2 no_image pigment { rgb <0.5, 0.55, 0.36> } finish { diffuse 0.8 } }"
    body = trace("\n".join([RADIOSITY, DAYLIGHT, ground, solid.text]), low + size / 2, size, pixels, "+UA", *SMOOTH)
    picture = Image.new("RGBA", body.size, (*SHADOW, 0))
    if shadow:
        picture.putalpha(_shadow(solid, low, size).resize(picture.size, Image.BICUBIC))
    picture.alpha_composite(body)
    crop = picture.getchannel("A").point(lambda alpha: alpha > 2 and 255).getbbox()
    return Sprite(picture.crop(crop), (-low[0] * pixels - crop[0], crop[3] - (low[1] + size[1]) * pixels))
