"""Converts bodies, rigs and moves to the game's file formats."""
import struct

import numpy as np

from house.layout import METRE
from rig import LIDS, NECK, RATE, Pose
from solids import rotation

CORNER = np.dtype([("position", "<f4", 3), ("normal", "<f4", 3), ("colour", "u1", 3), ("bones", "u1", 2), ("share", "u1")])
NECK_FRAME = rotation(z=-90)  # the game turns the head about the neck's x axis, and expects that this axis points down


def numbers(values):
    return [round(float(value), 4) + 0.0 for value in values]


def bones_of(body):
    """Returns the bones that move something, parents first."""
    used = {bone for _, *bones, _ in body.parts for bone in bones}
    return [bone for bone in body.rig.parents if bone in used] if body.rig else []


def model(body):
    bones = bones_of(body)
    corners, triangles, count = [], [], 0
    for solid, first, second, share in body.parts:
        part = np.zeros(len(solid.points), CORNER)
        part["position"], part["normal"], part["colour"] = solid.points * METRE, solid.normals(), np.round(solid.colours * 255)
        if bones:
            part["bones"], part["share"] = (bones.index(first), bones.index(second)), np.round(share * 255)
        corners.append(part)
        triangles.append(solid.triangles + count)
        count += len(part)
    to_bones = np.tile(np.eye(4, dtype="<f4"), (len(bones), 1, 1))
    for matrix, bone in zip(to_bones, bones):
        matrix[3, :3] = -body.rig.places[bone] * METRE
    triangles = np.vstack(triangles).astype("<u2")
    return b"MDL1" + struct.pack("<3H", len(bones), count, len(triangles)) + to_bones.tobytes() + np.concatenate(corners).tobytes() + triangles.tobytes()


def quaternion(turn):
    (xx, xy, xz), (yx, yy, yz), (zx, zy, zz) = turn
    products = np.array([[1 + xx - yy - zz, xy + yx, xz + zx, zy - yz], [xy + yx, 1 - xx + yy - zz, yz + zy, xz - zx],
                         [xz + zx, yz + zy, 1 - xx - yy + zz, yx - xy], [zy - yz, xz - zx, yx - xy, 1 + xx + yy + zz]])
    surest = products[np.argmax(np.diag(products))]
    return surest / np.linalg.norm(surest)


def local(pose, bone):
    below = NECK_FRAME.T if pose.rig.parents[bone] == NECK else np.eye(3)
    own = NECK_FRAME if bone == NECK else np.eye(3)
    return dict(position=below @ (pose.rig.offset(bone) + pose.shifts[bone]) * METRE, rotation=quaternion(below @ pose.turns[bone] @ own), scale=pose.scales[bone])


def bone_objects(rig, parent=None):
    objects = []
    for bone in [bone for bone, above in rig.parents.items() if above == parent]:
        made = {"name": bone, "id": bone, "position": numbers(local(Pose(rig), bone)["position"]), "children": bone_objects(rig, bone)}
        if NECK in (bone, parent):
            made["angles"] = [0, 0, -90 if bone == NECK else 90]
        if bone == LIDS:
            made["ClipPlayer"] = {"clips": ["Animation/Blink"]}
        objects.append(made)
    return objects


def _keys(rows):
    """Returns a key for each frame. Keys inside a pause are left out."""
    rows = [numbers(row) for row in rows]
    if all(row == rows[0] for row in rows):
        return [[0, *rows[0]]]
    return [[round(frame / RATE, 5), *row] for frame, row in enumerate(rows) if rows[max(frame - 1, 0):frame + 2] != [row] * 3]


def clips(kind, moves):
    """Returns the clips. Each clip has keys for everything that any clip of this kind moves, so that nothing of the previous
    clip remains."""
    bones = [bone for bone in kind.rig.parents if bone != LIDS]
    tracks = {}
    for name, move in moves.items():
        poses = [kind.pose(move.values(frame / move.frames)) for frame in range(move.frames + 1)]
        for bone in bones:
            frames = [local(pose, bone) for pose in poses]
            for before, frame in zip(frames, frames[1:]):
                if before["rotation"] @ frame["rotation"] < 0:
                    frame["rotation"] *= -1
            for value in frames[0]:
                tracks.setdefault((bone, value), {})[name] = _keys([frame[value] for frame in frames])
    rest = Pose(kind.rig)
    moved = {(bone, value): keys for (bone, value), keys in tracks.items() if any(one != _keys([local(rest, bone)[value]]) for one in keys.values())}
    return {name: {"length": round(move.frames / RATE, 5), "loop": move.loops,
                   "tracks": [{"path": kind.rig.path(bone), "value": value, "keys": keys[name]} for (bone, value), keys in moved.items()]}
            for name, move in moves.items()}
