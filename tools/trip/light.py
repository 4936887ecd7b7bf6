"""Light and rendering for all pictures of the map."""
import hashlib
import io
import os

import numpy
from PIL import Image

from baking.tracing import traced
from trip.land import ramp

DAYLIGHT = """
light_source { <1500, 2000, -700> rgb <0.98, 0.85, 0.64> area_light 400 * x, 400 * z, 4, 4 adaptive 0 jitter }
light_source { <-300, 300, -1000> rgb <0.3, 0.29, 0.32> shadowless }
sphere { 0, 9000 hollow no_image no_shadow pigment { rgb <0.62, 0.64, 0.78> } finish { emission 1 diffuse 0 } }
"""
RADIOSITY = ("global_settings { radiosity { count 40 error_bound 0.8 recursion_limit 1 pretrace_start 0.08 pretrace_end 0.02"
             " nearest_count 6 minimum_reuse 0.008 } }\n")
JOBS = int(os.environ.get("HOUSE_JOBS", os.cpu_count()))


def _png(picture):
    file = io.BytesIO()
    picture.save(file, "PNG")
    return file.getvalue()


def trace(scene, middle, size, pixels, *options, files=None):
    """Renders what the tilted camera sees around a point. Coordinates are in units of the picture: x points right, y up.
    `files`: pictures that the scene needs, by name."""
    text = f"""#version 3.7;
#include "shapes.inc"
global_settings {{ assumed_gamma 1 }}
camera {{ orthographic location <{middle[0]:.4f}, {middle[1]:.4f}, -90> right {size[0]:.4f} * x up {size[1]:.4f} * y rotate 30 * x }}
{scene}"""
    words = [f"+W{round(size[0] * pixels)}", f"+H{round(size[1] * pixels)}", "-D", "+WT1", *options]

    drawn = "".join(hashlib.sha1(picture.tobytes()).hexdigest() for picture in (files or {}).values())
    return Image.open(io.BytesIO(traced(text, words, {name: _png(picture) for name, picture in (files or {}).items()}, drawn))).convert("RGBA")


def by_day(picture, strength=1.0):
    """Tints a picture of the whole map: morning light on the right, golden evening light on the left."""
    way = numpy.linspace(0, 1, picture.width)[None, :, None]
    tint = 1 + strength * ((1 - ramp(way, 0, 0.45)) * (numpy.array([1.07, 0.97, 0.8]) - 1) + ramp(way, 0.6, 1) * (numpy.array([1.02, 0.97, 1.01]) - 1))
    colours = numpy.asarray(picture).astype("float32")
    colours[..., :3] *= tint
    return Image.fromarray(colours.clip(0, 255).astype("uint8"))
