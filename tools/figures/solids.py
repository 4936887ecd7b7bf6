"""Closed, round solids. Lengths are in metres: x points to the character's right, y up, z ahead. Angles are in degrees."""
import dataclasses
import math

import numpy as np

from pictures.studio import PALETTE

SHADES = ("light", "body", "deep", "line")
fineness = 1  # factor for the number of polygons; larger for portraits, which show the characters from closer


def rgb(colour):
    """Converts "teal", "teal deep" or "#rrggbb"."""
    if not colour.startswith("#"):
        name, _, shade = colour.partition(" ")
        colour = PALETTE[name][SHADES.index(shade or "body")]
    return np.array([int(colour[at:at + 2], 16) / 255 for at in (1, 3, 5)])


def vector(*parts):
    return np.array(parts, float)


def unit(way):
    return way / max(np.linalg.norm(way), 1e-9)


def rotation(x=0, y=0, z=0):
    """Returns a rotation in the engine's order: about z, then x (nods), then y (to the right)."""
    (cx, sx), (cy, sy), (cz, sz) = [(math.cos(a), math.sin(a)) for a in np.radians([x, y, z])]
    return (np.array([[cy, 0, sy], [0, 1, 0], [-sy, 0, cy]]) @ np.array([[1, 0, 0], [0, cx, -sx], [0, sx, cx]])
            @ np.array([[cz, -sz, 0], [sz, cz, 0], [0, 0, 1]]))


def swing(start, end):
    """Returns the smallest rotation from one direction to another."""
    start, end = unit(start), unit(end)
    (x, y, z), cosine = np.cross(start, end), start @ end
    skew = np.array([[0, -z, y], [z, 0, -x], [-y, x, 0]])
    return np.eye(3) + skew + skew @ skew / (1 + cosine) if cosine > -0.9999 else rotation(x=180)


@dataclasses.dataclass
class Solid:
    points: np.ndarray
    triangles: np.ndarray
    colours: np.ndarray
    lit_from: np.ndarray = None  # for paint on a solid: centre of that solid, so that the paint is lit like the solid

    def placed(self, at=(0, 0, 0), turn=np.eye(3)):
        return self.moved(lambda points: points @ turn.T + at)

    def moved(self, move):
        return dataclasses.replace(self, points=move(self.points), lit_from=None if self.lit_from is None else move(self.lit_from))

    def normals(self):
        a, b, c = self.points[self.triangles.T]
        sums = np.zeros_like(self.points)
        for corner in self.triangles.T:
            np.add.at(sums, corner, np.cross(b - a, c - a))
        if self.lit_from is not None:
            sums = self.points - self.lit_from
        return sums / np.maximum(np.linalg.norm(sums, axis=1, keepdims=True), 1e-12)


def _steps(count):
    return round(count * fineness)


def _sides(radius):
    """Returns how many sides a circle needs to look round at the nearest zoom."""
    return 2 * _steps(min(max(math.sqrt(radius) * 21, 3), 11))


def _around(count):
    return np.linspace(0, 2 * math.pi, count, endpoint=False)


def stitched(rings, colour, ends=None):
    """Connects rings with the same number of points. Each end closes in a point. `colour`: one, or one for each ring."""
    rings = np.array(rings)
    count, sides = rings.shape[:2]
    ends = (rings[0].mean(axis=0), rings[-1].mean(axis=0)) if ends is None else ends
    points = np.vstack([rings.reshape(-1, 3), *ends])
    here = np.arange(count * sides).reshape(count, sides)
    beside = np.roll(here, -1, axis=1)
    first, last = np.full(sides, len(points) - 2), np.full(sides, len(points) - 1)
    strips = [(here[:-1], beside[:-1], here[1:]), (beside[:-1], beside[1:], here[1:]),
              (first, beside[0], here[0]), (last, here[-1], beside[-1])]
    triangles = np.vstack([np.stack(strip, axis=-1).reshape(-1, 3) for strip in strips])
    a, b, c = (points - points.mean(axis=0))[triangles.T]
    if np.sum(np.cross(a, b) * c) < 0:
        triangles = triangles[:, ::-1]
    colours = np.array([rgb(one) for one in ([colour] * count if isinstance(colour, str) else colour)])
    return Solid(points, triangles, np.vstack([np.repeat(colours, sides, axis=0), colours[0], colours[-1]]))


