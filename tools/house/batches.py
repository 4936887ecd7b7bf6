"""Combines scenery that never changes into one record, in place of an object for each place."""
from house import atlases


def _repeated(pieces, atlas, sprites):
    return {"SpriteRepeatRender": {"info": sprites | {
        "needCopyAllSprite": True, "material": f"Material/{atlas}", "localPositionArray": [piece.position for piece in pieces],
        "localScaleArray": [[1, 1, 1]], "localEulerAnglesArray": [[0, 0, 0]], "flipArray": [0], "colorArray": [[1, 0, 0, 1]],
        "enableArray": [True], "activeArray": [True], "orderArray": [pieces[0].order]}}}


def _merged(pieces, atlas, sprites, drawn):
    corners, indexes = map(sum, zip(*(atlases.mesh_size(drawn[piece.sprite("0")]) for piece in pieces)))
    count = len(pieces)
    return {"position": pieces[0].position, "MeshDrawing": {"sortingOrder": pieces[0].order}, "AggresiveSpriteCombineRenderer": {"info": sprites | {
        "material": "Material/SpritesMerged", "colorArray": [[1, 1, 1, 1]], "colorIndexArray": [0] * count,
        "positionArray": [piece.position for piece in pieces], "scaleArray": [[1, 1, 1]] * count, "rotationArray": [[0, 0, 0, 1]] * count,
        "textureArray": [f"Atlas/{atlas}"], "textureIndexArray": [0] * count, "vertexLength": corners, "pointIndexLength": indexes}}}


def node(facility):
    """Returns one object that draws the facility in all its places. Returns None if the facility has neither the word
    "repeated" nor "merged"."""
    words, atlas = facility.thing.words, atlases.atlas_of(facility.room, facility.thing, "0")
    if "repeated" not in words and "merged" not in words:
        return None
    # back to front, because a mesh is drawn in the order of its triangles
    pieces = sorted(facility.pieces, key=lambda piece: -piece.position[2])
    names = sorted({piece.sprite("0") for piece in pieces})
    sprites = {"spriteArray": [f"Atlas/{atlas}:{name}" for name in names], "spriteIndexArray": [names.index(piece.sprite("0")) for piece in pieces]}
    return {"name": facility.thing.id} | (_merged(pieces, atlas, sprites, facility.drawn) if "merged" in words else _repeated(pieces, atlas, sprites))
