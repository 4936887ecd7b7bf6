"""Tiles that cover the corner where four cells meet, and together form one outline. They are numbered like in
SpliceUtility."""
from studio import path, rounded

SIZE = 112
BLEED = 14  # pixels that are drawn beyond the sprite, so that neighbours join without a seam, even if they are blurred
MIDDLE = SIZE / 2
FAR = 3 * SIZE
# Each bit of a tile's number stands for one of the four cells around a corner. Value: direction of that cell; y points
# down.
CELLS = {1: (-1, -1), 2: (1, -1), 4: (-1, 1), 8: (1, 1)}


def covered(index):
    return [side for bit, side in CELLS.items() if index & bit]


def outline(index, grow, radius):
    """Returns the covered cells as one shape, enlarged by `grow`."""
    def place(points):
        return rounded([(MIDDLE + x, MIDDLE + y) for x, y in points], radius)

    def block(left, top, right, bottom):
        return place([(left, top), (right, top), (right, bottom), (left, bottom)])

    sides = covered(index)
    if len(sides) == 3:
        (x, y), = covered(~index)
        return path(place([(x * a, y * b) for a, b in
                           ((grow, grow), (FAR, grow), (FAR, -FAR), (-FAR, -FAR), (-FAR, FAR), (grow, FAR))]))
    groups = [[side] for side in sides] if index & 15 in (6, 9) else [sides]

    def reach(group, axis, way):
        return way * (FAR if any(side[axis] == way for side in group) else grow)

    return path("".join(block(reach(g, 0, -1), reach(g, 1, -1), reach(g, 0, 1), reach(g, 1, 1)) for g in groups))


def each_cell(index, draw):
    """Calls draw(left, top, dark) for every covered cell."""
    return "".join(draw(MIDDLE + min(x, 0) * SIZE, MIDDLE + min(y, 0) * SIZE, (x == y) == bool(index & 16))
                   for x, y in covered(index))


def corner_tiles(name, draw, shades=False):
    """Returns the drawers of a set of tiles, named NAME1 to NAME15, with `shades` also NAME17 to NAME31. draw(index)
    returns the content."""
    def drawer(index):
        side = SIZE + 2 * BLEED
        return lambda: (f'<svg xmlns="http://www.w3.org/2000/svg" width="{side}" height="{side}" '
                        f'viewBox="{-BLEED} {-BLEED} {side} {side}">{draw(index)}</svg>', None, BLEED)

    return {f"{name}{index}": drawer(index) for index in range(32 if shades else 16) if index & 15}