def turned(profile, colour, at=(0, 0, 0), depth=1.0):
    """Returns a solid of revolution about y. `profile` has pairs (radius, height); a third member changes the colour from
    there on. `depth` scales it along z."""
    angles = _around(_sides(max(step[0] for step in profile)))
    rings, colours = [], []
    for radius, height, *change in profile:
        for colour in (colour, *change):
            rings.append(np.stack([radius * np.sin(angles), height + 0 * angles, radius * depth * np.cos(angles)], axis=1))
            colours.append(colour)
    return stitched(rings, colours).placed(at)


def ball(at, size, colour, turn=np.eye(3), square=0.0):
    """Returns an ellipsoid. `size`: one radius, or three. `square`: from 0 to 1, makes it a block with round edges."""
    size = np.ones(3) * size
    sides = _sides(size.max()) if not square else 8 * _steps(2)
    up, around = np.meshgrid(np.linspace(0, math.pi, sides // 2 + 2)[1:-1], _around(sides), indexing="ij")
    rings = np.stack([np.sin(up) * np.sin(around), np.sin(up) * np.cos(around), np.cos(up)], axis=-1)
    rings = np.sign(rings) * np.abs(rings.round(6)) ** (1 - square)
    return stitched(rings * size, colour, [vector(0, 0, size[2]), vector(0, 0, -size[2])]).placed(at, turn)


def rope(way, radius, colour):
    """Returns a tube along the points, with round ends. Radius and colour: one, or one for each point."""
    way = np.array(way, float)
    radii = np.ones(len(way)) * radius
    colours = [colour] * len(way) if isinstance(colour, str) else list(colour)
    along = [unit(step) for step in np.gradient(way, axis=0)]
    sections = list(zip(way, radii, along, colours))
    for angle in np.linspace(0, math.pi / 2, _steps(1 + (radii.max() > 0.03)) + 2)[1:-1]:
        out, wide = math.sin(angle), math.cos(angle)
        sections.insert(0, (way[0] - along[0] * radii[0] * out, radii[0] * wide, along[0], colours[0]))
        sections.append((way[-1] + along[-1] * radii[-1] * out, radii[-1] * wide, along[-1], colours[-1]))
    angles = _around(_sides(radii.max()))
    circle = np.stack([np.sin(angles), 0 * angles, np.cos(angles)], axis=1)
    frame, rings = np.eye(3), []
    for centre, wide, direction, _ in sections:
        frame = swing(frame[:, 1], direction) @ frame
        rings.append(centre + wide * circle @ frame.T)
    return stitched(rings, [section[3] for section in sections], [way[0] - along[0] * radii[0], way[-1] + along[-1] * radii[-1]])


def shares(count, start=0.0, end=1.0):
    """Returns evenly distributed numbers from start to end, for the points of a rope."""
    return np.linspace(start, end, _steps(count))


def hoop(at, radii, thickness, colour, turn=np.eye(3)):
    """Returns a ring. It is horizontal without `turn`."""
    wide, deep = np.ones(2) * radii
    return rope([(wide * math.sin(a), 0, -deep * math.cos(a)) for a in shares(8 + 50 * wide, 0, 2 * math.pi)], thickness, colour).placed(at, turn)


def shell(at, size, reach, colour, thickness=0.04):
    """Returns hair or a cap: the upper part of an ellipsoid with a rolled edge. reach(degrees from the front) returns how far
    down it goes, in degrees from the top."""
    around = _around(2 * _steps(14))
    edge = np.radians([reach((math.degrees(a) + 180) % 360 - 180) for a in around])

    def ring(down, inset):
        return np.stack([np.sin(down) * np.sin(around), np.cos(down), np.sin(down) * np.cos(around)], axis=1) * (vector(*size) - inset)
    rings = [ring(edge * share, 0) for share in shares(7, 0.15, 0.95)]
    rings += [ring(edge, thickness * 0.25), ring(edge + 0.02, thickness), ring(edge - 0.1, thickness * 2)]
    return stitched(rings, colour, [vector(0, size[1], 0), vector(0, 0, 0)]).placed(at)


def patch(rows, colour, depth=1.0, thickness=0.014):
    """Returns a piece of cloth on a solid of revolution. `rows`: (radius, height, from, to), in degrees from the front."""
    rings = []
    for radius, height, start, end in rows:
        arc = np.radians(shares(max(5, (rows[0][3] - rows[0][2]) / 20), start, end))
        angles = np.concatenate([arc, arc[[-1, len(arc) // 2, 0]]])
        radii = np.concatenate([np.full(len(arc), radius + thickness), [radius - thickness, 0.02, radius - thickness]])
        rings.append(np.stack([radii * np.sin(angles), height + 0 * angles, radii * depth * np.cos(angles)], axis=1))
    return stitched(rings, colour, [vector(0, rows[0][1], 0), vector(0, rows[-1][1], 0)])
